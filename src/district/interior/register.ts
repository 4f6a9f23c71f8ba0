// The cash register. Its screen shows the barista what the order comes to; when somebody has paid, the drawer springs open.
import { type Group, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { sstep } from '../../core/rng';
import { board } from '../../room/furniture/shapes';
import { drum } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import { Works } from '../building/works';
import { SHOPG } from '../frame';
import { LADA_TOP } from '../hall/counters';
import type { CustomerOrder } from '../hooks';
import { tex } from '../kit';
import type { PedRecord } from '../types';

const DARK: Finish = { color: '#1e1d1b', roughness: 0.5 };
const KEY: Finish = { color: '#d8d3c6', roughness: 0.6 };
const ENTER: Finish = { color: '#b98f3a', roughness: 0.5 };
const STEEL: Finish = { color: '#9a9ea3', roughness: 0.35, metalness: 0.8 };
const TRAY: Finish = { color: '#3a3834', roughness: 0.8 };
const COINS: Finish = { color: '#c9a54e', roughness: 0.35, metalness: 0.7 };
const NOTES = ['#a9745c', '#6d87a8', '#7c9a63', '#b99a58'];

const Z = 0.85;
const SCREEN = { w: 0.26, h: 0.12, lean: 0.3, up: 0.235, z: 0.045 };
const PIXELS = { w: 520, h: 240 };
const GROUND = '#2f6b3a';
const INK = '#d9f6bf';
/** Printed light on dark, as soon as it is paid dark on light. */
const PAID = '#12351d';
const LINES = 3;

/** The drawer: metres that it comes out, and seconds until it is shut again. */
const OUT = 0.15;
const OPEN = 1.5;

export function createRegister(onLada: Group) {
  const drawer = makeDrawer();
  drawer.position.set(SHOPG.regX, LADA_TOP, Z);
  const map = tex(PIXELS.w, PIXELS.h, (g) => draw(g, null, false));
  map.anisotropy = 8;
  const face = new PlaneGeometry(SCREEN.w, SCREEN.h).rotateY(Math.PI).translate(0, 0, -0.016);
  const screen = new Mesh(face, new MeshBasicMaterial({ map }));
  screen.rotation.x = SCREEN.lean;
  screen.position.set(SHOPG.regX, LADA_TOP + SCREEN.up, Z + SCREEN.z);
  onLada.add(drawer, screen);

  /** At the register, with what they want. */
  let customer: PedRecord | null = null;
  let wanted: CustomerOrder | null = null;
  /** On the screen. */
  let order: CustomerOrder | null = null;
  /** Seconds for which the drawer is still open. */
  let left = 0;

  function show(paid: boolean) {
    const g = (map.image as HTMLCanvasElement).getContext('2d');
    if (!g) return;
    draw(g, order, paid);
    map.needsUpdate = true;
  }

  return {
    /** Every frame, with whoever waits to be served. */
    update(dt: number, waits: PedRecord | null) {
      const next = waits?.order ?? null;
      if (waits !== customer || next !== wanted) {
        const paid = waits !== customer && Boolean(customer?.served);
        if (paid) left = OPEN;
        customer = waits;
        wanted = next;
        // While the drawer is open the sum stays on the screen.
        if (next || !left) order = next;
        show(Boolean(left) && !next);
      }
      if (!left) return;
      left = Math.max(0, left - dt);
      drawer.position.z = Z - OUT * sstep(0, 0.35, left) * sstep(0, 0.12, OPEN - left);
      if (left || wanted) return;
      order = null;
      show(false);
    },
    drawer,
    screen,
  };
}

/** All of the till that stands still; the works belong to a counter whose middle is at x. */
export function registerBody(works: Works, x: number) {
  const [left, back] = [SHOPG.regX - x, Z - SHOPG.ladaZ];
  works.frame.makeRotationX(SCREEN.lean).setPosition(left, LADA_TOP + SCREEN.up, back + SCREEN.z);
  works.add(board(0.3, 0.16, 0.03, 0.008), DARK);
  works.frame.makeTranslation(left, LADA_TOP, back);
  works.box(0.38, 0.012, 0.32, 0, 0, 0, DARK, 0.004);
  works.box(0.38, 0.01, 0.32, 0, 0.06, 0, DARK, 0.004);
  for (const side of [-1, 1]) works.box(0.012, 0.07, 0.32, side * 0.184, 0, 0, DARK, 0.003);
  works.box(0.38, 0.07, 0.012, 0, 0, 0.154, DARK, 0.003);
  works.box(0.36, 0.05, 0.28, 0, 0.07, 0.01, DARK, 0.012);
  for (let row = 0; row < 3; row++) {
    for (let i = 0; i < 6; i++) {
      const finish = row || i ? KEY : ENTER;
      works.box(0.03, 0.012, 0.026, 0.12 - 0.038 * i, 0.118, 0.034 * row - 0.1, finish, 0.004);
    }
  }
  works.box(0.05, 0.1, 0.03, 0, 0.11, 0.06, DARK, 0.006);
}

/** It opens towards the barista: coins in front, notes behind them. */
function makeDrawer(): Group {
  const works = new Works();
  works.box(0.354, 0.046, 0.012, 0, 0.013, -0.158, STEEL, 0.004);
  works.add(drum(0.008, 0.008, 0.008, 0.001, 14), DARK, 0, 0.036, -0.166, Math.PI / 2);
  works.box(0.34, 0.004, 0.24, 0, 0.015, -0.032, TRAY, 0);
  works.box(0.34, 0.03, 0.004, 0, 0.015, -0.1, TRAY, 0);
  NOTES.forEach((color, i) => {
    const x = 0.0855 * (i - 1.5);
    works.box(0.003, 0.03, 0.24, x + 0.0428, 0.015, -0.032, TRAY, 0);
    works.box(0.07, 0.008 + 0.003 * (i % 3), 0.13, x, 0.019, -0.025, { color, roughness: 0.85 }, 0.002);
    for (const side of [-1, 1])
      works.add(drum(0.012, 0.012, 0.014, 0.001, 14), COINS, x + 0.016 * side, 0.026, -0.128 + 0.006 * side);
  });
  return works.done();
}

const zl = (sum: number) => `${sum.toFixed(2).replace('.', ',')} zł`;

function draw(g: CanvasRenderingContext2D, order: CustomerOrder | null, paid: boolean) {
  const { w, h } = PIXELS;
  const [ground, ink] = paid ? [INK, PAID] : [GROUND, INK];
  g.fillStyle = ground;
  g.fillRect(0, 0, w, h);
  g.fillStyle = ink;
  g.globalAlpha = order ? 1 : 0.45;
  g.textAlign = 'left';
  g.font = '600 36px monospace';
  const { g: grams, name, coffee, extra = [] } = order ?? { g: 0 };
  const lines = [grams && `${grams} g ${name}`, coffee?.n, ...extra.map((one) => one.name)].filter(Boolean);
  lines.slice(0, LINES).forEach((line, i) => {
    const more = i === LINES - 1 && lines.length > LINES;
    g.fillText(more ? '…' : String(line), 24, 44 + 40 * i, w - 48);
  });
  g.fillRect(24, 146, w - 48, 3);
  g.textAlign = 'right';
  g.font = 'bold 72px monospace';
  g.fillText(zl(order?.total ?? 0), w - 24, 214, w - 120);
  if (paid) {
    g.textAlign = 'left';
    g.fillText('✓', 24, 214);
  }
  g.globalAlpha = 1;
}
