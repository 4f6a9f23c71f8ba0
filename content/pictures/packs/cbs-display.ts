import { flat } from '../kit/inks';
import { letters } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import {
  accent,
  boat,
  CREAM,
  EMBER,
  ember,
  folds,
  heavy,
  NAVY,
  name,
  OCHRE,
  plain,
  smoke,
  water,
} from './cbs';

const NAME = [44, 288, 372] as const;
const BOAT = [690, 346, 64] as const;

/** Header card of the counter display. */
export function cbsDisplay() {
  return new Press(800, 400, NAVY)
    .cover(CREAM, cream, { ink: flat(2) })
    .cover(
      EMBER,
      (pen) => {
        ember(pen, ...NAME);
        pen.fill(letters('KING SIZE SLIM', plain, { x: 456, y: 262, width: 300, height: 46, spacing: 0.02 }));
      },
      { ink: flat(3) },
    )
    .cover(NAVY, (pen) => folds(pen, ...BOAT))
    .cover(OCHRE, (pen) => water(pen, 0, 350, 800, 4, 16), { ink: flat(1) })
    .finish();
}

function cream(pen: Pen) {
  name(pen, ...NAME);
  accent(pen, ...NAME);
  smoke(pen, ...NAME, [
    [0.02, -0.02, 0.004],
    [0.08, -0.08, 0.024],
    [0.22, -0.07, 0.036],
    [0.4, 0.01, 0.042],
    [0.62, 0.05, 0.042],
    [0.82, -0.01, 0.038],
    [0.95, -0.07, 0.034],
    [1.05, -0.03, 0.028],
    [1.03, 0.06, 0.02],
    [0.95, 0.05, 0.012],
    [0.97, 0, 0.004],
  ]);
  boat(pen, ...BOAT);
  pen.fill(letters('Poczęstuj się.', heavy, { x: 456, y: 156, width: 300 }));
  pen.fill(letters('Potem zapłać.', heavy, { x: 456, y: 202, width: 300 }));
}
