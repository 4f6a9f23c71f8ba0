// What all pictures of the shop's signs are drawn with. Lengths are in the units of the picture, whatever its scale.
import { TAU } from '../../core/rng';

export type Pen = CanvasRenderingContext2D;

/** Where a sign shows an emoji. */
export const EMOJI_FONT = '"Segoe UI Emoji", "Apple Color Emoji", "Noto Color Emoji", sans-serif';
/** For the small print, whatever the name is written in. */
export const ROUND_FONT = 'Fredoka, "Trebuchet MS", sans-serif';

/** The pen on an emptied canvas that is `width` units wide; without a width a unit is a pixel. */
export function start(canvas: HTMLCanvasElement, width = canvas.width): Pen {
  const g = canvas.getContext('2d');
  if (!g) throw new Error('A sign needs a 2D canvas.');
  g.setTransform(1, 0, 0, 1, 0, 0);
  g.clearRect(0, 0, canvas.width, canvas.height);
  const scale = canvas.width / (width || 1);
  g.setTransform(scale, 0, 0, scale, 0, 0);
  return g;
}

export function setFont(g: Pen, weight: string, size: number, families: string) {
  g.font = `${weight} ${size}px ${families}`;
}

/** Letter spacing in per cent of the font's size, where the platform has it. Gives the gap after each letter. */
export function spaced(g: Pen, percent: number, size: number) {
  if (!('letterSpacing' in g)) return 0;
  const gap = (percent / 100) * size;
  g.letterSpacing = `${gap}px`;
  return gap;
}

/** Text set about a point. */
export function centred(g: Pen) {
  g.textAlign = 'center';
  g.textBaseline = 'middle';
}

/** Unlike all other lengths, a canvas takes those of shadows in pixels. */
export function castShadow(g: Pen, color: string, blur: number, dx = 0, dy = 0) {
  const scale = g.getTransform().a;
  g.shadowColor = color;
  g.shadowBlur = blur * scale;
  g.shadowOffsetX = dx * scale;
  g.shadowOffsetY = dy * scale;
}

export const noShadow = (g: Pen) => castShadow(g, 'transparent', 0);

/** A new path: a rectangle with round corners, or a plain one where the platform has none. */
export function rounded(g: Pen, x: number, y: number, w: number, h: number, radius: number) {
  g.beginPath();
  if ('roundRect' in g) g.roundRect(x, y, w, h, radius);
  else (g as Pen).rect(x, y, w, h);
}

/** The same, as far inside every edge of a picture of w × h. */
export const roundedInset = (g: Pen, w: number, h: number, inset: number, radius: number) =>
  rounded(g, inset, inset, w - 2 * inset, h - 2 * inset, radius);

/** Colours from top to bottom, evenly spaced. */
export function gradient(g: Pen, top: number, bottom: number, ...colors: string[]) {
  const fill = g.createLinearGradient(0, top, 0, bottom);
  for (const [i, color] of colors.entries()) fill.addColorStop(i / (colors.length - 1), color);
  return fill;
}

export interface Effects {
  /** 0 or 1. */
  glow: number;
  /** 0 to 3. */
  shadow: number;
  outline: number;
  outlineC: string;
}

/**
 * A text with its effects. Each step's shadow stays for the next ones: an outline throws the shadow alone, and a text
 * with nothing but a glow keeps the narrow one around its last coat.
 */
export function fxText(g: Pen, text: string, x: number, y: number, effects: Effects, color: string) {
  const { glow, shadow, outline, outlineC } = effects;
  g.save();
  g.lineJoin = 'round';
  g.fillStyle = color;
  if (glow)
    for (const blur of [28, 12]) {
      castShadow(g, color, blur);
      g.fillText(text, x, y);
    }
  if (shadow > 0) castShadow(g, 'rgba(0,0,0,0.55)', 6 + 6 * shadow, 3 + 2 * shadow, 4 + 3 * shadow);
  if (outline > 0) {
    g.strokeStyle = outlineC;
    g.lineWidth = 5 * outline;
    g.strokeText(text, x, y);
    noShadow(g);
  }
  g.fillText(text, x, y);
  g.restore();
}

/** What the leaf is painted in beside the shop's name. */
export const LEAF_GREEN = '#7ad04f';

/** The cannabis leaf. (x, y) is where its leaflets meet, `size` about its height above that. */
export function leafIcon(g: Pen, x: number, y: number, size: number, color: string) {
  g.save();
  g.translate(x, y);
  g.fillStyle = color;
  for (let k = -3; k <= 3; k++) {
    g.save();
    g.rotate(k * 0.42);
    g.beginPath();
    g.ellipse(0, -0.46 * size, 0.1 * size, size * (0.5 - 0.075 * Math.abs(k)), 0, 0, TAU);
    g.fill();
    g.restore();
  }
  g.fillRect(-0.03 * size, 0, 0.06 * size, 0.32 * size);
  g.restore();
}
