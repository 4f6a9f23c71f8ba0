// What somebody in the city is doing, and what that means to everybody else. What comes next: decisions.ts.

interface Meaning {
  /** Makes for a seat, or sits. */
  seat: 'none' | 'wanted' | 'taken';
  /** A customer, whom the shop can send away. */
  inShop: boolean;
  /**
   * Goes to the very end of the way: nobody sits down beside a bench or plays beside a machine, and in the queue everybody
   * closes up.
   */
  exact: boolean;
  /** Listens to the player: always, or not while getting on the tram or through a door. */
  listens: 'never' | 'always' | 'on the way';
}

const MEANINGS = {
  walk: { seat: 'none', inShop: false, exact: false, listens: 'always' },
  arrive: { seat: 'none', inShop: false, exact: false, listens: 'never' },
  exit: { seat: 'none', inShop: false, exact: false, listens: 'on the way' },
  hidden: { seat: 'none', inShop: false, exact: false, listens: 'never' },
  enter: { seat: 'none', inShop: true, exact: false, listens: 'never' },
  menu: { seat: 'none', inShop: true, exact: false, listens: 'never' },
  queue: { seat: 'none', inShop: true, exact: false, listens: 'never' },
  order: { seat: 'none', inShop: true, exact: true, listens: 'never' },
  play: { seat: 'none', inShop: true, exact: true, listens: 'never' },
  playing: { seat: 'none', inShop: true, exact: false, listens: 'never' },
  sit: { seat: 'wanted', inShop: true, exact: true, listens: 'never' },
  chill: { seat: 'taken', inShop: true, exact: false, listens: 'never' },
  leave: { seat: 'none', inShop: false, exact: false, listens: 'never' },
  park: { seat: 'wanted', inShop: false, exact: true, listens: 'on the way' },
  psit: { seat: 'taken', inShop: false, exact: false, listens: 'never' },
  pleave: { seat: 'none', inShop: false, exact: false, listens: 'on the way' },
} satisfies Record<string, Meaning>;

export type PedPhase = keyof typeof MEANINGS;
export const PHASES: Readonly<Record<PedPhase, Meaning>> = MEANINGS;
