// What is drawn on the room's equipment: all of it in one picture, so that whatever stands still is one draw call.
import { woodTex } from '../furniture/textures';
import { once } from '../lazy';
import { grain } from '../models/print';
import { canvasTex, dot } from '../plant/kit';
import type { Finish } from '../solid';
import { SHARP } from '../texfiles';

type Pen = CanvasRenderingContext2D;

interface Picture {
  /** Upper left corner on the common picture. */
  at: [x: number, y: number];
  /** In the units that `draw` works in. */
  size: [w: number, h: number];
  /** Pixels for each unit. */
  sharp?: number;
  /** Also fills a margin, so that a neighbour does not shine in from afar. */
  ground?: string;
  draw?(g: Pen, w: number, h: number): void;
}

const SIZE = 1024;
const MARGIN = 7;

const PICTURES = {
  shop: { at: [8, 8], size: [512, 320], sharp: 1.5, ground: '#16140f', draw: shop },
  wood: { at: [792, 8], size: [224, 480], ground: '#c9b9a4', draw: wood },
  rug: { at: [8, 504], size: [256, 192], sharp: 2, ground: '#5c3b2b', draw: rug },
  keys: { at: [536, 504], size: [256, 160], sharp: 1.5, ground: '#2b2c2f', draw: keys },
  climate: { at: [536, 760], size: [64, 64], sharp: 2, ground: '#b9c7a8', draw: climate },
  flute: { at: [680, 760], size: [64, 64], draw: flute },
  /** For all that is plain. */
  blank: { at: [760, 760], size: [48, 48], ground: '#ffffff' },
  /** White that gets clearer from top to bottom. */
  veil: { at: [824, 760], size: [48, 128], draw: veil },
  warning: { at: [888, 760], size: [64, 96], ground: '#efece2', draw: warning },
} satisfies Record<string, Picture>;

export type PictureName = keyof typeof PICTURES;

export const pictures = once(() => canvasTex(SIZE, SIZE, paint, true, SHARP));

function paint(g: Pen) {
  for (const { at, size, sharp = 1, ground, draw } of Object.values(PICTURES) as Picture[]) {
    const [w, h] = size;
    g.save();
    g.translate(...at);
    if (ground) {
      g.fillStyle = ground;
      g.fillRect(-MARGIN, -MARGIN, w * sharp + 2 * MARGIN, h * sharp + 2 * MARGIN);
    }
    g.scale(sharp, sharp);
    draw?.(g, w, h);
    g.restore();
  }
}

type Print = NonNullable<Finish['print']>;

/** Where a part of a picture lies; the rectangle is given in the picture's own units, from its upper left corner. */
export function cut(name: PictureName, x: number, y: number, w: number, h: number): Print {
  const { at, sharp = 1 } = PICTURES[name] as Picture;
  const left = at[0] + x * sharp;
  const top = at[1] + y * sharp;
  return [left / SIZE, 1 - (top + h * sharp) / SIZE, (left + w * sharp) / SIZE, 1 - top / SIZE];
}

export const whole = (name: PictureName) => cut(name, 0, 0, ...(PICTURES[name].size as [number, number]));

export const BLANK = cut('blank', 24, 24, 0, 0);

/** For clear materials: how much of what is behind a part it hides, 0 to 1. */
export const veiled = (opacity: number) => cut('veil', 24, 128 * (1 - opacity), 0, 0);

const OFFERS = [
  ['Kacza Stopa', 120],
  ['Afgański Kamień', 45],
  ['Quantum Board 300 W', 600],
  ['Doniczka Air-Pot', 140],
  ['Kroplownik', 260],
] as const;
const SANS = 'sans-serif';

