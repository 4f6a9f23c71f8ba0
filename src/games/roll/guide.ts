// A fingertip of light shows the movement that a phase of rolling asks for, until the player begins it.
import { TAU } from '../../core/rng';
import { CONE_END, GRINDER, PAPER, type RollGame } from './hand';
import { apart, GOLD, type Pen } from './pen';

/** Parts of its trail, and the seconds between two of them. */
const TRAIL = 16;
const LAG = 0.028;

const at = { x: 0, y: 0 };

function round(centre: { x: number; y: number }, r: number, t: number) {
  at.x = centre.x + r * Math.cos(t);
  at.y = centre.y + r * Math.sin(t);
}

/** Moves the fingertip to where it is at `t` seconds; false when there is nothing to show. */
function move({ ph, cone, acc, herb, g, seal }: RollGame, t: number): boolean {
  if (ph === 'grind' && !acc) round(GRINDER, 118, 3.2 * t);
  else if (ph === 'twist' && !acc) round(CONE_END, 95, 3.2 * t);
  else if (ph === 'spread' && herb === g) {
    at.x = PAPER.x + PAPER.w * (0.5 - 0.4 * Math.cos(2.4 * t));
    at.y = PAPER.y;
  } else if (ph === 'seal' && !cone && !seal.includes(true)) {
    at.x = PAPER.x + 10 + (PAPER.w - 20) * Math.min(1, 0.75 * (t % 1.8));
    at.y = PAPER.y;
  } else return false;
  return true;
}

export function guide(c: Pen, game: RollGame) {
  if (!move(game, game.t)) return;
  apart(c, () => {
    c.fillStyle = GOLD;
    for (let i = TRAIL; i >= 0; i--) {
      move(game, Math.max(0, game.t - LAG * i));
      const k = 1 - i / TRAIL;
      c.globalAlpha = i ? 0.16 * k : 0.9;
      c.beginPath();
      c.arc(at.x, at.y, i ? 6 + 10 * k : 13, 0, TAU);
      c.fill();
    }
    c.lineWidth = 3;
    c.strokeStyle = GOLD;
    c.globalAlpha = 0.55;
    c.beginPath();
    c.arc(at.x, at.y, 21, 0, TAU);
    c.stroke();
  });
}
