// What the grow room hands to everybody else. Metres, y up, the room centred on the origin.
import type {
  Box3,
  BufferGeometry,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  PerspectiveCamera,
  PointLight,
  Points,
  Scene,
  SpotLight,
  Texture,
  Vector3,
  WebGLRenderer,
} from 'three';
import type { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import type { SpotLayout, ZoneLayout } from '../core/layout';
import type { DryingBatch, Inventory, PosterPos, ZoneRecord } from '../core/types';

/** What a click target stands for. `spot` is a pot place, the others are furniture. */
export type TargetKind = 'spot' | 'storage' | 'drying' | 'shop' | 'trim' | 'parcel';

/** A mesh with an invisible material: never drawn, but hit by rays. */
export interface ClickTarget extends Mesh {
  userData: {
    kind: TargetKind;
    /** The pot place, for kind `spot`. */
    id?: number;
    /** The movable fixture that the target belongs to. */
    fix?: string;
  };
}

/** An invisible plate on whose top things may be set down. */
export interface PlacementSurface {
  mesh: Mesh;
  name: string;
  floor?: boolean;
}

/** What the room itself shows where things can be set down: they find a place beside it. */
export interface Clutter {
  on: Object3D;
  /** In the frame of what it stands on; the list may change. */
  rooms: readonly Box3[];
}

export interface TentPanel {
  g: Group;
  /** Points out of the tent. */
  n: Vector3;
  /** Centre in the room. */
  c: Vector3;
}

/** One of the three tent places; `shell` shows once the tent is set up, `mark` until then. */
export interface TentRecord {
  g: Group;
  panels: TentPanel[];
  /** Of the panels' inner faces. Its glow is the light of the tent's lamp. */
  film: MeshStandardMaterial;
  shell: Group;
  mark: Group;
}

export interface LampSlot {
  zone: number;
  /** Index in the zone's list of lamps. */
  k: number;
  /** Hangs at the lamp's height. Its light and the light's target are never hidden: see `body`. */
  g: Group;
  /** Everything of the lamp that is drawn; hidden while the slot is empty. */
  body: Group;
  /** A box around the lamp that only rays meet. */
  housing: Mesh;
  panel: Mesh;
  panelM: MeshBasicMaterial;
  cord: Mesh;
  spot: SpotLight;
  /** Key of `LAMPS`, or null for an empty slot. */
  type: string | null;
  y: number;
  detail?: Object3D | null;
  detailType?: string | null;
}

/** One of the twelve pot places. */
export interface PotGroup {
  g: Group;
  marker: Mesh<BufferGeometry>;
  /** The ring around the selected pot. */
  sel: Mesh<BufferGeometry>;
  hit: ClickTarget;
  pot: Group | null;
  type: string | null;
  /** Height of the soil above the floor; 0 without a pot. */
  soilY: number;
}

/** The equipment that the player may carry. */
export interface RoomFixtures {
  laptop: Group;
  chair: Group;
  rug: Group;
  fan: Group;
  can: Group;
  ext: Group;
}

export type SoilLook = 'none' | 'dry' | 'wet';

/** Made once by `createWorld`; new and loaded games reuse it. */
export interface WorldApi {
  /** To the hall, in the front wall. `userData.hinge` turns the leaf. */
  door: Group;
  /** To the yard, in the back wall. */
  door2: Group;
  surfaces: PlacementSurface[];
  clutter: Clutter[];
  shelf: Group;
  SH: { w: number; d: number; levels: number[] };
  setParcels(n: number): void;
  renderer: WebGLRenderer;
  scene: Scene;
  camera: PerspectiveCamera;
  controls: OrbitControls;
  envTex: Texture;
  zones: ZoneLayout[];
  spots: SpotLayout[];
  hits: ClickTarget[];
  lampSlots: LampSlot[];
  /** The one light that casts shadows in the room; the shell moves it over the selected plant. */
  shadowSpot: SpotLight;
  hemi: HemisphereLight;
  roomLight: PointLight;
  potGroups: PotGroup[];
  /** Gives the height of the soil, 0 without a pot. */
  setPot(i: number, type: string | null): number;
  setSoil(i: number, state: SoilLook): void;
  setLampModel(slot: LampSlot, type: string | null): void;
  setLampHeight(slot: LampSlot, y: number): void;
  /** `things`, by their bounds in the world, stand on the shelf already: the stock goes around them. */
  updateShelves(inv: Inventory, things?: readonly Box3[]): void;
  updateDrying(batches: DryingBatch[]): void;
  updateDecos(list: string[], pos?: (PosterPos | null | undefined)[]): void;
  decoGroup: Group;
  /** Posters that hang outside the room. */
  decoOut: Group;
  /** Hides walls and tent panels that stand between the camera and the room; with `all` every wall shows. */
  updateWalls(all?: boolean): void;
  dust: Points;
  /** The ground around the room, for the overview. */
  surround: Object3D;
  tents: TentRecord[];
  /** True when a tent or a gadget was put up or taken down since the last call: posters have to be hung anew, too. */
  setGadgets(zones: ZoneRecord[]): boolean;
  animateProps(t: number, dt: number): void;
  desk: Group;
  dry: Group;
  fx: RoomFixtures;
}
