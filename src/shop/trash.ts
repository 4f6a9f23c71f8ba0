// The shop's rubbish: customers leave it in the bins, or on the floor when there is no room. The player takes the bag out
// of a bin and carries it to the containers in the yard.
import { type Camera, type Object3D, type Scene, Vector3 } from 'three';
import { inGrow, WALL } from '../core/layout';
import { type Random, RNG, round } from '../core/rng';
import type { GameState } from '../core/types';
import type { DistrictApi } from '../district/district';
import type { CustomerRecord } from '../district/hooks';
import type { Dumpster } from '../district/yard';
import type { Sfx } from '../player/audio';
import type { FpsApi } from '../player/fps';
import type { HandsApi } from '../player/hands';
import type { StuffApi } from '../player/stuff';
import { isBin } from '../player/stuff/bins';
import { lines } from '../player/stuff/hints';
import type { Furniture, Movable } from '../player/types';
import { createPlaces } from './places';
import { showFill } from './trash/fill';
import { createFlights } from './trash/flights';
import { kindOf } from './trash/kinds';

export interface TrashContext {
  G: () => GameState;
  stuff: Pick<StuffApi, 'objs' | 'held'>;
  hands: Pick<HandsApi, 'busy' | 'play' | 'setBag' | 'bagWorld' | 'bagMesh'>;
  scene: Scene;
  /** The walker's. */
  camera: Camera;
  /** None before the city is there. */
  dist: () => Pick<DistrictApi, 'dumpsters'> | null;
  /** Where the city's frame lies in the world. */
  OFF: { x: number; z: number };
  sfx: Pick<Sfx, 'tape' | 'whoosh' | 'thud'>;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  player: Pick<FpsApi['player'], 'pos'>;
  random?: Random;
}

export type TrashApi = ReturnType<typeof createTrash>;

/** Seconds between two looks at the bins: some are new, some have moved. */
const PERIOD = 1;

/** What a customer leaves, in parts of a bin. */
const LEFT = { least: 0.07, more: 0.05 };
/** Of that, so much counts when it lies on the floor. */
const ON_FLOOR = 0.6;
/** From here on the floor looks dirty. */
const DIRTY = 0.2;
/** What the player picks up on the way out with a bag. */
const PICKED_UP = 0.35;

const FULL = '🗑️ Kosze są pełne: wynieś worki do kontenera na podwórku.';
const PACKED =
  '🗑️ W lokalu nie ma kosza na śmieci: klienci zostawiają kubki gdzie popadnie. Twój kosz czeka w kartonie: rozpakuj go i postaw w sali.';
const NO_BIN =
  '🗑️ W lokalu nie ma kosza na śmieci: klienci zostawiają kubki gdzie popadnie. Kosz kupisz w laptopie (Meble).';

/** What it takes from the shop's atmosphere. */
const LOSS = { litter: 0.15, mostLitter: 0.12, fullBin: 0.04, most: 0.2 };
/** A bin this full is a sight. */
const BRIMMING = 0.95;

/** With less in it, a bag isn't worth the way. */
const LEAST = 0.08;

/** Metres to the middle of a container, and how straight the player has to face it. */
const REACH = 2.2;
const FACING = 0.35;
/** From where the player stands to the container's middle. */
const DEPTH = 0.6;
const OPENING = 1.25;

