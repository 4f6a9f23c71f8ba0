// Haircuts. All lengths and places are in the head's own metres (see face/head.ts).
import { bump, lerp, smooth, type Vec } from '../../kit/numbers';
import type { Body } from '../body/body';
import { acrossHead, headSheet, onHead } from '../face/on-head';
import type { Garment } from '../sewing/garment';
import type { Sheet } from '../sewing/sheet';
import { ellipsoid, type Field, rod, tube, union } from '../shape/field';
import { besideEars, hairline } from './hairline';

/** Hairlines seen from the side: height, and how far ahead the hair begins there. */
const SHORT = [
  [-0.085, -0.052],
  [-0.05, -0.04],
  [-0.024, -0.032],
  [-0.016, 0.013],
  [0.004, 0.019],
  [0.018, 0.025],
  [0.034, 0.04],
  [0.054, 0.06],
  [0.064, 0.075],
  [0.074, 0.14],
] as const;
const DRAWN_BACK = [
  [-0.075, -0.05],
  [-0.045, -0.04],
  [-0.022, -0.032],
  [-0.01, -0.006],
  [0, 0.028],
  [0.014, 0.046],
  [0.044, 0.06],
  [0.066, 0.072],
  [0.076, 0.14],
] as const;
const OPEN = [
  [-0.12, 0.02],
  [-0.06, 0.022],
  [-0.02, 0.03],
  [0.01, 0.045],
  [0.04, 0.062],
  [0.068, 0.074],
  [0.08, 0.14],
] as const;
const FRINGE = [
  [-0.12, 0.016],
  [-0.05, 0.022],
  [-0.01, 0.032],
  [0.014, 0.05],
  [0.026, 0.068],
  [0.032, 0.14],
] as const;

/** Hair that lies on the skull: thin where it begins, then as thick as wished, combed from the crown. */
function lying(skull: Field, line: Field, thick: Field, strands = 0.0015): Field {
  return (x, y, z) => {
    const inwards = -line(x, y, z);
    const combed = strands * Math.cos(Math.atan2(x, y - 0.028) * 7 + 0.6) * smooth(0.005, 0.03, inwards);
    return skull(x, y, z) - lerp(0.003, thick(x, y, z), smooth(0, 0.03, inwards)) + combed;
  };
}

/** Parted at the side; `up` brushes it up in front. */
export const shortHair =
  ({ up = 1 }: { up?: number } = {}): Garment =>
  ({ body }) => {
    const { skull } = body.head;
    const line = hairline(SHORT);
    const quiff = tube(
      [
        [0.036, 0.076 + up * 0.002, 0.052, 0.015],
        [0.008, 0.086 + up * 0.006, 0.062 + up * 0.003, 0.018 + up * 0.003],
        [-0.028, 0.08 + up * 0.003, 0.058, 0.02],
        [-0.054, 0.062, 0.04, 0.014],
      ],
      0.02,
    );
    const crown = ellipsoid([-0.006, 0.062 + up * 0.002, -0.002], [0.074, 0.064, 0.084]);
    const volume: Field = (x, y, z) => {
      const inwards = -line(Math.abs(x), y, z);
      const close = skull(Math.abs(x), y, z) - lerp(0.003, 0.0085, smooth(0, 0.02, inwards));
      const strands = 0.0024 * Math.cos((x + z * 0.25) * 250) * smooth(0.05, 0.09, y);
      const top = union(crown(x, y, z), quiff(x, y, z), 0.016) + strands + 0.012 * smooth(0.016, 0, inwards);
      const parting =
        0.007 * bump(0.043 + z * 0.06, 0.0045, x) * smooth(-0.06, 0, z) * smooth(0.05, 0.075, y);
      return union(close - 0.004 * smooth(0.01, 0.06, y), top, 0.006) + parting;
    };
    return [
      headSheet(body, [0.105, -0.1, 0.16, -0.13, 0.115], {
        colour: 'Hair',
        volume: acrossHead(body, volume),
        cell: 0.0042,
        lopsided: true,
        ends: [{ at: onHead(body, besideEars(line)), hem: 0.011 }],
      }),
    ];
  };

/** Cut close all over. */
export const cropped =
  (): Garment =>
  ({ body }) => [close(body, 0.009)];

function close(body: Body, thick: number): Sheet {
  const line = hairline(SHORT);
  const volume = lying(body.head.skull, line, (_, y) => thick * (1 + 0.5 * smooth(0.03, 0.08, y)), 0);
  return headSheet(body, [0.1, -0.1, 0.14, -0.13, 0.115], {
    colour: 'Hair',
    volume: onHead(body, volume),
    cell: 0.0045,
    ends: [{ at: onHead(body, besideEars(line)), hem: thick }],
    worth: 4,
  });
}

/** Skin that shows through hair of a few millimetres. */
const STUBBLE: Vec = [0.62, 0.56, 0.56];

