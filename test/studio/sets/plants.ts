import type { Plant } from '../../../src/core/plant';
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
  burnt: { veg: 34, end: [14, { ec: 4.5 }] },
  hungry: { veg: 40, end: [20, { ec: 0.1 }] },
  purple: { strain: 3, veg: 34, flower: 70, end: [30, { temp: 17 }] },
  bent: { veg: 34, flower: 60, care: { 24: (p) => p.lst(), 30: (p) => p.lst() } },
  topped: { veg: 44, flower: 64, care: { 24: (p) => p.topping(), 34: (p) => p.topping() } },
  male: { veg: 34, flower: 30, sex: 'M' },
};

/**
 * --show=kinds: every leaf type at four ages; care: what growers do to plants; any other word: one of these from
 * near, from standing height and from the overview.
 */
export default async function plants(studio: Studio) {
  const show = studio.args.show ?? 'kinds';
  if (show === 'kinds' || show === 'care') {
    const cells = [];
    const only = studio.args.only?.split(',');
    for (const [kind, traits] of Object.entries(show === 'kinds' ? KINDS : { indica: {} }))
      for (const [age, how] of Object.entries(show === 'kinds' ? AGES : CARE)) {
        if (only && !only.includes(kind) && !only.includes(age)) continue;
        const plant = grow({ ...traits, ...how });
        cells.push({ label: `${kind} ${age}, ${Math.round(plant.top * 100)} cm`, object: potted(plant).group });
      }
    await studio.sheet(`plants-${show}`, cells, { columns: 4, cell: [300, 380], from: [0.3, 0.45, 1] });
    return;
  }
  const [kind, age] = show.split('-');
  const plant = grow({ ...(KINDS[kind] ?? {}), ...(AGES[age ?? 'ripe'] ?? {}), ...(CARE[kind] ?? {}) });
  await portrait(studio, show, plant);
}

async function portrait(studio: Studio, name: string, plant: Plant) {
  const scene = studio.scene();
  const { group } = potted(plant);
  scene.add(group);
  const y = 0.24 + plant.top;
  const views = (studio.args.views ?? 'near,standing,far').split(',');
  if (views.includes('near'))
    await studio.shoot(`${name}-near`, scene, { from: [0.25, y + 0.08, 0.42], at: [0, y - 0.08, 0] });
  if (views.includes('standing'))
    await studio.shoot(`${name}-standing`, scene, { from: [0.5, 1.6, 1.1], at: [0, y * 0.55, 0] });
  if (views.includes('far'))
    await studio.shoot(`${name}-far`, scene, { from: [2, 3, 5], at: [0, y * 0.5, 0], fov: 30 });
}
