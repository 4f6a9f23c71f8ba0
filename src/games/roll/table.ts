// The rolling table as the player sees it: it fits the canvas, and shows where the game is.
import { ACC } from '../../core/acc';
import { clamp } from '../../core/rng';
import type { JarRecord } from '../../core/types';
import { cone, joint } from './cone';
import { guide } from './guide';
import { CELLS, CONE_END, needle, PAPER, type RollGame, TRIES, ZONES } from './hand';
import { decimal } from './joint';
import { paper } from './paper';
import { apart, GOLD, type Hues, label, type Pen, sharpness, slab, TIP } from './pen';
import { grinder, meter, tray } from './tools';

/**
 * Everything is placed in these 1000 by 600 units, whatever the canvas measures.
 */
const W = 1000;
const H = 600;

export function createTable(canvas: HTMLCanvasElement, jarColor: (jar: JarRecord) => string) {
  const c = canvas.getContext('2d') as Pen;
  // Scale and margins in page pixels. They are set by fit and read by at, so a point is only right
  // after a fit.
  let sc = 1;
  let ox = 0;
  let oy = 0;

  /** Shows the whole table, as large as it fits. */
  function fit() {
    const { clientWidth: w, clientHeight: h } = canvas;
    const d = sharpness();
    const width = Math.round(w * d);
    const height = Math.round(h * d);
    // Assigning a canvas size, even the same one, wipes the picture and resets the context, so it
    // is done only on a change.
    if (canvas.width !== width) canvas.width = width;
    if (canvas.height !== height) canvas.height = height;
    // The tighter side decides and the other gets equal margins: 800 by 600 page pixels give a
    // scale of 0.8, ox 0 and oy 60.
    sc = Math.min(w / W, h / H);
    ox = (w - W * sc) / 2;
    oy = (h - H * sc) / 2;
    c.setTransform(d * sc, 0, 0, d * sc, d * ox, d * oy);
  }

  /** Every frame. */
  function draw(game: RollGame | null) {
    fit();
    apart(c, () => {
      // In device pixels the fill also covers the margins beside the table; apart then brings the
      // table's transform back.
      c.resetTransform();
      c.fillStyle = '#14110d';
      c.fillRect(0, 0, canvas.width, canvas.height);
    });
    tray(c);
    if (!game) {
      apart(c, () => {
        c.globalAlpha = 0.35;
        slab(c, 150, 245, 700, 110, 4, '#d9d2c2');
      });
      return;
    }
    const { sku, filt, j } = game;
    phase(c, game, {
      paper: ACC[sku].col,
      tip: filt ? ACC[filt].col : TIP,
      bud: j.col || jarColor(j) || '#6f8f3c',
    });
    guide(c, game);
    if (game.msgT > 0)
      apart(c, () => {
        // Opaque while msgT is 0.5 or more, then fading out: 0.2 left gives an alpha of 0.4.
        c.globalAlpha = Math.min(1, 2 * game.msgT);
        label(c, game.msg, 130, 34, 700, GOLD);
      });
  }

  return {
    fit,
    draw,
    /** A point of the page on the table. */
    at({ clientX, clientY }: { clientX: number; clientY: number }): [x: number, y: number] {
      // Undoes fit without the sharpness, as pointer positions are in page pixels. In the 800 by
      // 600 example a point 400, 300 into the canvas becomes 500, 300. Points in the margins fall
      // outside the table's range.
      const { left, top } = canvas.getBoundingClientRect();
      return [(clientX - left - ox) / sc, (clientY - top - oy) / sc];
    },
  };
}

function phase(c: Pen, game: RollGame, hues: Hues) {
  const { ph, tight, layers, lv } = game;
  if (ph === 'grind') grinder(c, game);
  else if (ph === 'done') joint(c, 170, game.cone, hues);
  else if (ph === 'spread') {
    paper(c, game, 0, hues);
    label(c, `W młynku: ${decimal(game.herb, 2)} g`, 470, 20);
  } else if (ph === 'roll') {
    // Each finished try lengthens tight; the index into ZONES stops at TRIES - 1 when n reaches
    // TRIES.
    const n = tight.length;
    paper(c, game, n / TRIES, hues);
    meter(c, needle(game), game.zone, ZONES[Math.min(n, TRIES - 1)], `Zwinięcie ${n}/3`);
  } else if (ph === 'pack') {
    cone(c, game, (layers.length + lv) / TRIES, 0, hues);
    const layer = Math.min(TRIES, layers.length + 1);
    meter(c, lv, 0.77, 0.09, `Warstwa ${layer}/3 ${game.hold ? '· ubijam…' : '· przytrzymaj'}`);
  } else if (game.cone) {
    // Phases not named above end up here, and game.cone decides between the cone's end and the
    // seal of a paper.
    cone(c, game, 1, clamp(game.acc / CONE_END.need, 0, 1), hues);
    apart(c, () => {
      c.globalAlpha = 0.5;
      c.setLineDash([8, 8]);
      c.lineWidth = 3;
      c.strokeStyle = GOLD;
      c.beginPath();
      c.arc(CONE_END.x, CONE_END.y, 95, 0, 2 * Math.PI);
      c.stroke();
    });
  } else {
    paper(c, game, 1, hues);
    // Cells start 58.3 apart and are 54 wide, which leaves a gap of 4.3.
    for (let i = 0; i < CELLS; i++) {
      const wet = game.seal[i];
      slab(
        c,
        PAPER.x + 58.3 * i + 2,
        296,
        54,
        8,
        4,
        wet ? 'rgb(168 212 236 / 55%)' : 'rgb(255 255 255 / 18%)',
      );
    }
  }
}
