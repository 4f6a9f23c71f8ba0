// What is printed and taped on cartons. One texture covers a side of the ordinary carton; on other sides it is repeated
// or cropped, never stretched.
import { RepeatWrapping } from 'three';
import { cv } from '../../room/models/kit';
import { rngOf } from '../../room/models/print';
import type { CartonSize } from './carton-shapes';
import type { BoxCat } from './cartons';

const SIZE = 256;
const MIDDLE = SIZE / 2;
const TAPE = { color: 'rgba(210,180,120,.9)', width: 32 };

/** The label over a strip of tape, on cardboard. */
export function sidePrint(key: string, cat: BoxCat, { w, h }: CartonSize) {
  const texture = cv(
    `carton:${key}`,
    SIZE,
    SIZE,
    (g) => {
      cardboard(g, cat.col, 21);
      tape(g, MIDDLE - TAPE.width / 2, 0, TAPE.width, SIZE);
      g.fillStyle = '#f2ead8';
      g.beginPath();
      g.roundRect(48, 70, 160, 120, 14);
      g.fill();
      handling(g, h / w);
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      g.fillStyle = '#2a2016';
      // The side is wider than high, so what shall look right has to be drawn narrow.
      g.translate(MIDDLE, 0);
      g.scale(h / w, 1);
      g.font = '64px serif';
      g.fillText(cat.icon, 0, 118);
      g.font = 'bold 22px sans-serif';
      g.fillText(cat.label, 0, 172);
    },
    2,
  );
  texture.wrapS = RepeatWrapping;
  return texture;
}

/** The signs that every carton has in a corner: this side up, and a glass for "careful". */
function handling(g: CanvasRenderingContext2D, narrow: number) {
  g.save();
  g.translate(58, 224);
  g.scale(narrow, 1);
  g.fillStyle = g.strokeStyle = 'rgba(50,28,10,.62)';
  g.lineWidth = 2;
  for (const x of [-21, 1]) {
    g.beginPath();
    for (const [dx, dy] of [
      [0, 4],
      [8, -8],
      [16, 4],
      [11, 4],
      [11, 15],
      [5, 15],
      [5, 4],
    ])
      g.lineTo(x + dx, dy);
    g.fill();
  }
  g.fillRect(-22, 18, 40, 2);
  g.translate(195, 0);
  g.beginPath();
  g.moveTo(-8, -8);
  g.lineTo(8, -8);
  g.quadraticCurveTo(8, 4, 1.5, 5);
  g.lineTo(1.5, 16);
  g.lineTo(7, 18);
  g.lineTo(7, 20);
  g.lineTo(-7, 20);
  g.lineTo(-7, 18);
  g.lineTo(-1.5, 16);
  g.lineTo(-1.5, 5);
  g.quadraticCurveTo(-8, 4, -8, -8);
  g.fill();
  g.restore();
}

/** The top: the seam between the long flaps, and the tape that comes up from all four sides. */
export function topPrint(key: string, cat: BoxCat, { w, d }: CartonSize) {
  const texture = cv(
    `cartonTop:${key}`,
    SIZE,
    SIZE,
    (g) => {
      cardboard(g, cat.col, 22);
      g.fillStyle = 'rgba(40,26,12,.75)';
      g.fillRect(0, MIDDLE - 1, SIZE, 2);
      const across = (TAPE.width * w) / d;
      tape(g, MIDDLE - TAPE.width / 2, 0, TAPE.width, SIZE);
      tape(g, 0, MIDDLE - across / 2, SIZE, across);
    },
    2,
  );
  texture.wrapS = RepeatWrapping;
  return texture;
}

/** Fibres, the faint ribs of the corrugated layer, and folds at the edges. */
function cardboard(g: CanvasRenderingContext2D, color: string, seed: number) {
  const r = rngOf(seed);
  g.fillStyle = color;
  g.fillRect(0, 0, SIZE, SIZE);
  for (let i = 0; i < 700; i++) {
    g.fillStyle = `rgba(${r() < 0.5 ? 90 : 210},${r() < 0.5 ? 64 : 170},40,.09)`;
    g.fillRect(r() * SIZE, r() * SIZE, 2, 1);
  }
  g.fillStyle = 'rgba(60,38,16,.05)';
  for (let x = 0; x < SIZE; x += 4) g.fillRect(x, 0, 1.5, SIZE);
  for (let k = 0; k < 5; k++) {
    g.strokeStyle = `rgba(50,30,12,${0.16 - 0.03 * k})`;
    g.strokeRect(k + 0.5, k + 0.5, SIZE - 2 * k - 1, SIZE - 2 * k - 1);
  }
}

function tape(g: CanvasRenderingContext2D, x: number, y: number, width: number, height: number) {
  g.fillStyle = TAPE.color;
  g.fillRect(x, y, width, height);
  g.fillStyle = 'rgba(255,244,214,.28)';
  if (height > width) g.fillRect(x + 3, y, 4, height);
  else g.fillRect(x, y + 3, width, 4);
}
