// The furniture of rolling: the table and the machine that open the overlay, and the accessory rack.
import { type AccUse, accInit, accLeft, accOf } from '../../core/acc';
import { counted } from '../../core/decimals';
import { isTelling } from '../../core/ledger';
import type { GameState } from '../../core/types';
import type { CarryApi } from '../../player/carry';
import { hintText, keyText } from '../../player/hint';
import type { StuffApi } from '../../player/stuff';
import type { Movable } from '../../player/types';
import { FURNITURE } from '../../room/furniture';
import type { SalesApi } from '../../shop/sales';
import type { RollApi } from '../roll';
import { createChip } from './chip';
import { showStock } from './rack';

export interface RollFurnitureContext {
  G: () => GameState | null | undefined;
  roll: Pick<RollApi, 'open' | 'tick'>;
  /** The shop's offer; there may be no shop. */
  sales?: Pick<SalesApi, 'accShown' | 'accRacks'> | null;
  stuff: Pick<StuffApi, 'deliver'> & { carry: Pick<CarryApi, 'movables'> };
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
}

export type RollFurnitureApi = ReturnType<typeof createRollFurniture>;

/** Seconds between two looks at the racks. */
const LOOK = 1;
/**
 * Shared by the hints of all three pieces, built once when the module loads.
 */
const MOVE = `${keyText('E', 'przenieś')} · ${keyText('X', 'spakuj do kartonu')}`;

export function createRollFurniture(ctx: RollFurnitureContext) {
  const { G, roll, stuff, esc } = ctx;
  const updateChip = createChip();
  // Starting at 0 makes the first tick look at the racks at once.
  let look = 0;
  /** The gift has come, and nobody has told of it. */
  let given = false;

  /** In the world, not in a carton or the pocket. */
  const stands = (m: Movable | null, type: string): m is Movable =>
    m?.type === 'furn' && m.rec.type === type && m.obj.parent !== null;

  // A generator can be walked only once, so tick makes a new one for each look.
  function* racks() {
    for (const m of stuff.carry.movables.values()) if (stands(m, 'accrack')) yield m;
  }

  /** Once in a game. */
  function give(g: GameState) {
    // The mark lies in the game state and not in this closure, so carrying on with the same state
    // brings no second table.
    if (g.inv.rollGift) return;
    g.inv.rollGift = 1;
    stuff.deliver({
      id: 0,
      items: [{ kind: 'furn', id: 'rolltable', qty: 1, label: FURNITURE.rolltable.name, price: 0 }],
    });
    given = true;
  }

  /** The new game's greeting is read first. */
  function tellOfGift() {
    // `given` lives only in memory. It is cleared before the toast, so the news is told once, in
    // the first tick in which nothing else is being told.
    if (!given || isTelling()) return;
    given = false;
    ctx.toast(
      '🌿 Prezent: stolik do skręcania czeka w kartonie przed lokalem. Wnieś go (E), rozpakuj (X) i postaw, potem R = skręcanie jointa.',
    );
  }

  /** Every frame, with its simulated seconds. */
  function tick(dt: number) {
    const g = G();
    if (!g) return;
    // Comes before the gift, the racks and the chip, which all read the inventory.
    accInit(g);
    give(g);
    tellOfGift();
    roll.tick(dt);
    look -= dt;
    if (look <= 0) {
      // Set anew rather than added to: after a long frame of, say, 5 seconds there is one look,
      // not five.
      look = LOOK;
      showStock(g, racks());
    }
    updateChip(g);
  }

  // Null means that the piece is none of these three, or is not standing in the room, so the
  // caller has to find a hint elsewhere.
  function furnHint(m: Movable | null): string | null {
    const g = G();
    if (!g) return null;
    // Adds up the stock of the whole kind, for example of all papers together, whatever the player
    // has chosen on the card.
    const left = (use: AccUse) => accOf(use).reduce((sum, id) => sum + accLeft(g, id), 0);
    if (stands(m, 'rolltable')) {
      const line = `skręć jointa · bletki ${left('paper')} · cones ${left('cone')} · filterki ${left('filt')} · przy sobie ${accInit(g).joints.length}`;
      return hintText('🌿 Stolik do skręcania', keyText('R', line), MOVE);
    }
    if (stands(m, 'rollmachine')) {
      const job = g.rollJob;
      // The job's name goes into markup, so it is escaped first; the number beside it needs none.
      const running = job ? `pracuje: ${esc(job.name)}, zostało ${job.left} szt. · ` : '';
      const line = `${job ? 'zmień partię' : 'ustaw partię'} · bletki ${left('paper')} · cones ${left('cone')}`;
      return hintText('⚙️ Automat do skręcania', running + keyText('R', line), MOVE);
    }
    return stands(m, 'accrack') ? hintText('🧪 Regał z akcesoriami', offer(), MOVE) : null;
  }

  /** Of the whole shop, not of one rack. */
  function offer() {
    const { sales } = ctx;
    // Without a shop the count falls to 0 and the text for an empty rack is shown.
    const kinds = sales?.accShown().length ?? 0;
    const shown = kinds
      ? `wystawione: ${kinds} ${counted(kinds, 'rodzaj', 'rodzaje', 'rodzajów')} · klienci dokupują przy kasie`
      : 'pusto: kup akcesoria w laptopie (Sklep → Akcesoria)';
    // The reminder to place the rack is added only if there is a shop and it counts no rack.
    return sales && sales.accRacks() <= 0 ? `${shown} · postaw go w sali lokalu` : shown;
  }

  // True tells the caller that the key was used up. The accessory rack has no action of its own,
  // so R on it gives false like a foreign piece.
  function furnKey(m: Movable | null, code: string): boolean {
    if (code !== 'KeyR') return false;
    if (stands(m, 'rolltable')) roll.open('hand');
    else if (stands(m, 'rollmachine')) roll.open('machine');
    else return false;
    return true;
  }

  return { tick, furnHint, furnKey };
}
