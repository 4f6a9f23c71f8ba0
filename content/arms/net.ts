// A surface of points and faces that is laid over a solid shape.
import { type Field, normalAt } from './field';
import { along, between, mean, type Vec } from './vec';

/** Millimetres of skin that the texture space spans; sets how fine the pores look. */
export const TEXTURE = 800;

export type TexturePlace = [u: number, v: number];

/** Texture places belong to the corners of faces, so that neighbouring patches need not agree on them. */
export interface Corner {
  point: number;
  uv: TexturePlace;
}

export class Net {
  points: Vec[] = [];
  faces: Corner[][] = [];

  add(p: Vec) {
    return this.points.push(p) - 1;
  }

  /**
   * Joins two rings of points, of which the high one may have twice as many. Texture places are
   * asked for by the step around (as the high ring counts) and 0 for the low ring, 1 for the high.
   */
  band(low: number[], high: number[], uv: (step: number, up: 0 | 1) => TexturePlace, closed = true) {
    const ratio = high.length / low.length;
    const below = (i: number): Corner => ({ point: low[i % low.length], uv: uv(i * ratio, 0) });
    const above = (i: number): Corner => ({ point: high[i % high.length], uv: uv(i, 1) });
    for (let i = 0; i < low.length - (closed ? 0 : 1); i++) {
      const [a, b] = [below(i), below(i + 1)];
      const [c, d, e] = [0, 1, 2].map((k) => above(i * ratio + k));
      if (ratio === 1) this.faces.push([a, b, d, c]);
      else this.faces.push([a, d, c], [a, b, d], [b, e, d]);
    }
  }

  /** For each point those that share an edge with it. */
  neighbours() {
    const around = this.points.map(() => new Set<number>());
    for (const face of this.faces)
      face.forEach(({ point }, i) => {
        const next = face[(i + 1) % face.length].point;
        around[point].add(next);
        around[next].add(point);
      });
    return around.map((set) => [...set]);
  }
}

/** The first place outside the shape on the way from an inner point. */
export function surfaceFrom(field: Field, inside: Vec, direction: Vec, limit = 60): Vec {
  let way = 0;
  for (let i = 0; i < 80 && way < limit; i++) {
    const d = field(along(inside, direction, way));
    way -= d * 0.8;
    if (Math.abs(d) < 0.005) break;
  }
  return along(inside, direction, way);
}

/** Spreads the chosen points evenly over the surface; all others stay. */
export function settle(net: Net, field: Field, free: number[], rounds: number) {
  const around = net.neighbours();
  const used = free.filter((i) => around[i].length);
  for (let round = 0; round < rounds; round++)
    for (const i of used) {
      const middle = mean(...around[i].map((o) => net.points[o]));
      net.points[i] = ontoSurface(field, between(net.points[i], middle, 0.6));
    }
}

function ontoSurface(field: Field, p: Vec): Vec {
  for (let i = 0; i < 3; i++) p = along(p, normalAt(field, p), -field(p));
  return p;
}
