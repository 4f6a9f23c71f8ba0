// The ground floor of the corner tenement: rusticated piers with a café's door, shop windows and the gate between them.
import { type Front, GF, type Pieces, SK, TURRET } from './corner-pieces';

interface Opening {
  kind: 'door' | 'gate' | 'shop';
  a: number;
  b: number;
  bottom: number;
  top: number;
}

/** Glass stands back in its opening, framed to both sides. */
const PANE = [-0.2, -0.18] as const;
const FRAME = [-0.24, -0.12] as const;
/**
 * Level with the pane's front, so what lies on a leaf starts at -0.18.
 */
const LEAF = [-0.24, -0.18] as const;

/**
 * Lays out the openings first, then fills the piers between them, then each opening. The street
 * has the door at the corner, two shop windows and the gate; the canal has four shop windows.
 */
export function buildGround(pieces: Pieces, front: Front) {
  const { box, length, street, axes } = front;
  const openings = [TURRET, ...axes].map((c, i): Opening => {
    // The first column is the turret's, and its opening is 0.1 narrower than the rest.
    const half = i ? 1.05 : 1;
    const kind = street && i === 0 ? 'door' : street && i === axes.length ? 'gate' : 'shop';
    const top = kind === 'gate' ? 3.5 : 3.6;
    return { kind, a: c - half, b: c + half, bottom: kind === 'shop' ? 0.6 : 0, top };
  });

  let end = 0;
  // The empty opening at `length` closes the last pier. On the street the piers are 0 to 0.6, 2.6
  // to 3.6, 5.7 to 6.35, 8.45 to 9.1 and 11.2 to 11.5.
  for (const { a, b } of [...openings, { a: length, b: length }]) {
    if (a - end > 0.01) pier(front, end, a);
    end = b;
  }
  openings.forEach((o, i) => {
    const { a, b, bottom, top } = o;
    box('plinth', [a, b], [top, GF], [-SK, 0.05]);
    box('trim', [a - 0.1, b + 0.1], [top + 0.02, top + 0.2], [0, 0.1]);
    if (o.kind === 'gate') gate(front, o);
    else if (o.kind === 'door') cafeDoor(front, o);
    else {
      box('plinth', [a, b], [0, bottom], [-SK, 0.02]);
      shopWindow(front, o);
      // The turret's window has no awning.
      if (!street && i) awning(pieces, front, o);
    }
  });

  box('trim', [0, length], [GF - 0.25, GF + 0.05], [0, 0.22]);
  box('trim', [0, length], [GF + 0.05, GF + 0.15], [0, 0.12]);
}

function pier({ box }: Front, a: number, b: number) {
  box('plinth', [a, b], [0, 0.45], [-SK, 0.08]);
  box('joint', [a, b], [0.45, GF], [-SK, 0]);
  // Blocks of 0.44 at steps of 0.5 stand out before the joint's plane, which shows in the gaps of
  // 0.06. The last one ends at 4.42, behind the cornice.
  for (let y = 0.45; y < GF - 0.3; y += 0.5) {
    box('plinth', [a + 0.02, b - 0.02], [y + 0.03, y + 0.47], [0, 0.06]);
  }
}

/**
 * One slab makes both leaves, and the iron strip is the seam. The heights are written out, so they
 * must follow the gate's `top` of 3.5 if that changes.
 */
function gate({ box }: Front, { a, b }: Opening) {
  const middle = (a + b) / 2;
  box('wood', [a + 0.05, b - 0.05], [0, 2.9], [-0.24, -0.16]);
  box('iron', [middle - 0.02, middle + 0.02], [0.2, 2.8], [-0.16, -0.14]);
  for (const [from, to] of [
    [a + 0.05, middle],
    [middle, b - 0.05],
  ]) {
    for (const y of [0.35, 1.55]) box('wood', [from + 0.2, to - 0.15], [y, y + 1], [-0.16, -0.13]);
  }
  box('glass', [a + 0.05, b - 0.05], [2.9, 3.48], PANE);
  // Covers the line at 2.9 where wood and glass meet.
  box('wood', [a + 0.05, b - 0.05], [2.88, 2.98], [-0.24, -0.13]);
}

function cafeDoor({ box }: Front, { a, b, top }: Opening) {
  box('shopF', [a, a + 0.08], [0, top], FRAME);
  box('shopF', [b - 0.08, b], [0, top], FRAME);
  box('shopF', [a, b], [top - 0.1, top], FRAME);
  box('shopF', [a, b], [2.95, 3.03], FRAME);
  box('shopG', [a + 0.08, b - 0.08], [3.03, top - 0.1], PANE);
  for (const [from, to] of [
    [a + 0.08, a + 0.42],
    [b - 0.42, b - 0.08],
  ]) {
    box('shopG', [from, to], [0.5, 2.95], PANE);
    box('shopF', [from, to], [0, 0.5], LEAF);
  }
  // Between two side lights of 0.34: in an opening of 2 the leaf is 1.16 wide.
  box('shopF', [a + 0.42, b - 0.42], [0, 2.95], LEAF);
  // The leaf is solid, so its glass is laid on the front, 1 cm thick.
  box('shopG', [a + 0.58, b - 0.58], [1, 2.75], [-0.18, -0.17]);
  box('iron', [b - 0.62, b - 0.56], [1.1, 1.5], [-0.18, -0.1]);
  box('plinth', [a - 0.15, b + 0.15], [0, 0.16], [-0.2, 0.42]);
}

function shopWindow({ box }: Front, { a, b, bottom, top }: Opening) {
  const middle = (a + b) / 2;
  box('shopG', [a + 0.05, b - 0.05], [bottom, top], PANE);
  box('shopF', [a, b], [bottom, bottom + 0.12], FRAME);
  box('shopF', [a, b], [top - 0.1, top], FRAME);
  box('shopF', [a, a + 0.08], [bottom, top], FRAME);
  box('shopF', [b - 0.08, b], [bottom, top], FRAME);
  box('shopF', [a, b], [top - 0.75, top - 0.68], FRAME);
  // Ends within the crossbar; the pane above it stays undivided.
  box('shopF', [middle - 0.04, middle + 0.04], [bottom, top - 0.7], FRAME);
}

const AWNING = { out: 0.12, length: 1.5, tilt: 0.32 };

/** Only the canal's front has them, and there the way out of the wall is -x. */
function awning(pieces: Pieces, { box }: Front, { a, b, top }: Opening) {
  const { out, length, tilt } = AWNING;
  // Middle of the sloping cloth, not its edge: 0.12 + 0.95 * 0.75 is about 0.83 from the wall.
  // With `top` at 3.6 its height is about 3.34.
  const n = out + (Math.cos(tilt) * length) / 2;
  const y = top - 0.02 - (Math.sin(tilt) * length) / 2;
  // Goes past the front's own box, which cannot tilt. As the way out is -x, a positive tilt lowers
  // the outer edge, here to about 3.11.
  pieces.box('awn', length, 0.06, b - a + 0.3, -n, y, -(a + b) / 2, tilt);
  box('iron', [a - 0.15, b + 0.15], [top - 0.05, top + 0.01], [0, 0.16]);
}
