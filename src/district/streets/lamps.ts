// The cast-iron lamps of the streets and the canal's banks. All are drawn at once; the time of day lights them.
import {
  AdditiveBlending,
  BoxGeometry,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { CURB } from '../frame';
import { mat } from '../kit';
import { KX0, KX1 } from '../layout';
import type { Site } from '../site';
import { tex } from '../surfaces';

const [NORTH, EAST, SOUTH, WEST] = [0, Math.PI / 2, Math.PI, -Math.PI / 2];

/** Where the arms point, and the feet: every x with every z. None stands before the shop, at a tram stop or in a road. */
const LAMPS: readonly [arm: number, x: readonly number[], z: readonly number[]][] = [
  // Main street
  [NORTH, [-44, -30, -16, 26], [10.6]],
  [SOUTH, [-37, -9, 5, 19, 33], [17.4]],
  // The loop: inside west and east, outside west and east, south
  [WEST, [-18.6], [-36.4, -26, -12, 2]],
  [EAST, [18.6], [-36.4, -26, -12, 2]],
  [EAST, [-25.4], [-33, -19, -5, 9]],
  [WEST, [25.4], [-33, -19, -5, 9]],
  [SOUTH, [-14, 3, 14], [-36.6]],
  [NORTH, [-7, 7, 21], [-43.4]],
  // Both banks of the canal, and the road on the far one
  [EAST, [39.15], [-48, -33, -18, -3, 27, 42, 57]],
  [WEST, [48.35], [-41, -26, -11, 4, 34, 49, 61.2]],
  [WEST, [56.6], [24, 38, 52]],
];

/** How far the head is from the pole, and how far its light reaches; and from a pole on a bank to the water. */
const HEAD = 0.9;
const REACH = 5.5;
const TO_WATER = 0.45;
const GLOW = new Color('#ffcc8c').multiplyScalar(0.1);

/** Half the width of what a pole blocks. */
const POLE = 0.1;

export function createStreetLamps({ world, colliders, streetBulbs }: Site) {
  const places = LAMPS.flatMap(([arm, xs, zs]) =>
    xs.flatMap((x) => zs.map((z) => new Matrix4().makeRotationY(arm).setPosition(x, 0, z))),
  );
  const add = <M extends Material>(geometry: BufferGeometry, material: M, at = places) => {
    const mesh = new InstancedMesh(geometry, material, at.length);
    at.forEach((place, i) => {
      mesh.setMatrixAt(i, place);
    });
    mesh.matrixAutoUpdate = false;
    world.add(mesh);
    return mesh;
  };

  const lamps = add(iron(), mat({ color: '#1d1f1e', roughness: 0.5, metalness: 0.5 }));
  lamps.castShadow = lamps.receiveShadow = true;
  const bulb = new MeshBasicMaterial({ color: '#555' });
  streetBulbs.push(add(new SphereGeometry(0.13, 10, 7).translate(0, 4.54, HEAD), bulb));

  const glow = new MeshBasicMaterial({
    map: tex(64, 64, falloff),
    blending: AdditiveBlending,
    transparent: true,
    depthWrite: false,
    fog: false,
  });
  const onBank = ({ elements }: Matrix4) => elements[12] > KX0 - 1 && elements[12] < KX1 + 1;
  for (const bank of [false, true]) {
    const at = places.filter((place) => onBank(place) === bank);
    const pools = add(pool(bank ? TO_WATER : REACH), glow, at);
    pools.userData.noCollide = true;
    // As bright as the time of day makes the bulbs; by day there is nothing to draw.
    pools.onBeforeRender = () => {
      const light = Math.max(0, bulb.color.r - 0.3) / 4;
      pools.count = light ? at.length : 0;
      glow.color.copy(GLOW).multiplyScalar(light);
    };
  }

  for (const { elements } of places) {
    const [x, z] = [elements[12], elements[14]];
    colliders.push({ x0: x - POLE, x1: x + POLE, z0: z - POLE, z1: z + POLE });
  }
}

/** The light on the ground below a head, as far as `to` before the foot. It lies just over the pavement. */
function pool(to: number) {
  const from = HEAD - REACH;
  const end = Math.min(to, HEAD + REACH);
  const plane = new PlaneGeometry(2 * REACH, end - from).rotateX(-Math.PI / 2);
  plane.translate(0, CURB + 0.02, (from + end) / 2);
  const { position, uv } = plane.attributes;
  for (let i = 0; i < uv.count; i++) {
    uv.setXY(i, 0.5 + position.getX(i) / (2 * REACH), 0.5 + (position.getZ(i) - HEAD) / (2 * REACH));
  }
  return plane;
}

function falloff(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#000';
  g.fillRect(0, 0, w, h);
  const light = g.createRadialGradient(w / 2, h / 2, 0, w / 2, h / 2, w / 2);
  for (let r = 0; r <= 1; r += 0.1) {
    const share = Math.round(255 * (1 - r * r) ** 2);
    light.addColorStop(r, `rgb(${share},${share},${share})`);
  }
  g.fillStyle = light;
  g.fillRect(0, 0, w, h);
}

/** Pole, arm and head; the arm points along +z. */
function iron() {
  const round = (top: number, foot: number, high: number, from: number, z = 0, sides = 10) =>
    new CylinderGeometry(top, foot, high, sides).translate(0, from + high / 2, z);
  return mergeGeometries([
    round(0.06, 0.09, 4.8, CURB),
    new BoxGeometry(0.06, 0.06, 0.96).translate(0, 4.87, 0.45),
    round(0.1, 0.24, 0.28, 4.58, 0.9, 14),
    // Foot, collars and the cap over the arm, as they were cast
    round(0.115, 0.15, 0.14, CURB),
    round(0.09, 0.115, 0.5, CURB + 0.14),
    round(0.1, 0.1, 0.05, CURB + 0.64),
    round(0.085, 0.085, 0.05, 4.4),
    round(0.02, 0.075, 0.12, 4.92),
    round(0.03, 0.1, 0.07, 4.86, 0.9),
  ]);
}
