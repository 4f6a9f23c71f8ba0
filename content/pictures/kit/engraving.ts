import { createCanvas } from '@napi-rs/canvas';
import { ramp } from './noise';
import { FINE, type Pen } from './press';

type Vector = [x: number, y: number, z: number];

/** Forms are heaps of such balls, seen straight from the front; z points at the viewer. */
export interface Ball {
  at: Vector;
  radius: Vector;
  /** The engraved lines lie across this direction. */
  along: Vector;
  /** How far the lines have come already, where several balls make one limb. */
  start?: number;
  /** Darkness of the thing itself at a place, 0 to 1. */
  dark?: (x: number, y: number) => number;
}

const LIGHT: Vector = [-0.48, -0.62, 0.62];

/** Balls in a row, so close that they make one limb; each point is x, y, z and the thickness there. */
export function limb(points: [x: number, y: number, z: number, radius: number][]): Ball[] {
  const balls: Ball[] = [];
  let start = 0;
  for (let i = 1; i < points.length; i++) {
    const [a, b] = [points[i - 1], points[i]];
    const way: Vector = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
    const length = Math.hypot(...way);
    const steps = Math.ceil(length / 1.5);
    const along = way.map((w) => w / length) as Vector;
    for (let s = 0; s <= steps; s++) {
      const t = s / steps;
      const mix = (k: number) => a[k] + (b[k] - a[k]) * t;
      balls.push({
        at: [mix(0), mix(1), mix(2)],
        radius: [mix(3), mix(3), mix(3)],
        along,
        start: start + length * t,
      });
    }
    start += length;
  }
  return balls;
}

/** Draws the balls as a copperplate: lines that run round the form, the thicker the darker it is there. Clears the plate behind them. */
export function engrave(pen: Pen, balls: Ball[], width: number, height: number, pitch: number) {
  const w = width * FINE;
  const h = height * FINE;
  const depth = new Float32Array(w * h).fill(-Infinity);
  const tone = new Float32Array(w * h);
  const line = new Float32Array(w * h);

  for (const ball of balls) {
    const [cx, cy, cz] = ball.at;
    const [rx, ry, rz] = ball.radius;
    for (let py = Math.max(0, Math.floor((cy - ry) * FINE)); py < Math.min(h, (cy + ry) * FINE); py++) {
      for (let px = Math.max(0, Math.floor((cx - rx) * FINE)); px < Math.min(w, (cx + rx) * FINE); px++) {
        const x = px / FINE - cx;
        const y = py / FINE - cy;
        const rest = 1 - (x / rx) ** 2 - (y / ry) ** 2;
        if (rest <= 0) continue;
        const z = rz * Math.sqrt(rest);
        const i = py * w + px;
        if (cz + z <= depth[i]) continue;
        depth[i] = cz + z;
        const normal: Vector = [x / rx ** 2, y / ry ** 2, z / rz ** 2];
        const size = Math.hypot(...normal);
        const lit = (normal[0] * LIGHT[0] + normal[1] * LIGHT[1] + normal[2] * LIGHT[2]) / size;
        const edge = ramp(0.34, 0.05, normal[2] / size);
        tone[i] = Math.max(0.62 - 0.72 * lit, edge, ball.dark?.(px / FINE, py / FINE) ?? 0);
        line[i] = (ball.start ?? 0) + x * ball.along[0] + y * ball.along[1] + z * ball.along[2];
      }
    }
  }

  const figure = createCanvas(w, h);
  const lines = createCanvas(w, h);
  const shape = figure.getContext('2d').createImageData(w, h);
  const ink = lines.getContext('2d').createImageData(w, h);
  for (let i = 0; i < depth.length; i++) {
    if (depth[i] === -Infinity) continue;
    const dark = Math.min(1, Math.max(0.04, tone[i] + (shaded(depth, i, w) ? 0.3 : 0)));
    const wave = Math.abs(((((line[i] / pitch) % 1) + 1) % 1) - 0.5) * 2;
    shape.data[i * 4 + 3] = 255;
    ink.data[i * 4 + 3] = 255 * ramp(dark + 0.12, dark - 0.12, wave);
  }
  figure.getContext('2d').putImageData(shape, 0, 0);
  lines.getContext('2d').putImageData(ink, 0, 0);
  pen.save();
  pen.globalCompositeOperation = 'destination-out';
  pen.drawImage(figure, 0, 0, width, height);
  pen.globalCompositeOperation = 'source-over';
  pen.drawImage(lines, 0, 0, width, height);
  pen.restore();
}

/** Looks a little way towards the light for something higher. */
function shaded(depth: Float32Array, i: number, width: number): boolean {
  for (let step = 3; step < 30; step += 3) {
    const over = depth[i + Math.round(LIGHT[0] * step * FINE) + Math.round(LIGHT[1] * step * FINE) * width];
    if (over > depth[i] + step * LIGHT[2] + 1) return true;
  }
  return false;
}
