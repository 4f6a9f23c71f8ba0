import {
  AmbientLight,
  Bone,
  BoxGeometry,
  Color,
  DirectionalLight,
  Float32BufferAttribute,
  Fog,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshPhongMaterial,
  MeshStandardMaterial,
  OrthographicCamera,
  PerspectiveCamera,
  PlaneGeometry,
  type Points,
  Scene,
  Skeleton,
  SkinnedMesh,
  SphereGeometry,
  Uint16BufferAttribute,
  WebGLRenderer,
} from 'three';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { seasonInfo } from '../core/season';
import type { SeasonInfo } from '../core/types';
import { finished } from '../room/solid';
import { OFF } from './frame';
import { createSeasons, type GrassSeason } from './seasons';
import { createDaylight } from './sky/daylight';
import { createLamplight } from './sky/lamplight';
import { SUN_DIR } from './sky/sunlight';

const SUMMER = { ...seasonInfo(0, 'lato'), falling: 0 };
const WINTER = { ...seasonInfo(0, 'zima'), snow: 1, falling: 0 };
const SIZE = 64;

let renderer: WebGLRenderer;
const errors: string[] = [];
beforeAll(() => {
  renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE, false);
  renderer.debug.onShaderError = (gl, _program, vertex, fragment) =>
    errors.push(gl.getShaderInfoLog(vertex) || gl.getShaderInfoLog(fragment) || 'does not link');
});
afterAll(() => renderer.dispose());

let scene: Scene;
let world: Group;
let camera: PerspectiveCamera;
beforeEach(() => {
  errors.length = 0;
  scene = new Scene();
  world = new Group();
  world.position.copy(OFF);
  scene.add(world, new AmbientLight('#ffffff', 2));
  camera = new PerspectiveCamera();
});

/** A square of 2 m that faces up, at a point of the city. */
function slab(material: Material, x: number, z: number, y = 0) {
  const mesh = new Mesh(new PlaneGeometry(2, 2), material);
  mesh.rotation.x = -Math.PI / 2;
  mesh.position.set(x, y, z);
  world.add(mesh);
  return mesh;
}

/** Average colour of what lies at a point of the city, seen from above, or along z for walls. */
function seen(x: number, z: number, along = false): [number, number, number] {
  const eye = new OrthographicCamera(-0.8, 0.8, 0.8, -0.8, 0.1, 60);
  if (along) eye.position.set(x, 0, z + 5).add(OFF);
  else {
    eye.position.set(x, 30, z).add(OFF);
    eye.rotation.x = -Math.PI / 2;
  }
  renderer.render(scene, eye);
  const pixels = new Uint8Array(SIZE * SIZE * 4);
  const gl = renderer.getContext();
  gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  const sum = [0, 0, 0];
  for (const [i, value] of pixels.entries()) if (i % 4 < 3) sum[i % 4] += value;
  return sum.map((s) => s / (SIZE * SIZE)) as [number, number, number];
}

test('snow lies on whatever faces up, whatever it is made of', () => {
  const color = '#703020';
  const materials = [
    new MeshStandardMaterial({ color }),
    new MeshStandardMaterial({ color, flatShading: true }),
    new MeshLambertMaterial({ color }),
    new MeshPhongMaterial({ color }),
  ];
  for (const [i, m] of materials.entries()) slab(m, 20 + 3 * i, 12);
  const many = new InstancedMesh(new BoxGeometry(2, 0.1, 2), materials[0], 1);
  many.setMatrixAt(0, new Matrix4().setPosition(32, 0, 12));
  const wall = new Mesh(new PlaneGeometry(2, 2), materials[0]);
  wall.position.set(40, 0, 12);
  world.add(many, wall);
  const places = [20, 23, 26, 29, 32];
  const before = places.map((x) => seen(x, 12));

  const seasons = createSeasons({ D: { world }, camera, scene });
  seasons.apply(SUMMER);
  for (const [i, x] of places.entries()) {
    for (const [k, value] of seen(x, 12).entries()) expect(value).toBeCloseTo(before[i][k], -0.5);
  }
  const bare = seen(40, 12, true);
  const programs = renderer.info.programs?.length;
  seasons.apply(WINTER);
  for (const x of places) {
    const [r, g, b] = seen(x, 12);
    // As blue as the sky in the shade
    expect(r).toBeGreaterThan(130);
    expect(b).toBeGreaterThanOrEqual(g);
  }
  expect(seen(40, 12, true)[1]).toBeCloseTo(bare[1], -0.5);
  expect(renderer.info.programs).toHaveLength(programs ?? 0);
  expect(errors).toEqual([]);
});

