// Pots, lamps, tools and signs, each drawn about the point that it is given.
import { Path2D } from '@napi-rs/canvas';
import { ellipse, type Point, polygon, smooth, stroke } from '../pictures/kit/curve';
import { INK, mix, type Pen } from './plate';

/** Filled and outlined. */
export function paint(pen: Pen, shape: Path2D, colour: string, line = 1.6) {
  // The fill goes first so that the outline lies whole on top of it. A `line` of 0 leaves the
  // outline out, as `jar` needs for its first coat. The colours and the width set here stay on the
  // pen afterwards.
  pen.fillStyle = colour;
  pen.fill(shape);
  if (!line) return;
  pen.strokeStyle = INK.line;
  pen.lineWidth = line;
  pen.stroke(shape);
}

/**
 * (x, y) is the top left corner here, not a middle, so callers subtract half the width themselves.
 */
export function rounded(x: number, y: number, width: number, height: number, radius: number): Path2D {
  const path = new Path2D();
  path.roundRect(x, y, width, height, radius);
  return path;
}

/**
 * The first `lineTo` on an empty path only sets the start, so no `moveTo` is needed. Dash and cap
 * come from the pen as it stands, which `dashes` and `lens` rely on.
 */
export function line(pen: Pen, points: Point[], colour: string = INK.line, width = 2) {
  pen.strokeStyle = colour;
  pen.lineWidth = width;
  pen.beginPath();
  for (const [x, y] of points) pen.lineTo(x, y);
  pen.stroke();
}

/** The middle of its soil lies at (x, y). */
export function pot(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  colour: string = INK.pot,
  soil: string = INK.soil,
) {
  // Half the width, the height and half the depth of the round parts: a width of 100 gives 50, 72
  // and 15.
  const w = width / 2;
  const h = width * 0.72;
  const d = w * 0.3;
  const body = smoothPot(x, y, w, h, d);
  pen.fillStyle = 'rgba(30,25,15,.18)';
  pen.fill(ellipse(x + w * 0.15, y + h + d * 0.35, w * 1.05, d * 0.8));
  paint(pen, body, colour);
  pen.save();
  pen.clip(body);
  pen.globalAlpha = 0.2;
  pen.fillStyle = INK.white;
  pen.fillRect(x - w * 0.82, y, w * 0.24, h + d);
  pen.restore();
  // The rim covers the straight top edge of the body, and the slightly smaller soil then leaves a
  // ring of it showing.
  paint(pen, ellipse(x, y, w * 1.08, d * 1.12), mix(colour, INK.white, 0.16));
  paint(pen, ellipse(x, y + 1, w * 0.96, d * 0.92), soil, 1);
  pen.fillStyle = mix(soil, INK.white, 0.25);
  // Crumbs on a spiral: turning 2.4 radians each time keeps them from lining up, and the square
  // root spreads them evenly over the area. The last one lies at about 0.85 of the radius, still
  // within the soil.
  for (let i = 0; i < 26; i++) {
    const a = i * 2.4;
    const r = Math.sqrt((i + 0.5) / 26) * 0.86;
    pen.fill(ellipse(x + w * r * Math.cos(a), y + 1 + d * 0.88 * r * Math.sin(a), 1.6, 1));
  }
}

function smoothPot(x: number, y: number, w: number, h: number, d: number) {
  const points: Point[] = [[x - w * 1.04, y]];
  for (let i = 0; i <= 12; i++) {
    // The angle runs from π down to 0, and since y grows downwards the sine bulges the bottom out:
    // i = 0 is the left corner, i = 6 the lowest point, i = 12 the right corner.
    const a = Math.PI - (Math.PI * i) / 12;
    points.push([x + w * 0.78 * Math.cos(a), y + h + d * 0.72 * Math.sin(a)]);
  }
  points.push([x + w * 1.04, y]);
  return polygon(points);
}

/** A panel on its cords, with its light falling down to `floor`. */
export function lamp(pen: Pen, x: number, y: number, width: number, floor: number, strength = 0.55) {
  const w = width / 2;
  // The glow is painted before cords and panel so that it never tints them; it fades from
  // `strength` at the panel to nothing at `floor`.
  const glow = pen.createLinearGradient(0, y, 0, floor);
  glow.addColorStop(0, `rgba(255,240,170,${strength})`);
  glow.addColorStop(1, 'rgba(255,240,170,0)');
  pen.fillStyle = glow;
  pen.fill(
    polygon([
      [x - w, y + 8],
      [x + w, y + 8],
      [x + w * 1.7, floor],
      [x - w * 1.7, floor],
    ]),
  );
  // The cords end at the fixed height 22 whatever y is, so the panel must hang lower than that.
  for (const side of [-1, 1])
    line(
      pen,
      [
        [x + side * w * 0.7, y - 8],
        [x + side * w * 0.25, 22],
      ],
      INK.line,
      1.4,
    );
  const body = polygon([
    [x - w, y - 8],
    [x + w, y - 8],
    [x + w, y + 6],
    [x - w, y + 6],
  ]);
  paint(pen, body, INK.pot);
  pen.fillStyle = '#ffe98f';
  // Nine lights, each narrower than its step: for a width of 100 they are 6.9 wide and 10 apart.
  for (let i = 0; i < 9; i++) pen.fillRect(x - w * 0.9 + (i * w * 1.8) / 9, y + 3, (w * 1.8) / 13, 4.5);
}

