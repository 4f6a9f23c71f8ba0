// What a dehydrator shows: its display, its lamp and the mushrooms on its trays.
import {
  type BufferGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp, parkMiller, TAU } from '../../core/rng';
import type { DehydratorState, DryerTray } from '../../core/types';
import { clearGroup } from '../../room/free';
import { lazy } from '../../room/lazy';
import { canvasTex } from '../../room/plant/textures';
import { byId } from '../mushroom/species';
import { M_DONE, M0, TRAYS } from './drying';

/** What each dehydrator shows already: its display's key, then those of its trays. */
const shown = new WeakMap<Object3D, string[]>();

export function showDryer(root: Object3D, D: DehydratorState) {
  const last = shown.get(root) ?? [];
  shown.set(root, last);
  const setting = `${D.on}|${D.temp}`;
  if (last[TRAYS] !== setting) {
    last[TRAYS] = setting;
    wear(root, 'disp', display(D.on ? `${D.temp}°C` : 'OFF', D.on));
    wear(root, 'led', D.on ? LED.on : LED.off);
  }
  for (let i = 0; i < TRAYS; i++) {
    const t = D.trays[i];
    const key = t ? `${t.s}|${t.g0}|${t.seed}|${Math.round(t.m * 12)}|${t.ruined ?? false}` : '';
    if ((last[i] ?? '') === key) continue;
    last[i] = key;
    const tray = root.getObjectByName(`tray${i}`);
    if (!tray) continue;
    clearGroup(tray);
    if (t) tray.add(contents(t));
  }
}

function wear(root: Object3D, name: string, material: MeshBasicMaterial) {
  const part = root.getObjectByName(name);
  if (part instanceof Mesh) part.material = material;
}

const LED = lazy({
  on: () => new MeshBasicMaterial({ color: '#ff5a2a' }),
  off: () => new MeshBasicMaterial({ color: '#3a2a26' }),
});

/** One for each text: there are few, and every dehydrator can wear them. */
const displays = new Map<string, MeshBasicMaterial>();

function display(text: string, on: boolean): MeshBasicMaterial {
  let material = displays.get(text);
  if (!material) {
    const map = canvasTex(128, 48, (g, w, h) => {
      g.fillStyle = '#0c120c';
      g.fillRect(0, 0, w, h);
      g.fillStyle = on ? '#ff9a3c' : '#2a3a2a';
      g.textAlign = 'center';
      g.font = `bold ${on ? 30 : 22}px monospace`;
      g.fillText(text, 64, on ? 35 : 32);
    });
    material = new MeshBasicMaterial({ map });
    displays.set(text, material);
  }
  return material;
}

// The trays

const PLAIN = { center: '#8a6a44', edge: '#c9a36a', stem: '#eee5d4', shape: 'convex', bruise: undefined };

const SHAPE = lazy({
  lump: () => new IcosahedronGeometry(1, 1),
  cap: () => new SphereGeometry(1, 10, 6, 0, TAU, 0, Math.PI / 2).toNonIndexed(),
  stem: () => new CylinderGeometry(0.3, 0.38, 1, 6).toNonIndexed(),
});

/** By dryness in tenths: dry mushrooms are duller. */
const skins = new Map<number, MeshStandardMaterial>();

function skin(dry: number): MeshStandardMaterial {
  const tenth = Math.round(10 * dry);
  let material = skins.get(tenth);
  if (!material) {
    material = new MeshStandardMaterial({
      vertexColors: true,
      roughness: 0.6 + 0.035 * tenth,
      side: DoubleSide,
    });
    skins.set(tenth, material);
  }
  return material;
}

const color = new Color();
const BROWN = new Color('#7a5a36');
const BLUE = new Color('#49688a');
const MOULD = new Color('#e9ece6');

/** All that lies on a tray, as one mesh. */
function contents(t: DryerTray): Mesh {
  const look = byId(t.s)?.look ?? PLAIN;
  const draw = parkMiller(t.seed + 11);
  // The draws run from 0, not from the generator's first state.
  const r = () => (draw() * 2147483647 - 1) / 2147483646;
  const n = clamp(Math.round(t.g0 / 7), 3, 12);
  const small = 0.5 + 0.5 * clamp((t.m - 0.05) / (M0 - 0.05), 0, 1);
  const dry = clamp((M0 - t.m) / (M0 - M_DONE), 0, 1);
  const blue = look.bruise !== undefined || t.m < 0.5;
  const parts: BufferGeometry[] = [];

  function paint(base: string) {
    color.set(base).lerp(BROWN, 0.55 * dry);
    if (blue) color.lerp(BLUE, 0.12 + 0.18 * dry);
    if (t.ruined) color.lerp(MOULD, 0.6);
  }

  function part(piece: Group, shape: BufferGeometry, base: string, place: (o: Object3D) => void) {
    const o = new Object3D();
    piece.add(o);
    place(o);
    piece.updateMatrixWorld(true);
    const geometry = shape.clone().applyMatrix4(o.matrixWorld);
    paint(base);
    const { count } = geometry.attributes.position;
    const colors = new Float32Array(3 * count);
    for (let i = 0; i < count; i++) color.toArray(colors, 3 * i);
    geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
    parts.push(geometry);
  }

  for (let k = 0; k < n; k++) {
    const a = (k / n) * TAU + 0.4 * r();
    const away = 0.065 + 0.07 * r();
    const size = (0.013 + 0.008 * r()) * small;
    const piece = new Group();
    piece.position.set(Math.cos(a) * away, 0, Math.sin(a) * away);
    piece.rotation.y = 6.28 * r();
    if (look.shape === 'blob') {
      part(piece, SHAPE.lump, look.center, (o) => {
        o.scale.set(1.5, 0.8, 1.2).multiplyScalar(size);
        o.position.y = 0.6 * size;
      });
      continue;
    }
    // Lying on its side, the cap at the stem's thin end.
    part(piece, SHAPE.cap, r() < 0.5 ? look.center : look.edge, (o) => {
      o.scale.set(size, 0.55 * size, size);
      o.rotation.z = -Math.PI / 2;
      o.position.set(0.02 * small, 0.9 * size, 0);
    });
    part(piece, SHAPE.stem, look.stem, (o) => {
      o.scale.set(0.5 * size, 0.045 * small, 0.5 * size);
      o.rotation.z = -Math.PI / 2;
      o.position.set(-0.005, 0.4 * size, 0);
    });
  }
  const whole = mergeGeometries(parts);
  for (const geometry of parts) geometry.dispose();
  return new Mesh(whole, skin(dry));
}
