// One place of the cactus rack in 3D: a pot and what is in it. It only reads the record, and builds anew when
// something shows that did not before.
import {
  BoxGeometry,
  BufferGeometry,
  CapsuleGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { clamp, mulberry, TAU } from '../core/rng';
import { clearGroup } from '../room/free';
import { lazy } from '../room/lazy';
import { loBody } from './cactus-body';
import { trColumn } from './cactus-column';
import { ball, join, paint, plain } from './cactus-paint';
import {
  type CactusPlant,
  type CactusTray,
  isTray,
  MOST_HEADS,
  type RackRecord,
  seedlingsUp,
} from './cactus-plant';
import { POT_MATERIAL, potFor, potGeo } from './cactus-pot';
import { BY, type CactusSpecies } from './cactus-species';

export interface CactusView {
  /** The caller gives it its place. */
  group: Group;
  /**
   * The live record, not a copy: `update` sees what the game has changed in it.
   */
  P: RackRecord;
  /**
   * Cheap to call often: it returns at once while the look is the same.
   */
  update(): void;
  dispose(): void;
}

/**
 * Shared by all views, so a change to one material shows on every plant that uses it.
 */
const MATERIAL = lazy({
  body: () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.55 }),
  /** Petals, leaves and what else has no thickness. */
  thin: () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.6, side: DoubleSide }),
  seedling: () => new MeshStandardMaterial({ color: '#6f9a7c', roughness: 0.5 }),
  lid: () =>
    new MeshStandardMaterial({ color: '#e8f2f4', transparent: true, opacity: 0.25, depthWrite: false }),
  dead: () => new MeshStandardMaterial({ color: '#4a3a26', roughness: 0.9 }),
});

/** Changes when the plant has to be built anew. */
function lookKey(P: RackRecord): string {
  // Rounded, so a tray is built anew only at steps: age 1.1 gives 4 and 1.2 gives 5.
  if (isTray(P)) return `${P.s}|${Math.round(4 * P.age)}:${Math.round(10 * P.loss)}`;
  // Whatever the builders below read and the game can change has to be in the key, or the view
  // stays as it was. Rounding sets how coarse a change must be: hundredths of a cm for `d`, whole
  // cm for lengths.
  const { s, d, L, br, heads, root, rot, pest, flower, fruit, dead, dry, etiol = 0 } = P;
  return [
    s,
    '',
    d.toFixed(2),
    L?.toFixed(0),
    br?.map((length) => length.toFixed(0)).join(','),
    heads,
    root,
    Math.round(5 * rot),
    pest.mb > 0.25 ? Math.round(4 * pest.mb) : 0,
    flower > 0,
    fruit ? (fruit.ripe ? 2 : Math.floor(fruit.t)) : 0,
    dead ? 1 : 0,
    dry > 0.6,
    Math.round(4 * etiol),
  ].join('|');
}

export function createPlantView(parent: Object3D, P: RackRecord): CactusView {
  const group = new Group();
  parent.add(group);
  /** What this view made, apart from the pot, which it shares. */
  const plant = new Group();
  let key = '';

  function update() {
    const next = lookKey(P);
    if (next === key) return;
    key = next;
    clearGroup(plant);
    // Only detaches the pot. Its geometries come from the cache of `potGeo` and serve other places
    // too, so they must not be disposed of here.
    group.clear();
    // Chosen at each build, so the pot grows with the plant: a single head of 4 cm needs 5.2 and
    // gets size 7.
    const { walls, grit, soil, s, h } = potGeo(potFor(P));
    const { terracotta, plastic } = POT_MATERIAL;
    group.add(solid(walls, s >= 0.12 ? terracotta : plastic), solid(grit, POT_MATERIAL.grit), plant);
    // The builders below take the grit as height 0.
    plant.position.y = soil;
    // Trays go first, for they lack the fields of a plant; death comes before the species, for
    // remains look alike in all of them.
    if (isTray(P)) sow(plant, P, s, h - soil);
    else if (P.dead) plant.add(remains(P));
    else if (BY[P.s].g === 'tr') plant.add(solid(columns(P), MATERIAL.body));
    else plant.add(...lophophora(P));
  }
  update();

  return {
    group,
    P,
    update,
    dispose() {
      clearGroup(plant);
      group.clear();
      group.removeFromParent();
    },
  };
}

function solid(geometry: BufferGeometry, material: Material) {
  const mesh = new Mesh(geometry, material);
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}

// What stands on the grit: heights are measured from there

const matrix = new Matrix4();

