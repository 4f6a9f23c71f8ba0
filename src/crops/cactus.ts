// Cacti: a rack that lives by the calendar, one day of which is a month of a cactus's life.
import { type Camera, type Scene, Vector3 } from 'three';
import { clamp, type Random, RNG } from '../core/rng';
import { monthF, outdoorTemp } from '../core/season';
import { createSeldom } from '../core/seldom';
import { fill } from '../core/state';
import type { GameState } from '../core/types';
import { shades } from '../room/shade';
import type { LaptopTab } from '../shop/laptop/types';
import { createCare } from './cactus/care';
import { createGrafting } from './cactus/graft';
import { type CactusEvent, restYear, stepPlant } from './cactus/growth';
import { type CactusEnv, isTray, type RackRecord, skipNumbers } from './cactus/plant';
import { marketMult } from './cactus/price';
import { buildRack, SLOTS, VIS } from './cactus/rack';
import { BY } from './cactus/species';
import { type CactusState, fresh } from './cactus/state';
import { createTab } from './cactus/tab';
import { type CactusView, createPlantView } from './cactus/view';

export interface CactiContext {
  scene: Scene;
  camera: Camera;
  /** None before a game exists. */
  G: () => GameState | undefined;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  save: () => unknown;
  /** Calendar days. */
  cal: () => number;
  /** Both write the movement down; what the balance does not cover is refused. */
  money: {
    spend(amount: number, category: string, note: string): boolean;
    earn(amount: number, category: string, note: string): void;
  };
  /** A screen over the page opens or closes. */
  openUI: (on: boolean) => void;
  /** The player's hand moves. */
  hand?: (move: 'reach' | 'pour') => void;
  random?: Random;
}

/** What the parts of the component share. */
export interface CactusBench {
  /** None before a game exists; a load replaces it. */
  st(): CactusState | undefined;
  /** Brings the views in line with the places: after something came, went or was cut. */
  build(): void;
  env(): CactusEnv;
  week(): number;
  /** Market factor of the week. */
  mk(): number;
  /** Tells the player, and saves. */
  done(text: string, ok?: boolean): void;
  toggleWinter(): void;
  views: readonly (RackView | null)[];
  random: Random;
}

export interface RackView extends CactusView {
  /** What the player aims at, in the world. */
  wp: Vector3;
}

export type CactiApi = ReturnType<typeof createCacti>;

const STEP = 0.05;
const ROOM_TEMP = 23;
/** Seconds between two looks at the plants. */
const EACH = 0.5;
/** Milliseconds of a frame for plants that have changed; one is built in any case. */
const BUDGET = 1.5;
const DRY_NOTICES = 3;
const WARNINGS = new Set<CactusEvent[0]>(['rot', 'dead', 'frost', 'pest', 'pere', 'noflower']);

export const nameOf = (P: RackRecord) => (isTray(P) ? `siewki ${BY[P.s].name}` : BY[P.s].name);