/** It grows denser from the hairline on; with an edge it would be a cap. */
function shaved(body: Body): Sheet {
  const line = hairline(SHORT);
  const grows = onHead(body, line);
  return {
    ...close(body, 0.003),
    colour: 'Skin',
    ends: [{ at: onHead(body, besideEars(line)) }],
    tint: (x, y, z) => {
      const grown = smooth(0, 0.03, -grows(x, y, z));
      return STUBBLE.map((value) => lerp(1, value, grown)) as Vec;
    },
    longestEdge: 0.02,
  };
}

interface Curls {
  /** Thickness at the crown. */
  size?: number;
  /** How low it reaches at the nape. */
  low?: number;
}
export const curls =
  ({ size = 0.045, low = -0.07 }: Curls = {}): Garment =>
  ({ body }) => {
    const { skull } = body.head;
    const line = hairline([
      [low - 0.02, -0.03],
      [low, -0.02],
      [low * 0.4 + 0.008, 0.01],
      [0.02, 0.038],
      [0.042, 0.056],
      [0.06, 0.072],
      [0.072, 0.14],
    ]);
    const volume: Field = (x, y, z) => {
      const round = size * (0.72 + 0.28 * smooth(0, 0.08, y)) * smooth(low - 0.015, low + 0.04, y);
      const lumps = Math.cos(x * 130) * Math.cos(y * 115 + 0.7) * Math.cos(z * 120 + 0.4);
      const thick = lerp(0.006, round, smooth(0, 0.035, -line(x, y, z)));
      return skull(x, y, z) - thick - 0.0045 * lumps;
    };
    return [
      headSheet(body, [0.17, low - 0.04, 0.2, -0.2, 0.15], {
        colour: 'Hair',
        volume: onHead(body, volume),
        cell: 0.006,
        ends: [{ at: onHead(body, line), hem: 0.014 }],
        worth: 3,
      }),
    ];
  };

interface Loose {
  /** How far below the eyes it ends: the jaw is at 0.1, the shoulders at 0.2. */
  length?: number;
  wavy?: number;
  fringe?: boolean;
}
/** No hair grows between the locks and the throat. */
const besideNeck: Field = (x, y, z) => Math.min(z + 0.035, 0.054 - x, -0.06 - y);

/** Worn open: from a bob to long hair that lies on the clothes. */
export const looseHair =
  ({ length = 0.12, wavy = 0, fringe = false }: Loose = {}): Garment =>
  ({ body, worn }) => {
    const { skull } = body.head;
    const line = fringe ? hairline(FRINGE) : hairline(OPEN, 0.034);
    const low = Math.min(-0.13, -length);
    const back = tube(
      [
        [0, 0.03, -0.03, 0.077],
        [0, -0.05, -0.036, 0.076],
        [0, low, -0.045, 0.068],
      ],
      0.02,
    );
    const side = tube(
      [
        [0.048, 0.05, 0.012, 0.038],
        [0.06, -0.02, 0.012, 0.031],
        [0.058, -0.08, 0.008, 0.028],
        [0.062, low, 0, 0.026],
      ],
      0.02,
    );
    const hanging: Field = (x, y, z) => {
      const inwards = -line(x, y, z);
      const waves = wavy * 0.006 * Math.sin(y * 95 + x * 30) * smooth(0.02, -0.04, y);
      const strands = 0.0016 * Math.cos((x + z * 0.6) * 210);
      const mass =
        union(back(x, y, z), side(x, y, z), 0.03) - waves + strands + 0.014 * smooth(0.02, 0, inwards);
      const parting = fringe ? 0 : 0.006 * bump(0, 0.006, x) * smooth(0.05, 0.08, y);
      const top =
        skull(x, y, z) - lerp(0.004, 0.015 + 0.005 * smooth(0.04, 0.09, y), smooth(0, 0.03, inwards));
      return union(top + parting, mass, 0.02);
    };
    const onClothes: Field = (x, y, z) =>
      Math.max(worn(x, y, z) - 0.02, Math.abs(x) - 0.095, z + 0.02, y - 1.5);
    const long = length > 0.14;
    const placed = onHead(body, hanging);
    return [
      headSheet(body, [0.13, -length - 0.02, 0.15, -0.2, 0.115], {
        colour: 'Hair',
        volume: long ? (x, y, z) => union(placed(x, y, z), onClothes(x, y, z), 0.03) : placed,
        cell: 0.0048,
        ends: [
          { at: onHead(body, line), hem: 0.013 },
          { at: onHead(body, (x, y, z) => -length - y + 0.006 * Math.cos(x * 40) - z * 0.06), hem: 0.02 },
          { at: onHead(body, besideNeck) },
        ],
        bone: long ? undefined : 'Head',
      }),
    ];
  };

