// What is printed on the goods of the storage shelf: all of it in one picture, so that a full shelf is one draw call.
import { once } from './lazy';
import { SOIL_LOOK, type SoilLook } from './models/bags';
import { fit, grain, leaf, SERIF } from './models/print';
import { canvasTex } from './plant/kit';
import { SHARP } from './texfiles';

/** A rectangle of the picture: left, bottom, right, top, each 0 to 1. */
export type Cell = readonly [number, number, number, number];

interface Print {
  w: number;
  h: number;
  ground: string;
  draw?: (g: CanvasRenderingContext2D, w: number, h: number) => void;
}

const SIZE = 1024;
/** Pixels around every print in its own ground, so that its neighbours do not shine in from afar. */
const BLEED = 8;
const INK = '#2a2822';
const CREAM = '#f2efe6';

const PRINTS = {
  /** For all that is not printed. */
  blank: { w: 48, h: 48, ground: '#ffffff' },
  grow: bottle('GROW', '#5fbf4a'),
  bloom: bottle('BLOOM', '#c46ad8'),
  calmag: bottle('CALMAG', '#8a8270'),
  pk: bottle('PK BOOSTER', '#e8a23a'),
  cheap: bag(SOIL_LOOK.cheap),
  uni: bag(SOIL_LOOK.uni),
  light: bag(SOIL_LOOK.light),
  super: bag(SOIL_LOOK.super),
  seeds: carton('#e7d29a', 'NASIONA'),
  box0: carton('#c9b38a', 'OSTREL'),
  box1: carton('#8aa0b4', 'OSTREL'),
  box2: carton('#b4708a', 'OSTREL'),
  box3: carton('#9bb07a', 'OSTREL'),
} satisfies Record<string, Print>;

export type PrintName = keyof typeof PRINTS;

function bottle(title: string, color: string): Print {
  return {
    w: 448,
    h: 136,
    ground: CREAM,
    draw(g, w, h) {
      g.fillStyle = color;
      g.fillRect(0, 0, w, 26);
      g.fillRect(0, h - 12, w, 12);
      // Once for each side of the bottle.
      for (const x of [w / 4, (3 * w) / 4]) {
        g.fillStyle = INK;
        fit(g, title, x, 62, 170, 44, 900);
        g.fillStyle = color;
        fit(g, 'OSTREL', x, 100, 120, 20, 800, SERIF);
      }
    },
  };
}

function bag({ bg, band, title, sub, vol }: SoilLook): Print {
  return {
    w: 230,
    h: 330,
    ground: bg,
    draw(g, w, h) {
      g.fillStyle = band;
      g.fillRect(0, 66, w, 92);
      g.fillStyle = bg;
      fit(g, title, w / 2, 102, 190, 46, 900);
      fit(g, sub, w / 2, 138, 190, 22, 700);
      leaf(g, w / 2, 236, 56, band);
      g.fillStyle = band;
      fit(g, vol, w / 2, 292, 100, 34, 900);
      grain(g, w, h, 0.03, 900);
    },
  };
}

function carton(ground: string, title: string): Print {
  return {
    w: 190,
    h: 124,
    ground,
    draw(g, w, h) {
      grain(g, w, h, 0.05, 700);
      g.fillStyle = 'rgba(255,255,255,.82)';
      g.fillRect(26, 30, w - 52, 62);
      g.fillStyle = INK;
      fit(g, title, w / 2, 52, w - 70, 26, 800, SERIF);
      g.fillStyle = 'rgba(0,0,0,.4)';
      for (let x = 44, i = 0; x < w - 48; i++, x += 5) g.fillRect(x, 68, 1 + (i % 3), 16);
    },
  };
}

/** Puts the prints side by side into rows. */
const places = once(() => {
  const found = {} as Record<PrintName, [x: number, y: number]>;
  let [x, y, row] = [0, 0, 0];
  for (const name of Object.keys(PRINTS) as PrintName[]) {
    const w = PRINTS[name].w + 2 * BLEED;
    const h = PRINTS[name].h + 2 * BLEED;
    if (x + w > SIZE) {
      [x, y, row] = [0, y + row, 0];
    }
    found[name] = [x + BLEED, y + BLEED];
    x += w;
    row = Math.max(row, h);
  }
  if (y + row > SIZE) throw new Error('The prints do not fit on their picture.');
  return found;
});

export const stockPrints = once(() => canvasTex(SIZE, SIZE, paint, true, SHARP));

function paint(g: CanvasRenderingContext2D) {
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  for (const name of Object.keys(PRINTS) as PrintName[]) {
    const { w, h, ground, draw } = PRINTS[name] as Print;
    const [x, y] = places()[name];
    g.save();
    g.translate(x, y);
    g.fillStyle = ground;
    g.fillRect(-BLEED, -BLEED, w + 2 * BLEED, h + 2 * BLEED);
    draw?.(g, w, h);
    g.restore();
  }
}

export function printCell(name: PrintName): Cell {
  const { w, h } = PRINTS[name];
  const [x, y] = places()[name];
  return [x / SIZE, 1 - (y + h) / SIZE, (x + w) / SIZE, 1 - y / SIZE];
}
