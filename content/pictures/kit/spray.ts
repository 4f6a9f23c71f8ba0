import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { dice } from '../../kit/random';
import { hills, ramp, speck } from './noise';
import type { Pen } from './press';

export interface Can {
  /** How far the nozzle is from the wall: the width of the soft edge, in pixels. */
  soft?: number;
  /** Droplets that fly past the edge, 0 to 1. */
  mist?: number;
  /** How many runs of paint start from the lower edges. */
  drips?: number;
}

/** A bare wall to spray on; what stays bare is transparent, as is its border. */
export class Wall {
  readonly canvas: Canvas;
  private coats = 0;
  private readonly sway: Int32Array;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.canvas = createCanvas(width, height);
    this.sway = unsteady(width, height);
  }

  /** One coat of one colour over all that `draw` paints in black; thinner black is a thinner coat. */
  spray(colour: string, draw: (pen: Pen) => void, { soft = 1.2, mist = 0.25, drips = 0 }: Can = {}): this {
    const seed = ++this.coats;
    const template = createCanvas(this.width, this.height);
    const pen = template.getContext('2d');
    pen.lineCap = pen.lineJoin = 'round';
    draw(pen);
    if (drips) run(pen, template, drips, seed);

    const edge = blurred(template, soft);
    const cloud = blurred(template, soft * 3 + 9);
    const coat = createCanvas(this.width, this.height);
    const on = coat.getContext('2d');
    const paint = on.createImageData(this.width, this.height);
    const [r, g, b] = [1, 3, 5].map((i) => parseInt(colour.slice(i, i + 2), 16));
    for (let i = 0, p = 0; i < paint.data.length; i += 4, p++) {
      const x = p % this.width;
      const y = Math.floor(p / this.width);
      const from = this.sway[p] * 4 + 3;
      const thick = edge[from] / 255;
      const thin = cloud[from] / 255;
      if (!thin) continue;
      const grain = (speck(x, y, seed) - 0.5) * 2.2 * thick * (1 - thick);
      const droplet =
        mist * thin * ramp(1 - 0.5 * thin, 1.02 - 0.5 * thin, hills(x / 1.4, y / 1.4, seed + 50)) * 1.6;
      const border = Math.min(x, y, this.width - 1 - x, this.height - 1 - y) / 12;
      paint.data.set([r, g, b, 255 * Math.min(1, border, Math.max(thick + grain, droplet, 0))], i);
    }
    on.putImageData(paint, 0, 0);
    this.canvas.getContext('2d').drawImage(coat, 0, 0);
    return this;
  }
}

/** For each pixel the one it is painted from: a hand wavers by some pixels, the same way for every coat. */
function unsteady(width: number, height: number): Int32Array {
  const within = (value: number, size: number) => Math.min(size - 1, Math.max(0, Math.round(value)));
  return Int32Array.from({ length: width * height }, (_, p) => {
    const x = p % width;
    const y = Math.floor(p / width);
    const dx = 11 * (hills(x / 70, y / 70, 1) - 0.5) + 3 * (hills(x / 19, y / 19, 2) - 0.5);
    const dy = 11 * (hills(x / 70, y / 70, 3) - 0.5) + 3 * (hills(x / 19, y / 19, 4) - 0.5);
    return within(y + dy, height) * width + within(x + dx, width);
  });
}

function blurred(canvas: Canvas, radius: number) {
  const soft = createCanvas(canvas.width, canvas.height);
  const pen = soft.getContext('2d');
  pen.filter = `blur(${radius}px)`;
  pen.drawImage(canvas, 0, 0);
  return pen.getImageData(0, 0, canvas.width, canvas.height).data;
}

/** Lets paint run down from the lowest sprayed place of some columns. */
function run(pen: Pen, template: Canvas, count: number, seed: number) {
  const roll = dice(seed * 97 + 3);
  const { data } = pen.getImageData(0, 0, template.width, template.height);
  for (let tries = 0; count > 0 && tries < 400; tries++) {
    const x = Math.round(roll(20, template.width - 20));
    let y = template.height - 1;
    while (y > 0 && data[(y * template.width + x) * 4 + 3] < 250) y--;
    const length = Math.min(roll(18, 86), template.height - 16 - y);
    if (y < 30 || length < 12) continue;
    const width = roll(3, 6);
    pen.lineWidth = width;
    pen.beginPath();
    pen.moveTo(x, y - 4);
    pen.lineTo(x, y + length);
    pen.stroke();
    pen.beginPath();
    pen.ellipse(x, y + length, width * 0.75, width * 1.2, 0, 0, Math.PI * 2);
    pen.fill();
    count--;
  }
}
