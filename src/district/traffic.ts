// Cars that drive through the city. They brake for whoever stands in their way, for one another and for the tram, and
// honk when they have to wait. Metres and seconds, in the district's frame.
import { Group, type Object3D, type Vector3 } from 'three';
import { clamp, RNG } from '../core/rng';
import type { Sfx } from '../player/audio';
import { createCrossings } from './traffic-crossings';
import type { TunnelLane } from './traffic-routes';
import { at, pickRoute, ROUTES, type RoutePoint, type TrafficRoute, throughTunnels } from './traffic-routes';
import type { CarSlot, PedRecord } from './types';

export interface TrafficContext {
  D: {
    world: Object3D;
    /** Where the district stands in the world. */
    OFF: Vector3;
    /** The parked cars: those that drive are copies of them. */
    carSlots: readonly Pick<CarSlot, 'model'>[];
    peds: readonly Pick<PedRecord, 'o'>[];
    tunnelLane?: TunnelLane;
    /** Sections of the tram; the group that holds them is visible while it is there. */
    tramCars?: readonly Object3D[];
    /** How far a point lies from the tram's track. */
    tramDist?(x: number, z: number): number;
    /** Gets the cars: the tram minds them. */
    traffic: { g: Object3D }[];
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
/** What is closer than that is under the car, or behind its bumper. */
const NEAR = 1.2;
const FAR = 11;
/** From the car's middle to what it stops for. */
const GAP = 2.6;
/** From the middle of a car to its ends, and from the middle of the tram to its sides. */
const CAR_END = 2.1;
const TRAM_SIDE = 1.15;
/** Half the width of the way that has to be free of people, of cars, and of the tram. */
const PEOPLE = 1.3;
const LANE = 1.6;
const TRAM = 2;
/** Closer to the track than that, a car clears it instead of waiting there. */
const ON_TRACK = 2.3;
/** Cars that meet see each other within this zone: so far ahead, and so far to either side. */
const MEET = { from: 0.5, to: 7, side: 3 };
/** Points of a tram section that are minded, from its middle. */
const SECTION = [-6, -4, -2, 0, 2, 4, 6];

const here: RoutePoint = { x: 0, z: 0, h: 0 };
/** What the last `measure` found: metres ahead, and to the side. */
const seen = { f: 0, l: 0 };

export function createTraffic({ D, sfx, playerPos }: TrafficContext) {
  const cars: CarRecord[] = [];
  let routes = ROUTES;
  const crossings = createCrossings(D);

  /** Needs the models of the parked cars, which may come late or never. */
  function init() {
    const models = D.carSlots.flatMap(({ model }) => model ?? []);
    if (models.length < 2) return;
    if (D.tunnelLane) routes = throughTunnels(D.tunnelLane);
    crossings.find(routes);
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
    let block = ahead(player.x - OFF.x, player.z - OFF.z, PEOPLE);
    for (const { o } of peds) {
      if (o.visible) block = Math.min(block, ahead(o.position.x, o.position.z, PEOPLE));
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

  function place({ g, R, s, look }: CarRecord) {
    const { x, z, h } = at(R, s, here);
    at(R, s + LOOK, look);
    g.position.set(x, 0, z);
    g.rotation.y = Math.atan2(look.x - x, look.z - z) || h;
  }

  return { update, cars };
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
