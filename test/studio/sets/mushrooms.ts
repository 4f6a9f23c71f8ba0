// The mushroom rack as the player stands before it, and its boxes one by one.
//   npm run shot -- mushrooms --view=rack,low,side
//   npm run shot -- mushrooms --view=boxes,ages,trouble
//   npm run shot -- mushrooms --box=gt --age=12      one box from near
//   npm run shot -- mushrooms --view=dryer           mushrooms on the dehydrator's trays, from wet to dry
import { Group } from 'three';
import { newState } from '../../../src/core/state/newgame';
import { showDryer } from '../../../src/crops/mushdry/look';
import { createMushrooms } from '../../../src/crops/mushroom';
import { type MushBox, newBox } from '../../../src/crops/mushroom/box';
import { MUSH } from '../../../src/crops/mushroom/species';
import { createBoxView } from '../../../src/crops/mushroom/view';
import { makeFurniture } from '../../../src/room/furniture';
import { installAutoStyle } from '../../../src/shell/picture/style';
import type { Studio, View } from '../studio';

/** The rack is at −4.7, −1.35 and looks along +x. */
const VIEWS: Record<string, View> = {
  rack: { from: [-2.9, 1.62, -1.35], at: [-4.7, 0.95, -1.35], fov: 62 },
  side: { from: [-3.6, 1.62, -2.2], at: [-4.7, 0.95, -1.3], fov: 62 },
  low: { from: [-3.7, 1.62, -1.35], at: [-4.7, 0.32, -1.35], fov: 50 },
  middle: { from: [-3.7, 1.62, -1.35], at: [-4.7, 0.85, -1.35], fov: 50 },
  top: { from: [-3.7, 1.62, -1.35], at: [-4.7, 1.35, -1.35], fov: 50 },
};

/**
 * Builds one box in a group of its own. `more` is spread last and so wins over the new box's
 * values and the humidity of 90, as `wet` does with 100.
 */
const box = (s: string, more: Partial<MushBox>) => {
  const parent = new Group();
  createBoxView(parent, { ...newBox(s, 1077), hum: 90, ...more }).update();
  return parent;
};

const AGES = [0, 5, 7.6, 9, 10, 11.5, 14.5];
/**
 * What each cell changes on a `gt` box of age 11.6. `flush 4` brings an age of its own, which
 * replaces that one.
 */
const TROUBLE: Record<string, Partial<MushBox>> = {
  leggy: { leggy: 1 },
  wet: { wet: 1, hum: 100 },
  'dry pins': { dryPins: 1, hum: 50 },
  mould: { mold: 0.5 },
  cobweb: { web: 0.8 },
  ruined: { ruined: true, mold: 1 },
  spent: { done: true },
  'flush 4': { flush: 4, age: 6.5 },
};

/**
 * With `--box` it takes a single picture and ends, whatever `--view` says. Otherwise the views are
 * made in the order given.
 */
export default async function ({ args, scene, shoot, sheet }: Studio) {
  installAutoStyle();
  const size = { cell: [360, 300] as [number, number], from: [0.25, 0.55, 1] as [number, number, number] };
  if (args.box) {
    const s = scene();
    // Options arrive as text, hence the conversions; these two start from 0, a box without
    // trouble.
    const more = { web: Number(args.web ?? 0), mold: Number(args.mold ?? 0) };
    s.add(box(args.box, { age: Number(args.age ?? 11.5), flush: Number(args.flush ?? 1), ...more }));
    await shoot(`mushroom-${args.box}`, s, { from: [0.12, 0.42, 0.62], at: [0, 0.1, 0], fov: 32 });
    return;
  }
  for (const view of args.view?.split(',') ?? ['rack', 'boxes', 'ages', 'trouble']) {
    if (view === 'boxes') {
      // `enigma` is shown at 27 because it is followed over a longer span: the ages sheet takes it
      // to 33, the other two kinds to 14.5.
      const grown = MUSH.map(({ id, name }) => ({
        label: name,
        object: box(id, { age: id === 'enigma' ? 27 : 11.6 }),
      }));
      await sheet('mushroom-boxes', grown, { ...size, columns: 4 });
    } else if (view === 'ages') {
      const cells = ['bplus', 'pe'].flatMap((s) =>
        AGES.map((age) => ({ label: `${s} ${age}`, object: box(s, { age }) })),
      );
      const lumps = [7.5, 12, 18, 24, 28, 33].map((age) => ({
        label: `enigma ${age}`,
        object: box('enigma', { age }),
      }));
      // Seven columns match the seven AGES, so `bplus` fills the first row and `pe` the second.
      // The six ages of `enigma` make the third and leave its last cell empty. Adding an age means
      // changing the columns too.
      await sheet('mushroom-ages', [...cells, ...lumps], { ...size, columns: 7 });
    } else if (view === 'trouble') {
      const cells = Object.entries(TROUBLE).map(([label, more]) => ({
        label,
        object: box('gt', { age: 11.6, ...more }),
      }));
      await sheet('mushroom-trouble', cells, { ...size, columns: 4 });
    } else if (view === 'dryer') {
      const s = scene();
      // Three dryers side by side at x −0.4, 0 and 0.4, with `m` falling from 0.9 to 0.08.
      [0.9, 0.5, 0.08].forEach((m, k) => {
        const dryer = makeFurniture('mushdry');
        dryer.position.x = 0.4 * (k - 1);
        // The trays differ in starting weight, 80, 68, 56, 44 and 32, and in seed. Just one is
        // ruined: the last tray of the middle dryer.
        const trays = ['gt', 'bm', 'enigma', 'albino', 'pe'].map((id, i) => ({
          ...{
            s: id,
            name: id,
            g0: 80 - 12 * i,
            m,
            q: 1,
            pot: 1,
            mold: 0,
            seed: 31 * i,
            ruined: k === 1 && i === 4,
          },
        }));
        // The first two dryers are running; the third, with the driest load, is switched off.
        showDryer(dryer, { on: k < 2, temp: 45, timer: 0, left: 0, flip: false, trays });
        s.add(dryer);
      });
      await shoot('mushroom-dryer', s, { from: [0, 0.6, 0.85], at: [0, 0.14, 0], fov: 52 });
    } else {
      // A name that is none of the four above is taken for a key of VIEWS and shows the whole
      // rack.
      const s = scene();
      // `G` reads `game` when it is called, not here. A call while `createMushrooms` is still
      // running would throw, because the constant on the next line has no value yet. The scene is
      // passed as the camera too, and the cast keeps the compiler quiet about it.
      const mush = createMushrooms({ scene: s, camera: s as never, G: () => game, toast() {}, esc: String });
      const game = newState(false, 'ogrod');
      for (let i = 0; i < 12; i++) mush.update(0);
      await shoot(`mushroom-${view}`, s, VIEWS[view]);
    }
  }
}
