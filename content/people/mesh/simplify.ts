// Fewer triangles: edges collapse, the least noticeable first. Open borders and the lines between labels
// stay as curves, and what lies on the mirror plane x = 0 stays there.
import { cross, dot, type Vec } from '../../kit/numbers';
import { compact, type Mesh } from './mesh';
import { Quadrics } from './quadric';
import { Queue } from './queue';

interface Wishes {
  triangles: number;
  /** How much an error counts at a place. */
  weight: (x: number, y: number, z: number, label: number) => number;
  /** Longest edge at a place, in metres, so that a bent limb has vertices to bend. */
  longest: (x: number, y: number, z: number, label: number) => number;
  mirrored: (label: number) => boolean;
}

/** A border or line counts as much as a band of cloth of this width, in metres. */
const BAND = 0.024;
const THINNEST = 0.055;
const SHARPEST_TURN = 0.25;
const MOST_NEIGHBOURS = 11;
const MOST_SLACK = 6;

interface Collapse {
  cost: number;
  stays: number;
  goes: number;
  /** Versions of both when this was proposed: a vertex that has changed since makes it void. */
  versions: readonly [number, number];
  place: Vec;
  postponed?: boolean;
}
const Pin = { Free: 0, OnLine: 1, Fixed: 2 };

export function simplify(mesh: Mesh, wishes: Wishes): Mesh {
  const work = new Simplifier(mesh, wishes);
  work.run();
  return work.result();
}

class Simplifier {
  private readonly points: Float64Array;
  private readonly corners: Int32Array;
  private readonly around: number[][];
  private readonly errors: Quadrics;
  private readonly importance: Float64Array;
  private readonly inPlane: Uint8Array;
  /** Vertices on borders and lines. All others are spared the search for them. */
  private readonly onLine: Uint8Array;
  private readonly version: Int32Array;
  private readonly queue = new Queue<Collapse>();
  private alive: number;
  /** Shape limits widen when they leave too many triangles. */
  private slack = 1;

  constructor(
    private readonly mesh: Mesh,
    private readonly wishes: Wishes,
  ) {
    const count = mesh.points.length / 3;
    this.points = Float64Array.from(mesh.points);
    this.corners = Int32Array.from(mesh.corners);
    this.around = Array.from({ length: count }, () => []);
    this.errors = new Quadrics(count);
    this.importance = new Float64Array(count);
    this.inPlane = new Uint8Array(count);
    this.onLine = new Uint8Array(count);
    this.version = new Int32Array(count);
    this.alive = mesh.labels.length;
    mesh.labels.forEach((mark, triangle) => {
      for (const vertex of this.triangle(triangle)) {
        this.around[vertex].push(triangle);
        if (this.points[vertex * 3] === 0 && wishes.mirrored(mark)) this.inPlane[vertex] = 1;
      }
    });
    for (let triangle = 0; triangle < this.alive; triangle++) this.measure(triangle);
  }

  run() {
    while (this.alive > this.wishes.triangles && this.slack < MOST_SLACK) {
      this.collapseAll();
      this.slack *= 1.4;
    }
  }

  private collapseAll() {
    for (let vertex = 0; vertex < this.around.length; vertex++) {
      for (const other of this.neighbours(vertex)) if (vertex < other) this.propose(vertex, other);
    }
    while (this.alive > this.wishes.triangles) {
      const next = this.queue.take();
      if (!next) return;
      const { stays, goes, versions } = next;
      if (this.version[stays] !== versions[0] || this.version[goes] !== versions[1]) continue;
      if (this.crowded(next) && !next.postponed) {
        this.queue.add({ ...next, cost: next.cost * 4 + 1e-12, postponed: true });
      } else if (this.keepsShape(next)) this.collapse(next);
    }
  }

  result(): Mesh {
    const corners: number[] = [];
    const labels: number[] = [];
    this.mesh.labels.forEach((mark, triangle) => {
      const [a, b, c] = this.triangle(triangle);
      if (a < 0) return;
      corners.push(a, b, c);
      labels.push(mark);
    });
    return compact({ points: Array.from(this.points), corners, labels });
  }

