// Framed prints for the hall's walls. All are drawn on one sheet, so each wall needs one mesh for its pictures.
import { Mesh, MeshStandardMaterial, PlaneGeometry } from 'three';
import { TAU } from '../../core/rng';
import { once } from '../../room/lazy';
import { leafHW, within } from '../../room/plant/textures';
import type { Finish } from '../../room/solid';
import type { Works } from '../building/works';
import { rng } from '../frame';
import { tex } from '../kit';

type Pen = CanvasRenderingContext2D;

const W = 256;
const H = 320;
/**
 * The place in this list is the number that `hang` takes, and it also settles the cell on the
 * sheet. The list has to fit into COLUMNS * ROWS cells.
 */
const PRINTS = [gables, leaf, canals, cup, bicycle, bridge];
const COLUMNS = 3;
const ROWS = 2;

const FRAME: Finish = { color: '#2b2118', roughness: 0.5 };
const GILT: Finish = { color: '#a8823f', roughness: 0.4, metalness: 0.6 };

const material = once(() => {
  const map = tex(COLUMNS * W, ROWS * H, (g) => {
    PRINTS.forEach((draw, i) => {
      // Cells fill row by row: print 4 lies in column 1, row 1, so its corner is at (256, 320).
      // The painters themselves count from 0 to W and 0 to H.
      within(g, (i % COLUMNS) * W, Math.floor(i / COLUMNS) * H, W, H, draw);
    });
  });
  return new MeshStandardMaterial({ map, roughness: 0.7 });
});

/**
 * Hangs a print on a side wall whose hall lies at `sgn`; (y, z) is its middle, `h` its height without the frame. On
 * another wall it hangs when the frame of the works lies as the side wall does.
 */
export function hang(works: Works, sgn: 1 | -1, print: number, y: number, z: number, h: number) {
  // The cell's proportions set the width, so nothing is stretched: a print 0.5 high is 0.4 wide.
  const w = (h * W) / H;
  const t = 0.022;
  const x = sgn * 0.0895;
  const finish = print % 2 ? GILT : FRAME;
  for (const side of [-1, 1]) {
    // A box is placed by its bottom, hence the last `t / 2`: the upper rail starts right at the
    // picture's top edge. The rails are longer by 2t and cover the corners, so the uprights need
    // only the height h.
    works.box(0.019, t, w + 2 * t, x, y + (side * (h + t)) / 2 - t / 2, z, finish, 0.004);
    works.box(0.019, h, t, x, y - h / 2, z + (side * (w + t)) / 2, finish, 0.004);
  }
  const sheet = new PlaneGeometry(w, h);
  const { uv } = sheet.attributes;
  for (let i = 0; i < uv.count; i++) {
    const u = (uv.getX(i) + (print % COLUMNS)) / COLUMNS;
    // Texture height counts from the bottom but the rows of prints from the top, so the row is
    // turned round. Print 4 gets u from 1/3 to 2/3 and v from 0 to 1/2; print 1, above it, gets v
    // from 1/2 to 1.
    uv.setXY(i, u, (uv.getY(i) + ROWS - 1 - Math.floor(print / COLUMNS)) / ROWS);
  }
  const picture = new Mesh(sheet, material());
  // The frame reaches from 0.08 to 0.099 off the wall's middle, so the sheet lies sunk between its
  // rails.
  picture.position.set(sgn * 0.0865, y, z);
  picture.rotation.y = (sgn * Math.PI) / 2;
  // This has to follow the position and the turn, since it moves the mesh from where those two
  // have put it.
  picture.applyMatrix4(works.frame);
  picture.receiveShadow = true;
  works.group.add(picture);
}

/** The passe-partout, and the sheet within it. */
function paper(g: Pen, color: string) {
  g.fillStyle = '#f1e9d8';
  g.fillRect(0, 0, W, H);
  g.fillStyle = color;
  g.fillRect(26, 26, W - 52, H - 52);
  g.beginPath();
  g.rect(26, 26, W - 52, H - 52);
  // The clip stays on for the rest of the painter's work. Painters count on it: they fill as far
  // as W and H, or let shapes run over the edge, and the passe-partout stays clean.
  g.clip();
}

