// What the drawers of stems, leaves and flowers share: the meshes they fill, the plant's looks, the palette.
import { Color } from 'three';
import type { Plant } from '../../core/plant';
import { clamp, sstep } from '../../core/rng';
import type { IM, Tube } from './kit';

export interface PlantParts {
  /** Stems and leaf stalks. */
  tube: Tube;
  /** Fan leaves and sugar leaves. */
  leaves: IM;
  coty: IM;
  core: IM;
  /** Also pollen sacs and stamens. */
  calyx: IM;
  pist: IM;
}

/** What holds for the whole plant during one build. */
export interface Looks {
  p: Plant;
  /** The coarse level of detail. */
  lo: boolean;
  /** Ripeness. */
  R: number;
  /** Share of purple in stems and stalks. */
  purple: number;
  /** Density of resin heads. */
  resin: number;
  /** Multiplies the leaf texture; linear numbers, not a colour that one could see. */
  leaf: Color;
}

export const C = {
  stemG: new Color('#5f8a3a'),
  stemW: new Color('#6b5a3c'),
  stemP: new Color('#6a3f5e'),
  pet: new Color('#79a04a'),
  petP: new Color('#8a4466'),
  calyx: new Color('#8db35a'),
  calyxRipe: new Color('#c3c98a'),
  calyxP: new Color('#6b3f78'),
  core: new Color('#4f7a33'),
  coreP: new Color('#45284f'),
  sacG: new Color('#a9c46e'),
  sacY: new Color('#ddd28a'),
  pistW: new Color('#f1ece0'),
  pistO: new Color('#c8742d'),
  pistR: new Color('#b4442e'),
  pistPk: new Color('#d26a8a'),
} as const;

const GOLDEN = new Color().setRGB(1.45, 1.15, 0.22);
const looks: Looks = { p: undefined as never, lo: false, R: 0, purple: 0, resin: 0, leaf: new Color() };

/** The same record every time. */
export function looksOf(p: Plant, lo: boolean): Looks {
  const { sativa, antocyjany } = p.P;
  looks.p = p;
  looks.lo = lo;
  looks.R = p.R;
  looks.purple = antocyjany > 0.6 ? 0.5 * antocyjany : 0;
  looks.resin = p.trich.stalk;
  looks.leaf.setRGB(0.88 + 0.1 * sativa, 0.95, 0.82 + 0.08 * sativa);
  if (p.mut.aurea) looks.leaf.lerp(GOLDEN, 0.8);
  return looks;
}

/** How purple the ripening flowers are, 0 to 1. */
export function flowerPurple(p: Plant): number {
  const { antocyjany } = p.P;
  return antocyjany > 0.55 ? clamp(2 * (antocyjany - 0.5), 0, 1) * sstep(0.3, 0.9, p.R) : 0;
}
