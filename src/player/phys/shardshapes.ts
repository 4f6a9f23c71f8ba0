// The shapes of what flies about when glass breaks, all of about 1 m: each piece brings its own size.
import {
  BufferAttribute,
  BufferGeometry,
  CircleGeometry,
  DoubleSide,
  IcosahedronGeometry,
  Vector3,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { mulberry } from '../../core/rng';
import { glass, plastic } from '../../room/furniture/workshop';
import { BUD, print } from '../goods/jar-print';

/** Its facets glint, its broken edges are bright. */
export function shardGlass() {
  const m = glass('#ffffff', 0.5);
  // Multiplies the glass colour by the `color` attribute that `shardShape` writes; without this
  // flag its brighter rim would have no effect.
  m.vertexColors = true;
  m.flatShading = true;
  m.side = DoubleSide;
  return m;
}

export const dropWater = () => plastic('#e8f4f8', 0.7);
/** Wet ground is darker, and shines. */
export const puddleWater = () => plastic('#141a1c', 0.34);

/** A bent splinter with five uneven corners. */
export function shardShape(): BufferGeometry {
  // Every odd corner is turned a quarter step further, so the angles are 0, 90, 144, 234 and 288
  // degrees and the sides differ in length.
  const corners = [0.95, 0.6, 1, 0.5, 0.8].map((r, k) => {
    const angle = (2 * Math.PI * (k + 0.25 * (k % 2))) / 5;
    return [r * Math.cos(angle), r * Math.sin(angle)] as const;
  });
  const thick = 0.07;
  // Both faces get the same bend along x, so the splinter stays 0.14 thick: the middle is raised
  // by 0.105, a corner at x = 0.95 sinks by about 0.21.
  const at = ([x, z]: readonly [number, number], side: number) => [x, side * thick + 0.35 * (0.3 - x * x), z];
  const middle = [0, 0] as const;
  const points: number[] = [];
  const light: number[] = [];
  // Each side of the outline gives four triangles: one above, one below and two for the broken
  // edge. Their corners run counterclockwise as seen from outside, so that the computed normals
  // point outwards.
  corners.forEach((a, k) => {
    const b = corners[(k + 1) % corners.length];
    points.push(...at(middle, 1), ...at(b, 1), ...at(a, 1));
    points.push(...at(middle, -1), ...at(a, -1), ...at(b, -1));
    points.push(...at(a, 1), ...at(b, 1), ...at(b, -1));
    points.push(...at(a, 1), ...at(b, -1), ...at(a, -1));
    // Six vertices with three channels make 18 numbers: 1.3 for the two faces, 4 for the edge. The
    // order must match that of the points above.
    light.push(...Array(18).fill(1.3), ...Array(18).fill(4));
  });
  const shape = new BufferGeometry();
  shape.setAttribute('position', new BufferAttribute(new Float32Array(points), 3));
  shape.setAttribute('color', new BufferAttribute(new Float32Array(light), 3));
  shape.computeVertexNormals();
  return shape;
}

/** A bud, painted like those in the jars. */
export function crumbShape(): BufferGeometry {
  const random = mulberry(31);
  // Vertices merge only if all their attributes agree, so uv and normal have to go first. Unmerged
  // copies of a corner would each get a random radius, and the surface would tear open.
  const shape = mergeVertices(new IcosahedronGeometry(1, 1).deleteAttribute('uv').deleteAttribute('normal'));
  const { position } = shape.attributes;
  const p = new Vector3();
  const uv: number[] = [];
  for (let i = 0; i < position.count; i++) {
    p.fromBufferAttribute(position, i);
    // Taken before the point is moved, while y still lies between -1 and 1, so v stays within 0 to
    // 1. The absolute angle mirrors the print and avoids a jump at the back.
    uv.push(Math.abs(Math.atan2(p.x, p.z)) / Math.PI, 0.5 + 0.5 * p.y);
    p.multiplyScalar(0.7 + 0.45 * random());
    position.setXYZ(i, p.x, p.y, p.z);
  }
  shape.setAttribute('uv', new BufferAttribute(new Float32Array(uv), 2));
  shape.computeVertexNormals();
  return print(shape, BUD);
}

export const dropShape = () => new IcosahedronGeometry(1, 1);

/** Lies flat; its edge runs in and out. */
export function puddleShape(): BufferGeometry {
  const shape = new CircleGeometry(1, 40);
  const { position } = shape.attributes;
  // Vertex 0 is the centre and stays. The last rim vertex lies on the first; whole multiples of
  // the angle give both the same radius, so the outline closes.
  for (let i = 1; i < position.count; i++) {
    const angle = (2 * Math.PI * (i - 1)) / 40;
    const r = 0.85 + 0.1 * Math.sin(3 * angle) + 0.07 * Math.sin(5 * angle + 1) + 0.04 * Math.sin(8 * angle);
    position.setXY(i, r * position.getX(i), r * position.getY(i));
  }
  return shape.rotateX(-Math.PI / 2);
}
