// The ready-made cone while it is filled and twisted, and the finished joint.
import { type RollGame, SEGMENTS } from './hand';
import { crumbs, fillHerb } from './paper';
import { apart, downwards, type Hues, lying, type Pen, shade, tip } from './pen';

/**
 * The axis of the cone. NARROW and OPEN are half heights around it: the paper spans 278 to 322 at
 * the left end and 238 to 362 at the right.
 */
const Y = 300;
/** From the narrow end to the open one. */
const X0 = 230;
const X1 = 800;
const NARROW = 22;
const OPEN = 62;

/** How far it is filled and its end twisted, both from 0 to 1. */
export function cone(c: Pen, game: RollGame, fill: number, twist: number, hues: Hues) {
  const colour = hues.paper;
  c.beginPath();
  c.moveTo(X0, Y - NARROW);
  c.lineTo(X1, Y - OPEN);
  c.lineTo(X1, Y + OPEN);
  c.lineTo(X0, Y + NARROW);
  c.closePath();
  // The outline has to stay the current path here, since the clip that follows uses it.
  lying(
    c,
    downwards(c, Y - OPEN, Y + OPEN, [0, shade(colour, -30)], [0.45, '#ffffff'], [1, shade(colour, -50)]),
  );
  apart(c, () => {
    c.clip();
    c.globalAlpha = 0.55;
    // Herb grows from the narrow end: half full, it covers 285 of the 570 units.
    herb(c, game, (X1 - X0) * fill, hues.bud);
    c.globalAlpha = 1;
    seam(c, X0, Y - 6, X1, Y + 34);
    c.globalAlpha = twist;
    if (twist > 0) folds(c, colour);
  });
  // Reaches from 184 to 234, so it overlaps the start of the paper by 4 units and leaves no gap.
  mouthpiece(c, 184, 278, 50, 44, 6, hues.tip);
  // The open mouth is shown only until the twist begins; from then on the closed end takes its
  // place.
  if (twist > 0) twisted(c, twist, colour);
  else mouth(c, game, fill, colour, hues.bud);
}

/** The glued edge of the paper, which winds round it. */
function seam(c: Pen, x0: number, y0: number, x1: number, y1: number) {
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgb(60 44 24 / 20%)';
  c.beginPath();
  c.moveTo(x0, y0);
  c.quadraticCurveTo((x0 + x1) / 2, y0 - 4, x1, y1);
  c.stroke();
}

/** Looks into the open end. */
function mouth(c: Pen, game: RollGame, fill: number, colour: string, bud: string) {
  c.beginPath();
  c.ellipse(X1, Y, 15, OPEN, 0, 0, 2 * Math.PI);
  c.lineWidth = 6;
  c.strokeStyle = shade(colour, -8);
  c.stroke();
  apart(c, () => {
    c.fillStyle = downwards(c, Y - OPEN, Y + OPEN, [0, shade(colour, -110)], [1, shade(colour, -60)]);
    c.fill();
    c.clip();
    // Herb appears in the opening during the last tenth: its opacity is 0.5 at a fill of 0.95 and
    // full at 1.
    if (fill > 0.9) {
      c.globalAlpha = Math.min(1, 10 * fill - 9);
      // When fillHerb reports that it drew nothing, the crumbs of the last segment stand in.
      if (!fillHerb(c, 0.22, X1 - 15, Y - OPEN, 30, 2 * OPEN))
        crumbs(c, game, SEGMENTS - 1, X1 - 15, Y - OPEN, 30, 2 * OPEN, 2.4, bud);
    }
  });
}

/** Card that is rolled up: its layers show. */
function mouthpiece(c: Pen, x: number, y: number, w: number, h: number, r: number, colour: string) {
  // The clip below relies on the path that tip leaves behind.
  tip(c, x, y, w, h, r, colour);
  apart(c, () => {
    c.clip();
    c.fillStyle = downwards(
      c,
      y,
      y + h,
      [0, '#0000'],
      [0.35, 'rgb(255 255 255 / 22%)'],
      [1, 'rgb(0 0 0 / 30%)'],
    );
    c.fillRect(x, y, w, h);
  });
}

