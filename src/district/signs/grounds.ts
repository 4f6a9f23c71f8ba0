// What the shop's name stands on: the grounds of the sign above the entrance.
import { mulberry } from '../../core/rng';
import { gradient, type Pen } from './pen';

/** Width of the sign's picture in its own units; its height follows from the canvas. */
export const SIGN_W = 1024;

export interface Ground {
  /** What the editor calls it. */
  n: string;
  /** The colour of text that suits it. */
  fg: string;
  /** It also asks for glowing text, or for text with an outline of this colour. */
  glow?: number;
  outline?: string;
  /** Covers the picture, `h` units high. */
  paint: (g: Pen, h: number) => void;
}

const shade =
  (...colors: string[]) =>
  (g: Pen, h: number) => {
    g.fillStyle = gradient(g, 0, h, ...colors);
    g.fillRect(0, 0, SIGN_W, h);
  };

export const BGS: Record<string, Ground> = {
  las: { n: 'Butelkowa zieleń', fg: '#e8c477', paint: shade('#1f3a2b', '#142319') },
  noc: { n: 'Czerń', fg: '#f2efe6', paint: shade('#1d1c1b', '#0c0c0c') },
  krem: { n: 'Kremowy', fg: '#1f3a2b', paint: shade('#f4ead2', '#e3d3ad') },
  drewno: { n: 'Drewno', fg: '#f6e3b8', paint: planks },
  granat: { n: 'Granat', fg: '#f3d27a', paint: shade('#203252', '#111b2f') },
  zachod: { n: 'Zachód słońca', fg: '#ffffff', paint: sunset },
  neon: { n: 'Neon nocą', fg: '#ff6ec7', glow: 1, paint: night },
  rasta: { n: 'Rasta', fg: '#ffffff', outline: '#111111', paint: bands },
  mieta: { n: 'Mięta', fg: '#14402e', paint: shade('#bff0d4', '#8fd9b6') },
  roz: { n: 'Pastelowy róż', fg: '#5a2346', paint: shade('#ffd6e7', '#f6b2cf') },
  tablica: { n: 'Kreda', fg: '#f1f1e8', paint: slate },
  paski: { n: 'Paski markizy', fg: '#1f3a2b', outline: '#ffffff', paint: awning },
};

function planks(g: Pen, h: number) {
  shade('#7a5233', '#5c3b22')(g, h);
  const r = mulberry(9);
  /** Up to `most` units up or down. */
  const off = (most: number) => (2 * r() - 1) * most;
  const plank = h / 4;
  for (let p = 0; p < 4; p++) {
    const top = p * plank;
    g.fillStyle = `rgba(0,0,0,${0.08 + 0.1 * r()})`;
    g.fillRect(0, top, SIGN_W, 3);
    for (let i = 0; i < 40; i++) {
      const y = top + plank * r();
      g.beginPath();
      g.moveTo(0, y);
      g.bezierCurveTo(0.3 * SIGN_W, y + off(5), 0.6 * SIGN_W, y + off(5), SIGN_W, y + off(4));
      g.lineWidth = 1 + 2 * r();
      g.strokeStyle = `rgba(${r() < 0.5 ? 40 : 150},${r() < 0.5 ? 25 : 100},10,0.12)`;
      g.stroke();
    }
  }
}

function sunset(g: Pen, h: number) {
  const sky = g.createLinearGradient(0, 0, SIGN_W, 0);
  sky.addColorStop(0, '#ff8a4c');
  sky.addColorStop(0.5, '#e04a7a');
  sky.addColorStop(1, '#6a3a9a');
  g.fillStyle = sky;
  g.fillRect(0, 0, SIGN_W, h);
}

function night(g: Pen, h: number) {
  shade('#1a0f24', '#0b0710')(g, h);
  g.fillStyle = 'rgba(120,80,200,0.18)';
  for (let x = 0; x < SIGN_W; x += 32) g.fillRect(x, 0, 2, h);
}

/** One unit taller than a third, so that no seam shows between them. */
function bands(g: Pen, h: number) {
  for (const [i, color] of ['#2c8a3a', '#f4c21c', '#d8342c'].entries()) {
    g.fillStyle = color;
    g.fillRect(0, (i * h) / 3, SIGN_W, h / 3 + 1);
  }
}

function slate(g: Pen, h: number) {
  shade('#2f3b35', '#232c28')(g, h);
  const r = mulberry(5);
  for (let i = 0; i < 2600; i++) {
    g.fillStyle = `rgba(255,255,255,${0.05 * r()})`;
    g.fillRect(SIGN_W * r(), h * r(), 2 + 4 * r(), 1);
  }
}

function awning(g: Pen, h: number) {
  for (let x = 0; x < SIGN_W; x += 64) {
    g.fillStyle = x % 128 ? '#f4efe3' : '#3a7a52';
    g.fillRect(x, 0, 64, h);
  }
}
