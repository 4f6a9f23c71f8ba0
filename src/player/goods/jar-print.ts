// What a jar's lid, label and buds are painted with: one picture for each colour of bud, so that one material does for
// all of them.
import type { BufferGeometry, MeshStandardMaterial } from 'three';
import { mulberry, type Random } from '../../core/rng';
import { once } from '../../room/lazy';
import { own } from '../../room/models/kit';
import { leaf } from '../../room/models/print';
import { canvasTex } from '../../room/plant/kit';

/** A part of the picture, in its texture coordinates. */
export type Patch = [u0: number, v0: number, u1: number, v1: number];

export const BUD: Patch = [0.01, 0.42, 0.99, 0.99];
export const LABEL: Patch = [0.01, 0.02, 0.69, 0.37];
export const LID: Patch = [0.76, 0.03, 0.98, 0.36];

const SIZE = 256;

/** Lets a shape show a part of the picture instead of the whole. */
export function print(shape: BufferGeometry, [u0, v0, u1, v1]: Patch): BufferGeometry {
  const { uv } = shape.attributes;
  for (let i = 0; i < uv.count; i++) {
    uv.setXY(i, u0 + (u1 - u0) * uv.getX(i), v0 + (v1 - v0) * uv.getY(i));
  }
  return shape;
}

const materials = new Map<string, MeshStandardMaterial>();

/** Made once for each colour. */
export function budMaterial(colour: string): MeshStandardMaterial {
  let m = materials.get(colour);
  if (!m) {
    const map = canvasTex(SIZE, SIZE, (g) => paint(g, colour));
    const finish = finishes();
    m = own({ map, roughnessMap: finish, metalnessMap: finish, roughness: 1, metalness: 1 });
    materials.set(colour, m);
  }
  return m;
}

/** Runs `draw` in a part of the picture, whose upper left corner becomes the origin. */
function inPatch(
  g: CanvasRenderingContext2D,
  [u0, v0, u1, v1]: Patch,
  draw: (width: number, height: number) => void,
) {
  g.save();
  g.translate(u0 * SIZE, (1 - v1) * SIZE);
  draw((u1 - u0) * SIZE, (v1 - v0) * SIZE);
  g.restore();
}

/** Roughness in green, metal in blue. */
const finishes = once(() =>
  canvasTex(
    SIZE,
    SIZE,
    (g) => {
      const rough = (share: number, metal = 0) =>
        `rgb(0,${Math.round(255 * share)},${Math.round(255 * metal)})`;
      g.fillStyle = rough(0.85);
      g.fillRect(0, 0, SIZE, SIZE);
      g.fillStyle = rough(0.7);
      g.fillRect(0, 0.6 * SIZE, 0.72 * SIZE, SIZE);
      g.fillStyle = rough(0.3, 0.6);
      g.fillRect(0.73 * SIZE, 0.6 * SIZE, SIZE, SIZE);
    },
    false,
  ),
);

function paint(g: CanvasRenderingContext2D, colour: string) {
  g.fillStyle = colour;
  g.fillRect(0, 0, SIZE, SIZE);
  inPatch(g, BUD, (w, h) => calyxes(g, colour, w, h));
  g.fillStyle = '#f2efe6';
  g.fillRect(0, 0.6 * SIZE, 0.72 * SIZE, SIZE);
  inPatch(g, LABEL, (w, h) => label(g, w, h));
  g.fillStyle = '#b08a3a';
  g.fillRect(0.73 * SIZE, 0.6 * SIZE, SIZE, SIZE);
}

const ROW = 16;
const COLUMN = 40;
/** The picture goes half way round a bud, and is pressed together by this much. */
const WIDE = 1.6;

/** Overlapping calyxes with dark gaps between them, rusty hairs and frost. */
function calyxes(g: CanvasRenderingContext2D, colour: string, width: number, height: number) {
  const random = mulberry(77);
  g.fillStyle = 'rgba(16,20,4,.62)';
  g.fillRect(0, 0, width, height);
  for (let row = 0; row * ROW < height + ROW; row++) {
    for (let x = (row % 2) * (COLUMN / 2); x < width + COLUMN; x += COLUMN) {
      calyx(g, random, colour, x + 16 * (random() - 0.5), row * ROW + 8 * (random() - 0.5));
    }
  }
  const alive = saturation(colour);
  for (let i = 0; i < 55; i++) hair(g, random, alive, random() * width, random() * height);
  for (let i = 0; i < 700; i++) {
    g.fillStyle = `rgba(255,255,240,${0.1 + 0.3 * random()})`;
    g.fillRect(random() * width, random() * height, 1, 1);
  }
}

/** A pointed scale, bright at its tip. */
function calyx(g: CanvasRenderingContext2D, random: Random, colour: string, x: number, y: number) {
  const size = 0.8 + 0.4 * random();
  g.save();
  g.translate(x, y);
  g.scale(WIDE * size, size);
  g.rotate(1.4 * (random() - 0.5));
  g.beginPath();
  g.moveTo(0, -15);
  g.quadraticCurveTo(13, -3, 8, 9);
  g.quadraticCurveTo(0, 15, -8, 9);
  g.quadraticCurveTo(-13, -3, 0, -15);
  g.fillStyle = colour;
  g.fill();
  const shade = g.createLinearGradient(-5, -14, 5, 13);
  shade.addColorStop(0, `rgba(250,255,200,${0.08 + 0.16 * random()})`);
  shade.addColorStop(0.4, 'rgba(30,36,10,.12)');
  shade.addColorStop(1, 'rgba(16,20,4,.72)');
  g.fillStyle = shade;
  g.fill();
  g.restore();
}

/** Grey, mouldy bud has no bright hairs. */
function hair(g: CanvasRenderingContext2D, random: Random, alive: number, x: number, y: number) {
  const [dx, dy, bend] = [40 * (random() - 0.5), 4 + 9 * random(), 24 * (random() - 0.5)];
  g.strokeStyle = `rgba(${130 + 70 * alive},${105 - 5 * alive},${80 - 45 * alive},${0.3 + 0.6 * alive})`;
  g.lineWidth = 2;
  g.beginPath();
  g.moveTo(x, y);
  g.quadraticCurveTo(x + dx + bend, y - dy / 2, x + dx, y - dy);
  g.stroke();
}

/** 0 for grey, 1 for anything as colourful as a bud. */
function saturation(colour: string) {
  const rgb = [1, 3, 5].map((i) => Number.parseInt(colour.slice(i, i + 2), 16));
  const most = Math.max(...rgb);
  return Math.min(1, (3 * (most - Math.min(...rgb))) / most);
}

/** A blank label: a leaf in its corner, and lines for whoever fills the jar. */
function label(g: CanvasRenderingContext2D, width: number, height: number) {
  g.strokeStyle = '#4d7a3a';
  g.lineWidth = 2;
  g.strokeRect(5, 5, width - 10, height - 10);
  leaf(g, 30, 52, 26, '#4d7a3a');
  g.fillStyle = 'rgba(40,40,30,.35)';
  for (const y of [0.34, 0.55, 0.76]) g.fillRect(60, y * height, width - 76, 1.5);
}