/** Combed back from the face and off the ears; `more` is what it is tied to. */
function drawnBack(body: Body, more: Field, box: readonly [number, number, number, number, number]) {
  const line = hairline(DRAWN_BACK);
  const close = lying(body.head.skull, line, (_, y, z) => {
    const overEar = bump(-0.002, 0.03, y) * bump(-0.012, 0.03, z);
    return (0.013 + 0.005 * smooth(0.03, 0.09, y)) * (1 - 0.6 * overEar);
  });
  return headSheet(body, box, {
    colour: 'Hair',
    volume: onHead(body, (x, y, z) => union(close(x, y, z), more(x, y, z), 0.01)),
    cell: 0.0042,
    ends: [{ at: onHead(body, besideEars(line)), hem: 0.011 }],
  });
}

/** `high` puts the knot at the nape (0) or the crown (1). */
export const ponytail =
  ({ length = 0.2, high = 0.8 }: { length?: number; high?: number } = {}): Garment =>
  ({ body }) => {
    const knot = 0.01 + high * 0.05;
    const tail = tube(
      [
        [0, knot, -0.1, 0.014],
        [0, knot + 0.014, -0.13, 0.024],
        [0, knot - length * 0.2, -0.162, 0.035],
        [0, knot - length * 0.55, -0.16, 0.034],
        [0, knot - length * 0.82, -0.142, 0.023],
        [0, knot - length, -0.126, 0.004],
      ],
      0.02,
    );
    const combed: Field = (x, y, z) => tail(x, y, z) + 0.0022 * Math.cos(x * 330);
    return [drawnBack(body, combed, [0.11, knot - length - 0.02, 0.15, -0.22, 0.115])];
  };

export const bun =
  ({ size = 0.036, high = 0.8 }: { size?: number; high?: number } = {}): Garment =>
  ({ body }) => {
    const y = 0.02 + high * 0.08;
    const z = -0.1 - size * 0.35 + high * 0.04;
    const knot = ellipsoid([0, y, z], [size * 1.08, size, size * 0.92]);
    const twisted: Field = (x, up, ahead) =>
      knot(x, up, ahead) + 0.0022 * Math.cos(Math.atan2(x, up - y) * 4 + (ahead - z) * 160);
    return [drawnBack(body, twisted, [0.11, -0.1, 0.2, -0.2, 0.115])];
  };

/** Two braids that lie on the chest. */
export const braids =
  ({ length = 0.27 }: { length?: number } = {}): Garment =>
  ({ body }) => {
    const strand = tube(
      [
        [0.052, -0.03, -0.05, 0.013],
        [0.07, -0.08, -0.024, 0.0165],
        [0.082, -0.13, 0.018, 0.017],
        [0.082, -0.16, 0.04, 0.017],
        [0.078, -0.03 - length * 0.8, 0.062, 0.0145],
        [0.076, -0.03 - length, 0.068, 0.006],
      ],
      0.01,
    );
    const plaited = headSheet(body, [0.12, -0.06 - length, -0.01, -0.09, 0.115], {
      colour: 'Hair',
      volume: onHead(body, (x, y, z) => strand(x, y, z) - 0.004 * Math.abs(Math.sin(y * 95))),
      cell: 0.0045,
      bone: undefined,
    });
    return [drawnBack(body, () => 1, [0.11, -0.1, 0.15, -0.14, 0.115]), plaited];
  };

/** Bald on top, with a ring from ear to ear. */
export const ring =
  (): Garment =>
  ({ body }) => {
    const line = hairline(SHORT);
    const beside = besideEars(line);
    const edge: Field = (x, y, z) => Math.max(beside(x, y, z), y - 0.034 - z * 0.12);
    return [
      headSheet(body, [0.11, -0.1, 0.07, -0.14, 0.05], {
        colour: 'Hair',
        volume: onHead(
          body,
          lying(body.head.skull, edge, () => 0.012),
        ),
        cell: 0.0045,
        ends: [{ at: onHead(body, edge), hem: 0.01 }],
        worth: 4,
      }),
    ];
  };

/** Spikes from the forehead to the nape, on a shaved head. */
export const mohawk =
  (): Garment =>
  ({ body }) => {
    const spikes = Array.from({ length: 8 }, (_, i) => {
      const share = i / 7;
      const angle = lerp(62, -62, share) * (Math.PI / 180);
      const tip = 0.159 - 0.038 * Math.abs(share - 0.35);
      const [up, ahead] = [Math.cos(angle), Math.sin(angle)];
      return rod(
        [0, 0.03 + up * 0.078, -0.014 + ahead * 0.09],
        [0, 0.034 + up * tip, -0.026 + ahead * tip * 1.04],
        0.0185,
        0.0022,
      );
    });
    const comb = headSheet(body, [0.04, -0.03, 0.23, -0.23, 0.175], {
      colour: 'Hair',
      volume: onHead(body, (x, y, z) =>
        spikes.reduce((least, spike) => union(least, spike(x, y, z), 0.01), 1),
      ),
      cell: 0.0036,
      crease: 50,
    });
    return [shaved(body), comb];
  };