test('vehicles take the pattern of their snow along, the ground does not', () => {
  const [roof, ground] = [0, 1].map(() => new MeshStandardMaterial({ color: '#703020' }));
  roof.userData.drives = true;
  /** How much the snow on a slab differs between places. */
  const differs = (material: Material) => {
    const mesh = slab(material, 20, 12);
    createSeasons({ D: { world }, camera, scene }).apply({ ...WINTER, snow: 0.4 });
    const red = [20, 20.9, 23.4, 27.8].map((x) => {
      mesh.position.x = x;
      return seen(x, 12)[0];
    });
    mesh.removeFromParent();
    return Math.max(...red) - Math.min(...red);
  };
  expect(differs(ground)).toBeGreaterThan(3);
  expect(differs(roof)).toBeLessThan(0.5);
  expect(errors).toEqual([]);
});

test('a material of both street and hall is white only in the street', () => {
  const floor = new MeshStandardMaterial({ color: '#604020' });
  slab(floor, 0, 4);
  slab(floor, 0, 12);
  slab(floor, 4, 4, 5);
  createSeasons({ D: { world }, camera, scene }).apply(WINTER);
  expect(seen(0, 12)[2]).toBeGreaterThan(160);
  expect(seen(0, 4)[2]).toBeLessThan(80);
  // The roof of the building is outside.
  expect(seen(4, 4)[2]).toBeGreaterThan(160);
});

test('roads get dark and slushy, never white, and stay dry in tunnels', () => {
  const asphalt = new MeshStandardMaterial({ color: '#c0c0c0', roughness: 1 });
  asphalt.userData.road = true;
  for (let i = 0; i < 8; i++) slab(asphalt, 20 + 5 * i, 14);
  slab(asphalt, -60, 14);
  const places = Array.from({ length: 8 }, (_, i) => 20 + 5 * i);
  const seasons = createSeasons({ D: { world }, camera, scene });
  const [dry] = seen(20, 14);
  const tunnel = seen(-60, 14);
  seasons.apply(WINTER);
  const wet = places.map((x) => seen(x, 14)[0]);
  expect(Math.min(...wet)).toBeLessThan(dry - 15);
  expect(Math.max(...wet)).toBeLessThan(200);
  expect(Math.max(...wet) - Math.min(...wet)).toBeGreaterThan(5);
  expect(seen(-60, 14)).toEqual(tunnel);
});

test('each material is changed once, and what is marked, see-through or grass not at all', () => {
  const plain = new MeshStandardMaterial();
  const painted = finished();
  const own = painted.customProgramCacheKey();
  const marked = new MeshStandardMaterial({ userData: { noSnow: true } });
  const glass = new MeshStandardMaterial({ transparent: true, opacity: 0.5 });
  const grass = new MeshStandardMaterial();
  grass.customProgramCacheKey = () => 'valtrop-grass';
  const bulb = new MeshBasicMaterial();
  const untouched = [marked, glass, grass, bulb].map((m) => [m, m.onBeforeCompile] as const);
  for (const m of [plain, painted, marked, glass, grass, bulb]) slab(m, 20, 12);
  const seasons = createSeasons({ D: { world }, camera, scene });
  expect(painted.customProgramCacheKey()).toBe(`${own}|snow`);
  for (const [m, hook] of untouched) expect(m.onBeforeCompile).toBe(hook);

  // Whoever tints a thing copies its material together with the changes.
  const copy = plain.clone();
  copy.onBeforeCompile = plain.onBeforeCompile;
  copy.customProgramCacheKey = plain.customProgramCacheKey;
  slab(copy, 23, 12);
  const { onBeforeCompile } = plain;
  seasons.scan();
  expect(plain.onBeforeCompile).toBe(onBeforeCompile);
  expect(copy.onBeforeCompile).toBe(onBeforeCompile);
});

