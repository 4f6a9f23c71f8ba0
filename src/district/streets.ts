// The ground of the city: roads with their gutters and paint, pavements behind kerb stones, and the dark earth under
// the blocks. All of it stands still.
import { type MeshStandardMaterial, ShapeUtils, Vector2 } from 'three';
import { texSet } from '../room/tex';
import { CURB, inR } from './frame';
import type { Kit } from './kit';
import { LX, METRO, ROADS, TRAM_CORNER, WALKS } from './layout';
import type { Site } from './site';
import { createArea, type Point } from './streets/area';
import { Faces, type Profile, tracks } from './streets/faces';
import { type Edges, edgesOf, KERB } from './streets/kerbs';
import { markings, wornPaint } from './streets/marks';
import { layBed, rails } from './tram/track';
import type { Rect } from './types';

const ROAD_RECTS = ROADS.map(({ x0, x1, z0, z1 }): Rect => [x0, x1, z0, z1]);

/** The strip under the glazing of the shop's front, and the stairs down to the metro. */
const SHOPFRONT: Rect = [-6.3, 6.3, 8, 8.03];
/** Its deck is steel. */
const FOOTBRIDGE = WALKS.find((r) => inR(r, 43, -22));

/** Between its quays, north of the main street: there the tram's corner reaches out over the water. */
const CANAL: Rect = [LX.KX0, LX.KX1, 20, 62];

/** Under the blocks, on both sides of the canal; open over the metro's stairs. */
const EARTH: Rect[] = [
  [-120, 40, -65, 75],
  [50, 110, -65, 75],
];
const STAIRS: Rect = [METRO[0], 11.65, 18.3, 19.9];

/** Metres that a texture covers: slabs, asphalt, setts and kerb stones. */
const SLABS = [3.8, 2.85] as const;
const ASPHALT = [3, 6] as const;
const SETTS = [2, 2] as const;
const STONE = [2.4, 2.4] as const;

const GUTTER = 0.32;
/** Worn round edge towards the road. */
const KERB_SHAPE: Profile = [
  [-KERB, CURB],
  [-0.022, CURB],
  [-0.006, CURB - 0.008],
  [0, CURB - 0.026],
  [0, -0.01],
];

export function createStreets(site: Site, kit: Kit) {
  const { MAT } = kit;
  const walks = createArea(
    WALKS.filter((r) => r !== FOOTBRIDGE),
    [METRO, SHOPFRONT],
    ROAD_RECTS,
  );
  const isRoad = (x: number, z: number) => ROAD_RECTS.some((r) => inR(r, x, z));
  const radius = (x: number, z: number) => (x === TRAM_CORNER.x && z === TRAM_CORNER.z ? TRAM_CORNER.r : 0.7);
  const edges = walks.outline(isRoad).map((loop) => edgesOf(loop, radius));

  const slabs = new Faces(SLABS);
  for (const polygon of polygons(edges)) slabs.flat(polygon, CURB);
  const stones = new Faces(STONE);
  const gutters = new Faces(SETTS, tracks);
  for (const { kerbs, plain } of edges) {
    for (const way of kerbs) {
      stones.along(way, KERB_SHAPE);
      gutters.along(way, [[0, 0.003], [GUTTER, 0.003]]); // biome-ignore format: a pair of points
    }
    for (const way of plain) slabs.along(way, [[0, CURB], [0, -0.01]]); // biome-ignore format: a pair of points
  }

  layBed(gutters);

  const roads = new Faces(ASPHALT);
  const bare = edges.flatMap((e) => e.bare);
  for (const [x0, x1, z0, z1] of createArea([...ROAD_RECTS, ...bare], [CANAL]).cells())
    roads.grid(x0, x1, z0, z1, 0, 2);

  const earth = new Faces([1, 1], () => 1);
  for (const [x0, x1, z0, z1] of createArea(EARTH, [STAIRS]).cells()) earth.rect(x0, x1, z0, z1, -0.01);

  const paint = kit.mat({ color: '#e4dfd2', roughness: 0.8, map: wornPaint(), transparent: true });
  paint.depthWrite = false;
  // Slush lies on it as on the asphalt below.
  paint.userData.road = true;
  site.world.add(
    slabs.mesh(shaded(MAT.pavement)),
    stones.mesh(shaded(MAT.concrete, { color: '#cfcabf' })),
    gutters.mesh(lifted(setts(kit), 1)),
    rails(kit),
    roads.mesh(shaded(MAT.asphalt)),
    earth.mesh(lifted(kit.mat({ color: '#3c3a35' }), -2)),
    markings(lifted(paint, 2)),
  );
}

