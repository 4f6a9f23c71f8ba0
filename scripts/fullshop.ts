// A career's saved game in which the shop is as large as it gets and full of furniture, goods and jars, with a team of
// four: the most that the hall has to show.
import { toText } from '../src/core/save';
import { newState } from '../src/core/state/newgame';
import type { GameState, XYZ } from '../src/core/types';

/** Type, x, z, quarter turns, and height if it isn't the floor. */
const FURNITURE: [type: string, x: number, z: number, turn: number, y?: number][] = [
  ['sofa', -5.35, 8.72, 1],
  ['table', -4.5, 8.72, 0],
  ['armchair', -3.7, 8.72, -1],
  ['sofa', -5.35, 11.02, 1],
  ['table', -4.5, 11.02, 0],
  ['chair', -3.85, 11.02, -1],
  ['chair', -4.5, 11.67, 2],
  ['chair', -4.5, 10.37, 0],
  ['floorlamp', -5.6, 9.87, 1],
  ['hightable', -2.9, 12.72, 0],
  ['stool', -2.9, 12.17, 0],
  ['stool', -3.45, 12.72, 1],
  ['stool', -2.35, 12.72, -1],
  ['bench', -4.9, 13.62, 2],
  ['monstera', -5.25, 12.72, 1],
  ['jukebox', -5.45, 7.32, 1],
  ['bookcase', -4.9, 4.52, 0],
  ['coatrack', -4, 4.52, 0],
  ['neonleaf', -3.3, 4.52, 0],
  ['ficus', -5.5, 6.42, 0],
  ['arcade', 5.4, 8.02, -1],
  ['arcade', 5.4, 9.22, -1],
  ['slot', 5.4, 10.42, -1],
  ['drinkcooler', 5.45, 11.62, -1],
  ['accrack', 5.5, 6.52, -1],
  ['case12', 4.9, 4.57, 0],
  ['case8', 3.3, 7.22, 0],
  ['rack', 5.6, 5.32, -1],
  ['sofa', 4.4, 13.52, 2],
  ['table', 4.4, 12.67, 0],
  ['chair', 3.75, 12.67, 1],
  ['chair', 5.05, 12.67, -1],
  ['table', 3.2, 11.02, 0],
  ['chair', 3.2, 10.37, 0],
  ['chair', 3.2, 11.67, 2],
  ['armchair', 2.45, 11.12, 1],
  ['bin', 2.6, 13.62, 2],
  ['case4', 0.45, 7.17, 0, 1.1],
  ['case4', -0.45, 7.17, 0, 1.1],
  ['cbsdisp', 0, 7.27, 0, 1.1],
  ['gablota', 3.75, 4.52, 0],
  ['rack', 2.95, 5.92, -1],
  ['rack', -1.6, 13.52, 2],
  ['rack', 1.7, 13.62, 2],
  ['gablota', 2.75, 8.32, 0],
];

/**
 * Heights of the boards. With three goods to a board, a rack takes nine ids and a case twelve; one
 * id more in GOODS would get no height.
 */
const RACK = [0.09, 0.51, 0.93];
const CASE = [0.101, 0.55, 1, 1.45];
/** Rows of three on the boards of a rack or case, from the lowest on: the places of a row, and what stands there. */
const GOODS: [boards: number[], places: [x: number, z: number][], turn: number, ids: string][] = [
  [RACK, beside(5.6, 5.32, 0, 0.198), -1, 'bongS bongM grinder lighter grow meter 21 redbud bongL'],
  [
    CASE,
    beside(3.75, 4.51, 0.264, 0),
    0,
    'jarEmpty papersBr cones bongS bongM grinder lighter grow meter 21 redbud sticky',
  ],
  [RACK, beside(2.95, 5.92, 0, 0.198), -1, 'jarEmpty papersBr cones bongS bongM grinder lighter grow meter'],
  [RACK, beside(-1.6, 13.52, 0.198, 0), 2, 'bongS grinder lighter grow 33 redbud papersBr cones filt6k'],
  [RACK, beside(1.7, 13.62, 0.198, 0), 2, 'lights meter sticky bongS grinder lighter grow 33 redbud'],
  [
    CASE,
    beside(2.75, 8.31, 0.264, 0),
    0,
    'papersBr cones filt6k lights meter sticky bongS grinder lighter grow 33 redbud',
  ],
];

/**
 * Three places in a row with the given point in the middle: beside(5.6, 5.32, 0, 0.198) keeps x at
 * 5.6 and gives z 5.122, 5.32 and 5.518. GOODS calls it further up, which works because function
 * declarations are hoisted.
 */
function beside(x: number, z: number, dx: number, dz: number): [number, number][] {
  return [-1, 0, 1].map((k) => [x + k * dx, z + k * dz]);
}

/**
 * A good that isn't listed here becomes an 'acc', so a new id of another kind needs its entry. The
 * seeds' keys are their strain numbers.
 */
const KINDS: Record<string, string> = {
  grow: 'item',
  jarEmpty: 'item',
  sticky: 'item',
  redbud: 'drink',
  lights: 'deco',
  meter: 'gadget',
  21: 'seed',
  33: 'seed',
};

