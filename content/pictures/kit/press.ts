import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';

export type Pen = SKRSContext2D;

/** Turns a tone (0 to 1) at a place of the sheet into how much ink lies there (0 to 1). */
export type Ink = (tone: number, x: number, y: number) => number;

export interface Run {
  /** How the ink takes to the sheet: see inks.ts. */
  ink?: Ink;
  /** How far this plate was laid beside its place. */
  off?: [x: number, y: number];
}

/** Sheets are printed at this many times their size, then made smaller. */
export const FINE = 2;

/** A sheet of paper that gets one ink after the other, as in a print shop. Everything is drawn in pixels of the finished picture. */
export class Press {
  private readonly sheet: Canvas;

  constructor(
    readonly width: number,
    readonly height: number,
    paper: string,
  ) {
    this.sheet = createCanvas(width * FINE, height * FINE);
    const pen = this.sheet.getContext('2d');
    pen.fillStyle = paper;
    pen.fillRect(0, 0, this.sheet.width, this.sheet.height);
  }

  /** Cuts a plate by drawing on it in black (thinner black is a lighter tone), and prints it in one colour, which mixes with those below. */
  print(colour: string, cut: (pen: Pen) => void, run: Run = {}): this {
    return this.lay(colour, cut, run, 'multiply');
  }

  /** The same with a thick ink that hides what lies below. */
  cover(colour: string, cut: (pen: Pen) => void, run: Run = {}): this {
    return this.lay(colour, cut, run, 'source-over');
  }

  private lay(
    colour: string,
    cut: (pen: Pen) => void,
    { ink, off = [0, 0] }: Run,
    mix: 'multiply' | 'source-over',
  ): this {
    const plate = createCanvas(this.sheet.width, this.sheet.height);
    const pen = plate.getContext('2d');
    pen.scale(FINE, FINE);
    pen.lineCap = pen.lineJoin = 'round';
    cut(pen);
    pen.resetTransform();
    if (ink) apply(plate, ink);
    pen.globalCompositeOperation = 'source-in';
    pen.fillStyle = colour;
    pen.fillRect(0, 0, plate.width, plate.height);

    const on = this.sheet.getContext('2d');
    on.globalCompositeOperation = mix;
    on.drawImage(plate, off[0] * FINE, off[1] * FINE);
    return this;
  }

  /** Ages the paper together with all that is printed on it: `change` gets and returns red, green and blue. */
  age(change: (rgb: [number, number, number], x: number, y: number) => [number, number, number]): this {
    const pen = this.sheet.getContext('2d');
    const image = pen.getImageData(0, 0, this.sheet.width, this.sheet.height);
    const { data } = image;
    for (let i = 0, p = 0; i < data.length; i += 4, p++) {
      const rgb = change(
        [data[i], data[i + 1], data[i + 2]],
        (p % image.width) / FINE,
        Math.floor(p / image.width) / FINE,
      );
      data[i] = rgb[0];
      data[i + 1] = rgb[1];
      data[i + 2] = rgb[2];
    }
    pen.putImageData(image, 0, 0);
    return this;
  }

  finish(): Canvas {
    const picture = createCanvas(this.width, this.height);
    const pen = picture.getContext('2d');
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(this.sheet, 0, 0, this.width, this.height);
    return picture;
  }
}

function apply(plate: Canvas, ink: Ink) {
  const pen = plate.getContext('2d');
  const image = pen.getImageData(0, 0, plate.width, plate.height);
  const { data } = image;
  for (let i = 3, p = 0; i < data.length; i += 4, p++) {
    if (data[i])
      data[i] =
        255 *
        Math.min(
          1,
          Math.max(0, ink(data[i] / 255, (p % plate.width) / FINE, Math.floor(p / plate.width) / FINE)),
        );
  }
  pen.putImageData(image, 0, 0);
}