/** A row of canal houses, and itself in the water. */
function gables(g: Pen) {
  const r = rng(71);
  paper(g, '#e6c79a');
  const water = 214;
  g.fillStyle = '#7f9a97';
  g.fillRect(0, water, W, H);
  const colors = ['#8c4a35', '#34423f', '#c08a4c', '#6b3b34', '#46594f', '#a9633f'];
  let x = 30;
  // A house may start as far right as just under 216 and be up to 39 wide; the clip cuts what
  // passes the sheet's edge at 230.
  for (let i = 0; x < W - 40; i++) {
    const w = 27 + 12 * r();
    const h = 84 + 42 * r();
    // Size is drawn by lot before this loop, so house and reflection match. The second pass is
    // flipped at the water line, faint and squashed: a house 100 high reaches 60 down.
    for (const up of [1, -1]) {
      g.save();
      g.translate(0, water);
      g.scale(1, up);
      g.globalAlpha = up > 0 ? 1 : 0.35;
      if (up < 0) g.scale(1, 0.6);
      // Upwards is negative.
      g.fillStyle = colors[i % colors.length];
      g.fillRect(x, -h, w, h);
      g.beginPath();
      if (i % 3 === 0) {
        // Each step is 7 narrower than the one below: a house 30 wide gets steps of 30, 23, 16 and
        // 9.
        for (let k = 0; k < 4; k++) g.rect(x + 3.5 * k, -h - 5 * (k + 1), w - 7 * k, 5);
      } else if (i % 3 === 1) {
        g.moveTo(x, -h);
        g.quadraticCurveTo(x + 0.3 * w, -h, x + 0.32 * w, -h - 18);
        g.quadraticCurveTo(x + w / 2, -h - 28, x + 0.68 * w, -h - 18);
        g.quadraticCurveTo(x + 0.7 * w, -h, x + w, -h);
      } else g.rect(x - 2, -h - 5, w + 4, 6);
      g.fill();
      g.fillStyle = '#f3dfb4';
      for (let row = 0; row < 4; row++) {
        for (let c = 0; c < 2; c++) g.fillRect(x + w * (0.18 + 0.38 * c), -h + 12 + 21 * row, 0.24 * w, 12);
      }
      g.restore();
    }
    x += w + 1;
  }
}

/** A leaf as in an old herbal. */
function leaf(g: Pen) {
  paper(g, '#ece2c6');
  g.strokeStyle = '#4d6136';
  g.lineWidth = 3;
  g.beginPath();
  g.moveTo(128, 200);
  g.quadraticCurveTo(130, 240, 122, 276);
  g.stroke();
  [0.42, 0.72, 0.94, 1.08, 0.94, 0.72, 0.42].forEach((size, i) => {
    g.save();
    g.translate(128, 200);
    // The fourth leaflet stands upright and the others turn away by 37 degrees each, so the
    // outermost hang at 111 degrees, below the level of the stalk's end.
    g.rotate(((i - 3) * 37 * Math.PI) / 180);
    blade(g, 74 * size, 146 * size);
    g.restore();
  });
}

/** A leaflet that grows upwards, one half in the shade. */
function blade(g: Pen, w: number, h: number) {
  for (const side of [-1, 1]) {
    g.fillStyle = side < 0 ? '#6f9a3c' : '#557f30';
    g.beginPath();
    for (let t = 0; t <= 1; t += 1 / 60) g.lineTo(side * w * leafHW(t), -h * t);
    // Adding up 1/60 may stop just short of 1, so the tip is set outright. The way back to the
    // base runs along the midrib, where both halves meet.
    g.lineTo(0, -h);
    g.lineTo(0, 0);
    g.fill();
  }
}

/** The town's ring of canals from above. */
function canals(g: Pen) {
  paper(g, '#e9dcc0');
  const [cx, cy] = [140, 62];
  g.strokeStyle = '#5f8f99';
  g.lineCap = 'round';
  for (const [radius, width] of [
    [42, 7],
    [74, 6],
    [100, 7],
    [126, 5],
    [168, 10],
  ]) {
    g.lineWidth = width;
    g.beginPath();
    // Six points make five straight pieces, so the canals have corners. The angles run from about
    // 14 to 176 degrees, and as y grows downwards, the rings hang below their centre.
    for (let i = 0; i <= 5; i++) {
      const a = 0.08 * Math.PI + (i * 0.9 * Math.PI) / 5;
      g.lineTo(cx + radius * Math.cos(a), cy + radius * Math.sin(a));
    }
    g.stroke();
  }
  for (let i = 0; i < 9; i++) {
    const a = 0.1 * Math.PI + (i * 0.84 * Math.PI) / 8;
    g.lineWidth = i % 4 ? 2 : 5;
    g.beginPath();
    g.moveTo(cx + 42 * Math.cos(a), cy + 42 * Math.sin(a));
    g.lineTo(cx + 172 * Math.cos(a), cy + 172 * Math.sin(a));
    g.stroke();
  }
  g.fillStyle = '#5f8f99';
  g.fillRect(0, 26, W, 24);
  g.fillStyle = '#a9492f';
  g.beginPath();
  g.arc(cx - 62, cy + 78, 5, 0, TAU);
  g.fill();
}

