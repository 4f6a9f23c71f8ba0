// The components of the running game. `game.ts` fills this in, in the order in which they are made; the shell's other
// modules read it when they run, never while they load.
import type { Group, Mesh } from 'three';
import type { CactiApi } from '../crops/cactus';
import type { MushDryApi } from '../crops/mushdry';
import type { MushroomsApi } from '../crops/mushroom';
import type { DistrictApi } from '../district/district';
import type { SeasonsApi } from '../district/seasons';
import type { TrafficApi } from '../district/traffic';
import type { ArcadeApi } from '../games/arcade';
import type { CombatApi } from '../games/combat';
import type { StreetApi } from '../games/street';
import type { FixturesApi } from '../player/fixtures';
import type { FpsApi } from '../player/fps';
import type { HandsApi } from '../player/hands';
import type { PhysApi } from '../player/phys';
import type { StuffApi } from '../player/stuff';
import type { TouchApi } from '../player/touch';
import type { WallDecoApi } from '../player/walldeco';
import type { PlantView } from '../room/plant/render';
import type { WorldApi } from '../room/types';
import type { LaptopApi } from '../shop/laptop';
import type { SalesApi } from '../shop/sales';
import type { StaffApi } from '../shop/staff';
import type { TagsApi } from '../shop/tags';
import type { TrashApi } from '../shop/trash';
import type { VendingApi } from '../shop/vending';
import type { FxApi } from './picture/fx';
import type { PlantViewsApi } from './picture/views';

export interface Parts {
  W: WorldApi;
  /** One for each pot place. */
  views: PlantView[];
  plantViews: PlantViewsApi;
  ceiling: Mesh;
  /** None where the platform cannot make it. */
  fx: FxApi | null;
  laptop: LaptopApi;
  fps: FpsApi;
  stuff: StuffApi;
  hands: HandsApi;
  trash: TrashApi;
  combat: CombatApi;
  phys: PhysApi;
  wdeco: WallDecoApi;
  tags: TagsApi;
  mush: MushroomsApi;
  cacti: CactiApi;
  fixtures: FixturesApi;
  vend: VendingApi;
  arcade: ArcadeApi;
  mushDry: MushDryApi;
  touch: TouchApi;
  /**
   * How far the city has come. While it is being built, the start screen or the shut doors of the grow room are before
   * it, and time stands. Where there is none, the grow room is all there is.
   */
  city: 'none' | 'expected' | 'building' | 'there';
  /** Builds the city and what lives in it. */
  makeCity: () => Promise<void>;
  /** Settles when the city is no longer being built. */
  cityBuilt?: Promise<void>;
  /** These come with the district; a game without it is the grow room alone. */
  D: DistrictApi | null;
  /** Holds the district's lights, so that hiding the district hides none. */
  distLights: Group | null;
  seasons: SeasonsApi | null;
  sales: SalesApi | null;
  staff: StaffApi | null;
  street: StreetApi | null;
  traffic: TrafficApi | null;
  /** Cars are made when the street is first seen. */
  makeTraffic?: () => TrafficApi;
}

export const parts = {
  fx: null,
  city: 'none',
  D: null,
  distLights: null,
  seasons: null,
  sales: null,
  staff: null,
  street: null,
  traffic: null,
} as unknown as Parts;
