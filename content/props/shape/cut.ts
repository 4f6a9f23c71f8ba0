import earcut, { flatten } from 'earcut';
import clipping from 'polygon-clipping';
import { centre, dot, type Vec2 } from '../../kit/vector';
import { locator } from './locator';
import { type Corner, type Face, facing, type Mesh } from './mesh';
import { area, bounds, onOutline, overlap } from './outline';
import type { View } from './view';

export interface Edge {
  from: Corner;
  to: Corner;
}

export interface Cut {
  panel: Mesh;
  rest: Mesh;
  /** The panel's edges along the outline, going around the panel. */
  seam: Edge[];
}

/** Part of a face, with its image in the view. */
interface Piece {
  flat: readonly Vec2[];
  corners: Corner[];
}

/** Faces that the view sees at a flatter angle than this (a cosine) stay whole. */
const GRAZING = 0.12;

/** Parts a mesh along an outline drawn in a view. */
export function cut(mesh: Mesh, view: View, outline: readonly Vec2[]): Cut {
  const result: Cut = { panel: [], rest: [], seam: [] };
  const drawn = ring(outline);
  const box = bounds(outline);
  for (const face of mesh) {
    const flat = face.corners.map((corner) => view.flat(corner.at));
    const middle = centre(face.corners.map((corner) => corner.at));
    const inside =
      dot(facing(face), view.from(middle)) > GRAZING && overlap(bounds(flat), box)
        ? clipping.intersection([ring(flat)], [drawn])
        : [];
    const outside = inside.length ? clipping.difference([ring(flat)], [drawn]) : [];
    const whole: Piece[] = [{ flat, corners: face.corners }];
    const within = outside.length ? pieces(face, flat, inside) : inside.length ? whole : [];
    result.panel.push(...solid(face, within));
    result.rest.push(...solid(face, inside.length ? pieces(face, flat, outside) : whole));
    result.seam.push(...within.flatMap((piece) => edges(piece, outline)));
  }
  return result;
}

const ring = (points: readonly Vec2[]) => points.map(([x, y]): [number, number] => [x, y]);

const solid = (face: Face, parts: Piece[]): Mesh =>
  parts
    .map(({ corners }) => ({
      ...face,
      corners: corners.filter((corner, i) => corner.at !== corners[(i + 1) % corners.length].at),
    }))
    .filter(({ corners }) => corners.length > 2);

const edges = ({ flat, corners }: Piece, outline: readonly Vec2[]): Edge[] =>
  corners
    .map((from, i) => ({ from, to: corners[(i + 1) % corners.length] }))
    .filter(
      ({ from, to }, i) => from.at !== to.at && onOutline(outline, flat[i], flat[(i + 1) % flat.length]),
    );

function pieces(face: Face, cell: readonly Vec2[], shapes: Vec2[][][]): Piece[] {
  const place = locator(face, cell);
  const backwards = area(cell) < 0;
  return shapes
    .flatMap(([outer, ...holes]) => (holes.length ? triangles([outer, ...holes]) : [outer.slice(0, -1)]))
    .map((piece) => (area(piece) < 0 === backwards ? piece : piece.toReversed()))
    .map((flat) => ({ flat, corners: flat.map(place) }));
}

function triangles(rings: Vec2[][]): Vec2[][] {
  const { vertices, holes } = flatten(rings.map((loop) => loop.slice(0, -1)));
  const order = earcut(vertices, holes);
  const point = (i: number): Vec2 => [vertices[i * 2], vertices[i * 2 + 1]];
  return Array.from({ length: order.length / 3 }, (_, i) => order.slice(i * 3, i * 3 + 3).map(point));
}
