// Cars that drive through the city. They brake for whoever stands in their way, for one another and for the tram, and
// honk when they have to wait. Metres and seconds, in the district's frame.
import { Group, type Object3D, type Vector3 } from 'three';
import { clamp, RNG } from '../core/rng';
import type { Sfx } from '../player/audio';
import { inR } from './frame';
import { groundL } from './ground';
import { createCrossings } from './traffic-crossings';
import { CAR_END, carComes, type Halt } from './traffic-halts';
import type { TunnelLane } from './traffic-routes';
import { at, pickRoute, ROUTES, type RoutePoint, type TrafficRoute, throughTunnels } from './traffic-routes';
import type { CarSlot, PedRecord, Rect } from './types';
import { ZEBRAS } from './zebras';

export interface TrafficContext {
  D: {
    world: Object3D;
    /** Where the district stands in the world. */
    OFF: Vector3;
    /** The parked cars: those that drive are copies of them. */
    carSlots: readonly Pick<CarSlot, 'model'>[];
    peds: readonly Pick<PedRecord, 'o' | 'over'>[];
    tunnelLane?: TunnelLane;
    /** Sections of the tram; the group that holds them is visible while it is there. */
    tramCars?: readonly Object3D[];
    /** How far a point lies from the tram's track. */
    tramDist?(x: number, z: number): number;
    /** Gets the cars: the tram and people on foot mind them. */
    traffic: CarRecord[];
  };
  sfx: Pick<Sfx, 'click'>;
  /** Where the player stands in the world. */
  playerPos(): { x: number; z: number };
}

export interface CarRecord {
  g: Group;
  /** Its way, and how far along it the car is. */
  R: TrafficRoute;
  s: number;
  v: number;
  vmax: number;
  /** Until it drives; hidden until then. */
  wait: number;
  /** Until it may honk again. */
  honk: number;
  /** Towards this point it turns. */
  look: RoutePoint;
}

export type TrafficApi = ReturnType<typeof createTraffic>;

const CARS = 5;
/** Between the starts of the first cars. */
const PACE = 4.5;
const VMAX = 8;
const PULL = 3;
const BRAKE = 9;
const LOOK = 2.5;
/** Cars that are closer than that to this one's middle are behind its bumper. */
const NEAR = 1.2;
const FAR = 11;
/** From the car's middle to what it stops for. */
const GAP = 2.6;
/** From the middle of the tram to its sides. */
const TRAM_SIDE = 1.15;
/** Half the width of the way that has to be free of people, before the car and under it, of cars, and of the tram. */
const PEOPLE = 1.3;
const UNDER = 1;
/** In a tight bend a car takes so much more room to either side. */
const SWING = 0.8;
const LANE = 1.6;
const TRAM = 2;
/** Slower than that, a car counts as the end of a queue. */
const QUEUE = 2;
/** Closer to the track than that, a car clears it instead of waiting there. */
const ON_TRACK = 2.3;
/** Cars that meet see each other within this zone: so far ahead, and so far to either side. */
const MEET = { from: 0.5, to: 7, side: 3 };
/** Points of a tram section that are minded, from its middle. */
const SECTION = [-6, -4, -2, 0, 2, 4, 6];

const here: RoutePoint = { x: 0, z: 0, h: 0 };
const behindIt: RoutePoint = { x: 0, z: 0, h: 0 };
/** What the last `measure` found: metres ahead, and to the side. */
const seen = { f: 0, l: 0 };

