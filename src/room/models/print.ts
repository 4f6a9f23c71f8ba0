// What the printing house needs: text that fits its box, paper grain, the leaf and the label of the house brand.
import { parkMiller } from '../../core/rng';
import { cv } from './kit';

/** The stream of chance behind every print and every scattered part, so that all copies of a thing are alike. */
export const rngOf = parkMiller;

const SYSTEM = 'system-ui,Segoe UI,sans-serif';
export const SERIF = 'Georgia,serif';

/** One line of text no wider than `maxWidth`, but never smaller than 8 px. Gives the size that it took. */
export function fit(
  g: CanvasRenderingContext2D,
  text: string,
  x: number,
  y: number,
  maxWidth: number,
  size: number,
  weight: string | number = 'bold',
  font = SYSTEM,
): number {
  g.font = `${weight} ${size}px ${font}`;
  // Measured once: every size that is tried would be another font to make.
  const { width } = g.measureText(text);
  const px = width > maxWidth ? Math.max(8, Math.floor((size * maxWidth) / width)) : size;
  if (px !== size) g.font = `${weight} ${px}px ${font}`;
  g.fillText(text, x, y);
  return px;
}

/** Sprinkles light and dark specks, which takes the computer out of a flat colour. */
export function grain(
  g: CanvasRenderingContext2D,
  width: number,
  height: number,
  alpha = 0.05,
  count = 1400,
  seed = 7,
) {
  const r = rngOf(seed);
  for (let i = 0; i < count; i++) {
    g.fillStyle = r() > 0.5 ? `rgba(255,255,255,${alpha})` : `rgba(0,0,0,${alpha})`;
    g.fillRect(r() * width, r() * height, 1 + 2 * r(), 1 + 2 * r());
  }
}

/** A small tag with one line of text, so many pixels high. */
export function tagPrint(key: string, text: string, size: number, ink: string, ground: string) {
  return cv(key, 128, 64, (g, w, h) => {
    g.fillStyle = ground;
    g.fillRect(0, 0, w, h);
    g.fillStyle = ink;
    g.font = `bold ${size}px ${SYSTEM}`;
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillText(text, w / 2, h / 2);
  });
}

const LEAFLETS = [
  [0, 1],
  [0.45, 0.85],
  [-0.45, 0.85],
  [0.95, 0.6],
  [-0.95, 0.6],
  [1.35, 0.38],
  [-1.35, 0.38],
];

/** A small leaf of seven leaflets; (x, y) is where they meet. */
export function leaf(g: CanvasRenderingContext2D, x: number, y: number, size: number, color: string) {
  g.save();
  g.translate(x, y);
  g.fillStyle = color;
  for (const [angle, share] of LEAFLETS) {
    const length = size * share;
    g.save();
    g.rotate(angle);
    g.beginPath();
    g.moveTo(0, 0);
    g.quadraticCurveTo(-0.13 * length, -length / 2, 0, -length);
    g.quadraticCurveTo(0.13 * length, -length / 2, 0, 0);
    g.fill();
    g.restore();
  }
  g.fillRect(-0.02 * size, 0, 0.04 * size, 0.25 * size);
  g.restore();
}

export interface LabelLook {
  color: string;
  title: string;
  sub: string;
  vol: string;
}

const FINE_PRINT = [80, 102, 124, 146];

/** The label that the house brand puts on bottles and pouches. */
export function bottleLabel(key: string, look: LabelLook) {
  return cv(`lab:${key}`, 512, 256, (g, w, h) => {
    g.fillStyle = '#f4f1ea';
    g.fillRect(0, 0, w, h);
    g.fillStyle = look.color;
    g.fillRect(0, 0, w, 54);
    g.fillRect(0, h - 26, w, 26);
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillStyle = 'rgba(255,255,255,.92)';
    fit(g, 'OSTREL', 256, 28, 300, 30, 800, SERIF);
    leaf(g, 106, 29, 22, 'rgba(255,255,255,.85)');
    leaf(g, 406, 29, 22, 'rgba(255,255,255,.85)');
    g.fillStyle = '#1e1d1a';
    fit(g, look.title, 256, 112, 230, 46, 800);
    g.fillStyle = '#4b4a45';
    fit(g, look.sub, 256, 160, 230, 22, 600);
    g.fillStyle = look.color;
    fit(g, look.vol, 256, 202, 200, 26, 800);
    g.fillStyle = 'rgba(0,0,0,.35)';
    g.font = `11px ${SYSTEM}`;
    for (const y of FINE_PRINT) {
      g.fillText('▪ ▪▪▪ ▪▪ ▪▪▪▪ ▪▪ ▪▪▪', 70, y);
      g.fillText('▪▪ ▪▪▪▪ ▪ ▪▪▪ ▪▪▪▪', 442, y);
    }
    grain(g, w, h, 0.025, 600);
  });
}
