// The catalogue of cacti: what can be grown, how rare it is, and what it can stand on.

/** Lophophora, valued by their diameter, and Trichocereus, valued by their length. */
export type Genus = 'lo' | 'tr';
export type RootKind = 'own' | 'pere' | 'trich' | 'degraft';

export interface CactusLook {
  body: string;
  /** Of an adult; none on crests and monsters. */
  ribs: number;
  shape: 'dome' | 'caesp' | 'mini' | 'kikko' | 'crest' | 'varieg' | 'column' | 'monst';
  flower?: string;
  /** How much the ribs wander. */
  irr?: number;
  /** Height, against the other species'. */
  flat?: number;
  /** Length of the spines, 0 to 1. */
  spine?: number;
  /** Radius of the column in metres. */
  rad?: number;
}

export interface CactusSpecies {
  id: string;
  name: string;
  g: Genus;
  /** Key of `RARITY`. */
  rar: number;
  /** Price: zł for a diameter of 1 cm, for 1 cm of length, or for 10 cm of a monster's. */
  B: number;
  speed: number;
  /** Largest diameter in cm, for Lophophora. */
  maxD: number;
  /** New heads in a month, for species that form clumps. */
  pups?: number;
  look: CactusLook;
}

// biome-ignore format: a table
export const CACTI: readonly CactusSpecies[] = [
  { id: 'wil', name: 'Lophophora williamsii', g: 'lo', rar: 1, B: 12, speed: 1, maxD: 12, look: { body: '#6f8f86', ribs: 9, flower: '#e889b4', shape: 'dome' } },
  { id: 'cae', name: 'L. williamsii var. caespitosa', g: 'lo', rar: 1, B: 14, speed: 1, maxD: 9, pups: 0.15, look: { body: '#6a8c80', ribs: 8, flower: '#ee9cc2', shape: 'caesp' } },
  { id: 'pach', name: 'Trichocereus pachanoi (San Pedro)', g: 'tr', rar: 1, B: 1.5, speed: 1, maxD: 0, look: { body: '#4f8a52', ribs: 6, shape: 'column', spine: 0.2, rad: 0.032 } },
  { id: 'dif', name: 'Lophophora diffusa', g: 'lo', rar: 2, B: 25, speed: 0.9, maxD: 10, look: { body: '#8a9a62', ribs: 10, flower: '#f4efe2', shape: 'dome', irr: 0.6 } },
  { id: 'jou', name: 'L. williamsii „Jourdaniana”', g: 'lo', rar: 2, B: 28, speed: 1, maxD: 10, look: { body: '#5b7a73', ribs: 9, flower: '#b23a8a', shape: 'dome' } },
  { id: 'peru', name: 'Trichocereus peruvianus (Peruvian Torch)', g: 'tr', rar: 2, B: 2.5, speed: 0.9, maxD: 0, look: { body: '#5d8f8a', ribs: 7, shape: 'column', spine: 1, rad: 0.036 } },
  { id: 'brid', name: 'Trichocereus bridgesii (Bolivian Torch)', g: 'tr', rar: 2, B: 3, speed: 1, maxD: 0, look: { body: '#6fa060', ribs: 6, shape: 'column', spine: 0.8, rad: 0.03 } },
  { id: 'fri', name: 'Lophophora fricii', g: 'lo', rar: 3, B: 60, speed: 0.8, maxD: 10, look: { body: '#7f8f86', ribs: 11, flower: '#d4205e', shape: 'dome', flat: 0.8 } },
  { id: 'koe', name: 'Lophophora koehresii', g: 'lo', rar: 3, B: 70, speed: 0.7, maxD: 5, pups: 0.12, look: { body: '#7b9a7a', ribs: 7, flower: '#f6d9e2', shape: 'caesp' } },
  { id: 'alb', name: 'Lophophora alberto-vojtechii', g: 'lo', rar: 3, B: 85, speed: 0.6, maxD: 4, look: { body: '#7c8a80', ribs: 8, flower: '#f3e6ea', shape: 'mini' } },
  { id: 'mon', name: 'Trichocereus bridgesii f. monstrosa', g: 'tr', rar: 3, B: 15, speed: 0.5, maxD: 0, look: { body: '#79a868', ribs: 0, shape: 'monst', rad: 0.03 } },
  { id: 'kik', name: 'L. williamsii „Kikko”', g: 'lo', rar: 4, B: 220, speed: 0.7, maxD: 9, look: { body: '#6c8a83', ribs: 12, flower: '#e889b4', shape: 'kikko' } },
  { id: 'cri', name: 'L. williamsii f. cristata', g: 'lo', rar: 4, B: 300, speed: 0.5, maxD: 10, look: { body: '#6f8f86', ribs: 0, flower: '#e889b4', shape: 'crest' } },
  { id: 'var', name: 'L. williamsii f. variegata', g: 'lo', rar: 4, B: 400, speed: 0.5, maxD: 9, look: { body: '#6f8f86', ribs: 9, flower: '#ef94bd', shape: 'varieg' } },
];

export const BY: Readonly<Record<string, CactusSpecies>> = Object.fromEntries(CACTI.map((S) => [S.id, S]));

export const RARITY: Readonly<Record<number, { name: string; color: string }>> = {
  1: { name: 'Pospolita', color: '#9a9a9a' },
  2: { name: 'Nieczęsta', color: '#4a8fd6' },
  3: { name: 'Rzadka', color: '#a05cd6' },
  4: { name: 'Legendarna', color: '#d9a52a' },
};

/** Factors of growth and of the price. */
export const ROOTS: Readonly<Record<RootKind, { name: string; mult: number; price: number }>> = {
  own: { name: 'własne korzenie', mult: 1, price: 1 },
  pere: { name: 'szczep na Pereskiopsis', mult: 5, price: 0.6 },
  trich: { name: 'szczep na Trichocereus', mult: 2.5, price: 0.6 },
  degraft: { name: 'odszczepiony, na swoich korzeniach', mult: 0.9, price: 0.9 },
};

/** The diameter in cm from which a species blooms. */
export const floweringSize = ({ maxD }: CactusSpecies) => (maxD < 6 ? 1.5 : 2.5);
