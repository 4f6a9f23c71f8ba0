// What is printed on the arcade cabinet. Every picture is the same on every run.
import type { CanvasTexture } from 'three';
import { parkMiller, type Random } from '../../core/rng';
import { once } from '../../room/lazy';
import { canvasTex } from './model-kit';
import { CREDIT } from './rates';

type Pen = CanvasRenderingContext2D;

export interface ArcadeArt {
  side: CanvasTexture;
  /** For the panel on the right, whose back is at the picture's right edge. */
  sideR: CanvasTexture;
  marquee: CanvasTexture;
  bezel: CanvasTexture;
  cpanel: CanvasTexture;
  coin: CanvasTexture;
}

const GREEN = '#9dff5a';
const CREAM = '#e9dcbc';
const SANS = 'system-ui,sans-serif';

/**
 * The painters below use many fixed pixel positions, such as 512 for the middle of the marquee or
 * 256 for that of the bezel. They hold for these sheet sizes, so a new size here means moving them
 * too.
 */
export const arcadeArt = once<ArcadeArt>(() => ({
  side: canvasTex(512, 1100, side),
  sideR: canvasTex(512, 1100, sideR),
  marquee: canvasTex(1024, 360, marquee),
  bezel: canvasTex(512, 364, bezel),
  cpanel: canvasTex(512, 200, cpanel),
  coin: canvasTex(64, 96, coin),
}));

interface Root {
  x: number;
  y: number;
  len: number;
  /** 0 grows straight down, a quarter turn to the right. */
  angle: number;
  width: number;
  /** How often a branch may branch again. */
  depth: number;
}

/**
 * Draws a wandering line of len steps, 6 pixels each, and calls itself for branches. Branches draw
 * from the same generator as their parent, so an extra call to rnd anywhere in here changes the
 * whole rest of the root.
 */
function rootPath(c: Pen, { x, y, len, angle, width, depth }: Root, rnd: Random, colour: string) {
  c.strokeStyle = colour;
  c.lineCap = 'round';
  for (let i = 0; i < len; i++) {
    // One path has one line width, so each step is stroked by itself to let the root taper. With
    // width 10 and len 80, step 40 is 5 wide; the last would be 0.125 and is held at 0.6. Round
    // caps close the joints.
    c.lineWidth = Math.max(0.6, width * (1 - i / len));
    c.beginPath();
    c.moveTo(x, y);
    x += Math.sin(angle) * 6;
    y += Math.cos(angle) * 6;
    c.lineTo(x, y);
    c.stroke();
    angle += (rnd() - 0.5) * 0.35;
    // At depth 0 the test stops before it calls rnd; swapping the two halves would use up another
    // number and change the picture. Otherwise about 7 steps in 100 put out a branch.
    if (depth <= 0 || rnd() >= 0.07) continue;
    // Between 0.5 and 1.1 radians to either side of the parent's direction.
    const aside = (rnd() < 0.5 ? -1 : 1) * (0.5 + rnd() * 0.6);
    // Starts where the parent has got to. A len of 80 gives branches of 36, then 16, then 7 steps,
    // and a width of 10 shrinks to 5.5, then about 3.
    const branch = { x, y, len: Math.floor(0.45 * len), angle: angle + aside, width: width * 0.55 };
    rootPath(c, { ...branch, depth: depth - 1 }, rnd, colour);
  }
}

/** The game's name; its strokes are wide enough to be read from across the street. */
function logo(c: Pen, x: number, y: number, size: number) {
  // The glow, the baseline and the line join must not reach what is painted next: write counts on
  // the default baseline and on there being no shadow.
  c.save();
  c.font = `900 ${size}px "Arial Black", Impact, system-ui, sans-serif`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.lineJoin = 'round';
  c.shadowColor = GREEN;
  c.shadowBlur = 0.35 * size;
  c.strokeStyle = '#0d1a08';
  c.lineWidth = 0.09 * size;
  // The outline goes first, so that the fill covers its inner half and the letters keep their
  // shape.
  c.strokeText('KORZEŃ', x, y);
  // Gradient coordinates belong to the canvas, not to the text, so the span has to be worked out
  // around y. The close stops at 0.45 and 0.55 make a sharp sheen across the middle.
  const g = c.createLinearGradient(0, y - 0.4 * size, 0, y + 0.4 * size);
  g.addColorStop(0, '#f6ffd8');
  g.addColorStop(0.45, '#b8f25a');
  g.addColorStop(0.55, '#7cc23a');
  g.addColorStop(1, '#2f7a2a');
  c.fillStyle = g;
  c.fillText('KORZEŃ', x, y);
  c.restore();
}

