// People as the game shows them: fitted to the clips by bakeFor, moved by Anim.
//   npm run shot -- people                          every clip on a tall man, a short woman and the heaviest figure
//   npm run shot -- people --clips=Yes,Consume --who=chef,p_w_suit --frames=6 --turn=40
//   npm run shot -- people --show=cast              everybody, side by side
//   npm run shot -- people --show=street            pedestrians as the streets get them: sizes, colours, parcels;
//       --do=sit or --do=CLIP instead of walking, --x=-3 --far=4 from close by,
//       --turn=180 with the sun in their faces, --day=0.1 at dusk,
//       --flags=proc (or procanim, bezmh …) as in the page's address
import {
  type AnimationClip,
  BoxGeometry,
  Color,
  CylinderGeometry,
  DirectionalLight,
  Group,
  HemisphereLight,
  Light,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  Scene,
  Vector3,
} from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { createFigures } from '../../../src/district/figures';
import { loadModels } from '../../../src/district/figures/characters';
import { Anim, bakeFor } from '../../../src/district/figures/npcanim';
import { createPoses } from '../../../src/district/figures/poses';
import { createSite, type DistrictContext } from '../../../src/district/site';
import type { Studio } from '../studio';

const THREE_BUILDS = 'tourist,pensioner_woman,chef';
const CELL = { width: 300, height: 380 };

interface Figure {
  name: string;
  object: Group;
  clips: Record<string, AnimationClip>;
  anim: Anim;
}

export default async function people(studio: Studio) {
  const { args } = studio;
  if (args.show === 'street') return street(studio);
  if (args.show === 'cast') return cast(studio);
  const figures = await enter((args.who ?? THREE_BUILDS).split(','));
  const clips = args.clips?.split(',') ?? Object.keys(figures[0].clips);
  const frames = Number(args.frames ?? 8);
  const views = args.turn?.split(',').map(Number) ?? [35];
  for (const clip of clips) await strip(studio, figures, clip, frames, views);
}

/** One picture of a clip: a row for each figure, with every moment from every side. */
async function strip(studio: Studio, figures: Figure[], clip: string, frames: number, views: number[]) {
  const sheet = new Sheet(studio, frames * views.length, figures.length);
  const zoom = Number(studio.args.zoom ?? 1);
  const height = Number(studio.args.height ?? (/Sitting|Crouch|Kneeling/.test(clip) ? 0.7 : 0.95));
  const start = Number(studio.args.at ?? 0);
  figures.forEach((figure, row) => {
    const scene = studio.scene();
    scene.add(figure.object, ...propsFor(clip));
    const parcel = clip === 'Walk_Carry_Loop' ? box(0.42, 0.3, 0.32) : null;
    if (parcel) scene.add(parcel);
    const seconds = figure.clips[clip].duration;
    const loops = clip.endsWith('_Loop') || /^F/.test(clip);
    figure.anim.play(clip, { fade: 0, once: !loops });
    figure.anim.update(start);
    for (let i = 0; i < frames; i++) {
      if (parcel) intoHands(parcel, figure.object);
      views.forEach((turn, view) => {
        sheet.draw(i * views.length + view, row, scene, { turn, height, metres: 2.15 / zoom });
      });
      figure.anim.update(seconds / (loops ? frames : frames - 1) - (loops ? 0 : 1e-4));
    }
  });
  await sheet.save(clip);
}

/** Everybody at ease. */
async function cast(studio: Studio) {
  const figures = await enter([]);
  const columns = Math.ceil(figures.length / 2);
  const sheet = new Sheet(studio, columns, 2);
  figures.forEach((figure, i) => {
    const scene = studio.scene();
    scene.add(figure.object);
    figure.anim.play(studio.args.clips ?? 'Idle_Loop');
    figure.anim.update(Number(studio.args.at ?? 0));
    const turn = Number(studio.args.turn ?? 20);
    sheet.draw(i % columns, Math.floor(i / columns), scene, { turn, height: 0.95, metres: 2.15 });
  });
  await sheet.save('cast');
}

/** The crowd in two rows, a few steps later. */
async function street(studio: Studio) {
  const { args } = studio;
  const scene = outdoors(studio, Number(args.day ?? 1));
  const site = emptySite(scene);
  site.world.position.set(0, 0, 0);
  await loadModels(site, new URLSearchParams(args.flags));
  createFigures(site, () => {}).setPedCount(Number(args.count ?? 26));
  const poses = createPoses(site, { meet: () => {}, convoTick: () => {} });

  const moving = !args.do;
  const columns = Math.ceil(site.peds.length / 2);
  const [x, far] = [Number(args.x ?? 0), Number(args.far ?? 9)];
  site.camL.set(x, 1.7, far);
  site.peds.forEach((p, i) => {
    const row = Math.floor(i / columns);
    p.o.position.set(((i % columns) - (columns - 1) / 2) * 0.85 + row * 0.4, 0, -1.3 * row);
    p.o.rotation.y = (Number(args.turn ?? 0) * Math.PI) / 180;
    if (moving) p.mv = p.speed;
    else if (args.do === 'sit') Object.assign(p, { sitW: 1, walkW: 0, seat: `${i}` });
    else Object.assign(p, { walkW: 0, stop: 9, idle: args.do });
  });
  for (let i = 0; i < 30; i++) for (const p of site.peds) poses.poseFigure(p, 1 / 30, i / 30, moving);
  await studio.shoot('street', scene, { from: [x, 1.7, far], at: [x, 1, 0], fov: 36 });
  const { calls, triangles } = studio.renderer.info.render;
  console.warn(
    `${site.peds.length} people: ${calls} draw calls with shadows and floor, ${triangles} triangles`,
  );
}

