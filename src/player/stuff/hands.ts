// What the player's keys do with the world's things: take, put down, put back, open and pack.
import type { Jar, Movable } from '../types';
import { reachedBy, setAside } from './aside';
import { dispose, nextBin } from './bins';
import { aimedCarton, emptyIntoStorage, openOrFold, putBack, takeUnit, unitToStorage } from './cartons';
import { isEmptyBox, isEmptyCarton, isOpenCarton, pieces } from './contents';
import { pack, unpackFurniture } from './furniture';
import { drawHotbar, inHot } from './hotbar';
import { lampToStorage, type MountedLamp, mount, mountSlot, unmount, unpackLamp } from './lamps';
import { hide, isUprooted } from './poses';
import { gameOf, type Stuff, slotsOf } from './record';

/** The crosshair was on it a frame ago, and another key has taken it out of the game since. */
const isGone = ({ carry }: Stuff, m: Movable) => carry.movables.get(m.id) !== m;

/** E; with `whole` an open carton is taken and not a piece out of it. True when something happened. */
export function take(s: Stuff, m: Movable | MountedLamp | null, whole = false): boolean {
  if (!m) return false;
  if (m.type === 'mounted') return unmount(s, m.ls);
  if (isGone(s, m)) return false;
  if (!whole && isOpenCarton(m) && pieces(m.rec)) return takeUnit(s, m);
  if (m.type === 'jar' && jarToPocket(s, m)) return true;
  const taken = s.carry.pick(m);
  if (taken === 'busy') {
    s.ctx.toast('Najpierw zdejmij rzeczy, które na tym stoją.', false);
    return false;
  }
  if (taken && m.type === 'jar') m.rec.at = null;
  return taken;
}

function jarToPocket(s: Stuff, m: Jar): boolean {
  const { toast, esc, onMoved } = s.ctx;
  const slots = slotsOf(s);
  const k = slots.indexOf(null);
  if (k < 0) return false;
  slots[k] = m.rec.id;
  m.rec.at = null;
  hide(s, m);
  drawHotbar(s);
  const n = k + 1;
  toast(`Słoik ${esc(m.rec.name)} w ekwipunku (slot ${n}). Wybierz go klawiszem ${n}, żeby postawić.`);
  onMoved(m);
  return true;
}

/** E or the left button with full hands. True when the thing left them. */
export function placeHeld(s: Stuff): boolean {
  const { carry, ctx } = s;
  const { held, target } = carry;
  if (!held) return false;
  const slot = held.type === 'lamp' && mountSlot(s);
  if (slot) return mount(s, held, slot);
  const carton = held.type === 'unit' && aimedCarton(s);
  if (carton) return putBack(s, held, carton);
  const bin = isEmptyCarton(held) && nextBin(s);
  if (bin) return dispose(s, held, bin);

  // It will not stay there: where it comes to rest is its next place.
  const overEdge = target?.ok && target.edge;
  if (!(overEdge ? carry.release() : carry.place())) {
    ctx.toast(refusal(s), false);
    return false;
  }
  if (held.type === 'jar') s.sel = -1;
  drawHotbar(s);
  if (overEdge) ctx.onEdge(held);
  return true;
}

function refusal({ carry }: Stuff) {
  if (carry.target) return 'Tu się nie zmieści: coś stoi na drodze.';
  return carry.looksFar()
    ? 'Za daleko: podejdź bliżej albo spójrz niżej.'
    : 'Wyceluj w podłogę, półkę albo blat.';
}

/** Q, and whenever the hands have to be empty. */
export function back(s: Stuff) {
  gameOf(s);
  const { carry, ctx } = s;
  const { held } = carry;
  if (!held) return;
  if (held.type === 'lamp') lampToStorage(s, held);
  else if (held.type === 'unit' && !inHot(s, held)) {
    const carton = s.objs.get(`b${held.rec.from}`);
    if (carton?.obj.parent && isOpenCarton(carton)) putBack(s, held, carton);
    else {
      carry.release();
      ctx.onEdge(held);
    }
  } else if (held.home) {
    const falls = isUprooted(s, held);
    carry.cancel();
    const come = () => reachedBy(s, held).filter((m) => !s.beside.includes(m));
    if (falls) ctx.onEdge(held);
    // A jar is on its way to the storage anyway.
    else if (held.type !== 'jar' && come().length) {
      // Nothing stood on it when it was taken: a stack in its place is not to come along.
      setAside(s, held, []);
      // In a full room it is back in its place, and the others make way.
      for (const m of come()) setAside(s, m);
    }
    // It may come back to where the player stands by now.
    ctx.onMoved(held);
  } else {
    carry.stow();
    s.sel = -1;
  }
  // A jar that had no place of its own goes back to the storage, and whatever else has none to where it is saved.
  s.dirty = true;
  drawHotbar(s);
}

/** T on a carton. True when it was dealt with. */
export function boxKey(s: Stuff, m: Movable): boolean {
  if (m.type !== 'box' || isGone(s, m)) return false;
  if (m.rec.lamp !== undefined) unpackLamp(s, m);
  else if (m.rec.furn !== undefined) unpackFurniture(s, m);
  else return openOrFold(s, m);
  return true;
}

/** X. */
export function packUnpack(s: Stuff, m: Movable | null) {
  if (!m || isGone(s, m)) return;
  if (m.type === 'lamp') lampToStorage(s, m);
  else if (m.type === 'unit') unitToStorage(s, m);
  else if (m.type === 'furn') pack(s, m);
  else if (m.type === 'box') {
    if (m.rec.lamp !== undefined || m.rec.furn !== undefined || isEmptyBox(m.rec)) boxKey(s, m);
    else emptyIntoStorage(s, m);
  }
}
