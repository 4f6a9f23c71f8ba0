// The cabinet's screen: the game, and what an idle cabinet shows between two games.
import { parkMiller } from '../../core/rng';
import { once } from '../../room/lazy';
import type { HighScore } from './cashbox';
import { CREDIT } from './rates';
import { GH, GW, PULSE, PULSE_R, RING, ROUND, type RootGame, type RootItem, TIPY } from './root';

type Pen = CanvasRenderingContext2D;

const BONE = '#e8d6a8';
const GOLD = '#ffd23a';
const LEAF = '#7cc23a';
const FONT = 'monospace';

/**
 * Rounds and pads: 1234.6 becomes "001235". A score of seven digits is not cut.
 */
const six = (score: number) => String(Math.round(score)).padStart(6, '0');
/**
 * Ten units of depth are one centimetre: 1234 gives "123 cm".
 */
const deep = (S: RootGame) => `${Math.round(S.depth / 10)} cm`;

/** `hi` is the best score on this machine, `credits` what the player has paid for and not yet played. */
export function rootDraw(c: Pen, S: RootGame, hi: number, credits: number) {
  const playing = S.mode !== 'attract';
  // An idle cabinet sinks by itself, 30 units for each unit of `at`, and starts again from the top
  // at 4000.
  const depth = playing ? S.depth : (30 * S.at) % 4000;
  // Turns depth in the soil into a height on the screen: what lies at `depth` itself lands on
  // TIPY, where the tip is drawn. It is positive only while the surface is still in view.
  const oy = TIPY - depth;
  c.imageSmoothingEnabled = false;
  soil(c, depth);
  if (oy > 0) surface(c, oy);
  if (playing) root(c, S, oy);
  for (const it of playing ? S.items : DEMO()) {
    const y = it.y + oy;
    // The margin of 20 lets things slide in and out at the edges; the largest demo stone reaches a
    // little over 18 from its middle.
    if (y > -20 && y < GH + 20 && it.x > -20 && it.x < GW + 20) DRAW[it.k](c, it, y);
  }
  rings(c, S, oy);
  display(c, S, hi, credits);
  if (S.mode === 'over') over(c, S);
}

/** The screens of an idle cabinet; `table` has its best players. */
export function attractDraw(c: Pen, S: RootGame, hi: number, table: HighScore[], credits: number) {
  rootDraw(c, S, hi, credits);
  c.fillStyle = 'rgba(0,0,0,.45)';
  // Dims from 15 down, which leaves the strip with the record and the credits bright.
  c.fillRect(0, 15, GW, GH - 15);
  const phase = S.at % ROUND;
  // One round shows the title up to 7, the best players up to 13 and the rules until ROUND.
  if (phase < 7) title(c, S, credits);
  else if (phase < 13) best(c, table);
  else rules(c);
}

// The ground

const soilTile = once(() => {
  // Painted at the first use and then shared, so the 900 specks are not drawn anew in each frame.
  // The fixed seed gives the same soil every time.
  const tile = document.createElement('canvas');
  tile.width = GW;
  tile.height = GH;
  const c = tile.getContext('2d');
  if (!c) return tile;
  c.fillStyle = '#2a1b11';
  c.fillRect(0, 0, GW, GH);
  const r = parkMiller(41);
  for (let i = 0; i < 900; i++) {
    const v = r();
    if (v < 0.5) c.fillStyle = `rgba(70,46,28,${0.3 + 0.4 * r()})`;
    else if (v < 0.8) c.fillStyle = `rgba(20,12,7,${0.4 + 0.4 * r()})`;
    else c.fillStyle = `rgba(140,110,70,${0.2 + 0.3 * r()})`;
    c.fillRect(Math.floor(GW * r()), Math.floor(GH * r()), 1 + Math.floor(2 * r()), 1 + Math.floor(2 * r()));
  }
  return tile;
});

