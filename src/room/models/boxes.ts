/*
 * Makes retail boxes with a painted front and back and plain sides in the colour of the ground.
 * The caller's look supplies colours, texts and perhaps a picture, which `boxPrint` paints between
 * the ground and the texts; `tentPic` is such a picture. Prints are kept by key, so two boxes with
 * different looks need different keys.
 */
import { Group } from 'three';
import { dot } from '../plant/kit';
import { add, cv, type Draw, M, own } from './kit';
import { merge } from './merge';
import { fit, grain, SERIF } from './print';
import { roundBox } from './shapes';

export interface BoxLook {
  bg: string;
  ink: string;
  title: string;
  sub: string;
  /** Paints the picture of what is inside, before the texts. */
  pic?: Draw;
}

/** A printed retail box. `key` keys its print. */
export function productBox(key: string, width: number, height: number, depth: number, look: BoxLook): Group {
  const group = new Group();
  const print = own({ map: boxPrint(key, look), roughness: 0.55 });
  const top = M(look.bg, 0.6);
  const side = M(look.bg, 0.65);
  // The print fills the last two of six slots, front and back in the order of three's boxes; the
  // third is the top.
  add(group, roundBox(width, height, depth, 0.002, 2), [side, side, top, side, print, print], 0, height / 2);
  return merge(group);
}

function boxPrint(key: string, look: BoxLook) {
  return cv(
    `pbox:${key}`,
    512,
    256,
    (g, w, h) => {
      g.fillStyle = look.bg;
      g.fillRect(0, 0, w, h);
      // The picture shares this context: an alignment, transform or alpha it leaves changed would
      // shift or fade the texts. Its part below y 186 disappears under the dark strip.
      look.pic?.(g, w, h);
      g.fillStyle = 'rgba(0,0,0,.55)';
      g.fillRect(0, h - 70, w, 70);
      g.textBaseline = 'middle';
      g.fillStyle = look.ink;
      fit(g, look.title, 20, 210, 472, 30, 900);
      g.globalAlpha = 0.8;
      fit(g, look.sub, 20, 238, 472, 16, 600);
      g.globalAlpha = 1;
      g.fillStyle = '#e6c04a';
      fit(g, 'OSTREL', 20, 26, 200, 20, 900, SERIF);
      grain(g, w, h, 0.02, 500);
    },
    2,
  );
}

/** The picture on a tent's box: the tent stands open, with its lamp and three plants. */
export const tentPic: Draw = (g, w) => {
  const x = 0.58 * w;
  // The tent ends at 16 + 166 = 182, just above that strip.
  const y = 16;
  g.fillStyle = '#0b0b0c';
  g.fillRect(x, y, 150, 166);
  const lining = g.createLinearGradient(x + 12, 0, x + 138, 0);
  lining.addColorStop(0, '#6d7275');
  lining.addColorStop(0.5, '#d9dde0');
  lining.addColorStop(1, '#6d7275');
  g.fillStyle = lining;
  g.fillRect(x + 12, y + 12, 126, 146);
  g.fillStyle = '#fff6d8';
  g.fillRect(x + 40, y + 22, 70, 8);
  g.fillStyle = '#4a8b3a';
  for (let i = 0; i < 3; i++) {
    dot(g, x + 40 + 35 * i, y + 126, 16);
  }
};
