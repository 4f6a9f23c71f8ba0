// The empty pots as the shop sells them. They hold no soil: one looks down on a dark floor.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  type Mesh,
  PlaneGeometry,
  TorusGeometry,
} from 'three';
import { POTS } from '../../core/items';
import { dot } from '../plant/kit';
import { copyOf } from './copies';
import { add, cv, M, own, place, tiled } from './kit';
import { merge } from './merge';
import { rngOf, tagPrint } from './print';
import { band, drum, lathe, ring, roundBox } from './shapes';

/** Radius and height of a pot of so many litres, in metres. Planted pots have the same size. */
export function potSize(litres: number) {
  const k = Math.cbrt(litres / 11);
  return { r: 0.17 * k, h: 0.25 * k };
}

const BUILDERS: Record<string, (group: Group, r: number, h: number) => void> = {
  plastic,
  fabric,
  airpot,
  ceramic,
};

/** An empty pot of a type of `POTS`; any other type is the plastic one. */
export function potModel(type: string): Group {
  const known = Object.hasOwn(BUILDERS, type) ? type : 'plastic';
  return copyOf(`pot:${known}`, () => {
    const { r, h } = potSize(POTS[known].L);
    const group = new Group();
    BUILDERS[known](group, r, h);
    return merge(group);
  });
}

const BEVEL = 0.002;
/** How far the cones of the air pot stick out. */
const STUD = 0.009;

function floor(group: Group, radius: number, y: number) {
  add(group, disc(radius), M('#151311', 1), 0, y, 0, 0, 0, 0, false);
}

function disc(radius: number): BufferGeometry {
  return new CircleGeometry(radius, 32).rotateX(-Math.PI / 2);
}

function plastic(group: Group, r: number, h: number) {
  const wall = lathe(
    [
      [0, 0.003],
      [0.82 * r, 0],
      [0.84 * r, 0.012],
      [0.85 * r, 0.03],
      [0.83 * r, 0.034],
      [0.95 * r, 0.88 * h],
      [1.05 * r, 0.9 * h],
      [1.06 * r, h],
      [r, h],
      [0.99 * r, 0.93 * h],
      [0.8 * r, 0.02],
      [0, 0.02],
    ],
    48,
    BEVEL,
  );
  add(group, wall, own({ color: '#b5582f', roughness: 0.5, side: DoubleSide }));
  floor(group, 0.8 * r, 0.022);
}

const FELT = '#3f443f';

function fabric(group: Group, r: number, h: number) {
  const cloth = own({ map: tiled(felt(FELT), 4), roughness: 1, side: DoubleSide });
  const wall = new CylinderGeometry(r, 0.97 * r, h, 48, 6, true);
  const { position } = wall.attributes;
  for (let i = 0; i < position.count; i++) {
    const x = position.getX(i);
    const z = position.getZ(i);
    const up = position.getY(i) / h;
    const foot = up < -0.45 ? 0.02 : 0;
    const out = 1 + 0.012 * Math.sin(7 * Math.atan2(z, x)) * (0.5 - up) + foot;
    position.setX(i, x * out);
    position.setZ(i, z * out);
  }
  wall.computeVertexNormals();
  add(group, wall, cloth, 0, h / 2);
  add(group, disc(0.97 * r), cloth, 0, 0.004);
  add(group, ring(r, 0.006, 48), cloth, 0, h);
  const thread = own({ map: tiled(stitches(), 60), roughness: 0.9 });
  add(group, band(r + 0.0015, 0.004, Math.PI, 48), thread, 0, h - 0.018, 0, 0, 0, 0, false);
  const webbing = M('#6b7062', 0.95);
  for (const side of [-1, 1]) {
    const strap = new TorusGeometry(0.045, 0.008, 8, 20, Math.PI).scale(1, 1, 0.3).rotateY(Math.PI / 2);
    add(group, strap, webbing, side * r, h - 0.03, 0, 0, 0, -0.1 * side);
    // The ends are sewn to the wall under patches.
    for (const end of [-0.045, 0.045]) {
      const turn = -Math.asin(end / r) * side;
      const out = side * (r * Math.cos(turn) + 0.0035);
      add(group, roundBox(0.006, 0.034, 0.024, 0.002, 2), webbing, out, h - 0.042, end, 0, turn);
    }
  }
  const tag = own({ map: tagPrint('fabtag', '15 L', 22, '#2b2e2b', '#d8d2c2'), roughness: 0.8 });
  add(group, new PlaneGeometry(0.045, 0.022), tag, 0, 0.72 * h, r + 0.003, 0, 0, 0, false);
  floor(group, 0.8 * r, 0.022);
}

/** Felt of a colour: short fibres in every direction, blended by hand, as a canvas takes a second for them. */
function felt(color: string) {
  return cv(`felt${color}`, 256, 256, (g, w, h) => {
    // Written, never read: to read pixels back from a canvas takes longer than all the rest.
    const pixels = g.createImageData(w, h);
    const ground = new Color(color).getHex();
    for (let i = 0; i < pixels.data.length; i += 4) {
      pixels.data.set([ground >> 16, (ground >> 8) & 255, ground & 255, 255], i);
    }
    const r = rngOf(9);
    for (let i = 0; i < 9000; i++) {
      const x = r() * w;
      const y = r() * h;
      const angle = r() * 2 * Math.PI;
      const length = 2 + 5 * r();
      const white = r() > 0.5;
      for (let along = 0; along < length; along++) {
        const u = Math.floor(x + along * Math.cos(angle) + w) % w;
        const v = Math.floor(y + along * Math.sin(angle) + h) % h;
        blend(pixels.data, 4 * (v * w + u), white ? 255 : 0, white ? 0.07 : 0.12);
      }
    }
    g.putImageData(pixels, 0, 0);
  });
}

