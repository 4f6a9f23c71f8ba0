import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { Vec2 } from '../../kit/vector';
import { rectangle } from '../shape/outline';
import type { Room } from './rooms';
import { things } from './things';

/** Rooms across and down the picture. */
export const ROOMS = 4;
const SIZE = 512;
const FRAME = 0.035;
const FRAMES = '#23282c';
const NIGHT = '#0f171f';
const SKY = '#4d6878';
const QUALITY = 84;

/** Paints windows with a look into the rooms behind them, one to a cell, as a WebP file. */
export function windows(rooms: readonly Room[]): Uint8Array {
  const canvas = createCanvas(SIZE, SIZE);
  const g = canvas.getContext('2d');
  rooms.forEach((room, i) => {
    g.setTransform(
      SIZE / ROOMS,
      0,
      0,
      SIZE / ROOMS,
      ((i % ROOMS) * SIZE) / ROOMS,
      (Math.floor(i / ROOMS) * SIZE) / ROOMS,
    );
    paint(g, room);
  });
  return canvas.toBuffer('image/webp', QUALITY);
}

/** One window, one unit wide and high, y down. */
function paint(g: SKRSContext2D, { wall, light, things: furniture, curtain, blind = 0 }: Room) {
  const fill = (style: SKRSContext2D['fillStyle'], outline: readonly Vec2[], cover = 1) => {
    g.globalAlpha = cover;
    g.fillStyle = style;
    g.beginPath();
    for (const [x, y] of outline) g.lineTo(x, y);
    g.fill();
  };
  /** A colour that gets thinner on its way down. */
  const fading = (colour: string, from: number, to: number, end: number) => {
    const gradient = g.createLinearGradient(0, 0, 0, end);
    for (const [at, cover] of [
      [0, from],
      [1, to],
    ]) {
      gradient.addColorStop(
        at,
        colour +
          Math.round(cover * 255)
            .toString(16)
            .padStart(2, '0'),
      );
    }
    return gradient;
  };
  const whole = rectangle(0, 0, 1, 1);

  fill(wall, whole);
  fill(
    '#ffffff',
    [
      [0, 0],
      [1, 0],
      [0.84, 0.1],
      [0.16, 0.1],
    ],
    0.35,
  );
  fill(
    '#3a2c22',
    [
      [0, 0],
      [0.16, 0.1],
      [0.16, 0.82],
      [0, 1],
    ],
    0.3,
  );
  fill(
    '#3a2c22',
    [
      [1, 0],
      [0.84, 0.1],
      [0.84, 0.82],
      [1, 1],
    ],
    0.22,
  );
  fill(
    '#6d4a32',
    [
      [0, 1],
      [0.16, 0.82],
      [0.84, 0.82],
      [1, 1],
    ],
    0.85,
  );
  for (const thing of furniture) for (const [hex, outline] of things[thing]) fill(hex, outline);
  fill(NIGHT, whole, 1 - light);
  if (light < 0.5) fill(fading(SKY, 0.3, 0.04, 1), whole);
  if (curtain) {
    const cloth = light > 0.5 ? 0.9 : 0.3;
    fill(
      curtain,
      [
        [0, 0],
        [0.2, 0],
        [0.15, 0.5],
        [0.17, 1],
        [0, 1],
      ],
      cloth,
    );
    fill(
      curtain,
      [
        [1, 0],
        [0.8, 0],
        [0.85, 0.5],
        [0.83, 1],
        [1, 1],
      ],
      cloth,
    );
  }
  if (blind) fill(light > 0.5 ? '#f2e3c2' : '#7f8b92', rectangle(0, 0, 1, blind), 0.75);
  fill(fading('#000000', 0.45, 0, 0.15), whole);
  fill(FRAMES, rectangle(0, 0, FRAME, 1));
  fill(FRAMES, rectangle(1 - FRAME, 0, 1, 1));
  fill(FRAMES, rectangle(0, 0, 1, FRAME));
  fill(FRAMES, rectangle(0, 1 - FRAME, 1, 1));
}
