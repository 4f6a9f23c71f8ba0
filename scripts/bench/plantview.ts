// How long a grown, ripe plant takes to become meshes, and what it costs to draw.
import { createCanvas, Path2D } from '@napi-rs/canvas';
import { InstancedMesh, Mesh, Scene, Vector3 } from 'three';
import { PlantView } from '../../src/room/plant/render';
import { grow } from '../../test/studio/garden';
import type { Figure } from '../bench';

/**
 * The figure held against most is the picture's triangles plus those of the shadow pass.
 */
const SEEN = [
  { from: 'near', lod: 'hi', metres: 0.5, most: 700_000 },
  { from: '2 m', lod: 'hi', metres: 2, most: 250_000 },
  { from: '2 m, coarse', lod: 'lo', metres: 2, most: 150_000 },
  { from: '4 m', lod: 'hi', metres: 4, most: 40_000 },
] as const;
/** Of the 600,000 triangles that the whole overview may have, the room itself takes about 215,000. */
const OVERVIEW = { metres: 10, plants: 12, shaded: 4, most: 380_000 };

export default async function plantview(): Promise<Figure[]> {
  // Textures are painted when the first view is made.
  Object.assign(globalThis, { document: { createElement: () => createCanvas(1, 1) }, Path2D });
  const plant = grow({
    strain: 1,
    veg: 45,
    flower: 62,
    care: { 24: (p) => p.topping(), 34: (p) => p.topping() },
  });
  // One view serves every measurement, so each figure depends on what setLod, build and
  // setDistance were last given.
  const view = new PlantView(new Scene(), new Vector3());
  const figures: Figure[] = [];
  for (const lod of ['hi', 'lo'] as const) {
    view.setLod(lod);
    const times: number[] = [];
    for (let i = 0; i < 60; i++) {
      const start = performance.now();
      view.build(plant);
      times.push(performance.now() - start);
    }
    // Of 60 sorted times, times[30] is the upper of the two middle ones, so a few slow builds,
    // such as the first, hardly move it.
    times.sort((a, b) => a - b);
    figures.push({ what: `build of a ripe plant, ${lod}`, value: times[30], unit: 'ms', limit: 8 });
  }
  for (const { from, lod, metres, most } of SEEN) {
    view.setLod(lod);
    view.build(plant);
    view.setDistance(metres);
    const { triangles, shadow, calls } = cost(view);
    const what = `of a ripe plant, ${from}`;
    figures.push({
      what: `triangles ${what}, with shadow`,
      value: triangles + shadow,
      unit: '',
      limit: most,
    });
    figures.push({ what: `draw calls ${what}, with shadow`, value: calls, unit: '', limit: 6 });
  }
  // The view is still as the last row of SEEN left it, built in hi; only the distance changes.
  view.setDistance(OVERVIEW.metres);
  const { triangles, shadow } = cost(view);
  figures.push({
    what: 'triangles of 12 ripe plants in the overview',
    value: OVERVIEW.plants * triangles + OVERVIEW.shaded * shadow,
    unit: '',
    limit: OVERVIEW.most,
  });
  return figures;
}

/**
 * Adds up the visible meshes under view.g. With 10 copies, 300 indices and a draw range of 120, a
 * mesh counts 10 × 120 / 3 = 400 triangles and, if it casts a shadow, 10 × 180 / 3 = 600 for that
 * and a second call.
 */
function cost(view: PlantView) {
  const sum = { triangles: 0, shadow: 0, calls: 0 };
  view.g.traverseVisible((o) => {
    if (!(o instanceof Mesh)) return;
    const { index, drawRange } = o.geometry;
    const copies = o instanceof InstancedMesh ? o.count : 1;
    const all = index?.count ?? 0;
    if (!copies || !all) return;
    // A draw range that was never set has an infinite count, so the minimum is then the whole
    // index.
    const drawn = Math.min(all, drawRange.count);
    sum.triangles += (copies * drawn) / 3;
    sum.calls++;
    if (!o.castShadow) return;
    // What lies beyond the draw range casts the shadow.
    sum.shadow += (copies * (drawn < all ? all - drawn : all)) / 3;
    sum.calls++;
  });
  return sum;
}
