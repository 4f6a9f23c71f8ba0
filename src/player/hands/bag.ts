// The tied rubbish bag that hangs from the player's right hand, or flies into the container.
import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  SphereGeometry,
  Vector3,
} from 'three';
import { lazy, once } from '../../room/lazy';
import { type Height, relief } from './relief';

const RADIUS = 0.15;

/** A new bag, its knot at the origin. Bags of a kind share what they are made of. */
export function bagMesh(kind: string): Group {
  const paper = kind === 'papbin';
  const look = paper ? LOOKS.paper : LOOKS.rubbish;
  const bag = new Group();
  const add = (geometry: BufferGeometry, material = look) => {
    const mesh = new Mesh(geometry, material);
    mesh.frustumCulled = false;
    bag.add(mesh);
    return mesh;
  };
  if (paper) {
    const carton = add(cartonShape(), LOOKS.carton);
    carton.position.y = -0.2;
    carton.rotation.set(0.2, 0.5, 0.1);
  }
  add(paper ? paperShape() : rubbishShape());
  const knot = add(knotShape());
  knot.position.y = -0.005;
  knot.scale.y = 0.8;
  for (const side of [1, -1]) {
    const ear = add(earShape());
    ear.position.set(0.02 * side, 0.018, 0);
    ear.rotation.z = -0.7 * side;
  }
  bag.scale.setScalar(0.75);
  return bag;
}

const LOOKS = lazy({
  rubbish: () => plastic({ color: '#111214', roughness: 0.28, metalness: 0.05 }),
  paper: () => plastic({ color: '#2f63b8', roughness: 0.32, transparent: true, opacity: 0.88 }),
  carton: () => new MeshStandardMaterial({ color: '#a77d4c' }),
});

function plastic(look: MeshStandardMaterialParameters) {
  const material = new MeshStandardMaterial({ ...look, normalMap: relief(CREASED, creases, 2, 1) });
  // Facets would turn it into a stone.
  material.userData.noStyle = true;
  return material;
}

const CREASED = 128;

/** Thin plastic breaks into flat pieces between sharp ridges. */
const creases: Height = (i, j) => {
  const u = (2 * Math.PI * i) / CREASED;
  const v = (2 * Math.PI * j) / CREASED;
  return -(
    2.4 * Math.abs(Math.sin(2 * u + 1.4 * Math.sin(2 * v))) +
    1.8 * Math.abs(Math.sin(3 * u - 2 * v + 1.1 * Math.sin(2 * u))) +
    1.2 * Math.abs(Math.sin(4 * v + 3 * u + 1.6 * Math.sin(u - v)))
  );
};

const rubbishShape = once(() => filled(1));
const paperShape = once(() => filled(1.05));
const cartonShape = once(() => new BoxGeometry(0.16, 0.22, 0.05));
const knotShape = once(() => new SphereGeometry(0.022));
const earShape = once(() => new ConeGeometry(0.016, 0.06));

/** A sphere with the folds and bulges of thin plastic, drawn together under the knot. */
function filled(width: number): BufferGeometry {
  const shape = new SphereGeometry(RADIUS, 22, 16);
  const points = shape.attributes.position;
  const p = new Vector3();
  for (let i = 0; i < points.count; i++) {
    p.fromBufferAttribute(points, i);
    const a = Math.atan2(p.z, p.x);
    const y = p.y / RADIUS;
    const bulge =
      1 + 0.06 * Math.sin(7 * a + 5 * y) + 0.04 * Math.sin(13 * a - 9 * y) + 0.03 * Math.cos(3 * a + 11 * y);
    const neck = y > 0.55 ? 1 - (y - 0.55) * 1.55 : 1;
    points.setXYZ(i, p.x * bulge * neck * width, p.y * 1.3, p.z * bulge * neck * 0.92);
  }
  shape.computeVertexNormals();
  return shape.translate(0, -0.2, 0);
}

const GRAVITY = -60;
const rest = new Vector3();
const DOWN = new Vector3(0, -1, 0);

/** The bag in the hand swings sideways like a pendulum. */
export function createSwing() {
  const swing = new Vector3();
  const speed = new Vector3();

  return {
    stop() {
      swing.set(0, 0, 0);
      speed.set(0, 0, 0);
    },
    /** `push` is an acceleration sideways; `down` the world's down in the bag's frame. */
    update(dt: number, bag: Group, down: Vector3, push: number) {
      speed.addScaledVector(swing, GRAVITY * dt);
      speed.x += push * dt;
      speed.multiplyScalar(Math.exp(-3 * dt));
      swing.addScaledVector(speed, dt).clampLength(0, 0.5);
      rest.set(down.x + swing.x, down.y, down.z + 0.5 * swing.z).normalize();
      bag.quaternion.setFromUnitVectors(DOWN, rest);
    },
  };
}
