import { add, dot, key, radians, unit, type Vec3 } from '../../kit/vector';
import { areaVector, type Mesh } from './mesh';

/**
 * Rounds the shading over every edge that bends less than the given angle. Large faces weigh most,
 * so that they stay flat and their narrow bevels carry the whole bend.
 */
export function smooth(mesh: Mesh, degrees = 50): Mesh {
  const limit = Math.cos(radians(degrees));
  const areas = mesh.map((face) => areaVector(face.corners.map((corner) => corner.at)));
  const facings = areas.map(unit);
  const meeting = new Map<string, number[]>();
  mesh.forEach((face, i) => {
    for (const { at } of face.corners) {
      const faces = meeting.get(key(at));
      if (faces) faces.push(i);
      else meeting.set(key(at), [i]);
    }
  });
  return mesh.map((face, i) => ({
    ...face,
    corners: face.corners.map((corner) => {
      const near = (meeting.get(key(corner.at)) ?? []).filter((j) => dot(facings[i], facings[j]) >= limit);
      return { ...corner, normal: unit(near.reduce<Vec3>((sum, j) => add(sum, areas[j]), [0, 0, 0])) };
    }),
  }));
}
