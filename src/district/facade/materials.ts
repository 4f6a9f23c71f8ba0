// What the houses are made of. Every house of the city shares this one set; `paint.ts` draws from it.
import { Color, MeshStandardMaterial, type MeshStandardMaterialParameters, type Texture } from 'three';
import { ownTile } from '../../room/tiling';

export const BRICKS = {
  czarna: '#4b4547',
  ciemna: '#6a5650',
  czerwona: '#a8705e',
  brazowa: '#8a6553',
  jasna: '#c9a690',
  szara: '#857c78',
} as const;
export const PLASTERS = {
  biel: '#e7e2d8',
  krem: '#d9cdb5',
  szary: '#a9a7a0',
  zielony: '#8c968a',
  grafit: '#5c6168',
  ochra: '#c4a774',
} as const;
export const PAINTS = {
  zielen: '#1f3329',
  czern: '#1b1d1f',
  bordo: '#3d2223',
  granat: '#22303f',
  grafit: '#34383b',
  szalwia: '#4b5850',
} as const;

/** What lies in the shop windows, by its colour. */
const WARES = { bread: '#a5713a', bowls: '#8f3526', trifles: '#8b9aa3' } as const;

export type Wares = keyof typeof WARES;
export type Brick = keyof typeof BRICKS;
export type Plaster = keyof typeof PLASTERS;
export type Paint = keyof typeof PAINTS;

/** The loaded pictures; without one, what would show it is plain colour. */
export interface FacadeMaps {
  brick?: Texture;
  brickN?: Texture;
  plaster?: Texture;
  plasterN?: Texture;
  concrete?: Texture;
}

export type FacadeMaterials = ReturnType<typeof makeMaterials>;

let made: FacadeMaterials | undefined;

/** The set is made with the first caller's pictures; whoever comes later gets the same one. */
export function amsMaterials(maps: FacadeMaps = {}): FacadeMaterials {
  made ??= makeMaterials(maps);
  return made;
}

/** For a ceiling between lamps that are no lights: what the ground throws up is all it gets. */
function lamplit(m: MeshStandardMaterial) {
  m.color.multiply(new Color(6, 5, 3.8));
  return m;
}

function makeMaterials(maps: FacadeMaps) {
  const brick = { map: ownTile(maps.brick), normalMap: ownTile(maps.brickN) };
  const plaster = { map: ownTile(maps.plaster), normalMap: ownTile(maps.plasterN) };
  const concrete = { map: ownTile(maps.concrete) };

  const make = (color: string, roughness = 0.88, more: MeshStandardMaterialParameters = {}) =>
    new MeshStandardMaterial({ color, roughness, metalness: 0, ...more });
  const each = <K extends string>(colors: Record<K, string>, roughness: number, more = {}) =>
    Object.fromEntries(
      Object.entries<string>(colors).map(([key, color]) => [key, make(color, roughness, more)]),
    ) as Record<K, MeshStandardMaterial>;
  const glass = { metalness: 0.75, envMapIntensity: 1.3 };

  return {
    brick: each(BRICKS, 0.92, brick),
    plaster: each(PLASTERS, 0.9, plaster),
    paint: each(PAINTS, 0.5),
    /** Shop windows, dark and lit; the lit ones glow as `glassLit` does. */
    display: each(WARES, 0.06, glass),
    displayLit: each(WARES, 0.06, glass),
    trim: make('#ebe8e1', 0.6),
    stone: make('#b9b5ad', 0.85, concrete),
    side: make('#b3aca3', 0.95, { map: plaster.map }),
    /** Walls and ceiling of the passages under the houses. */
    passage: make('#6b5f57', 0.9, plaster),
    vault: lamplit(make('#6f6a62', 0.95, plaster)),
    roof: make('#3b3b3d', 0.8),
    sash: make('#26292b', 0.45),
    glass: make('#2c3439', 0.06, glass),
    /** Glows in the evening, as `blindLit` does: the time of day sets the intensity of both. */
    glassLit: make('#2c3439', 0.06, { ...glass, emissive: '#ffcf8a', emissiveIntensity: 0 }),
    blind: make('#e4e1da', 0.9),
    blindLit: make('#e4e1da', 0.9, { emissive: '#ffd59a', emissiveIntensity: 0 }),
    iron: make('#151617', 0.45, { metalness: 0.6 }),
    zinc: make('#8d9296', 0.4, { metalness: 0.7 }),
    modern: make('#a3a29e', 0.75, concrete),
    modernDark: make('#3d4043', 0.5, { metalness: 0.3 }),
  };
}
