// The closed shops beside the hall. Nothing behind their glass can be seen, and each has its own reason to be shut.
// Their pictures share one canvas, so that a whole front is one mesh.
import { type CanvasTexture, PlaneGeometry } from 'three';
import { LITE } from '../../room/levels';
import { type Draw, within } from '../../room/plant/textures';
import { type Finish, finished, Solid } from '../../room/solid';
import { CURB, rng } from '../frame';
import { type Kit, tex } from '../kit';
import type { BayKind, BayRow } from './bays';
import { bevelled, FRONT_OUT, FZ } from './works';

type Pen = CanvasRenderingContext2D;
type Cell = readonly [x: number, y: number, w: number, h: number];

const SHEET = 1024;
/** Where each picture lies on the sheet, from its upper left corner. */
const CELLS = {
  rent: [0, 0, 256, 512],
  kraft: [256, 0, 256, 512],
  boards: [512, 0, 256, 512],
  poster: [768, 0, 256, 320],
  sign0: [0, 512, 512, 96],
  sign1: [512, 512, 512, 96],
  sign2: [0, 608, 512, 96],
  sign3: [512, 608, 512, 96],
  shutter: [0, 704, 256, 320],
  blank: [768, 704, 64, 64],
} satisfies Record<string, Cell>;
type CellName = keyof typeof CELLS;

interface ClosedLook {
  /** Behind the faded name. */
  ground: string;
  frame?: string;
  cover?: CellName;
}

const LOOKS: Record<BayKind, ClosedLook> = {
  boards: { ground: '#6b2f2f', frame: '#3a3633', cover: 'boards' },
  shutter: { ground: '#5a4b3a' },
  rent: { ground: '#8a8d86', frame: '#6e6a62', cover: 'rent' },
  laundry: { ground: '#3c5f86', frame: '#d8d4c8', cover: 'kraft' },
};
const FADED = '#efe9da';

/** Builds the closed fronts of these rows; their spans come inset from the piers. */
export function closedBays(kit: Kit, rows: readonly BayRow[]) {
  const material = finished({ map: paintSheet(kit, rows) });
  return rows.map((row, i) => {
    const mesh = closedBay(row, `sign${i}` as CellName).mesh(material, false);
    mesh.receiveShadow = true;
    return mesh;
  });
}

function closedBay({ x0, x1, kind }: BayRow, sign: CellName) {
  const s = new Solid();
  const w = x1 - x0;
  const x = (x0 + x1) / 2;
  const Z = FZ + FRONT_OUT;
  const { ground, frame, cover } = LOOKS[kind];
  /** A plain part; y is its middle. */
  const part = (pw: number, ph: number, pd: number, px: number, y: number, z: number, finish: Finish) =>
    s.add(bevelled(pw, ph, pd, 0.005), { print: cellOf('blank', 32), ...finish }, px, y, Z + z);
  const picture = (name: CellName, pw: number, ph: number, y: number, z: number, roughness: number) =>
    s.add(new PlaneGeometry(pw, ph), { color: '#ffffff', roughness, print: cellOf(name) }, x, y, Z + z);

  part(w, 0.5, 0.1, x, 2.93, 0.13, { color: ground, roughness: 0.8 });
  picture(sign, w - 0.03, 0.46, 2.93, 0.1815, 0.8);
  part(w, 0.035, 0.15, x, 3.185, 0.14, { color: ground, roughness: 0.7 });

  if (!frame || !cover) {
    part(w, 2.6, 0.05, x, 1.3, 0.05, { color: '#5d6168', roughness: 0.6, metalness: 0.3 });
    picture('shutter', w, 2.42, 1.23, 0.0765, 0.6);
    for (const side of [-1, 1]) {
      part(0.05, 2.5, 0.09, x + side * (w / 2 - 0.025), 1.25, 0.065, {
        color: '#4e5257',
        roughness: 0.5,
        metalness: 0.4,
      });
    }
    part(w, 0.22, 0.24, x, 2.55, 0.06, { color: '#4e5257', roughness: 0.5, metalness: 0.4 });
    part(w - 0.1, 0.05, 0.05, x, CURB + 0.03, 0.085, { color: '#3b3e42', roughness: 0.5, metalness: 0.4 });
    part(0.12, 0.03, 0.03, x, CURB + 0.07, 0.115, { color: '#9a9ea3', roughness: 0.35, metalness: 0.8 });
    return s;
  }

  const wood = { color: frame, roughness: 0.6 };
  part(w, 0.55, 0.16, x, 0.275, 0, wood);
  part(w - 0.3, 0.26, 0.02, x, 0.34, 0.085, wood);
  part(w, 0.035, 0.2, x, 0.56, 0.01, wood);
  part(w, 0.17, 0.16, x, 2.6, 0, wood);
  for (const side of [-1, 1]) part(0.08, 2.05, 0.14, x + side * (w / 2 - 0.04), 1.575, 0, wood);
  part(w - 0.12, 2.0, 0.04, x, 1.58, -0.02, { color: '#8a8478', roughness: 0.9 });
  picture(cover, w - 0.15, 1.96, 1.55, 0.0015, 0.9);
  if (kind === 'rent') picture('poster', 0.5, 0.62, 1.55, 0.005, 0.8);
  if (kind === 'laundry') part(0.6, 0.06, 0.32, x, CURB + 0.03, 0.32, { color: '#cfcac0', roughness: 0.95 });
  return s;
}

