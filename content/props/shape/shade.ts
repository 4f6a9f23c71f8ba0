import { add, blend, centre, cross, key, scale, unit, type Vec3 } from '../../kit/vector';
import type { Model } from '../model';
import { type Corner, type Mesh, tinted } from './mesh';
import { meet, type Triangle, tree } from './tree';
import { triangles } from './triangles';

/** How dark a wholly covered corner gets, 0 to 1. */
const DARKEST = 0.75;
const RAYS = 96;
const GOLDEN = Math.PI * (3 - Math.sqrt(5));
/** Directions around +z, dense where light counts most. */
const DOME = Array.from({ length: RAYS }, (_, i): Vec3 => {
  const share = (i + 0.5) / RAYS;
  const radius = Math.sqrt(share);
  return [radius * Math.cos(i * GOLDEN), radius * Math.sin(i * GOLDEN), Math.sqrt(1 - share)];
});
/** Places around a corner, on different faces, that are looked at. */
const PROBES = 3;

/** Darkens the corners that the sky reaches badly. Things farther away than `reach` cast no shade. */
export function shade({ mesh, palette }: Model, reach: number): Mesh {
  const solid = mesh
    .filter((face) => (palette[face.material].alpha ?? 1) === 1)
    .flatMap(triangles)
    .map((corners): Triangle => [corners[0].at, corners[1].at, corners[2].at]);
  const far = reach * 50;
  const scene = tree([
    ...solid,
    [
      [-far, 0, far],
      [far, 0, far],
      [0, 0, -far],
    ],
  ]);

  const cover = (from: Vec3, normal: Vec3) => {
    const side = unit(cross(Math.abs(normal[1]) < 0.9 ? [0, 1, 0] : [1, 0, 0], normal));
    const up = cross(normal, side);
    const start = add(from, scale(normal, reach * 1e-3));
    let total = 0;
    for (const [x, y, z] of DOME) {
      const ray = add(add(scale(side, x), scale(up, y)), scale(normal, z));
      total += 1 - meet(scene, start, ray, reach) / reach;
    }
    return total / RAYS;
  };

  const probes = new Map<string, Vec3[]>();
  const name = ({ at, normal }: Corner) => key(at) + key(normal);
  for (const corners of mesh.flatMap(triangles)) {
    const middle = centre(corners.map((corner) => corner.at));
    for (const corner of corners) {
      const known = probes.get(name(corner)) ?? [];
      if (known.length < PROBES) probes.set(name(corner), [...known, blend(corner.at, middle, 0.06)]);
    }
  }
  const lights = new Map<string, number>();
  const light = (corner: Corner) => {
    const points = probes.get(name(corner)) ?? [corner.at];
    const covered = points.reduce((sum, point) => sum + cover(point, corner.normal), 0) / points.length;
    return 1 - DARKEST * Math.min(1, 1.25 * covered);
  };
  return tinted(mesh, (corner) => {
    const share = lights.get(name(corner)) ?? light(corner);
    lights.set(name(corner), share);
    return [share, share, share];
  });
}
