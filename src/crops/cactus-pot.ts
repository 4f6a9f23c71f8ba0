// Pots of the cacti, and the mineral grit in them.
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  MeshStandardMaterial,
  PlaneGeometry,
  RepeatWrapping,
  RingGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { mulberry, TAU } from '../core/rng';
import { lazy } from '../room/lazy';
import { canvasTex } from '../room/plantkit';
import { isTray, type RackRecord } from './cactus-plant';
import { BY } from './cactus-species';

/** Edge in metres by size in cm. */
export const POTS: Readonly<Record<number, number>> = { 5: 0.05, 7: 0.07, 9: 0.09, 12: 0.12, 20: 0.2 };
const SMALL = [5, 7, 9, 12];
const RIM = 0.008;
/** The grit ends below the rim. */
const SUNK = 0.004;
/** Metres of grit that one copy of its picture shows. */
const GRIT = 0.08;

export function potFor(P: RackRecord): number {
  if (isTray(P)) return 12;
  if (BY[P.s].g === 'tr') return 20;
  const room = P.d * (P.heads > 1 ? 1.6 : 1) + 1.2;
  return SMALL.find((size) => size >= room) ?? 12;
}

interface PotShape {
  s: number;
  /** Height of the rim, and of the grit. */
  h: number;
  soil: number;
  walls: BufferGeometry;
  grit: BufferGeometry;
}

const made = new Map<number, PotShape>();

/** Shared by all pots of the size. */
export function potGeo(size: number): PotShape {
  let pot = made.get(size);
  if (!pot) {
    const s = POTS[size];
    const h = (size === 20 ? 0.9 : 0.8) * s;
    const square = (top: number, bottom: number, height: number, y: number) =>
      new CylinderGeometry(top * s, bottom * s, height, 4, 1, true).rotateY(Math.PI / 4).translate(0, y, 0);
    const lip = (y: number) =>
      new RingGeometry(0.7 * s, 0.75 * s, 4, 1)
        .rotateX(-Math.PI / 2)
        .rotateY(Math.PI / 4)
        .translate(0, y, 0);
    const soil = h - SUNK;
    const grit = new PlaneGeometry(s, s).rotateX(-Math.PI / 2).translate(0, soil, 0);
    const { uv } = grit.attributes;
    for (let i = 0; i < uv.count; i++) uv.setXY(i, (uv.getX(i) * s) / GRIT, (uv.getY(i) * s) / GRIT);
    const walls = mergeGeometries([
      square(0.72, 0.58, h, h / 2),
      square(0.75, 0.75, RIM, h - RIM / 2),
      // What joins the two at the top and under the rim.
      lip(h),
      lip(h - RIM),
    ]);
    pot = { s, h, soil, walls, grit };
    made.set(size, pot);
  }
  return pot;
}

export const POT_MATERIAL = lazy({
  plastic: () => new MeshStandardMaterial({ color: '#2a2a2a', roughness: 0.75, side: DoubleSide }),
  terracotta: () => new MeshStandardMaterial({ color: '#b46a44', roughness: 0.85, side: DoubleSide }),
  grit: () => new MeshStandardMaterial({ map: gritTex(), roughness: 0.95 }),
});

function gritTex() {
  const texture = canvasTex(128, 128, (g, w, h) => {
    const random = mulberry(5);
    g.fillStyle = '#6f6a62';
    g.fillRect(0, 0, w, h);
    for (let i = 0; i < 900; i++) {
      const [x, y, r] = [w * random(), h * random(), 0.8 + 2.2 * random()];
      const v = Math.floor(85 + 95 * random());
      g.fillStyle = `rgb(${v},${v - 6},${v - 14})`;
      g.beginPath();
      g.arc(x, y, r, 0, TAU);
      g.fill();
    }
  });
  texture.wrapS = texture.wrapT = RepeatWrapping;
  return texture;
}
