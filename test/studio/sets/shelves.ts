// Goods on shelves with their price tags, and a drinks machine at work, as a player sees them.
//   npm run shot -- shelves --view=hightable,rack,gablota,cooler,open,strip
import { Vector3 } from 'three';
import { esc } from '../../../src/core/ledger';
import { G } from '../../../src/core/state';
import type { LooseUnit, XYZ } from '../../../src/core/types';
import { line } from '../../../src/player/stuff.fixture';
import { createTags } from '../../../src/shop/tags';
import { createVending } from '../../../src/shop/vending';
import { openLitWorld } from '../goodsworld';
import type { Studio } from '../studio';

/** Pieces side by side: where they stand, their turn, and the height that the picture shows. */
const PIECES: Record<string, [x: number, ry: number, look: number]> = {
  table: [0, 0, 0.8],
  hightable: [1.6, 0.3, 1.08],
  rack: [3.2, 0, 0.6],
  gablota: [4.8, -0.4, 0.9],
  drinkcooler: [6.4, 0, 1],
};

/** On every top: kind, id, and where, across and deep. */
const GOODS = [
  ['acc', 'bongS', -0.17, 0],
  ['acc', 'grinder', 0.02, 0.1],
  ['acc', 'lighter', 0.15, -0.05],
  ['acc', 'lighter', 0.18, 0.02],
] as const;

/**
 * The optional last number replaces the look height of the piece, so one piece can serve several
 * views: near is the high table from 0.45 away.
 */
const VIEWS: Record<string, [piece: string, away: number, eye: number, look?: number]> = {
  table: ['table', 0.9, 1.6],
  hightable: ['hightable', 0.8, 1.62],
  rack: ['rack', 1.1, 1.5],
  gablota: ['gablota', 1.2, 1.5],
  near: ['hightable', 0.45, 1.35],
  cooler: ['drinkcooler', 2, 1.62],
  open: ['drinkcooler', 1.4, 1.62, 1.1],
  strip: ['drinkcooler', 0.9, 0.7, 0.2],
};

export default async function (studio: Studio) {
  const { args, shoot } = studio;
  const { world, game } = openLitWorld(studio);

  const pieces = Object.entries(PIECES);
  // Ids start at 1 and follow the order of PIECES; world.thing finds each piece by f and this id.
  game.furn = pieces.map(([type, [x, ry]], i) => ({ id: i + 1, type, p: [x, 0, 0], ry, door: true }));
  // Lanes 0 to 5, 6 to 11 and 12 to 17 hold one drink each, and the remaining eight hold the
  // fourth.
  const shelf = (k: number) => (k < 6 ? 'konopton' : k < 12 ? 'bongacola' : k < 18 ? 'redbud' : 'spliffanta');
  // Index 4 is the drinks machine only as long as it stays fifth in PIECES. Lanes 4, 9, 14, 19 and
  // 24 hold two cans, the others four, so the depth of the rows varies.
  game.furn[4].vend = {
    lanes: Array.from({ length: 26 }, (_, k) => ({ id: shelf(k), n: k % 5 === 4 ? 2 : 4 })),
  };
  // The tops are read from the built objects below, so the pieces must exist first; the second
  // sync then adds the goods.
  world.stuff.sync();
  game.loose = pieces.flatMap(([, [, ry]], i): LooseUnit[] => {
    const { obj } = world.thing(`f${i + 1}`);
    const { surfs = [], surfY = [] } = obj.userData;
    // Heights come from the surfaces if there are any, else from surfY. A piece with neither gets
    // no goods.
    const tops: number[] = surfs.length ? surfs.map(({ y }: { y: number }) => y) : surfY;
    // Ids stay unique while a piece has fewer than ten levels and a level fewer than ten goods:
    // the lighter with k = 2 on the high table's first top is 102. Goods stand 2 mm above the top,
    // turned like their piece.
    return tops.flatMap((y, level) =>
      GOODS.map(([kind, id, x, z], k) => ({
        id: 100 * i + 10 * level + k,
        l: line(kind, id, { price: 10 }),
        p: obj.localToWorld(new Vector3(x, y + 0.002, z)).toArray() as XYZ,
        ry,
      })),
    );
  });
  world.stuff.sync();

  // Tags and machine work on the same scene, camera and goods, so moving world.camera below
  // reaches both.
  const shared = {
    scene: world.scene,
    camera: world.camera,
    G: () => G,
    stuff: world.stuff,
    toast: console.warn,
    esc,
    sfx: { click() {}, tape() {} },
    inSala: () => true,
  };
  const tags = createTags(shared);
  const vending = createVending({
    ...shared,
    fps: { unlock() {}, lock() {} },
    save: async () => {},
    // A constant keeps the pictures the same from run to run.
    random: () => 0.5,
  });
  vending.update(0.1);
  tags.sync();
  // Starts after a first sync, so the average is that of a sync with the cards already laid.
  const start = performance.now();
  for (let k = 0; k < 200; k++) tags.sync();
  const ms = (performance.now() - start) / 200;
  console.warn(`${game.loose.length} pieces with ${tags.list().length} tags: ${ms.toFixed(2)} ms`);

  for (const view of args.view?.split(',') ?? Object.keys(VIEWS)) {
    const [piece, away, eye, look] = VIEWS[view];
    const [x, ry, middle] = PIECES[piece];
    // In front of the piece along its turn: for hightable x = 1.6 + 0.8 · sin 0.3 ≈ 1.84 and z ≈
    // 0.76.
    const from: XYZ = [x + away * Math.sin(ry), eye, away * Math.cos(ry)];
    // Must come before tags.sync, because the cards take their direction from this camera; the
    // from given to shoot comes too late for them.
    world.camera.position.set(...from);
    // The cards face whoever set the goods down.
    game.shop.tags = [];
    tags.sync();
    // One can is taken and the machine runs for 6 · 0.06 = 0.36 seconds, so the picture catches it
    // at work. Nothing winds it back, so views listed after open show it as it was left.
    if (view === 'open') {
      vending.takeOne('redbud');
      for (let k = 0; k < 6; k++) vending.update(0.06);
    }
    await shoot(`shelves-${view}`, world.scene, { from, at: [x, look ?? middle, 0], fov: 60 });
  }
}
