// The pots that plants grow in: a body that one sees into, the soil, and the holes of an air pot.
import {
  BufferAttribute,
  type BufferGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  RingGeometry,
  TorusGeometry,
} from 'three';
import { POTS } from '../core/items';
import { sstep } from '../core/rng';
import { lazy, once } from './lazy';
import { potSize } from './models';
import { band, lathe, ring } from './models/shapes';
import { feltTex, soilTex } from './plant/kit';
import { type Finish, finished, Solid } from './solid';

type Kind = (typeof POTS)[string]['tex'];

/** What the walls are made of. Felt brings its own colour. */
export const WALLS: Record<Kind, Finish> = {
  plastic: { color: '#b5582f', roughness: 0.55 },
  felt: { color: '#ffffff', roughness: 1 },
  air: { color: '#25272b', roughness: 0.7, metalness: 0.2 },
  ceramic: { color: '#e4ecf0', roughness: 0.25, metalness: 0.05 },
};
const RIM: Finish = { color: '#1d1c19', roughness: 1 };
/** Felt of the rim, as a share of the felt texture's light. */
const HEM: Finish = { color: '#a8a8a8', roughness: 1 };

const felt = once(() => finished({ map: feltTex() }));
const potMaterial = (kind: Kind) => (kind === 'felt' ? felt() : undefined);

/** Shared by all pots: never change them. */
export const SOIL = lazy({
  wet: () => new MeshStandardMaterial({ map: soilTex(), roughness: 1, vertexColors: true }),
  dry: () => new MeshStandardMaterial({ map: soilTex(), roughness: 1, vertexColors: true, color: '#c9b49a' }),
});

const WALL = 0.004;
/** The soil fills the pot up to this share of its height. */
const FILLED = 0.96;
const SEGMENTS = 40;

/** The same finish in the shadow inside a pot. */
export function inside({ color, ...rest }: Finish): Finish {
  return { ...rest, color: `#${new Color(color).multiplyScalar(0.55).getHexString()}` };
}

/** A surface seen from behind. */
export function inwards(geometry: BufferGeometry) {
  const { index, attributes } = geometry;
  if (!index) throw new Error('Only shapes with an index can be turned inside out.');
  for (let i = 0; i < index.count; i += 3) {
    const a = index.getX(i);
    index.setX(i, index.getX(i + 1));
    index.setX(i + 1, a);
  }
  for (let i = 0; i < attributes.normal.array.length; i++) attributes.normal.array[i] *= -1;
  return geometry;
}

/** A pot of a type of `POTS` with its soil, standing on the floor. */
export function plantedPot(type: string): Group {
  const { L, tex } = POTS[type];
  const { r, h } = potSize(L);
  const wall = WALLS[tex];
  const dark = inside(wall);
  const cone = (less: number) => new CylinderGeometry(r - less, 0.85 * r - less, h - less, SEGMENTS, 5, true);
  const body = new Solid();
  body.add(cone(0), wall, 0, h / 2);
  DETAILS[tex](body, wall, r, h);
  // Lamps hang overhead: little of their light gets down to the floor between the pots.
  body.dim((_x, y) => 0.4 + 0.6 * sstep(-0.1 * h, 0.55 * h, y));
  body.add(inwards(cone(WALL)), dark, 0, h / 2);
  body.add(new CircleGeometry(0.85 * r, 32), dark, 0, 0.035, 0, -Math.PI / 2);
  const rim = tex === 'ceramic' ? wall : tex === 'felt' ? HEM : RIM;
  body.add(ring(r, 0.008, 48), rim, 0, h);

  const soil = new Mesh(soilTop(r - 0.004), SOIL.wet);
  soil.name = 'soil';
  soil.rotation.x = -Math.PI / 2;
  soil.position.y = FILLED * h;
  soil.receiveShadow = true;

  const pot = new Group();
  pot.add(body.mesh(potMaterial(tex)), soil);
  if (tex === 'air') pot.add(airHoles(r, h));
  return pot;
}

/** What makes a plain cone a thing that somebody made. */
const DETAILS: Record<Kind, (body: Solid, wall: Finish, r: number, h: number) => void> = {
  plastic(body, wall, r, h) {
    const lip: [number, number][] = [
      [0.96 * r, 0.84 * h],
      [r + 0.006, 0.86 * h],
      [r + 0.008, h],
    ];
    body.add(lathe(lip, SEGMENTS), wall);
    body.add(ring(0.855 * r, 0.004, SEGMENTS, 5), wall, 0, 0.01);
  },
  felt(body, _wall, r, h) {
    for (const side of [-1, 1]) {
      const strap = new TorusGeometry(0.05, 0.008, 6, 14, Math.PI).scale(1, 1, 0.3).rotateY(Math.PI / 2);
      body.add(strap, HEM, side * (r + 0.004), h - 0.045, 0, 0, 0, -0.1 * side);
    }
    body.add(band(0.992 * r + 0.002, 0.016, Math.PI, SEGMENTS), HEM, 0, h - 0.02);
  },
  air(body, wall, r) {
    body.add(ring(0.86 * r, 0.008, SEGMENTS, 6), wall, 0, 0.012);
  },
  ceramic(body, wall, r, h) {
    body.add(ring(0.975 * r, 0.005, SEGMENTS, 6), wall, 0, 0.82 * h);
    body.add(ring(0.855 * r, 0.006, SEGMENTS, 6), wall, 0, 0.008);
  },
};

/** Where the soil sinks towards the wall, and how light it is there: share of the radius, depth in metres, light. */
const SLOPE = [
  [0, 0, 1],
  [0.6, 0, 1],
  [0.86, 0.002, 0.85],
  [0.96, 0.006, 0.5],
  [1, 0.009, 0.25],
];

/** Level in the middle, where the plant stands. Faces +z like a disc. */
function soilTop(radius: number) {
  const g = new RingGeometry(0, radius, SEGMENTS, SLOPE.length - 1);
  const { position, uv } = g.attributes;
  const light = new BufferAttribute(new Float32Array(3 * position.count), 3);
  for (let i = 0; i < position.count; i++) {
    const [out, deep, l] = SLOPE[Math.floor(i / (SEGMENTS + 1))];
    const around = (2 * Math.PI * (i % (SEGMENTS + 1))) / SEGMENTS;
    const [x, y] = [out * Math.cos(around), out * Math.sin(around)];
    position.setXYZ(i, x * radius, y * radius, -deep);
    uv.setXY(i, 0.5 + 0.5 * x, 0.5 + 0.5 * y);
    light.setXYZ(i, l, l, l);
  }
  return g.setAttribute('color', light);
}

const hole = once(() => new CircleGeometry(0.008, 6));
const black = once(() => new MeshBasicMaterial({ color: '#000' }));
const at = new Matrix4();

function airHoles(r: number, h: number) {
  const holes = new InstancedMesh(hole().clone(), black(), 54);
  for (let i = 0; i < holes.count; i++) {
    const around = (i % 18) * (Math.PI / 9);
    const up = 0.25 * (1 + Math.floor(i / 18));
    // The wall leans outwards, so the holes do not all lie on one cylinder.
    const out = r * (0.85 + 0.15 * up) + 0.001;
    at.makeRotationY(around).setPosition(out * Math.sin(around), up * h, out * Math.cos(around));
    holes.setMatrixAt(i, at);
  }
  return holes;
}