  private triangle(index: number) {
    return [this.corners[index * 3], this.corners[index * 3 + 1], this.corners[index * 3 + 2]];
  }
  private at(vertex: number): Vec {
    return [this.points[vertex * 3], this.points[vertex * 3 + 1], this.points[vertex * 3 + 2]];
  }
  private has(triangle: number, vertex: number) {
    const at = triangle * 3;
    return this.corners[at] === vertex || this.corners[at + 1] === vertex || this.corners[at + 2] === vertex;
  }
  private neighbours(vertex: number) {
    const found: number[] = [];
    for (const triangle of this.around[vertex]) {
      for (let i = 0; i < 3; i++) {
        const other = this.corners[triangle * 3 + i];
        if (other !== vertex && !found.includes(other)) found.push(other);
      }
    }
    return found;
  }

  /** Adds a triangle's plane to the errors of its corners, and a wall along each edge that is a line. */
  private measure(triangle: number) {
    const mark = this.mesh.labels[triangle];
    const vertices = this.triangle(triangle);
    const [a, b, c] = vertices.map((vertex) => this.at(vertex));
    const { way, area } = facing(a, b, c);
    const weight = this.wishes.weight(
      (a[0] + b[0] + c[0]) / 3,
      (a[1] + b[1] + c[1]) / 3,
      (a[2] + b[2] + c[2]) / 3,
      mark,
    );
    for (const vertex of vertices) {
      this.errors.addPlane(vertex, way, a, (area * weight) / 3);
      this.importance[vertex] += weight / 6;
    }
    for (let i = 0; i < 3; i++) {
      const one = vertices[i];
      const other = vertices[(i + 1) % 3];
      if (!this.isLine(one, other)) continue;
      this.onLine[one] = 1;
      this.onLine[other] = 1;
      const from = this.at(one);
      const along = less(this.at(other), from);
      const length = Math.hypot(...along);
      const wall = cross(along, way).map((value) => value / (length || 1)) as Vec;
      const worth = length * BAND * this.wishes.weight(...from, mark);
      this.errors.addPlane(one, wall, from, worth);
      this.errors.addPlane(other, wall, from, worth);
    }
  }

  /** An open border, or the line between two labels. */
  private isLine(a: number, b: number) {
    let count = 0;
    let mark = -1;
    for (const triangle of this.around[a]) {
      if (!this.has(triangle, b)) continue;
      const its = this.mesh.labels[triangle];
      if (count > 0 && its !== mark) return true;
      mark = its;
      count++;
    }
    return count === 1 && !(this.inPlane[a] && this.inPlane[b]);
  }

  private pin(vertex: number) {
    if (!this.onLine[vertex]) return Pin.Free;
    const lines = this.neighbours(vertex).filter((other) => this.isLine(vertex, other)).length;
    if (lines === 0) return Pin.Free;
    return lines === 2 && !this.inPlane[vertex] ? Pin.OnLine : Pin.Fixed;
  }

  private propose(a: number, b: number) {
    const pinA = this.pin(a);
    const pinB = this.pin(b);
    const smooth = !(pinA && pinB && this.isLine(a, b));
    if ((smooth && pinA && pinB) || (pinA === Pin.Fixed && pinB === Pin.Fixed)) return;
    const planeA = this.inPlane[a] === 1;
    const planeB = this.inPlane[b] === 1;
    if (planeA && planeB && this.shared(a, b) !== 1) return;
    const from = this.at(a);
    const to = this.at(b);
    const length = Math.hypot(...less(from, to));
    this.errors.select(a, b);
    let place: Vec;
    if (pinA === Pin.Fixed || (smooth && pinA)) {
      if (planeB && !planeA) return;
      place = from;
    } else if (pinB === Pin.Fixed || (smooth && pinB)) {
      if (planeA && !planeB) return;
      place = to;
    } else {
      const inPlane = planeA || planeB;
      const middle: Vec = [inPlane ? 0 : (from[0] + to[0]) / 2, (from[1] + to[1]) / 2, (from[2] + to[2]) / 2];
      place = this.errors.best(middle, inPlane);
      if (!(Math.hypot(...less(place, middle)) < length * 1.2)) place = middle;
    }
    // Long edges cost a little, so that flat cloth keeps some vertices.
    const stretch = length ** 4 * 2e-4 * (this.importance[a] + this.importance[b]);
    this.queue.add({
      cost: this.errors.error(place) + stretch,
      stays: a,
      goes: b,
      versions: [this.version[a], this.version[b]],
      place,
    });
  }