/** The laptop's shop, as it always looks from afar. */
function shop(g: Pen, w: number) {
  g.fillStyle = '#211e17';
  g.fillRect(0, 0, w, 40);
  write(g, 'Valtrop · Rynek', 14, 28, '#cf9d4a', `bold 22px ${SANS}`);
  write(g, '2 500 zł', 380, 28, '#8fae62', `bold 22px ${SANS}`);
  OFFERS.forEach(([name, price], i) => {
    const y = 58 + 50 * i;
    g.fillStyle = '#25221b';
    g.fillRect(14, y, w - 28, 42);
    g.fillStyle = '#4f7a33';
    g.fillRect(22, y + 7, 28, 28);
    write(g, name, 62, y + 27, '#efe7d6', `18px ${SANS}`);
    write(g, `${price} zł`, w - 110, y + 27, '#cf9d4a', `18px ${SANS}`);
  });
}

function write(g: Pen, text: string, x: number, y: number, color: string, font: string) {
  g.fillStyle = color;
  g.font = font;
  g.fillText(text, x, y);
}

function keys(g: Pen) {
  g.fillStyle = '#16171a';
  for (let row = 0; row < 5; row++)
    for (let k = 0; k < 14; k++) g.fillRect(8 + 17.4 * k, 8 + 17 * row, 14, 13);
  g.fillRect(70, 96, 110, 13);
  g.fillStyle = '#3a3b3f';
  g.fillRect(88, 118, 80, 36);
}

/** Readings of a thermo-hygrometer that nobody has looked after for long. */
function climate(g: Pen) {
  write(g, '24.8°', 4, 26, '#1d2418', 'bold 20px monospace');
  write(g, '58%', 12, 52, '#1d2418', 'bold 18px monospace');
}

function rug(g: Pen, w: number, h: number) {
  frame(g, w, h, 14, 6, '#c99b5a');
  frame(g, w, h, 30, 3, '#8fae62');
  for (let i = 0; i < 6; i++) {
    g.fillStyle = i % 2 ? '#c99b5a' : '#8fae62';
    dot(g, 56 + 29 * i, h / 2, 9);
  }
  // The weave, and what years of shoes have done to it.
  g.fillStyle = 'rgba(0,0,0,0.13)';
  for (let y = 0; y < h; y += 2) g.fillRect(0, y, w, 1);
  grain(g, w, h, 0.05, 5000);
}

function frame(g: Pen, w: number, h: number, inset: number, line: number, color: string) {
  g.strokeStyle = color;
  g.lineWidth = line;
  g.strokeRect(inset, inset, w - 2 * inset, h - 2 * inset);
}

/** Four ribs of corrugated aluminium. */
function flute(g: Pen, w: number, h: number) {
  for (let y = 0; y < h; y++) {
    const s = 150 + 90 * Math.sin((2 * Math.PI * 4 * y) / h);
    g.fillStyle = `rgb(${s},${s + 4},${s + 8})`;
    g.fillRect(0, y, w, 1);
  }
}

function veil(g: Pen, w: number, h: number) {
  const fade = g.createLinearGradient(0, 0, 0, h);
  fade.addColorStop(0, 'rgba(255,255,255,1)');
  fade.addColorStop(1, 'rgba(255,255,255,0)');
  g.fillStyle = fade;
  g.fillRect(0, 0, w, h);
}

function wood(g: Pen, w: number, h: number) {
  const { data, width, height } = woodTex().image as ImageData;
  const pixels = new ImageData(new Uint8ClampedArray(data), width, height);
  const { e, f } = g.getTransform();
  g.putImageData(pixels, e, f, 0, 0, w, h);
}

/** The label of the fire extinguisher, in signs that need no words. */
function warning(g: Pen, w: number, h: number) {
  g.fillStyle = '#b3261e';
  g.fillRect(0, 0, w, 20);
  g.fillRect(8, 28, 20, 20);
  g.fillRect(36, 28, 20, 20);
  g.fillStyle = '#efece2';
  // A flame, and a hand at the lever.
  g.beginPath();
  g.moveTo(18, 31);
  g.quadraticCurveTo(27, 40, 18, 46);
  g.quadraticCurveTo(9, 40, 18, 31);
  g.fill();
  g.fillRect(40, 33, 12, 3);
  g.fillRect(44, 36, 4, 9);
  g.fillStyle = 'rgba(0,0,0,0.5)';
  for (let y = 56; y < h - 6; y += 6) g.fillRect(8, y, w - 16 - ((7 * y) % 18), 2);
}
