import { stroke } from '../kit/curve';
import { wood } from '../kit/inks';
import { leaf } from '../kit/leaf';
import { letters, type Typeface, typeface } from '../kit/letters';
import { clouds, hills } from '../kit/noise';
import { type Pen, Press } from '../kit/press';

/** A broadside from the type drawer: every letter of the third word is cut one size larger than the last. */
const GREEN = '#1f5136';
const RED = '#cf4128';
const LEFT = 52;
const RIGHT = 716;

export function pCalm() {
  return new Press(768, 1024, '#eee3cb')
    .print(GREEN, greenType, { ink: wood(2, 0.6) })
    .print(RED, redType, { ink: wood(9, 0.5), off: [1, -1] })
    .age(([r, g, b], x, y) => {
      const pulp = 0.97 + 0.05 * clouds(x / 3, y / 3, 1) - 0.06 * Number(hills(x / 2, y / 5, 3) > 0.94);
      return [r * pulp, g * pulp, b * pulp];
    })
    .finish();
}

function greenType(pen: Pen) {
  const slab = typeface('alfa-slab-one');
  const tall = typeface('league-gothic');
  const fat = typeface('abril-fatface');
  pen.fill(letters('KEEP', slab, { x: LEFT, y: 196, width: RIGHT - LEFT, height: 142 }));
  pen.fill(letters('CALM', tall, { x: LEFT, y: 352, width: 470, height: 134 }));

  const sizes: [string, Typeface, number][] = [
    ['G', slab, 138],
    ['R', tall, 216],
    ['O', fat, 316],
    ['W', tall, 436],
  ];
  const width = (RIGHT - LEFT - 36) / 4;
  for (const [i, [letter, face, height]] of sizes.entries()) {
    pen.fill(letters(letter, face, { x: LEFT + i * (width + 12), y: 820, width, height }));
  }
  seedling(pen, RIGHT - width / 2, 474);
}

/** Comes up out of the W. */
function seedling(pen: Pen, x: number, y: number) {
  pen.fill(
    stroke([
      [x, y, 10],
      [x - 3, y - 90, 8],
      [x + 4, y - 186, 6],
    ]),
  );
  for (const [dx, dy, turn, size] of [
    [-3, -112, -1.2, 80],
    [-2, -122, 1.2, 80],
    [4, -178, 0.06, 92],
  ]) {
    pen.save();
    pen.translate(x + dx, y + dy);
    pen.rotate(turn);
    pen.fill(leaf({ size, fingers: 5, girth: 0.15, teeth: 6, stalk: 0 }));
    pen.restore();
  }
}

function redType(pen: Pen) {
  pen.fill(letters('&', typeface('abril-fatface'), { x: LEFT + 2, y: 586, width: 208, height: 152 }));
  pen.fill(letters('ON', typeface('alfa-slab-one'), { x: LEFT, y: 972, width: RIGHT - LEFT, height: 128 }));
}
