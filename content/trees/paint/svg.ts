import sharp from 'sharp';
import type { Vec2 } from '../../kit/vector';

type Attributes = Record<string, string | number>;

const fixed = (x: number) => Number(x.toFixed(4));

export const line = (points: readonly Vec2[]) =>
  `M${points.map(([x, y]) => `${fixed(x)} ${fixed(y)}`).join('L')}`;

export const hsl = (hue: number, saturation: number, light: number) =>
  `hsl(${fixed(hue)} ${fixed(saturation * 100)}% ${fixed(light * 100)}%)`;

export function tag(name: string, attributes: Attributes, ...content: string[]): string {
  const list = Object.entries(attributes).map(([key, value]) => ` ${key}="${value}"`);
  return `<${name}${list.join('')}>${content.join('')}</${name}>`;
}

/** Paints to rows of RGB pixels. */
export const pixels = (content: string, width: number, height: number) =>
  sharp(Buffer.from(tag('svg', { xmlns: 'http://www.w3.org/2000/svg', width, height }, content)))
    .removeAlpha()
    .raw()
    .toBuffer();