export function createTraffic({ D, sfx, playerPos }: TrafficContext) {
  const cars: CarRecord[] = [];
  let routes = ROUTES;
  const crossings = createCrossings(D, { walkedOn, drivenOn, full });

  /** Needs the models of the parked cars, which may come late or never. */
  function init() {
    const models = D.carSlots.flatMap(({ model }) => model ?? []);
    if (models.length < 2) return;
    if (D.tunnelLane) routes = throughTunnels(D.tunnelLane);
    for (let i = 0; i < CARS; i++) {
      const model = models[(2 * i + 1) % models.length].clone();
      model.position.set(0, 0, 0);
      model.rotation.set(0, 0, 0);
      const g = new Group();
      g.add(model);
      D.world.add(g);
      const car = { g, R: routes[0], s: 0, v: 0, vmax: 0, wait: 0, honk: 0, look: { x: 0, z: 0, h: 0 } };
      spawn(car, PACE * i);
      cars.push(car);
    }
    D.traffic = cars;
  }

  function spawn(car: CarRecord, delay: number) {
    car.R = pickRoute(routes);
    car.s = 0;
    car.v = car.vmax = VMAX * (0.75 + 0.35 * RNG());
    car.wait = delay;
    car.honk = 0;
    car.g.visible = false;
  }

  /** `dt` is 0 while the game stands still. */
  function update(dt: number) {
    if (!cars.length) init();
    crossings.watch(dt);
    for (const car of cars) drive(car, dt);
  }

  function drive(car: CarRecord, dt: number) {
    if (!car.g.visible) {
      car.wait -= dt;
      if (car.wait > 0 || !startsFree(car)) return;
      car.g.visible = true;
      place(car);
    }
    const block = obstacle(car);
    const free = Math.min(block, crossings.halt(car) + GAP);
    const target = clamp((free - GAP) * 1.4, 0, car.vmax);
    car.v += clamp(target - car.v, -BRAKE * dt, PULL * dt);
    if (car.v < 0.3 && block < 4) {
      car.honk -= dt;
      if (car.honk < 0) {
        sfx.click(330);
        car.honk = 6 + 6 * RNG();
      }
    }
    car.s += car.v * dt;
    if (car.s >= car.R.L) spawn(car, 3 + 9 * RNG());
    else place(car);
  }

  /** Is there room at the start of its way? Cars within one another would not see each other. */
  function startsFree({ R }: CarRecord) {
    const { x, z } = at(R, 0, here);
    for (const { g } of cars) {
      if (g.visible && Math.hypot(g.position.x - x, g.position.z - z) < 2 * CAR_END + 1) return false;
    }
    return true;
  }

  /** How far ahead of the car the first thing is for which it brakes. */
  function obstacle(car: CarRecord): number {
    const { OFF, peds, tramCars, tramDist } = D;
    const { x, z } = at(car.R, car.s, here);
    const player = playerPos();
    lookAlong(car);
    let block = before(player.x - OFF.x, player.z - OFF.z);
    for (const { o } of peds) {
      const { position: p, visible } = o;
      const d = visible ? before(p.x, p.z) : block;
      // Nobody on the pavement is in the way, however close to the kerb.
      if (d < block && groundL(p.x, p.z) <= 0) block = d;
    }
    let later = false;
    for (const other of cars) {
      if (other === car) later = true;
      else if (other.g.visible) block = Math.min(block, behind(other.g, car.g.rotation.y, later));
    }
    if (tramCars && !(tramDist && tramDist(x, z) < ON_TRACK)) {
      for (const section of tramCars) {
        if (section.parent?.visible) block = Math.min(block, alongside(section));
      }
    }
    return block;
  }

  function walkedOn(part: Rect): boolean {
    const { x, z } = playerPos();
    if (ZEBRAS.includes(part) && inR(part, x - D.OFF.x, z - D.OFF.z)) return true;
    return D.peds.some(({ o, over }) => over === part && o.visible);
  }

  function drivenOn(part: Rect, R: TrafficRoute): boolean {
    return cars.some((car) => car.R !== R && carComes(car, part));
  }

  function full({ to }: Halt, R: TrafficRoute): boolean {
    at(R, to + CAR_END, behindIt);
    for (const { g, v } of cars) {
      if (!g.visible || v > QUEUE) continue;
      measure(behindIt.x, behindIt.z, behindIt.h, g.position.x, g.position.z);
      if (seen.l < LANE && Math.abs(seen.f) < 2 * CAR_END) return true;
    }
    return false;
  }

  function place({ g, R, s, look }: CarRecord) {
    const { x, z, h } = at(R, s, here);
    at(R, s + LOOK, look);
    g.position.set(x, 0, z);
    g.rotation.y = Math.atan2(look.x - x, look.z - z) || h;
  }

  return { update, cars };
}

