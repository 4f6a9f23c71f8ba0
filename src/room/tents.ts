// The three tent places: frame, cloth and floor of a tent, and the taped mat that marks the place until one stands.
import {
  BoxGeometry,
  Group,
  type MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Scene,
  Vector3,
} from 'three';
import { TENT, TENT_X, TENT_Z } from '../core/layout';
import { mulberry, sstep, TAU } from '../core/rng';
import type { PosterPos, ZoneRecord } from '../core/types';
import { sign } from './label';
import { once } from './lazy';
import { canvasTex } from './plant/kit';
import { changed } from './shadersteps';
import { type Finish, finished, Solid } from './solid';
import { tiled } from './tiling';
import type { TentPanel, TentRecord } from './types';

/** Shared by poles, posts and legs all over the room. */
export const METAL: Finish = { color: '#2a2b2d', roughness: 0.45, metalness: 0.7 };

const FILM: Finish = { color: '#d9dde0', roughness: 0.3, metalness: 0.85 };
const CLOTH: Finish = { color: '#17181a', roughness: 0.92 };
const ZIP: Finish = { color: '#555555', roughness: 0.5, metalness: 0.4 };
const TRAY: Finish = { color: '#e7e5df', roughness: 0.6 };
const MAT: Finish = { color: '#283228', roughness: 0.95 };
const TAPE: Finish = { color: '#d8b13a', roughness: 0.7 };
const POLE = 0.025;

/** Back, front with the zip, left, right: turn of the inner face, and the normal that points out. */
const SIDES: [ry: number, nx: number, nz: number][] = [
  [0, 0, -1],
  [Math.PI, 0, 1],
  [Math.PI / 2, -1, 0],
  [-Math.PI / 2, 1, 0],
];
const FRONT = 1;

/** Tents as they are before the props are in: everything stands directly in the tent's group. */
export function buildTents(scene: Scene): TentRecord[] {
  return TENT_X.map((x, i) => {
    const film = filmMaterial(scene);
    const g = new Group();
    g.position.set(x, 0, TENT_Z);
    const panels = SIDES.map(([ry, nx, nz], side) => panel(g, film, ry, nx, nz, side === FRONT));
    g.add(frame(), sign(`NAMIOT ${i + 1}`, 256, '#cf9d4a', [0, 2.12, 0.6], 0.5));
    scene.add(g);
    return { g, panels, film, shell: new Group(), mark: new Group() };
  });
}

function panel(
  tent: Group,
  film: MeshStandardMaterial,
  ry: number,
  nx: number,
  nz: number,
  zip: boolean,
): TentPanel {
  const { w, h } = TENT;
  const g = new Group();
  g.position.set((nx * w) / 2, h / 2, (nz * w) / 2);
  g.rotation.y = ry;
  const cloth = new Solid();
  // Little light gets down between the walls, and plants stand out before the darker part.
  cloth.add(new PlaneGeometry(w, h, 6, 10), FILM).dim((x, y) => {
    const corner = sstep(0, 0.45, w / 2 - Math.abs(x));
    return (0.32 + 0.3 * corner) * (0.36 + 0.64 * sstep(-h / 2, 0.28 * h, y));
  });
  cloth.add(new PlaneGeometry(w, h), CLOTH, 0, 0, -0.004, 0, Math.PI);
  if (zip) cloth.box(0.012, 1.8, 0.01, ZIP, 0, -0.05, -0.009);
  g.add(cloth.mesh(film, false));
  tent.add(g);
  return { g, n: new Vector3(nx, 0, nz), c: g.position.clone().add(tent.position) };
}

/**
 * The film mirrors a little more of the room than other things do. What it mirrors most is the lit tent itself: that is
 * `emissive`, which follows the lamp.
 */
function filmMaterial(scene: Scene) {
  const m = finished({
    normalMap: foil(),
    envMap: scene.environment,
    envMapIntensity: 1.2 * scene.environmentIntensity,
  });
  const finish = m.onBeforeCompile;
  m.onBeforeCompile = (shader, renderer) => {
    finish(shader, renderer);
    shader.fragmentShader = changed(shader.fragmentShader, {
      emissivemap_fragment: MIRRORED,
      lights_fragment_end: `#include <lights_fragment_end>\n${GLARE}`,
    });
  };
  m.customProgramCacheKey = () => 'film';
  return m;
}

// Facets that lean towards the lamp mirror more of its light. The cloth outside is no metal and mirrors none.
const MIRRORED = /* glsl */ `
vec3 lean = normal - nonPerturbedNormal;
float facet = clamp(1.0 + 1.4 * dot(lean, (viewMatrix * vec4(0.35, 0.9, 0.2, 0.0)).xyz), 0.35, 1.9);
totalEmissiveRadiance *= vColor.rgb * step(0.5, metalnessFactor) * facet;
`;

// The lamp's own image would outshine the lamp, and all that stands before it.
const GLARE = /* glsl */ `
reflectedLight.directSpecular /= 1.0 + 0.7 * max(reflectedLight.directSpecular.r, reflectedLight.directSpecular.b);
`;

