/*
 * Builds rows of houses from a table of segments, lays paving, quay walls and water beneath them,
 * and takes pictures of the whole from named viewpoints. Textures are loaded before anything asks
 * for one. The rows then share one parent group, one set of maps and one list of lit materials;
 * all are filled first and finished in a second pass. The glow of the lit materials is set last,
 * when the corner building has been given the same list. Each chosen view is rendered with the sun
 * set for it and saved, and its draw cost goes into one closing message.
 */
import {
  BoxGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  PlaneGeometry,
  type Scene,
} from 'three';
import { buildCorner } from '../../../src/district/houses/corner';
import { createRow, fillRow, type RowSegment } from '../../../src/district/houses/rows';
import type { LitMaterial } from '../../../src/district/types';
import { preloadTex, texSet } from '../../../src/room/tex';
import type { TexName } from '../../../src/room/texfiles';
import { outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

/** Frontages of a street that meets a canal, and of the yard behind it. */
const ROWS: RowSegment[] = [
  { from: -48, to: -28, line: 8, k0: 4, depth: 10.5 },
  { from: -6.25, to: -16, line: 8, k0: 6, depth: 13.8 },
  { from: 6.25, to: 16, line: 8, k0: 0, depth: 13.8 },
  { from: -48, to: -38, line: 20, ry: Math.PI, k0: 9 },
  { from: -26, to: 28, line: 20, ry: Math.PI, k0: 2 },
  { from: -2.5, to: -46, line: -28, axis: 'z', ry: Math.PI / 2, k0: 1, depth: 10 },
  { from: -28, to: 28, line: -46, k0: 7, depth: 10, modernEnd: 13 },
  { from: -6, to: -34, line: -16, axis: 'z', ry: -Math.PI / 2, k0: 3, depth: 5.8 },
  { from: 10, to: -10, line: -34, ry: Math.PI, k0: 5, depth: 9.8 },
  { from: -6, to: -34, line: 16, axis: 'z', ry: Math.PI / 2, k0: 8, depth: 5.8 },
  { from: -6, to: -24, line: -10, axis: 'z', ry: Math.PI / 2, k0: 2, depth: 0.4, rear: true },
  { from: -24, to: -6, line: 10, axis: 'z', ry: -Math.PI / 2, k0: 5, depth: 0.4, rear: true },
  { from: -10, to: 10, line: -24, k0: 1, depth: 0.4, rear: true },
  { from: -10, to: -6.2, line: -6, ry: Math.PI, k0: 3, depth: 0.4, rear: true },
  { from: 6.2, to: 10, line: -6, ry: Math.PI, k0: 4, depth: 0.4, rear: true },
  { from: 8, to: -20.75, line: 35, axis: 'z', ry: Math.PI / 2, k0: 0, depth: 6.8 },
  { from: -23.25, to: -52, line: 35, axis: 'z', ry: Math.PI / 2, k0: 5, depth: 6.8 },
  { from: 20, to: 62, line: 35, axis: 'z', ry: Math.PI / 2, k0: 8, depth: 6.8 },
  { from: 8, to: -20.75, line: 28, axis: 'z', ry: -Math.PI / 2, k0: 3, depth: 0.4, rear: true },
  { from: -23.25, to: -46, line: 28, axis: 'z', ry: -Math.PI / 2, k0: 6, depth: 0.4, rear: true },
  { from: 8, to: -20.75, line: 52.5, axis: 'z', ry: -Math.PI / 2, k0: 2, depth: 9.5 },
  { from: -23.25, to: -52, line: 52.5, axis: 'z', ry: -Math.PI / 2, k0: 10, depth: 9.5, modernEnd: 15 },
  { from: 11, to: 62, line: 59, axis: 'z', ry: -Math.PI / 2, k0: 6, depth: 10, modernEnd: 16 },
];

/**
 * Camera places by name, in the same coordinates as ROWS. The keys are what `--view` accepts, and
 * without that option their order here is the order of the pictures. `corner` and `cafe` look at
 * the building near x −80, well away from the rows, which start at x −48.
 */
const VIEWS: Record<string, View> = {
  street: { from: [-14, 1.82, 15], at: [8, 4.5, 20], fov: 70 },
  along: { from: [-2, 1.82, 17.5], at: [28, 4, 17], fov: 70 },
  near: { from: [-9, 1.82, 16], at: [-6, 2.6, 20], fov: 70 },
  canal: { from: [39, 1.82, -4], at: [52.5, 5.5, -12], fov: 70 },
  bank: { from: [49.2, 1.82, 2], at: [45, 4, -40], fov: 70 },
  door: { from: [2, 1.82, 18.3], at: [5, 2.3, 20], fov: 70 },
  sill: { from: [-8.5, 1.82, 17.8], at: [-7.4, 1.9, 20], fov: 70 },
  gates: { from: [-15.5, 1.82, 16.5], at: [-19, 2.2, 20], fov: 70 },
  stoop: { from: [49.6, 1.82, -27], at: [52.5, 1.6, -24.5], fov: 70 },
  modern: { from: [4, 1.82, -41], at: [21, 4, -46], fov: 70 },
  yard: { from: [0, 1.7, -12], at: [-8, 3.5, -24], fov: 70 },
  corner: { from: [-92, 1.82, 15], at: [-80, 8.5, -1], fov: 75 },
  cafe: { from: [-83, 1.82, 6], at: [-77, 3, 0], fov: 70 },
  block: { from: [22, 1.8, -30], at: [18, 6, -46], fov: 70 },
};

/**
 * The paving stops at x 40 and goes on at x 48. The water fills the gap of 8 between them, one
 * unit lower.
 */
function ground(s: Scene) {
  // `y` is the height of the slab's top, so the box, 0.3 thick, is centred 0.15 below it. `tile`
  // is the length that one repeat of the texture covers: the strip [-50, 35] by [8, 11] with a
  // tile of 2.4 asks for about 35.4 by 1.25 repeats.
  const lay = (name: TexName, tile: number, [x0, x1]: number[], [z0, z1]: number[], y: number) => {
    const [w, d] = [x1 - x0, z1 - z0];
    // The texture set is spread last, so a key it brings replaces the colour or roughness given
    // here.
    const material = new MeshStandardMaterial({
      color: '#c9c5bd',
      roughness: 0.9,
      ...texSet(name, [w / tile, d / tile]),
    });
    const m = new Mesh(new BoxGeometry(w, 0.3, d), material);
    m.position.set((x0 + x1) / 2, y - 0.15, (z0 + z1) / 2);
    m.receiveShadow = true;
    s.add(m);
  };
  lay('bruk', 2, [-100, 40], [-60, 70], 0);
  lay('bruk', 2, [48, 70], [-60, 70], 0);
  // Tops at 0.12 make a kerb above the paving at 0. The undersides lie at −0.18, so no gap shows
  // under the edge.
  lay('chodnik', 2.4, [-50, 35], [8, 11], 0.12);
  lay('chodnik', 2.4, [-50, 35], [17, 20], 0.12);
  lay('chodnik', 2.4, [35, 40], [-52, 62], 0.12);
  lay('chodnik', 2.4, [48, 52.5], [-52, 62], 0.12);
  const quay = new MeshStandardMaterial({ color: '#8d867b', roughness: 0.9, ...texSet('brick', [90, 1]) });
  // Each wall is 0.2 thick and ends flush with the paving's edge at 40 or 48. It reaches from
  // −1.29, below the water at −1, up to 0.11, just under the pavement's top at 0.12, so the two
  // surfaces do not flicker in one plane.
  for (const x of [39.9, 48.1]) {
    const wall = new Mesh(new BoxGeometry(0.2, 1.4, 130), quay);
    wall.position.set(x, -0.59, 5);
    s.add(wall);
  }
  const water = new MeshStandardMaterial({ color: '#2c3d38', roughness: 0.12, metalness: 0.3 });
  // A plane stands upright when made; the quarter turn lays it flat with its face up. Centred on z
  // 5, it covers −60 to 70 like the paving.
  const canal = new Mesh(new PlaneGeometry(8, 130).rotateX(-Math.PI / 2), water);
  canal.position.set(44, -1, 5);
  s.add(canal);
}

/**
 * The city's house rows from where people walk. `--view=NAME,NAME` chooses, `--hour=0` to `1` is the share of daylight.
 */
export default async function houses(studio: Studio) {
  // `texSet` is called without waiting from here on, by `ground` and for the maps, so the loading
  // has to be over first.
  await preloadTex();
  const day = Number(studio.args.hour ?? 1);
  const { scene: s, sun } = outdoors(studio, day);
  ground(s);

  const set = (name: TexName) => texSet(name, [1, 1]);
  const maps = {
    brick: set('brick')?.map,
    brickN: set('brick')?.normalMap,
    plaster: set('plaster')?.map,
    plasterN: set('plaster')?.normalMap,
    concrete: set('beton')?.map,
  };
  const parent = new Group();
  const lit: LitMaterial[] = [];
  const start = performance.now();
  const rows = ROWS.map((segment) => {
    const row = createRow({ maps, parent, lit });
    return { row, houses: fillRow(row, segment).length };
  });
  // No row is finished before all of them are filled. The measured time covers both passes, but
  // not the textures, the ground or the corner building.
  for (const { row } of rows) row.finish();
  const built = performance.now() - start;
  s.add(parent);
  // It has no place in the city yet, so it stands by itself.
  const { map: wood } = set('wood') ?? {};
  buildCorner({ world: parent, x0: -80, z0: 0, lit, maps: { ...maps, wood } });

  // The glow fades as daylight grows and is held between 0 and 1.3: an `hour` of 0 gives 1.3, 0.5
  // gives 1.3 × 0.35 = 0.455, and from about 0.72 upwards it is 0. Setting it before `buildCorner`
  // would miss whatever that adds to `lit`.
  for (const m of lit) m.emissiveIntensity = 1.3 * Math.min(1, Math.max(0, 1.15 - 1.6 * day));
  const { renderer, width, height } = studio;
  const lines = [`${rows.reduce((n, { houses }) => n + houses, 0)} houses built in ${built.toFixed(0)} ms`];
  for (const name of studio.args.view?.split(',') ?? Object.keys(VIEWS)) {
    // The name has to be a key of VIEWS; taking an unknown one apart throws and ends the run.
    const { from, at, fov } = VIEWS[name];
    // As near and as far as the walking player sees.
    const camera = new PerspectiveCamera(fov, width / height, 0.02, 160);
    camera.position.set(...from);
    camera.lookAt(...at);
    shineOn(sun, { from, at });
    // Left to itself, three clears these counters inside `render`, after the shadow pass. Clearing
    // them by hand keeps the shadows in the count and starts each view from zero.
    renderer.info.autoReset = false;
    renderer.info.reset();
    renderer.render(s, camera);
    const { calls, triangles } = renderer.info.render;
    lines.push(`${name}: ${calls} draw calls, ${triangles} triangles, shadows and ground included`);
    await studio.save(name, renderer.domElement);
  }
  // Only warnings reach whoever asked for the pictures.
  console.warn(lines.join('\n'));
}
