// A photographer's studio in the light of the grow room: the sets in ./sets put things into it, `npm run shot`
// opens it and keeps the pictures.
import {
  ACESFilmicToneMapping,
  Box3,
  Color,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PCFShadowMap,
  PerspectiveCamera,
  PlaneGeometry,
  PMREMGenerator,
  PointLight,
  Scene,
  SpotLight,
  Vector3,
  WebGLRenderer,
} from 'three';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';

type Triple = [number, number, number];
export interface View {
  from: Triple;
  at: Triple;
  fov?: number;
}
export interface Cell {
  label: string;
  object: Object3D;
}
export interface SheetOptions {
  columns?: number;
  /** Width and height of one picture, in pixels. */
  cell?: [number, number];
  /** Direction from the thing to the camera. */
  from?: Triple;
  /** One scale for all cells instead of one that fits each: the width in metres that a cell shows. */
  metres?: number;
}

const query = new URLSearchParams(location.search);
/**
 * All options of a set arrive in the page's address and are strings, so sets convert numbers
 * themselves.
 */
const args: Record<string, string> = Object.fromEntries(query);
const [width, height] = (args.size ?? '960x540').split('x').map(Number);

/**
 * `preserveDrawingBuffer` keeps the picture in the canvas after the frame, so that it can still be
 * read or copied later.
 */
const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true });
renderer.setSize(width, height);
renderer.toneMapping = ACESFilmicToneMapping;
renderer.toneMappingExposure = 1.1;
renderer.shadowMap.enabled = true;
renderer.shadowMap.type = PCFShadowMap;
document.body.append(renderer.domElement);
/**
 * Computed once and shared by all scenes.
 */
const environment = new PMREMGenerator(renderer).fromScene(new RoomEnvironment(), 0.04).texture;

/** A new scene with the room's lights, a lamp overhead and, unless told otherwise, a floor. */
function scene(floor = true) {
  const s = new Scene();
  s.background = new Color('#35332f');
  s.environment = environment;
  s.environmentIntensity = 0.35;
  s.add(new HemisphereLight('#ffe4c2', '#3e4b5c', 0.5));
  // With distance and decay at 0 the light is equally strong everywhere; the same goes for the
  // lamp within its cone.
  const room = new PointLight('#fff1dd', 1.6, 0, 0);
  room.position.set(0.8, 2.6, 2.5);
  s.add(room);
  const lamp = new SpotLight('#ffe3bd', 2.2, 0, 0.9, 0.7, 0);
  lamp.position.set(-0.9, 2.8, 1.4);
  lamp.castShadow = true;
  lamp.shadow.mapSize.set(2048, 2048);
  lamp.shadow.bias = -0.0004;
  lamp.shadow.normalBias = 0.015;
  // The target stays at the origin, which is where the lamp points. It has to be in the scene for
  // its world matrix to be kept up to date.
  s.add(lamp, lamp.target);
  if (floor) {
    const m = new Mesh(
      new PlaneGeometry(40, 40),
      new MeshStandardMaterial({ color: '#57544d', roughness: 0.8 }),
    );
    m.rotation.x = -Math.PI / 2;
    m.receiveShadow = true;
    s.add(m);
  }
  return s;
}

/** Saves a canvas as `NAME.png`. */
async function save(name: string, canvas: HTMLCanvasElement) {
  // The function is put on the window from outside. In a page opened without it nothing is saved,
  // and nothing fails.
  const keep = (window as unknown as { keepPicture?: (name: string, url: string) => Promise<void> })
    .keepPicture;
  await keep?.(name, canvas.toDataURL('image/png'));
}

function cameraFor(view: View, aspect: number) {
  const c = new PerspectiveCamera(view.fov ?? 40, aspect, 0.01, 200);
  c.position.set(...view.from);
  c.lookAt(...view.at);
  return c;
}

/**
 * The aspect comes from the size at the start, so a set that resizes the renderer needs its own
 * camera. Callers should await this, as all pictures share one canvas.
 */
async function shoot(name: string, what: Scene, view: View) {
  renderer.render(what, cameraFor(view, width / height));
  await save(name, renderer.domElement);
}

/** One picture with every object under its name. */
async function sheet(name: string, cells: Cell[], options: SheetOptions = {}) {
  const [w, h] = options.cell ?? [240, 240];
  // About as many columns as rows, but six at most: 3 cells give 2 columns, 10 give 4.
  const columns = options.columns ?? Math.min(6, Math.max(1, Math.ceil(Math.sqrt(cells.length))));
  const from = new Vector3(...(options.from ?? [0.55, 0.45, 1])).normalize();
  const page = document.createElement('canvas');
  page.width = w * columns;
  // The extra 20 pixels below each picture hold its name.
  page.height = (h + 20) * Math.ceil(cells.length / columns);
  const g = page.getContext('2d');
  if (!g) throw new Error('no 2D canvas');
  g.fillStyle = '#1b1a18';
  g.fillRect(0, 0, page.width, page.height);
  g.font = '13px sans-serif';
  // The shared renderer takes the size of a cell for now; the end of this function sets it back
  // for later shots.
  renderer.setSize(w, h);
  const camera = new PerspectiveCamera(24, w / h, 0.01, 100);
  const box = new Box3();
  const size = new Vector3();
  const centre = new Vector3();
  cells.forEach(({ label, object }, i) => {
    const s = scene();
    s.add(object);
    object.updateMatrixWorld(true);
    box.setFromObject(object).getSize(size);
    box.getCenter(centre);
    // Half the diagonal of the bounding box, so the thing fits from whatever direction it is seen.
    // The minimum of 2 centimetres keeps the camera off tiny or empty objects.
    const radius = options.metres ? options.metres / 2 : Math.max(0.02, size.length() / 2);
    // 12 degrees is half the camera's field of view. A sphere of radius 1 fits, with 5 percent to
    // spare, from a distance of about 5.05.
    camera.position.copy(centre).addScaledVector(from, (radius * 1.05) / Math.sin((12 * Math.PI) / 180));
    camera.lookAt(centre);
    renderer.render(s, camera);
    const x = (i % columns) * w;
    const y = Math.floor(i / columns) * (h + 20);
    g.drawImage(renderer.domElement, x, y);
    g.fillStyle = '#e9e2d3';
    // The last argument squeezes long names into the width of the cell.
    g.fillText(label, x + 6, y + h + 14, w - 8);
    s.remove(object);
  });
  await save(name, page);
  renderer.setSize(width, height);
}

/**
 * The one object that every set receives; its type is derived from it, so a member added here is
 * known to all sets.
 */
const studio = { args, width, height, renderer, environment, scene, shoot, sheet, save };
export type Studio = typeof studio;

/**
 * Gives a loader for each file, so only the chosen set is imported and run.
 */
const sets = import.meta.glob<{ default: (s: Studio) => Promise<void> }>('./sets/*.ts');
/**
 * Called once at the end. A set that fails while being imported and one that fails while running
 * both end in the same error handler, which passes on the stack.
 */
const done = (window as unknown as { pictureDone?: (error: string) => void }).pictureDone;
const load = sets[`./sets/${args.set}.ts`];
if (!load) done?.(`There is no set named "${args.set}". There are: ${Object.keys(sets).join(', ')}`);
else
  load()
    .then((m) => m.default(studio))
    .then(
      () => done?.(''),
      (e: Error) => done?.(e.stack ?? String(e)),
    );
