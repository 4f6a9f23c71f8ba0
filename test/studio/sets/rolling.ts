// The rolling table in every phase, and the accessory rack with every kind of accessory on it.
//   npm run shot -- rolling --view=table,front,near,second
import { ACC } from '../../../src/core/acc';
import { jarColor } from '../../../src/core/harvest';
import { parkMiller, TAU } from '../../../src/core/rng';
import type { GameState } from '../../../src/core/types';
import { newRollGame, type RollGame } from '../../../src/games/roll/hand';
import { photos } from '../../../src/games/roll/photos';
import { showStock } from '../../../src/games/roll/rack';
import { createTable } from '../../../src/games/roll/table';
import { jarOf } from '../../../src/games/roll.fixture';
import type { Movable } from '../../../src/player/types';
import { makeFurniture } from '../../../src/room/furniture';
import type { Studio, View } from '../studio';

/**
 * Camera positions for the racks. The words table and drawn are not listed here, as they are
 * pictures of the rolling table and are handled apart.
 */
const VIEWS: Record<string, View> = {
  front: { from: [0.1, 1.6, 2.3], at: [0, 0.85, 0], fov: 55 },
  near: { from: [-0.6, 1.5, 1], at: [-0.6, 0.85, 0], fov: 62 },
  second: { from: [0.6, 1.4, 0.9], at: [0.6, 0.6, 0], fov: 60 },
};

const spread = [0, 0.04, 0.05, 0.06, 0.07, 0.06, 0.05, 0.05, 0.06, 0.07, 0.06, 0.05, 0.04, 0.04];
const cone = { sku: 'conesPk', filt: 'filt6p', cone: true };
/**
 * Each entry lists only what differs from a new game; other fields keep their starting values.
 * Pictures follow this order, three to a row.
 */
const PHASES: Partial<RollGame>[] = [
  { ph: 'grind' },
  { ph: 'grind', acc: 1.5 * TAU, ang: 2 },
  { ph: 'spread', fill: spread.map((v, i) => (i < 9 ? v : 0)), herb: 0.25, msg: 'Zmielone!', msgT: 1 },
  { ph: 'spread', fill: spread, sku: 'papersBr', filt: null },
  { ph: 'roll', fill: spread, tight: [1], t: 1 },
  { ph: 'roll', fill: spread, tight: [1, 1], t: 2, sku: 'papersBr' },
  { ph: 'seal', fill: spread, seal: Array.from({ length: 12 }, (_, i) => i < 7) },
  { ph: 'done' },
  { ph: 'pack', ...cone, layers: [1], lv: 0.6, hold: true },
  { ph: 'twist', ...cone, acc: 0.6 * TAU },
  { ph: 'sealed', ...cone, acc: 1.5 * TAU },
  { ph: 'done', ...cone },
];

/** With `drawn` as it looks before its photographs have come. */
async function tables(drawn: boolean) {
  // Waits until four photographs are there, but at most 100 * 50 ms = 5 seconds, and then goes on
  // with what has come.
  for (let t = 0; t < 100 && Object.keys(photos).length < 4; t++) await new Promise((r) => setTimeout(r, 50));
  // The record belongs to the imported module, so the photographs are gone for later calls too,
  // not just for this one.
  if (drawn) for (const key of Object.keys(photos)) delete photos[key as keyof typeof photos];
  const [w, h] = [500, 300];
  const canvas = document.createElement('canvas');
  canvas.style.cssText = `width:${w}px;height:${h}px`;
  document.body.append(canvas);
  const sheet = document.createElement('canvas');
  sheet.width = 3 * w;
  sheet.height = Math.ceil(PHASES.length / 3) * h;
  const table = createTable(canvas, jarColor);
  const start = { cone: false, j: jarOf(1), sku: 'papers', filt: 'filt6k', g: 0.7 };
  PHASES.forEach((phase, i) => {
    // A new game and a generator with the same seed for each phase, so no phase depends on those
    // before it and the pictures are repeatable. The phase is assigned last and wins over the
    // starting values.
    table.draw(Object.assign(newRollGame(start, parkMiller(3)), phase));
    // All phases share one table canvas, so each is copied before the next is drawn. Phase 7 goes
    // to column 1, row 2, counted from zero.
    sheet.getContext('2d')?.drawImage(canvas, (i % 3) * w, Math.floor(i / 3) * h);
  });
  canvas.remove();
  return sheet;
}

export default async function ({ args, scene, shoot, save }: Studio) {
  const s = scene();
  const racks = [-0.6, 0.6].map((x) => {
    const obj = makeFurniture('accrack');
    obj.position.x = x;
    s.add(obj);
    // Only obj is filled in, and the cast hides that from the type checker: any other field of a
    // Movable is undefined here.
    return { obj } as unknown as Movable;
  });
  // One piece of every accessory, so that each kind has something to show on the racks.
  const acc = Object.fromEntries(Object.keys(ACC).map((id) => [id, 1]));
  showStock({ inv: { acc, accStart: 1 } } as unknown as GameState, racks);
  // Without --view, the table comes first and then each camera position; drawn is made only when
  // asked for by name.
  for (const view of args.view?.split(',') ?? ['table', ...Object.keys(VIEWS)]) {
    if (view === 'table' || view === 'drawn') await save(`rolling-${view}`, await tables(view === 'drawn'));
    else await shoot(`rolling-${view}`, s, VIEWS[view]);
  }
}
