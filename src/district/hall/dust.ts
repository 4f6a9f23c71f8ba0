// Dust of building works: one cloud of points, whose oldest part is used again with each puff.
import { BufferAttribute, BufferGeometry, Points, PointsMaterial } from 'three';
import { between } from '../../core/chance';
import { H } from '../building/works';
import { tex } from '../kit';
import type { Site } from '../site';

const POINTS = 240;
const PUFF = 40;
const THICK = 0.55;
/** Depth of the hall's middle. What stands at the city's origin counts as street, which is not drawn behind one's back. */
const MIDDLE = 3;
/** Lost in a second. */
const SETTLES = 0.3;

const around = (reach: number) => between(-reach, reach);

export type Dust = ReturnType<typeof createDust>;

export function createDust({ world }: Site) {
  // What was never blown up lies under the floor.
  const at = new BufferAttribute(new Float32Array(3 * POINTS).fill(-9), 3);
  const speed = new Float32Array(3 * POINTS);
  const material = new PointsMaterial({
    map: sprite(),
    color: '#d9cfbc',
    size: 0.09,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    opacity: 0,
  });
  const cloud = new Points(new BufferGeometry(), material);
  cloud.geometry.setAttribute('position', at).setAttribute('color', shades());
  cloud.position.z = MIDDLE;
  cloud.frustumCulled = false;
  cloud.raycast = () => {};
  world.add(cloud);
  let next = 0;

  /** Along a line at x: up from the floor, or down from under the ceiling. */
  function puff(x: number, z0: number, z1: number, top = false) {
    for (let n = 0; n < PUFF; n++) {
      const y = top ? between(H - 0.15, H - 0.05) : between(0, 0.35);
      at.setXYZ(next, x + around(0.15), y, between(z0, z1) - MIDDLE);
      speed[3 * next] = around(0.35);
      speed[3 * next + 1] = top ? -between(0.4, 0.9) : between(0.15, 0.7);
      speed[3 * next + 2] = around(0.2);
      next = (next + 1) % POINTS;
    }
    at.needsUpdate = true;
    material.opacity = THICK;
    cloud.visible = true;
  }

  function update(dt: number) {
    // It is drawn until the first frame, so that its shader is ready when it is needed.
    cloud.visible = material.opacity > 0;
    if (!cloud.visible || !dt) return;
    const { array } = at;
    for (let i = 0; i < speed.length; i++) array[i] += speed[i] * dt;
    at.needsUpdate = true;
    material.opacity = Math.max(0, material.opacity - SETTLES * dt);
  }

  return { puff, update };
}

/** Grains of one brightness would look like snow. */
function shades() {
  const color = new Float32Array(4 * POINTS).fill(1);
  for (let i = 3; i < color.length; i += 4) color[i] = 0.3 + 0.7 * Math.random() ** 2;
  return new BufferAttribute(color, 4);
}

const sprite = () =>
  tex(64, 64, (g, w, h) => {
    const soft = g.createRadialGradient(w / 2, h / 2, 0, w / 2, h / 2, w / 2);
    soft.addColorStop(0, 'rgba(255,255,255,1)');
    soft.addColorStop(0.4, 'rgba(255,255,255,0.45)');
    soft.addColorStop(1, 'rgba(255,255,255,0)');
    g.fillStyle = soft;
    g.fillRect(0, 0, w, h);
  });
