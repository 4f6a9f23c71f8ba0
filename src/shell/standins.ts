// Components that are still to come: what the shell needs of each, and one that does nothing. When a component
// arrives, its own types take the place of those here and its stand-in goes.
import type { NearHint } from '../player/types';
import type { LaptopTab } from '../shop/laptop';
import type { TrashApi as ShopTrash } from '../shop/trash';

export type { CactiApi } from '../crops/cactus';
export type { MushDryApi } from '../crops/mushdry';
export type { MushroomsApi } from '../crops/mushroom';
export type { ArcadeApi } from '../games/arcade';
export type { CombatApi } from '../games/combat';
export type { StreetApi } from '../games/street';
export type { SalesApi } from '../shop/sales';
export type { TagsApi } from '../shop/tags';
export type { VendingApi } from '../shop/vending';

/** The shell asks for the hint only with a bag in the hand, and then there is one. */
export interface TrashApi extends ShopTrash {
  bagHint(): string;
}

export interface TrafficApi {
  update(dt: number): void;
}
