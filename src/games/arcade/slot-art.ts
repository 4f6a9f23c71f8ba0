// What is printed on the slot machine.
import type { CanvasTexture } from 'three';
import { once } from '../../room/lazy';
import { canvasTex } from './model-kit';
import { SYM } from './slot';
import { drawSym } from './symbols';

/**
 * The painters below get this pen from canvasTex and draw in the pixels of the canvas size given
 * there.
 */
type Pen = CanvasRenderingContext2D;

export interface SlotArt {
  topper: CanvasTexture;
  pays: CanvasTexture;
}

const GOLD = '#d6a63a';

export const slotArt = once<SlotArt>(() => ({
  topper: canvasTex(512, 256, topper),
  pays: canvasTex(512, 170, pays),
}));

/** The sides, the sticker on the door, and the four keys side by side. */
export const slotPrints = once(() => ({
  side: canvasTex(320, 980, side),
  sticker: canvasTex(256, 52, sticker),
  keys: canvasTex(128 * KEYS.length, 64, keys),
}));

/** The keys on the desk, from left to right. */
export const KEYS = [
  { name: 'bMinus', x: -0.2, z: 0.02, w: 0.07, color: '#e9e2cf', label: '− 1' },
  { name: 'bPlus', x: -0.115, z: 0.02, w: 0.07, color: '#e9e2cf', label: '+ 1' },
  { name: 'bMax', x: -0.03, z: 0.02, w: 0.07, color: '#ffb21a', label: 'MAX' },
  { name: 'bSpin', x: 0.15, z: 0.015, w: 0.13, color: '#58d24a', label: 'START' },
] as const;

/**
 * Sets font and fill but leaves textAlign and textBaseline to the caller, so each painter has to
 * set them before its first call. The new font and fill stay on the pen afterwards.
 */
function write(c: Pen, text: string, x: number, y: number, font: string, colour: string | CanvasGradient) {
  c.font = font;
  c.fillStyle = colour;
  c.fillText(text, x, y);
}

function side(c: Pen, w: number, h: number) {
  const wine = c.createLinearGradient(0, 0, w, h);
  wine.addColorStop(0, '#2a0f14');
  wine.addColorStop(0.5, '#170a0d');
  wine.addColorStop(1, '#0c0608');
  c.fillStyle = wine;
  c.fillRect(0, 0, w, h);
  c.strokeStyle = 'rgba(214,166,58,.75)';
  c.lineWidth = 3;
  c.beginPath();
  // Two pairs of thin rules: on the 980 pixel high print the first lies at 0.08 × 980 = 78.4.
  for (const share of [0.08, 0.1, 0.88, 0.9]) {
    c.moveTo(16, share * h);
    c.lineTo(w - 16, share * h);
  }
  c.stroke();
  c.lineWidth = 1.5;
  c.beginPath();
  // Seven rays fan out from one point low in the middle. Dividing by 6 puts the first end at x =
  // 20 and the last at w - 20, the same margin on both sides.
  for (let k = 0; k < 7; k++) {
    c.moveTo(w / 2, 0.86 * h);
    c.lineTo(20 + (k * (w - 40)) / 6, 0.62 * h);
  }
  c.stroke();
  // drawSym saves and restores the pen but inherits this alpha, so the leaf lets a little of the
  // ground through. It must go back to 1, or the name below would be faint as well.
  c.globalAlpha = 0.9;
  drawSym(c, 'lisc', w / 2 - 110, 0.27 * h, 220);
  c.globalAlpha = 1;
  c.textAlign = 'center';
  write(c, 'ZŁOTY LIŚĆ', w / 2, 0.56 * h, '900 30px "Arial Black", system-ui', GOLD);
}

function sticker(c: Pen, w: number, h: number) {
  c.fillStyle = '#f2c14a';
  c.fillRect(0, 0, w, h);
  c.textAlign = 'center';
  write(c, 'GRA OD 18 LAT', 128, 34, '800 22px system-ui', '#1a1206');
}

/**
 * Cell i covers x from 128 * i to 128 * i + 128, in the order of KEYS. The key tops in the model
 * cut the print by the same index, so the cells must stay equally wide.
 */
function keys(c: Pen) {
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  KEYS.forEach(({ color, label }, i) => {
    c.fillStyle = color;
    c.fillRect(128 * i, 0, 128, 64);
    write(c, label, 128 * i + 64, 33, '800 24px system-ui', '#111');
  });
}

function topper(c: Pen, w: number, h: number) {
  // The far corners are about 292 from this centre, so the radius of 300 lets the dark end colour
  // arrive just there.
  const light = c.createRadialGradient(256, 140.8, 10, 256, 140.8, 300);
  light.addColorStop(0, '#3a2a06');
  light.addColorStop(1, '#0d0903');
  c.fillStyle = light;
  c.fillRect(0, 0, w, h);
  drawSym(c, 'lisc', 206, 10, 100);
  c.textAlign = 'center';
  const font = '900 64px "Arial Black", Impact, system-ui';
  // Runs from 30 above to 30 below the text's middle line at 170, so that the letters show the
  // whole range of colours.
  const gold = c.createLinearGradient(0, 140, 0, 200);
  gold.addColorStop(0, '#fff6c2');
  gold.addColorStop(0.5, '#f2c14a');
  gold.addColorStop(1, '#a8740a');
  // Keeps the glow, the outline and the middle baseline away from the small line written after
  // restore. textAlign was set earlier and therefore still holds there.
  c.save();
  c.textBaseline = 'middle';
  c.font = font;
  c.shadowColor = '#ffcf4a';
  c.shadowBlur = 18;
  c.lineJoin = 'round';
  c.lineWidth = 6;
  c.strokeStyle = '#2a1a00';
  // The outline goes first: the fill then covers its inner half and leaves about 3 of the 6 pixels
  // showing. Both calls need the same limit of 480, or a squeezed text would no longer fit its
  // outline.
  c.strokeText('ZŁOTY LIŚĆ', 256, 170, 480);
  c.fillStyle = gold;
  c.fillText('ZŁOTY LIŚĆ', 256, 170, 480);
  c.restore();
  // The 250 is typed in, not read from SYM, so it has to follow the leaf's p3.
  write(c, '3 × LIŚĆ = 250 × STAWKA', 256, 225, '700 20px system-ui', '#e9dcbc');
}

/** The rarest symbol comes first. */
function pays(c: Pen, w: number, h: number) {
  c.fillStyle = '#120d05';
  c.fillRect(0, 0, w, h);
  c.strokeStyle = '#c99a2e';
  c.lineWidth = 3;
  c.strokeRect(4, 4, w - 8, h - 8);
  c.textAlign = 'left';
  c.textBaseline = 'middle';
  // Copied first, because reverse works in place and SYM's order gives the symbols their numbers.
  // Four rows go left and three right: i = 5 lands at x = 270, y = 50.
  [...SYM].reverse().forEach(({ key, p3 }, i) => {
    const x = i < 4 ? 14 : 270;
    const y = 12 + 38 * (i % 4);
    for (let k = 0; k < 3; k++) drawSym(c, key, x + 30 * k, y, 30);
    write(c, `× ${p3}`, x + 100, y + 16, '800 17px system-ui', '#f2c14a');
  });
  // Stands in the free fourth row of the right column, on the same middle line as a price there:
  // 12 + 38 * 3 + 16 = 142. The two payouts repeat what slotPay gives.
  write(c, '2 wiśnie × 2 · 3 owoce × 1,5', 270, 142, '700 14px system-ui', '#e9dcbc');
}
