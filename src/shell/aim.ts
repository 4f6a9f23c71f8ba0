// What the crosshair aims at while walking: everybody is asked in a fixed order, the first answer shows as a hint.
import { tentOn } from '../core/env';
import { LAYOUT } from '../core/layout';
import { esc } from '../core/ledger';
import type { PriceTag } from '../core/sections';
import { G } from '../core/state';
import { MUSHROOM_RACK } from '../player/fixtures';
import { hintText, keyText as key, unbroken } from '../player/hint';
import { freePointer } from '../player/pausecard';
import type { MountedLamp } from '../player/stuff';
import type { Furniture, Movable, NearHint } from '../player/types';
import { spotTitle } from './camera';
import { openModal } from './modals';
import { parts } from './parts';
import { el, view } from './view';

type FixtureUse = 'storage' | 'drying' | 'trim' | 'shop';

export type AimTarget =
  | { kind: 'spot'; id: number }
  | { kind: FixtureUse }
  | { kind: 'near'; near: NearHint }
  | { kind: 'bag' }
  /** The poster under the crosshair; none while one is carried. */
  | { kind: 'poster'; poster: ReturnType<typeof parts.wdeco.aim> }
  | { kind: 'tag'; tag: PriceTag }
  | { kind: 'door'; m: Furniture }
  | { kind: 'fix'; m: Movable; use: FixtureUse }
  | { kind: 'mov'; m: Movable }
  | { kind: 'lamp'; lamp: MountedLamp };

const TITLES: Record<FixtureUse, string> = {
  storage: 'regał: magazyn, kiełkownik, słoiki',
  drying: 'suszarnia',
  trim: 'stół do trymowania',
  shop: 'laptop: sklep, finanse, Akademia',
};

const REFRESH = 0.08;

export const aim = { at: null as AimTarget | null };

let refreshed = 0;
let markup = '';

/** After an action: the next frame looks anew. */
export function refreshAim() {
  refreshed = 0;
}

function show(at: AimTarget | null, hint: string) {
  aim.at = at;
  const line = el('fpsHint');
  if (hint !== markup) {
    markup = hint;
    line.innerHTML = unbroken(hint);
  }
  line.hidden = !hint;
}

/** Every frame while walking; `now` in seconds. */
export function walkTarget(now: number) {
  if (view.plantUI || view.modal) {
    el('fpsHint').hidden = true;
    // The game may be another one by the time the screen closes.
    aim.at = null;
    refreshAim();
    return;
  }
  if (now - refreshed < REFRESH && !parts.stuff.held) return;
  refreshed = now;
  for (const look of LOOKS) if (look()) return;
  show(null, '');
}

const near = (hint: NearHint | null | undefined) => {
  if (hint) show({ kind: 'near', near: hint }, hint.text);
  return Boolean(hint);
};

/** A plant or box on one of the racks, which may stand before a poster. */
const crop = () => parts.mush.nearest() ?? parts.cacti.nearest();

/** In order: each shows what it finds and says so. */
const LOOKS: (() => boolean)[] = [
  function conversation() {
    return Boolean(parts.staff?.talking && !parts.stuff.held && near(parts.staff.nearest()));
  },
  function trashBag() {
    if (parts.trash.bag) show({ kind: 'bag' }, parts.trash.bagHint() ?? '');
    return Boolean(parts.trash.bag);
  },
  function poster() {
    const { wdeco, stuff } = parts;
    const poster = wdeco.held || stuff.held ? null : wdeco.aim();
    if (!wdeco.held && (!poster || crop())) return false;
    show({ kind: 'poster', poster }, wdeco.hint(poster) ?? '');
    return true;
  },
  function priceTag() {
    const tag = parts.tags.aim();
    if (tag) show({ kind: 'tag', tag }, parts.tags.hint(tag));
    return Boolean(tag);
  },
  function caseDoor() {
    const m = parts.stuff.doorAim();
    if (m) show({ kind: 'door', m }, parts.stuff.doorHint(m));
    return Boolean(m);
  },
  thing,
  roomTarget,
  function neighbour() {
    const { staff, street, D } = parts;
    return near(crop() ?? staff?.nearest() ?? street?.nearest() ?? D?.nearest());
  },
];

const isFixture = (use?: string): use is FixtureUse => use !== undefined && use in TITLES;

/** Things that can be moved, fixtures and machines among them, and what the hands hold. */
function thing(): boolean {
  const { stuff, mush, vend } = parts;
  const held = stuff.held !== null;
  const seen = stuff.look();
  const lamp = seen?.type === 'mounted' ? seen : null;
  let m = seen?.type === 'mounted' ? null : seen;
  // A box on the mushroom rack goes before the rack.
  if (m?.id === MUSHROOM_RACK && !held && mush.nearest()) m = null;
  if (m && !held && fixture(m)) return true;

  const machine = vend.hint(m);
  if (machine) {
    show(m && !held ? { kind: 'mov', m } : null, machine);
    return true;
  }
  if (lamp) {
    show({ kind: 'lamp', lamp }, stuff.hint(lamp) ?? '');
    return true;
  }
  const hint = m && !held ? offers(m) : held && stuff.hint(m);
  if (!hint) return false;
  show(m ? { kind: 'mov', m } : null, hint);
  return true;
}

/** A piece of equipment that opens a screen. */
function fixture(m: Movable): boolean {
  const own = m.use ?? m.opt.use;
  if (m.type !== 'fix' || !isFixture(own)) return false;
  const target = parts.fps.target();
  const use = target?.fix === m.id && isFixture(target.kind) ? target.kind : own;
  const take = key('E', `weź do rąk: ${esc((m.opt.name ?? '').toLowerCase())}`);
  show({ kind: 'fix', m, use }, hintText(TITLES[use], `${key('F', 'otwórz')} · ${take}`));
  return true;
}

/** What can be done with a thing, with free hands. */
function offers(m: Movable): string {
  const { sales, mushDry, arcade, street, stuff, trash } = parts;
  const hint =
    sales?.jarHint(m) ||
    mushDry.furnHint(m) ||
    arcade.furnHint(m) ||
    street?.furnHint(m) ||
    stuff.hint(m) ||
    '';
  return trash.canGrab(m) ? hint + trash.grabHint(m) : hint;
}

/** The room's own pots and furniture. */
function roomTarget(): boolean {
  const target = parts.fps.target();
  if (isFixture(target?.kind)) {
    show({ kind: target.kind }, hintText(TITLES[target.kind], key('E', 'użyj')));
    return true;
  }
  if (target?.kind !== 'spot') return false;
  const id = target.id ?? 0;
  const { plant, pot, soil } = G.spots[id];
  const care = plant
    ? [key('E', 'zajmij się'), key('F', 'podlej z nawozem'), key('G', 'wodą'), key('R', 'obejrzyj liście')]
    : [key('E', !pot ? 'postaw doniczkę' : soil ? 'posadź' : 'wsyp ziemię')];
  const rest = [care.join(' · ')];
  if (!tentOn(LAYOUT.spots[id].zone)) {
    const tents = G.inv.gadgets.tent ?? 0;
    rest.push(
      tents > 0
        ? key('T', `postaw tu namiot (masz ${tents})`)
        : 'bez namiotu: namiot 120×120 kupisz w laptopie (Sprzęt)',
    );
  }
  show({ kind: 'spot', id }, hintText(esc(spotTitle(id)), ...rest));
  return true;
}

/** A screen opened from walking. */
export function openWalkModal(kind: string) {
  freePointer(parts.fps);
  openModal(kind);
}
