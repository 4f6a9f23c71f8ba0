// The lit board behind the counter: what is on offer, at which price.
import { MeshStandardMaterial } from 'three';
import type { Works } from '../building/works';
import type { MenuRow } from '../hooks';
import { tex } from '../kit';

export const SHELF_X = -0.5;
const SIZE = { w: 1024, h: 600 };
const ROWS = 9;
const NAME = 17;
/** Canvas pixels that the left column leaves for the price: two figures before the comma need more. */
const PRICE_W = 385;

export function createMenuBoard(works: Works) {
  const map = tex(SIZE.w, SIZE.h, (g) => drawMenu(g, []));
  const lit = { emissive: '#ffffff', emissiveMap: map, emissiveIntensity: 0.32 };
  const material = new MeshStandardMaterial({ map, roughness: 0.9, ...lit });
  works.box(1.83, 1.11, 0.03, SHELF_X, 2.065, -1.9, { color: '#1e1d1b', roughness: 0.6 }, 0.006);
  works.sheet(material, 1.75, 1.03, SHELF_X, 2.62, -1.875);

  return {
    map,
    /** Paints the offer anew; an empty one says so. */
    setMenu(rows: readonly MenuRow[]) {
      const g = (map.image as HTMLCanvasElement).getContext('2d');
      if (!g) return;
      drawMenu(g, rows);
      map.needsUpdate = true;
    },
  };
}

export function drawMenu(g: CanvasRenderingContext2D, rows: readonly MenuRow[]) {
  const write = (
    text: string,
    font: string,
    color: string,
    x: number,
    y: number,
    align: CanvasTextAlign,
    most?: number,
  ) => {
    g.font = font;
    g.fillStyle = color;
    g.textAlign = align;
    g.fillText(text, x, y, most);
  };
  g.textBaseline = 'alphabetic';
  g.fillStyle = '#141614';
  g.fillRect(0, 0, SIZE.w, SIZE.h);
  write('MENU', 'bold 54px Georgia,serif', '#e8c477', SIZE.w / 2, 70, 'center');
  write('Espresso / latte ............. 9 / 12 zł', '30px monospace', '#cfc6af', 50, 120, 'left');
  if (!rows.length) write('Zioło: chwilowo brak', 'bold 38px monospace', '#e2a46a', 50, 200, 'left');
  rows.slice(0, ROWS).forEach((row, k) => {
    const y = 180 + 46 * k;
    const font = '31px monospace';
    const color = row.out ? '#8a8270' : '#efe6cf';
    // A text of its own: it may have another word in the player's language.
    write(row.name.slice(0, NAME), font, color, 50, y, 'left');
    const strength = `${row.type.padEnd(4)} ${String(row.thc).padStart(4)}%`;
    write(`${' '.repeat(NAME + 1)}${strength}`, font, color, 50, y, 'left');
    if (row.out) write('WYPRZEDANE', font, '#8a8270', 974, y, 'right');
    else write(`${row.p1} zł/g · 5 g ${row.p5} zł`, font, '#7ad04f', 974, y, 'right', PRICE_W);
  });
}
