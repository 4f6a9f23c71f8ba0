// The cacti's metal rack with its lamps, and the places on and beside it. Its frame: the middle of its footprint on the
// floor, x along the shelves, the front faces +z.
import {
  AdditiveBlending,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { canvasTex, type Draw } from '../../room/plant/textures';
import { shade } from '../../room/shade';
import { Solid } from '../../room/solid';
import { FONT, written } from '../lettering';

/** In the grow room: its back to the right-hand wall. */
export const RACK = {
  x: 4.78,
  z: -1.86,
  ry: -Math.PI / 2,
  w: 1.86,
  d: 0.36,
  h: 1.86,
  levels: [0.32, 0.86, 1.4],
};

/** Cacti on the shelves are shown larger than they are: from the aisle they would be specks. */
export const VIS = 1.8;

export interface RackSlot {
  x: number;
  y: number;
  z: number;
  /** A pot on the floor, for Trichocereus. */
  big: boolean;
}

const PER_SHELF = 6;
const BESIDE = [-0.36, -0.06, 0.24];

/** Shelf by shelf from the bottom, from left to right, then the floor; in the frames of their groups. */
export const SLOTS: readonly RackSlot[] = [
  ...RACK.levels.flatMap((y) =>
    Array.from({ length: PER_SHELF }, (_, k) => ({
      x: 0.16 - RACK.w / 2 + 0.308 * k,
      y,
      z: 0.02,
      big: false,
    })),
  ),
  ...BESIDE.map((z) => ({ x: 0, y: 0, z, big: true })),
];

const POST = { color: '#2b2d30', roughness: 0.5, metalness: 0.6 };
const BOARD = { color: '#8d9094', roughness: 0.45, metalness: 0.5 };
const LIT = { color: '#f4f1ff', glow: 1.3, light: 0.9 };
const DIMMED = { color: '#3a3a40', glow: 0.05, light: 0 };

export interface CactusRack {
  root: Group;
  /** The group in which a place lies. */
  parentOf(slot: RackSlot): Group;
  setWinter(winter: boolean): void;
}

export function buildRack(): CactusRack {
  const root = new Group();
  root.name = 'kaktusy';
  const rack = new Group();
  rack.position.set(RACK.x, 0, RACK.z);
  rack.rotation.y = RACK.ry;
  const floor = new Group();
  floor.position.x = 4.66;
  root.add(rack, floor);

  const { w, d, h, levels } = RACK;
  const frame = new Solid();
  for (const x of [-w / 2, w / 2])
    for (const z of [-d / 2, d / 2]) frame.box(0.03, h, 0.03, POST, x, h / 2, z);
  for (const y of [...levels, h]) frame.box(w, 0.02, d, BOARD, 0, y - 0.01, 0);
  // What the plates hang on.
  frame.box(w, 0.025, 0.012, POST, 0, 0.12, d / 2);
  for (const x of [-0.24, 0.24]) frame.box(0.014, 0.16, 0.006, POST, x, h + 0.07, d / 2 - 0.006);
  frame.box(0.61, 0.11, 0.006, POST, 0, h + 0.1, d / 2 - 0.001);
  frame.box(0.35, 0.095, 0.006, POST, 0.2 - w / 2 + 0.1, 0.12, d / 2 + 0.008);

  const strips = new Solid();
  for (const above of [...levels.slice(1), h])
    for (const z of [-0.07, 0.07])
      strips.box(w - 0.1, 0.012, 0.025, { color: '#ffffff' }, 0, above - 0.03, z);
  const led = new MeshStandardMaterial({
    color: LIT.color,
    emissive: '#f6f0ff',
    emissiveIntensity: LIT.glow,
  });
  led.userData.noStyle = true;
  const pool = new Mesh(
    mergeGeometries(
      levels.map((y) => new PlaneGeometry(w, d).rotateX(-Math.PI / 2).translate(0, y + 0.003, 0)),
    ),
    new MeshBasicMaterial({
      map: canvasTex(64, 16, drawPool),
      transparent: true,
      blending: AdditiveBlending,
      depthWrite: false,
    }),
  );
  const glow = new PointLight('#f2ecff', LIT.light, 2.2, 1.6);
  glow.position.set(0, 0.6 * h, 0.45);

  const sign = plate(384, 64, 0.6, 0.1, (g) => write(g, 'KAKTUSY', '#1d1b16', '#9fc48a', 34));
  sign.mesh.position.set(0, h + 0.1, d / 2 + 0.003);
  let winter = false;
  const mode = plate(256, 64, 0.34, 0.085, (g) =>
    winter
      ? write(g, '❄ TRYB ZIMOWY', '#23384f', '#bfe3ff', 26)
      : write(g, '☀ SEZON WZROSTU', '#3b3524', '#ffe1a0', 26),
  );
  mode.mesh.position.set(0.2 - w / 2 + 0.1, 0.12, d / 2 + 0.012);
  rack.add(frame.mesh(), strips.mesh(led, false), pool, glow, sign.mesh, mode.mesh, shade(w, d));

  return {
    root,
    parentOf: ({ big }) => (big ? floor : rack),
    setWinter(on) {
      const { color, glow: shine, light } = on ? DIMMED : LIT;
      led.emissiveIntensity = shine;
      led.color.set(color);
      // A light that were hidden would recompile every shader.
      glow.intensity = light;
      pool.visible = !on;
      if (on === winter) return;
      winter = on;
      mode.redraw();
    },
  };
}

/** What the strips throw on the boards below them. */
function drawPool(g: CanvasRenderingContext2D, w: number, h: number) {
  const image = g.createImageData(w, h);
  const fade = (k: number, n: number) => Math.sin((Math.PI * (k + 0.5)) / n);
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const v = 58 * fade(x, w) ** 0.4 * fade(y, h);
      image.data.set([v, 0.97 * v, 1.04 * v, 255], 4 * (y * w + x));
    }
  g.putImageData(image, 0, 0);
}

function write(g: CanvasRenderingContext2D, text: string, ground: string, color: string, size: number) {
  const { width, height } = g.canvas;
  g.fillStyle = ground;
  g.fillRect(0, 0, width, height);
  g.fillStyle = color;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.font = `bold ${size}px ${FONT}`;
  g.fillText(text, width / 2, height / 2 + 2, width - 12);
}

function plate(pixelsW: number, pixelsH: number, w: number, h: number, draw: Draw) {
  const { map, redraw } = written(pixelsW, pixelsH, draw);
  const material = new MeshStandardMaterial({ map, roughness: 0.6 });
  material.userData.noStyle = true;
  return { mesh: new Mesh(new PlaneGeometry(w, h), material), redraw };
}
