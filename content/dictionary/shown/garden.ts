// The grow room with its panels and screens, and the laptop: every button is pressed while plants grow.
import { PerspectiveCamera, Scene } from 'three';
import { staffCare } from '../../../src/core/actions';
import { stepAll } from '../../../src/core/clock';
import { setHost } from '../../../src/core/host';
import { LAYOUT } from '../../../src/core/layout';
import { book, esc, pay, toast } from '../../../src/core/ledger';
import { jarPrice } from '../../../src/core/post';
import { holdSaves } from '../../../src/core/save';
import { pollinate } from '../../../src/core/sex';
import { G, setG } from '../../../src/core/state';
import { newState } from '../../../src/core/state/newgame';
import { STRAINS } from '../../../src/core/strains';
import { cal, hourNow } from '../../../src/core/time';
import { openCacti } from '../../../src/crops/cactus.fixture';
import { createLokal } from '../../../src/district/hall/lokal';
import { installActions } from '../../../src/shell/actions';
import { makeLaptop } from '../../../src/shell/laptop';
import { closeModal, openModal, renderModal } from '../../../src/shell/modals';
import { renderAll, renderTop } from '../../../src/shell/panels';
import { parts } from '../../../src/shell/parts';
import { seedDemo } from '../../../src/shell/quickstart';
import { type PanelTab, view } from '../../../src/shell/view';
import { createSales } from '../../../src/shop/sales';
import { createStaff } from '../../../src/shop/staff';
import { click, partly, quiet, written } from './page';
import { pressAll } from './press';

const TABS: PanelTab[] = ['stan', 'zdrowie', 'opieka', 'trening', 'genetyka'];
const SCREENS = ['storage', 'drying', 'trim', 'harvest', 'trash'];

function screen() {
  // Refilled before every look, so that buying during the presses doesn't use up the stock.
  G.buds = 1e5;
  renderAll();
  renderModal();
  // Panels and modal may each write markup, so the pieces are joined and pressAll can choose among
  // the buttons of all of them.
  return written.splice(0).join('<hr>');
}

export async function garden() {
  // There is nowhere to save to.
  holdSaves();
  // The state is set before open(), and the parts made there read G through functions, so they
  // follow it if it is replaced.
  setG(newState(true));
  // A click reaches only listeners that are already registered, so this comes before the first
  // press.
  open();
  openModal('menu');
  closeModal();
  await seedDemo();
  for (let day = 0; day < 100; day++) {
    stepAll(0.5);
    // Spot and tab move on together day by day, each wrapping round at the end of its own list.
    view.sel = day % G.spots.length;
    view.tab = TABS[day % TABS.length];
    const { plant } = G.spots[view.sel];
    const father = STRAINS[day % STRAINS.length];
    // The two flags run through their four combinations in days 0 to 3; day 3, for example, sets
    // both. Empty spots and plants already pollinated are passed over.
    if (plant && !plant.pollinated) pollinate(plant, father.g, father.name, day % 2 > 0, day % 3 === 0);
    // This falls on days 19, 39, 59, 79 and 99, ahead of that day's other presses.
    if (day % 20 === 19) click({ act: 'harvest', w: `${day % 4 > 1 ? 1 : 0}` });
    // Odd days alone still reach all five screens: days 1, 3, 5, 7 and 9 give the indexes 1, 3, 0,
    // 2 and 4.
    if (day % 2) openModal(SCREENS[day % SCREENS.length]);
    pressAll(screen, click, 10);
  }
  openModal('shop');
  // Buttons whose act doesn't start with "lp" are counted by pressAll but not clicked. Counting
  // them matters, or the same one would be chosen again and again.
  pressAll(screen, (data) => data.act?.startsWith('lp') && click(data), 1000);
}

/** The parts that have pages in the laptop; all others keep quiet. */
function open() {
  const scene = new Scene();
  const ctx = { G: () => G, scene, toast, esc, book, hour: hourNow, cal };
  // Income is dropped, while spending goes through the real pay.
  const money = { earn() {}, spend: pay };
  const sales = createSales(partly({ ...ctx, jarPrice, money, trashPenalty: () => 0.1 }));
  const staff = createStaff(
    partly({
      ...ctx,
      camera: new PerspectiveCamera(),
      W: LAYOUT,
      getD: () => null,
      // Passed as a function, though sales has to be made first only in the sense that it must
      // exist by the time staff asks.
      getSales: () => sales,
      fast: () => true,
      care: staffCare,
    }),
  );
  const SHOP = { level: 2, pending: [3], anim: null };
  const lokal = createLokal(partly({ ctx: { state: () => G.shop }, SHOP, lada: partly({ type: 'maly' }) }));
  const { cacti } = openCacti();
  const given = { laptop: makeLaptop(), cacti, sales, staff, D: partly({ ext: [lokal] }) };
  // The prototype answers for parts that aren't given, and the given ones become own properties,
  // which are found first.
  Object.assign(Object.setPrototypeOf(parts, quiet), given);
  setHost({ renderAll, renderTop, renderModal, closeModal });
  installActions();
}
