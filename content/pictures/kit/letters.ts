import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { Path2D } from '@napi-rs/canvas';
import opentype, { type Font, type Glyph, type PathCommand } from 'opentype.js';
import type { Point } from './curve';

/** Letters are shapes here: they can be stretched to a box, bent and roughened like any drawing. */
export interface Typeface {
  parts: Font[];
  capHeight: number;
}

export interface Line {
  x: number;
  /** The base line. */
  y: number;
  width: number;
  /** Of the capitals; in proportion to the width when left out. */
  height?: number;
  /** Extra room between letters, in parts of the type size. */
  spacing?: number;
  /** Moves every point of the finished line. */
  bend?: (x: number, y: number) => Point;
}

const packages = createRequire(import.meta.url);

/** A font package splits a face into files by alphabet; Polish needs two of them. */
export function typeface(name: string, weight = 400): Typeface {
  const parts = ['latin', 'latin-ext'].map((part) => {
    const file = readFileSync(
      packages.resolve(`@fontsource/${name}/files/${name}-${part}-${weight}-normal.woff`),
    );
    return opentype.parse(
      file.buffer.slice(file.byteOffset, file.byteOffset + file.byteLength) as ArrayBuffer,
    );
  });
  const tall = parts[0].charToGlyph('H').getBoundingBox();
  return { parts, capHeight: tall.y2 / parts[0].unitsPerEm };
}

/** A line of type that fills its width exactly, from the edge of the first letter to that of the last. */
export function letters(text: string, face: Typeface, line: Line): Path2D {
  const set = compose(text, face, line.spacing ?? 0);
  const scaleX = line.width / (set.right - set.left);
  const scaleY = line.height === undefined ? scaleX : line.height / face.capHeight;
  const put = (x: number, y: number): Point => {
    const px = line.x + (x - set.left) * scaleX;
    const py = line.y + y * scaleY;
    return line.bend ? line.bend(px, py) : [px, py];
  };
  return outline(set.commands, put);
}

function compose(text: string, face: Typeface, spacing: number) {
  const commands: PathCommand[] = [];
  let x = 0;
  let left = Infinity;
  let right = -Infinity;
  let before: Glyph | undefined;
  for (const letter of text) {
    const font = face.parts.find((part) => part.charToGlyphIndex(letter) > 0);
    if (!font) throw new Error(`no "${letter}" in this typeface`);
    const glyph = font.charToGlyph(letter);
    if (before && font === face.parts[0]) x += font.getKerningValue(before, glyph) / font.unitsPerEm;
    const path = glyph.getPath(x, 0, 1);
    if (path.commands.length) {
      const box = path.getBoundingBox();
      left = Math.min(left, box.x1);
      right = Math.max(right, box.x2);
    }
    commands.push(...path.commands);
    x += (glyph.advanceWidth ?? 0) / font.unitsPerEm + spacing;
    before = font === face.parts[0] ? glyph : undefined;
  }
  return { commands, left, right };
}

function outline(commands: PathCommand[], put: (x: number, y: number) => Point): Path2D {
  const path = new Path2D();
  let x = 0;
  let y = 0;
  for (const c of commands) {
    if (c.type === 'M') path.moveTo(...put(c.x, c.y));
    // A straight edge becomes a curve, so that it can bend with the rest.
    else if (c.type === 'L')
      path.bezierCurveTo(
        ...put(x + (c.x - x) / 3, y + (c.y - y) / 3),
        ...put(c.x - (c.x - x) / 3, c.y - (c.y - y) / 3),
        ...put(c.x, c.y),
      );
    else if (c.type === 'Q') path.quadraticCurveTo(...put(c.x1, c.y1), ...put(c.x, c.y));
    else if (c.type === 'C') path.bezierCurveTo(...put(c.x1, c.y1), ...put(c.x2, c.y2), ...put(c.x, c.y));
    else path.closePath();
    if (c.type !== 'Z') ({ x, y } = c);
  }
  return path;
}

/** Bends a line whose base line is at `y` into an arch about the upright at `x`; a negative radius makes a bowl. */
export function arch(x: number, y: number, radius: number): (px: number, py: number) => Point {
  return (px, py) => {
    const angle = (px - x) / radius;
    const reach = radius - (py - y);
    return [x + reach * Math.sin(angle), y + radius - reach * Math.cos(angle)];
  };
}