test('things that come later get their snow within three seconds', () => {
  const seasons = createSeasons({ D: { world }, camera, scene });
  seasons.update(0.1, WINTER);
  slab(new MeshStandardMaterial({ color: '#703020' }), 20, 12);
  for (let t = 0; t < 3.2; t += 0.1) seasons.update(0.1, WINTER);
  expect(seen(20, 12)[2]).toBeGreaterThan(160);
});

test('lamps shine on the street at night, and not through the roof', () => {
  const stone = new MeshStandardMaterial({ color: '#808080' });
  for (const x of [0, 20]) slab(stone, x, 6);
  const bulbs = [0, 20].map((x) => {
    const bulb = new Mesh(new SphereGeometry(0.1), new MeshBasicMaterial());
    bulb.position.set(x, 4.5, 6);
    bulb.visible = false;
    return bulb;
  });
  // People are lit as well.
  const coat = new SkinnedMesh(new PlaneGeometry(2, 2), new MeshStandardMaterial({ color: '#808080' }));
  const { count } = coat.geometry.attributes.position;
  coat.geometry.setAttribute('skinIndex', new Uint16BufferAttribute(new Uint16Array(4 * count), 4));
  const weights = Float32Array.from({ length: 4 * count }, (_, i) => (i % 4 ? 0 : 1));
  coat.geometry.setAttribute('skinWeight', new Float32BufferAttribute(weights, 4));
  const bone = new Bone();
  coat.add(bone);
  coat.bind(new Skeleton([bone]));
  coat.rotation.x = -Math.PI / 2;
  coat.position.set(22, 0, 6);
  coat.frustumCulled = false;
  world.add(coat, ...bulbs);
  // So are crowns, high above the lamps.
  const leaves = new MeshStandardMaterial({ color: '#808080' });
  leaves.userData.seasonLeaf = true;
  slab(leaves, 17, 6, 9);
  const lamps = createLamplight();
  createSeasons({ D: { world, lamps }, camera, scene }).apply(SUMMER);
  lamps.shine([bulbs], 0);
  const day = seen(20, 6)[0];
  const hall = seen(0, 6)[0];
  const coatByDay = seen(22, 6)[0];
  const crownByDay = seen(17, 6)[0];
  expect(coatByDay).toBeGreaterThan(50);
  lamps.shine([bulbs], 1);
  expect(seen(22, 6)[0]).toBeGreaterThan(coatByDay + 20);
  expect(seen(17, 6)[0]).toBeGreaterThan(crownByDay + 5);
  expect(seen(20, 6)[0]).toBeGreaterThan(day + 20);
  expect(seen(0, 6)[0]).toBeCloseTo(hall, -0.5);
  expect(errors).toEqual([]);
});

test('a sun without shadows and the light of the street stay out of the hall', () => {
  const floor = new MeshStandardMaterial({ color: '#808080' });
  for (const x of [0, 20]) slab(floor, x, 6);
  const sun = new DirectionalLight('#ffffff', 2);
  sun.position.set(0, 10, 0);
  scene.clear().add(world, sun);
  createSeasons({ D: { world }, camera, scene }).apply(SUMMER);
  expect(seen(20, 6)[0]).toBeGreaterThan(100);
  expect(seen(0, 6)[0]).toBe(0);
  sun.intensity = 0;
  scene.add(new AmbientLight('#ffffff', 2));
  expect(seen(20, 6)[0]).toBeGreaterThan(100);
  // A faint reflection is left.
  expect(seen(0, 6)[0]).toBeLessThan(30);
  expect(errors).toEqual([]);
});

