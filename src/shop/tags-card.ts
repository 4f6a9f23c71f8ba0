// What a price tag looks like: a card that leans back on its foot, and a ring around the place of the goods.
import {
  BoxGeometry,
  type BufferGeometry,
  CanvasTexture,
  Group,
  Mesh,
  MeshBasicMaterial,
  type MeshStandardMaterial,
  PlaneGeometry,
  RingGeometry,
  SRGBColorSpace,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { PriceTag } from '../core/sections';
import { once } from '../room/lazy';
import { M, own } from '../room/models/kit';
import { FOOT, R, reaches } from './tags-place';
import { inZl } from './tags-price';

const [W, H] = [0.12, 0.075];
const LEAN = 0.25;
const LINE = 0.008;
const SEGMENTS = 32;

/** Pixels; the card is drawn finer than it is laid out, for it is read from close by. */
const [PX, PY] = [192, 120];
const SHARP = 2;
const FONT = 'system-ui, sans-serif';
const LONGEST = 20;

/** With no piece, with one, and with more. */
const STOCK = ['#d64545', '#f0a020', '#3bb273'];
const colour = (n: number) => Math.min(n, STOCK.length - 1);

/** Printed on both sides, so that it can be read from behind. */
const cardShape = once(() =>
  mergeGeometries([new PlaneGeometry(W, H), new PlaneGeometry(W, H).rotateY(Math.PI)]).translate(0, H / 2, 0),
);
const footShape = once(() => new BoxGeometry(FOOT[0], 0.006, FOOT[1]).translate(0, 0.003, 0));
const rings = once(() =>
  STOCK.map((color) => {
    const material = new MeshBasicMaterial({ color, transparent: true, opacity: 0.35, depthWrite: false });
    material.userData.noStyle = true;
    return material;
  }),
);

export function makeCard({ c, p, ry }: PriceTag, shelf: Mesh | null) {
  const canvas = document.createElement('canvas');
  canvas.width = PX * SHARP;
  canvas.height = PY * SHARP;
  const map = new CanvasTexture(canvas);
  map.colorSpace = SRGBColorSpace;
  map.anisotropy = 4;
  const card = new Mesh<BufferGeometry, MeshStandardMaterial>(cardShape(), own({ map, roughness: 0.6 }));
  card.name = 'tag';
  card.position.y = 0.004;
  card.rotation.x = -LEAN;

  const foot = new Mesh(footShape(), M('#2b2b2b'));

  const zone = new Mesh(ringShape(c, shelf), rings()[0]);
  zone.name = 'zone';
  zone.position.set(c[0] - p[0], c[1] - p[1] + 0.002, c[2] - p[2]).applyAxisAngle(UP, -ry);
  zone.rotation.y = -ry;

  const group = new Group();
  group.userData.noCollide = true;
  group.position.set(...p);
  group.rotation.y = ry;
  group.add(card, foot, zone);
  for (const part of group.children) part.userData.noStyle = true;
  foot.receiveShadow = card.receiveShadow = true;

  let drawn = '';
  return {
    group,
    card,
    /** Redraws the card when it would look different. */
    show({ name, price }: PriceTag, n: number) {
      const key = `${price} ${n}`;
      if (key === drawn) return;
      drawn = key;
      zone.material = rings()[colour(n)];
      const g = canvas.getContext('2d');
      if (g) paint(g, name, price, n);
      map.needsUpdate = true;
    },
    remove() {
      group.removeFromParent();
      map.dispose();
      card.material.dispose();
      zone.geometry.dispose();
    },
  };
}
export type TagCard = ReturnType<typeof makeCard>;

const UP = new Vector3(0, 1, 0);

/** Flat, its axes the world's. It ends where the shelf does. */
function ringShape([x, y, z]: PriceTag['c'], shelf: Mesh | null) {
  const ring = new RingGeometry(R - LINE, R, SEGMENTS).rotateX(-Math.PI / 2);
  const { index, attributes } = ring;
  if (!shelf || !index) return ring;
  const { position } = attributes;
  const on = (corner: number) => reaches(shelf, x + position.getX(corner), y, z + position.getZ(corner));
  const corners = [...index.array];
  const kept: number[] = [];
  // Two triangles to a segment.
  for (let k = 0; k < corners.length; k += 6) {
    const segment = corners.slice(k, k + 6);
    if (segment.every(on)) kept.push(...segment);
  }
  ring.setIndex(kept);
  return ring;
}

function paint(g: CanvasRenderingContext2D, name: string, price: number, n: number) {
  g.setTransform(SHARP, 0, 0, SHARP, 0, 0);
  g.fillStyle = '#f7f2e4';
  g.fillRect(0, 0, PX, PY);
  g.fillStyle = STOCK[colour(n)];
  g.fillRect(0, 0, PX, 16);
  g.textAlign = 'center';
  const write = (text: string, y: number, font: string, color: string) => {
    g.font = `${font} ${FONT}`;
    g.fillStyle = color;
    g.fillText(text, PX / 2, y, PX - 10);
  };
  const signs = [...name];
  const short = signs.length > LONGEST ? `${signs.slice(0, LONGEST - 1).join('')}…` : name;
  write(short, 40, 'bold 17px', '#1f1b14');
  write(inZl(price), 84, 'bold 36px', '#1f1b14');
  write(n ? `na półce: ${n} szt.` : 'brak na półce', 110, '600 15px', '#5b5446');
}