/**
 * Here y is the line that the letters stand on, not their middle. Font, alignment and fill colour
 * stay set afterwards.
 */
function write(c: Pen, text: string, x: number, y: number, font: string, colour: string) {
  c.font = font;
  c.textAlign = 'center';
  c.fillStyle = colour;
  c.fillText(text, x, y);
}

/** Fills the sheet with a gradient from one corner to another. */
function ground(c: Pen, to: [x: number, y: number], ...colours: string[]) {
  const g = c.createLinearGradient(0, 0, ...to);
  colours.forEach((colour, i) => {
    // Spreads the colours evenly: three of them land on 0, 0.5 and 1. At least two are needed, as
    // a single one gives 0 / 0 and addColorStop throws on NaN.
    g.addColorStop(i / (colours.length - 1), colour);
  });
  c.fillStyle = g;
  c.fillRect(0, 0, c.canvas.width, c.canvas.height);
}

/**
 * What draw paints is placed around 0, 0, which lies at x, y while it runs; the callers pass
 * positions relative to that point.
 */
function turned(c: Pen, x: number, y: number, angle: number, draw: () => void) {
  c.save();
  c.translate(x, y);
  c.rotate(angle);
  draw();
  c.restore();
}

// The sides: the plant above the ground, its root below

function side(c: Pen, w: number, h: number) {
  scenery(c, w, h);
  sideWords(c, 0.24 * w, h);
}

/** Mirrored but for its words, so that both sides have the name at the back, where the panel is whole. */
function sideR(c: Pen, w: number, h: number) {
  c.save();
  // Together with the scale this sends x to w - x. Without the shift the mirrored scene would land
  // left of the sheet. The words come after the restore and so stay readable, at 0.76, the mirror
  // of 0.24.
  c.translate(w, 0);
  c.scale(-1, 1);
  scenery(c, w, h);
  c.restore();
  sideWords(c, 0.76 * w, h);
}

/** Height of the ground, as a share. */
const GROUND = 0.47;

function sideWords(c: Pen, x: number, h: number) {
  // Centred in the sky: half of 0.47 of 1100 is 258.5. The quarter turn makes the name read from
  // bottom to top.
  turned(c, x, 0.5 * GROUND * h, -Math.PI / 2, () => logo(c, 0, 0, 96));
  write(c, 'VALTROP ARCADE · 1 GRACZ', 256, h - 40, `600 22px ${SANS}`, 'rgba(232,220,190,.55)');
}

function scenery(c: Pen, w: number, h: number) {
  const gy = GROUND * h;
  // Sky, earth and grass take their numbers from this one generator in turn, so a change in the
  // number of stars moves the specks and the grass as well. The root has a generator of its own
  // and keeps its shape.
  const r = parkMiller(7);
  night(c, w, gy, r);
  earth(c, w, h, gy, r);
  c.save();
  // Some branches turn upwards.
  c.beginPath();
  c.rect(0, gy, w, h - gy);
  c.clip();
  c.globalAlpha = 0.9;
  // Starts at the same x as the plant, so that stem and root meet at the ground. Grass and plant
  // are painted later and cover the place where they join.
  rootPath(c, { x: 0.62 * w, y: gy, len: 80, angle: 0.05, width: 10, depth: 3 }, parkMiller(3), '#e2c98f');
  c.restore();
  for (const [x, y, s] of [
    [0.2, 0.62, 26],
    [0.86, 0.67, 20],
    [0.3, 0.79, 18],
    [0.78, 0.86, 24],
  ])
    waterDrop(c, x * w, y * h, s);
  grass(c, w, gy, r);
  plant(c, 0.62 * w, gy);
}

function night(c: Pen, w: number, gy: number, r: Random) {
  const sky = c.createLinearGradient(0, 0, 0, gy);
  sky.addColorStop(0, '#070c18');
  sky.addColorStop(0.7, '#12263a');
  sky.addColorStop(1, '#2a4c50');
  c.fillStyle = sky;
  c.fillRect(0, 0, w, gy);
  for (let i = 0; i < 70; i++) {
    // Brightness, size, x and y are drawn in this order for each star. The factor 0.8 on y keeps
    // the stars out of the lowest fifth of the sky.
    c.fillStyle = `rgba(230,240,255,${0.15 + 0.5 * r()})`;
    const size = 1 + 1.6 * r();
    c.fillRect(w * r(), 0.8 * gy * r(), size, size);
  }
}