function cup(g: Pen) {
  paper(g, '#23443a');
  g.fillStyle = '#f0e4cb';
  g.beginPath();
  g.moveTo(74, 168);
  g.bezierCurveTo(76, 226, 98, 240, 122, 240);
  g.bezierCurveTo(146, 240, 168, 226, 170, 168);
  g.fill();
  g.beginPath();
  g.ellipse(122, 250, 74, 9, 0, 0, TAU);
  g.fill();
  g.strokeStyle = '#f0e4cb';
  g.lineWidth = 9;
  g.beginPath();
  // The arc covers only the right side of its circle, so the handle is open towards the cup.
  g.arc(172, 194, 18, -1.3, 1.7);
  g.stroke();
  g.fillStyle = '#6b4126';
  g.beginPath();
  g.ellipse(122, 168, 46, 8, 0, 0, TAU);
  g.fill();
  g.strokeStyle = '#d9a14e';
  g.lineWidth = 4;
  g.lineCap = 'round';
  for (const x of [98, 122, 146]) {
    g.beginPath();
    g.moveTo(x, 146);
    g.bezierCurveTo(x - 18, 126, x + 18, 108, x, 84);
    g.stroke();
  }
}

function bicycle(g: Pen) {
  paper(g, '#d98f4f');
  g.strokeStyle = '#2a221c';
  g.lineWidth = 4;
  g.lineCap = g.lineJoin = 'round';
  // Takes x and y in turn, so the count must be even. On a fresh path the first lineTo only sets
  // the starting point.
  const line = (...points: number[]) => {
    g.beginPath();
    for (let i = 0; i < points.length; i += 2) g.lineTo(points[i], points[i + 1]);
    g.stroke();
  };
  for (const x of [82, 176]) {
    g.beginPath();
    g.arc(x, 200, 36, 0, TAU);
    g.stroke();
    g.lineWidth = 1;
    // Each line is a whole diameter, so half a turn gives spokes all round.
    for (let a = 0; a < Math.PI; a += Math.PI / 8) {
      line(x - 35 * Math.cos(a), 200 - 35 * Math.sin(a), x + 35 * Math.cos(a), 200 + 35 * Math.sin(a));
    }
    // The next wheel's rim and the bicycle's frame need the thick line again.
    g.lineWidth = 4;
  }
  line(82, 200, 124, 204, 108, 136, 82, 200);
  line(124, 204, 162, 142, 110, 148);
  line(176, 200, 158, 126, 146, 120, 138, 128);
  g.lineWidth = 8;
  line(96, 132, 120, 132);
  g.fillStyle = '#f6e3b8';
  g.beginPath();
  g.arc(182, 84, 22, 0, TAU);
  g.fill();
}

/** A drawbridge against the evening sky. */
function bridge(g: Pen) {
  paper(g, '#35566a');
  g.fillStyle = '#e2a35c';
  g.fillRect(0, 120, W, 66);
  g.fillStyle = '#f2d08a';
  g.beginPath();
  g.arc(88, 178, 26, 0, TAU);
  g.fill();
  g.fillStyle = '#28424f';
  // Painted after the sun, which reaches down to 204, so the water hides its lowest part and it
  // seems to set.
  g.fillRect(0, 186, W, H);
  g.strokeStyle = g.fillStyle = '#17252c';
  g.lineWidth = 7;
  const beam = (x0: number, y0: number, x1: number, y1: number) => {
    g.beginPath();
    g.moveTo(x0, y0);
    g.lineTo(x1, y1);
    g.stroke();
  };
  g.fillRect(0, 184, W, 9);
  beam(112, 190, 112, 96);
  beam(150, 190, 150, 96);
  // The leaning beam on top of the two posts; the thin line hangs from its left end, and the last
  // block below sits as a weight at its right end.
  beam(68, 74, 206, 112);
  g.lineWidth = 2;
  beam(70, 76, 62, 186);
  g.fillRect(104, 190, 12, 60);
  g.fillRect(146, 190, 12, 60);
  g.fillRect(190, 96, 18, 26);
}
