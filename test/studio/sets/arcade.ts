// The shop's machines: their cabinets, and what their screens show.
//   npm run shot -- arcade --view=front,left,right,between,panel,desk
//   npm run shot -- arcade --view=root,slot     the screens by themselves, four times as large
import { CanvasTexture, type Mesh, type MeshBasicMaterial, SRGBColorSpace } from 'three';
import { parkMiller } from '../../../src/core/rng';
import { newRoot, rootAI, rootEnd, rootStart, rootStep } from '../../../src/games/arcade/root';
import { attractDraw, rootDraw } from '../../../src/games/arcade/root-draw';
import { newSlot, type SlotState, slotSpin, slotStep } from '../../../src/games/arcade/slot';
import { slotDraw } from '../../../src/games/arcade/slot-draw';
import '../../../src/games/arcade/catalogue';
import { makeFurniture } from '../../../src/room/furniture';
import type { Studio, View } from '../studio';

/**
 * The arcade machine stands at x = -0.8 and the slot machine at 0.8, so panel and desk each face
 * one of them straight on.
 */
const VIEWS: Record<string, View> = {
  front: { from: [0, 1.62, 2.6], at: [0, 0.95, 0], fov: 55 },
  left: { from: [-2.2, 1.5, 1.2], at: [-0.6, 0.95, 0], fov: 55 },
  right: { from: [2.2, 1.5, 1.2], at: [0.6, 0.95, 0], fov: 55 },
  between: { from: [0.4, 1.5, 1], at: [-0.8, 0.95, -0.1], fov: 75 },
  panel: { from: [-0.8, 1.62, 0.75], at: [-0.8, 1.15, 0], fov: 70 },
  desk: { from: [0.8, 1.62, 0.75], at: [0.8, 1.15, 0], fov: 70 },
};

/**
 * Sorted from the highest score down. The best one, 4210, is also passed to the drawings as a
 * number of its own, so the two should change together.
 */
const TABLE = [
  { n: 'ZUZA', s: 4210 },
  { n: 'RYSIEK', s: 3105 },
  { n: 'TY', s: 2990 },
  { n: 'MILA', s: 1204 },
];

/**
 * A fresh canvas of exactly this size. It throws when there is no 2D context, so callers need not
 * check for null.
 */
function page(w: number, h: number) {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  const c = canvas.getContext('2d');
  if (!c) throw new Error('no 2D canvas');
  return { canvas, c };
}

/** A game that the autopilot has played for so many seconds. */
function played(seconds: number, skill = 0.9) {
  const S = newRoot(5);
  rootStart(S);
  // The game moves in steps of a sixtieth of a second, so 20 seconds take about 1200 steps, each
  // with a new answer from the autopilot.
  for (let t = 0; t < seconds; t += 1 / 60) rootStep(S, 1 / 60, rootAI(S, skill));
  return S;
}

function rootScreens() {
  // Only the time is set on a new state; no step is played for these screens.
  const at = (seconds: number) => Object.assign(newRoot(5), { at: seconds });
  return [
    ...[0.6, 8, 14].map((t) => (c: CanvasRenderingContext2D) => attractDraw(c, at(t), 4210, TABLE, 0)),
    ...[2.6, 20, 60].map((t) => (c: CanvasRenderingContext2D) => rootDraw(c, played(t), 4210, 0)),
    (c: CanvasRenderingContext2D) => {
      // The finished game is a new one played for 30 seconds and then ended, so the other screens
      // are not touched by it.
      const S = played(30);
      rootEnd(S);
      rootDraw(c, S, 4210, 0);
    },
  ];
}

function slotScreens() {
  const spun = (seed: number, seconds: number) => {
    const S = newSlot();
    // The spin has to be started before the steps. The generator is seeded, so a seed stands for
    // one series of numbers.
    slotSpin(S, S.bet, parkMiller(seed));
    for (let t = 0; t < seconds; t += 1 / 60) slotStep(S, 1 / 60);
    return S;
  };
  // This win is put together by hand over a new state, not reached by spinning, so the screen does
  // not depend on luck.
  const big: SlotState = { ...newSlot(), pos: [5, 5, 5], lastWin: 500, win: 500, show: 2.9 };
  return [
    (c: CanvasRenderingContext2D) => slotDraw(c, newSlot(), null),
    (c: CanvasRenderingContext2D) => slotDraw(c, spun(3, 0.6), 12_345.5, 'GRA: RYSIEK'),
    (c: CanvasRenderingContext2D) => slotDraw(c, spun(8, 2), 48),
    (c: CanvasRenderingContext2D) => slotDraw(c, big, 48),
  ];
}

/**
 * Puts the drawings side by side in one row. Seven root screens of 192 by 256 at zoom 2 make a
 * sheet of 2688 by 512.
 */
function sheet(w: number, h: number, zoom: number, draws: ((c: CanvasRenderingContext2D) => void)[]) {
  const all = page(w * zoom * draws.length, h * zoom);
  // Without this the enlarged pixels would blur into each other.
  all.c.imageSmoothingEnabled = false;
  draws.forEach((draw, i) => {
    // Every drawing gets its own canvas, so styles or transforms left behind by one cannot reach
    // the next, and it paints at its real size before it is enlarged.
    const one = page(w, h);
    draw(one.c);
    all.c.drawImage(one.canvas, i * w * zoom, 0, w * zoom, h * zoom);
  });
  return all.canvas;
}

export default async function ({ args, scene, shoot, save, renderer }: Studio) {
  const s = scene();
  const show = (
    type: string,
    x: number,
    w: number,
    h: number,
    draw: (c: CanvasRenderingContext2D) => void,
  ) => {
    const machine = makeFurniture(type);
    machine.position.x = x;
    const { canvas, c } = page(w, h);
    // Painted before the texture is made, so the first upload already holds the picture. A later
    // change to the canvas would need the texture's needsUpdate.
    draw(c);
    const map = new CanvasTexture(canvas);
    // Canvas colours are sRGB; without this mark they would be taken as linear and come out too
    // pale.
    map.colorSpace = SRGBColorSpace;
    // The model must have an object named "screen"; without one, taking its material throws.
    const { material } = machine.getObjectByName('screen') as Mesh<never, MeshBasicMaterial>;
    // Leaving out tone mapping keeps the screen's colours as they were drawn, whatever the scene's
    // exposure.
    Object.assign(material, { map, toneMapped: false });
    s.add(machine);
  };
  show('arcade', -0.8, 192, 256, (c) => rootDraw(c, played(20), 4210, 0));
  show('slot', 0.8, 256, 200, (c) => slotDraw(c, newSlot(), null));
  // Without --view all the camera views are shot. The two screen sheets are not among VIEWS, so
  // they come only when asked for by name.
  for (const view of args.view?.split(',') ?? Object.keys(VIEWS)) {
    if (view === 'root') await save('arcade-root', sheet(192, 256, 2, rootScreens()));
    else if (view === 'slot') await save('arcade-slot', sheet(256, 200, 2, slotScreens()));
    else await shoot(`arcade-${view}`, s, VIEWS[view]);
  }
  console.warn(`${renderer.info.render.calls} draw calls`);
}