/**
 * The jars take these in turn. The numbers skip 30, so a strain's place in the list can't be
 * worked out from its id.
 */
const STRAINS: [id: number, name: string, col: string][] = [
  [21, 'Afgański Kamień', '#6f8f4a'],
  [22, 'Bałtycki Kush', '#4f7f3a'],
  [23, 'Czarna Pierzyna', '#4a3358'],
  [24, 'Tropikalny Świt', '#8fae62'],
  [25, 'Andyjska Iskra', '#7a9a4a'],
  [26, 'Cytrynowa Strzała', '#9ab04a'],
  [27, 'Wiśniowy Sad', '#7a3f5a'],
  [28, 'Miodowy Kompromis', '#8a8f3a'],
  [29, 'Nocna Mgła', '#5a4a6a'],
  [31, 'Błyskawica Auto', '#6a9a5a'],
  [32, 'Kolibrowa Auto', '#7aa04a'],
  [33, 'Fioletowy Ekspres Auto', '#6a3f7a'],
];

/** In the cases: number, the first one's place, and how far apart they stand. */
const JARS: [n: number, at: XYZ, dx: number][] = [
  [4, [4.63, 0.507, 4.61], 0.18],
  [4, [4.63, 0.957, 4.61], 0.18],
  [4, [4.63, 1.407, 4.61], 0.18],
  [7, [3, 0.58, 7.28], 0.12],
  [4, [0.3, 1.131, 7.19], 0.1],
  [4, [-0.6, 1.131, 7.19], 0.1],
];
/**
 * Jars without a place in the hall. With the 27 from JARS that makes 111.
 */
const STORED = 84;

const TEAM: [role: string, name: string, model: number][] = [
  ['kasjer', 'Mehmet', 7],
  ['kelner', 'Igor', 6],
  ['magazynier', 'Julka', 8],
  ['ogrodnik', 'Kasia', 13],
];

/** As the page keeps it. */
export function fullShop(): string {
  const g = newState(false, 'kariera');
  // Furniture, goods, jars and staff all draw from this one counter, so no two share an id, and
  // the saved seq already lies past the last one used.
  const id = () => g.seq++;
  Object.assign(g, { day: 30.5, clk: 30.5, speed: 1, buds: 500_000 });
  // The spread keeps whatever else a new game's shop holds; only the fields named after it are
  // replaced.
  g.shop = { ...g.shop, level: 5, open: true, lada: 'bar', ladyOwned: ['maly', 'bar'] };
  // Quarter turns become radians, so -1 is stored as -π/2. A row without a height stands at y = 0.
  for (const [type, x, z, turn, y = 0] of FURNITURE)
    g.furn.push({ id: id(), type, p: [x, y, z], ry: (turn * Math.PI) / 2, packed: false });
  // The order of the ids decides where a good stands: k % 3 picks the place in the row and k / 3,
  // rounded down, the board. In a rack, k = 7 is the middle place on the top board, at 0.93.
  g.loose = GOODS.flatMap(([boards, places, turn, ids]) =>
    ids.split(' ').map((good, k) => {
      const [x, z] = places[k % 3];
      const kind = KINDS[good] ?? 'acc';
      // Ids in GOODS are cut from a string, so a seed's is turned back into a number, like the ids
      // in STRAINS; other goods keep theirs as text.
      const l = { kind, id: kind === 'seed' ? Number(good) : good, label: good };
      return { id: id(), l, p: [x, boards[Math.floor(k / 3)], z], ry: (turn * Math.PI) / 2 };
    }),
  ) as GameState['loose'];
  // Strain and weight follow from k alone, so every run fills the jars alike: the weights go 50,
  // 40, 30 and start again. Without p, at is undefined and the jar has no place.
  const jar = (k: number, p?: XYZ) => {
    const [strain, name, col] = STRAINS[k % STRAINS.length];
    const bud = { thc: 18, q: 0.6, terp: 0.85, rh: 60, mold: 0, cure0: 0, cureQ: 1 };
    g.inv.jars.push({ id: id(), name, strain, col, g: 50 - (k % 3) * 10, ...bud, at: p && { p, ry: 0 } });
  };
  // The count runs on through both loops, so the stored jars carry on the round of strains: the
  // first has k = 27, and 27 % 12 = 3 picks the fourth strain.
  let k = 0;
  // The first jar stands at x and the others follow by dx: the row of seven runs from 3 to 3.72.
  for (const [n, [x, y, z], dx] of JARS) for (let i = 0; i < n; i++) jar(k++, [x + i * dx, y, z]);
  for (let i = 0; i < STORED; i++) jar(k++);
  const zeros = { served: 0, watered: 0, jars: 0, tables: 0, sprays: 0 };
  // Each member gets a copy of zeros; with one shared object, work counted for one would count for
  // all four.
  g.staff = TEAM.map(([role, name, model]) => {
    const terms = { skill: 0.8, wage: 160, trait: 'spokojny', hired: 30, paidTo: 60 };
    return { id: id(), role, name, model, ...terms, stats: { ...zeros }, today: { d: 30 } };
  }) as GameState['staff'];
  return toText(g);
}
