/*
 * Builds each type of furniture and prints its size, draw calls, shadow casters, triangles and
 * building time, without checking anything.
 */
import { Box3, Mesh, Vector3, type BufferGeometry, type Material } from 'three';
import { test } from 'vitest';
import { FURNITURE, makeFurniture } from './furniture';
test('x', () => {
  const out: string[] = [];
  for (let pass = 0; pass < 2; pass++)
  for (const type of Object.keys(FURNITURE)) {
    let ms = 1e9; let g = makeFurniture(type);
    // The second pass keeps the fastest of eight builds, which filters out chance delays; the
    // other pass times one build and reports it above 8 ms.
    for (let k = 0; k < (pass ? 8 : 1); k++) {
    const t = performance.now();
    g = makeFurniture(type);
    ms = Math.min(ms, performance.now() - t); }
    let draws = 0, casts = 0, tris = 0;
    g.traverse((o) => {
      if (!(o instanceof Mesh)) return;
      const m = o.material as Material | Material[];
      const geo = o.geometry as BufferGeometry;
      const ms = Array.isArray(m) ? m : [m];
      if (!ms[0].visible) return;
      // A mesh with a list of materials is drawn once for each group of its geometry, so groups
      // are counted, not materials.
      const n = Array.isArray(m) ? geo.groups.length : 1;
      draws += n; if (o.castShadow) casts += n;
      tris += (geo.index?.count ?? geo.attributes.position.count) / 3;
    });
    const b = new Box3().setFromObject(g.getObjectByName('pick')! && g.children[g.children.length - 1]);
    const s = b.getSize(new Vector3()), c = b.getCenter(new Vector3());
    if (pass) out.push([type.padEnd(12), s.x.toFixed(4), s.z.toFixed(4), s.y.toFixed(4), 'min', b.min.toArray().map((v) => v.toFixed(3)).join(' '), 'c', c.x.toFixed(3), 'draws', draws, casts, 'tris', tris, 'ms', ms.toFixed(1)].join(' '));
    else if (ms > 8) out.push(`first ${type} ${ms.toFixed(1)}`);
  }
  console.log(out.join('\n'));
});
