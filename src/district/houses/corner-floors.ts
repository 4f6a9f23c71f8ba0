// The upper floors of the corner tenement: windows in reveals, balconies, cornices, quoins and dormers.
import { Matrix4, Shape } from 'three';
import type { Random } from '../../core/rng';
import { shapeM } from '../facade/batch';
import { FH, type Front, GF, NF, type Pieces, SK, TOP, TURRET, TW } from './corner-pieces';

/**
 * Share of the windows with light behind them.
 */
const LIT = 0.45;
const WINDOW = 1.2;
/** Heights of the windows, floor by floor. */
const HEIGHTS = [2.1, 1.95, 1.95, 1.75];

interface Opening {
  floor: number;
  c: number;
  a: number;
  b: number;
  sill: number;
  head: number;
}

/**
 * Builds the wall of each floor around its openings, from the corner outwards, then the parts that
 * run over the whole height. `r` is drawn once a window in a fixed order, so another draw or
 * another order would light other windows.
 */
export function buildFloors(pieces: Pieces, front: Front, r: Random) {
  const { box, length, axes } = front;
  for (let floor = 0; floor < NF; floor++) {
    const y0 = GF + FH * floor;
    let end = 0;
    // `end` is where the last opening stopped. The columns must come in rising order, or the wall
    // between two of them would get a negative width.
    for (const c of [TURRET, ...axes]) {
      // The middle column of the front, on the three lower of these floors.
      const balcony = floor < 3 && c === axes[1];
      // The head is counted from 0.95 even over a balcony, so its door starts lower but ends level
      // with the windows beside it.
      const o: Opening = {
        floor,
        c,
        a: c - WINDOW / 2,
        b: c + WINDOW / 2,
        sill: y0 + (balcony ? 0.12 : 0.95),
        head: y0 + 0.95 + HEIGHTS[floor],
      };
      box('wall', [end, o.a], [y0, y0 + FH], [-SK, 0]);
      box('wall', [o.a, o.b], [o.head, y0 + FH], [-SK, 0]);
      box('wall', [o.a, o.b], [y0, o.sill], [-SK, 0]);
      end = o.b;
      window(front, o, r() < LIT);
      if (balcony) buildBalcony(front, c, y0 - 0.02);
      else {
        box('trim', [o.a - 0.2, o.b + 0.2], [o.sill - 0.1, o.sill], [0, 0.14]);
        box('trim', [o.a - 0.05, o.b + 0.05], [o.sill - 0.45, o.sill - 0.1], [0, 0.04]);
      }
      hood(pieces, front, o);
    }
    box('wall', [end, length], [y0, y0 + FH], [-SK, 0]);
    // The top floor has the main cornice instead.
    if (floor < 3) box('trim', [0, length], [y0 + 3.32, y0 + 3.46], [0, 0.1]);
  }

  box('trim', [TW - 0.12, TW + 0.12], [GF, TOP], [0, 0.08]);
  // Blocks of 0.34 at steps of 0.42 leave joints of 0.08. Those starting at u = 0 are drawn out
  // round the corner by the front's box, and so meet the other front's blocks.
  for (let y = GF + 0.1, i = 0; y < TOP - 0.4; y += 0.42, i++) {
    const long = i % 2 ? 0.5 : 0.75;
    box('trim', [0, long], [y, y + 0.34], [0, 0.07]);
    box('trim', [length - long, length], [y, y + 0.34], [0, 0.07]);
  }
  mainCornice(front);
  for (const c of axes) dormer(front, c);
}

function window({ box }: Front, { c, a, b, sill, head }: Opening, lit: boolean) {
  box(lit ? 'lit' : 'glass', [a, b], [sill, head], [-0.22, -0.2]);
  const bars = [-0.21, -0.15] as const;
  box('frame', [a, b], [sill, sill + 0.07], bars);
  box('frame', [a, b], [head - 0.07, head], bars);
  box('frame', [a, a + 0.07], [sill, head], bars);
  box('frame', [b - 0.07, b], [sill, head], bars);
  // The inner bars end 1 cm behind the frame's face, so that the two faces don't lie in one plane.
  box('frame', [c - 0.035, c + 0.035], [sill, head], [-0.21, -0.16]);
  box('frame', [a, b], [head - 0.55, head - 0.49], [-0.21, -0.16]);
  box('trim', [a - 0.14, a], [sill, head + 0.14], [0, 0.06]);
  box('trim', [b, b + 0.14], [sill, head + 0.14], [0, 0.06]);
  box('trim', [a, b], [head, head + 0.14], [0, 0.06]);
}