function soil(c: Pen, depth: number) {
  // Wraps into 0 to GH, also for a negative depth: -10 gives GH - 10. The second copy begins where
  // the first ends, so together they fill the screen.
  const off = ((depth % GH) + GH) % GH;
  c.drawImage(soilTile(), 0, -off);
  c.drawImage(soilTile(), 0, GH - off);
}

function surface(c: Pen, oy: number) {
  const sky = c.createLinearGradient(0, 0, 0, oy);
  sky.addColorStop(0, '#0e1a2a');
  sky.addColorStop(1, '#2b4a5a');
  c.fillStyle = sky;
  c.fillRect(0, 0, GW, oy);
  c.fillStyle = '#3c6a2a';
  c.fillRect(0, oy - 3, GW, 4);
  c.fillStyle = '#5aa83a';
  c.fillRect(95, oy - 16, 2, 13);
  c.fillStyle = LEAF;
  c.fillRect(89, oy - 14, 6, 3);
  c.fillRect(97, oy - 12, 6, 3);
}

// The root

function root(c: Pen, S: RootGame, oy: number) {
  c.lineCap = c.lineJoin = 'round';
  c.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  for (const { x, y } of S.trail) c.lineTo(x, y + oy);
  c.lineTo(S.x, TIPY);
  c.lineWidth = 5;
  c.strokeStyle = '#3b2a18';
  c.stroke();
  // The same path again, narrower: one pixel of the dark line stays visible on either side as an
  // outline.
  c.lineWidth = 3;
  c.strokeStyle = BONE;
  c.stroke();
  c.lineWidth = 1;
  c.globalAlpha = 0.6;
  c.beginPath();
  for (let i = 2; i < S.trail.length; i += 4) {
    const { x, y } = S.trail[i];
    c.moveTo(x, y + oy);
    // The lean comes from the index, not from chance, so a given index leans alike in every frame.
    // For i = 2 the remainder is 4, and the hair ends 2.7 to the left and 5 down.
    c.lineTo(x + 14 * (((7919 * i) % 13) / 13 - 0.5), y + oy + 5);
  }
  c.stroke();
  c.globalAlpha = 1;
  // While `inv` lasts, the tip is left out in every other tenth of `t` and so blinks.
  if (!(S.inv > 0 && Math.floor(10 * S.t) % 2)) disc(c, S.x, TIPY, 2.6, '#fff4d0');
  if (S.pulse <= 0) return;
  // The ring widens from 6 to PULSE_R + 6 as `pulse` runs down to 0, and fades once less than 0.5
  // is left.
  ring(c, S.x, TIPY, PULSE_R * (1 - S.pulse / PULSE) + 6, '#9dff5a', Math.min(1, 2 * S.pulse));
}

function disc(c: Pen, x: number, y: number, r: number, colour: string) {
  c.fillStyle = colour;
  c.beginPath();
  // Seven radians is more than a full turn, which the canvas draws as one whole circle.
  c.arc(x, y, r, 0, 7);
  c.fill();
}

function ring(c: Pen, x: number, y: number, r: number, colour: string, opacity: number) {
  c.globalAlpha = opacity;
  c.lineWidth = 2;
  c.strokeStyle = colour;
  c.beginPath();
  c.arc(x, y, r, 0, 7);
  c.stroke();
  // Put back, or all that is drawn next would be translucent too.
  c.globalAlpha = 1;
}

function rings(c: Pen, { fx }: RootGame, oy: number) {
  // `t` must not pass RING: the canvas ignores a negative opacity, and the ring would flash up at
  // full strength.
  for (const { x, y, t, c: colour } of fx) ring(c, x, y + oy, 4 + 30 * t, colour, 1 - t / RING);
}

// What lies in the soil

