import { createCanvas } from '@napi-rs/canvas';
import { polygon, stroke } from './kit/curve';
import { finger } from './kit/leaf';
import { inside } from './kit/tone';

/** The enamel sign over the door: a V, one of whose arms has come into leaf. Kept so plain that it holds at 32 pixels. */
const GREEN = '#1d4a33';
const DEEP = '#123122';
const CREAM = '#f6ead0';
const OCHRE = '#e0a444';
const LEAF = '#8fc267';

const arm = polygon([
  [78, 112],
  [188, 112],
  [262, 290],
  [262, 424],
  [222, 424],
]);
const leaf = finger(372, 0.19, 8, 0.5);
const rib = stroke([
  [0, 10, 17],
  [78, -140, 12],
  [166, -306, 2],
]);

export function logoIcon() {
  const canvas = createCanvas(512, 512);
  const pen = canvas.getContext('2d');
  const plate = (inset: number, corner: number, colour: string | CanvasGradient) => {
    pen.beginPath();
    pen.roundRect(inset, inset, 512 - 2 * inset, 512 - 2 * inset, corner);
    pen.fillStyle = colour as string;
    pen.fill();
  };
  const enamel = pen.createLinearGradient(0, 0, 512, 512);
  enamel.addColorStop(0, GREEN);
  enamel.addColorStop(1, DEEP);
  plate(4, 104, OCHRE);
  plate(26, 84, enamel as unknown as CanvasGradient);

  pen.fillStyle = CREAM;
  pen.fill(arm);
  pen.translate(250, 426);
  pen.fillStyle = LEAF;
  pen.fill(leaf);
  inside(pen, leaf, () => {
    pen.fillStyle = GREEN;
    pen.fill(rib);
  });
  return canvas;
}
