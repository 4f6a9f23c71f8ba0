// Grow lamps. The slots of the room show the bare body, a loose lamp also has its wires.
import {
  BoxGeometry,
  CircleGeometry,
  Group,
  PlaneGeometry,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three';
import { SHARP } from '../texfiles';
import { copyOf } from './copies';
import { add, cv, M, own } from './kit';
import { merge } from './merge';
import { cyl, drum, roundBox } from './shapes';

/** Width, height and depth of a lamp's body, by the type of `LAMPS`. */
export const LAMP_SZ: Readonly<Record<string, readonly [number, number, number]>> = {
  cheap: [0.24, 0.05, 0.24],
  led150: [0.36, 0.05, 0.3],
  qb: [0.5, 0.03, 0.5],
  pro: [0.64, 0.06, 0.56],
};

/** A lamp's body: its diodes look down from height 0, everything else is above. */
export function lampDetail(type: string): Group {
  return copyOf(`body:${type}`, () => {
    const group = new Group();
    body(group, type);
    return merge(group);
  });
}

/** A lamp that stands somewhere, its hanging wires drawn up to their ring. */
export function lampModel(type: string): Group {
  return copyOf(`lamp:${type}`, () => buildLamp(type));
}

function buildLamp(type: string) {
  const [w, h, d] = sizeOf(type);
  const group = new Group();
  const inner = new Group();
  body(inner, type);
  for (const part of [...inner.children]) {
    part.position.y += 0.004;
    group.add(part);
  }
  const top = type === 'qb' ? 0.065 : type === 'pro' ? 0.085 : h + 0.02;
  const hook = new Vector3(0, top + 0.32 * Math.max(w, d), 0);
  const metal = M('#b9bcc0', 0.3, 0.8);
  const wire = M('#2a2724', 0.5);
  const corner = new Vector3();
  // The hooks sit on posts, which stand on the boards, the bars or the housing.
  const foot = type === 'qb' ? 0.006 : type === 'pro' ? 0.021 : h / 2 + 0.003;
  for (const x of [-0.44 * w, 0.44 * w]) {
    for (const z of [-0.44 * d, 0.44 * d]) {
      corner.set(x, top - 0.006, z);
      add(group, cyl(0.004, 0.004, 0.012, 10), metal, corner.x, corner.y, corner.z);
      add(group, cyl(0.0025, 0.0025, top - foot, 8), metal, corner.x, (top + foot) / 2 - 0.006, corner.z);
      const way = hook.clone().sub(corner);
      const strand = add(group, cyl(0.0012, 0.0012, way.length(), 5, true), wire);
      strand.position.addVectors(hook, corner).multiplyScalar(0.5);
      strand.quaternion.setFromUnitVectors(UP, way.normalize());
    }
  }
  add(group, new TorusGeometry(0.014, 0.0028, 8, 24), metal, 0, hook.y + 0.012);
  return merge(group);
}

const UP = new Vector3(0, 1, 0);

/** Where a slot's glowing panel is to glow; null when all of it does. White glows. */
export function lampPanelMap(type: string): Texture | null {
  if (type !== 'pro') return null;
  const mask = cv('barsAlpha', 256, 256, (g, w, h) => {
    g.fillStyle = '#000';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#fff';
    const step = w / 6;
    for (let i = 0; i < 6; i++) g.fillRect((i + 0.5) * step - 0.28 * step, 4, 0.56 * step, 248);
  });
  // The panel of a slot is that much smaller than the lamp.
  mask.repeat.set(0.92, 0.92);
  mask.offset.set(0.04, 0.04);
  return mask;
}

/** Pixels of a lamp's face each way. */
const FACE = 384 * SHARP;

/** The face of a lamp: so many diodes across and down, every eleventh or so a red one. */
export function ledDots(key: string, columns: number, rows: number, background = '#f2efe6'): Texture {
  return cv(`led:${key}`, FACE, FACE, (g, w, h) => {
    g.fillStyle = background;
    g.fillRect(0, 0, w, h);
    const cw = w / columns;
    const ch = h / rows;
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const x = (column + 0.5) * cw;
        const y = (row + 0.5) * ch;
        g.fillStyle = (7 * column + 3 * row) % 11 ? '#fff6e0' : '#e88a6a';
        g.fillRect(x - 0.22 * cw, y - 0.22 * ch, 0.44 * cw, 0.44 * ch);
        g.fillStyle = 'rgba(0,0,0,.25)';
        g.fillRect(x - 0.22 * cw, y + 0.18 * ch, 0.44 * cw, 0.06 * ch);
      }
    }
  });
}

function sizeOf(type: string) {
  return Object.hasOwn(LAMP_SZ, type) ? LAMP_SZ[type] : LAMP_SZ.led150;
}

const black = () => M('#1b1a18', 0.5, 0.6);
const aluminium = () => M('#a9adb2', 0.35, 0.85);

