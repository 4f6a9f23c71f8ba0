// The 330 ml can: its model, its label, and its picture in the laptop's shop.
import { Group, type Material, Mesh } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { once } from '../../room/lazy';
import { cv, M, own } from '../../room/models/kit';
import { lathe, roundBox } from '../../room/models/shapes';
import { DRINKS } from './drinks';

const R = 0.033;
const H = 0.115;
const SIDES = 24;
const FONT = 'system-ui, sans-serif';
const SILVER = '#c7cbd0';

/** One shape for all cans: the label is material 0, all bare metal material 1. The label's middle faces +z. */
export const canGeo = once(() => {
  const body = lathe(
    [
      [0.0262, 0.0045],
      [R, 0.0125],
      [R, H - 0.0145],
      [0.0272, H - 0.003],
    ],
    SIDES,
  );
  // The label reaches over the whole height, of which the ends are metal.
  const { position, uv } = body.attributes;
  for (let i = 0; i < uv.count; i++) uv.setY(i, position.getY(i) / H);
  const foot = lathe(
    [
      [0, 0.009],
      [0.02, 0.005],
      [0.0235, 0],
      [0.0262, 0.0045],
    ],
    SIDES,
    0.0008,
  );
  const lid = lathe(
    [
      [0.0272, H - 0.003],
      [0.0278, H],
      [0.0262, H],
      [0.0252, H - 0.004],
      [0, H - 0.004],
    ],
    SIDES,
    0.0005,
  );
  const tab = roundBox(0.012, 0.0012, 0.02, 0.005, 2).translate(0, H - 0.0026, -0.004);
  tab.clearGroups();
  const can = mergeGeometries([body, mergeGeometries([foot, lid, tab])], true);
  return can.rotateY(Math.PI);
});

const materials = new Map<string, Material[]>();

/** Label, top and bottom; shared by all cans of a drink. */
export function canMat(id: string): Material[] {
  let list = materials.get(id);
  if (!list) {
    const metal = M(SILVER, 0.3, 0.9);
    list = [own({ map: labelTex(id), roughness: 0.35, metalness: 0.45 }), metal, metal];
    materials.set(id, list);
  }
  return list;
}

export function canModel(id: string): Group {
  const can = new Mesh(canGeo(), canMat(id));
  can.castShadow = can.receiveShadow = true;
  can.userData.noStyle = true;
  const group = new Group();
  group.add(can);
  return group;
}

/** A drink that the catalogue no longer has comes in a bare can. */
const BARE = { short: '', col: SILVER, band: SILVER, ink: SILVER, logo: '' };
const looksOf = (id: string) => (Object.hasOwn(DRINKS, id) ? DRINKS[id] : BARE);

/** As much of the way round as one sees at once, in pixels of the label. */
const NAME = 160;
const LIGHT_BANDS = ['#f4f1ea', '#c9ccd2'];

function labelTex(id: string) {
  const { short, col, band, ink, logo } = looksOf(id);
  return cv(`can:${id}`, 512, 256, (g, w) => {
    g.fillStyle = col;
    g.fillRect(0, 0, w, 256);
    g.fillStyle = band;
    g.fillRect(0, 168, w, 34);
    g.fillStyle = 'rgba(255,255,255,.18)';
    g.fillRect(0, 22, w, 8);
    g.fillRect(0, 226, w, 6);
    leaf(g, 256, 150, 70, 'rgba(255,255,255,.22)');
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillStyle = ink;
    shrink(g, short, 900, 64, 30, NAME);
    g.fillText(short, 256, 98);
    g.font = `15px ${FONT}`;
    g.fillText('330 ml', 256, 140);
    g.fillStyle = LIGHT_BANDS.includes(band) ? '#1d1a16' : '#ffffff';
    g.font = `bold 24px ${FONT}`;
    g.fillText(logo, 256, 186);
    leaf(g, 100, 120, 48, band);
    leaf(g, 412, 120, 48, band);
  });
}

/** Sets the largest font, from `size` down to `least`, in which the text is no wider than `most`. */
function shrink(
  g: CanvasRenderingContext2D,
  text: string,
  weight: number,
  size: number,
  least: number,
  most: number,
) {
  g.font = `${weight} ${size}px ${FONT}`;
  const { width } = g.measureText(text);
  if (width > most) g.font = `${weight} ${Math.max(least, Math.floor((size * most) / width))}px ${FONT}`;
}

/** A hemp leaf of seven leaflets around (x, y). */
function leaf(g: CanvasRenderingContext2D, x: number, y: number, size: number, color: string) {
  g.fillStyle = g.strokeStyle = color;
  // One path, so that a clear colour does not add up where leaflets overlap.
  g.beginPath();
  for (let k = -3; k <= 3; k++) {
    const length = size * (1 - 0.18 * Math.abs(k));
    const turn = 0.42 * k;
    const [cx, cy] = [x + (Math.sin(turn) * length) / 2, y - (Math.cos(turn) * length) / 2];
    g.moveTo(x, y);
    g.ellipse(cx, cy, 0.13 * length, length / 2, turn, Math.PI / 2, 2.5 * Math.PI);
  }
  g.fill();
  g.lineWidth = 4;
  g.beginPath();
  g.moveTo(x, y);
  g.lineTo(x, y + 0.35 * size);
  g.stroke();
}

const thumbs = new Map<string, string>();

/** A picture of 96 × 96 pixels as a data URL. */
export function drinkThumb(id: string): string {
  const made = thumbs.get(id) ?? paintThumb(id);
  thumbs.set(id, made);
  return made;
}

function paintThumb(id: string) {
  const { short, col, band, ink } = looksOf(id);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 96;
  const g = canvas.getContext('2d');
  if (!g) return '';
  const body = () => {
    g.beginPath();
    g.roundRect(30, 10, 36, 76, 6);
    g.fill();
  };
  g.fillStyle = SILVER;
  body();
  g.fillStyle = col;
  g.fillRect(30, 17, 36, 63);
  g.fillStyle = band;
  g.fillRect(30, 60, 36, 9);
  g.save();
  g.translate(48, 40);
  g.rotate(-Math.PI / 2);
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillStyle = ink;
  const text = short.toUpperCase();
  shrink(g, text, 900, 11, 6, 40);
  g.fillText(text, 0, 0);
  g.restore();
  const shade = g.createLinearGradient(30, 0, 66, 0);
  shade.addColorStop(0, 'rgba(0,0,0,.35)');
  shade.addColorStop(0.35, 'rgba(255,255,255,.28)');
  shade.addColorStop(1, 'rgba(0,0,0,.4)');
  g.fillStyle = shade;
  body();
  return canvas.toDataURL('image/png');
}
