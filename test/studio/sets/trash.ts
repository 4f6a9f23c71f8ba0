// The shop's bins from empty to overflowing, as the player looks down on them.
//   npm run shot -- trash --view=bins,papbins,full,above,paper
import type { XYZ } from '../../../src/core/types';
import { showFill } from '../../../src/shop/trash/fill';
import { openLitWorld } from '../goodsworld';
import type { Studio } from '../studio';

/**
 * One column for each, from left to right at x = -0.9, -0.3, 0.3 and 0.9. The views `full`,
 * `above` and `paper` look at the last one.
 */
const FILLS = [0, 0.12, 0.5, 1];

const VIEWS: Record<string, { from: XYZ; at: XYZ; fov?: number }> = {
  bins: { from: [0, 1.62, 0.55], at: [0, 0.1, -0.35], fov: 70 },
  papbins: { from: [0, 1.62, 2.5], at: [0, 0.25, 1.65], fov: 75 },
  full: { from: [0.9, 1.1, 0.2], at: [0.9, 0.25, -0.3], fov: 45 },
  above: { from: [0.9, 1.3, -0.33], at: [0.9, 0.25, -0.35], fov: 26 },
  paper: { from: [0.75, 1.4, 2.3], at: [0.9, 0.4, 1.65], fov: 50 },
};

export default async function (studio: Studio) {
  const { args, shoot } = studio;
  const { world, game } = openLitWorld(studio);
  // One row for each type: `bin` at z = -0.35 with ids 1 to 4, `papbin` at z = 1.65 with ids 11 to
  // 14.
  game.furn = ['bin', 'papbin'].flatMap((type, row) =>
    FILLS.map((fill, i) => ({
      id: 10 * row + i + 1,
      type,
      fill,
      p: [0.6 * (i - 1.5), 0, 2 * row - 0.35] as XYZ,
      ry: 0,
    })),
  );
  world.stuff.sync();
  // Comes after `sync`, so that it goes through the objects of the new list.
  for (const m of world.stuff.objs.values()) if (m.type === 'furn') showFill(m, true);
  for (const view of args.view?.split(',') ?? Object.keys(VIEWS))
    await shoot(`trash-${view}`, world.scene, VIEWS[view]);
}
