// What the keys, the mouse buttons and the wheel do while walking. One press goes down the list of rules until one of
// them takes it.
import { A } from '../core/actions';
import { tentOn } from '../core/env';
import { LAYOUT } from '../core/layout';
import { toast } from '../core/ledger';
import { save } from '../core/save';
import { G } from '../core/state';
import { isKar, SPEEDS } from '../core/time';
import { sfx } from '../player/audio';
import type { MountedLamp } from '../player/stuff';
import type { Movable } from '../player/types';
import { isShortcut, typing } from '../player/typing';
import { aim, openWalkModal, refreshAim } from './aim';
import { closeUI, leaveScreen, openPlantUI, setWalk } from './camera';
import { installCmdKey } from './cmdkey';
import { createNotch } from './notch';
import { renderTop } from './panels';
import { mount } from './panels/zonefields';
import { parts } from './parts';
import { acting, paused, view } from './view';

/** True when the press is dealt with. */
type Rule = (code: string, e: KeyboardEvent) => boolean;

const saved = (done: boolean) => {
  if (done) {
    refreshAim();
    void save();
  }
  return done;
};

/** Takes a thing; the hand reaches when it worked. */
function take(m: Movable | MountedLamp, whole = false) {
  if (parts.stuff.take(m, whole)) parts.hands.play('reach');
  refreshAim();
}

function place() {
  if (parts.stuff.placeHeld()) parts.hands.play('reach');
  refreshAim();
}

const WEAPONS: Record<string, string> = { Digit7: 'kij', Digit8: 'paralizator', Digit9: 'taser' };
const BAG_BLOCKS = new Set(['KeyF', 'KeyG', 'KeyR', 'KeyT', 'KeyX', 'KeyQ']);

