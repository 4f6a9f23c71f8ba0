// Records of the city that several of its pieces share. Metres and radians in the district's frame; a heading of 0
// looks along +z. Seconds are simulated ones unless a field says otherwise.
import type {
  Bone,
  BufferGeometry,
  Color,
  Group,
  Material,
  Mesh,
  MeshBasicMaterial,
  Object3D,
  Quaternion,
  Sprite,
  Vector3,
} from 'three';
import type { Gaze } from './figures/gaze';
import type { Mien } from './figures/mien';
import type { Anim, ClipSet } from './figures/npcanim';
import type { ArcadeSpot, CustomerOrder, CustomerRecord } from './hooks';
import type { Character } from './people/cast';
import type { PedPhase } from './people/phases';

/** A rectangle on the ground: x0, x1, z0, z1. */
export type Rect = readonly [x0: number, x1: number, z0: number, z1: number];

// Streets

export interface TreeSlot {
  x: number;
  z: number;
  /** Which of the tree designs. */
  k: number;
  s: number;
  /** Height of the ground at the trunk. */
  y: number;
  /** Radius that the crown may take there. */
  mr: number;
}

export interface CarSlot {
  g: Group;
  x: number;
  z: number;
  kind: string;
  ry?: number;
  /** Once the models have come. */
  model?: Object3D;
}

/** A door of a house row: a point on the pavement and one behind the door. */
export interface RowDoor {
  x: number;
  z: number;
  in: [number, number];
  /** It stands on steps: nobody comes out of it. */
  stoop?: boolean;
}

export interface TramStop {
  x: number;
  /** 0 is the shop's pavement, 1 the far one. */
  side: 0 | 1;
  /** Its place in the list of stops. */
  k: number;
  /** What its shelter says. */
  sign: string;
}

export interface TramState {
  g: Group;
  cars: Group[];
  /** Metres along the line, of the joint between the sections. */
  s: number;
  v: number;
  st: 'away' | 'run' | 'stop';
  t: number;
  dir: 1 | -1;
  /** Stops already served on this run. */
  stopI: number;
  boarding: boolean;
  /** The stop where it stands, or -1. */
  at: number;
  x: number;
}

export interface BlinkingLight {
  mesh: Mesh<BufferGeometry, MeshBasicMaterial>;
  on: Color;
  off: Color;
  /** Share of the period. */
  phase: number;
}

// The walk graph

export interface NavLink {
  to: number;
  /** A crossing over a road. */
  zebra: boolean;
}
export interface NavNode {
  x: number;
  z: number;
  adj: NavLink[];
}
export type NavEdge = [a: number, b: number, zebra: boolean];

/** Where pedestrians come from and vanish. */
export interface PortalRecord {
  n: string;
  at: number;
  /** From the node out of sight; a tram stop has none. */
  path?: Vector3[];
  tram?: TramStop;
  door?: RowDoor;
}

export interface SeatSpot {
  k: string;
  x: number;
  z: number;
  ry: number;
  /** The chair itself, where it can be moved. */
  obj?: Object3D;
  /** One sits down from the front, as on a bench: there is no table before it. */
  open?: boolean;
  /** Metres by which one sits higher than on a chair. */
  up?: number;
}

// People

/** `over`: the way there leads over this part of a road (zebras.ts). */
export type PathPoint = Vector3 & { pause?: number; over?: Rect };

export type PersonalityName =
  'luzak' | 'biznes' | 'studentka' | 'turysta' | 'imprezowicz' | 'emeryt' | 'kurier' | 'biegacz';

export interface Personality {
  n: PersonalityName;
  /** Slowest and fastest walking speed. */
  sp: [number, number];
  walk: string;
  /** Chance of looking for somebody to talk to. */
  chat: number;
  solo: string[];
  lines: string[];
  phone?: string[];
  /** Walks with a parcel in both hands. */
  carry?: boolean;
}

export interface CharacterModel {
  root: Object3D;
  scale: number;
  minY: number;
  /** Its clothes, skin and hair may be recoloured. */
  q: boolean;
  f: string;
  /** Null when its skeleton takes no clips, missing until the first figure is made. */
  clips?: ClipSet | null;
}