  private shared(a: number, b: number) {
    return this.around[a].filter((triangle) => this.has(triangle, b)).length;
  }

  private crowded({ stays, goes }: Collapse) {
    return this.neighbours(stays).length + this.neighbours(goes).length - 4 > MOST_NEIGHBOURS;
  }

  /** No hole closes, and no triangle turns over, grows thin or gets too long. */
  private keepsShape({ stays, goes, place }: Collapse) {
    const theirs = this.neighbours(goes);
    const common = this.neighbours(stays).filter((vertex) => theirs.includes(vertex));
    if (common.length !== this.shared(stays, goes)) return false;
    return [
      [stays, goes],
      [goes, stays],
    ].every(([moved, other]) =>
      this.around[moved].every((triangle) => {
        if (this.has(triangle, other)) return true;
        const vertices = this.triangle(triangle);
        const [a, b, c] = vertices.map((vertex) => this.at(vertex));
        const [p, q, r] = vertices.map((vertex) => (vertex === moved ? place : this.at(vertex)));
        const before = facing(a, b, c);
        const after = facing(p, q, r);
        const longest = Math.max(square(less(p, q)), square(less(q, r)), square(less(r, p)));
        const limit = this.wishes.longest(...place, this.mesh.labels[triangle]) * this.slack;
        return (
          dot(before.way, after.way) >= SHARPEST_TURN &&
          after.area * this.slack >= longest * THINNEST &&
          longest <= limit * limit
        );
      }),
    );
  }

  private collapse({ stays, goes, place }: Collapse) {
    this.points.set(place, stays * 3);
    if (this.inPlane[goes]) this.inPlane[stays] = 1;
    if (this.onLine[goes]) this.onLine[stays] = 1;
    this.errors.merge(stays, goes);
    this.importance[stays] = Math.max(this.importance[stays], this.importance[goes]);
    for (const triangle of this.around[goes]) {
      if (this.has(triangle, stays)) {
        for (const vertex of this.triangle(triangle)) {
          if (vertex !== goes)
            this.around[vertex] = this.around[vertex].filter((other) => other !== triangle);
        }
        this.corners.fill(-1, triangle * 3, triangle * 3 + 3);
        this.alive--;
      } else {
        for (let i = 0; i < 3; i++) {
          if (this.corners[triangle * 3 + i] === goes) this.corners[triangle * 3 + i] = stays;
        }
        this.around[stays].push(triangle);
      }
    }
    this.around[goes] = [];
    this.version[goes]++;
    this.version[stays]++;
    const near = this.neighbours(stays);
    for (const vertex of near) this.propose(stays, vertex);
    // Edges further out may have been refused before: now and then they get another chance.
    if (this.version[stays] % 3 !== 0) return;
    for (const vertex of near) {
      for (const other of this.neighbours(vertex))
        if (other !== stays && vertex < other) this.propose(vertex, other);
    }
  }
}

const less = (a: Vec, b: Vec): Vec => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const square = (a: Vec) => dot(a, a);

function facing(a: Vec, b: Vec, c: Vec): { way: Vec; area: number } {
  const way = cross(less(b, a), less(c, a));
  const length = Math.hypot(...way);
  return {
    way: length > 0 ? [way[0] / length, way[1] / length, way[2] / length] : [0, 0, 0],
    area: length / 2,
  };
}