/** The best floor's windows have pediments, the next two floors' plain hoods. */
function hood(pieces: Pieces, { box, street }: Front, { floor, c, a, b, head }: Opening) {
  if (floor === 0) {
    box('trim', [a - 0.3, b + 0.3], [head + 0.25, head + 0.4], [0, 0.2]);
    // Two consoles fill the gap between the window's surround, which ends at 0.14, and the ledge
    // at 0.25.
    for (const u of [a - 0.18, b + 0.06]) box('trim', [u, u + 0.12], [head + 0.14, head + 0.25], [0, 0.14]);
    const pediment = new Shape().moveTo(-0.875, 0).lineTo(0.875, 0).lineTo(0, 0.42).closePath();
    // The quarter turn takes +z to -x, the canal's way out. Along that front u runs towards -z,
    // hence -c.
    const at = new Matrix4().makeRotationY(street ? 0 : -Math.PI / 2);
    at.setPosition(street ? c : 0, head + 0.4, street ? 0 : -c);
    pieces.add('trim', shapeM(pediment, 0.18), at);
  } else if (floor < 3) {
    box('trim', [a - 0.24, b + 0.24], [head + 0.18, head + 0.3], [0, 0.16]);
  }
}

const BALCONY = { half: 1.05, out: 0.95 };
const BALUSTER = 0.03;

/** `y` is the slab's underside. */
function buildBalcony({ box }: Front, c: number, y: number) {
  const { half, out } = BALCONY;
  const [a, b] = [c - half, c + half];
  box('trim', [a, b], [y, y + 0.16], [0, out]);
  // Two brackets, mirrored about the middle, each in two steps: deep near the wall, shallow
  // further out.
  for (const u of [a + 0.15, b - 0.27]) {
    box('trim', [u, u + 0.12], [y - 0.45, y], [0, 0.55]);
    box('trim', [u, u + 0.12], [y - 0.2, y], [0.55, 0.8]);
  }

  const thin = BALUSTER / 2;
  const edge = [out - 0.05, out] as const;
  box('iron', [a, b], [y + 1, y + 1.06], edge);
  box('iron', [a, b], [y + 0.25, y + 0.29], edge);
  // 14 gaps of 0.15 make 2.1, just the width from `a` to `b`. Another `half` needs another count.
  for (let i = 0; i < 15; i++) {
    const u = a + 0.15 * i;
    box('iron', [u - thin, u + thin], [y + 0.16, y + 1], [out - 0.04, out - 0.01]);
  }
  for (const u of [a, b]) {
    box('iron', [u - 0.025, u + 0.025], [y + 1, y + 1.06], [0, out]);
    // Starts at 1, as 0 would stand in the wall; the sixth at 0.9 reaches the front rail.
    for (let i = 1; i <= 6; i++) {
      box('iron', [u - thin, u + thin], [y + 0.16, y + 1], [0.15 * i - thin, 0.15 * i + thin]);
    }
  }
}

function mainCornice({ box, length }: Front) {
  box('trim', [0, length], [TOP - 0.55, TOP - 0.35], [0, 0.18]);
  // Starts at 0.2: a block at u = 0 would be drawn out by 0.3 round the corner.
  for (let u = 0.2; u < length - 0.1; u += 0.36) {
    box('trim', [u, u + 0.16], [TOP - 0.35, TOP - 0.15], [0, 0.3]);
  }
  box('trim', [0, length], [TOP - 0.15, TOP + 0.1], [0, 0.55]);
  box('trim', [0, length], [TOP + 0.1, TOP + 0.22], [0, 0.62]);
}

function dormer({ box }: Front, c: number) {
  const [a, b] = [c - 0.7, c + 0.7];
  // Behind the wall's face by 0.35, and starting above the cornice, which ends at TOP + 0.22.
  box('trim', [a, b], [TOP + 0.35, TOP + 2], [-1.75, -0.35]);
  box('roof', [a - 0.12, b + 0.12], [TOP + 2, TOP + 2.14], [-1.85, -0.23]);
  box('glass', [a + 0.2, b - 0.2], [TOP + 0.6, TOP + 1.8], [-0.35, -0.33]);
  box('frame', [c - 0.03, c + 0.03], [TOP + 0.6, TOP + 1.8], [-0.33, -0.31]);
}