/** The light of the streets: 1 by full day, 0 by night. */
function outdoors(studio: Studio, day: number): Scene {
  const scene = studio.scene();
  for (const light of scene.children.filter((o) => o instanceof Light)) light.removeFromParent();
  scene.environmentIntensity = 0.05 + 0.17 * day;
  scene.background = new Color('#1c2236').lerp(new Color('#9fc3dd'), day);
  scene.add(new HemisphereLight('#ffe6c8', '#56667c', 0.25 + 0.6 * day));
  const sun = new DirectionalLight(day > 0.5 ? '#fff1d6' : '#8aa0ff', 0.15 + 3.05 * day);
  sun.position.set(-18, 22, -26);
  sun.castShadow = true;
  sun.shadow.mapSize.set(2048, 2048);
  sun.shadow.normalBias = 0.02;
  const range = { left: -10, right: 10, top: 10, bottom: -10, far: 90 };
  Object.assign(sun.shadow.camera, range);
  scene.add(sun);
  return scene;
}

/** The people with these names, or everybody, each standing in a group of its own and facing +Z. */
async function enter(names: string[]): Promise<Figure[]> {
  const site = emptySite(new Scene());
  await loadModels(site);
  const figures = site.MODELS.flatMap(({ root, scale }) => {
    const { name } = root;
    if (names.length && !names.includes(name)) return [];
    const object = new Group();
    const model = clone(root);
    model.scale.setScalar(scale);
    object.add(model);
    const clips = bakeFor(model, object);
    if (!clips) throw new Error(`No clip fits ${name}.`);
    return [{ name, object, clips, anim: new Anim(model, clips) }];
  });
  return names.length ? names.map((name) => figures.find((f) => f.name === name) ?? missing(name)) : figures;
}

const emptySite = (scene: Scene) =>
  createSite({ scene, camera: new PerspectiveCamera() } as unknown as DistrictContext);

function missing(name: string): never {
  throw new Error(`Nobody is called ${name}.`);
}

const WOOD = new MeshStandardMaterial({ color: '#9a7650', roughness: 0.7 });

function box(width: number, height: number, depth: number, x = 0, y = 0, z = 0) {
  const mesh = new Mesh(new BoxGeometry(width, height, depth), WOOD);
  mesh.position.set(x, y, z);
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}

/** As couriers hold their parcel: amid the wrists, a little lower. */
function intoHands(parcel: Mesh, figure: Object3D) {
  figure.updateMatrixWorld(true);
  const wrist = (name: string) => new Vector3().setFromMatrixPosition(bone(figure, name).matrixWorld);
  parcel.position.lerpVectors(wrist('LeftHand'), wrist('RightHand'), 0.5);
  parcel.position.y -= 0.05;
}

const bone = (figure: Object3D, name: string) => figure.getObjectByName(name) ?? missing(name);

/** Whatever a clip is made for: a chair, a table, a button on a wall. */
function propsFor(clip: string): Object3D[] {
  if (clip.startsWith('Sitting')) {
    const stool = new Mesh(new CylinderGeometry(0.19, 0.17, 0.46, 24), WOOD);
    stool.position.set(0, 0.23, -0.03);
    stool.castShadow = true;
    return [stool];
  }
  if (clip === 'PickUp_Table') return [box(0.9, 0.04, 0.5, 0, 0.77, 0.62)];
  if (clip === 'Interact') return [box(0.1, 0.14, 0.02, -0.12, 1.2, 0.6)];
  return [];
}

/** Many small pictures on one sheet. */
class Sheet {
  private readonly canvas = document.createElement('canvas');
  private readonly camera = new PerspectiveCamera(16, CELL.width / CELL.height, 0.1, 60);

  constructor(
    private readonly studio: Studio,
    columns: number,
    rows: number,
  ) {
    this.canvas.width = columns * CELL.width;
    this.canvas.height = rows * CELL.height;
    studio.renderer.setSize(CELL.width, CELL.height);
  }

  /** Seen from `turn` degrees to the figure's left, looking at a `height`, with so many metres from top to bottom. */
  draw(column: number, row: number, scene: Scene, look: { turn: number; height: number; metres: number }) {
    const { camera } = this;
    const far = look.metres / 2 / Math.tan((camera.fov * Math.PI) / 360);
    const angle = (look.turn * Math.PI) / 180;
    camera.position.set(Math.sin(angle) * far, look.height + far * 0.1, Math.cos(angle) * far);
    camera.lookAt(0, look.height, 0);
    this.studio.renderer.render(scene, camera);
    const at = [column * CELL.width, row * CELL.height] as const;
    this.canvas.getContext('2d')?.drawImage(this.studio.renderer.domElement, ...at);
  }

  async save(name: string) {
    await this.studio.save(name, this.canvas);
    this.studio.renderer.setSize(this.studio.width, this.studio.height);
  }
}
