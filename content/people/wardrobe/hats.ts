// Hats, helmets and what else sits on a head. All lengths in the head's own metres (see face/head.ts).
import { bump, smooth } from '../../kit/numbers';
import type { Body } from '../body/body';
import { headSheet, onHead } from '../face/on-head';
import type { Garment } from '../sewing/garment';
import type { Colour, Sheet } from '../sewing/sheet';
import { common, ellipsoid, type Field, roundBox, tube, union } from '../shape/field';

interface Hat {
  colour: Colour;
  band?: Colour;
}

/** Height above the lower edge of a hat, which sinks towards the nape by this slope. */
const above =
  (edge: number, slope = 0.16) =>
  (y: number, z: number) =>
    y + z * slope - edge;

/** Hair and skin under a hat are pressed down, and not seen. */
const pressing = (body: Body, rise: ReturnType<typeof above>): Pick<Sheet, 'hides'> => ({
  hides: onHead(body, (_, y, z) => 0.012 - rise(y, z)),
});

/** Distance to the upright wall of a hat. */
const wall: Field = (x, _, z) => (Math.hypot(x / 0.088, (z + 0.012) / 0.107) - 1) * 0.095;

/** Knitted, with a turned-up edge. */
export const beanie =
  ({ colour }: Hat): Garment =>
  ({ body }) => {
    const rise = above(0.046);
    const volume: Field = (x, y, z) => {
      const edge = 0.0065 * smooth(0.035, 0.029, rise(y, z));
      return body.head.skull(x, y, z) - 0.013 - edge - 0.012 * smooth(0.085, 0.12, y);
    };
    return [
      headSheet(body, [0.11, -0.01, 0.17, -0.15, 0.12], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, volume),
        cell: 0.0045,
        ends: [{ at: onHead(body, (_, y, z) => -rise(y, z)), hem: 0.012 }],
        patches: [{ within: onHead(body, (_, y, z) => rise(y, z) - 0.032), tint: 0.8 }],
        worth: 4,
      }),
    ];
  };

interface Brimmed extends Hat {
  /** Width of the brim, how steeply it hangs, and height of the crown. */
  brim?: number;
  droop?: number;
  crown?: number;
  /** Depth of the dent along the top. */
  dent?: number;
}
/** Straw hats, sun hats, bucket hats and fedoras differ in their measures only. */
export const brimmedHat =
  ({ colour, band, brim = 0.07, droop = 0.3, crown = 0.1, dent = 0 }: Brimmed): Garment =>
  ({ body }) => {
    const rise = above(0.056, 0.1);
    const dome = ellipsoid([0, 0.056, -0.012], [0.088, crown + 0.012, 0.107]);
    const top: Field = (x, y, z) => {
      const lid = y - 0.056 - crown + dent * bump(0, 0.03, x) * smooth(-0.1, 0.05, z);
      return Math.max(union(common(wall(x, y, z), lid, 0.03), dome(x, y, z), 0.01), -rise(y, z));
    };
    const reach = 0.1 + brim;
    return [
      headSheet(body, [0.12, 0.03, crown + 0.08, -0.15, 0.13], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, top),
        cell: 0.005,
        patches: [
          {
            within: onHead(body, (_, y, z) => rise(y, z) - 0.034),
            ...(band ? { colour: band } : { tint: 0.75 }),
          },
        ],
        worth: 4,
        crease: 62,
      }),
      headSheet(body, [reach, 0.02 - brim * droop, 0.09, -reach - 0.03, reach + 0.02], {
        colour,
        volume: onHead(body, (x, y, z) => rise(y, z) - 0.008 + Math.max(0, wall(x, y, z)) * droop),
        cell: 0.006,
        ends: [
          { at: onHead(body, (x, y, z) => wall(x, y, z) - brim), hem: 0.006 },
          { at: onHead(body, (x, y, z) => -0.006 - wall(x, y, z)) },
        ],
        worth: 6,
        longestEdge: 0.05,
        flat: true,
      }),
    ];
  };

/** A flat tongue that shades the eyes; `way` is -1 where it points back. */
function peak(way: number): Field {
  const from = way > 0 ? 0.07 : -0.095;
  const outline = ellipsoid([0, 0, from], [0.07, 0.02, 0.072]);
  return (x, y, z) => {
    const curved = Math.abs(y - 0.056 + x * x * 2.6 + (z - from) * way * 0.22) - 0.003;
    return common(outline(x, 0, z), Math.max(curved, (from - z) * way - 0.01), 0.003);
  };
}

