// Components that are still to come: what the shell needs of each, and one that does nothing. When a component
// arrives, its own types take the place of those here and its stand-in goes.
import type { Group, Object3D } from 'three';
import type { OrderLine, SeasonInfo } from '../core/types';
import type { CarryTarget, Collider, Movable, NearHint } from '../player/types';

const nothing = () => {};
const no = () => false;
const none = () => null;
const noText = () => '';

/** A tab that a component adds to the laptop. */
export interface LaptopTab {
  k: string;
  label: string;
  html: () => string;
  act?: (data: DOMStringMap, element: HTMLElement) => boolean;
  input?: (data: DOMStringMap, element: HTMLElement) => boolean;
}

export interface LaptopApi {
  tick(): void;
  cupTick(): void;
  give(line: OrderLine): void;
  readonly html: string;
  act(data: DOMStringMap, element: HTMLElement): boolean;
  input(data: DOMStringMap, element: HTMLElement): boolean;
}
export const noLaptop = (): LaptopApi => ({
  tick: nothing,
  cupTick: nothing,
  give: nothing,
  html: '',
  act: no,
  input: no,
});

export interface TrashApi {
  restore(): void;
  tick(dt: number): void;
  onBin(m: Movable): void;
  penalty(): number;
  customerLeft(c: unknown): void;
  readonly bag: unknown;
  bagHint(): string;
  canGrab(m: Movable): boolean;
  grabHint(m: Movable): string;
  grab(m: Movable): boolean;
  throwBag(): void;
}
export const noTrash = (): TrashApi => ({
  restore: nothing,
  tick: nothing,
  onBin: nothing,
  penalty: () => 0,
  customerLeft: nothing,
  bag: null,
  bagHint: noText,
  canGrab: no,
  grabHint: noText,
  grab: no,
  throwBag: nothing,
});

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

export interface TagsApi {
  update(dt: number): void;
  aim(): unknown;
  hint(tag: unknown): string;
  key(tag: unknown, code: string): boolean;
  wheel(tag: unknown, dir: number, big: boolean): void;
  create(): void;
}
export const noTags = (): TagsApi => ({
  update: nothing,
  aim: none,
  hint: noText,
  key: no,
  wheel: nothing,
  create: nothing,
});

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

export interface VendingApi {
  update(dt: number): void;
  hint(m: Movable | null): string;
  heldKey(code: string): boolean;
  furnKey(m: Movable, code: string): boolean;
}
export const noVending = (): VendingApi => ({ update: nothing, hint: noText, heldKey: no, furnKey: no });

export interface ArcadeApi extends FurnitureKeys {
  tick(now: number, dt: number): void;
  finHtml(): string;
}
export const noArcade = (): ArcadeApi => ({ tick: nothing, finHtml: noText, furnHint: noText, furnKey: no });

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

export interface DistrictApi {
  world: Group;
  colliders(): Collider[];
  groundY(x: number, z: number): number;
  inSala(p: { x: number; z: number }): boolean;
  hiddenAt(p: { x: number; z: number }): boolean;
  onCarry(event: string, m: Movable): void;
  canTake(m: Movable): true | string;
  nearest(): NearHint | null;
  update(dt: number, t: number, opt: { dayF: number; inside: number }): void;
  applySky(on: boolean): void;
  sunFollow?(x: number, z: number, dx: number, dz: number): boolean;
  reload(): void;
  dismissCustomers(): void;
  ext: LaptopTab[];
  HURT: Record<string, unknown>;
}

export interface SeasonsApi {
  apply(info: SeasonInfo): void;
  update(dt: number, info: SeasonInfo, opts: { outdoors: boolean }): void;
}

export interface SalesApi {
  tick(dt: number): void;
  canPlace(held: Movable, target: CarryTarget): true | string;
  ext: LaptopTab[];
  jarHint(m: Movable): string;
  priceKey(m: Movable, code: string, shift: boolean): boolean;
  priceWheel(m: Movable, dir: number, shift: boolean): boolean;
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
