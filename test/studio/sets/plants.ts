import { PerspectiveCamera } from 'three';
import { type Grow, grow, potted } from '../garden';
import type { Studio } from '../studio';

const KINDS: Record<string, Partial<Grow>> = {
  indica: { strain: 1 },
  sativa: { strain: 2 },
  zorza: { strain: 3 },
  duck: { strain: 1, mut: 'duck' },
  mono: { strain: 1, mut: 'mono' },
  varie: { strain: 1, mut: 'varie' },
  dwarf: { strain: 1, mut: 'dwarf' },
  curly: { strain: 1, mut: 'curly' },
  aurea: { strain: 1, mut: 'aurea' },
};
const AGES: Record<string, Grow> = {
  seedling: { veg: 12 },
  growth: { veg: 34 },
  flower: { veg: 34, flower: 38 },
  ripe: { veg: 34, flower: 66 },
};
const CARE: Record<string, Grow> = {
  thirsty: { veg: 34, end: [7, { auto: false, dry: 9 }] },
  burnt: { veg: 36, end: [24, { ec: 4.5 }] },
  hungry: { veg: 40, end: [20, { ec: 0.1 }] },
  purple: { strain: 3, veg: 34, flower: 54, end: [40, { temp: 17 }] },
  bent: { veg: 34, flower: 60, care: { 24: (p) => p.lst(), 30: (p) => p.lst() } },
  topped: { veg: 44, flower: 64, care: { 24: (p) => p.topping(), 34: (p) => p.topping() } },
  male: { veg: 34, flower: 30, sex: 'M' },
};

/** Where a grower looks from: bent over the tops, standing before the pot, and from the overview. */
const DISTANCES = { near: 0.5, standing: 1.5, overview: 6 };
/** Between the distances at which the game changes the level of detail, there and back. */
const SWITCH = 2;

/**
 * --show=kinds: every leaf type at four ages; care: what growers do to plants. Any other word, such as
 * --show=indica-ripe,topped: these plants from near, from standing height and from the overview; with --levels=1
 * both levels of detail from where they switch.
 */
export default async function plants(studio: Studio) {
  const show = studio.args.show ?? 'kinds';
  if (show !== 'kinds' && show !== 'care') return portraits(studio, show.split(','));
  const cells = [];
  const only = studio.args.only?.split(',');
  for (const [kind, traits] of Object.entries(show === 'kinds' ? KINDS : { indica: {} }))
    for (const [age, how] of Object.entries(show === 'kinds' ? AGES : CARE)) {
      if (only && !only.includes(kind) && !only.includes(age)) continue;
      const plant = grow({ ...traits, ...how });
      cells.push({ label: `${kind} ${age}, ${Math.round(plant.top * 100)} cm`, object: potted(plant).group });
    }
  await studio.sheet(`plants-${show}`, cells, { columns: 4, cell: [300, 380], from: [0.3, 0.45, 1] });
}

async function portraits(studio: Studio, names: string[]) {
  const size = Number(studio.args.cell ?? 440);
  const views: [distance: number, lod: 'hi' | 'lo'][] = studio.args.levels
    ? [
        [SWITCH, 'hi'],
        [SWITCH, 'lo'],
      ]
    : Object.entries(DISTANCES)
        .filter(([k]) => (studio.args.from ?? k).includes(k))
        .map(([, d]) => [d, 'hi']);
  const page = document.createElement('canvas');
  page.width = size * views.length;
  page.height = size * names.length;
  const g = page.getContext('2d');
  if (!g) throw new Error('no 2D canvas');
  studio.renderer.setSize(size, size);
  for (const [row, name] of names.entries()) {
    const [kind, age] = name.split('-');
    const plant = grow(CARE[kind] ?? { ...KINDS[kind], ...AGES[age ?? 'ripe'] });
    const scene = studio.scene();
    const { group, view } = potted(plant);
    scene.add(group);
    const top = 0.24 + plant.top;
    for (const [column, [d, lod]] of views.entries()) {
      if (lod !== view.lod) {
        view.setLod(lod);
        view.build(plant);
      }
      const camera = new PerspectiveCamera(d > 1.8 ? 24 : 40, 1, 0.01, 50);
      const aim = d < 1 ? top - 0.08 : top * 0.6;
      camera.position.set(0.4 * d, aim + (d < 1 ? 0.2 : 0.5) * d, 0.8 * d);
      camera.lookAt(0, aim, 0);
      studio.renderer.render(scene, camera);
      g.drawImage(studio.renderer.domElement, column * size, row * size);
    }
  }
  await studio.save('plants', page);
}