export interface RigJoint {
  b: Bone;
  q0: Quaternion;
  P: Quaternion;
  Pi: Quaternion;
}
export interface PedRig {
  ax: { x: Vector3; y: Vector3; z: Vector3 };
  [bone: string]: RigJoint | PedRig['ax'] | undefined;
}

/** A talk between two: each has one, pointing at the other. */
export interface ConvoState {
  with: PedRecord;
  /** Seconds until this one's next line. */
  t?: number;
  /** The one who began it. */
  a?: boolean;
  /** Lines spoken so far, by either. */
  n?: number;
}

/** One person in the street. The record lives as long as the page; visits come and go on it. */
export interface PedRecord {
  /** Stands at the feet; turned by the heading; invisible while away. */
  o: Group;
  /** Only child of `o`: bobs and leans. */
  body: Group;
  // Skinned figures
  rig?: PedRig;
  hands?: [Object3D | undefined, Object3D | undefined];
  anim?: Anim;
  pers?: Personality;
  /** Missing for characters whom nobody knows. */
  who?: Character;
  /** The parcel; and how far it has been set down, 0 to 1. */
  box?: Mesh;
  boxDown?: number;
  /** Where it fell, until it is taken up again. */
  boxAt?: Vector3;
  /** In the right hand, and the clip that it belongs to. */
  held?: Mesh;
  heldFor?: string;
  // Faceted figures
  L?: { hip: Object3D; knee: Object3D };
  Rl?: { hip: Object3D; knee: Object3D };
  AL?: { sh: Object3D; el: Object3D };
  AR?: { sh: Object3D; el: Object3D };
  head?: Object3D;
  // Walking
  speed: number;
  gait: number;
  walkW: number;
  sitW: number;
  path: PathPoint[];
  wait: number;
  phase: PedPhase;
  node?: number;
  prev?: number;
  /** The part of a road that they are walking over. Whoever drives waits. */
  over?: Rect;
  /** Speed of this frame. */
  mv: number;
  /** Somebody stood in the way in the last frame. */
  crowded?: boolean;
  /** Seconds for which the player has been in the way, less those since then. */
  heldUp?: number;
  face?: number;
  look?: number;
  lookA?: number;
  /** The clip's pose of a head that is turned further. */
  neck?: Quaternion;
  turned?: boolean;
  gaze?: Gaze;
  mien?: Mien;
  /** Seconds for which they still say what is in their bubble. */
  saysT?: number;
  /** Real seconds: earliest time of the next apology. */
  sorryT?: number;
  // A customer's visit
  rolled?: boolean;
  toShop?: boolean;
  /** Comes from the shop, from its closed door or from a fight: the next way that they choose leads elsewhere. */
  hadEnough?: boolean;
  cust?: CustomerRecord;
  order?: CustomerOrder;
  read?: boolean;
  /** Milliseconds of the page's clock. */
  qT?: number;
  patience?: number;
  served?: boolean;
  noBuy?: boolean;
  waitWaiter?: boolean;
  seat?: string | null;
  seatAt?: SeatSpot;
  game?: ArcadeSpot;
  // Leaving the street
  portal?: PortalRecord;
  boarded?: boolean;
  tw?: number;
  // The park
  smoke?: boolean;
  smT?: number;
  // Speech
  bub?: Sprite;
  bubT?: number;
  // Stops and talks
  stop: number;
  idle: string;
  chatCd?: number;
  convo?: ConvoState;
  convoGo?: number;
  meet?: Vector3;
  // Far figures are animated less often
  acc?: number;
  skip?: number;
  oneShot?: number;
  /** Written and read by the weapons and the street dealing. */
  hurt?: unknown;
  tk?: unknown;
  met?: unknown;
  fan?: unknown;
  fanT?: number;
}

/** What a place offers to whoever looks at it from close by. */
export interface Interaction {
  pos: Vector3;
  r: number;
  /** Markup, asked for on each look. */
  text: string | (() => string);
  act?: () => void;
  /** Shown as a message on E. */
  msg?: string;
}

export type LitMaterial = Material & { emissiveIntensity: number };
