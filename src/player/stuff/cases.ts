// Furniture that is worked where it stands: display cases with a door and a lock, and the counter display of papers.
import type { BufferGeometry, Mesh, MeshStandardMaterial, Object3D } from 'three';
import { ACC, DISP_N } from '../../core/acc';
import type { FurnitureRecord } from '../../core/types';
import { movableOf } from '../carry/things';
import type { Furniture, Movable } from '../types';
import type { Stuff } from './record';

const OPEN = -1.75;
/** Of what is left, each frame; nearer than this the door is there. */
const EASE = 0.18;
const THERE = 0.002;

const hinge = ({ obj }: Furniture): Object3D | undefined => obj.userData.door;

/** The case whose door is the first thing under the crosshair. */
export function doorAim(s: Stuff): Furniture | null {
  const part = s.carry.held ? null : s.carry.lookPart();
  const m = part?.name === 'door' ? movableOf(part) : null;
  return m?.type === 'furn' ? m : null;
}

/** True when the key is one of a door's. */
export function doorKey(s: Stuff, m: Furniture, code: string): boolean {
  const { sfx, toast, onMoved } = s.ctx;
  const { rec } = m;
  if (code === 'KeyL') {
    if (rec.door) {
      toast('Najpierw zamknij drzwi (E), potem zamek (L).', false);
      return true;
    }
    rec.lock = !rec.lock;
    sfx?.click(rec.lock ? 520 : 700);
    toast(rec.lock ? '🔒 Gablota zamknięta na klucz.' : '🔓 Gablota otwarta z klucza.');
  } else if (code === 'KeyE') {
    if (rec.lock) {
      sfx?.click(300);
      toast('🔒 Zamknięte na klucz: L otwiera zamek.', false);
      return true;
    }
    rec.door = !rec.door;
    sfx?.click(rec.door ? 900 : 650);
  } else return false;
  onMoved(m);
  return true;
}

/** The case that an object belongs to, when it has a door and that is shut. */
export function closedCase(owner: Object3D | null): Furniture | null {
  const m = movableOf(owner);
  return m?.type === 'furn' && hinge(m) && !m.rec.door ? m : null;
}

/** Every frame. */
export function easeDoors(s: Stuff) {
  for (const m of s.objs.values()) {
    const door = m.type === 'furn' && hinge(m);
    if (!door || !m.obj.parent) continue;
    const away = (m.rec.door ? OPEN : 0) - door.rotation.y;
    door.rotation.y += Math.abs(away) > THERE ? EASE * away : away;
  }
}

// The paper display

export const isDisplay = (m: Movable): m is Furniture => m.type === 'furn' && m.rec.type === 'cbsdisp';

export const packsOf = (rec: FurnitureRecord) => rec.packs ?? DISP_N;
export const packPrice = (rec: FurnitureRecord) => rec.price ?? ACC.papers.sell;
export const decimal = (zl: number) => String(Math.round(100 * zl) / 100).replace('.', ',');

const shown = new WeakMap<Furniture, string>();

/** Shows as many packs as are left, and draws the price card; works only when one of them changed. */
export function drawDisplay(m: Furniture) {
  const n = packsOf(m.rec);
  const price = decimal(packPrice(m.rec));
  const key = `${n} ${price}`;
  if (shown.get(m) === key) return;
  shown.set(m, key);
  const packs = m.obj.getObjectByName('packs')?.children ?? [];
  // The front row comes first and empties first.
  packs.forEach((pack, k) => {
    pack.visible = k >= packs.length - n;
  });
  drawCard(m.obj.getObjectByName('ptag') as Card | undefined, n, price);
}

type Card = Mesh<BufferGeometry, MeshStandardMaterial>;

function drawCard(card: Card | undefined, n: number, price: string) {
  const paper = (card?.userData.cv as HTMLCanvasElement | undefined)?.getContext('2d');
  if (!card || !paper) return;
  paper.fillStyle = '#f7f2e4';
  paper.fillRect(0, 0, 256, 128);
  paper.fillStyle = n === 0 ? '#d64545' : n <= 3 ? '#f0a020' : '#3bb273';
  paper.fillRect(0, 0, 256, 16);
  paper.textAlign = 'center';
  const write = (font: string, ink: string, text: string, y: number) => {
    paper.font = `${font} system-ui, sans-serif`;
    paper.fillStyle = ink;
    paper.fillText(text, 128, y);
  };
  write('bold 22px', '#1f1b14', 'Bletki CBŚ', 44);
  write('bold 40px', '#1f1b14', `${price} zł`, 88);
  write('18px', '#5b5446', n ? `zostało: ${n} szt.` : 'pusto', 116);
  if (card.material.map) card.material.map.needsUpdate = true;
}
