// The tram: two sections with a nose at each end, so that it runs either way. A section lies along z with its middle on
// the origin; the second has its nose at +z, the first is the same turned round.
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Shape,
} from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { tube } from '../room/models/shapes';
import { type Finish, Solid } from '../room/solid';
import type { Site } from './site';
import { tex } from './surfaces';

const BODY: Finish = { color: '#e8e7e2', roughness: 0.38, metalness: 0.1 };
const DARK: Finish = { color: '#26282a', roughness: 0.7 };
const BUMPER: Finish = { color: '#484c50', roughness: 0.7 };
const GLASS: Finish = { color: '#1a2228', roughness: 0.06, metalness: 0.55 };
const ROOF: Finish = { color: '#b9bcbd', roughness: 0.6 };
const STEEL: Finish = { color: '#6c7072', roughness: 0.45, metalness: 0.8 };
const DOOR: Finish = { color: '#d9d8d2', roughness: 0.45 };
const NAVY: Finish = { color: '#1e3350', roughness: 0.4, metalness: 0.1 };

const HALF = 6.3;
/** Where the nose begins. */
const NECK = 5;
const SIDE = 1.15;
/** Radius of the nose's edges. */
const ROUND = 0.24;
const DOORS = [-3.4, 2.6];
/** The windscreen's slope, and a point on it: so far behind the front at that height. */
const LEAN = Math.atan2(0.5, 1.45);
const SCREEN = { back: 0.368, y: 2.12 };

export function createTram(site: Site) {
  const shell = hull();
  const cars = [section(shell, true), section(shell, false)];
  const g = new Group();
  g.add(...cars);
  g.visible = false;
  site.world.add(g);
  site.kiez.tram = {
    g,
    cars,
    s: -20,
    v: 0,
    st: 'away',
    t: 5,
    dir: 1,
    stopI: 0,
    boarding: false,
    at: -1,
    x: 999,
  };
}

/** A shape with its finish, already in its place. */
type Part = [shape: BufferGeometry, finish: Finish];

function section(shell: readonly Part[], first: boolean): Group {
  const solid = new Solid();
  for (const [shape, finish] of shell) solid.add(shape, finish);
  for (const side of [-1, 1]) wall(solid, side);
  front(solid);
  solid.box(2.22, 0.26, 12.3, DARK, 0, 0.23, 0);
  for (const z of [-3.9, 3.9]) {
    for (const x of [-0.86, 0.86]) {
      solid.add(new CylinderGeometry(0.33, 0.33, 0.12, 24), STEEL, x, 0.33, z, 0, 0, Math.PI / 2);
    }
  }
  solid.box(1.5, 0.32, 2.4, ROOF, 0, 3.41, -2.5);
  solid.box(1.3, 0.22, 1.6, ROOF, 0, 3.36, 1.6);
  if (first) pantograph(solid);
  else {
    // The bellows are round: they fill the gap also where the sections stand at an angle.
    solid.add(new CylinderGeometry(1.05, 1.05, 2.7, 32), DARK, 0, 1.71, -HALF - 0.2);
  }

  const car = new Group();
  const model = new Group();
  model.add(solid.mesh(), lights());
  // The group itself is turned along the track.
  if (first) model.rotation.y = Math.PI;
  car.add(model);
  return car;
}

/** The body with its rounded roof edges, and the nose before it. */
function hull(): Part[] {
  const [low, high, r] = [0.36, 3.25, 0.32];
  const profile = new Shape();
  profile.moveTo(-SIDE, low);
  profile.lineTo(SIDE, low);
  profile.lineTo(SIDE, high - r);
  profile.absarc(SIDE - r, high - r, r, 0, Math.PI / 2, false);
  profile.lineTo(-SIDE + r, high);
  profile.absarc(-SIDE + r, high - r, r, Math.PI / 2, Math.PI, false);
  const body = new ExtrudeGeometry(profile, { depth: HALF + NECK, bevelEnabled: false, curveSegments: 6 });
  body.translate(0, 0, -HALF);

  // From the side: x runs backwards from the front. The nose is rounded all round, which ends within the body and
  // below its edge.
  const side = new Shape();
  side.moveTo(0, low - 0.2);
  side.lineTo(0, low);
  side.lineTo(-0.02, 0.95);
  side.quadraticCurveTo(0.02, 1.2, 0.12, 1.4);
  side.lineTo(0.62, 2.85);
  side.quadraticCurveTo(0.75, 3.22, 1.05, high);
  side.lineTo(1.3 + ROUND, high);
  side.lineTo(1.3 + ROUND, low - 0.2);
  const nose = new ExtrudeGeometry(side, {
    depth: 2 * (SIDE - ROUND),
    bevelThickness: ROUND,
    bevelSize: ROUND,
    bevelOffset: -ROUND,
    bevelSegments: 6,
    curveSegments: 8,
  });
  nose
    .translate(0, 0, ROUND - SIDE)
    .rotateY(Math.PI / 2)
    .translate(0, 0, HALF);

  const parts: Part[] = [
    [body, BODY],
    [nose, BODY],
    // The stripe of the sides goes on round the nose, over a dark apron and under a bumper.
    [belt(0.37, 0.42, 0.004), NAVY],
    [belt(0.1, 0.28, 0.003), DARK],
    [belt(0.38, 0.24, 0.05, 5.85), BUMPER],
  ];
  return parts.map(([shape, finish]) => [toCreasedNormals(shape, 0.6), finish]);
}