function earth(c: Pen, w: number, h: number, gy: number, r: Random) {
  const soil = c.createLinearGradient(0, gy, 0, h);
  soil.addColorStop(0, '#4a2f1b');
  soil.addColorStop(0.35, '#2f1d11');
  soil.addColorStop(1, '#120a06');
  c.fillStyle = soil;
  c.fillRect(0, gy, w, h - gy);
  for (let i = 0; i < 2600; i++) {
    // Either way one more number is drawn, so light and dark specks use up the generator equally.
    c.fillStyle = r() < 0.5 ? `rgba(150,108,66,${0.05 + 0.16 * r()})` : `rgba(10,6,3,${0.1 + 0.25 * r()})`;
    c.fillRect(w * r(), gy + (h - gy) * r(), 1 + 2.5 * r(), 1 + 2 * r());
  }
  for (const [x, y, s] of [
    [0.14, 0.73, 34],
    [0.88, 0.77, 42],
    [0.4, 0.91, 30],
  ])
    stone(c, x * w, y * h, s);
}

function stone(c: Pen, x: number, y: number, s: number) {
  const g = c.createLinearGradient(x, y - s, x, y + s);
  g.addColorStop(0, '#8b867e');
  g.addColorStop(1, '#3d3a36');
  c.fillStyle = g;
  c.beginPath();
  for (let k = 0; k < 7; k++) {
    const a = (k / 7) * 2 * Math.PI + 0.3;
    // No random numbers here: the size s alone shapes the stone. Its seven corners lie between
    // 0.64 and 1 times s from the middle, and the height is pressed to three quarters.
    const far = s * (0.82 + 0.18 * Math.sin(5 * k + s));
    // On an empty path lineTo acts as moveTo, so the first corner needs no case of its own; fill
    // closes the outline.
    c.lineTo(x + far * Math.cos(a), y + 0.75 * far * Math.sin(a));
  }
  c.fill();
}

function waterDrop(c: Pen, x: number, y: number, s: number) {
  c.save();
  c.shadowColor = '#6fc4ff';
  c.shadowBlur = 0.9 * s;
  const g = c.createLinearGradient(x, y - s, x, y + s);
  g.addColorStop(0, '#d9f3ff');
  g.addColorStop(1, '#3f9fe0');
  c.fillStyle = g;
  c.beginPath();
  c.moveTo(x, y - s);
  // Down the right side, round the bottom, up the left. The third curve mirrors the first, so both
  // have to be changed together. The tip is s above y, the lowest point about 0.81 s below.
  c.bezierCurveTo(x + 0.3 * s, y - 0.3 * s, x + 0.7 * s, y, x + 0.6 * s, y + 0.4 * s);
  c.bezierCurveTo(x + 0.45 * s, y + 0.95 * s, x - 0.45 * s, y + 0.95 * s, x - 0.6 * s, y + 0.4 * s);
  c.bezierCurveTo(x - 0.7 * s, y, x - 0.3 * s, y - 0.3 * s, x, y - s);
  c.fill();
  c.restore();
}

function grass(c: Pen, w: number, gy: number, r: Random) {
  c.fillStyle = '#3f7a2c';
  // Ten pixels across the ground line, five on each side, hide the seam between sky and soil. The
  // blades start in this strip and rise 8 to 22 pixels.
  c.fillRect(0, gy - 5, w, 10);
  c.lineCap = 'round';
  for (let x = 0; x < w; x += 3) {
    c.strokeStyle = r() < 0.5 ? '#5c9c3a' : '#38702a';
    c.lineWidth = 1.5 + r();
    c.beginPath();
    c.moveTo(x, gy);
    c.lineTo(x + 10 * (r() - 0.5), gy - 8 - 14 * r());
    c.stroke();
  }
}

function plant(c: Pen, x: number, gy: number) {
  c.strokeStyle = '#5c9c3a';
  c.lineWidth = 7;
  c.beginPath();
  c.moveTo(x, gy);
  c.quadraticCurveTo(x + 8, gy - 60, x, gy - 120);
  c.stroke();
  // Angle of the leaf, its length, and how far up the 120 pixel stem it grows. Negative angles
  // lean to the left; the upright leaf comes last and lies over the others.
  for (const [angle, long, up] of [
    [-1.25, 100, 70],
    [1.2, 104, 84],
    [-0.62, 122, 118],
    [0.66, 118, 118],
    [0, 140, 118],
  ])
    turned(c, x, gy - up, angle, () => blade(c, long));
}

