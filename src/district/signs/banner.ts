// The sign above the shop's entrance, as the player has designed it. The record alone makes the picture: the same one
// always looks the same, to the last grain of its wood.
import { clamp } from '../../core/rng';
import type { SignConfig } from '../../core/sections';
import { LEAF, normCfg } from './config';
import { FONTS, written } from './fonts';
import { FRAMES } from './frames';
import { BGS, SIGN_W } from './grounds';
import {
  castShadow,
  centred,
  EMOJI_FONT,
  fxText,
  LEAF_GREEN,
  leafIcon,
  type Pen,
  ROUND_FONT,
  setFont,
  spaced,
  start,
} from './pen';

/** Room for an icon beside the name. */
const CELL = 112;
/** No letter comes nearer to the sign's upper and lower edge. */
const EDGE = 8;

/** Repaints a canvas of four to one; any size shows the same picture. */
export function drawBanner(canvas: HTMLCanvasElement, config?: Partial<SignConfig> | null) {
  const cfg = normCfg(config);
  const g = start(canvas, SIGN_W);
  const h = canvas.width ? (canvas.height * SIGN_W) / canvas.width : SIGN_W / 4;
  g.save();
  BGS[cfg.bg].paint(g, h);
  FRAMES[cfg.frame].draw(g, h, cfg.fg);
  centred(g);
  const room = SIGN_W - 2 * (cfg.frame === 'brak' ? 40 : 56);
  const sub = cfg.sub.trim();
  drawName(g, cfg, room, h, sub !== '');
  if (sub) drawSub(g, cfg, sub, room, 0.79 * h);
  spaced(g, 0, 0);
  g.restore();
}

/** The name between its icons, as one group in the middle of the sign or above a second line. */
function drawName(g: Pen, cfg: SignConfig, room: number, h: number, above: boolean) {
  const font = FONTS[cfg.font];
  const text = written(cfg.name, font) || ' ';
  const left = cfg.emoL ? CELL : 0;
  const right = cfg.emoR ? CELL : 0;
  const cy = h * (above ? 0.43 : 0.52);
  // One font stands lower on its line than the others.
  const y = font.file === 'pacifico' ? cy - 6 : cy + 4;

  const set = (px: number) => {
    setFont(g, font.w, px, font.fam);
    return spaced(g, cfg.spacing, px);
  };
  const px = (above ? 128 : 158) * font.small * clamp(cfg.size / 100, 0.6, 1.3);
  let gap = set(px);
  const ink = g.measureText(text);
  const fit = Math.min(
    (room - left - right) / ink.width,
    // Accents and tails stay on the sign too.
    (y - EDGE) / (ink.actualBoundingBoxAscent || 1),
    (h - y - EDGE) / (ink.actualBoundingBoxDescent || 1),
  );
  if (fit < 1) gap = set(px * fit);
  const width = ink.width * Math.min(1, fit);

  const x = (SIGN_W - width - left - right) / 2;
  if (left) drawIcon(g, cfg, cfg.emoL, x + CELL / 2, cy);
  // The last letter has its spacing too, which would push the others to the left.
  fxText(g, text, x + left + (width + gap) / 2, y, cfg, cfg.fg);
  if (right) drawIcon(g, cfg, cfg.emoR, x + left + width + CELL / 2, cy);
}

function drawIcon(g: Pen, cfg: SignConfig, icon: string, x: number, cy: number) {
  g.save();
  if (icon === LEAF) {
    if (cfg.glow) castShadow(g, LEAF_GREEN, 20);
    leafIcon(g, x, cy + 6, 84, LEAF_GREEN);
  } else {
    // Seen only where the platform's emoji have no colours of their own.
    g.fillStyle = cfg.fg;
    spaced(g, 0, 0);
    setFont(g, '400', 92 * 0.82, EMOJI_FONT);
    g.fillText(icon, x, cy + 4);
  }
  g.restore();
}

function drawSub(g: Pen, cfg: SignConfig, text: string, room: number, y: number) {
  const set = (size: number) => {
    setFont(g, '600', size, ROUND_FONT);
    spaced(g, 12, size);
  };
  set(40);
  const { width } = g.measureText(text);
  if (width > room) set((40 * room) / width);
  const effects = {
    glow: Math.min(1, cfg.glow),
    shadow: Math.min(1, cfg.shadow),
    outline: Math.min(1, cfg.outline),
    outlineC: cfg.outlineC,
  };
  fxText(g, text, SIGN_W / 2, y, effects, cfg.fg);
}
