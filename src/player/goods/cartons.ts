// The cartons in which everything arrives: one size for all goods and furniture, a wide flat one for lamps. Metres; the
// origin is the middle of the bottom.
import { BackSide, type BufferGeometry, Group, type Material, Mesh } from 'three';
import { once } from '../../room/lazy';
import { own } from '../../room/models/kit';
import { sidePrint, topPrint } from './carton-print';
import {
  BOX,
  type CartonSize,
  closedShape,
  FOLDED,
  flapShape,
  foldedShape,
  insideShape,
  openShape,
  paperShape,
} from './carton-shapes';

export { BOX, FOLDED };

/** Two ordinary cartons wide, and flatter. */
const WIDE: CartonSize = { w: 2 * BOX.w, h: 0.62 * BOX.h, d: BOX.d };

export const cartonSize = (wide: boolean): CartonSize => (wide ? WIDE : BOX);

export interface BoxCat {
  icon: string;
  /** The word on the carton. */
  label: string;
  /** Colour of the cardboard. */
  col: string;
}

/** What a carton can be for. Modules with goods of their own add a row when they load. */
export const BOX_CATS: Record<string, BoxCat> = {
  mebel: { icon: '🪑', label: 'MEBEL', col: '#b48a55' },
  jedzenie: { icon: '☕', label: 'JEDZENIE', col: '#b07a4a' },
  nasiona: { icon: '🌱', label: 'NASIONA', col: '#a99a5a' },
  sprzet: { icon: '💡', label: 'SPRZĘT', col: '#9c8a6a' },
  nawozy: { icon: '🧪', label: 'NAWOZY', col: '#a88f60' },
  ziemia: { icon: '🪴', label: 'ZIEMIA', col: '#8f7650' },
  sloiki: { icon: '🫙', label: 'SŁOIKI', col: '#aa9670' },
  dekor: { icon: '🖼️', label: 'DEKORACJE', col: '#b0905e' },
  inne: { icon: '📦', label: 'RÓŻNE', col: '#b48a55' },
  akcesoria: { icon: '🌿', label: 'AKCESORIA', col: '#a8945e' },
  lampa: { icon: '💡', label: 'LAMPA', col: '#a9925f' },
};

const known = (cat: string) => (Object.hasOwn(BOX_CATS, cat) ? cat : 'inne');

/** The print of a category's sides, shared by all its cartons. */
export function boxTex(cat: string) {
  const key = known(cat);
  return sidePrint(key, BOX_CATS[key], BOX);
}

/** Filled is open with something inside. */
export type BoxLook = 'closed' | 'open' | 'filled' | 'folded';

/** A closed carton. The first child is its body, whose material 0 is a printed side and material 2 the plain top. */
export function makeBox(cat: string, wide = false): Group {
  const key = known(cat);
  const size = cartonSize(wide);
  const side = own({ map: boxTex(key), roughness: 0.85 });
  const plain = own({ map: topPrint(key, BOX_CATS[key], BOX), roughness: 0.9 });
  const carton = new Group();
  add(carton, closedShape(size), [side, side, plain, plain, side, side], size.h / 2);
  carton.userData.carton = { size, plain, look: 'closed' } satisfies Carton;
  return carton;
}

interface Carton {
  size: CartonSize;
  plain: Material;
  look: BoxLook;
}

const BODIES = { closed: closedShape, open: openShape, filled: openShape, folded: foldedShape };

/**
 * Opens, closes or flattens a carton; nothing happens when it looks so already. Only flattening changes the room that
 * it takes: open flaps don't count.
 */
export function setBoxLook(group: Group, look: BoxLook) {
  const carton: Carton = group.userData.carton;
  if (carton.look === look) return;
  carton.look = look;
  const { size, plain } = carton;
  const [body, ...opening] = group.children as Mesh[];
  for (const part of opening) part.removeFromParent();
  body.geometry = BODIES[look](size);
  body.position.y = look === 'folded' ? 0 : size.h / 2;
  if (look !== 'open' && look !== 'filled') return;
  add(group, insideShape(size), inside(), size.h / 2).castShadow = false;
  add(group, flapShape(size), plain, size.h).name = 'flaps';
  if (look === 'filled') add(group, paperShape(size), paper(), size.h);
}

const inside = once(() => own({ color: '#5b3f22', roughness: 0.95, vertexColors: true, side: BackSide }));
const paper = once(() => own({ color: '#b89a70', roughness: 1 }));

function add(group: Group, shape: BufferGeometry, material: Material | Material[], y: number) {
  const mesh = new Mesh(shape, material);
  mesh.position.y = y;
  mesh.castShadow = mesh.receiveShadow = true;
  mesh.userData.noStyle = true;
  group.add(mesh);
  return mesh;
}