export function createTrash(ctx: TrashContext) {
  const { G, stuff, hands, scene, camera, dist, OFF, sfx, toast, player, random = RNG } = ctx;
  const { inWorld } = createPlaces(scene, {});
  const flights = createFlights(scene, random, () => {
    sfx.thud(2.5, true);
    toast('✅ Worek w kontenerze. Kosz w lokalu jest znów pusty.');
  });
  let since = 0;
  let lastHeld: Movable | null = null;

  // The bins

  const canGrab = (m: Movable): m is Furniture => m.type === 'furn' && isBin(m.rec.type) && !m.rec.packed;
  const fillOf = ({ rec }: Furniture): number => rec.fill ?? 0;
  const bins = () => [...stuff.objs.values()].filter(canGrab).filter(inWorld);
  const rubbishBins = () => bins().filter(({ rec }) => rec.type === 'bin');

  const stands = (m: Furniture) => m !== stuff.held && !m.flying && !m.rec.q;
  const onBin = (m: Furniture) => showFill(m, stands(m));

  function refresh() {
    bins().forEach(onBin);
  }

  function customerLeft({ buys }: Pick<CustomerRecord, 'buys'>) {
    if (!buys) return;
    const g = G();
    const rubbish = LEFT.least + LEFT.more * random();
    const all = rubbishBins();
    const open = all.filter((m) => fillOf(m) < 1);
    if (open.length) {
      const m = open.reduce((least, one) => (fillOf(one) < fillOf(least) ? one : least));
      m.rec.fill = Math.min(1, fillOf(m) + rubbish);
      onBin(m);
      if (m.rec.fill === 1)
        toast(
          '🗑️ Kosz na śmieci w lokalu jest pełny: klienci zaczną zostawiać śmieci gdzie popadnie. PPM na koszu wyjmuje worek.',
          false,
        );
      return;
    }
    const before = g.litter ?? 0;
    g.litter = Math.min(1, before + ON_FLOOR * rubbish);
    if (before >= DIRTY || g.litter < DIRTY) return;
    toast(all.length ? FULL : g.furn.some((f) => f.type === 'bin' && f.packed) ? PACKED : NO_BIN, false);
  }

  function penalty(): number {
    const litter = Math.min(LOSS.mostLitter, LOSS.litter * (G().litter ?? 0));
    const full = rubbishBins().filter((m) => fillOf(m) >= BRIMMING).length;
    return Math.min(LOSS.most, litter + LOSS.fullBin * full);
  }

  // The bag

  let sample: Object3D | null = null;

  function hang(kind: string | null) {
    hands.setBag(kind);
    sample?.removeFromParent();
    sample = kind === null ? null : hands.bagMesh(kind);
    if (!sample) return;
    // What is in the scene gets its shaders ahead of time; else the game would stall when the bag flies.
    sample.visible = false;
    scene.add(sample);
  }

  function grabHint(m: Furniture): string {
    const f = Math.round(100 * fillOf(m));
    const what = f >= 100 * LEAST ? 'wyjmij worek' : 'kosz prawie pusty';
    return `<span><kbd>PPM</kbd>/<kbd>B</kbd> ${what} (${f}% pełny)</span>`;
  }

  function grab(m: Furniture): boolean {
    const g = G();
    const fill = fillOf(m);
    const { name, bag, label } = kindOf(m.rec.type);
    const refuse = (why: string) => {
      toast(why, false);
      return false;
    };
    if (g.bag) return refuse('Masz już worek w ręce: najpierw wynieś go do kontenera na podwórku.');
    if (stuff.held) return refuse('Masz zajęte ręce: odłóż to, co trzymasz.');
    if (fill < LEAST) return refuse(`${name} jest prawie pusty: nie ma czego wynosić.`);
    if (hands.busy) return false;
    hands.play('grab', (event) => {
      // Meanwhile another game may have begun, or the hands may have taken something else.
      if (event !== 'bag' || G() !== g || stuff.held) return;
      m.rec.fill = 0;
      onBin(m);
      g.bag = { kind: m.rec.type, fill: round(fill, 2) };
      hang(m.rec.type);
      sfx.tape();
      if (m.rec.type === 'bin') g.litter = Math.max(0, (g.litter ?? 0) - PICKED_UP);
      toast(
        `🛍️ Masz w ręce ${bag}. Wynieś go tylnymi drzwiami zaplecza na podwórko i wrzuć do kontenera ${label}.`,
      );
    });
    return true;
  }

  const ahead = new Vector3();

  /** Of the containers within reach the one that is most nearly ahead. They stand behind the back wall. */
  function nearDump(): Dumpster | null {
    const { x, z } = player.pos;
    if (inGrow(player.pos, WALL)) return null;
    let faced: Dumpster | null = null;
    let most = FACING;
    camera.getWorldDirection(ahead);
    for (const dump of dist()?.dumpsters ?? []) {
      const dx = dump.x + OFF.x - x;
      const dz = dump.z + DEPTH + OFF.z - z;
      const away = Math.hypot(dx, dz);
      const straight = (dx * ahead.x + dz * ahead.z) / away;
      if (away > REACH || straight < most) continue;
      faced = dump;
      most = straight;
    }
    return faced;
  }

  function throwBag(): boolean {
    const g = G();
    if (!g.bag || hands.busy) return false;
    const { kind } = g.bag;
    const { label, bag } = kindOf(kind);
    const dump = nearDump();
    if (!dump) {
      toast(`Podejdź do kontenera ${label} na podwórku za zapleczem.`, false);
      return false;
    }
    if (dump.kind !== label) {
      toast(`To kontener ${dump.kind}: ${bag} idzie do kontenera ${label}.`, false);
      return false;
    }
    hands.play('throw', (event) => {
      if (event !== 'release' || G() !== g) return;
      const from = hands.bagWorld() ?? camera.getWorldPosition(new Vector3());
      const to = new Vector3(dump.x + OFF.x, OPENING, dump.z + DEPTH + OFF.z);
      flights.launch(hands.bagMesh(kind), from, to);
      hang(null);
      g.bag = null;
      g.trashOut = (g.trashOut ?? 0) + 1;
      sfx.whoosh(0.6);
    });
    return true;
  }

  function bagHint(): string | null {
    const carried = G().bag;
    if (!carried) return null;
    const { label, bag } = kindOf(carried.kind);
    const dump = nearDump();
    if (!dump)
      return lines(
        `🛍️ ${bag[0].toUpperCase()}${bag.slice(1)}`,
        `wynieś go tylnymi drzwiami zaplecza na podwórko: kontener ${label}`,
      );
    const title = `🗑️ Kontener ${dump.kind}`;
    return dump.kind === label
      ? lines(title, '<kbd>E</kbd>/<kbd>LPM</kbd> wrzuć worek')
      : lines(title, `${bag}: to nie ten kontener, szukaj napisu ${label}`);
  }

  return {
    canGrab,
    /** Goes after the bin's ordinary hint. */
    grabHint,
    /** Takes the bag out of a bin; true when the hands have begun. */
    grab,
    /** For the carried bag; none without one. */
    bagHint,
    /** Into the container ahead; true when the hands have begun. */
    throwBag,
    /** Every frame; real seconds. */
    tick(dt: number) {
      flights.update(dt);
      since += dt;
      if (since <= PERIOD && stuff.held === lastHeld) return;
      since = 0;
      lastHeld = stuff.held;
      refresh();
    },
    /** Another game is in play. */
    restore() {
      flights.clear();
      hang(G().bag?.kind ?? null);
      refresh();
    },
    refresh,
    customerLeft,
    penalty,
    /** Shows a bin's fill at once. */
    onBin,
    get bag() {
      return G().bag ?? null;
    },
  };
}
