// The corner of a greenhouse at night in which the pots stand: floor, wall, what little light there is, and dust.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  DirectionalLight,
  FogExp2,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
} from 'three';
import { mulberry } from '../core/rng';
import { canvasTex, type Draw } from '../room/plant/textures';
import { tiled } from '../room/tiling';

/** Side of the floor's pattern, px. */
const FLOOR = 512;

export function createGreenhouse(scene: Scene) {
  scene.background = canvasTex(4, 512, drawNight);
  scene.fog = new FogExp2('#3d382c', 0.13);
  const fill = new DirectionalLight('#8fa9c0', 0.5);
  fill.position.set(-3, 2, 3);
  scene.add(new HemisphereLight('#8fa5b0', '#4a3520', 0.75), fill);

  const ground = tiled(canvasTex(FLOOR, FLOOR, drawFloor), 3, 3);
  const floor = new Mesh(
    new PlaneGeometry(14, 14).rotateX(-Math.PI / 2),
    new MeshStandardMaterial({ map: ground, roughness: 0.92 }),
  );
  const wall = new Mesh(
    new PlaneGeometry(14, 5),
    new MeshStandardMaterial({ map: ground, color: '#b39c78', roughness: 1 }),
  );
  wall.position.set(0, 2.5, -1.7);
  floor.receiveShadow = wall.receiveShadow = true;
  const dust = makeDust();
  scene.add(floor, wall, dust);

  /** Lets the dust drift; `t` in seconds. */
  function update(t: number) {
    dust.rotation.y = 0.05 * Math.sin(0.05 * t);
    dust.position.y = 0.02 * Math.sin(0.2 * t);
  }

  return { update };
}

function makeDust() {
  const r = mulberry(77);
  const places = new Float32Array(3 * 500);
  for (let i = 0; i < places.length; i += 3) {
    places[i] = 4.2 * r() - 2.1;
    places[i + 1] = 0.2 + 1.8 * r();
    places[i + 2] = 1.2 * r() - 0.6;
  }
  const geometry = new BufferGeometry().setAttribute('position', new BufferAttribute(places, 3));
  const material = new PointsMaterial({
    size: 0.012,
    map: canvasTex(32, 32, drawMote),
    color: '#ffd9a0',
    transparent: true,
    opacity: 0.5,
    depthWrite: false,
    blending: AdditiveBlending,
  });
  return new Points(geometry, material);
}

const drawNight: Draw = (g, w, h) => {
  const sky = g.createLinearGradient(0, 0, 0, h);
  sky.addColorStop(0, '#141b1d');
  sky.addColorStop(0.45, '#2b2c25');
  sky.addColorStop(0.62, '#3c3427');
  sky.addColorStop(1, '#16130f');
  g.fillStyle = sky;
  g.fillRect(0, 0, w, h);
};

const drawMote: Draw = (g, w) => glow(g, w / 2, 'rgba(255,230,190,1)', 'rgba(255,230,190,0)');

const drawFloor: Draw = (g) => {
  g.fillStyle = '#3a3329';
  g.fillRect(0, 0, FLOOR, FLOOR);
  const dark = blotch('rgba(20,16,12,.16)', 'rgba(20,16,12,0)');
  const light = blotch('rgba(120,100,70,.10)', 'rgba(120,100,70,0)');
  const r = mulberry(4);
  for (let i = 0; i < 700; i++) {
    const x = r() * FLOOR;
    const y = r() * FLOOR;
    const radius = 8 + 60 * r();
    const stain = r() < 0.5 ? dark : light;
    // What runs over one edge comes in at the other: the pattern repeats.
    for (const left of around(x, radius))
      for (const top of around(y, radius)) g.drawImage(stain, left, top, 2 * radius, 2 * radius);
  }
  for (let i = 0; i < 4000; i++) {
    g.fillStyle = r() < 0.5 ? 'rgba(15,12,9,.35)' : 'rgba(140,120,90,.2)';
    g.fillRect(r() * FLOOR, r() * FLOOR, 1.5, 1.5);
  }
};

/** Where something of this radius around `middle` begins, also as seen from the next pattern. */
function around(middle: number, radius: number) {
  const start = middle - radius;
  if (start < 0) return [start, start + FLOOR];
  return start + 2 * radius > FLOOR ? [start, start - FLOOR] : [start];
}

/** Painted once and stretched: the browser dithers gradients, and hundreds of them together show its grid. */
function blotch(from: string, to: string) {
  const canvas = new OffscreenCanvas(64, 64);
  const g = canvas.getContext('2d');
  if (g) glow(g, 32, from, to);
  return canvas;
}

/** A disc that fades out and fills a square canvas. */
function glow(
  g: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  radius: number,
  from: string,
  to: string,
) {
  const fade = g.createRadialGradient(radius, radius, 0, radius, radius, radius);
  fade.addColorStop(0, from);
  fade.addColorStop(1, to);
  g.fillStyle = fade;
  g.fillRect(0, 0, 2 * radius, 2 * radius);
}