function blend(data: Uint8ClampedArray, at: number, towards: number, alpha: number) {
  for (let c = at; c < at + 3; c++) data[c] += (towards - data[c]) * alpha;
}

function stitches() {
  return cv('stitches', 32, 8, (g, w, h) => {
    g.fillStyle = '#33372f';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#a9ad9c';
    g.fillRect(5, 2, 22, 4);
  });
}

function airpot(group: Group, r: number, h: number) {
  const studs = tiled(airHoles(), 2);
  const wall = own({ map: studs, bumpMap: studs, bumpScale: 3, roughness: 0.6, side: DoubleSide });
  add(group, new CylinderGeometry(r, r, 0.86 * h, 56, 1, true), wall, 0, 0.5 * h);
  add(group, studGeometry(r, 0.86 * h), wall, 0, 0.5 * h);
  const black = M('#1b1c1f', 0.55);
  const tray = lathe(
    [
      [0, 0],
      [r + 0.012, 0],
      [r + 0.014, 0.012],
      [r + 0.006, 0.07 * h],
      [0, 0.07 * h],
    ],
    56,
    BEVEL,
  );
  add(group, tray, black);
  add(group, ring(r + 0.002, 0.006, 56), black, 0, 0.93 * h);
  // On its right the wall overlaps and is screwed together.
  const overlap = new CylinderGeometry(r + 0.003, r + 0.003, 0.84 * h, 4, 1, true, Math.PI / 2 - 0.09, 0.18);
  add(group, overlap, own({ color: '#1b1c1f', roughness: 0.55, side: DoubleSide }), 0, 0.5 * h);
  for (const up of [0.2, 0.4, 0.6, 0.8]) {
    add(
      group,
      drum(0.007, 0.007, 0.005, 0.001, 14),
      M('#8f9398', 0.35, 0.8),
      r + 0.004,
      up * h,
      0,
      0,
      0,
      Math.PI / 2,
    );
  }
  floor(group, 0.8 * r, 0.07 * h + 0.002);
}

/** The cones that stick out of the wall, each over its picture in `airHoles`. */
function studGeometry(r: number, height: number) {
  const foot = (0.38 * 2 * Math.PI * r) / 32;
  const studs = new Group();
  const material = M('#000');
  for (let row = 0; row < 4; row++) {
    for (let column = 0; column < 32; column++) {
      const u = (column + 0.5 * (row % 2) + 0.25) / 32;
      if (Math.abs(u - 0.25) < 0.5 / 32) continue;
      const v = 1 - (row + 0.5) / 4;
      const stud = new CylinderGeometry(0.3 * foot, foot, STUD, 10, 1, true);
      // The print spreads over the cone as it lies on the wall.
      const { position, uv } = stud.attributes;
      for (let i = 0; i < position.count; i++) {
        uv.setXY(i, u + position.getX(i) / (2 * Math.PI * r), v - position.getZ(i) / height);
      }
      stud
        .translate(0, STUD / 2, 0)
        .rotateX(Math.PI / 2)
        .translate(0, 0, r);
      place(studs, stud, material, 0, (v - 0.5) * height, 0, 0, 2 * Math.PI * u);
    }
  }
  return (merge(studs).children[0] as Mesh).geometry;
}

/** Four rows of sixteen cones, lit from the upper left, each with its vent. */
function airHoles() {
  return cv('airpot', 512, 256, (g, w, h) => {
    g.fillStyle = '#1f2023';
    g.fillRect(0, 0, w, h);
    const cell = w / 16;
    const radius = 0.38 * cell;
    for (let row = 0; row < 4; row++) {
      for (let column = 0; column < 16; column++) {
        const x = (column + 0.5 * (row % 2) + 0.25) * cell;
        const y = (row + 0.5) * (h / 4);
        const light = g.createRadialGradient(x - 0.3 * radius, y - 0.3 * radius, 0, x, y, radius);
        light.addColorStop(0, '#4a4c52');
        light.addColorStop(0.7, '#25272a');
        light.addColorStop(1, '#141517');
        g.fillStyle = light;
        dot(g, x, y, radius);
        g.fillStyle = '#000';
        dot(g, x, y, 0.22 * radius);
      }
    }
  });
}

function ceramic(group: Group, r: number, h: number) {
  const R = 1.02 * r;
  const body = lathe(
    [
      [0, 0.02],
      [0.68 * R, 0.02],
      [0.72 * R, 0.03],
      [0.9 * R, 0.35 * h],
      [R, 0.7 * h],
      [1.02 * R, 0.93 * h],
      [1.04 * R, h],
      [0.97 * R, h],
      [0.95 * R, 0.9 * h],
      [0.86 * R, 0.45 * h],
      [0.66 * R, 0.035],
      [0, 0.035],
    ],
    56,
    BEVEL,
  );
  add(group, body, own({ color: '#dfe8ee', roughness: 0.14, metalness: 0.05, side: DoubleSide }));
  const stripe = band(1.0125 * R, 0.07 * h, Math.PI, 56, 1.0065 * R);
  add(group, stripe, M('#3c5f78', 0.2), 0, 0.8 * h, 0, 0, 0, 0, false);
  const saucer = lathe(
    [
      [0, 0],
      [0.86 * R, 0],
      [0.95 * R, 0.004],
      [0.98 * R, 0.024],
      [0.94 * R, 0.024],
      [0.9 * R, 0.008],
      [0, 0.008],
    ],
    56,
    BEVEL,
  );
  add(group, saucer, M('#a9603d', 0.75));
  floor(group, 0.66 * r, 0.037);
}
