// The skin of a leaf under the microscope: domed cells with dark walls, and pores on fan leaves.
import { RepeatWrapping, type Texture } from 'three';
import { lerp, mulberry, sstep } from '../../core/rng';
import { canvasTex } from '../plant/kit';

/** A calyx, a sugar leaf or a fan leaf. */
export type SampleKind = 'kielich' | 'cukrowy' | 'wachlarz';

const GREEN: Record<SampleKind, [number, number, number]> = {
  kielich: [128, 168, 82],
  cukrowy: [112, 152, 70],
  wachlarz: [78, 118, 52],
};
const PURPLE = [78, 52, 84];

/** A seamless texture; `purple` is the share of purple, 0 to 1. */
export function epidermisTex(kind: SampleKind, purple: number): Texture {
  const r = mulberry(kind.length * 97 + (purple > 0.3 ? 5 : 0));
  const cellWidth = kind === 'wachlarz' ? 26 : 20;
  const colour = GREEN[kind].map((c, i) => lerp(c, PURPLE[i], 0.55 * purple));
  const texture = canvasTex(512, 512, (g, w, h) => {
    drawCells(g, w, h, cellWidth, colour, r);
    if (kind === 'wachlarz') drawPores(g, w, h, r);
  });
  texture.wrapS = texture.wrapT = RepeatWrapping;
  return texture;
}

function drawCells(
  g: CanvasRenderingContext2D,
  w: number,
  h: number,
  cellWidth: number,
  [red, green, blue]: number[],
  r: () => number,
) {
  const n = Math.ceil(w / cellWidth);
  // A hair narrower, so that whole cells fill the canvas: a cut one would be a seam.
  const cell = w / n;
  const px = new Float64Array(n * n);
  const py = new Float64Array(n * n);
  for (let row = 0; row < n; row++) {
    for (let column = 0; column < n; column++) {
      px[row * n + column] = (column + 0.15 + 0.7 * r()) * cell;
      py[row * n + column] = (row + 0.15 + 0.7 * r()) * cell;
    }
  }
  const image = g.createImageData(w, h);
  const out = image.data;
  for (let y = 0, o = 0; y < h; y++) {
    const row = Math.floor(y / cell);
    for (let x = 0; x < w; x++, o += 4) {
      const column = Math.floor(x / cell);
      let first = Infinity;
      let second = Infinity;
      for (let dr = -1; dr <= 1; dr++) {
        // The grid goes on at its other edge: the point comes from there, moved by the width of the grid.
        const shiftY = row + dr < 0 ? -n : row + dr >= n ? n : 0;
        for (let dc = -1; dc <= 1; dc++) {
          const shiftX = column + dc < 0 ? -n : column + dc >= n ? n : 0;
          const i = (row + dr - shiftY) * n + column + dc - shiftX;
          const dx = px[i] + shiftX * cell - x;
          const dy = py[i] + shiftY * cell - y;
          const d = dx * dx + dy * dy;
          if (d < first) {
            second = first;
            first = d;
          } else if (d < second) second = d;
        }
      }
      const near = Math.sqrt(first);
      const wall = sstep(0, 3.2, Math.sqrt(second) - near);
      const light = (0.45 + 0.55 * wall) * (0.82 + 0.18 * (1 - near / cell));
      out[o] = red * light;
      out[o + 1] = green * light;
      out[o + 2] = blue * light;
      out[o + 3] = 255;
    }
  }
  g.putImageData(image, 0, 0);
}

function drawPores(g: CanvasRenderingContext2D, w: number, h: number, r: () => number) {
  for (let i = 0; i < 14; i++) {
    const x = r() * w;
    const y = r() * h;
    const turn = r() * Math.PI;
    for (const [colour, rx, ry] of [
      ['rgba(60,95,40,.95)', 9, 6],
      ['rgba(20,30,12,.95)', 6, 1.2],
    ] as const) {
      g.fillStyle = colour;
      g.beginPath();
      g.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
      g.fill();
    }
  }
}
