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
  RepeatWrapping,
  type Scene,
} from 'three';
import { mulberry, TAU } from '../core/rng';
import { canvasTex, type Draw } from '../room/plant-textures';

export function createGreenhouse(scene: Scene) {
  scene.background = canvasTex(4, 512, drawNight);
  scene.fog = new FogExp2('#3d382c', 0.13);
  const fill = new DirectionalLight('#8fa9c0', 0.5);
  fill.position.set(-3, 2, 3);
  scene.add(new HemisphereLight('#8fa5b0', '#4a3520', 0.75), fill);

  const ground = canvasTex(512, 512, drawFloor);
  ground.wrapS = ground.wrapT = RepeatWrapping;
  ground.repeat.set(3, 3);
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

const drawMote: Draw = (g, w, h) =>
  glow(g, w / 2, h / 2, w / 2, 'rgba(255,230,190,1)', 'rgba(255,230,190,0)');

const drawFloor: Draw = (g, w, h) => {
  g.fillStyle = '#3a3329';
  g.fillRect(0, 0, w, h);
  const r = mulberry(4);
  for (let i = 0; i < 700; i++) {
    const x = r() * w;
    const y = r() * h;
    const radius = 8 + 60 * r();
    if (r() < 0.5) glow(g, x, y, radius, 'rgba(20,16,12,.16)', 'rgba(20,16,12,0)');
    else glow(g, x, y, radius, 'rgba(120,100,70,.10)', 'rgba(120,100,70,0)');
  }
  for (let i = 0; i < 4000; i++) {
    g.fillStyle = r() < 0.5 ? 'rgba(15,12,9,.35)' : 'rgba(140,120,90,.2)';
    g.fillRect(r() * w, r() * h, 1.5, 1.5);
  }
};

/** A round blotch that fades out. */
function glow(g: CanvasRenderingContext2D, x: number, y: number, radius: number, from: string, to: string) {
  const fade = g.createRadialGradient(x, y, 0, x, y, radius);
  fade.addColorStop(0, from);
  fade.addColorStop(1, to);
  g.fillStyle = fade;
  g.beginPath();
  g.arc(x, y, radius, 0, TAU);
  g.fill();
}
