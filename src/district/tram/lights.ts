// What shines on a section of the tram by itself: the display, head and tail lamps, and the inside behind the panes. It
// is one mesh with one picture.
import { type BufferGeometry, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { once } from '../../room/lazy';
import { tex } from '../surfaces';

/** A pane in one of the side walls; its middle lies on the glass. */
export interface Pane {
  w: number;
  h: number;
  x: number;
  y: number;
  z: number;
}

interface Front {
  /** Middle and slope of the windscreen. */
  y: number;
  z: number;
  lean: number;
  /** Where the nose ends. */
  front: number;
}

/** Left, bottom, right and top in the picture, in its pixels. */
type Print = readonly [number, number, number, number];
const W = 512;
const H = 256;
const DISPLAY: Print = [0, 192, 512, 256];
const WHITE: Print = [10, 4, 90, 20];
const RED: Print = [110, 4, 190, 20];
const CABIN: Print = [0, 32, 224, 184];
const CAB: Print = [240, 32, 440, 184];

/** The glass shows as a dark edge around what is behind it. */
const EDGE = 0.05;
/** Before the glass, or it would flicker from afar. */
const OFF = 0.012;

export function tramLights(panes: readonly Pane[], { y, z, lean, front }: Front): Mesh {
  const up = 2.62 - y;
  const screen = (w: number, h: number, above: number, out: number, print: Print) =>
    plane(w, h, print)
      .rotateX(-lean)
      .translate(0, y + above, z - above * Math.tan(lean) + out);
  const parts = [screen(1.4, 0.2, up, 0.06, DISPLAY), screen(1.9, 1.4, 0, 0.044, CAB)];
  for (const side of [-1, 1]) {
    parts.push(plane(0.3, 0.1, WHITE).translate(side * 0.72, 0.86, front + 0.052));
    parts.push(plane(0.12, 0.08, RED).translate(side * 0.95, 0.86, front + 0.052));
  }
  for (const pane of panes) {
    const side = Math.sign(pane.x);
    // A narrow pane shows a part of the picture.
    const [left, bottom, right, top] = CABIN;
    const shown = Math.min(1, pane.w / 1.45) * (right - left);
    parts.push(
      plane(pane.w - EDGE, pane.h - EDGE, [left, bottom, left + shown, top])
        .rotateY((side * Math.PI) / 2)
        .translate(pane.x + side * OFF, pane.y, pane.z),
    );
  }
  return new Mesh(mergeGeometries(parts), material());
}

function plane(w: number, h: number, [left, bottom, right, top]: Print): BufferGeometry {
  const shape = new PlaneGeometry(w, h);
  const { uv } = shape.attributes;
  for (let i = 0; i < uv.count; i++) {
    uv.setXY(i, (left + uv.getX(i) * (right - left)) / W, (bottom + uv.getY(i) * (top - bottom)) / H);
  }
  return shape;
}

const material = once(
  () =>
    new MeshBasicMaterial({
      map: tex(W, H, (g) => {
        const fill = (color: string, [left, bottom, right, top]: Print) => {
          g.fillStyle = color;
          g.fillRect(left, H - top, right - left, top - bottom);
        };
        fill('#0c0c0c', [0, 0, W, H]);
        fill('#fff6dc', WHITE);
        fill('#7a1410', RED);
        inside(g, fill);
        g.fillStyle = '#ffb21e';
        g.textBaseline = 'middle';
        g.font = 'bold 44px monospace';
        g.fillText('10', 14, 32);
        g.font = '34px monospace';
        g.fillText('Tunel Zachodni', 92, 32);
      }),
    }),
);

type Fill = (color: string, print: Print) => void;

/** Seats, poles and the lit ceiling, dimmed by the glass. */
function inside(g: CanvasRenderingContext2D, fill: Fill) {
  for (const [left, bottom, right, top] of [CABIN, CAB]) {
    const depth = g.createLinearGradient(0, H - top, 0, H - bottom);
    depth.addColorStop(0, '#64635a');
    depth.addColorStop(0.35, '#3e423d');
    depth.addColorStop(1, '#16191b');
    g.fillStyle = depth;
    g.fillRect(left, H - top, right - left, top - bottom);
  }
  const [left, bottom, right, top] = CABIN;
  fill('#a79f86', [left, top - 15, right, top - 8]);
  // The panes of the other side
  fill('#4f5754', [left + 8, bottom + 52, left + 104, top - 30]);
  fill('#4f5754', [left + 120, bottom + 52, right - 8, top - 30]);
  for (const x of [left + 18, left + 84, left + 150]) {
    g.fillStyle = '#1c3144';
    g.beginPath();
    g.roundRect(x, H - bottom - 58, 42, 70, 8);
    g.fill();
    fill('#0f1a24', [x, bottom, x + 42, bottom + 18]);
  }
  fill('#8a7a35', [left + 70, bottom, left + 74, top - 12]);
  fill('#8a7a35', [left + 200, bottom, left + 204, top - 12]);

  // The driver's seat and desk
  const [from, low, to] = CAB;
  g.fillStyle = '#14181b';
  g.beginPath();
  g.roundRect(from + 72, H - low - 84, 56, 90, 12);
  g.fill();
  fill('#0c0f11', [from, low, to, low + 30]);
}