/** A band round the nose, `out` before its skin, from z `from` forwards. */
function belt(y: number, height: number, out: number, from = NECK): BufferGeometry {
  const r = ROUND + out;
  const [x, z] = [SIDE + out - r, HALF + 0.02 + out - r];
  // From above: the shape's y runs forwards.
  const outline = new Shape();
  outline.moveTo(x + r, from);
  outline.absarc(x, z, r, 0, Math.PI / 2, false);
  outline.absarc(-x, z, r, Math.PI / 2, Math.PI, false);
  outline.lineTo(-x - r, from);
  const band = new ExtrudeGeometry(outline, { depth: height, bevelEnabled: false, curveSegments: 6 });
  return band.rotateX(Math.PI / 2).translate(0, y + height, 0);
}

/** Stripes, doors and windows of one side; what lies on the wall stands out by a little each. */
function wall(solid: Solid, side: number) {
  const on = (w: number, h: number, y: number, z: number, out: number, finish: Finish) =>
    solid.add(new BoxGeometry(0.04, h, w), finish, side * (SIDE + out - 0.02), y, z);
  on(HALF + NECK, 0.44, 0.57, (NECK - HALF) / 2, 0.004, NAVY);
  on(HALF + 6, 0.06, 1.12, (6 - HALF) / 2, 0.004, NAVY);
  for (const z of DOORS) {
    on(1.38, 2.3, 1.5, z, 0.01, DARK);
    for (const leaf of [-0.325, 0.325]) {
      on(0.61, 2.18, 1.48, z + leaf, 0.018, DOOR);
      on(0.43, 1.25, 1.85, z + leaf, 0.024, GLASS);
    }
  }
  const clear = 0.69 + 0.12;
  const ends = [0.2 - HALF, ...DOORS.flatMap((z) => [z - clear, z + clear]), NECK - 0.2];
  for (let i = 0; i < ends.length; i += 2) {
    const length = ends[i + 1] - ends[i];
    if (length < 0.4) continue;
    const n = Math.max(1, Math.round(length / 1.45));
    const pane = (length - 0.16 * (n - 1)) / n;
    for (let k = 0; k < n; k++) on(pane, 1.3, 1.9, ends[i] + pane / 2 + k * (pane + 0.16), 0.008, GLASS);
  }
}

function front(solid: Solid) {
  solid.box(2, 1.5, 0.06, GLASS, 0, SCREEN.y, HALF - SCREEN.back, -LEAN);
  for (const x of [-0.78, 0.78]) solid.box(0.52, 0.18, 0.1, DARK, x, 0.86, HALF);
}

/** Hinged rods that press a bar against the wire. In the first section's own frame it stands at z 1.2. */
function pantograph(solid: Solid) {
  const z = (own: number) => -own;
  solid.box(1, 0.12, 1.3, STEEL, 0, 3.33, z(1.2));
  for (const x of [-0.3, 0.3]) {
    const rod = tube([[x, 3.45, z(1.7)], [x, 4, z(0.75)], [x * 0.6, 4.5, z(1.35)]], 0.03, 12, 6); // biome-ignore format: points
    solid.add(rod, STEEL);
  }
  solid.box(1.7, 0.05, 0.12, STEEL, 0, 4.52, z(1.35));
}

/** Where each light lies in the one picture of them all: left, bottom, right and top, 0 to 1. */
const PRINT = {
  display: [0, 0.5, 1, 1],
  white: [0.05, 0.05, 0.4, 0.25],
  red: [0.6, 0.05, 0.95, 0.25],
} as const;

/** What shines by itself: the display, head lamps and tail lamps. */
function lights(): Mesh {
  const at = (
    w: number,
    h: number,
    x: number,
    y: number,
    z: number,
    lean: number,
    print: readonly number[],
  ) => {
    const plane: BufferGeometry = new PlaneGeometry(w, h);
    const { uv } = plane.attributes;
    for (let i = 0; i < uv.count; i++) {
      uv.setXY(
        i,
        print[0] + uv.getX(i) * (print[2] - print[0]),
        print[1] + uv.getY(i) * (print[3] - print[1]),
      );
    }
    return plane.rotateX(-lean).translate(x, y, z);
  };
  const up = 2.62 - SCREEN.y;
  const parts = [
    at(1.4, 0.2, 0, 2.62, HALF - SCREEN.back - up * Math.tan(LEAN) + 0.036, LEAN, PRINT.display),
  ];
  for (const side of [-1, 1]) {
    parts.push(at(0.3, 0.1, side * 0.72, 0.86, HALF + 0.052, 0, PRINT.white));
    parts.push(at(0.12, 0.08, side * 0.95, 0.86, HALF + 0.052, 0, PRINT.red));
  }
  return new Mesh(mergeGeometries(parts), material());
}

let shining: MeshBasicMaterial | undefined;
function material() {
  shining ??= new MeshBasicMaterial({
    map: tex(512, 128, (g, w, h) => {
      g.fillStyle = '#0c0c0c';
      g.fillRect(0, 0, w, h);
      g.fillStyle = '#ffb21e';
      g.textBaseline = 'middle';
      g.font = 'bold 44px monospace';
      g.fillText('10', 14, 32);
      g.font = '34px monospace';
      g.fillText('Tunel Zachodni', 92, 32);
      g.fillStyle = '#fff6dc';
      g.fillRect(0, 88, w / 2, 40);
      g.fillStyle = '#7a1410';
      g.fillRect(w / 2, 88, w / 2, 40);
    }),
  });
  return shining;
}
