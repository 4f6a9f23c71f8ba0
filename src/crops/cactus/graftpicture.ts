// What the player sees while grafting: the cut faces of stock and scion with their rings of vascular tissue.
import { TAU } from '../../core/rng';
import type { Stock } from './state';

export interface Spot {
  x: number;
  y: number;
}

/** Width and height of the picture; all lengths here are in its units. */
export const SIZE = 420;
/** Radius of the scion. */
export const SCION = 62;

/** Width and opacity of its strokes. */
const GLOW = [
  [24, 0.25],
  [16, 0.35],
  [10, 0.6],
];

/** Radii. */
export const STOCKS: Record<Stock, { disc: number; ring: number; scionRing: number; ribs: number }> = {
  pere: { disc: 40, ring: 26, scionRing: 34, ribs: 0 },
  trich: { disc: 110, ring: 60, scionRing: 42, ribs: 6 },
};

/**
 * `t` is the time in seconds since the game began: the hand trembles. `fit` says how well the rings lie on each other,
 * from 0 to 1; as they differ in size, the eye alone would not know when they do.
 */
export function drawGraft(
  g: CanvasRenderingContext2D,
  kind: Stock,
  stock: Spot,
  scion: Spot,
  fit: number,
  t: number,
) {
  const { disc, ring, scionRing, ribs } = STOCKS[kind];
  g.clearRect(0, 0, SIZE, SIZE);
  face(g, stock, disc, ribs, '#4c7f45', '#2f5a2c');
  bundles(g, stock, ring, 6, '#d8e8b0');
  const hand = { x: scion.x + 3 * Math.sin(7 * t), y: scion.y + 3 * Math.cos(5.3 * t) };
  g.save();
  // The stock's ring shows through.
  g.globalAlpha = 0.8;
  g.shadowColor = 'rgba(0, 0, 0, 0.5)';
  g.shadowBlur = 14;
  g.shadowOffsetY = 5;
  face(g, hand, SCION, 9, '#7d9c92', '#55736a');
  g.restore();
  glow(g, hand, scionRing, fit);
  bundles(g, hand, scionRing, 5, '#f0f6d8');
}

function glow(g: CanvasRenderingContext2D, { x, y }: Spot, r: number, fit: number) {
  g.beginPath();
  g.arc(x, y, r, 0, TAU);
  for (const [width, share] of GLOW) {
    g.lineWidth = width;
    g.strokeStyle = `rgba(242, 196, 109, ${share * fit ** 2})`;
    g.stroke();
  }
}

/** A cut through a plant: flesh within its skin. */
function face(
  g: CanvasRenderingContext2D,
  { x, y }: Spot,
  r: number,
  ribs: number,
  flesh: string,
  skin: string,
) {
  g.beginPath();
  for (let k = 0; k <= 120; k++) {
    const a = (TAU * k) / 120;
    const out = r * (1 + 0.035 * Math.cos(ribs * a));
    g.lineTo(x + out * Math.cos(a), y + out * Math.sin(a));
  }
  g.closePath();
  g.fillStyle = flesh;
  g.fill();
  g.shadowColor = 'transparent';
  // Wet and paler towards the pith.
  const shine = g.createRadialGradient(x - 0.2 * r, y - 0.25 * r, 0, x, y, r);
  shine.addColorStop(0, 'rgba(240, 255, 225, 0.2)');
  shine.addColorStop(0.7, 'rgba(240, 255, 225, 0)');
  shine.addColorStop(1, 'rgba(10, 30, 15, 0.18)');
  g.fillStyle = shine;
  g.fill();
  g.lineWidth = 3;
  g.strokeStyle = skin;
  g.stroke();
}

function bundles(g: CanvasRenderingContext2D, { x, y }: Spot, r: number, width: number, color: string) {
  g.beginPath();
  g.arc(x, y, r, 0, TAU);
  g.lineWidth = width;
  g.strokeStyle = color;
  g.stroke();
  // Strands within the ring.
  g.setLineDash([width / 2, width]);
  g.lineWidth = width / 2;
  g.strokeStyle = 'rgba(90, 120, 60, 0.45)';
  g.stroke();
  g.setLineDash([]);
}
