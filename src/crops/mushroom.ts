// Mushrooms: a rack of grow boxes that live by the plant clock. A garden comes with one box of every species; a career
// starts without any.
import { type Camera, Group, type Scene, Vector3 } from 'three';
import { type Random, RNG } from '../core/rng';
import { fill } from '../core/state';
import type { GameState } from '../core/types';
import { closest } from '../player/crosshair';
import type { NearHint } from '../player/types';
import { FIRST_MOLD, fixBox, isDead, type MushBox, newBox, ROOM_TEMP, stepBox } from './mushroom/box';
import { airBox, canHarvest, cleanBox, type FlushHarvest, harvestBox, sprayBox } from './mushroom/care';
import { boxHint, starRow } from './mushroom/hint';
import { areNeighbours, buildRack, SLOTS } from './mushroom/rack';
import { byId, MUSH, type MushSpecies } from './mushroom/species';
import { type BoxViewApi, createBoxView } from './mushroom/view';

export interface MushroomsContext {
  scene: Scene;
  camera: Camera;
  G: () => GameState | undefined;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  save?: () => unknown;
  /** Takes a harvest; what it says goes with the news of it. */
  onHarvest?: (species: MushSpecies, harvest: FlushHarvest) => string | undefined;
  /** The player's hand moves. */
  hand?: (move: 'reach') => void;
  random?: Random;
}

export type MushroomsApi = ReturnType<typeof createMushrooms>;

/** Saved with the game. */
export interface MushState {
  v: number;
  /** The plant day up to which the boxes have lived. */
  last: number;
  boxes: MushBox[];
}

interface View extends BoxViewApi {
  /** What the player aims at: the top of the block, in the world. */
  wp: Vector3;
}

const AIM = { reach: 1.7, cone: 0.965 };
/** Frames between two looks at boxes that nothing happens to. */
const EACH = 6;
/** Chance a day that mould takes the next box. */
const SPREAD = 0.15;

/** Growth of a new garden's boxes: every stage is there to be seen. */
const AGES: Record<string, number> = {
  bplus: 10.8,
  gt: 11.6,
  ecu: 9.6,
  cambo: 9.2,
  maza: 11.3,
  tc: 10.2,
  tidal: 11.8,
  albino: 8.2,
  jf: 10.9,
  bm: 12.6,
  pe: 9.6,
  enigma: 24,
};

const demoState = (day: number): MushState => ({
  v: 2,
  last: day,
  boxes: MUSH.map(({ id }, slot) => ({
    ...newBox(id, 1000 + 77 * slot),
    slot,
    hum: 93,
    air: 80,
    age: AGES[id],
  })),
});

const placeOf = ({ wp }: View) => wp;

