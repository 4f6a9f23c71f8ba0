/*
 * Checks the geometry that Tube writes: how many vertices and indices come out, where the first
 * ring starts and which way the triangles face. A helper sends its tubes through add and into, so
 * most tests read only the finished attributes. The last one drives Tube itself, because clear has
 * to come between those two calls.
 */
import { BufferGeometry, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { type Rgb, Tube } from './tube';

const green: Rgb = { r: 0.1, g: 0.5, b: 0.2 };

function mesh(...tubes: [points: [number, number, number][], sides: number][]) {
  const tube = new Tube();
  for (const [points, sides] of tubes) {
    const at = points.map(([x, y, z]) => ({ x, y, z }));
    tube.add(
      at,
      at.map(() => 0.5),
      at.map(() => green),
      sides,
    );
  }
  const g = new BufferGeometry();
  tube.into(g);
  return g;
}

describe('Tube', () => {
  it('makes a ring and no triangle of a single point', () => {
    const g = mesh([[[0, 0, 0]], 6]);
    expect(g.getAttribute('position').count).toBe(6);
    expect(g.index?.count).toBe(0);
  });

  it('starts an upright tube towards +z', () => {
    const g = mesh([
      [
        [0, 0, 0],
        [0, 1, 0],
      ],
      4,
    ]);
    const n = g.getAttribute('normal');
    expect([n.getX(0), n.getY(0), n.getZ(0)]).toEqual([0, 0, 1]);
  });

  it('faces outwards all along a bent tube, and goes on with the next one', () => {
    const bent: [number, number, number][] = [
      [0, 0, 0],
      [0, 2, 0],
      [1.5, 3, 0.5],
      [4, 3, 1],
      [5, 1, 1],
    ];
    const g = mesh([bent, 6], [bent, 4]);
    const p = g.getAttribute('position');
    const n = g.getAttribute('normal');
    const index = g.index?.array ?? [];
    // Five rings of 6 corners and five of 4. The 4 gaps of each tube make 4 × 10 sides of two
    // triangles, so 240 indices.
    expect(p.count).toBe(5 * 10);
    expect(index.length).toBe(3 * 2 * 4 * 10);
    const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
    const outwards = new Vector3();
    for (let i = 0; i < index.length; i += 3) {
      a.fromBufferAttribute(p, index[i]);
      b.fromBufferAttribute(p, index[i + 1]).sub(a);
      c.fromBufferAttribute(p, index[i + 2]).sub(a);
      outwards.fromBufferAttribute(n, index[i]);
      // At a bend the normals stand square to the averaged direction and match a face only
      // roughly. A triangle wound the wrong way round would give a negative number.
      expect(b.cross(c).normalize().dot(outwards)).toBeGreaterThan(0.3);
    }
  });

  it('starts anew after clear', () => {
    const tube = new Tube();
    tube.add([{ x: 0, y: 0, z: 0 }], [1], [green], 5);
    tube.clear();
    const g = new BufferGeometry();
    tube.into(g);
    expect(g.getAttribute('position').count).toBe(0);
  });
});