function sow(plant: Group, tray: CactusTray, s: number, rim: number) {
  // The seed of the tray gives the same layout at each build. Every seedling takes four numbers,
  // so the others stay put when the count changes.
  const random = mulberry(tray.seed);
  const n = seedlingsUp(tray);
  // Radius from 1.2 mm at age 0 to 3.4 mm from age 6 on.
  const r = 0.0012 + 0.0022 * clamp(tray.age / 6, 0, 1);
  // Room for at least one, while `count` below may be 0 and then nothing is drawn.
  const seedlings = new InstancedMesh(ball().clone(), MATERIAL.seedling, Math.max(1, n));
  seedlings.count = n;
  const spot = () => 0.9 * s * (random() - 0.5);
  for (let i = 0; i < n; i++) {
    const [wide, deep] = [0.7 + 0.6 * random(), 0.7 + 0.6 * random()];
    // The centre is lower than half the height, so the foot of each seedling is in the grit.
    matrix.makeScale(r * wide, 0.75 * r, r * deep).setPosition(spot(), 0.4 * r, spot());
    seedlings.setMatrixAt(i, matrix);
  }
  seedlings.castShadow = seedlings.receiveShadow = true;
  const lid = new Mesh(new BoxGeometry(1.06 * s, 0.05, 1.06 * s), MATERIAL.lid);
  // Half the height of the box, so its underside lies on the rim.
  lid.position.y = rim + 0.025;
  plant.add(seedlings, lid);
}

function remains({ d }: CactusPlant) {
  // A plant without a size counts as 1 cm, and no lump is smaller than 6 mm. At 5 cm the radius is
  // 2 cm, a little less than that of the living body.
  const r = Math.max(0.006, (d || 1) / 250);
  const lump = solid(ball().clone(), MATERIAL.dead);
  lump.scale.set(r, 0.4 * r, r);
  return lump;
}

function columns({ s, seed, L = 0, br = [] }: CactusPlant) {
  const S = BY[s];
  const { rad = 0 } = S.look;
  // Height of the top in metres, less the 1 cm that stands in the grit.
  const top = L / 100 - 0.01;
  const parts = [trColumn(S, L, seed, br.length > 0).translate(0, -0.01, 0)];
  br.forEach((length, k) => {
    // Too short to show, though the stem is already cut for it. Angle and seed depend on `k`
    // alone, so the other branches are not affected.
    if (length < 0.5) return;
    const a = 2.3 * k + 0.6;
    // The order matters: the branch leans towards +x, then turns so that the lean points outwards
    // at angle `a`, and only then moves to its place on the cut.
    parts.push(
      trColumn(S, length, seed + k)
        .scale(0.85, 0.85, 0.85)
        .rotateZ(-0.12)
        .rotateY(-a)
        .translate(0.55 * rad * Math.cos(a), top - 0.01, 0.55 * rad * Math.sin(a)),
    );
  });
  return join(parts);
}

/**
 * Height in metres at which a grafted head sits, by the kind of stock; without one it sits on the
 * grit.
 */
const STOCK = { pere: 0.07, trich: 0.092 };

function lophophora(P: CactusPlant): Mesh[] {
  const S = BY[P.s];
  const random = mulberry(P.seed);
  const level = P.root === 'pere' || P.root === 'trich' ? STOCK[P.root] : 0;
  const body: BufferGeometry[] = [];
  const thin: BufferGeometry[] = [];
  if (P.root === 'pere') {
    body.push(plain(new CylinderGeometry(0.0028, 0.0035, 0.07, 8).translate(0, 0.035, 0), '#4f8a3a'));
    thin.push(...leaves());
  }
  // Fixed length and seed, so all stocks of this kind look the same.
  if (P.root === 'trich') body.push(trColumn(BY.pach, 9, 3, true));

  const heads = Math.min(P.heads, MOST_HEADS);
  // `P.d` measures the whole clump, so the main head is smaller: 7.8 cm with 5 heads gives 7.8 /
  // 1.56 = 5.
  const d = heads > 1 ? P.d / (1 + 0.28 * Math.sqrt(heads - 1)) : P.d;
  const state = { rot: P.rot, mealybugs: P.pest.mb, etiol: P.etiol };
  const main = loBody(S, d, P.seed, state);
  const squash = P.dry > 0.6 ? 0.85 : 1;
  // Sunk by 4% of its height, which closes the gap to the grit or the stock. A dry plant is
  // flattened to 85%, and `top` follows both.
  body.push(main.geo.scale(1, squash, 1).translate(0, level - 0.04 * main.H, 0));
  const top = level + (squash - 0.04) * main.H;

  for (let k = 1; k < heads; k++) {
    const a = 2.4 * k + 0.5 * random();
    // From 45% to 85% of the main head.
    const size = d * (0.45 + 0.4 * random());
    const pup = loBody(S, size, P.seed + k, { ...state, mealybugs: 0, areoles: size >= 1 });
    // The sum of both radii in metres, less 5% so that the heads touch: 4 and 2 cm give 0.0285.
    const away = ((d + size) / 400) * 0.95 * 2;
    body.push(
      pup.geo
        .rotateZ(-0.25)
        .rotateY(-a)
        .translate(away * Math.cos(a), level - 0.2 * pup.H, away * Math.sin(a)),
    );
  }
  if (P.flower > 0) thin.push(flowerGeo(S, Math.max(0.008, 0.75 * main.R)).translate(0, top, 0));
  if (P.fruit) {
    const { t, ripe } = P.fruit;
    // The pod is at its shortest up to t = 0.75 and fully long from 2.5 on.
    const pod = new CapsuleGeometry(0.0035, 0.012 * clamp(t / 2.5, 0.3, 1), 4, 10);
    body.push(plain(pod.translate(0.15 * main.R, top + 0.006, 0), ripe ? '#e0457b' : '#b5c48e'));
  }
  const meshes = [solid(join(body), MATERIAL.body)];
  // `join` cannot merge an empty list, and most builds may have neither leaves nor a flower.
  if (thin.length) meshes.push(solid(join(thin), MATERIAL.thin));
  return meshes;
}

