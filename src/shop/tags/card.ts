// What a price tag looks like: a card that leans back on its foot, and a ring around the place of the goods.
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  Color,
  Euler,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  RingGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { inGrow, WALL } from '../../core/layout';
import type { PriceTag } from '../../core/sections';
import { once } from '../../room/lazy';
import { own } from '../../room/models/kit';
import { SHARP } from '../../room/texfiles';
import { type CardKind, createCards } from '../cards';
import { FOOT, R, reaches } from './place';
import { inZl } from './price';

const [W, H] = [0.12, 0.075];
const LEAN = 0.25;
const LINE = 0.008;
const SEGMENTS = 32;

/** Pixels; the card is drawn finer than it is laid out, for it is read from close by. */
const [PX, PY] = [192, 120];
const FINE = 2 * SHARP;
const FONT = 'system-ui, sans-serif';
/** Below the print. */
const EDGE = 8;
const LONGEST = 20;

/** With no piece, with one, and with more. */
const STOCK = ['#d64545', '#f0a020', '#3bb273'];
const colour = (n: number) => STOCK[Math.min(n, STOCK.length - 1)];
const FOOT_COLOUR = '#2b2b2b';

/** The card, printed on both sides so that it can be read from behind, on its foot, which is painted below the print. */
const cardShape = once(() => {
  const sides = [new PlaneGeometry(W, H), new PlaneGeometry(W, H).rotateY(Math.PI)];
  for (const { attributes } of sides) {
    const { uv } = attributes;
    for (let i = 0; i < uv.count; i++) uv.setY(i, (uv.getY(i) * PY + EDGE) / (PY + EDGE));
  }
  const card = mergeGeometries(sides)
    .translate(0, H / 2, 0)
    .rotateX(-LEAN)
    .translate(0, 0.004, 0);
  const foot = new BoxGeometry(FOOT[0], 0.006, FOOT[1]).translate(0, 0.003, 0);
  const { uv } = foot.attributes;
  for (let i = 0; i < uv.count; i++) uv.setXY(i, 0.5, (0.5 * EDGE) / (PY + EDGE));
  return mergeGeometries([card, foot]);
});

const KIND = (): CardKind => ({
  name: 'tag',
  shape: cardShape(),
  width: PX * FINE,
  height: (PY + EDGE) * FINE,
  material: (map) => own({ map, roughness: 0.6 }),
});

/** A tag, and how many pieces stand beside it. */
export interface ShownTag {
  tag: PriceTag;
  n: number;
}

/** `shelfAt` knows the top on which goods stand. */
export function createTagCards(root: Object3D, shelfAt: (c: PriceTag['c']) => Mesh | null) {
  const cards = createCards(KIND(), root);
  const zones = [true, false].map((grow) => ({ grow, mesh: makeZones(root) }));
  const turn = new Euler();
  let drawn = '';

  function drawRings(shown: readonly ShownTag[]) {
    const key = shown.map(({ tag, n }) => `${tag.id} ${tag.c} ${tag.ry} ${colour(n)}`).join();
    if (key === drawn) return;
    drawn = key;
    for (const { grow, mesh } of zones) {
      const here = shown.filter(({ tag: { c } }) => inGrow({ x: c[0], z: c[2] }, WALL) === grow);
      mesh.visible = here.length > 0;
      if (!mesh.visible) continue;
      const rings = here.map(({ tag: { c }, n }) => ringShape(c, shelfAt(c), colour(n)));
      const [x, y, z] = here[0].tag.c;
      mesh.geometry.dispose();
      mesh.geometry = mergeGeometries(rings).translate(-x, -y, -z);
      mesh.position.set(x, y, z);
    }
  }

  return {
    show(shown: readonly ShownTag[]) {
      drawRings(shown);
      cards.show(
        shown.map(({ tag, n }) => ({
          id: tag.id,
          place: new Matrix4().makeRotationFromEuler(turn.set(0, tag.ry, 0)).setPosition(...tag.p),
          text: `${tag.name} ${tag.price} ${n}`,
          paint: (g) => paint(g, tag.name, tag.price, n),
        })),
      );
    },
    meshes: cards.meshes,
    hit: cards.hit,
  };
}

/** The rings of all tags on one side of the grow room's wall. */
function makeZones(root: Object3D) {
  const zones = new Mesh(new BufferGeometry(), ringInk());
  zones.name = 'zone';
  zones.userData.noCollide = zones.userData.noStyle = true;
  zones.visible = false;
  root.add(zones);
  return zones;
}

const ringInk = once(() => {
  const material = new MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    opacity: 0.35,
    depthWrite: false,
  });
  material.userData.noStyle = true;
  return material;
});

/** Flat around the goods, in the world's frame. It ends where the shelf does. */
function ringShape([x, y, z]: PriceTag['c'], shelf: Mesh | null, ink: string) {
  const ring = new RingGeometry(R - LINE, R, SEGMENTS).rotateX(-Math.PI / 2).translate(x, y + 0.002, z);
  ring.deleteAttribute('normal');
  ring.deleteAttribute('uv');
  const { index, attributes } = ring;
  const { position } = attributes;
  const { r, g, b } = new Color(ink);
  const colors = Float32Array.from({ length: 3 * position.count }, (_, i) => [r, g, b][i % 3]);
  ring.setAttribute('color', new BufferAttribute(colors, 3));
  if (!shelf || !index) return ring;
  const on = (corner: number) => reaches(shelf, position.getX(corner), y, position.getZ(corner));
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
  g.scale(FINE, FINE);
  g.fillStyle = '#f7f2e4';
  g.fillRect(0, 0, PX, PY);
  g.fillStyle = colour(n);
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
  g.fillStyle = FOOT_COLOUR;
  g.fillRect(0, PY, PX, EDGE);
}
