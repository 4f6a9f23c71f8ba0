/*
 * Grows the chosen plants and draws each one on a page of its own, with a row for each renderer
 * and a column for each distance. The old and the new PlantView get the same plant, pot, light and
 * camera, so differences come from the views alone. When the first row is a stored reference
 * picture, the page is also read back and its colours are compared in numbers.
 */
import { PerspectiveCamera, Vector3, type Object3D } from 'three';
import { PlantView as Old } from '../../../node_modules/.cache/plants/before/room/render';
import { PlantView } from '../../../src/room/render';
import { grow, potted, type Grow } from '../garden';
import type { Studio } from '../studio';

/**
 * The keys are the names for --show, and they end up in the names of the saved pictures.
 */
const PLANTS: Record<string, Grow> = {
  topped: { strain: 1, veg: 44, flower: 64, care: { 24: (p) => p.topping(), 34: (p) => p.topping() } },
  ripe: { strain: 2, veg: 34, flower: 66 },
  mid: { strain: 1, veg: 34, flower: 34 },
  purple: { strain: 3, veg: 34, flower: 54, end: [40, { temp: 17 }] },
  growth: { strain: 1, veg: 34 },
  seedling: { strain: 1, veg: 12 },
  male: { strain: 1, veg: 34, flower: 30, sex: 'M' },
};

/** Old beside new at the size of the game's pixels, 1080 lines high. */
export default async function compare(studio: Studio) {
  const names = (studio.args.show ?? 'topped').split(',');
  const ds = (studio.args.d ?? '0.5,1.5,2,4,6').split(',').map(Number);
  const size = Number(studio.args.cell ?? 420);
  const zoom = Number(studio.args.zoom ?? 1);
  const which = (studio.args.which ?? 'old,new').split(',');
  const fov = Number(studio.args.fov ?? 40);
  const rise = Number(studio.args.rise ?? 0.5);
  for (const name of names) {
    const plant = grow(PLANTS[name]);
    const page = document.createElement('canvas');
    page.width = size * ds.length;
    page.height = size * which.length;
    const g = page.getContext('2d')!;
    g.imageSmoothingEnabled = false;
    // Rendered small and enlarged without smoothing: --zoom=2 with a cell of 420 renders 210
    // pixels and shows each as a block of two by two.
    const px = Math.round(size / zoom);
    studio.renderer.setSize(px, px);
    const ref = new Image();
    // The reference must come first in --which: only then is it loaded, and the comparison at the
    // end takes row 0 for old and row 1 for new.
    if (which[0] === 'ref') {
      ref.src = `/node_modules/.cache/plants/old-${name}.png`;
      await ref.decode();
    }
    // Distances of the columns in the reference picture, each 320 pixels wide. Distance 1.5 is at
    // index 2 and is cut out from x 640. With a reference, --d may name only distances from this
    // list.
    const REF = [0.5, 0.9, 1.5, 2.5, 4, 6];
    for (const [row, w] of which.entries()) {
      if (w === 'ref') {
        ds.forEach((d, i) => g.drawImage(ref, REF.indexOf(d) * 320, 0, 320, 320, i * size, 0, size, size));
        continue;
      }
      const scene = studio.scene();
      const { group, view } = potted(plant);
      scene.add(group);
      let v: any = view;
      if (w === 'old') {
        // potted has already put a new view into the group. It is taken out so that the two do not
        // overlap, and the old one is rooted at the same height, 0.24.
        view.g.removeFromParent();
        v = new Old(group as Object3D, new Vector3(0, 0.24, 0));
        v.build(plant);
      }
      const top = 0.24 + plant.top;
      for (const [column, d] of ds.entries()) {
        // Below 2 the fine version, from 2 on the coarse one. The plant is built again only when
        // this changes, so distances in rising order cost one change at most after the first
        // column.
        const lod = d < 2.0 ? 'hi' : 'lo';
        if (v.lod !== lod) { v.setLod(lod); v.build(plant); }
        // Not every view has setDistance, hence the optional call. fov · π / 360 is half the angle
        // in radians, so 40 degrees gives 1 / tan 20° ≈ 2.75.
        v.setDistance?.(d, 1 / Math.tan((fov * Math.PI) / 360));
        // The angle that px lines cover out of a picture 1080 lines high, so a leaf gets as many
        // pixels here as in the game. For fov 40 and px 420 it is 2 · atan(0.364 · 420 / 1080) ≈
        // 16.1 degrees.
        const f = (2 * 180 / Math.PI) * Math.atan(Math.tan((fov * Math.PI) / 360) * px / 1080);
        const camera = new PerspectiveCamera(f, 1, 0.01, 50);
        // Close up the camera aims just under the top; from further away at 70% of the height, to
        // get more of the plant in.
        const aim = d < 1 ? top - 0.06 : top * 0.7;
        const dir = new Vector3(0.4, rise, 0.8).normalize();
        camera.position.set(0, aim, 0).addScaledVector(dir, d);
        camera.lookAt(0, aim, 0);
        studio.renderer.info.reset();
        // The plant may have been rebuilt for this distance, so its shadow is drawn afresh.
        studio.renderer.shadowMap.needsUpdate = true;
        studio.renderer.render(scene, camera);
        const { triangles, calls } = studio.renderer.info.render;
        console.warn(name, w, d, 'triangles', triangles, 'calls', calls);
        g.drawImage(studio.renderer.domElement, column * size, row * size, size, size);
      }
    }
    if (which[0] === 'ref') {
      // Mean colour of what is not background, old and new.
      for (const [i, d] of ds.entries()) {
        const a = g.getImageData(i * size, 0, size, size).data;
        const b = g.getImageData(i * size, size, size, size).data;
        const sum = [0, 0, 0, 0, 0, 0];
        let diff = 0;
        // Four bytes a pixel, with alpha left out of the sums, which run over all pixels of the
        // cell.
        for (let k = 0; k < a.length; k += 4)
          for (let c = 0; c < 3; c++) {
            sum[c] += a[k + c];
            sum[3 + c] += b[k + c];
            diff += Math.abs(a[k + c] - b[k + c]);
          }
        // The colours are means per pixel, but diff is divided by the bytes, alpha included: three
        // channels each off by 4 print 3.00.
        console.warn(name, d, 'old', sum.slice(0, 3).map((v) => (4 * v / a.length).toFixed(1)).join(), 'new', sum.slice(3).map((v) => (4 * v / a.length).toFixed(1)).join(), 'diff', (diff / a.length).toFixed(2));
      }
    }
    await studio.save(`${studio.args.name ?? 'cmp'}-${name}`, page);
  }
}
