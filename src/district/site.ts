// What the pieces of the city share while it is built and while it lives. Each piece is a factory in a file of its
// own: it takes the site, adds its things to `world`, and fills the lists that others read. district.ts makes the
// pieces in order and drives them.
import { type Camera, Group, type Mesh, type Object3D, type PointLight, type Scene, Vector3 } from 'three';
import type { ShopState } from '../core/sections';
import type { PosterPos } from '../core/types';
import type { CarryApi } from '../player/carry';
import type { Collider, MovableOptions } from '../player/types';
import { OFF } from './frame';
import type { GamesHooks, HurtHooks, SalesHooks, StaffHooks } from './hooks';
import { createSight } from './sight';
import type { Block } from './sky/daylight';
import type { CarRecord } from './traffic';
import type {
  BlinkingLight,
  CarSlot,
  CharacterModel,
  Interaction,
  LitMaterial,
  PedRecord,
  RowDoor,
  SeatSpot,
  TramState,
  TreeSlot,
} from './types';

export interface DistrictContext {
  scene: Scene;
  camera: Camera;
  carry: CarryApi;
  /** The running game's shop. */
  state(): ShopState;
  /** Where the player has hung posters, in the game's world; places that nobody changed are empty. */
  posters(): readonly (PosterPos | null | undefined)[];
  toast(markup: string, ok?: boolean): void;
  isKar(): boolean;
  onOpen(open: boolean): void;
  /** A line on the loading card. */
  progress?(text: string): void;
  /** Refuses when the balance is short, else pays and books. */
  money: { spend(amount: number, category: string, note: string): boolean };
  /** Set once the district exists; until then they say no. */
  sales?: SalesHooks;
  games?: GamesHooks;
  staff?: StaffHooks;
}

export type Site = ReturnType<typeof createSite>;

export function createSite(ctx: DistrictContext) {
  const world = new Group();
  world.position.copy(OFF);
  // The walker finds its obstacles in `colliders`.
  world.userData.noCollide = true;
  ctx.scene.add(world);

  let colVer = 0;
  const camL = new Vector3(0, 1.7, -6);
  const ROOFS: Block[] = [];
  return {
    ctx,
    world,

    /** What blocks walking. Records may be rewritten in place: then call `moved`. */
    colliders: [] as Collider[],
    moved() {
      colVer++;
    },
    get colVer() {
      return colVer;
    },

    /** The camera in the district's frame, fresh each frame; in the grow room until the player first walks. */
    camL,
    /** What it sees of the city. */
    sight: createSight(ROOFS, ctx.camera, camL),
    /** 1 by full day, 0 by night; and how far the player is inside the grow room. Last values of the daylight. */
    tod: { dayF: 1, inside: 0 },

    // Filled by the streets
    /** The houses of all rows, as they keep off the light. */
    ROOFS,
    TREES: [] as TreeSlot[],
    carSlots: [] as CarSlot[],
    HOUSE_DOORS: [] as RowDoor[],
    /** Lit at night: materials of windows, bulbs of lamps in the streets and in park and yard. */
    cityWin: [] as LitMaterial[],
    streetBulbs: [] as Mesh[],
    parkBulbs: [] as Mesh[],
    blink: [] as BlinkingLight[],
    /** Jets of the fountain. */
    jets: [] as Object3D[],
    /** The tram, and the cars that drive: both brake for each other. */
    kiez: { tram: null as TramState | null, traffic: [] as CarRecord[] },
    PSEATS: [] as SeatSpot[],
    YSEATS: [] as SeatSpot[],

    // Filled by the hall
    /** Its main light; the time of day sets the intensity. */
    shopLight: null as PointLight | null,
    interact: [] as Interaction[],
    /** Pieces that the player may move, and the chairs and tables among them. */
    MOVABLE: [] as [Object3D, MovableOptions][],
    CHAIRS: [] as Object3D[],
    TABLES: [] as Group[],

    // Filled by the people
    /** Empty when no character could be loaded: then everybody is put together from a few plain parts. */
    MODELS: [] as CharacterModel[],
    peds: [] as PedRecord[],
    seatBusy: new Set<string>(),
    HURT: {} as HurtHooks,
  };
}