/** Up the stem of a Pereskiopsis. */
function leaves(): BufferGeometry[] {
  // Each leaf is 2.4 radians further round and 8 mm higher than the last, from 10 to 58 mm on a
  // stem of 70.
  return Array.from({ length: 7 }, (_, k) => {
    const a = 2.4 * k;
    return plain(leaf(0.012, 0.022), '#5f9c3f')
      .rotateX(0.9)
      .rotateY(Math.PI / 2 - a)
      .translate(0.003 * Math.cos(a), 0.01 + 0.008 * k, 0.003 * Math.sin(a));
  });
}

/** Pointed and folded along its middle; it grows upwards from the origin. */
function leaf(width: number, length: number) {
  // Shares of the full width from foot to tip; the zeros at both ends make the points.
  const rows = [0, 0.55, 0.95, 1, 0.7, 0];
  const positions: number[] = [];
  const index: number[] = [];
  rows.forEach((wide, i) => {
    const y = (length * i) / (rows.length - 1);
    const x = (wide * width) / 2;
    // Left edge, middle, right edge. The edges come forward by a quarter of their distance from
    // the middle, which makes the fold.
    positions.push(-x, y, 0.25 * x, 0, y, 0, x, y, 0.25 * x);
    if (i === 0) return;
    // Two quads, left and right of the middle, between the previous row and this one.
    for (const at of [3 * i - 3, 3 * i - 2]) index.push(at, at + 1, at + 3, at + 1, at + 4, at + 3);
  });
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions, 3));
  geometry.setIndex(index);
  geometry.computeVertexNormals();
  return geometry;
}

/**
 * Even, so that high and low tips also alternate where the circle closes.
 */
const PETALS = 14;
const PALE = new Color('#fff6f0');

/** Lies open on the crown. */
function flowerGeo({ look }: CactusSpecies, R: number): BufferGeometry {
  const positions: number[] = [];
  const index: number[] = [];
  for (let k = 0; k < PETALS; k++) {
    const a = (TAU * k) / PETALS;
    const tip = k % 2 ? 0.35 : 0.45;
    const point = (angle: number, r: number, y: number) =>
      positions.push(R * r * Math.cos(angle), R * y, R * r * Math.sin(angle));
    // Taken before the four corners are added: base, two sides, tip. The colouring below counts on
    // exactly four per petal.
    const at = positions.length / 3;
    point(a, 0.15, 0.05);
    point(a - 0.2, 0.65, 0.24);
    point(a + 0.2, 0.65, 0.24);
    point(a, 1, tip);
    index.push(at, at + 1, at + 2, at + 1, at + 3, at + 2);
  }
  const petals = new BufferGeometry();
  petals.setAttribute('position', new Float32BufferAttribute(positions, 3));
  petals.setIndex(index);
  petals.computeVertexNormals();
  const color = new Color(look.flower ?? '#ffffff');
  // Every fourth corner is the base of a petal; it is half pale, and the colour deepens towards
  // the sides.
  paint(petals, (i, out) => out.copy(color).lerp(PALE, i % 4 === 0 ? 0.5 : 0));
  const middle = plain(
    ball()
      .clone()
      .scale(0.16 * R, 0.14 * R, 0.16 * R)
      .translate(0, 0.1 * R, 0),
    '#e9cf62',
  );
  return join([petals, middle]);
}
