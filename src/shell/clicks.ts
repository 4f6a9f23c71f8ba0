// What each button does. Data attributes arrive as texts.
import { A } from '../core/actions';
import { sleepNight } from '../core/clock';
import { cheat } from '../core/harvest';
import { toast } from '../core/ledger';
import { tooShort } from '../core/plant/training';
import { clamp } from '../core/rng';
import { save } from '../core/save';
import { flags, G } from '../core/state';
import { isKar, KAR_MAX, SPEEDS } from '../core/time';
import { setLang } from '../lang/i18n';
import type { QualityChoice } from '../room/levels';
import { takeDown } from '../room/posterplaces';
import {
  closeAll,
  closeUI,
  cyclePlant,
  focusSpot,
  leaveMicro,
  leaveScreen,
  select,
  setCloseUp,
  setMode,
  setWalk,
} from './camera';
import { toCareer } from './career';
import { closeModal, openModal, renderModal } from './modals';
import { playedElsewhere } from './pages';
import { renderTop } from './panels';
import { crossPlants, mendBranches, train, untieBranches } from './panels/plantwork';
import { phoneLayout, sheet } from './phone';
import { setQuality } from './picture/quality';
import { inProgress } from './progress';
import { showCategory } from './screens/storage';
import { busy, newGame } from './start';
import { type PanelTab, view } from './view';

type Action = (data: DOMStringMap) => void;

/** ms. Who answers sooner has not read the question, but pressed twice or held the key down. */
const READ = 700;
/** When the running game was last about to be given up. */
let asked = 0;

/** Nothing may replace or move the game while one is being made, slept through or caught up. */
export const free = () => !busy() && !inProgress();

/** For actions on the selected pot place; nothing happens without one. */
const there =
  (action: (spot: number, data: DOMStringMap) => void): Action =>
  (data) => {
    const { sel } = view;
    if (sel === null) return;
    action(sel, data);
    // The plant under the microscope may be gone now.
    if (view.mode === 'micro' && !G.spots[sel].plant) leaveMicro();
  };

/** On a phone the panel lies over what is to be looked at now. */
function clearStage() {
  if (phoneLayout()) sheet(null);
}

/** After these everything is drawn anew. */
export const CLICKS: Record<string, Action> = {
  speed({ v }) {
    G.speed = clamp(Number(v), 0, isKar() ? KAR_MAX : SPEEDS.length - 1);
  },

  // Zone
  zone({ z }) {
    view.selZone = Number(z);
  },
  photo({ h }) {
    G.zones[view.selZone].photo = Number(h);
  },
  waterZone: ({ n }) => A.waterZone(view.selZone, n === '1'),

  // Pot place
  placePot: there((spot, { k = '' }) => A.placePot(spot, k)),
  removePot: there(A.removePot),
  soil: there((spot, { k = '' }) => A.fillSoil(spot, k)),
  plant: there((spot, { k }) => {
    A.plant(spot, Number(k));
    focusSpot(spot);
  }),
  plantClone: there((spot, { k }) => {
    A.plantClone(spot, Number(k));
    focusSpot(spot);
  }),
  plantSprout: there((spot, { k }) => {
    A.plantSprout(spot, Number(k));
    if (!view.walk) focusSpot(spot);
  }),

  // Plant
  water: there((spot, { n }) => A.water(spot, n === '1')),
  inspect: there(A.inspect),
  treat: there((spot, { k = '' }) => A.treat(spot, k)),
  strips: there(A.strips),
  flush: there(A.flush),
  clone: there(A.clone),
  pollen: there(A.pollen),
  nana: there(A.nana),
  tape: there(mendBranches),
  untie: there(untieBranches),
  train: there((spot, { a = '' }) => train(spot, a)),
  cross: there(crossPlants),
  harvest: there((spot, { w }) => A.harvest(spot, w === '1')),
  trash: there((spot) => {
    A.trash(spot);
    closeModal();
  }),

  // Plant panel
  qtab({ t }) {
    view.tab = t as PanelTab;
    if (phoneLayout()) sheet('side');
  },
  tab({ t }) {
    view.tab = t as PanelTab;
    view.bendMode = false;
  },
  bend: there((spot) => {
    const { plant } = G.spots[spot];
    const short = !view.bendMode && plant && tooShort(plant);
    if (short) {
      toast(short, false);
      return;
    }
    if (view.mode === 'micro') leaveMicro();
    view.bendMode = !view.bendMode;
    if (view.bendMode) clearStage();
    if (view.walk) {
      if (!view.closeUp) setCloseUp(true, spot);
    } else if (view.bendMode) focusSpot(spot);
  }),

  // After the harvest
  takeDown: ({ k }) => A.takeDown(Number(k)),
  trimB: ({ k, h = '' }) => A.trim(Number(k), h),
  burp: ({ k }) => A.burp(k === undefined ? undefined : Number(k)),
  boveda: ({ k }) => A.boveda(Number(k)),
  sell: ({ k, g }) => A.sellJar(Number(k), Number(g)),

  deco({ k = '' }) {
    if (G.decos.includes(k)) takeDown(G, k);
    else G.decos = [...G.decos, k];
    flags.decoDirty = true;
    renderModal();
  },
  cheat({ v }) {
    cheat(v === 'jar' ? v : Number(v));
    renderModal();
  },
};

