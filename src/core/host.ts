/**
 * What the game without a picture asks of the page around it. Everything here does nothing until the shell fills
 * it in with `setHost`, so the core runs in Node as it is.
 */

import type { PlayerPos } from './types';

export interface Host {
  /** Rewrites the header: money, clock, speed buttons. */
  renderTop(): void;
  /** Rewrites the header and all panels. */
  renderAll(): void;
  /** Rewrites the modal screen, if one is open. */
  renderModal(): void;
  closeModal(): void;
  /** Pot, soil or plant of this pot place changed: brings its picture in line. */
  syncSpot(spot: number): void;
  /** Takes the plant's mesh off this pot place. */
  clearPlant(spot: number): void;
  /** Shows the card of a long job, or rewrites it when it shows already. Plain text, no markup. */
  showProgress(title: string, line: string): void;
  hideProgress(): void;
  /** The small text in the stage's corner that tells when the game was last saved, or that it can't be. */
  saveStatus(text: string, saved: boolean): void;
  /** Where the player stands; null while the room is seen from above. */
  playerPos(): PlayerPos | null;
  /** The game is about to be written: the records of what is in the air have to name a place where it can stay. */
  comeDown(): void;
  /** Stored things changed: the world's jars, cartons and loose things are rebuilt in the next frame. */
  itemsDirty(): void;
  /** The laptop's courier; after every simulation step. */
  laptopTick(): void;
  /** The growers' cup; after `laptopTick`. */
  cupTick(): void;
  /** The player goes to sleep: every customer leaves the hall … */
  dismissCustomers(): void;
  /** … and every employee goes home. */
  sendStaffHome(): void;
}

const nothing = () => {};

export const host: Host = {
  renderTop: nothing,
  renderAll: nothing,
  renderModal: nothing,
  closeModal: nothing,
  syncSpot: nothing,
  clearPlant: nothing,
  showProgress: nothing,
  hideProgress: nothing,
  saveStatus: nothing,
  playerPos: () => null,
  comeDown: nothing,
  itemsDirty: nothing,
  laptopTick: nothing,
  cupTick: nothing,
  dismissCustomers: nothing,
  sendStaffHome: nothing,
};

/** Fills in some of the calls; may be called again as more of the game comes up. */
export function setHost(calls: Partial<Host>): void {
  Object.assign(host, calls);
}