/** Left, bottom, right and top of a cell as texture coordinates; `inset` pixels stay out of it. */
function cellOf(name: CellName, inset = 1) {
  const [x, y, w, h] = CELLS[name];
  return [
    (x + inset) / SHEET,
    1 - (y + h - inset) / SHEET,
    (x + w - inset) / SHEET,
    1 - (y + inset) / SHEET,
  ] as const;
}

function paintSheet(kit: Kit, rows: readonly BayRow[]): CanvasTexture {
  // Passers-by read the notes from close up. More than the bricks beside them have would only cost time at the start.
  const sharp = LITE ? 1 : 1.25;
  return tex(SHEET * sharp, SHEET * sharp, (g) => {
    g.scale(sharp, sharp);
    const paint = (name: CellName, draw: Draw) => within(g, ...CELLS[name], draw);
    paint('rent', whitewash);
    paint('kraft', kraftPaper);
    paint('boards', planks);
    paint('poster', forRent);
    rows.forEach(({ sign, kind }, i) => {
      paint(`sign${i}` as CellName, (pen, w, h) => ghostSign(pen, w, h, sign, LOOKS[kind].ground, FADED));
    });
    paint('shutter', (pen, w, h) => {
      const [across, up] = [w / 0.91, h / 1.4];
      const picture = kit.T.shutter.image as HTMLCanvasElement;
      for (let y = h - up; y > -up; y -= up) {
        for (let x = 0; x < w; x += across) pen.drawImage(picture, x, y, across, up);
      }
    });
    paint('blank', (pen, w, h) => {
      pen.fillStyle = '#ffffff';
      pen.fillRect(0, 0, w, h);
    });
  });
}

/** The name of a business that is gone, still legible on its board. */
function ghostSign(g: Pen, w: number, h: number, text: string, ground: string, ink: string) {
  const r = rng(7 * text.length);
  g.fillStyle = ground;
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#ffffff';
  for (let i = 0; i < 900; i++) {
    g.globalAlpha = 0.06 * r();
    g.fillRect(r() * w, r() * h, 3, 2);
  }
  if (!text) return;
  g.globalAlpha = 0.55;
  g.fillStyle = ink;
  write(g, text, 'bold 56px Georgia,serif', w / 2, h / 2 + 3);
}

/** Narrower than usual where the line would be longer than `most`. */
function write(g: Pen, text: string, font: string, x: number, y: number, most?: number) {
  g.font = font;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillText(text, x, y, most);
}