/** A bent arrow: what is done. */
export function arrow(pen: Pen, points: [Point, Point, Point], colour: string = INK.rust, width = 5) {
  const [a, b, c] = points;
  // A quadratic curve arrives along the line from its middle point to its end, so this angle makes
  // the head continue the bend.
  const turn = Math.atan2(c[1] - b[1], c[0] - b[0]);
  const head = width * 3.2;
  const draw = (ink: string, extra: number) => {
    pen.strokeStyle = pen.fillStyle = ink;
    pen.lineWidth = width + extra;
    pen.beginPath();
    pen.moveTo(...a);
    // The shaft stops short of the tip, so its blunt end is hidden in the head. With a width of 5
    // the head is 16 long and the shaft ends 9.6 before the point.
    pen.quadraticCurveTo(...b, c[0] - Math.cos(turn) * head * 0.6, c[1] - Math.sin(turn) * head * 0.6);
    pen.stroke();
    const tip = polygon([
      c,
      [c[0] - head * Math.cos(turn - 0.5), c[1] - head * Math.sin(turn - 0.5)],
      [c[0] - head * Math.cos(turn + 0.5), c[1] - head * Math.sin(turn + 0.5)],
    ]);
    pen.fill(tip);
    pen.lineWidth = 1 + extra;
    pen.stroke(tip);
  };
  // The wider white pass must come first; it leaves a pale edge of 2 on both sides of the coloured
  // one.
  draw(INK.white, 4);
  draw(colour, 0);
}

/** Open scissors whose blades meet at (x, y), coming from the side that the angle names. */
export function scissors(pen: Pen, x: number, y: number, angle: number, size = 90) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
  // Everything below is drawn for a size of 90 about the origin; scaling stretches the line widths
  // too.
  pen.scale(size / 90, size / 90);
  for (const side of [1, -1]) {
    pen.save();
    pen.rotate(side * 0.2);
    paint(
      pen,
      smooth([
        [-14, side * 1],
        [20, side * -7],
        [48, side * -5],
        [50, side * 4],
        [20, side * 4],
      ]),
      '#c9d1cc',
      1.8,
    );
    // The blade's turn is undone here because the handles carry their own tilt.
    pen.restore();
    pen.lineWidth = 8.5;
    pen.strokeStyle = INK.line;
    pen.stroke(ellipse(78, side * 17, 21, 11, side * 0.35));
    pen.lineWidth = 5.5;
    pen.strokeStyle = INK.rust;
    pen.stroke(ellipse(78, side * 17, 21, 11, side * 0.35));
  }
  paint(pen, ellipse(46, 0, 4, 4), INK.steel);
  pen.restore();
}

/** How far apart two heights are. */
export function measure(pen: Pen, x: number, from: number, to: number) {
  line(
    pen,
    [
      [x, from],
      [x, to],
    ],
    INK.rust,
    4,
  );
  for (const y of [from, to])
    line(
      pen,
      [
        [x - 13, y],
        [x + 13, y],
      ],
      INK.rust,
      4,
    );
}

/** Where to cut. */
export function dashes(pen: Pen, from: Point, to: Point) {
  pen.save();
  // `line` inherits the dashes, and both passes start at `from`, so each rust dash sits in the
  // middle of a white one. The restore keeps the pattern from later lines.
  pen.setLineDash([9, 7]);
  line(pen, [from, to], INK.white, 7);
  line(pen, [from, to], INK.rust, 3.5);
  pen.restore();
}

export function drop(pen: Pen, x: number, y: number, size: number, colour = '#5f9fb5') {
  const shape = smooth([
    [x, y - size],
    [x + size * 0.3, y - size * 0.35],
    [x + size * 0.52, y + size * 0.2],
    [x, y + size * 0.68],
    [x - size * 0.52, y + size * 0.2],
    [x - size * 0.3, y - size * 0.35],
  ]);
  paint(pen, shape, colour);
  line(
    pen,
    [
      [x - size * 0.26, y + size * 0.12],
      [x - size * 0.1, y + size * 0.4],
    ],
    INK.white,
    size * 0.1,
  );
}

