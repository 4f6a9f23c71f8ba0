// The fountain: a bowl on a column in a round basin, and its water.
import {
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  Vector2,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { once } from '../../room/lazy';
import { lathe } from '../../room/models/shapes';
import { fill } from '../canal/water';
import { CURB, rng } from '../frame';
import type { Masonry } from '../houses/masonry';
import { repeatUv } from '../kit';
import { PARK } from '../layout';
import type { Site } from '../site';
import { tex } from '../surfaces';

const { gx, cz } = PARK;

/** Outlines from the outside in; radius and height over the park's ground. */
const BASIN: [number, number][] = [
  [2.52, 0],
  [2.52, 0.1],
  [2.4, 0.14],
  [2.33, 0.42],
  [2.46, 0.48],
  [2.46, 0.62],
  [2.4, 0.68],
  [2.24, 0.68],
  [2.2, 0.62],
  [2.26, 0.1],
  [0, 0.1],
];
const COLUMN: [number, number][] = [
  [0.42, 0.1],
  [0.42, 0.52],
  [0.32, 0.58],
  [0.2, 0.8],
  [0.18, 1.15],
  [0.25, 1.3],
  [0.2, 1.38],
  [0.35, 1.5],
  [0.68, 1.6],
  [0.9, 1.76],
  [0.92, 1.8],
  [0.86, 1.8],
  [0.8, 1.74],
  [0, 1.7],
];

export function createFountain(site: Site, { B, M }: Masonry) {
  B.add(M.stone, repeatUv(lathe(BASIN, 40, 0.02), [12, 3]), gx, CURB, cz);
  B.add(M.stone, repeatUv(lathe(COLUMN, 24, 0.015), [3, 2]), gx, CURB, cz);

  const disc = (radius: number, y: number) =>
    new CircleGeometry(radius, 40).rotateX(-Math.PI / 2).translate(gx, CURB + y, cz);
  const water = new Mesh(mergeGeometries([disc(2.25, 0.42), disc(0.82, 1.79)]));
  fill(water, site, { color: '#2f5560', roughness: 0.05, metalness: 0.3, opacity: 0.85, transparent: true });
  water.receiveShadow = true;

  const curtain = new LatheGeometry(CURTAIN, 40);
  const jet = new CylinderGeometry(0.03, 0.06, 0.9, 12, 1, true).translate(0, 0.45, 0);
  const fall = falling(curtain, '#d6e8ec', 0.42, 0.9);
  fall.position.set(gx, CURB, cz);
  const spout = falling(jet, '#dfeff2', 1, -1.6);
  spout.position.set(gx, CURB + 1.8, cz);
  // It rises and sinks, standing on the bowl's water.
  site.jets.push(spout);
  site.world.add(water, fall, spout);

  const side = 2.4;
  site.colliders.push({ x0: gx - side, x1: gx + side, z0: cz - side, z1: cz + side, y1: CURB + 0.68 });
}

/** Over the bowl's lip and down into the basin. */
const CURTAIN = [
  [0.9, 1.81],
  [0.95, 1.78],
  [0.99, 1.6],
  [1.03, 1.2],
  [1.06, 0.8],
  [1.08, 0.42],
].map(([r, y]) => new Vector2(r, y));

/** Threads of water with gaps between them. */
const threads = once(() =>
  tex(
    256,
    64,
    (g, w, h) => {
      const r = rng(41);
      g.clearRect(0, 0, w, h);
      for (let i = 0; i < 260; i++) {
        const long = 12 + 40 * r();
        const [x, y] = [r() * w, r() * h];
        g.fillStyle = `rgba(255,255,255,${0.12 + 0.4 * r()})`;
        // Continued at the other end: the picture repeats.
        for (const at of [y, y - h]) g.fillRect(x, at, 1 + 1.5 * r(), long);
      }
    },
    [1, 1],
  ),
);

/** Water in the air; `speed` is in pictures per second, downwards. */
function falling(shape: CylinderGeometry | LatheGeometry, color: string, opacity: number, speed: number) {
  const map = threads().clone();
  map.repeat.set(speed > 0 ? 3 : 0.3, 1);
  const material = new MeshStandardMaterial({
    map,
    color,
    opacity,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    forceSinglePass: true,
    roughness: 0.3,
  });
  material.userData.noSnow = true;
  const mesh = new Mesh(shape, material);
  mesh.renderOrder = 1;
  mesh.userData.noCollide = true;
  mesh.onBeforeRender = () => {
    map.offset.y = ((speed * performance.now()) / 1000) % 1;
  };
  return mesh;
}
