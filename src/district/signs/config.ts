// The saved settings of the shop's sign, and what the editor offers for them.
import type { SignConfig } from '../../core/sections';
import { FONTS } from './fonts';
import { FRAMES } from './frames';
import { BGS } from './grounds';

/** An icon beside the name that is drawn instead of written. */
export const LEAF = 'leaf';

/** Icons to choose from; the first is none. */
export const EMOJIS = [
  '',
  LEAF,
  ...['🌿', '🍃', '🍀', '🌱', '🪴', '🌴', '🌸', '🌻', '☕', '🫖', '🍪', '🥐', '🔥', '💨'],
  ...['✨', '⭐', '🌙', '🌈', '💚', '☮️', '😎', '🍄', '🎵', '🐸', '🐝', '👽', '🦄'],
];

/** Swatches for text and outline. */
export const COLORS = [
  ...['#e8c477', '#ffffff', '#f2efe6', '#7ad04f', '#1f3a2b', '#111111'],
  ...['#ff6ec7', '#59d8ff', '#ffd23f', '#d8342c', '#5a2346', '#203252'],
];

/** The longest name and the longest line under it, in UTF-16 units as text fields count them. */
export const NAME_MAX = 22;
export const SUB_MAX = 34;
const ICON_MAX = 8;

export const DEFAULT: Readonly<SignConfig> = {
  name: 'Valtrop',
  sub: '',
  font: 'georgia',
  bg: 'las',
  fg: '#e8c477',
  frame: 'zlota',
  emoL: LEAF,
  emoR: '',
  leaf: 0,
  shadow: 1,
  outline: 0,
  outlineC: '#111111',
  glow: 0,
  size: 100,
  spacing: 0,
};

/** A record that can be drawn, from whatever an older game or an editor has left. */
export function normCfg(c?: Partial<SignConfig> | null): SignConfig {
  const cfg = { ...DEFAULT, ...c };
  // Once the leaf was a switch of its own.
  if (c?.leaf && !c.emoL) cfg.emoL = LEAF;
  cfg.leaf = 0;
  cfg.emoL = icon(cfg.emoL);
  cfg.emoR = icon(cfg.emoR);
  if (!Object.hasOwn(FONTS, cfg.font)) cfg.font = DEFAULT.font;
  if (!Object.hasOwn(BGS, cfg.bg)) cfg.bg = DEFAULT.bg;
  if (!Object.hasOwn(FRAMES, cfg.frame)) cfg.frame = DEFAULT.frame;
  cfg.name = cut(cfg.name, NAME_MAX);
  cfg.sub = cut(cfg.sub, SUB_MAX);
  return cfg;
}

/** What the shop is called. */
export const shopName = (c?: Partial<SignConfig> | null) => normCfg(c).name.trim() || DEFAULT.name;

const icon = (value: unknown) =>
  EMOJIS.includes(value as string) ? (value as string) : cut(value, ICON_MAX);

/** The value's text, at most `most` units long; an emoji at the cut is left out, not halved. */
const cut = (value: unknown, most: number) =>
  String(value ?? '')
    .slice(0, most)
    .replace(/[\uD800-\uDBFF]$/, '');