function body(group: Group, type: string) {
  const [w, h, d] = sizeOf(type);
  if (type === 'qb') boards(group, w, d);
  else if (type === 'pro') bars(group, w, d);
  else panel(group, type, w, h, d);
}

/** Two bare boards in a frame. */
function boards(group: Group, w: number, d: number) {
  const white = M('#efebe0', 0.6);
  const leds = own({ map: ledDots('qb', 24, 24), roughness: 0.5 });
  for (const x of [-0.245 * w, 0.245 * w]) {
    add(
      group,
      new BoxGeometry(0.47 * w, 0.003, 0.94 * d),
      [white, white, white, leds, white, white],
      x,
      0.0015,
    );
  }
  for (const side of [-1, 1]) {
    add(group, roundBox(0.02, 0.02, d, 0.002, 2), black(), side * (w / 2 - 0.01), 0.013);
    add(group, roundBox(w, 0.02, 0.02, 0.002, 2), black(), 0, 0.013, side * (d / 2 - 0.01));
  }
  add(group, roundBox(0.02, 0.016, d, 0.002, 2), black(), 0, 0.011);
  add(group, roundBox(0.2, 0.04, 0.07, 0.004, 3), aluminium(), 0, 0.044);
  add(group, drum(0.004, 0.004, 0.1, 0.0005, 10), black(), 0.13, 0.03, 0, 0, 0, Math.PI / 2);
}

/** Six bars with cooling fins under two cross bars. */
function bars(group: Group, w: number, d: number) {
  const metal = aluminium();
  const leds = own({ map: ledDots('bar', 4, 30), roughness: 0.5 });
  const step = w / 6;
  for (let i = 0; i < 6; i++) {
    const x = (i + 0.5) * step - w / 2;
    const bar = new BoxGeometry(0.56 * step, 0.018, 0.97 * d);
    add(group, bar, [metal, metal, metal, leds, metal, metal], x, 0.009);
    for (const off of [-0.02, 0, 0.02])
      add(group, new BoxGeometry(0.003, 0.012, 0.97 * d), metal, x + off, 0.024);
  }
  for (const z of [-0.38 * d, 0.38 * d])
    add(group, roundBox(1.02 * w, 0.012, 0.03, 0.002, 2), black(), 0, 0.034, z);
  add(group, roundBox(0.26, 0.045, 0.09, 0.005, 3), black(), 0, 0.062);
  add(group, new PlaneGeometry(0.06, 0.02), M('#c64a3a', 0.5), 0.09, 0.062, 0.0454, 0, 0, 0, false);
}

/** A printed panel in a housing with fins and fans. */
function panel(group: Group, type: string, w: number, h: number, d: number) {
  const cheap = type === 'cheap';
  add(group, roundBox(w, h / 2, d, 0.008), black(), 0, h / 4);
  const leds = cheap ? ledDots(type, 10, 10, '#e9e6de') : ledDots(type, 16, 14, '#e9e6de');
  const face = own({ map: leds, roughness: 0.5 });
  add(group, new PlaneGeometry(0.9 * w, 0.9 * d), face, 0, -0.0005, 0, Math.PI / 2, 0, 0, false);
  const fins = cheap ? 9 : 14;
  for (let i = 0; i < fins; i++) {
    const x = (i / (fins - 1) - 0.5) * 0.88 * w;
    add(group, new BoxGeometry(0.003, h / 2, 0.92 * d), M('#3a3c3f', 0.45, 0.7), x, 0.75 * h);
  }
  const grille = own({ map: fanGrille(), roughness: 0.5, metalness: 0.5 });
  for (const x of cheap ? [0] : [-0.24 * w, 0.24 * w]) {
    add(group, drum(0.045, 0.045, 0.012, 0.001, 32), black(), x, h + 0.006);
    add(group, new CircleGeometry(0.043, 32), grille, x, h + 0.0125, 0, -Math.PI / 2, 0, 0, false);
  }
  add(group, new PlaneGeometry(0.05, 0.014), M('#d6d2c8', 0.5), 0, h / 4, d / 2 + 0.0004, 0, 0, 0, false);
}

function fanGrille() {
  return cv('fan', 128, 128, (g, w, h) => {
    g.fillStyle = '#121212';
    g.fillRect(0, 0, w, h);
    g.strokeStyle = '#7a7e82';
    g.lineWidth = 4;
    for (let radius = 12; radius <= 60; radius += 12) {
      g.beginPath();
      g.arc(w / 2, h / 2, radius, 0, 2 * Math.PI);
      g.stroke();
    }
    g.beginPath();
    g.moveTo(0, h / 2);
    g.lineTo(w, h / 2);
    g.moveTo(w / 2, 0);
    g.lineTo(w / 2, h);
    g.stroke();
  });
}
