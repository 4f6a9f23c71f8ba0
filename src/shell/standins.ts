// Components that are still to come: what the shell needs of each, and one that does nothing. When a component
// arrives, its own types take the place of those here and its stand-in goes.
import type { Movable, NearHint } from '../player/types';
import type { LaptopTab } from '../shop/laptop';
import type { TrashApi as ShopTrash } from '../shop/trash';

export type { CactiApi } from '../crops/cactus';
export type { MushDryApi } from '../crops/mushdry';
export type { MushroomsApi } from '../crops/mushroom';
export type { ArcadeApi } from '../games/arcade';
export type { SalesApi } from '../shop/sales';
export type { TagsApi } from '../shop/tags';
export type { VendingApi } from '../shop/vending';

const nothing = () => {};

/** The shell asks for the hint only with a bag in the hand, and then there is one. */
export interface TrashApi extends ShopTrash {
  bagHint(): string;
}

export interface CombatApi {
  update(dt: number): void;
  readonly weapon: string | null;
  draw(id: string): void;
  W: Record<string, { ammo?: number }>;
  reload(): void;
  attack(): void;
}
export const noCombat = (): CombatApi => ({
  update: nothing,
  weapon: null,
  draw: nothing,
  W: {},
  reload: nothing,
  attack: nothing,
});

/** Hints and keys that a component offers for the furniture it runs. */
interface FurnitureKeys {
  furnHint(m: Movable): string;
  furnKey(m: Movable, code: string): boolean;
}

export interface StreetApi extends FurnitureKeys {
  tick(dt: number): void;
  nearest(): NearHint | null;
}

export interface StaffApi {
  tick(dt: number, simDt: number): void;
  sendHome(): void;
  readonly talking: boolean;
  nearest(): NearHint | null;
  ext: LaptopTab[];
}

export interface TrafficApi {
  update(dt: number): void;
}
