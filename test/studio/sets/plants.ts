import { PerspectiveCamera } from 'three';
import { VIEWS } from '../../../src/room/plant/render';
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

/** In metres: bent over the tops, standing before the pot, across the room, in the overview. */
const DISTANCES = [0.5, 1.5, 2, 4, 6];
/** The game draws a plant in full detail up to here. */
const DETAILED = 2;

/**
 * --show=kinds: every leaf type at four ages; care: what growers do to plants. Any other word, such as
 * --show=indica-ripe,topped: these plants as large as in the game from several distances, or from those of --d=1,3;
 * with --borders=1 from where their shapes change, in the nearer and in the farther ones.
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
  const size = Number(studio.args.cell ?? 320);
  const distances = studio.args.d?.split(',').map(Number) ?? DISTANCES;
  const borders = VIEWS.slice(0, -1).flatMap(({ upTo }) => [0.8, 1.2].map((side) => [upTo, side * upTo]));
  const columns = studio.args.borders ? borders : distances.map((d) => [d, d]);
  const page = document.createElement('canvas');
  page.width = size * columns.length;
  page.height = size * names.length;
  const g = page.getContext('2d');
  if (!g) throw new Error('no 2D canvas');
  studio.renderer.setSize(size, size);
  // A part of the overview's picture, which is 1080 pixels high.
  const angle = 2 * Math.atan((Math.tan(Math.PI / 9) * size) / 1080) * (180 / Math.PI);
  const camera = new PerspectiveCamera(angle, 1, 0.01, 50);
  for (const [row, name] of names.entries()) {
    const [kind, age] = name.split('-');
    const plant = grow(CARE[kind] ?? { ...KINDS[kind], ...AGES[age ?? 'ripe'] });
    const scene = studio.scene();
    const { group, view } = potted(plant);
    scene.add(group);
    for (const [column, [metres, before]] of columns.entries()) {
      // Shapes change by the distance to the nearest part.
      const reach = studio.args.borders ? (view.bound?.r ?? 0) : 0;
      const d = metres + reach;
      view.setLod(d < DETAILED ? 'hi' : 'lo');
      view.build(plant);
      view.setDistance(before + reach);
      view.setDistance(d);
      const aim = 0.24 + (d < 1 ? plant.top - 0.06 : plant.top * 0.6);
      camera.position.set(0.39, 0.49, 0.78).multiplyScalar(d);
      camera.position.y += aim;
      camera.lookAt(0, aim, 0);
      studio.renderer.render(scene, camera);
      g.drawImage(studio.renderer.domElement, column * size, row * size);
    }
  }
  await studio.save('plants', page);
}
