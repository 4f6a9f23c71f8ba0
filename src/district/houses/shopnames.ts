// The boards over the shops in the house rows. All names stand in one picture, so that all boards are one mesh.
import { Mesh, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { mat } from '../kit';
import { tex } from '../surfaces';
import type { RowSign } from './rows';

/** Height of a board in metres; a name has the picture's whole width. */
const BOARD = 0.42;
const WIDTH = 1024;
const COLORS = { ground: '#1d1f1e', letters: '#e9dcc0' };

/** Shops of the same name and width share their part of the picture. */
interface Strip {
  text: string;
  top: number;
  high: number;
}

export function shopNames(signs: readonly RowSign[]): Mesh {
  const strips = new Map<string, Strip>();
  let height = 0;
  const stripOf = ({ text, w }: RowSign) => {
    const key = `${text} ${w.toFixed(2)}`;
    let strip = strips.get(key);
    if (!strip) {
      strip = { text, top: height, high: Math.round((WIDTH * BOARD) / w) };
      strips.set(key, strip);
      height += strip.high;
    }
    return strip;
  };
  const placed = signs.map((sign) => ({ sign, strip: stripOf(sign) }));

  const boards = placed.map(({ sign: { x, y, z, w, ry }, strip: { top, high } }) => {
    const board = new PlaneGeometry(w, BOARD).rotateY(ry).translate(x, y, z);
    const { uv } = board.attributes;
    for (let i = 0; i < 4; i++) uv.setY(i, 1 - (top + (1 - uv.getY(i)) * high) / height);
    return board;
  });
  const map = tex(WIDTH, height, (g) => {
    g.fillStyle = COLORS.ground;
    g.fillRect(0, 0, WIDTH, height);
    g.fillStyle = COLORS.letters;
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    for (const { text, top, high } of strips.values()) {
      fit(g, text, high);
      g.fillText(text, WIDTH / 2, top + high / 2 + 2);
    }
  });

  // The boards lie a centimetre before the shop fronts, which from far off is too little to tell.
  const nearer = { polygonOffset: true, polygonOffsetFactor: -2, polygonOffsetUnits: -8 };
  const mesh = new Mesh(mergeGeometries(boards), mat({ map, roughness: 0.6, ...nearer }));
  mesh.receiveShadow = true;
  mesh.matrixAutoUpdate = false;
  return mesh;
}

/** Sets the largest font at which the name stays on its board. */
function fit(g: CanvasRenderingContext2D, text: string, high: number) {
  const font = (size: number) => `600 ${size}px Georgia, serif`;
  const most = Math.round(0.6 * high);
  g.font = font(most);
  const size = Math.floor((most * 0.9 * WIDTH) / g.measureText(text).width);
  if (size < most) g.font = font(Math.max(11, size));
}
