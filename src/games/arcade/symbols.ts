// The pictures on the reels, as vectors: they stand on the screen, on the pay table and on the cabinet's sides.

type Pen = CanvasRenderingContext2D;

/** Draws a symbol into the square of side `s` at (x, y), and leaves the pen as it was. */
export function drawSym(c: Pen, key: string, x: number, y: number, s: number) {
  // An unknown key draws nothing. The test for an own property also keeps out inherited names such
  // as toString.
  if (!Object.hasOwn(PICTURES, key)) return;
  c.save();
  // From here on the middle of the square is the origin and `r` the symbol's size.
  c.translate(x + s / 2, y + s / 2);
  // Shapes are given in r, line widths and large type mostly in s. A square of 30 gives r = 10.8,
  // so its edge lies about 1.39 r from the middle.
  PICTURES[key](c, 0.36 * s, s);
  c.restore();
}

/**
 * Painters may change any setting of the pen, since drawSym restores it. The names have to match
 * the keys in SYM, or a symbol stays blank.
 */
const PICTURES: Record<string, (c: Pen, r: number, s: number) => void> = {
  wisnie(c, r, s) {
    const fruit = [
      [-0.5, 0.45],
      [0.55, 0.55],
    ];
    c.strokeStyle = '#3f7a24';
    c.lineWidth = 0.05 * s;
    c.lineCap = 'round';
    // All stems come before the fruit. Each starts 0.4 r above its fruit's middle, inside the
    // radius of 0.46 r, so the ball hides the lower end; both meet at (0.35 r, -0.85 r).
    for (const [x, y] of fruit) {
      c.beginPath();
      c.moveTo(x * r, (y - 0.4) * r);
      c.quadraticCurveTo(x * r * 0.7, -0.5 * r, 0.35 * r, -0.85 * r);
      c.stroke();
    }
    for (const [x, y] of fruit) {
      ball(c, x * r, y * r, 0.46 * r, '#ff6a6a', '#8a0d1a');
      shine(c, (x - 0.15) * r, (y - 0.18) * r, 0.5 * r);
    }
  },

  cytryna(c, r) {
    const skin = c.createRadialGradient(-0.3 * r, -0.3 * r, 0.1 * r, 0, 0, 1.1 * r);
    skin.addColorStop(0, '#fff7a8');
    skin.addColorStop(1, '#d9a400');
    // The tip lies under the body, so only its outer end shows.
    oval(c, 0.95 * r, -0.35 * r, 0.14 * r, 0.1 * r, -0.35, '#d9a400');
    oval(c, 0, 0, 1.05 * r, 0.75 * r, -0.35, skin);
    shine(c, -0.35 * r, -0.25 * r, r);
  },

  sliwka(c, r) {
    // The order is the stacking: later balls overlap earlier ones, and the leaf comes on top.
    for (const [x, y] of [
      [-0.35, -0.2],
      [0.35, -0.2],
      [0, 0.25],
      [-0.2, 0.6],
      [0.25, 0.62],
      [0, -0.55],
    ])
      ball(c, x * r, y * r, 0.34 * r, '#c99cff', '#4a1d82');
    oval(c, 0.3 * r, -0.95 * r, 0.35 * r, 0.14 * r, -0.5, '#4f9a2e');
  },

  dzwonek(c, r) {
    const gold = c.createLinearGradient(-r, 0, r, 0);
    gold.addColorStop(0, '#a46a00');
    gold.addColorStop(0.45, '#ffe38a');
    gold.addColorStop(1, '#b57a0a');
    ball(c, 0, 0.85 * r, 0.18 * r, '#c98a1a', '#7a4c00');
    c.fillStyle = gold;
    c.beginPath();
    c.moveTo(-r, 0.6 * r);
    c.bezierCurveTo(-0.55 * r, 0.25 * r, -0.8 * r, -0.85 * r, 0, -0.95 * r);
    c.bezierCurveTo(0.8 * r, -0.85 * r, 0.55 * r, 0.25 * r, r, 0.6 * r);
    // fill closes the path with a straight line at 0.6 r; the band from 0.47 r to 0.63 r then
    // covers that edge.
    c.fill();
    c.fillStyle = '#8a5a00';
    c.fillRect(-1.05 * r, 0.55 * r - 0.08 * r, 2.1 * r, 0.16 * r);
  },

  bar(c, r, s) {
    c.beginPath();
    c.roundRect(-1.1 * r, -0.45 * r, 2.2 * r, 0.9 * r, 0.2 * r);
    c.fillStyle = '#0c0c0e';
    c.fill();
    c.strokeStyle = '#e9e2cf';
    c.lineWidth = 0.04 * s;
    c.stroke();
    middle(c, `900 ${0.72 * r}px "Arial Black", system-ui`);
    c.fillStyle = '#f4efe2';
    // The limit of 1.9 r keeps the word inside the plate of 2.2 r if a fallback font is wider.
    c.fillText('BAR', 0, 0.04 * r, 1.9 * r);
  },

  siedem(c, _, s) {
    const red = c.createLinearGradient(0, -s / 2, 0, s / 2);
    red.addColorStop(0, '#ff8a6a');
    red.addColorStop(0.5, '#e01818');
    red.addColorStop(1, '#7a0000');
    middle(c, `900 ${0.82 * s}px "Arial Black", Impact, system-ui`);
    c.lineJoin = 'round';
    c.lineWidth = 0.08 * s;
    c.strokeStyle = '#3a0000';
    // Outlined before it is filled, so the inner half of the line disappears and 0.04 s remains
    // around the figure.
    c.strokeText('7', 0, 0.04 * s);
    c.fillStyle = red;
    c.fillText('7', 0, 0.04 * s);
  },

  lisc(c, r, s) {
    const gold = c.createLinearGradient(0, -s / 2, 0, s / 2);
    gold.addColorStop(0, '#fff2b0');
    gold.addColorStop(0.5, '#e8b630');
    gold.addColorStop(1, '#8a5f00');
    const base = 0.75 * r;
    c.strokeStyle = '#8a5f00';
    // This width and the 1.2 below don't grow with s, so the lines look heavy on the small
    // pictures and fine on the cabinet's side.
    c.lineWidth = 2.5;
    c.beginPath();
    c.moveTo(0, base);
    c.lineTo(0, 1.15 * r);
    c.stroke();
    c.strokeStyle = '#5a3c00';
    c.lineWidth = 1.2;
    c.lineJoin = 'round';
    c.fillStyle = gold;
    // The outer leaflets lie behind the inner ones.
    for (const [angle, length] of [
      [1.25, 0.42],
      [0.85, 0.66],
      [0.42, 0.86],
      [0, 1],
    ]) {
      // The upright leaflet has no mirror image and is drawn once; with three pairs that makes
      // seven.
      for (const a of angle ? [-angle, angle] : [0]) {
        // Turns leaflet coordinates into canvas ones: along its axis, which leans by a from the
        // vertical, and aside from it. y is subtracted because the canvas counts downwards. For a
        // = 0 and length 1 the tip at(1.55, 0) lies at (0, 0.75 r - 1.55 r) = (0, -0.8 r).
        const at = (along: number, aside: number): [number, number] => [
          r * length * (Math.sin(a) * along + Math.cos(a) * aside),
          base - r * length * (Math.cos(a) * along - Math.sin(a) * aside),
        ];
        c.beginPath();
        c.moveTo(0, base);
        // Out to the tip and back with mirrored control points. A quadratic curve goes only half
        // the way to its control point, so a leaflet is about 0.12 of its length wide on each
        // side.
        c.quadraticCurveTo(...at(0.9, 0.24), ...at(1.55, 0));
        c.quadraticCurveTo(...at(0.9, -0.24), 0, base);
        c.fill();
        c.stroke();
      }
    }
  },
};

function ball(c: Pen, x: number, y: number, r: number, light: string, dark: string) {
  // The light starts up and to the left of the middle, which makes the flat disc look round.
  const g = c.createRadialGradient(x - 0.35 * r, y - 0.35 * r, 0.1 * r, x, y, r);
  g.addColorStop(0, light);
  g.addColorStop(1, dark);
  oval(c, x, y, r, r, 0, g);
}

function oval(
  c: Pen,
  x: number,
  y: number,
  rx: number,
  ry: number,
  turn: number,
  fill: string | CanvasGradient,
) {
  c.fillStyle = fill;
  c.beginPath();
  // Any sweep of 2π or more gives the full ellipse, so 7 is enough.
  c.ellipse(x, y, rx, ry, turn, 0, 7);
  c.fill();
}

const shine = (c: Pen, x: number, y: number, size: number) =>
  oval(c, x, y, 0.35 * size, 0.22 * size, -0.6, 'rgba(255,255,255,.55)');

function middle(c: Pen, font: string) {
  // Leaves font and alignment set on the pen; the painters rely on drawSym to undo them.
  c.font = font;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
}
