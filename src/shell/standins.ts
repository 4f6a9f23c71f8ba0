// Components that are still to come: what the shell needs of each, and one that does nothing. When a component
// arrives, its own types take the place of those here and its stand-in goes.
import type { Object3D } from 'three';
import type { Movable, NearHint } from '../player/types';
import type { LaptopTab } from '../shop/laptop';
import type { TagsApi as ShopTags } from '../shop/tags';
import type { TrashApi as ShopTrash } from '../shop/trash';

export type { ArcadeApi } from '../games/arcade';
export type { SalesApi } from '../shop/sales';
export type { VendingApi } from '../shop/vending';

const nothing = () => {};
const no = () => false;
const none = () => null;
const noText = () => '';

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

/** The shell hands a tag back as it got it. */
export interface TagsApi extends ShopTags {
  hint(tag: unknown): string;
  key(tag: unknown, code: string): boolean;
  wheel(tag: unknown, d: number, big: boolean): true;
}

export interface MushroomsApi {
  update(now: number, dt: number): void;
  root: Object3D | null;
  refresh(): void;
  nearest(): NearHint | null;
}
export const noMushrooms = (): MushroomsApi => ({
  update: nothing,
  root: null,
  refresh: nothing,
  nearest: none,
});

export interface CactiApi {
  update(now: number, dt: number): void;
  ext: LaptopTab[];
  nearest(): NearHint | null;
}
export const noCacti = (): CactiApi => ({ update: nothing, ext: [], nearest: none });

/** Hints and keys that a component offers for the furniture it runs. */
interface FurnitureKeys {
  furnHint(m: Movable): string;
  furnKey(m: Movable, code: string): boolean;
}

export interface MushDryApi extends FurnitureKeys {
  tick(now: number, dt: number): void;
  addFresh(spot: unknown, result: unknown): void;
}
export const noMushDry = (): MushDryApi => ({
  tick: nothing,
  addFresh: nothing,
  furnHint: noText,
  furnKey: no,
});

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