/** Granite setts, or asphalt where their picture is missing. */
function setts({ MAT, mat }: Kit): MeshStandardMaterial {
  const set = texSet('bruk', [1, 1]);
  const m = set ? mat({ ...set, color: '#8d8a86', roughness: 0.9 }) : MAT.asphalt.clone();
  m.vertexColors = true;
  m.userData.road = true;
  return m;
}

/** A copy that takes the corners' shades into account. */
function shaded(base: MeshStandardMaterial, more: { color?: string } = {}) {
  const m = base.clone();
  m.vertexColors = true;
  if (more.color) m.color.set(more.color);
  return m;
}

/** Surfaces a few millimetres apart would flicker from afar: one of them is drawn as if it were nearer. */
function lifted<M extends MeshStandardMaterial>(m: M, by: number): M {
  m.polygonOffset = true;
  m.polygonOffsetFactor = m.polygonOffsetUnits = -by;
  return m;
}

/** The paved areas, holes taken out, in pieces small enough to be stained. */
function polygons(edges: readonly Edges[]): Point[][] {
  const loops = edges.map(({ paved }) => paved.map(([x, z]) => new Vector2(x, z)));
  const outer = loops.filter((loop) => ShapeUtils.area(loop) > 0);
  const holes = loops.filter((loop) => ShapeUtils.area(loop) < 0);
  return outer.flatMap((contour) => {
    const inside = holes.filter(([p]) => contains(contour, p));
    const points = [contour, ...inside].flat();
    return ShapeUtils.triangulateShape(contour, inside).flatMap((corners) =>
      pieces(corners.map((i): Point => [points[i].x, points[i].y])),
    );
  });
}

function contains(loop: Vector2[], p: Vector2) {
  let inside = false;
  for (let i = 0, j = loop.length - 1; i < loop.length; j = i++) {
    const [a, b] = [loop[i], loop[j]];
    if (a.y > p.y !== b.y > p.y && p.x < a.x + ((p.y - a.y) * (b.x - a.x)) / (b.y - a.y)) inside = !inside;
  }
  return inside;
}

const PIECE = 2.5;

/** Cuts a convex polygon along a net that is the same everywhere, so that neighbours keep sharing corners. */
function pieces(polygon: Point[], axis: 0 | 1 = 0): Point[][] {
  const out: Point[][] = [];
  const values = polygon.map((p) => p[axis]);
  let rest = polygon;
  for (let k = Math.floor(Math.min(...values) / PIECE) + 1; k * PIECE < Math.max(...values); k++) {
    const [below, above] = cut(rest, axis, k * PIECE);
    if (below.length > 2) out.push(below);
    rest = above;
  }
  if (rest.length > 2) out.push(rest);
  return axis ? out : out.flatMap((p) => pieces(p, 1));
}

function cut(polygon: Point[], axis: 0 | 1, at: number): [below: Point[], above: Point[]] {
  const below: Point[] = [];
  const above: Point[] = [];
  for (const [i, p] of polygon.entries()) {
    const q = polygon[(i + 1) % polygon.length];
    const [a, b] = [p[axis] - at, q[axis] - at];
    if (a <= 0) below.push(p);
    if (a >= 0) above.push(p);
    if (a * b < 0) {
      const t = a / (a - b);
      const middle: Point = [p[0] + t * (q[0] - p[0]), p[1] + t * (q[1] - p[1])];
      below.push(middle);
      above.push(middle);
    }
  }
  return [below, above];
}