/** Embossed with small pyramids, as such film is, and a little wavy. Slopes, for light to play on. */
const foil = once(() => {
  const size = 256;
  const cells = 32;
  const r = mulberry(5);
  const waves = Array.from({ length: 6 }, () => {
    const [kx, ky] = [Math.round(6 * (r() - 0.5)), Math.round(6 * (r() - 0.5))];
    return { kx, ky, phase: TAU * r(), slope: 2 / Math.max(1, Math.hypot(kx, ky)) };
  });
  const texture = canvasTex(
    size,
    size,
    (g) => {
      const image = g.createImageData(size, size);
      for (let y = 0, at = 0; y < size; y++) {
        for (let x = 0; x < size; x++, at += 4) {
          // Within a cell: which of its four sides one is on.
          const u = ((x + 0.5) * cells) / size;
          const v = ((y + 0.5) * cells) / size;
          const [a, b] = [u - Math.floor(u) - 0.5, v - Math.floor(v) - 0.5];
          const level = Math.abs(a) > Math.abs(b);
          let sx = level ? 20 * Math.sign(a) : 0;
          let sy = level ? 0 : 20 * Math.sign(b);
          for (const { kx, ky, phase, slope } of waves) {
            const up = slope * Math.cos((TAU * (kx * x + ky * y)) / size + phase);
            sx += kx * up;
            sy += ky * up;
          }
          image.data.set([128 + sx, 128 + sy, 250, 255], at);
        }
      }
      g.putImageData(image, 0, 0);
    },
    false,
  );
  return tiled(texture, 3, 5);
});

/** Poles up the corners, around the roof and across it for the lamp, and the tray. */
function frame() {
  const { w, d, h } = TENT;
  const s = new Solid();
  s.add(new BoxGeometry(w - 0.02, 0.02, d - 0.02, 8, 1, 8), TRAY, 0, 0.01, 0);
  s.dim((x, _, z) => 0.3 + 0.2 * sstep(0, 0.4, w / 2 - Math.abs(x)) * sstep(0, 0.4, d / 2 - Math.abs(z)));
  s.box(w - POLE, POLE, POLE, METAL, 0, h, 0);
  for (const side of [-1, 1]) {
    for (const z of [-1, 1]) s.box(POLE, h, POLE, METAL, (side * w) / 2, h / 2, (z * d) / 2);
    s.box(w - POLE, POLE, POLE, METAL, 0, h, (side * d) / 2);
    s.box(POLE, POLE, d - POLE, METAL, (side * w) / 2, h, 0);
  }
  return s.mesh(undefined, false);
}

/** Ribs of the mat, and pieces of a strip of tape. */
const RIBS = 24;
const SCUFFS = 40;

/** A ribbed rubber mat, and tape that many have stepped on. */
function taped() {
  const { w, d } = TENT;
  const s = new Solid();
  const flat = -Math.PI / 2;
  s.add(new PlaneGeometry(w, d, 2 * RIBS, 12), MAT, 0, 0.003, 0, flat);
  const r = mulberry(21);
  s.dim((x) => {
    const groove = Math.round((x / w + 0.5) * 2 * RIBS) % 2;
    return (groove ? 0.5 : 1.15) * (0.85 + 0.3 * r());
  });
  for (const side of [-1, 1]) {
    s.add(new PlaneGeometry(w, 0.04, SCUFFS, 2), TAPE, 0, 0.004, (side * d) / 2, flat);
    s.add(new PlaneGeometry(0.04, d, 2, SCUFFS), TAPE, (side * w) / 2, 0.0045, 0, flat);
  }
  s.dim((_x, y) => (y > 0.0035 ? 1 - 0.6 * r() ** 3 : 1));
  return s.mesh(undefined, false);
}

/** How far off a tent's cloth a poster on it may be, m. */
const ON_CLOTH = 0.05;

/** Whether a poster's place is on a tent that doesn't stand. */
export const onMissingTent = (tents: TentRecord[], { p: [x, , z] }: PosterPos) =>
  tents.some(
    ({ g: { position }, shell }) =>
      !shell.visible &&
      Math.abs(x - position.x) < TENT.w / 2 + ON_CLOTH &&
      Math.abs(z - position.z) < TENT.d / 2 + ON_CLOTH,
  );

/**
 * Once the props are in: everything but the places' gadgets (`gadgets`, by zone) moves into the shell, which shows
 * only while a tent stands. Gives the function that makes the places follow their zones.
 */
export function splitTents(tents: TentRecord[], gadgets: Record<string, Object3D>[]) {
  tents.forEach(({ g, shell, mark }, i) => {
    const stay = new Set(Object.values(gadgets[i + 1] ?? {}));
    for (const part of [...g.children]) if (!stay.has(part)) shell.add(part);
    shell.visible = false;
    mark.add(taped());
    g.add(shell, mark);
    g.userData.noCollide = true;
  });
  // One bit for each place.
  let last = -1;
  /** True when a tent was put up or taken down since the last call. */
  return (zones: ZoneRecord[]) => {
    let key = 0;
    for (let i = 0; i < tents.length; i++) if (zones[i + 1]?.gad?.tent) key |= 1 << i;
    if (key === last) return false;
    last = key;
    tents.forEach(({ g, shell, mark }, i) => {
      const stands = (key & (1 << i)) !== 0;
      shell.visible = stands;
      mark.visible = !stands;
      g.userData.noCollide = !stands;
    });
    return true;
  };
}