export function createCacti(ctx: CactiContext) {
  const { scene, G, toast, esc, cal, random = RNG } = ctx;
  const rack = buildRack();
  scene.add(rack.root);

  let game: GameState | undefined;
  let views: (RackView | null)[] = SLOTS.map(() => null);
  let countdown = 0;
  /** Views that have not been looked at since the last refresh, from the end of the list. */
  let waiting = 0;
  const seldom = createSeldom();
  /** The dark patches under the pots. */
  const patches = shades(SLOTS.length);
  rack.root.add(patches.mesh);

  const st = () => G()?.cact as CactusState | undefined;

  function env(): CactusEnv {
    const now = cal();
    // A season locked in the menu does not stop the cacti's year.
    const m = monthF(now);
    const winter = st()?.winter ?? false;
    const room = G()?.zones[0]?.temp ?? ROOM_TEMP;
    const temp = winter ? clamp(outdoorTemp(m, 14) + 9, 2, room) : room;
    return { m, cal: now, temp, light: winter ? 0.35 : 1, winter };
  }

  function build() {
    const state = st();
    views = SLOTS.map((slot, i) => {
      const before = views[i];
      const P = state?.slots[i];
      if (before && before.P === P) return before;
      before?.dispose();
      if (!P) return null;
      const view: RackView = Object.assign(createPlantView(rack.parentOf(slot), P), { wp: new Vector3() });
      view.group.position.set(slot.x, slot.y, slot.z);
      if (!slot.big) view.group.scale.setScalar(VIS);
      view.group.getWorldPosition(view.wp).y += slot.big ? 0.35 : 0.06;
      return view;
    });
    SLOTS.forEach((_, i) => {
      patch(i);
    });
    if (state) rack.setWinter(state.winter);
    refresh();
  }

  function patch(i: number) {
    const view = views[i];
    const { big, y } = SLOTS[i];
    if (view) patches.set(i, view.wp.x, view.wp.z, 0.5 * view.pot * (big ? 1 : VIS), y);
    else patches.set(i, 0, 0, 0);
  }

  function refresh() {
    waiting = views.length;
  }

  /** Plants that have changed are built anew, as many as a frame has time for. */
  function look() {
    const until = performance.now() + BUDGET;
    while (waiting > 0 && performance.now() < until) {
      waiting--;
      if (views[waiting]?.update()) patch(waiting);
    }
  }

  function done(text: string, ok = true) {
    if (text) toast(`🌵 ${esc(text)}`, ok);
    refresh();
    void ctx.save();
  }

  function toggleWinter() {
    const state = st();
    if (!state) return;
    state.winter = !state.winter;
    build();
    done(
      state.winter
        ? 'Regał w trybie zimowym: lampy przygaszone, uchylone okno, ok. 8-12°C. Nie podlewaj do wiosny.'
        : 'Regał w trybie sezonu: pełne światło i ciepło. Podlewaj, gdy podłoże wyschnie.',
    );
  }

  const week = () => Math.floor(cal() / 7);

  const bench: CactusBench = {
    st,
    build,
    env,
    week,
    mk: () => marketMult(week()),
    done,
    toggleWinter,
    get views() {
      return views;
    },
    random,
  };

  // Time

  function begin(g: GameState) {
    game = g;
    g.cact ??= {};
    const state = g.cact as CactusState;
    // Older games have no cacti, and damaged ones lack something.
    fill(state, fresh(g.mode === 'kariera'));
    const { slots, stock } = state;
    for (const P of [...slots, ...stock]) if (P && !isTray(P)) P.pest ??= { mb: 0, rm: 0 };
    const taken = [...slots, ...stock].map((P) => (P && !isTray(P) ? Number.parseInt(P.id, 10) || 0 : 0));
    skipNumbers(Math.max(0, ...taken));
    build();
  }

  function live(state: CactusState) {
    const now = cal();
    const days = now - (state.last ?? now);
    if (state.last === null || days < 0 || days > 400) state.last = now;
    else if (days > 0.01) {
      state.last = now;
      const here = env();
      const steps = Math.ceil(days / STEP - 1e-6);
      for (let n = 0; n < steps; n++)
        for (const P of state.slots)
          if (P) for (const event of stepPlant(P, days / steps, here, random)) tell(state, P, event);
      remind(state, here);
      // At full speed this is every frame: what is still waiting goes first.
      if (waiting === 0) refresh();
    }
  }

  function tell({ tip }: CactusState, P: RackRecord, [kind, text]: CactusEvent) {
    if (kind === 'dry') {
      tip.dry = (tip.dry ?? 0) + 1;
      if (tip.dry > DRY_NOTICES) return;
    }
    if (kind === 'noflower' && !seldom(kind)) return;
    toast(`🌵 ${esc(nameOf(P))}: ${text}`, !WARNINGS.has(kind));
  }

  function remind({ tip, winter, slots }: CactusState, { m, cal: now }: CactusEnv) {
    const year = restYear(now);
    const peyotes = slots.some((P) => P && BY[P.s].g === 'lo');
    if ((m >= 11 || m < 2) && !winter && tip.win !== year && peyotes && seldom('winter')) {
      tip.win = year;
      toast(
        '❄️ Kaktusy: zaczyna się zima. Przełącz regał w tryb zimowy (T przy regale): chłodno, mniej światła i bez podlewania. Bez tego pejotle nie zakwitną wiosną.',
      );
    }
    if (m >= 2.5 && m < 10 && winter && tip.spr !== year && seldom('spring')) {
      tip.spr = year;
      toast('🌱 Kaktusy: wiosna. Wyłącz tryb zimowy regału (T) i zacznij ostrożnie podlewać.');
    }
  }

  /** Every frame. Nothing is built while the rack is not `seen`. */
  function update(_now: number, dt = 0.016, seen = true) {
    const g = G();
    if (!g) return;
    if (g !== game) begin(g);
    const state = st();
    if (state) live(state);
    countdown -= dt;
    if (countdown <= 0 && waiting === 0) {
      countdown = EACH;
      refresh();
    }
    if (seen) look();
  }

  const grafting = createGrafting(ctx, bench);
  const { nearest } = createCare(ctx, bench, rack, grafting);
  const ext: LaptopTab = createTab(ctx, bench);

  return {
    update,
    /** What the player can do at the place under the crosshair. */
    nearest,
    ext,
    root: rack.root,
    refresh,
    get views() {
      return views;
    },
    env,
    rebuild: build,
    toggleWinter,
  };
}
