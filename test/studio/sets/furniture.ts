// Every piece of furniture under its name.
//   --only=chair,sofa   these pieces only
//   --metres=2.4        one scale for all
//   --near=chair,sofa   instead: from the eyes of a player who stands before them
//                       (--away=1.2 metres, --turn=0.5 rad, --look=0.55 of the height, --fov=50)
//   --corner            instead: a corner of a coffee shop
import {
  Box3,
  BoxGeometry,
  DefaultLoadingManager,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  type Scene,
  Vector3,
} from 'three';
import { FURNITURE, makeFurniture } from '../../../src/room/furniture';
import { stylize } from '../../../src/shell/picture/style';
import type { Studio } from '../studio';

/**
 * Height of the eyes above the floor in metres, for --near and for the corner.
 */
const EYES = 1.62;
/** Small pieces stand on a counter of this height. */
const COUNTER = 1.0;

/**
 * Chooses one of three outcomes: --near goes before --corner, and the sheet is what remains. A
 * list in --near also wins over one in --only.
 */
export default async function (studio: Studio) {
  const { args } = studio;
  const types = (args.near ?? args.only)?.split(',') ?? Object.keys(FURNITURE);
  // These pieces are thrown away; they are built only so that their pictures are asked for. The
  // ones to be photographed are made anew after the wait.
  await withPictures(() => types.map(made));
  if (args.near) return standBefore(studio, types);
  if (args.corner) return corner(studio);
  await studio.sheet(
    'furniture',
    types.map((type) => ({ label: type, object: made(type) })),
    { cell: [360, 300], metres: args.metres ? Number(args.metres) : undefined },
  );
}

function made(type: string) {
  const piece = makeFurniture(type);
  stylize(piece);
  return piece;
}

/** Waits until the pictures that `make` asks for have arrived. */
async function withPictures(make: () => void) {
  // Counts the times loading has started and never goes down. It only tells whether make() asked
  // for anything.
  let pending = 0;
  const idle = new Promise<void>((resolve) => {
    DefaultLoadingManager.onStart = () => {
      pending++;
    };
    // Both handlers have to be in place before make() runs, as onStart is called during it.
    DefaultLoadingManager.onLoad = resolve;
    make();
    // If nothing has begun to load, onLoad would not come and the wait would never end.
    if (!pending) resolve();
  });
  await idle;
}

/**
 * Photographs each piece by itself and gathers the pictures on one page, at most three in a row;
 * seven pieces take three rows.
 */
async function standBefore(studio: Studio, types: string[]) {
  const { args, width, height } = studio;
  const columns = Math.min(3, types.length);
  const page = document.createElement('canvas');
  page.width = columns * width;
  page.height = Math.ceil(types.length / columns) * height;
  const pen = page.getContext('2d');
  for (const [i, type] of types.entries()) {
    const scene = studio.scene();
    const piece = made(type);
    piece.rotation.y = Number(args.turn ?? 0.5);
    // Measured after the turn, so width and depth are those the camera sees, not those of the
    // piece set straight.
    const size = new Box3().setFromObject(piece).getSize(new Vector3());
    if (size.y < 0.5) {
      piece.position.y = COUNTER;
      // The slab is 0.04 thick and its centre lies 0.02 below COUNTER, so its top meets the foot
      // of the piece exactly.
      block(scene, '#6d5a45', [1.4, 0.04, 0.6], [0, COUNTER - 0.02, 0]);
    }
    scene.add(piece);
    // Larger pieces are seen from further off: one 0.8 wide and 1.8 high gives 0.9 * 1.8 = 1.62,
    // and a tiny one still gets 0.55. The distance counts from the front of the piece, not its
    // middle.
    const away = Number(args.away ?? Math.max(0.55, size.x, 0.9 * size.y));
    await studio.shoot(type, scene, {
      from: [0, EYES, size.z / 2 + away],
      at: [0, piece.position.y + size.y * Number(args.look ?? 0.55), 0],
      fov: Number(args.fov ?? 50),
    });
    // Copied now, because the next picture is drawn on the same canvas. With three columns, the
    // fifth piece (i = 4) lands in column 1 of row 1, counted from 0.
    pen?.drawImage(studio.renderer.domElement, (i % columns) * width, Math.floor(i / columns) * height);
  }
  await studio.save('near', page);
}

/**
 * `at` is the centre of the block, so one that stands on the floor needs half its height as y.
 */
function block(scene: Scene, color: string, size: [number, number, number], at: [number, number, number]) {
  const m: Object3D = new Mesh(new BoxGeometry(...size), new MeshStandardMaterial({ color }));
  m.position.set(...at);
  m.receiveShadow = true;
  scene.add(m);
}

const PLAN: [type: string, x: number, z: number, turn: number][] = [
  ['coatrack', -2.55, -1.45, 0.4],
  ['floorlamp', -2, -1.6, 0],
  ['sofa', -0.9, -1.45, 0],
  ['table', -0.7, -0.35, 0],
  ['chair', -1.55, -0.1, 1.9],
  ['armchair', 0.35, -0.2, -1.3],
  ['monstera', 0.45, -1.45, 0.5],
  ['bookcase', 1.25, -1.75, 0],
  ['jukebox', 2.15, -1.65, 0],
  ['hightable', 2.3, -0.2, 0],
  ['stool', 1.85, 0.15, 0],
  ['stool', 2.75, 0.05, 0],
  ['neonleaf', 3.05, -1.6, -0.2],
  ['bin', 3.3, -1, 0],
  ['case12', 4, -1.7, 0],
];

/**
 * The wall's front is at z -1.95, behind every piece of the plan. --only has no say in what stands
 * here.
 */
async function corner(studio: Studio) {
  const scene = studio.scene();
  block(scene, '#8d8a7a', [10, 2.7, 0.1], [0.7, 1.35, -2]);
  for (const [type, x, z, turn] of PLAN) {
    const piece = made(type);
    piece.position.set(x, 0, z);
    piece.rotation.y = turn;
    scene.add(piece);
  }
  await studio.shoot('corner-left', scene, { from: [-0.6, EYES, 2.4], at: [-0.5, 0.8, -1.5], fov: 62 });
  await studio.shoot('corner-right', scene, { from: [2.2, EYES, 2.2], at: [2.3, 0.85, -1.5], fov: 62 });
}
