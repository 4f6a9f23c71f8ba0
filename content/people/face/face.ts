import type { Measures } from '../body/measures';

/** What makes a face: 0 is average for a woman or a man, 1 is a lot and -1 is little. */
export interface Face {
  /** Width of the jaw. */
  jaw: number;
  chin: number;
  /** How far the chin's tip stands out: one that recedes lies in the lips' shade, under lamps like a beard. */
  chinTip: number;
  cheeks: number;
  cheekbones: number;
  /** The ridge above the eyes. */
  brow: number;
  /** How far the nose stands out. */
  nose: number;
  noseLength: number;
  noseWidth: number;
  lips: number;
  /** Width of the mouth. */
  mouth: number;
  smile: number;
  eyes: number;
  /** Outer corners of the eyes up (1) or down (-1). */
  slant: number;
  lashes: number;
  ears: number;
  /** Thickness of the eyebrows. */
  brows: number;
  /** Eyebrows low at the nose (1), or raised there as in worry (-1). */
  frown: number;
  /** Folds beside the mouth and under the eyes: 1 at seventy. */
  age: number;
}

const COMMON: Face = {
  jaw: 0,
  chin: 0,
  chinTip: 0,
  cheeks: 0,
  cheekbones: 0,
  brow: 0,
  nose: 0,
  noseLength: 0,
  noseWidth: 0,
  lips: 0,
  mouth: 0,
  smile: 0.8,
  eyes: 0,
  slant: 0,
  lashes: 0,
  ears: 0,
  brows: 0,
  frown: 0,
  age: 0,
};
const AVERAGE: Record<Measures['sex'], Partial<Face>> = {
  woman: {
    jaw: -0.6,
    chin: -0.6,
    brow: -0.8,
    nose: -0.5,
    noseWidth: -0.5,
    lips: 0.5,
    eyes: 0.7,
    lashes: 0.7,
    brows: -0.5,
  },
  man: { jaw: 0.4, chin: 0.3, brow: 0.4, nose: 0.2, lips: -0.3, ears: 0.3, brows: 0.5, frown: 0.2 },
};

export function faceOf(sex: Measures['sex'], own: Partial<Face>): Face {
  const face = { ...COMMON };
  for (const name of Object.keys(face) as (keyof Face)[])
    face[name] += (AVERAGE[sex][name] ?? 0) + (own[name] ?? 0);
  return face;
}
