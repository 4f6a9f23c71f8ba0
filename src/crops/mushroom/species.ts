// The kinds of mushroom that grow in boxes: what they need, what they give and how they look.

export interface MushSpecies {
  id: string;
  name: string;
  /** Key of `RARITY`. */
  rar: number;
  /** 1 to 5. */
  diff: number;
  /** How fast a box ages. */
  speed: number;
  /** Factor on the harvest. */
  yld: number;
  /** Potency, 1 to 5. */
  moc: number;
  /** Comfortable from … to, °C. */
  temp: readonly [low: number, high: number];
  /** What a grow kit is worth, zł. */
  kit: number;
  look: MushLook;
}

export interface MushLook {
  /** A blob is one lump without a stem; its block bears only once. */
  shape: 'convex' | 'bell' | 'closed' | 'wavy' | 'blob';
  /** Colours of the cap at its rim and its crown, of the gills and of the stem. */
  edge: string;
  center: string;
  gill: string;
  stem: string;
  /** Metres. */
  capR: number;
  stemL: number;
  stemT: number;
  /** Mushrooms in the first flush. */
  n: number;
  /** How far a cap tips over, radians. */
  droop?: number;
  /** How late the rim's colour gives way to the crown's. */
  sharp?: number;
  /** Factor on the cap's height. */
  flat?: number;
  /** Taken off the cap's roughness. */
  gloss?: number;
  /** Colour of its blue bruises. */
  bruise?: string;
}

type Shape = MushLook['shape'];
type More = Pick<MushLook, 'droop' | 'sharp' | 'flat' | 'gloss' | 'bruise'>;

const look = (
  shape: Shape,
  [edge, center, gill, stem]: string[],
  [capR, stemL, stemT]: number[],
  n: number,
  more: More = {},
): MushLook => ({ shape, edge, center, gill, stem, capR, stemL, stemT, n, ...more });

const species = (
  id: string,
  name: string,
  [rar, diff, speed, yld, moc]: number[],
  temp: [number, number],
  kit: number,
  l: MushLook,
): MushSpecies => ({ id, name, rar, diff, speed, yld, moc, temp, kit, look: l });

/** In the order in which they stand on a new garden's rack. */
// biome-ignore format: a table
export const MUSH: readonly MushSpecies[] = [
  //                                rar diff speed yld moc
  species('bplus', 'B+',             [1, 1, 1, 1.15, 2],    [20, 26], 120, look('convex', ['#d9a46a', '#93552a', '#3f302d', '#efe6d6'], [0.022, 0.1, 0.0068], 20)),
  species('gt', 'Golden Teacher',    [1, 1, 0.95, 1, 2],    [21, 25], 140, look('convex', ['#e4b866', '#b37a2c', '#43332e', '#f3ecdc'], [0.019, 0.112, 0.0052], 22)),
  species('ecu', 'Ecuador',          [1, 2, 1, 1, 3],       [22, 27], 150, look('convex', ['#a77448', '#5e3720', '#352825', '#e8dccb'], [0.017, 0.085, 0.0062], 26)),
  species('cambo', 'Cambodian',      [1, 2, 1.25, 0.9, 3],  [22, 26], 160, look('convex', ['#8e5d3b', '#4e2e1b', '#2f2421', '#e6d9c6'], [0.0115, 0.068, 0.0042], 44)),
  species('maza', 'Mazatapec',       [2, 2, 1, 0.85, 3],    [21, 25], 190, look('bell', ['#cfa274', '#8f5f35', '#3a2c28', '#efe5d3'], [0.0115, 0.118, 0.0032], 26, { droop: 0.5 })),
  species('tc', 'Treasure Coast',    [2, 3, 0.9, 1.1, 3],   [22, 25], 210, look('convex', ['#ead1a8', '#6e3f20', '#3b2d29', '#f1e8d8'], [0.024, 0.1, 0.0072], 26, { sharp: 2.4 })),
  species('tidal', 'Tidal Wave',     [2, 3, 0.9, 1, 4],     [21, 25], 260, look('wavy', ['#dcb486', '#9a6438', '#3b2d29', '#efe6d6'], [0.021, 0.09, 0.0066], 22)),
  species('albino', 'Albino A+',     [3, 3, 0.85, 0.95, 4], [21, 24], 290, look('convex', ['#fbf8f1', '#ece3d3', '#cdbfae', '#f8f4ec'], [0.02, 0.1, 0.0062], 22, { gloss: 0.35 })),
  species('jf', 'Jack Frost',        [3, 4, 0.8, 0.9, 4],   [20, 23], 330, look('convex', ['#fbfcfd', '#dfe9ee', '#d6d2cc', '#f6f7f6'], [0.018, 0.1, 0.0045], 26, { flat: 0.75, bruise: '#5f8fd0' })),
  species('bm', 'Blue Meanie',       [3, 4, 0.9, 0.55, 5],  [25, 28], 340, look('bell', ['#c9c3b6', '#837b70', '#1f1c1b', '#d9d3c7'], [0.0105, 0.105, 0.0027], 34, { bruise: '#3f6fb8' })),
  species('pe', 'Penis Envy',        [4, 4, 0.7, 0.8, 5],   [21, 24], 380, look('closed', ['#b88a5a', '#7c4f2e', '#3a2c28', '#efe7d8'], [0.017, 0.08, 0.0115], 16)),
  species('enigma', 'Enigma',        [4, 5, 0.5, 1.3, 5],   [21, 24], 420, look('blob', ['#efe3cf', '#c49f78', '#9b7b5c', '#efe3cf'], [0.03, 0, 0], 34)),
];

export const RARITY: Readonly<Record<number, { name: string; color: string }>> = {
  1: { name: 'Pospolita', color: '#9a9a9a' },
  2: { name: 'Rzadka', color: '#4a8fd6' },
  3: { name: 'Egzotyczna', color: '#a05cd6' },
  4: { name: 'Legendarna', color: '#d9a52a' },
};

export const byId = (id: string): MushSpecies | undefined => MUSH.find((s) => s.id === id);

/** Of a species that has to be there: boxes of others are never handed on. */
export function speciesOf(id: string): MushSpecies {
  const found = byId(id);
  if (!found) throw new Error(`There is no mushroom "${id}".`);
  return found;
}

export const isBlob = ({ look }: MushSpecies) => look.shape === 'blob';