/** A round close-up with a rim; `draw` works inside it, about its middle. */
export function lens(
  pen: Pen,
  x: number,
  y: number,
  r: number,
  ground: string,
  draw: () => void,
  handle = false,
) {
  if (handle) {
    pen.lineCap = 'round';
    line(
      pen,
      [
        [x + r * 0.72, y + r * 0.72],
        [x + r * 1.45, y + r * 1.45],
      ],
      INK.line,
      17,
    );
    line(
      pen,
      [
        [x + r * 0.78, y + r * 0.78],
        [x + r * 1.43, y + r * 1.43],
      ],
      INK.rust,
      12,
    );
  }
  // `draw` gets the middle of the lens as its origin, and whatever it paints beyond the rim is cut
  // off.
  pen.save();
  const rim = ellipse(x, y, r, r);
  pen.fillStyle = ground;
  pen.fill(rim);
  pen.clip(rim);
  pen.translate(x, y);
  draw();
  pen.restore();
  // The rim waits until the clip is lifted, or its outer half would be lost; it also covers the
  // cut edge of the contents.
  pen.lineWidth = 8;
  pen.strokeStyle = INK.line;
  pen.stroke(rim);
  pen.lineWidth = 4.5;
  pen.strokeStyle = INK.white;
  pen.stroke(rim);
}

/** A clock face whose light hours are bright; the lamps switch on at the left. */
export function clock(pen: Pen, x: number, y: number, r: number, light: number) {
  paint(pen, ellipse(x, y, r, r), '#33405a', 2.4);
  const from = -Math.PI;
  pen.beginPath();
  pen.moveTo(x, y);
  // Angles grow clockwise on the canvas: 12 hours of light end at the right, 18 at the bottom. The
  // radius is 2 smaller to spare the outline.
  pen.arc(x, y, r - 2, from, from + (2 * Math.PI * light) / 24);
  pen.closePath();
  pen.fillStyle = '#f5d36b';
  pen.fill();
  for (let i = 0; i < 24; i++) {
    const a = (i * Math.PI) / 12;
    const l = i % 6 ? 0.9 : 0.8;
    line(
      pen,
      [
        [x + r * l * Math.cos(a), y + r * l * Math.sin(a)],
        [x + r * 0.96 * Math.cos(a), y + r * 0.96 * Math.sin(a)],
      ],
      i % 6 ? 'rgba(43,52,35,.5)' : INK.line,
      2,
    );
  }
  paint(pen, ellipse(x, y, r * 0.09, r * 0.09), INK.rust);
}

/** A closed jar standing on (x, y), full of buds. */
export function jar(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  bud: (x: number, y: number, r: number) => void,
) {
  const w = width / 2;
  const h = width * 1.32;
  const glass = rounded(x - w, y - h, width, h, w * 0.32);
  // Only the glass tint; the outline follows after the buds so that they don't cover it.
  paint(pen, glass, 'rgba(245,250,240,.55)', 0);
  pen.save();
  pen.clip(glass);
  // Rows are stacked from the bottom up, odd ones shifted sideways. Buds at the sides reach past
  // the glass and are trimmed by the clip.
  for (let row = 0; row < 5; row++)
    for (let i = 0; i < 4; i++)
      bud(x - w * 0.72 + i * w * 0.48 + (row % 2) * w * 0.2, y - h * 0.1 - row * h * 0.165, w * 0.3);
  pen.restore();
  paint(pen, glass, 'rgba(255,255,255,.08)', 2.6);
  line(
    pen,
    [
      [x - w * 0.78, y - h * 0.8],
      [x - w * 0.78, y - h * 0.25],
    ],
    'rgba(255,255,255,.8)',
    w * 0.11,
  );
  paint(pen, rounded(x - w * 0.88, y - h - w * 0.3, width * 0.88, w * 0.36, 5), INK.ochre, 2.6);
}

/** A seed lying along the angle. */
export function seed(pen: Pen, x: number, y: number, size: number, angle = 0.4) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
  const shape = smooth([
    [-size, 0],
    [-size * 0.3, -size * 0.66],
    [size * 0.6, -size * 0.5],
    [size * 1.05, 0],
    [size * 0.6, size * 0.5],
    [-size * 0.3, size * 0.66],
  ]);
  paint(pen, shape, '#a98a5d');
  // Clipping after the outline is painted keeps that whole, while the streaks, which are longer
  // than the seed is high, end at its edge.
  pen.clip(shape);
  for (let i = 0; i < 7; i++)
    line(
      pen,
      [
        [-size * 0.8 + i * size * 0.28, -size * 0.7],
        [-size * 0.6 + i * size * 0.28, -size * 0.1 - (i % 3) * size * 0.12],
        [-size * 0.85 + i * size * 0.3, size * 0.5],
      ],
      '#5f4629',
      size * 0.07,
    );
  pen.restore();
}

/** A string or wire from a shoot down to its hold. */
export function string(pen: Pen, from: Point, to: Point) {
  // The midpoint moved a little right and down, so the string isn't quite straight: from (100, 50)
  // to (100, 250) it bends at (104, 153).
  const sag: Point = [(from[0] + to[0]) / 2 + 4, (from[1] + to[1]) / 2 + 3];
  line(pen, [from, sag, to], INK.line, 4);
  line(pen, [from, sag, to], INK.ochre, 2.2);
  paint(pen, ellipse(...from, 5, 5), INK.ochre, 1.4);
}

/**
 * `stroke` is the imported helper, not the pen's method: it turns the points into a closed shape
 * that `paint` can fill and outline.
 */
export const root = (pen: Pen, points: [number, number, number][]) =>
  paint(pen, stroke(points), INK.white, 1.4);
