// Triangles with everything that the arm model stores for their corners.
import type { Corner, Net, TexturePlace } from './net';
import { distance, type Vec } from './vec';

export type Influence = [bone: number, weight: number];
type Triangle = [number, number, number];

/** One mesh of the right arm, in its hand's frame and in millimetres. */
export interface Mesh {
  points: Vec[];
  normals: Vec[];
  uvs: TexturePlace[];
  /** at most four for each point */
  influences: Influence[][];
  triangles: Triangle[];
}

const empty = (): Mesh => ({ points: [], normals: [], uvs: [], influences: [], triangles: [] });

/** Splits a net's faces; a point becomes one vertex for each texture place that it has. */
export function triangulate(net: Net, normals: Vec[], influences: Influence[][]): Mesh {
  const mesh = empty();
  const known = new Map<string, number>();

  function vertex({ point, uv }: Corner) {
    const key = `${point} ${uv.map((v) => v.toFixed(5))}`;
    let index = known.get(key);
    if (index === undefined) {
      index = mesh.points.push(net.points[point]) - 1;
      mesh.normals.push(normals[point]);
      mesh.influences.push(influences[point]);
      mesh.uvs.push(uv);
      known.set(key, index);
    }
    return index;
  }

  const apart = (a: number, b: number) => distance(mesh.points[a], mesh.points[b]);
  for (const face of net.faces) {
    const [a, b, c, d] = face.map(vertex);
    if (d === undefined) mesh.triangles.push([a, b, c]);
    else if (apart(a, c) < apart(b, d)) mesh.triangles.push([a, b, c], [a, c, d]);
    else mesh.triangles.push([b, c, d], [b, d, a]);
  }
  return mesh;
}

export function merge(meshes: Mesh[]): Mesh {
  const all = empty();
  for (const mesh of meshes) {
    const start = all.points.length;
    all.points.push(...mesh.points);
    all.normals.push(...mesh.normals);
    all.uvs.push(...mesh.uvs);
    all.influences.push(...mesh.influences);
    all.triangles.push(...mesh.triangles.map(([a, b, c]): Triangle => [a + start, b + start, c + start]));
  }
  return all;
}
