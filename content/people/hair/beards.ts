// Beards. All lengths and places are in the head's own metres (see face/head.ts).
import { clamp, lerp, smooth } from '../../kit/numbers';
import { headSheet, onHead } from '../face/on-head';
import type { Garment } from '../sewing/garment';
import { profile } from '../shape/curve';
import { ellipsoid, type Field, tube, union } from '../shape/field';
import { besideEars } from './hairline';

interface Beard {
  /** From stubble at 0 to a full beard at 1. */
  full?: number;
  /** Metres by which it hangs below the chin. */
  long?: number;
}

function moustacheOf(mouth: number): Field {
  return tube(
    [
      [0, mouth + 0.0135, 0.09, 0.0062],
      [0.014, mouth + 0.0115, 0.088, 0.007],
      [0.03, mouth - 0.002, 0.076, 0.0058],
      [0.036, mouth - 0.017, 0.064, 0.002],
    ],
    0.006,
  );
}

export const moustache =
  (): Garment =>
  ({ body }) => {
    const { mouth } = body.head;
    const hair = moustacheOf(mouth.y);
    return [
      headSheet(body, [0.05, mouth.y - 0.03, mouth.y + 0.03, 0.05, 0.11], {
        colour: 'Hair',
        volume: onHead(body, hair),
        cell: 0.003,
        worth: 10,
      }),
    ];
  };

/** Over jaw and chin, up to the ears, with a moustache. */
export const beard =
  ({ full = 1, long = 0 }: Beard = {}): Garment =>
  ({ body }) => {
    const { bare, mouth, chin } = body.head;
    const hanging = ellipsoid([0, chin + 0.004 - long * 0.5, 0.06], [0.04, 0.034 + long * 0.5, 0.036]);
    const moustache = moustacheOf(mouth.y);
    const upper = profile([
      [0, -0.052],
      [0.01, -0.052],
      [0.022, -0.055],
      [0.032, -0.066],
      [0.045, -0.056],
      [0.06, -0.03],
      [0.075, 0.03],
    ]);
    const edge: Field = (x, y, z) => {
      const [inner, outer] = [upper(clamp(x - 0.003, 0, 0.075)), upper(clamp(x + 0.003, 0, 0.075))];
      const below = z > 0 ? (y - (inner + outer) / 2) / Math.hypot(1, (outer - inner) / 0.006) : 0.02;
      const lips = 0.0115 - Math.hypot(x / 1.9, y - mouth.y + 0.0025);
      const skin = Math.max(below, lips, 0.002 - z);
      return full < 0.3 ? skin : Math.min(skin, moustache(x, y, z) - 0.0015);
    };
    const free = besideEars(edge);
    const volume: Field = (x, y, z) => {
      const shell = bare(x, y, z) - lerp(0.003, 0.004 + full * 0.006, smooth(0, 0.016, -free(x, y, z)));
      if (full < 0.3) return shell;
      return union(
        shell - 0.0015 * Math.sin(x * 260),
        union(hanging(x, y, z), moustache(x, y, z), 0.004),
        0.01,
      );
    };
    return [
      headSheet(body, [0.085, -0.17 - long, 0.035, -0.01, 0.12], {
        colour: 'Hair',
        volume: onHead(body, volume),
        cell: 0.0032,
        ends: [{ at: onHead(body, free), hem: 0.002 + full * 0.01 }],
        worth: 7,
        longestEdge: 0.05,
      }),
    ];
  };