test('houses keep the sun off where no shadows are cast', () => {
  const stone = new MeshStandardMaterial({ color: '#808080' });
  for (const x of [20, 40]) slab(stone, x, 14);
  const sun = new DirectionalLight('#ffffff', 2);
  sun.position.copy(SUN_DIR);
  scene.clear().add(world, sun);
  const daylight = createDaylight({ ROOFS: [{ x0: 6, x1: 24, z0: 0, z1: 10, top: 12 }], TREES: [] });
  createSeasons({ D: { world, daylight }, camera, scene }).apply(SUMMER);
  expect(seen(40, 14)[0]).toBeGreaterThan(60);
  expect(seen(20, 14)[0]).toBeLessThan(10);
  expect(errors).toEqual([]);
});

test('sky, fog, grass and flowers follow the season, and go back to what they were', () => {
  const skyCol = new Color('#9fc3dd');
  const fog = new Fog('#ffffff', 35, 90);
  const flowers = new Group();
  const season: GrassSeason = {
    uGTint: { value: new Color() },
    uGSnow: { value: 0 },
    flowerMeshes: [flowers],
  };
  const seasons = createSeasons({ D: { world, skyCol, fog, details: { season } }, camera, scene });
  seasons.apply({ ...WINTER, falling: 1 });
  const grey = new Color('#9fc3dd').lerp(new Color('#aeb8c2'), 0.8);
  expect(skyCol.r).toBeCloseTo(grey.r);
  expect(fog.near).toBeCloseTo(22.75);
  expect(fog.far).toBeCloseTo(63);
  expect(season.uGSnow.value).toBe(1);
  expect(season.uGTint.value.b).toBeCloseTo(0.7 * 0.65 + 0.3 * 0.95, 1);
  expect(flowers.visible).toBe(false);
  seasons.apply(SUMMER);
  expect(skyCol.getHexString()).toBe('9fc3dd');
  expect([fog.near, fog.far]).toEqual([35, 90]);
  expect(flowers.visible).toBe(true);
});

test('snowfall follows the season slowly, goes along with the player and stays out of doors', () => {
  const seasons = createSeasons({ D: { world }, camera, scene, lite: true });
  const flakes = scene.getObjectByName('snowfall') as Points;
  const { position } = flakes.geometry.attributes;
  const run = (seconds: number, info: SeasonInfo, outdoors = true) => {
    for (let t = 0; t < seconds; t += 0.1) seasons.update(0.1, info, { outdoors });
  };
  const snowing = { ...WINTER, falling: 1 };
  run(1, snowing);
  const { count } = flakes.geometry.drawRange;
  expect(count).toBeGreaterThan(300);
  expect(count).toBeLessThan(700);
  camera.position.set(30, 1.7, 0);
  run(12, snowing);
  expect(flakes.geometry.drawRange.count).toBeGreaterThan(1300);
  for (let i = 0; i < flakes.geometry.drawRange.count; i++) {
    expect(Math.abs(position.getX(i) - 30)).toBeLessThan(26.1);
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    expect(y).toBeGreaterThanOrEqual(-0.2);
    expect(x > -6 && x < 6 && z > -4 && z < 14 && y < 3.5).toBe(false);
  }
  const shown = Array.from({ length: flakes.geometry.drawRange.count }, (_, i) => i);
  // In the west tunnel's mouth, from where one sees it snow outside.
  camera.position.set(-50, 1.7, 20);
  run(12, snowing);
  const inTunnel = (i: number) => position.getX(i) < -48 && position.getY(i) < 5;
  expect(shown.filter(inTunnel)).toEqual([]);
  expect(shown.some((i) => position.getX(i) > -48)).toBe(true);
  run(0.2, snowing, false);
  expect(flakes.visible).toBe(false);
  run(0.2, snowing);
  expect(flakes.visible).toBe(true);
  run(12, WINTER);
  expect(flakes.visible).toBe(false);
});