/** With a peak in front, or turned to the back; the band is its front panel. */
export const cap =
  ({ colour, band, backwards = false }: Hat & { backwards?: boolean }): Garment =>
  ({ body }) => {
    const way = backwards ? -1 : 1;
    const rise = above(0.05);
    const visor = peak(way);
    const volume: Field = (x, y, z) => {
      const crown =
        body.head.skull(x, y, z) - 0.0125 - 0.008 * smooth(0.07, 0.11, y) * smooth(-0.05, 0.05, z * way);
      return Math.min(Math.max(crown, -rise(y, z)), visor(x, y, z));
    };
    const panel: Field = (x, y, z) => Math.max(0.01 - rise(y, z), x - 0.045 + (y - 0.06) * 0.25, -z * way);
    return [
      headSheet(body, [0.11, 0.01, 0.16, -0.2, 0.17], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, volume),
        cell: 0.0042,
        patches: band ? [{ within: onHead(body, panel), colour: band }] : undefined,
        worth: 4,
        crease: 55,
      }),
    ];
  };

/** A skipper's: wide and flat on top, with a band and a short peak. */
export const peakedCap =
  ({ colour, band = '#20283c' }: Hat): Garment =>
  ({ body }) => {
    const rise = above(0.046);
    const plate = ellipsoid([0, 0.1, 0.002], [0.108, 0.026, 0.128], [8, 0, 0]);
    const visor = peak(1);
    const volume: Field = (x, y, z) => {
      const side = common(wall(x, y, z), Math.abs(rise(y, z) - 0.025) - 0.03, 0.004);
      return Math.min(union(side, plate(x, y, z), 0.012), visor(x, y + 0.004, z));
    };
    return [
      headSheet(body, [0.13, 0.01, 0.15, -0.16, 0.17], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, volume),
        cell: 0.005,
        patches: [{ within: onHead(body, (_, y, z) => rise(y, z) - 0.032), colour: band }],
        worth: 4,
        crease: 55,
      }),
    ];
  };

/** Soft, wide and flat, drawn down to a short peak. */
export const flatCap =
  ({ colour }: Hat): Garment =>
  ({ body }) => {
    const crown = ellipsoid([0, 0.074, 0.004], [0.095, 0.042, 0.118], [9, 0, 0]);
    const rim = ellipsoid([0, 0.062, -0.012], [0.083, 0.03, 0.102]);
    const short = ellipsoid([0, 0.05, 0.088], [0.058, 0.007, 0.045], [14, 0, 0]);
    return [
      headSheet(body, [0.11, 0.02, 0.14, -0.14, 0.15], {
        ...pressing(body, above(0.056)),
        colour,
        volume: onHead(body, (x, y, z) =>
          union(union(crown(x, y, z), rim(x, y, z), 0.012), short(x, y, z), 0.006),
        ),
        cell: 0.005,
        worth: 4,
      }),
    ];
  };

/** For building sites. */
export const hardHat =
  ({ colour }: Hat): Garment =>
  ({ body }) => {
    const shell = ellipsoid([0, 0.046, -0.01], [0.096, 0.098, 0.118]);
    const rim: Field = (x, y, z) =>
      common(
        (Math.hypot(x / 0.104, (z - 0.012) / 0.142) - 1) * 0.11,
        Math.abs(y - 0.05 + Math.max(0, z) * 0.1) - 0.005,
        0.004,
      );
    const ridge = (x: number, y: number) => 0.006 * bump(0, 0.012, x) * smooth(0.07, 0.11, y);
    return [
      headSheet(body, [0.12, 0.02, 0.17, -0.15, 0.17], {
        ...pressing(body, above(0.045, 0)),
        colour,
        volume: onHead(body, (x, y, z) =>
          union(Math.max(shell(x, y, z) - ridge(x, y), 0.045 - y), rim(x, y, z), 0.006),
        ),
        cell: 0.005,
        worth: 4,
        crease: 60,
      }),
    ];
  };

/** For cyclists: long, with slots for air. */
export const bikeHelmet =
  ({ colour, band = '#22252a' }: Hat): Garment =>
  ({ body }) => {
    const shell = ellipsoid([0, 0.056, -0.012], [0.092, 0.088, 0.122]);
    const rise = above(0.05);
    const slots: Field = (x, y, z) => {
      const across = Math.min(Math.abs(x - 0.024) - 0.0085, Math.abs(x - 0.06) - 0.0075);
      return Math.max(across, 0.085 - y - z * 0.1, Math.abs(z + 0.005) - 0.075);
    };
    const helmet = headSheet(body, [0.11, 0.02, 0.16, -0.15, 0.13], {
      ...pressing(body, rise),
      colour,
      volume: onHead(body, (x, y, z) => common(shell(x, y, z), -rise(y, z), 0.012)),
      cell: 0.0045,
      patches: [{ within: onHead(body, slots), colour: band }],
      worth: 4,
    });
    const strap: Sheet = headSheet(body, [0.09, -0.13, 0.06, -0.03, 0.09], {
      colour: band,
      volume: onHead(body, (x, y, z) => body.head.bare(x, y, z) - 0.004),
      cell: 0.005,
      ends: [{ at: onHead(body, (_, y, z) => Math.abs(z - 0.022 + y * 0.12) - 0.006), hem: 0.004 }],
      flat: true,
    });
    return [helmet, strap];
  };

