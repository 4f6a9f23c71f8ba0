// The tram: two sections with a nose at each end, so that it runs either way. A section lies along z with its middle on
// the origin; the second has its nose at +z, the first is the same turned round.
import { BoxGeometry, type BufferGeometry, CylinderGeometry, ExtrudeGeometry, Group, Shape } from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { tube } from '../room/models/shapes';
import { type Finish, finished, Solid } from '../room/solid';
import type { Site } from './site';
import { SECTION } from './traffic/bodies';
import { type Pane, tramLights } from './tram/lights';
import { newTram } from './tram/motion';

const BODY: Finish = { color: '#e8e7e2', roughness: 0.38, metalness: 0.1 };
const DARK: Finish = { color: '#26282a', roughness: 0.7 };
const BUMPER: Finish = { color: '#484c50', roughness: 0.7 };
const GLASS: Finish = { color: '#1a2228', roughness: 0.06, metalness: 0.55 };
const ROOF: Finish = { color: '#b9bcbd', roughness: 0.6 };
const STEEL: Finish = { color: '#6c7072', roughness: 0.45, metalness: 0.8 };
const DOOR: Finish = { color: '#d9d8d2', roughness: 0.45 };
const NAVY: Finish = { color: '#1e3350', roughness: 0.4, metalness: 0.1 };

/** How far a stripe stands out from the body: less would flicker from afar. */
const PROUD = 0.01;
const { side: SIDE, end: HALF } = SECTION;
/** Where the nose begins. */
const NECK = 5;
/** Radius of the nose's edges. */
const ROUND = 0.24;
const DOORS = [-3.4, 2.6];
/** The windscreen's slope, and the middle of its pane. */
const LEAN = Math.atan2(0.5, 1.45);
const SCREEN = { z: HALF - 0.368, y: 2.12 };

export function createTram(site: Site) {
  const { body, inside } = section();
  const skin = finished();
  skin.userData.drives = true;
  const cars = [pantograph, bellows].map((own, i) => {
    const solid = new Solid();
    own(solid);
    const mesh = solid.mesh(skin);
    mesh.geometry = mergeGeometries([body, mesh.geometry]);
    const model = new Group();
    model.add(mesh, i ? inside : inside.clone());
    // The car itself is turned along the track.
    model.rotation.y = i ? 0 : Math.PI;
    return new Group().add(model);
  });
  const g = new Group();
  g.add(...cars);
  g.visible = false;
  site.world.add(g);
  site.kiez.tram = newTram(g, cars);
}

/** What both sections have: the solid parts, and what shines. */
function section() {
  const solid = new Solid();
  hull(solid);
  const panes: Pane[] = [];
  for (const side of [-1, 1]) wall(solid, side, panes);
  front(solid);
  solid.box(2.22, 0.26, 12.3, DARK, 0, 0.23, 0);
  for (const z of [-3.9, 3.9]) {
    for (const x of [-0.86, 0.86]) {
      solid.add(new CylinderGeometry(0.33, 0.33, 0.12, 24), STEEL, x, 0.33, z, 0, 0, Math.PI / 2);
    }
  }
  solid.box(1.5, 0.32, 2.4, ROOF, 0, 3.41, -2.5);
  solid.box(1.3, 0.22, 1.6, ROOF, 0, 3.36, 1.6);
  return { body: solid.mesh().geometry, inside: tramLights(panes, { ...SCREEN, lean: LEAN, front: HALF }) };
}

/** Folded, and round: they fill the gap also where the sections stand at an angle. */
function bellows(solid: Solid) {
  const shape: BufferGeometry = new CylinderGeometry(1.06, 1.06, 2.7, 56, 1, true).toNonIndexed();
  const { position } = shape.attributes;
  for (let i = 0; i < position.count; i++) {
    const fold = Math.round((Math.atan2(position.getX(i), position.getZ(i)) / Math.PI) * 28);
    const r = fold % 2 ? 0.94 : 1;
    position.setXYZ(i, r * position.getX(i), position.getY(i), r * position.getZ(i));
  }
  shape.computeVertexNormals();
  solid.add(shape, DARK, 0, 1.71, -HALF - 0.2);
}

/** The body with its rounded roof edges, and the nose before it. */
function hull(solid: Solid) {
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

  const parts: [BufferGeometry, Finish][] = [
    [body, BODY],
    [nose, BODY],
    // The stripe of the sides goes on round the nose, over a dark apron and under a bumper.
    [belt(0.37, 0.42, PROUD), NAVY],
    [belt(0.1, 0.28, PROUD - 0.001, 4.7), DARK],
    [belt(0.38, 0.24, 0.05, 5.85), BUMPER],
  ];
  for (const [shape, finish] of parts) solid.add(toCreasedNormals(shape, 0.6), finish);
}

/** A band round the nose, `out` before its skin, from z `from` forwards. */
function belt(y: number, height: number, out: number, from = NECK - 0.02): BufferGeometry {
  const r = ROUND + out;
  const [x, z] = [SIDE + out - r, HALF + 0.02 + out - r];
  // From above: the shape's y runs forwards.
  const outline = new Shape();
  outline.moveTo(-x - r, from);
  outline.lineTo(x + r, from);
  outline.absarc(x, z, r, 0, Math.PI / 2, false);
  outline.absarc(-x, z, r, Math.PI / 2, Math.PI, false);
  const band = new ExtrudeGeometry(outline, { depth: height, bevelEnabled: false, curveSegments: 6 });
  return band.rotateX(Math.PI / 2).translate(0, y + height, 0);
}

/** Stripes, doors and windows of one side; what lies on the wall stands out by a little each. */
function wall(solid: Solid, side: number, panes: Pane[]) {
  const on = (w: number, h: number, y: number, z: number, out: number, finish: Finish) =>
    solid.add(new BoxGeometry(0.04, h, w), finish, side * (SIDE + out - 0.02), y, z);
  const glaze = (w: number, h: number, y: number, z: number, out: number) => {
    on(w, h, y, z, out, GLASS);
    panes.push({ w, h, x: side * (SIDE + out), y, z });
  };
  on(HALF + NECK, 0.44, 0.57, (NECK - HALF) / 2, PROUD, NAVY);
  on(HALF + 6, 0.06, 1.12, (6 - HALF) / 2, PROUD, NAVY);
  for (const z of DOORS) {
    on(1.38, 2.3, 1.5, z, 2 * PROUD, DARK);
    for (const leaf of [-0.325, 0.325]) {
      on(0.61, 2.18, 1.48, z + leaf, 3 * PROUD, DOOR);
      glaze(0.43, 1.25, 1.85, z + leaf, 4 * PROUD);
    }
  }
  const clear = 0.69 + 0.12;
  const ends = [0.2 - HALF, ...DOORS.flatMap((z) => [z - clear, z + clear]), NECK - 0.2];
  for (let i = 0; i < ends.length; i += 2) {
    const length = ends[i + 1] - ends[i];
    if (length < 0.4) continue;
    const n = Math.max(1, Math.round(length / 1.45));
    const pane = (length - 0.16 * (n - 1)) / n;
    for (let k = 0; k < n; k++) glaze(pane, 1.3, 1.9, ends[i] + pane / 2 + k * (pane + 0.16), PROUD);
  }
}

function front(solid: Solid) {
  solid.box(2, 1.5, 0.06, GLASS, 0, SCREEN.y, SCREEN.z, -LEAN);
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