const DRAW: Record<RootItem['k'], (c: Pen, it: RootItem, y: number) => void> = {
  s(c, { x, r, seed = 0 }, y) {
    // Seeded by the stone itself, so it keeps its shape from frame to frame. Its eight corners lie
    // at 0.78 to 1.08 of `r`: between 7.8 and 10.8 for a radius of 10, then flattened to 0.8 in
    // height.
    const shape = parkMiller(seed + 3);
    c.fillStyle = '#5f5b56';
    c.beginPath();
    for (let k = 0; k < 8; k++) {
      const a = (k * Math.PI) / 4;
      const far = r * (0.78 + 0.3 * shape());
      c.lineTo(x + Math.cos(a) * far, y + Math.sin(a) * far * 0.8);
    }
    c.fill();
    oval(c, x - r / 4, y - r / 4, 0.35 * r, 0.22 * r, '#8a857e');
  },
  w(c, { x }, y) {
    c.fillStyle = '#4fa8e8';
    c.beginPath();
    c.moveTo(x, y - 7);
    c.quadraticCurveTo(x + 6, y + 1, x, y + 5);
    c.quadraticCurveTo(x - 6, y + 1, x, y - 7);
    c.fill();
    c.fillStyle = '#d8f2ff';
    c.fillRect(x - 2, y - 1, 2, 2);
  },
  n(c, { x, seed }, y) {
    c.fillStyle = '#9cff6e';
    c.beginPath();
    for (let k = 0; k < 6; k++)
      c.lineTo(x + 6 * Math.cos((k * Math.PI) / 3), y + 6 * Math.sin((k * Math.PI) / 3));
    c.fill();
    // The seed picks the letter: 5 leaves 2, a K. Without a seed, or with 0, the place decides: x
    // = 40.6 leaves 1, a P.
    write(c, 'NPK'[(seed || Math.floor(x)) % 3], x, y + 3, 7, '#16300c');
  },
  m(c, { x, vx = 0 }, y) {
    const f = vx > 0 ? 1 : -1;
    // Its fur has nearly the colour of the soil.
    oval(c, x, y, 10, 7, '#8a6a54');
    oval(c, x, y + 1, 9, 6, '#3a2c24');
    c.fillStyle = '#e8a0a0';
    c.fillRect(f > 0 ? x + 8 : x - 11, y - 1, 3, 3);
    c.fillStyle = '#d8d0c0';
    c.fillRect(x + 5 * f - 1, y + 3, 3, 3);
  },
};

function oval(c: Pen, x: number, y: number, rx: number, ry: number, colour: string, turn = 0) {
  c.fillStyle = colour;
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 7);
  c.fill();
}

/** What the idle cabinet's soil holds: by depth, and never collected. */
const DEMO = once(() => {
  const r = parkMiller(77);
  const items: RootItem[] = [];
  // Goes past 4000, where the idle depth wraps, so that the soil below the tip is not bare at the
  // end.
  for (let y = 140; y < 4200; y += 18 + 20 * r()) {
    // About 35% stones, 58% drops and 7% nutrients. All values come from one seeded sequence, so
    // one more call of `r` anywhere in the loop shifts everything after it.
    const k = r() < 0.35 ? 's' : r() < 0.9 ? 'w' : 'n';
    const x = 12 + 168 * r();
    const radius = r() < 0.35 ? 9 + 8 * r() : 5;
    items.push({ k, x, y, r: radius, seed: Math.floor(100 * r()) });
  }
  return items;
});

// Words

function write(
  c: Pen,
  text: string,
  x: number,
  y: number,
  size: number,
  colour: string | CanvasGradient,
  align: CanvasTextAlign = 'center',
  weight = 'bold ',
) {
  c.font = `${weight}${size}px ${FONT}`;
  c.textAlign = align;
  c.fillStyle = colour;
  c.fillText(text, x, y);
}

function band(c: Pen, y: number, height: number, opacity: number) {
  c.fillStyle = `rgba(0,0,0,${opacity})`;
  c.fillRect(0, y, GW, height);
}

