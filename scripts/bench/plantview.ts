// How long a grown, ripe plant takes to become meshes, and what it costs to draw.
import { createCanvas, Path2D } from '@napi-rs/canvas';
import { Scene, Vector3 } from 'three';
import { PlantView } from '../../src/room/render';
import { grow } from '../../test/studio/garden';
import type { Figure } from '../bench';

export default async function plantview(): Promise<Figure[]> {
  // Textures are painted when the first view is made.
  Object.assign(globalThis, { document: { createElement: () => createCanvas(1, 1) }, Path2D });
  const plant = grow({
    strain: 1,
    veg: 45,
    flower: 62,
    care: { 24: (p) => p.topping(), 34: (p) => p.topping() },
  });
  const view = new PlantView(new Scene(), new Vector3());
  const figures: Figure[] = [];
  for (const [lod, most] of [
    ['hi', 2_500_000],
    ['lo', 700_000],
  ] as const) {
    view.setLod(lod);
    const times: number[] = [];
    for (let i = 0; i < 60; i++) {
      const start = performance.now();
      view.build(plant);
      times.push(performance.now() - start);
    }
    times.sort((a, b) => a - b);
    figures.push({ what: `build of a ripe plant, ${lod}`, value: times[30], unit: 'ms', limit: 8 });
    let triangles = (view.stem.geometry.index?.count ?? 0) / 3;
    let instances = 0;
    for (const { mesh, count } of [view.leaves, view.coty, view.core, view.calyx, view.pist]) {
      const { index, attributes } = mesh.geometry;
      triangles += (count * (index ?? attributes.position).count) / 3;
      instances += count;
    }
    figures.push({ what: `instances of a ripe plant, ${lod}`, value: instances, unit: '', limit: 40_000 });
    figures.push({ what: `triangles of a ripe plant, ${lod}`, value: triangles, unit: '', limit: most });
  }
  return figures;
}
