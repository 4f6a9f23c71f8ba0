// Jars on show with their price cards, as customers and the player see them.
//   npm run shot -- sales --view=case4,rack,near
import { Vector3 } from 'three';
import { book } from '../../../src/core/ledger';
import { jarPrice } from '../../../src/core/post';
import { G } from '../../../src/core/state';
import type { JarRecord, XYZ } from '../../../src/core/types';
import { jar } from '../../../src/player/stuff.fixture';
import type { CaseSurface } from '../../../src/room/furniture';
import { createSales } from '../../../src/shop/sales';
import { openLitWorld } from '../goodsworld';
import type { Studio } from '../studio';

/** Pieces side by side: where they stand, their turn, and the height that the picture shows. */
const PIECES: Record<string, [x: number, y: number, ry: number, look: number]> = {
  hightable: [0, 0, 0, 1.1],
  case4: [0, 1.058, 0, 1.15],
  case8: [1.4, 0, 0.35, 0.66],
  case12: [2.8, 0, 0, 1.1],
  gablota: [4, 0, -0.4, 0.9],
  rack: [5.2, 0, 0, 0.7],
};

/**
 * Put on the tops in turn, so neighbours differ; the jar fixture gets only the fields written
 * here.
 */
const JARS: Partial<JarRecord>[] = [
  { name: 'Leśny Kush', strain: 11, cureQ: 0.5 },
  { name: 'Fioletowy Ekspres Auto', strain: 33, q: 0.95, thc: 22.4 },
  { name: 'Złota Haze', strain: 12, q: 0.5, cureQ: 0.1, thc: 15 },
  { name: 'Kacza Stopa', strain: 41, q: 0.7, g: 0.6 },
];

export default async function (studio: Studio) {
  const { args, shoot } = studio;
  const { world, game } = openLitWorld(studio);

  const pieces = Object.entries(PIECES);
  // The id is the place in PIECES plus one, which is why world.thing is asked for f1, f2 and so on
  // below. case4 has the same x as hightable and y 1.058, so it stands on top of it.
  game.furn = pieces.map(([type, [x, y, ry]], i) => ({ id: i + 1, type, p: [x, y, 0], ry, door: true }));
  // The shelf surfaces are read from the built objects, so the furniture must be synced before the
  // jars can be placed.
  world.stuff.sync();
  game.inv.jars = pieces.flatMap(([type, [, , ry]], i) => {
    const { obj } = world.thing(`f${i + 1}`);
    const { surfs = [], surfY = [] } = obj.userData;
    // A rack is read by its heights alone, so x and z become 0, the middle of each board. Other
    // pieces bring whole surfaces, and a piece with neither gets no jars.
    const tops: CaseSurface[] = type === 'rack' ? surfY.map((y: number) => ({ y, x: 0, z: 0 })) : surfs;
    return tops.flatMap(({ x, y, z }, level) =>
      [-0.115, 0, 0.115].map((side, k) => {
        // Surfaces are in the piece's own axes; localToWorld adds its place and turn, so jars on a
        // turned case stay in line with it.
        const p = obj.localToWorld(new Vector3(x + side, y, z)).toArray() as XYZ;
        // The second piece, first level, third jar gets 100 + 0 + 2 = 102, one of the ids priced
        // below. Reordering PIECES would move those prices to other jars. The label shifts by one
        // on each level, so columns differ too.
        return jar(100 * i + 10 * level + k, { ...JARS[(level + k) % JARS.length], at: { p, ry } });
      }),
    );
  });
  // The first one is cheap, the last one dear.
  game.shop.prices = { 100: 30, 102: 60 };
  // An emptied jar would leave the shelf: it is emptied afterwards, as by a sale.
  const emptied = game.inv.jars.filter(({ g }) => g < 1);
  // The list was taken before the weights are raised; filtering again after this line would miss
  // these jars.
  for (const one of emptied) one.g = 1;
  world.stuff.sync();
  for (const one of emptied) one.g = 0.6;

  const sales = createSales({
    G: () => G,
    scene: world.scene,
    stuff: world.stuff,
    jarPrice,
    money: { earn() {}, spend() {} },
    toast: console.warn,
    book,
    // A fixed noon keeps the result independent of the clock.
    hour: () => 12,
    district: { queueLen: () => 0, setMenu() {} },
    onSold() {},
    tags: { offer: () => [], takeOne: () => false },
    sfx: { cash() {} },
    trashPenalty: () => 0,
    onLeave() {},
    drinks: () => ({ pick: () => null, takeOne: () => false }),
  });
  // One tick outside the measurement, so that work done only the first time does not weigh on the
  // average of the 200 that follow.
  sales.tick(1);
  const start = performance.now();
  for (let i = 0; i < 200; i++) sales.tick(1);
  const ms = (performance.now() - start) / 200;
  console.warn(`${sales.offer.length} jars in ${sales.cases().length} cases: ${ms.toFixed(2)} ms`);

  // Without --view the high table gets no picture of its own, since case4 stands on it.
  for (const view of args.view?.split(',') ?? [...Object.keys(PIECES).slice(1), 'near']) {
    const near = view === 'near';
    const [x, , ry, look] = PIECES[near ? 'case4' : view];
    const away = near ? 0.4 : 1.1;
    // The camera stands in front of the piece along its turn. For case8 that is x = 1.4 + 1.1 ·
    // sin 0.35 ≈ 1.78 and z = 1.1 · cos 0.35 ≈ 1.03.
    const from: XYZ = [x + away * Math.sin(ry), near ? 1.4 : 1.6, away * Math.cos(ry)];
    await shoot(`sales-${view}`, world.scene, { from, at: [x, look, 0], fov: 55 });
  }
}
