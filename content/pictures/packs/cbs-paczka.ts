import { flat } from '../kit/inks';
import { letters } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import { accent, boat, CREAM, EMBER, ember, folds, heavy, NAVY, name, OCHRE, plain, water } from './cbs';

/** High up: in the counter display only the upper third of most packs can be seen. */
const NAME = [42, 246, 376] as const;
const BOAT = [230, 572, 144] as const;

/** Face of the pack of slim papers. */
export function cbsPaczka() {
  return new Press(460, 700, CREAM)
    .cover(NAVY, navy, { ink: flat(2) })
    .cover(
      EMBER,
      (pen) => {
        ember(pen, ...NAME);
        pen.fill(letters('KING SIZE SLIM', plain, { x: 42, y: 322, width: 376, height: 52, spacing: 0.02 }));
      },
      { ink: flat(3) },
    )
    .cover(CREAM, (pen) => folds(pen, ...BOAT))
    .cover(OCHRE, (pen) => water(pen, 0, 566, 460, 8, 17), { ink: flat(1) })
    .finish();
}

function navy(pen: Pen) {
  name(pen, ...NAME);
  accent(pen, ...NAME);
  boat(pen, ...BOAT);
  pen.fill(letters('cienka, biała, śliczna', heavy, { x: 42, y: 360, width: 376 }));
}