export function createMushrooms(ctx: MushroomsContext) {
  const { scene, camera, G, toast, esc, save, random = RNG } = ctx;
  const root = new Group();
  root.name = 'grzyby';
  const rack = buildRack();
  root.add(rack);
  scene.add(root);

  let game: GameState | undefined;
  let views: View[] = [];
  /** Boxes that have no view yet. */
  let coming: MushBox[] = [];
  let countdown = 0;
  let drawnDay = 0;
  let dirty = false;

  const stateOf = (g: GameState) => g.mush as MushState | undefined;
  /** The room itself is zone 0. */
  const envOf = (g: GameState) => ({ temp: g.zones[0]?.temp ?? ROOM_TEMP });
  const say = (S: MushSpecies, text: string, ok?: boolean) => toast(`${esc(S.name)}: ${text}`, ok);

  /** The rack of another game: its boxes come to stand one in each frame, or the first frame would wait for all. */
  function clear(g: GameState) {
    for (const view of views) view.dispose();
    views = [];
    coming = [];
    const state = stateOf(g);
    if (!state) return;
    for (const box of state.boxes) {
      fixBox(box, g.day);
      if (SLOTS[box.slot ?? -1] && byId(box.s)) coming.push(box);
    }
  }

  function stand(box: MushBox): View {
    const view = Object.assign(createBoxView(rack, box), { wp: new Vector3() });
    const { x, y, z } = SLOTS[box.slot ?? 0];
    view.group.position.set(x, y, z);
    return view;
  }

  /** After the rack has moved. */
  function refresh() {
    for (const { group, wp } of views) {
      group.getWorldPosition(wp);
      wp.y += 0.07;
    }
    dirty = true;
  }

  // Time

  function live(g: GameState, state: MushState) {
    const days = g.day - state.last;
    if (days >= 0 && days <= 0.002) return;
    state.last = g.day;
    if (days < 0) return;
    const env = envOf(g);
    for (const { B, S } of views)
      for (const [kind, message] of stepBox(B, days, env, random)) {
        // Old news by the end of a long absence.
        if (kind === 'leggy' && B.leggy >= 0.4) continue;
        say(S, message, kind === 'leggy' || kind === 'dry');
      }
    spreadMold(days);
  }

  function spreadMold(days: number) {
    for (const { B: from } of views) {
      if (from.mold <= 0.5 || from.ruined) continue;
      for (const { B: to, S } of views) {
        if (to.mold > 0 || to.done || !areNeighbours(from.slot ?? -1, to.slot ?? -1)) continue;
        if (random() >= days * SPREAD) continue;
        to.mold = FIRST_MOLD;
        say(S, 'zielona zaraza przeszła z sąsiedniego pojemnika!', false);
      }
    }
  }

  /** Every frame. */
  function update(_now: number, dt = 0.016) {
    const g = G();
    if (!g) return;
    if (g !== game) {
      game = g;
      if (g.mode !== 'kariera') g.mush ??= {};
      // A new garden lacks all of it, a damaged game a part.
      if (g.mush) fill(g.mush as MushState, demoState(g.day));
      clear(g);
    }
    const state = stateOf(g);
    if (!state) return;
    const next = coming.shift();
    if (next) {
      views.push(stand(next));
      refresh();
    }
    if (!views.length) return;
    // What time has done meanwhile happens to all of them together.
    if (!coming.length) live(g, state);

    countdown--;
    const moving = views.some(isMoving);
    if (!dirty && !moving && countdown > 0 && Math.abs(g.day - drawnDay) < 0.004) return;
    countdown = EACH;
    dirty = false;
    drawnDay = g.day;
    for (const view of views) view.update(moving ? dt : 0.1);
  }

  // The player

  function nearest(): NearHint | null {
    const g = G();
    const view = g && g === game ? closest(camera, views, placeOf, AIM) : null;
    if (!g || !view) return null;
    const { B, S } = view;
    const done = (message: string | null) => {
      if (message) {
        ctx.hand?.('reach');
        say(S, message);
      }
      dirty = true;
      void save?.();
    };
    return {
      text: boxHint(B, S, envOf(g), esc),
      act() {
        if (canHarvest(B)) harvest(view);
        else if (isDead(B)) toast('Blok wyczerpany. Naciśnij X, żeby założyć nowy.', false);
        else done(sprayBox(B));
      },
      key: {
        KeyF() {
          const message = airBox(B, g.day);
          if (message) view.pulse('air');
          done(message);
        },
        KeyR: () => done(cleanBox(B)),
        KeyG: () => done(sprayBox(B)),
        KeyX() {
          if (isDead(B) || B.mold > 0) replace(g, view);
          else toast('Ten blok jest zdrowy, nie trzeba go wyrzucać.', false);
        },
      },
    };
  }

  function harvest({ B, S }: View) {
    const r = harvestBox(B);
    ctx.hand?.('reach');
    dirty = true;
    const advice = ctx.onHarvest?.(S, r) ?? '';
    void save?.();
    const over = r.over > 0.2 ? ' Przejrzałe.' : '';
    const next = r.last ? 'Blok wyczerpany.' : `Odpoczynek, potem rzut ${B.flush}.`;
    const dry = String(r.dry).replace('.', ',');
    const got = `zebrano ok. ${r.fresh} g świeżych (≈ ${dry} g suszu), jakość ${starRow(r.stars)}.`;
    say(S, `${got}${over} ${next} ${advice}`.trimEnd());
  }

  /** A new block of the same species. */
  function replace(g: GameState, view: View) {
    const { B, S } = view;
    const boxes = stateOf(g)?.boxes ?? [];
    const i = boxes.indexOf(B);
    if (i < 0) return;
    boxes[i] = { ...newBox(B.s, (B.seed * 13 + 7) % 99991), slot: B.slot };
    view.dispose();
    views[views.indexOf(view)] = stand(boxes[i]);
    refresh();
    ctx.hand?.('reach');
    const old = B.ruined || B.mold > 0 ? 'zakażony blok wyniesiony w worku' : 'zużyty blok do kompostu';
    say(S, `${old}, nowy blok w pojemniku.`);
    void save?.();
  }

  return {
    update,
    nearest,
    root,
    MUSH,
    refresh,
    /** For debugging: a new garden's boxes, whatever the mode. */
    reset() {
      const g = G();
      if (!g) return;
      game = g;
      g.mush = demoState(g.day);
      clear(g);
    },
    /** What stands on the rack. */
    get boxes(): readonly View[] {
      return views;
    },
  };
}

const isMoving = (view: View) => view.animating;