/** A long leaf that points up. */
function blade(c: Pen, long: number) {
  // Runs along the leaf before it is turned, so the base is dark and the tip bright at whatever
  // angle the leaf grows.
  const g = c.createLinearGradient(0, 0, 0, -long);
  g.addColorStop(0, '#3f7f2c');
  g.addColorStop(1, '#a8e05a');
  c.fillStyle = g;
  c.beginPath();
  c.moveTo(0, 0);
  c.quadraticCurveTo(0.2 * long, -0.5 * long, 0, -long);
  c.quadraticCurveTo(-0.2 * long, -0.5 * long, 0, 0);
  c.fill();
  c.strokeStyle = 'rgba(220,255,170,.45)';
  c.lineWidth = 1.5;
  c.beginPath();
  c.moveTo(0, -4);
  c.lineTo(0, -0.9 * long);
  c.stroke();
}

// The front

function marquee(c: Pen, w: number, h: number) {
  ground(c, [0, h], '#0e2412', '#12200d', '#2a1a0d');
  c.globalAlpha = 0.5;
  const root = { y: 250, len: 40, width: 5, depth: 2 };
  // The two roots start near the edges and creep towards each other, rising slightly: past a
  // quarter turn the cosine is negative and y shrinks.
  rootPath(c, { ...root, x: 140, angle: Math.PI / 2 + 0.1 }, parkMiller(11), '#d9bf86');
  rootPath(c, { ...root, x: 890, angle: -Math.PI / 2 - 0.1 }, parkMiller(5), '#d9bf86');
  // Back to full strength before the name is painted, or the lettering would be half transparent
  // too.
  c.globalAlpha = 1;
  c.fillStyle = '#4d8f33';
  c.fillRect(0, 238, w, 6);
  logo(c, 512, 140, 170);
  write(c, 'GŁĘBOKO POD ZIEMIĄ', 512, 300, `700 34px ${SANS}`, CREAM);
  c.strokeStyle = 'rgba(157,255,90,.6)';
  c.lineWidth = 4;
  c.strokeRect(12, 12, w - 24, h - 24);
}

function bezel(c: Pen, _: number, h: number) {
  ground(c, [0, h], '#101210', '#050605');
  c.globalAlpha = 0.45;
  const root = { y: 0, len: 40, width: 3, depth: 1 };
  rootPath(c, { ...root, x: 40, angle: 0.15 }, parkMiller(2), '#c9b07a');
  rootPath(c, { ...root, x: 472, angle: -0.15 }, parkMiller(9), '#c9b07a');
  c.globalAlpha = 1;
  c.strokeStyle = '#2f5c1c';
  c.lineWidth = 4;
  c.strokeRect(143, 30, 226, 295);
  c.strokeStyle = GREEN;
  c.lineWidth = 1.5;
  // The tube has to fit in here. Its centre in the model is 0.005 above the middle of a board
  // 0.438 high, which is about 177.8 on this sheet; this frame is centred on 177.5.
  c.strokeRect(147, 34, 218, 287);
  const font = '700 14px system-ui';
  turned(c, 112, 178, -Math.PI / 2, () => write(c, 'ZBIERAJ WODĘ · OMIJAJ KAMIENIE', 0, 0, font, GREEN));
  turned(c, 400, 178, Math.PI / 2, () => write(c, 'WŁOŚNIKI ZASYSAJĄ KROPLE', 0, 0, font, GREEN));
  write(c, `1 GRACZ · ${CREDIT} ZŁ`, 256, 344, '700 13px system-ui', CREAM);
}

function cpanel(c: Pen, w: number) {
  ground(c, [w, 0], '#13200f', '#1c140d', '#13200f');
  c.globalAlpha = 0.35;
  const root = { x: 0, y: 100, len: 60, angle: Math.PI / 2, width: 4, depth: 2 };
  rootPath(c, root, parkMiller(21), '#d9bf86');
  c.globalAlpha = 1;
  // These x values match those that the model passes to onPanel for the stick, the first button
  // and the start button. Move a label and its control together.
  for (const [text, x] of [
    ['◀  STER  ▶', 150],
    ['WŁOŚNIKI', 318],
    ['START', 404],
  ] as const)
    write(c, text, x, 178, '700 16px system-ui', CREAM);
  c.strokeStyle = GREEN;
  c.lineWidth = 2;
  c.beginPath();
  // An end angle of 7 is more than a full turn, about 6.28, so the circle closes. Its centre is
  // the point where the joystick stands.
  c.arc(150, 96, 52, 0, 7);
  c.stroke();
  write(c, `${CREDIT} ZŁ = 1 KREDYT`, 404, 30, '600 12px system-ui', '#9b8f73');
}

function coin(c: Pen, w: number, h: number) {
  c.fillStyle = '#3a0505';
  c.fillRect(0, 0, w, h);
  write(c, String(CREDIT), 32, 48, '900 34px system-ui', '#ff4a3a');
  write(c, 'ZŁ', 32, 76, '800 20px system-ui', '#ff4a3a');
}
