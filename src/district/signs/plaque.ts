// The brass plaque beside the entrance: the shop's name, cut into brushed metal.
import { mulberry, type Random, TAU } from '../../core/rng';
import type { SignConfig } from '../../core/sections';
import { DEFAULT, normCfg } from './config';
import { FONTS, written } from './fonts';
import { centred, type Pen, rounded, roundedInset, setFont, spaced, start } from './pen';

const SERIF = 'Georgia, serif';
const CUT = '#2b1d0b';

/** Repaints a canvas; its lengths are pixels, made for 1024 × 560. */
export function drawPlaque(canvas: HTMLCanvasElement, config?: Partial<SignConfig> | null) {
  const cfg = normCfg(config);
  const g = start(canvas);
  const { width: w, height: h } = canvas;
  brass(g, w, h);
  bevel(g, w, h);
  for (const x of [30, w - 30]) for (const y of [30, h - 30]) screw(g, x, y);

  centred(g);
  const font = FONTS[cfg.font];
  const name = written(cfg.name || DEFAULT.name, font);
  const size = 150 * font.small;
  setFont(g, font.w, size, font.fam);
  const { width } = g.measureText(name);
  if (width > w - 150) setFont(g, font.w, (size * (w - 150)) / width, font.fam);
  engrave(g, name, w / 2, 0.36 * h);

  g.fillStyle = CUT;
  g.fillRect(0.3 * w, 0.57 * h, 0.4 * w, 3);
  g.fillStyle = 'rgba(255,244,214,0.6)';
  g.fillRect(0.3 * w, 0.57 * h + 3, 0.4 * w, 2);

  setFont(g, '700', 58, SERIF);
  spaced(g, 26, 58);
  engrave(g, 'COFFEESHOP', w / 2, 0.69 * h);
  spaced(g, 0, 0);
  setFont(g, 'italic', 38, SERIF);
  engrave(g, 'licencja nr 0420 · wstęp od 18 lat', w / 2, 0.84 * h);
}

/** Dark in the metal, with light on the lower right edge of every cut. */
function engrave(g: Pen, text: string, x: number, y: number) {
  g.fillStyle = 'rgba(255,244,214,0.75)';
  g.fillText(text, x + 2, y + 3);
  g.fillStyle = CUT;
  g.fillText(text, x, y);
}

function brass(g: Pen, w: number, h: number) {
  const metal = g.createLinearGradient(0, 0, w, h);
  metal.addColorStop(0, '#e6c779');
  metal.addColorStop(0.35, '#c9a04f');
  metal.addColorStop(0.62, '#e9cf8a');
  metal.addColorStop(1, '#a87e35');
  g.fillStyle = metal;
  rounded(g, 0, 0, w, h, 26);
  g.fill();
  brush(g, w, h, mulberry(77));
}

/** The hairlines that the brush has left. */
function brush(g: Pen, w: number, h: number, r: Random) {
  g.lineWidth = 1;
  for (let i = 0; i < 900; i++) {
    const y = h * r();
    g.beginPath();
    g.moveTo(0.3 * w * r(), y);
    g.lineTo(w * (0.6 + 0.4 * r()), y + 2 * r() - 1);
    const color = [r() < 0.5 ? 255 : 90, r() < 0.5 ? 240 : 60, r() < 0.5 ? 200 : 20];
    g.strokeStyle = `rgba(${color},${0.05 + 0.07 * r()})`;
    g.stroke();
  }
}

function bevel(g: Pen, w: number, h: number) {
  const line = (color: string, width: number) => {
    g.strokeStyle = color;
    g.lineWidth = width;
    g.stroke();
  };
  roundedInset(g, w, h, 8, 20);
  line('rgba(255,245,210,0.55)', 10);
  roundedInset(g, w, h, 18, 14);
  line('rgba(90,60,20,0.45)', 6);
  roundedInset(g, w, h, 44, 10);
  line('rgba(60,40,12,0.75)', 3);
  rounded(g, 46, 47, w - 88, h - 88, 10);
  line('rgba(255,240,200,0.5)', 2);
}

function screw(g: Pen, x: number, y: number) {
  const head = g.createRadialGradient(x - 4, y - 4, 2, x, y, 14);
  head.addColorStop(0, '#fff3cf');
  head.addColorStop(0.6, '#a58040');
  head.addColorStop(1, '#5d4219');
  g.fillStyle = head;
  g.beginPath();
  g.arc(x, y, 13, 0, TAU);
  g.fill();
  g.strokeStyle = 'rgba(50,30,10,0.8)';
  g.lineWidth = 3;
  g.beginPath();
  g.moveTo(x - 8, y + 3);
  g.lineTo(x + 8, y - 3);
  g.stroke();
}
