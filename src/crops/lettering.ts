// Pictures with writing on them, in the interface's own font.
import type { CanvasTexture } from 'three';
import { canvasTex, type Draw } from '../room/plant/textures';

export const FONT = '"IBM Plex Sans", system-ui, sans-serif';
/** Each weight comes in two files: one has the plain letters, the other the Polish ones. */
const FACES = [`400 30px ${FONT}`, `600 30px ${FONT}`];
const LETTERS = 'Aą';

/** The font may arrive after the picture is made: then it is painted again. */
export function written(w: number, h: number, draw: Draw): { map: CanvasTexture; redraw: () => void } {
  const map = canvasTex(w, h, draw);
  map.anisotropy = 4;
  const redraw = () => {
    const g = (map.image as HTMLCanvasElement).getContext('2d');
    if (g) draw(g, w, h);
    map.needsUpdate = true;
  };
  if (FACES.every((face) => document.fonts.check(face, LETTERS))) return { map, redraw };
  Promise.all(FACES.map((face) => document.fonts.load(face, LETTERS)))
    .then((faces) => faces.flat().length && redraw())
    .catch(() => {});
  return { map, redraw };
}
