// Snow that falls around the player: a box of flakes that goes along.
import { BufferAttribute, BufferGeometry, type Camera, Color, Points, PointsMaterial } from 'three';
import { canvasTex } from '../../room/plant/textures';
import { covered } from '../sky/covered';
import type { SnowSeason } from './snow';

const COUNT = { full: 3200, lite: 1400 };
/** Half the width of the box, and its height, in metres. */
const R = 26;
const H = 14;
const COLOR = new Color('#f4f8ff');

export function createFlakes(lite: boolean, { uIn, uInY }: SnowSeason) {
  const count = lite ? COUNT.lite : COUNT.full;
  const at = new Float32Array(3 * count);
  const speed = new Float32Array(count);
  for (let i = 0; i < count; i++) {
    at[3 * i] = (2 * Math.random() - 1) * R;
    at[3 * i + 1] = Math.random() * H;
    at[3 * i + 2] = (2 * Math.random() - 1) * R;
    speed[i] = 0.6 + 0.8 * Math.random();
  }
  const shape = new BufferGeometry();
  const position = new BufferAttribute(at, 3);
  shape.setAttribute('position', position);
  const material = new PointsMaterial({
    map: canvasTex(32, 32, flake),
    size: 0.13,
    transparent: true,
    depthWrite: false,
    color: COLOR,
  });
  const points = new Points(shape, material);
  points.name = 'snowfall';
  points.frustumCulled = false;
  points.visible = false;
  Object.assign(points.userData, { noCollide: true, noSnow: true, everywhere: true });
  points.raycast = () => {};

  /** How much falls now, which follows the season slowly. */
  let amount = 0;

  /** `t`: seconds for the wind; `night`: 1 when flakes are seen by the light of the lamps alone. */
  function update(dt: number, t: number, falling: number, outdoors: boolean, camera: Camera, night = 0) {
    amount += (falling - amount) * Math.min(1, 0.5 * dt);
    points.visible = outdoors && amount > 0.02;
    if (!points.visible) return;
    const shown = Math.floor(count * amount);
    shape.setDrawRange(0, shown);
    material.opacity = 0.55 + 0.4 * amount;
    material.color.copy(COLOR).multiplyScalar(1 - 0.6 * night);
    const eye = camera.position;
    const { x: x0, y: z0, z: x1, w: z1 } = uIn.value;
    for (let i = 0; i < shown; i++) {
      const k = 3 * i;
      let x = at[k] + dt * (0.25 * Math.sin(0.9 * t + i) + 0.15);
      let y = at[k + 1] - dt * (0.9 + 0.5 * speed[i]);
      let z = at[k + 2] + dt * 0.2 * Math.cos(0.7 * t + 1.3 * i);
      if (x > eye.x + R) x -= 2 * R;
      else if (x < eye.x - R) x += 2 * R;
      if (z > eye.z + R) z -= 2 * R;
      else if (z < eye.z - R) z += 2 * R;
      // None falls through a roof: it would be seen through the shop's windows, and in tunnels.
      const roofed = (y < uInY.value && x > x0 && x < x1 && z > z0 && z < z1) || covered(x, y, z);
      if (y < eye.y - 3 || y < 0 || roofed) y = eye.y + H * (0.5 + 0.5 * Math.random());
      at[k] = x;
      at[k + 1] = y;
      at[k + 2] = z;
    }
    position.needsUpdate = true;
  }

  return { points, update };
}

function flake(g: CanvasRenderingContext2D, w: number) {
  const half = w / 2;
  const soft = g.createRadialGradient(half, half, 0, half, half, half);
  soft.addColorStop(0, 'rgba(255,255,255,1)');
  soft.addColorStop(0.45, 'rgba(255,255,255,0.7)');
  soft.addColorStop(1, 'rgba(255,255,255,0)');
  g.fillStyle = soft;
  g.fillRect(0, 0, w, w);
}