/** These draw what they change themselves. */
export const ALONE: Record<string, Action> = {
  closeUI,
  walkToggle: () => setWalk(!view.walk),
  goto({ i }) {
    select(Number(i));
    focusSpot(Number(i));
  },
  cycle: ({ d }) => cyclePlant(Number(d)),
  micro() {
    setMode('micro');
    clearStage();
  },
  germ: ({ k }) => A.germ(Number(k)),
  harvestAsk: () => openModal('harvest'),
  trashAsk: () => openModal('trash'),

  // Screens
  close: () => leaveScreen(),
  invTab({ t = '' }) {
    showCategory(t);
    renderModal();
  },
  dryRoom({ k, v }) {
    const { dryRoom } = G;
    if (k === 'temp') dryRoom.temp = clamp(dryRoom.temp + Number(v), 14, 30);
    else dryRoom.rh = clamp(dryRoom.rh + Number(v), 35, 80);
    renderModal();
  },

  // Game menu
  async save() {
    if (await save(true)) toast('Zapisano grę.');
  },
  newGame({ demo, mode }) {
    if (!free()) return;
    const choice = demo + (mode ?? '');
    if (view.modal === 'menu') {
      const read = performance.now() - asked > READ;
      asked = performance.now();
      if (view.sure !== choice) {
        view.sure = choice;
        return renderModal();
      }
      if (!read) return;
    }
    // The new game holds all saving before the start screen lets go of its hold.
    void newGame(demo === '1', mode === 'kariera' ? 'kariera' : 'ogrod');
    closeAll();
  },
  sleep() {
    if (!free()) return;
    leaveScreen();
    // Nothing is saved during the night: who closes the page then goes on from this evening.
    void save(true);
    void sleepNight();
  },
  toKar() {
    if (!free()) return;
    leaveScreen();
    toCareer();
  },
  async lang({ v }) {
    if (!free()) return;
    setLang(v as Parameters<typeof setLang>[0]);
    // What nobody has chosen yet, or plays on elsewhere, is not this page's to save.
    const mayGo = view.modal === 'start' || playedElsewhere();
    if ((await save(true)) || mayGo) location.reload();
    else toast('Zapis się nie udał: nowy język pojawi się przy następnym uruchomieniu.', false);
  },
  season({ s }) {
    G.seasonLock = s;
    void save();
    renderTop();
    renderModal();
  },
  quality({ q }) {
    setQuality(q as QualityChoice);
    renderModal();
  },
};