/**
 * fillHerb covers the width in one go; if it returns false, crumbs are drawn segment by segment.
 * The segment in which `w` ends is drawn whole: with 14 segments of about 41 units, a width of 100
 * gives three of them, reaching 122.
 */
function herb(c: Pen, game: RollGame, w: number, bud: string) {
  if (fillHerb(c, 0.22, X0, Y - OPEN, w, 2 * OPEN)) return;
  const step = (X1 - X0) / SEGMENTS;
  for (let i = 0; i < SEGMENTS && step * i <= w; i++)
    crumbs(c, game, i, X0 + step * i, Y - OPEN, step, 2 * OPEN, 2.4, bud);
}

/** The paper at the open end is drawn together over the herb. */
function folds(c: Pen, colour: string) {
  const over = c.createLinearGradient(X1 - 70, 0, X1, 0);
  // Appending 00 gives the same colour fully transparent. This needs `colour` as six hex digits
  // after the #; another notation would make addColorStop throw.
  over.addColorStop(0, `${colour}00`);
  over.addColorStop(0.5, colour);
  over.addColorStop(1, shade(colour, -25));
  c.fillStyle = over;
  c.fillRect(X1 - 70, Y - OPEN, 70, 2 * OPEN);
  c.lineWidth = 2;
  c.strokeStyle = 'rgb(0 0 0 / 16%)';
  c.beginPath();
  // Seven creases run together: the outermost start 51 units from the axis and end 12 from it.
  for (let i = -3; i <= 3; i++) {
    c.moveTo(X1 - 42 + 3 * Math.abs(i), Y + 17 * i);
    c.lineTo(X1, Y + 4 * i);
  }
  c.stroke();
}

function twisted(c: Pen, twist: number, colour: string) {
  // Half the height of the end shrinks from 62 to 12.4 at a full twist. The curve goes half as far
  // as its control point, so the tip sticks out by 30 then.
  const half = OPEN * (1 - 0.8 * twist);
  c.beginPath();
  c.moveTo(X1, Y - half);
  c.quadraticCurveTo(X1 + 60 * twist, Y, X1, Y + half);
  c.fillStyle = colour;
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgb(0 0 0 / 20%)';
  c.beginPath();
  // The first line shows as soon as the twist is above 0, two at 0.5 and four at 1.
  for (let j = 0; j < 4 * twist; j++) {
    c.moveTo(804 + 10 * j, Y - 30 * (1 - 0.6 * twist) + 3 * j);
    c.lineTo(812 + 10 * j, Y + 28 * (1 - 0.6 * twist) - 3 * j);
  }
  c.stroke();
}

/** Lying at the height `y`. */
export function joint(c: Pen, y: number, fat: boolean, hues: Hues) {
  const thin = 16;
  const thick = fat ? 34 : 22;
  c.beginPath();
  c.moveTo(200, y - thin);
  c.lineTo(780, y - thick);
  c.quadraticCurveTo(830, y, 780, y + thick);
  c.lineTo(200, y + thin);
  c.closePath();
  lying(
    c,
    downwards(
      c,
      y - thick,
      y + thick,
      [0, shade(hues.paper, -20)],
      [0.4, '#ffffff'],
      [1, shade(hues.paper, -60)],
    ),
  );
  apart(c, () => {
    c.clip();
    // The herb shimmers through, and the end is drawn together.
    c.globalAlpha = 0.1;
    // The return value is ignored on purpose of the signature: without a game there are no
    // segments from which crumbs could be drawn.
    fillHerb(c, 0.2, 200, y - thick, 630, 2 * thick);
    c.globalAlpha = 1;
    seam(c, 205, y - 5, 790, y + 0.5 * thick);
    creases(c, y, thick);
  });
  mouthpiece(c, 170, y - 16, 40, 32, 5, hues.tip);
}

function creases(c: Pen, y: number, half: number) {
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgb(60 44 24 / 26%)';
  c.beginPath();
  for (let i = -2; i <= 2; i++) {
    c.moveTo(752 + 5 * Math.abs(i), y + 0.42 * half * i);
    c.quadraticCurveTo(785, y + 0.3 * half * i, 806, y + 0.1 * half * i);
  }
  c.stroke();
}