/** Wound around head and neck, with its ends on the clothes; the face stays free. */
export const headscarf =
  ({ colour }: Hat): Garment =>
  ({ body, worn }) => {
    const throat = tube(
      [
        [0, -0.07, -0.02, 0.07],
        [0, -0.13, -0.018, 0.076],
        [0, -0.17, -0.012, 0.08],
      ],
      0.03,
    );
    const face: Field = (x, y, z) =>
      z < 0.01 ? 0.03 : Math.hypot(x / 0.057, (y + 0.022) / 0.083) * 0.06 - 0.06;
    const wound = onHead(body, (x, y, z) => {
      const head = body.head.skull(x, y, z) - 0.014 - 0.012 * smooth(0.05, 0.1, y) * smooth(0.05, -0.05, z);
      const folds = 0.003 * Math.sin(y * 120 + z * 70 + x * 40) * smooth(-0.06, -0.12, y);
      return union(head, throat(x, y, z), 0.03) + folds;
    });
    const onClothes: Field = (x, y, z) =>
      Math.max(worn(x, y, z) - 0.014, body.neck(Math.abs(x), y, z) - 0.07);
    return [
      headSheet(body, [0.18, -0.28, 0.16, -0.18, 0.16], {
        colour,
        volume: (x, y, z) => union(wound(x, y, z), onClothes(x, y, z), 0.03),
        cell: 0.005,
        ends: [{ at: onHead(body, (x, y, z) => -face(x, y, z)), hem: 0.013 }],
        worth: 4,
        bone: undefined,
      }),
    ];
  };

/** Tied over the hair at the nape. */
export const bandana =
  ({ colour }: Hat): Garment =>
  ({ body }) => {
    const rise = above(0.034, -0.28);
    const knot = ellipsoid([0, -0.005, -0.115], [0.03, 0.014, 0.014]);
    const volume: Field = (x, y, z) =>
      union(body.head.skull(x, y, z) - 0.014 - 0.004 * smooth(0.05, 0.1, y), knot(x, y, z), 0.008);
    return [
      headSheet(body, [0.1, -0.03, 0.15, -0.15, 0.11], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, volume),
        cell: 0.0045,
        ends: [{ at: onHead(body, (_, y, z) => -rise(y, z)), hem: 0.01 }],
        worth: 4,
      }),
    ];
  };

/** A cook's tall hat. */
export const toque =
  ({ colour }: Hat): Garment =>
  ({ body }) => {
    const rise = above(0.045);
    const puff = ellipsoid([0, 0.17, -0.014], [0.115, 0.06, 0.122]);
    const pleats = (x: number, z: number) => 0.005 * Math.cos(Math.atan2(x, z + 0.014) * 14);
    return [
      headSheet(body, [0.13, 0.02, 0.25, -0.16, 0.13], {
        ...pressing(body, rise),
        colour,
        volume: onHead(body, (x, y, z) => {
          const band = common(wall(x, y, z), Math.abs(rise(y, z) - 0.055) - 0.055, 0.006);
          return union(puff(x, y, z) + pleats(x, z) * smooth(0.12, 0.17, y), band, 0.012);
        }),
        cell: 0.006,
        worth: 3,
      }),
    ];
  };

export const headphones =
  ({ colour, band = '#22252a' }: Hat): Garment =>
  ({ body }) => {
    const cup = roundBox([0.089, -0.006, -0.01], [0.014, 0.036, 0.032], 0.012, [0, 0, -6]);
    const arc = tube(
      [
        [0.094, 0.015, -0.01, 0.007],
        [0.098, 0.06, -0.01, 0.008],
        [0.078, 0.112, -0.01, 0.009],
        [0.042, 0.138, -0.01, 0.01],
        [0, 0.146, -0.01, 0.01],
      ],
      0.01,
    );
    return [
      headSheet(body, [0.13, -0.06, 0.17, -0.06, 0.04], {
        colour,
        volume: onHead(body, (x, y, z) => Math.min(cup(x, y, z), arc(x, y, z))),
        cell: 0.0045,
        patches: [{ within: onHead(body, (_, y) => 0.035 - y), colour: band }],
        worth: 4,
      }),
    ];
  };
