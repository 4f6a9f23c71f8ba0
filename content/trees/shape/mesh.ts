import type { Vec2, Vec3 } from '../../kit/vector';

export interface Vertex {
  at: Vec3;
  normal: Vec3;
  uv: Vec2;
  /** Multiplies the colour of its picture. */
  tint: Vec3;
}

export interface Mesh {
  vertices: Vertex[];
  triangles: (readonly [number, number, number])[];
}

export function join(meshes: readonly Mesh[]): Mesh {
  const joined: Mesh = { vertices: [], triangles: [] };
  for (const { vertices, triangles } of meshes) {
    const first = joined.vertices.length;
    joined.vertices.push(...vertices);
    joined.triangles.push(...triangles.map(([a, b, c]) => [a + first, b + first, c + first] as const));
  }
  return joined;
}
