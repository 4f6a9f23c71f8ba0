// The slot machine's screen: reels, stake and win.
import { once } from '../../room/lazy';
import { fmtZ } from './money';
import { NS, type SlotState, STRIP, SYM } from './slot';
import { drawSym } from './symbols';

type Pen = CanvasRenderingContext2D;

/** The screen in its own units; the canvas has `SHARP` pixels for each, because the player sees it large. */
export const SW = 256;
export const SH = 200;
export const SHARP = 2;
/**
 * Height of one stop; the opening of 150 shows exactly three.
 */
const CELL = 50;

/** The opening of a reel. */
const TOP = 14;
const WIDE = 72;
const HIGH = 150;
/**
 * With STEP the reels start at 12, 92 and 172; the last ends at 244, which leaves 12 on the right
 * too.
 */
const FIRST = 12;
const STEP = 80;

/** A win of this many stakes is a big one. */
const BIG = 18;

const RED = '#ff4a3a';
const GOLD = '#ffe36a';

/** `credit` is money that the one who plays can spend here, `who` a line at the top. */
export function slotDraw(c: Pen, S: SlotState, credit: number | null, who?: string) {
  // Everything is drawn in units of SW by SH and no scale is set here, so the caller's pen must
  // already carry it. This fill also wipes the previous frame.
  c.fillStyle = '#0a0806';
  c.fillRect(0, 0, SW, SH);
  for (let k = 0; k < 3; k++) reel(c, FIRST + STEP * k, S.pos[k]);
  payLine(c, S);
  footer(c, S, credit);
  c.textAlign = 'center';
  // Measured against the stake that brought the win, because S.bet may already be set for the next
  // spin. At a stake of 5 the banner needs 18 × 5 = 90.
  if (S.show > 0 && S.lastWin >= BIG * S.lastBet) {
    c.fillStyle = 'rgba(0,0,0,.6)';
    c.fillRect(30, 66, 196, 40);
    c.font = 'bold 22px monospace';
    c.fillStyle = GOLD;
    c.fillText('WIELKA WYGRANA!', 128, 93, 190);
  }
  if (!who) return;
  c.fillStyle = 'rgba(0,0,0,.5)';
  c.fillRect(0, 0, SW, 12);
  c.font = 'bold 9px monospace';
  c.fillStyle = '#e9dcbc';
  c.fillText(who, 128, 9);
}

function reel(c: Pen, x: number, pos: number) {
  // The whole part picks the stop, the fraction shifts the strip upwards. At pos 3.25 stop 3 is
  // drawn at y = 64 - 12.5 = 51.5, and stop 5 comes in from below at 151.5.
  const stop = Math.floor(pos);
  c.drawImage(drum(), x, TOP, WIDE, HIGH);
  c.save();
  // Cells at the edges are only partly in view; without the clip they would be painted over the
  // frame and the footer.
  c.beginPath();
  c.rect(x, TOP, WIDE, HIGH);
  c.clip();
  for (let j = -2; j <= 2; j++) {
    // The source is measured in the atlas's real pixels, hence SHARP. The double remainder keeps
    // the index in range below zero as well: stop 0 with j = -2 gives -2 + 28 = 26.
    const from = CELL * SHARP * STRIP[(((stop + j) % NS) + NS) % NS];
    const y = 64 + (j - (pos - stop)) * CELL;
    c.drawImage(atlas(), from, 0, CELL * SHARP, CELL * SHARP, x + 11, y, CELL, CELL);
  }
  c.restore();
  // Comes after the symbols so that it darkens them too, as if the drum curved away.
  c.drawImage(shade(), x, TOP, WIDE, HIGH);
  c.strokeStyle = '#c99a2e';
  c.lineWidth = 2;
  c.strokeRect(x - 1, TOP - 1, WIDE + 2, HIGH + 2);
}

function payLine(c: Pen, { show }: SlotState) {
  // Changes six times a second while the win is shown: 2.9 gives floor(17.4) = 17, odd, so gold;
  // 2.8 gives 16, so red.
  const flash = show > 0 && Math.floor(6 * show) % 2;
  c.strokeStyle = flash ? GOLD : 'rgba(220,30,30,.85)';
  c.lineWidth = flash ? 4 : 2;
  c.beginPath();
  // The middle of the opening, 14 + 75, which is also the middle of a cell resting at y = 64.
  c.moveTo(6, 89);
  c.lineTo(250, 89);
  c.stroke();
}

function footer(c: Pen, S: SlotState, credit: number | null) {
  c.fillStyle = '#000';
  c.fillRect(0, 168, SW, 32);
  c.textAlign = 'left';
  c.font = 'bold 11px monospace';
  c.fillStyle = '#9b8f73';
  c.fillText('KREDYT', 8, 180);
  c.fillText('STAWKA', 102, 180);
  c.fillText('WYGRANA', 174, 180);
  c.font = 'bold 14px monospace';
  c.fillStyle = RED;
  // A rich player's balance would run into the stake.
  c.fillText(credit === null ? '---' : fmtZ(credit), 8, 195, 84);
  c.fillText(fmtZ(S.bet), 102, 195);
  // Only a win turns gold; a zero stays in the red set above.
  if (S.win > 0) c.fillStyle = GOLD;
  c.fillText(fmtZ(S.win), 174, 195, 78);
}

// Painted once

function sheet(width: number, height: number, paint: (c: Pen) => void) {
  const canvas = document.createElement('canvas');
  canvas.width = width * SHARP;
  canvas.height = height * SHARP;
  const c = canvas.getContext('2d');
  // Lets the painters work in screen units while the canvas holds SHARP times as many pixels.
  // Without a 2d context the canvas is returned blank.
  c?.scale(SHARP, SHARP);
  if (c) paint(c);
  return canvas;
}

const upright = (stops: [at: number, colour: string][]) =>
  sheet(WIDE, HIGH, (c) => {
    const g = c.createLinearGradient(0, 0, 0, HIGH);
    for (const stop of stops) g.addColorStop(...stop);
    c.fillStyle = g;
    c.fillRect(0, 0, WIDE, HIGH);
  });

const drum = once(() =>
  upright([
    [0, '#8a8478'],
    [0.18, '#f4efe2'],
    [0.82, '#f4efe2'],
    [1, '#8a8478'],
  ]),
);

/**
 * Clear from 37.5 to 112.5 of the 150, so a symbol at rest on the pay line, from 50 to 100, isn't
 * darkened.
 */
const shade = once(() =>
  upright([
    [0, 'rgba(0,0,0,.55)'],
    [0.25, 'rgba(0,0,0,0)'],
    [0.75, 'rgba(0,0,0,0)'],
    [1, 'rgba(0,0,0,.55)'],
  ]),
);

/**
 * One row of cells in the order of SYM, because reel finds a picture by the symbol number in
 * STRIP. A margin of 3 on each side of the 44 fills the cell of 50.
 */
const atlas = once(() =>
  sheet(CELL * SYM.length, CELL, (c) => {
    SYM.forEach(({ key }, i) => {
      drawSym(c, key, CELL * i + 3, 3, 44);
    });
  }),
);
