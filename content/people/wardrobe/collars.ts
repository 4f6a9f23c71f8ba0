// What lies around the neck: collars, hoods, scarves, ties.
import { clamp, smooth } from '../../kit/numbers';
import type { Body } from '../body/body';
import type { Garment } from '../sewing/garment';
import type { Colour, Sheet } from '../sewing/sheet';
import { type Field, tube, union } from '../shape/field';

interface CollarCut {
  colour: Colour;
  /** Width of the fold. */
  deep?: number;
  /** How far it stands off the neck: 0 up, 1 flat on the shoulders. */
  spread?: number;
  /** Half the gap between its points. */
  gap?: number;
  /** How far from the neck it ends at the sides. */
  reach?: number;
  /** Space between it and the neck. */
  off?: number;
}

/** A folded collar that lies on its cloth, stands around the neck and points down in front. */
export function collar(
  { neck }: Body,
  cloth: Sheet,
  { colour, deep = 0.042, spread = 0.2, gap = 0.004, reach = 0.05, off = 0.012 }: CollarCut,
): Sheet {
  const top = (z: number) => 1.496 - (z + 0.03) * 0.26;
  const volume: Field = (x, y, z) => {
    const away = neck(x, y, z);
    const fold = Math.min(away - off, cloth.volume(x, y, z) - 0.004) - spread * clamp(top(z) - y, 0, 0.08);
    // Towards its sides it sinks into the cloth.
    return fold + 0.03 * smooth(reach - 0.016, reach, away);
  };
  return {
    colour,
    volume,
    box: [0, 0.15, 1.38, 1.55, -0.15, 0.11],
    cell: 0.0042,
    ends: [
      { at: (_, y, z) => y - top(z), hem: 0.006 },
      { at: (x, y, z) => top(z) - deep - y - (z > 0 ? clamp(x * 0.9, 0, 0.03) : 0), hem: 0.004 },
      { at: (x, y, z) => (z > 0 ? gap + (y - 1.435) * 0.42 - x : -0.02), hem: 0.005 },
      { at: (x, y, z) => neck(x, y, z) - reach },
    ],
    worth: 4,
    flat: true,
  };
}

/** A hood that lies on the back; thick cloth needs a thicker one. */
export function hood(colour: Colour, thicker = 0): Sheet {
  const roll = tube(
    [
      [0.03, 1.395, 0.03, 0.008],
      [0.062, 1.441, 0.032, 0.018],
      [0.084, 1.466, -0.01, 0.028],
      [0.085, 1.482, -0.055, 0.036],
      [0.05, 1.47, -0.112, 0.042],
      [0, 1.445, -0.132, 0.046],
    ],
    0.02,
  );
  return {
    colour,
    volume: (x, y, z) => roll(Math.abs(x), y, z) - thicker,
    box: [0, 0.15, 1.36, 1.55, -0.2, 0.09],
    cell: 0.006,
    worth: 2,
    hides: 'nothing',
    loose: true,
  };
}

/** Wound around the neck, with one end hanging down in front. */
export const scarf =
  ({ colour, long = 0.3 }: { colour: Colour; long?: number }): Garment =>
  ({ worn }) => {
    const ring = tube(
      [
        [0, 1.43, 0.066, 0.034],
        [0.06, 1.45, 0.035, 0.034],
        [0.084, 1.475, -0.03, 0.033],
        [0.055, 1.49, -0.09, 0.034],
        [0, 1.49, -0.108, 0.034],
      ],
      0.02,
    );
    const volume: Field = (x, y, z) => {
      const wound = ring(Math.abs(x), y, z) - 0.004 * Math.sin(y * 170 + x * 60);
      const end = Math.max(worn(x, y, z) - 0.018, Math.abs(x - 0.045) - 0.042, y - 1.43, 1.43 - long - y, -z);
      return union(wound, end, 0.012);
    };
    return [
      {
        colour,
        volume,
        box: [-0.14, 0.14, 1.41 - long, 1.56, -0.17, 0.24],
        cell: 0.006,
        lopsided: true,
        worth: 2,
        loose: true,
      },
    ];
  };

/** `long` reaches the belt at 0.38. */
export const tie =
  ({ colour, long = 0.38 }: { colour: Colour; long?: number }): Garment =>
  ({ worn }) => {
    const end = 1.45 - long;
    const half = (y: number) => 0.011 + 0.019 * smooth(1.41, end + 0.04, y) + 0.006 * smooth(1.42, 1.45, y);
    return [
      {
        colour,
        // The knot stands out over the collar.
        volume: (x, y, z) => worn(x, y, z) - 0.008 - 0.01 * smooth(1.4, 1.42, y),
        box: [0, 0.05, end - 0.03, 1.47, 0, 0.28],
        cell: 0.0055,
        ends: [
          { at: (x, y) => Math.max(x - half(y), end + x * 1.2 - y, y - 1.452), hem: 0.008 },
          { at: (_x, _y, z) => -z },
        ],
        flat: true,
      },
    ];
  };