const RULES: Rule[] = [
  function leave(code, e) {
    if (code !== 'KeyM') return false;
    e.stopImmediatePropagation();
    setWalk(false);
    return true;
  },
  function speed(code) {
    if (code !== 'BracketLeft' && code !== 'BracketRight') return false;
    // With the plant panel open the brackets step from plant to plant.
    if (isKar() || view.plantUI) return true;
    G.speed = Math.max(0, Math.min(SPEEDS.length - 1, G.speed + (code === 'BracketRight' ? 1 : -1)));
    renderTop();
    return true;
  },
  function closePlant(code) {
    if (code !== 'KeyE' || !view.plantUI || view.mode !== 'room' || view.dragging) return false;
    closeUI();
    return true;
  },
  function closeScreen(code) {
    if (view.mode === 'micro' || view.closeUp) return true;
    // Asked before it closes: the same press must not reach what is behind the screen.
    const open = view.plantUI || view.modal !== null;
    if (code === 'KeyE' && view.modal) leaveScreen();
    return open;
  },
  paused,
  function trashBag(code) {
    const { trash } = parts;
    if (!trash.bag) return false;
    if (code === 'KeyE') trash.throwBag();
    else if (BAG_BLOCKS.has(code))
      toast('Masz w ręce worek ze śmieciami: najpierw wynieś go do kontenera na podwórku.', false);
    else if (code !== 'KeyB') return false;
    refreshAim();
    return true;
  },
  function emptyBin(code) {
    if (code !== 'KeyB') return false;
    if (aim.at?.kind !== 'mov' || parts.stuff.held || !parts.trash.canGrab(aim.at.m)) return false;
    parts.trash.grab(aim.at.m);
    refreshAim();
    return true;
  },
  function poster(code) {
    const { wdeco } = parts;
    if (!wdeco.held) return false;
    if (code === 'KeyE') wdeco.hang();
    if (code === 'KeyQ') wdeco.back();
    refreshAim();
    return true;
  },
  function hotbar(code) {
    const slot = /^Digit([1-6])$/.exec(code);
    if (!slot) return false;
    parts.stuff.select(Number(slot[1]) - 1);
    refreshAim();
    return true;
  },
  function holding(code, e) {
    const { held } = parts.stuff;
    if (!held) return false;
    if (!parts.vend.heldKey(code)) HELD[code]?.(held, e);
    refreshAim();
    return true;
  },
  () => aim.at === null,
  function takePoster(code) {
    if (aim.at?.kind !== 'poster') return false;
    if (code === 'KeyE' && aim.at.poster) parts.wdeco.take(aim.at.poster);
    refreshAim();
    return true;
  },
  function fixture(code) {
    if (aim.at?.kind !== 'fix') return false;
    if (code === 'KeyF') openWalkModal(aim.at.use);
    if (code === 'KeyE') take(aim.at.m);
    return true;
  },
  function caseDoor(code) {
    if (aim.at?.kind !== 'door') return false;
    saved(parts.stuff.doorKey(aim.at.m, code));
    return true;
  },
  function priceTag(code) {
    if (aim.at?.kind !== 'tag') return false;
    saved(parts.tags.key(aim.at.tag, code));
    return true;
  },
  function neighbour(code) {
    if (aim.at?.kind !== 'near') return false;
    const { near } = aim.at;
    const act = (code === 'KeyE' && near.act) || near.key?.[code];
    if (!act) return true;
    // What it offers may be gone after that: a second press in the same frame must not do it again.
    aim.at = null;
    act();
    if (act === near.act) saved(true);
    refreshAim();
    return true;
  },
  function machine(code, e) {
    if (aim.at?.kind !== 'mov') return false;
    const { m } = aim.at;
    const { mushDry, arcade, vend, street, sales } = parts;
    const done =
      mushDry.furnKey(m, code) ||
      arcade.furnKey(m, code) ||
      vend.furnKey(m, code) ||
      street?.furnKey(m, code) ||
      (code === 'KeyQ' && sales?.priceKey(m, code, e.shiftKey));
    if (done) refreshAim();
    return Boolean(done);
  },
  function inUse(code) {
    if (aim.at?.kind !== 'mov' || (code !== 'KeyE' && code !== 'KeyX')) return false;
    const { m } = aim.at;
    if (!parts.D || (m.type !== 'dist' && m.type !== 'furn')) return false;
    const may = parts.D.canTake(m);
    if (may === true) return false;
    toast(may, false);
    return true;
  },
  function movable(code) {
    if (aim.at?.kind !== 'mov') return false;
    const { m } = aim.at;
    if (code === 'KeyE') take(m);
    if (code === 'KeyR' && m.type === 'box' && m.rec.open) take(m, true);
    if (code === 'KeyT' && m.type === 'box') saved(parts.stuff.boxKey(m));
    if (code === 'KeyX') {
      parts.stuff.packUnpack(m);
      saved(true);
    }
    return true;
  },
  function mountedLamp(code) {
    if (aim.at?.kind !== 'lamp') return false;
    if (code === 'KeyE') take(aim.at.lamp);
    return true;
  },
  function tent(code) {
    if (code !== 'KeyT' || aim.at?.kind !== 'spot') return false;
    const { zone } = LAYOUT.spots[aim.at.id];
    if (!tentOn(zone)) putUpTent(zone);
    return true;
  },
  function use(code) {
    if (code !== 'KeyE' || !aim.at) return false;
    if (aim.at.kind === 'spot') openPlantUI(aim.at.id);
    else openWalkModal(aim.at.kind);
    return true;
  },
  function care(code) {
    if (aim.at?.kind !== 'spot' || !G.spots[aim.at.id].plant) return false;
    const { id } = aim.at;
    if (code === 'KeyF' || code === 'KeyG') {
      A.water(id, code === 'KeyF');
      parts.hands.play('pour');
    }
    if (code === 'KeyR') A.inspect(id);
    refreshAim();
    return true;
  },
];