/** The car's way, metre by metre, from its tail to as far as it looks. */
const TAIL = 2;
const way = Array.from({ length: TAIL + FAR + 1 }, (): RoutePoint => ({ x: 0, z: 0, h: 0 }));

function lookAlong({ R, s }: CarRecord) {
  for (let i = 0; i < way.length; i++) at(R, s + i - TAIL, way[i]);
}

/** How far ahead on this way somebody on foot stands, who may be under the car already; infinite beside it. */
function before(x: number, z: number): number {
  let nearest = 0;
  let least = Number.POSITIVE_INFINITY;
  for (let i = 0; i < way.length; i++) {
    const d = (x - way[i].x) ** 2 + (z - way[i].z) ** 2;
    if (d >= least) continue;
    least = d;
    nearest = i;
  }
  const p = way[nearest];
  measure(p.x, p.z, p.h, x, z);
  const d = nearest - TAIL + seen.f;
  const bend = way[Math.min(nearest + 3, way.length - 1)].h - way[Math.max(nearest - 3, 0)].h;
  const half = (d > CAR_END ? PEOPLE : UNDER) + SWING * Math.abs(Math.sin(bend));
  return d > -CAR_END && d < FAR && seen.l < half ? d : Number.POSITIVE_INFINITY;
}

/** From the place `here`, the distance to a point that lies in the way; infinite when it doesn't. */
function ahead(x: number, z: number, half: number): number {
  measure(here.x, here.z, here.h, x, z);
  return seen.f > NEAR && seen.f < FAR && seen.l < half ? seen.f : Number.POSITIVE_INFINITY;
}

/**
 * The same for another car: in the same lane, or where two ways meet. `later`: it comes later in the list. `turn` is
 * how this car stands, as the other one sees it too: else both might give way, and wait for ever.
 */
function behind({ position: { x, z }, rotation }: Object3D, turn: number, later: boolean): number {
  if (!meets(here.x, here.z, turn, x, z)) return ahead(x, z, LANE) - CAR_END;
  const { f, l } = seen;
  if (!meets(x, z, rotation.y, here.x, here.z)) return f - CAR_END;
  // They see each other: whoever is already in the other's way clears it, else the earlier one goes first.
  const inMyWay = l < LANE;
  const inItsWay = seen.l < LANE;
  const first = inMyWay === inItsWay ? later : inItsWay;
  return first ? Number.POSITIVE_INFINITY : f - CAR_END;
}

/** The same for a section of the tram. */
function alongside({ position: { x, z }, rotation }: Object3D): number {
  let block = Number.POSITIVE_INFINITY;
  for (const d of SECTION) {
    block = Math.min(block, ahead(x + d * Math.sin(rotation.y), z + d * Math.cos(rotation.y), TRAM));
  }
  return block - TRAM_SIDE;
}

function meets(x: number, z: number, h: number, ox: number, oz: number): boolean {
  measure(x, z, h, ox, oz);
  return seen.f > MEET.from && seen.f < MEET.to && seen.l < MEET.side;
}

/** Where the point (ox, oz) lies for whoever stands at (x, z) and looks along the heading h. */
function measure(x: number, z: number, h: number, ox: number, oz: number) {
  const sin = Math.sin(h);
  const cos = Math.cos(h);
  seen.f = (ox - x) * sin + (oz - z) * cos;
  seen.l = Math.abs((ox - x) * cos - (oz - z) * sin);
}