function display(c: Pen, S: RootGame, hi: number, credits: number) {
  band(c, 0, 15, 0.6);
  if (S.mode === 'attract') {
    write(c, `REKORD ${six(hi)}`, 4, 10, 9, BONE, 'left');
    write(c, `KREDYTY ${credits}`, 188, 10, 9, BONE, 'right');
    return;
  }
  write(c, `WYNIK ${six(S.score)}`, 4, 10, 9, BONE, 'left');
  // The record climbs along as soon as the running score passes it.
  write(c, `REKORD ${six(Math.max(hi, S.score))}`, 188, 10, 9, BONE, 'right');
  band(c, 244, 12, 0.55);
  write(c, 'H2O', 4, 253, 9, BONE, 'left');
  c.fillStyle = '#1b3a52';
  c.fillRect(30, 247, 100, 6);
  c.fillStyle = S.en < 25 ? '#ff7a4a' : '#4fb3ff';
  // One pixel for each unit of `en`, so 100 fills the bar; below 0 it stays empty.
  c.fillRect(30, 247, Math.max(0, S.en), 6);
  // Three digits fit beside three leaves.
  write(c, deep(S), 133, 253, 9, BONE, 'left');
  // Leaves run from right to left, 7.5 apart: three lives stand at 186, 178.5 and 171.
  for (let k = 0; k < S.lives; k++) oval(c, 186 - 7.5 * k, 250, 3, 5, LEAF, 0.6);
  if (S.demo && Math.floor(2 * S.t) % 2) write(c, `DEMO · WRZUĆ ${CREDIT} ZŁ`, 96, 40, 10, GOLD);
}

function over(c: Pen, S: RootGame) {
  c.fillStyle = 'rgba(0,0,0,.65)';
  c.fillRect(16, 96, 160, 58);
  write(c, 'KONIEC GRY', 96, 118, 16, '#ff8a5a');
  write(c, `WYNIK ${Math.round(S.score)}`, 96, 136, 10, BONE);
  write(c, `${deep(S)} w głąb`, 96, 148, 10, BONE);
}

function title(c: Pen, S: RootGame, credits: number) {
  // The gradient is in screen coordinates, not relative to the letters: 70 to 100 spans the title
  // on its baseline at 96. Move both together.
  const green = c.createLinearGradient(0, 70, 0, 100);
  green.addColorStop(0, '#f6ffd8');
  green.addColorStop(1, '#5fae2a');
  write(c, 'KORZEŃ', 96, 96, 30, green);
  write(c, 'GŁĘBOKO POD ZIEMIĄ', 96, 112, 9, BONE);
  if (Math.floor(2 * S.at) % 2)
    write(c, credits > 0 ? 'NACIŚNIJ START' : `WRZUĆ ${CREDIT} ZŁ`, 96, 170, 11, GOLD);
  write(c, 'VALTROP ARCADE', 96, 236, 8, '#9b8f73', 'center', '');
}

const NOBODY: HighScore[] = [{ n: '---', s: 0 }];

function best(c: Pen, table: HighScore[]) {
  write(c, 'NAJLEPSI GRACZE', 96, 48, 13, GOLD);
  // Takes the table in the order given; the first row is highlighted as the best. An empty table
  // shows one row of dashes.
  (table.length ? table : NOBODY).forEach(({ n, s }, i) => {
    const y = 76 + 18 * i;
    const colour = i ? BONE : '#b8ff7a';
    write(c, `${i + 1}. ${n}`, 36, y, 11, colour, 'left');
    write(c, six(s), 156, y, 11, colour, 'right');
  });
}

const RULES = [
  'STERUJ KORZENIEM ◀ ▶',
  '',
  'KROPLE = WODA I PUNKTY',
  'KAMIENIE I KRETY = AŁA',
  'NPK = DUŻO PUNKTÓW',
  '',
  'WŁOŚNIKI (PRZYCISK)',
  'ZASYSAJĄ KROPLE WOKÓŁ',
  'KOSZTUJĄ TROCHĘ WODY',
];

function rules(c: Pen) {
  RULES.forEach((line, i) => {
    // An empty line draws nothing but still takes its 16 pixels, which sets the groups apart: the
    // third line stands at 92.
    if (line) write(c, line, 96, 60 + 16 * i, 10, BONE);
  });
}