/** With a thing in the hands. */
const HELD: Record<string, (held: Movable, e: KeyboardEvent) => void> = {
  KeyE: place,
  KeyR: (_, e) => parts.stuff.carry.rotate(e.shiftKey ? -1 : 1),
  KeyF: () => parts.phys.startCharge(),
  KeyQ(held) {
    const loose = held.type !== 'lamp' && parts.stuff.throwable(held) === true;
    if (!loose || !parts.phys.drop()) parts.stuff.back();
  },
  KeyT(held) {
    if (held.type === 'box') saved(parts.stuff.boxKey(held));
  },
  KeyX(held) {
    if (held.type !== 'box') return;
    parts.stuff.packUnpack(held);
    saved(true);
  },
  KeyP: () => parts.tags.create(),
  KeyG() {
    const { carry } = parts.stuff;
    carry.grid = !carry.grid;
    toast(carry.grid ? '📐 Siatka 5 cm: włączona' : '📐 Siatka 5 cm: wyłączona');
  },
};

function putUpTent(zone: number) {
  if (!mount(G.zones[zone], 'tent')) {
    toast('Nie masz namiotu: kup „Namiot 120×120” w laptopie.', false);
    return;
  }
  toast(`🏕️ Namiot stoi w miejscu ${zone}: 4 miejsca na doniczki są teraz w środku.`);
  sfx.tape();
  saved(true);
}

function onKey(e: KeyboardEvent) {
  if (!G || !view.walk || e.repeat || typing() || isShortcut(e)) return;
  for (const rule of RULES) if (rule(e.code, e)) return;
}

function onWeapon(e: KeyboardEvent) {
  if (!G || !acting() || e.repeat || typing() || isShortcut(e)) return;
  const { combat } = parts;
  if (WEAPONS[e.code]) {
    combat.draw(WEAPONS[e.code]);
    refreshAim();
  } else if (e.code === 'KeyR' && combat.weapon === 'taser' && !combat.W.taser?.ammo) combat.reload();
}

function onButton(e: MouseEvent) {
  const { combat, stuff, trash, vend, fps, wdeco } = parts;
  if (!G || !acting() || !(fps.locked || fps.dragLook)) return;
  if (e.button === 2) {
    if (aim.at?.kind === 'mov' && !trash.bag && trash.canGrab(aim.at.m)) trash.grab(aim.at.m);
    refreshAim();
    return;
  }
  if (e.button !== 0) return;
  if (combat.weapon && !stuff.held && !trash.bag && !wdeco.held) combat.attack();
  if (!fps.locked) return;
  if (stuff.held) {
    if (!vend.heldKey('KeyE')) place();
  } else if (trash.bag) trash.throwBag();
  refreshAim();
}

const notch = createNotch();

function onWheel(e: WheelEvent) {
  const { fps, stuff, tags, sales, wdeco } = parts;
  if (!G || !acting() || !(fps.locked || fps.dragLook)) return;
  // With Ctrl the wheel is the browser's. Two fingers on a trackpad look the same, but enlarge the page by accident.
  if (e.ctrlKey && (fps.keys.ControlLeft || fps.keys.ControlRight)) return;
  e.preventDefault();
  if (e.ctrlKey) return;
  const { at } = aim;
  const dir = notch(e, at?.kind === 'tag' ? at.tag : at?.kind === 'mov' ? at.m : null);
  // There is no hand free for the pocket.
  if (!dir || wdeco.held) return;
  if (stuff.held && e.shiftKey) stuff.carry.rotateFine(dir);
  else if (at?.kind === 'tag') {
    tags.wheel(at.tag, dir, e.shiftKey);
    saved(true);
  } else if (!(at?.kind === 'mov' && sales?.priceWheel(at.m, dir, e.shiftKey))) stuff.wheel(dir);
  refreshAim();
}

export function installWalkKeys() {
  const canvas = parts.W.renderer.domElement;
  installCmdKey();
  addEventListener('keydown', onWeapon);
  addEventListener('keydown', onKey);
  addEventListener('keyup', (e) => {
    if (e.code !== 'KeyF' || !parts.phys.charging) return;
    parts.phys.releaseCharge();
    refreshAim();
  });
  canvas.addEventListener('mousedown', onButton);
  canvas.addEventListener('wheel', onWheel, { passive: false });
}