function whitewash(g: Pen, w: number, h: number) {
  const r = rng(41);
  g.fillStyle = '#e9e6de';
  g.fillRect(0, 0, w, h);
  for (let i = 0; i < 90; i++) {
    const x = r() * w;
    const y = r() * h;
    const length = 60 + 60 * r();
    g.strokeStyle = `rgba(255,255,255,${0.3 + 0.5 * r()})`;
    g.lineWidth = 8 + 20 * r();
    g.beginPath();
    g.moveTo(x, y);
    g.quadraticCurveTo(x + length / 2, y + 60 * (r() - 0.5), x + length, y + 60 * (r() - 0.5));
    g.stroke();
  }
  for (let i = 0; i < 400; i++) {
    g.fillStyle = 'rgba(120,118,110,0.25)';
    g.fillRect(r() * w, r() * h, 2, 2);
  }
}

function forRent(g: Pen, w: number, h: number) {
  g.fillStyle = '#fbf3c8';
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#c4271d';
  g.fillRect(0, 0, w, 70);
  g.fillStyle = '#ffffff';
  write(g, 'DO WYNAJĘCIA', 'bold 34px sans-serif', w / 2, 42, w - 24);
  g.fillStyle = '#1d1b16';
  write(g, 'TE HUUR', 'bold 30px sans-serif', w / 2, 120);
  write(g, 'lokal użytkowy', '22px sans-serif', w / 2, 168);
  write(g, 'ok. 19 m²', '22px sans-serif', w / 2, 198);
  write(g, 'tel. 020 555 0142', 'bold 22px monospace', w / 2, 262, w - 24);
  g.fillStyle = 'rgba(255,255,255,0.55)';
  g.fillRect(w / 2 - 28, 0, 56, 10);
}

function kraftPaper(g: Pen, w: number, h: number) {
  const r = rng(43);
  g.fillStyle = '#b48c5a';
  g.fillRect(0, 0, w, h);
  for (let i = 0; i < 2000; i++) {
    g.fillStyle = r() < 0.5 ? 'rgba(70,45,20,0.08)' : 'rgba(255,235,200,0.08)';
    g.fillRect(r() * w, r() * h, 3, 1);
  }
  for (let y = 120; y < h; y += 128) {
    g.fillStyle = 'rgba(60,38,16,0.3)';
    g.fillRect(0, y, w, 2);
    g.fillStyle = 'rgba(226,200,150,0.35)';
    g.fillRect(0, y - 9, w, 18);
  }
  g.fillStyle = 'rgba(240,228,196,0.75)';
  for (const x of [0, w - 50]) for (const y of [0, h - 18]) g.fillRect(x, y, 50, 18);
  g.fillStyle = '#f6f3ea';
  g.fillRect(70, 200, 116, 70);
  g.fillStyle = '#26231d';
  write(g, 'NIECZYNNE', 'bold 22px sans-serif', 128, 226, 104);
  write(g, 'przepraszamy', '15px sans-serif', 128, 250, 104);
}

function planks(g: Pen, w: number, h: number) {
  const r = rng(44);
  g.fillStyle = '#1f1812';
  g.fillRect(0, 0, w, h);
  for (let y = 0; y < h; y += 128) {
    const v = 150 + 30 * r();
    g.fillStyle = `rgb(${v},${0.78 * v},${0.52 * v})`;
    g.fillRect(0, y, w, 126);
    for (let i = 0; i < 60; i++) {
      const at = y + 126 * r();
      g.strokeStyle = `rgba(70,45,20,${0.05 + 0.12 * r()})`;
      g.beginPath();
      g.moveTo(0, at);
      g.bezierCurveTo(w / 3, at + 6 * (r() - 0.5), (2 * w) / 3, at + 6 * (r() - 0.5), w, at);
      g.stroke();
    }
    g.fillStyle = '#3a3836';
    for (const x of [10, w - 14]) for (const dy of [28, 94]) g.fillRect(x, y + dy, 4, 4);
  }
  g.translate(40, 300);
  g.rotate(-0.15);
  g.font = 'bold 54px Impact, "Arial Black", sans-serif';
  g.lineWidth = 6;
  g.lineJoin = 'round';
  g.strokeStyle = '#17131a';
  g.strokeText('MOSK', 0, 0);
  g.fillStyle = '#e94b8a';
  g.fillText('MOSK', 0, 0);
}
