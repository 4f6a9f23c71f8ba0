// Cars that drive through the city. They brake for whoever stands in their way, for one another and for the tram, and
// honk when they have to wait. Metres and seconds, in the district's frame.
import { Group, type Object3D, type Vector2, Vector3 } from 'three';
import { clamp, RNG } from '../core/rng';
import type { Sfx } from '../player/audio';
import { jointOf } from './figures/heads';
import { inR } from './frame';
import { groundL } from './ground';
import { CAR, deepIn, SECTION } from './traffic/bodies';
import { createCrossings, PULL } from './traffic/crossings';
import { carClears, carComes } from './traffic/halts';
import type { TunnelLane } from './traffic/routes';
import { at, pickRoute, ROUTES, type RoutePoint, type TrafficRoute, throughTunnels } from './traffic/routes';
import { ZEBRAS } from './traffic/zebras';
import type { CarSlot, PedRecord, Rect } from './types';

export interface TrafficContext {
  D: {
    world: Object3D;
    /** Where the district stands in the world. */
    OFF: Vector3;
    /** The parked cars: those that drive are copies of them. */
    carSlots: readonly Pick<CarSlot, 'model'>[];
    peds: readonly Pick<PedRecord, 'o' | 'over' | 'hurt' | 'rig'>[];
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
const BRAKE = 9;
const LOOK = 2.5;
/** Cars that are closer than that to this one's middle are behind its bumper. */
const NEAR = 1.2;
/** So far ahead they look: enough to see, before the longest crossing, whether there is room behind it. */
const FAR = 34;
/** From the car's middle to what it stops for. */
const GAP = 2.6;
/** Half the width of the way that has to be free of people on the road, of cars, and of the tram. */
const PEOPLE = 1.3;
const LANE = 1.6;
const TRAM = 2;
/** The same for a player on the pavement, and for whoever is beside the car already. */
const CLOSE = 1;
/** In a tight bend a car takes so much more room to either side. */
const SWING = 0.8;
/** Closer to the track than that, a car clears it instead of waiting there. */
const ON_TRACK = 2.3;
/** Cars that meet see each other within this zone: so far ahead, and so far to either side. */
const MEET = { from: 0.5, to: 7, side: 3 };
/** Points of a tram section that are minded, from its middle. */
const MINDED = [-6, -4, -2, 0, 2, 4, 6];

/** What of a body may lie on the road. */
const LIMBS = ['Head', 'LeftHand', 'RightHand', 'LeftFoot', 'RightFoot'] as const;

const here: RoutePoint = { x: 0, z: 0, h: 0 };
const limb = new Vector3();
/** What the last `measure` found: metres ahead, and to the side. */
const seen = { f: 0, l: 0 };

export function createTraffic({ D, sfx, playerPos }: TrafficContext) {
  const cars: CarRecord[] = [];
  let routes = ROUTES;
  const crossings = createCrossings(D, { walkedOn, drivenOn });
  const driving = {
    cars,
    get tramCars() {
      return D.tramCars;
    },
  };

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
    const people = onFoot(car);
    const block = Math.min(people, onWheels(car));
    const stands = car.s + Math.min(people, queue(car)) - GAP;
    const free = Math.min(block, crossings.halt(car, stands) + GAP);
    const target = clamp((free - GAP) * 1.4, 0, car.vmax);
    car.v += clamp(target - car.v, -BRAKE * dt, PULL * dt);
    if (car.v < 0.3 && block < 4) {
      car.honk -= dt;
      if (car.honk < 0) {
        // Nobody hears it behind shut doors.
        if (D.world.visible) sfx.click(330);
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
      if (g.visible && Math.hypot(g.position.x - x, g.position.z - z) < 2 * CAR.end + 1) return false;
    }
    return true;
  }

  /** How far ahead of the car the first person is for whom it brakes. */
  function onFoot(car: CarRecord): number {
    const { OFF, peds } = D;
    const player = playerPos();
    const [x, z] = [player.x - OFF.x, player.z - OFF.z];
    let block = before(car, x, z, groundL(x, z) > 0 ? CLOSE : PEOPLE);
    for (const p of peds) {
      if (!p.o.visible) continue;
      block = Math.min(block, onRoad(car, p.o.position));
      if (!p.hurt) continue;
      // Whoever lies there may do so across the kerb.
      for (const name of LIMBS) {
        const joint = jointOf(p.rig, name);
        if (joint) block = Math.min(block, onRoad(car, joint.b.getWorldPosition(limb).sub(OFF)));
      }
    }
    return block;
  }

  /** The same for other cars and the tram. */
  function onWheels(car: CarRecord): number {
    const { tramCars, tramDist } = D;
    const { x, z } = car.g.position;
    let block = Number.POSITIVE_INFINITY;
    let later = false;
    for (const other of cars) {
      if (other === car) later = true;
      else if (other.g.visible) block = Math.min(block, behind(car, other.g, later));
    }
    if (tramCars && !(tramDist && tramDist(x, z) < ON_TRACK)) {
      for (const section of tramCars) {
        if (section.parent?.visible) block = Math.min(block, alongside(car, section));
      }
    }
    return block;
  }

  /** How far ahead the next car would come to stand if it braked. */
  function queue(car: CarRecord): number {
    let end = Number.POSITIVE_INFINITY;
    for (const other of cars) {
      const { g, v } = other;
      if (other === car || !g.visible) continue;
      end = Math.min(end, ahead(car, g.position.x, g.position.z, LANE) - CAR.end + (v * v) / (2 * BRAKE));
    }
    return end;
  }

  function walkedOn(part: Rect): boolean {
    const { x, z } = playerPos();
    if (ZEBRAS.includes(part) && inR(part, x - D.OFF.x, z - D.OFF.z)) return true;
    return D.peds.some(({ o, over }) => over === part && o.visible);
  }

  function drivenOn(part: Rect, R: TrafficRoute, yields: boolean): boolean {
    const there = yields ? carComes : carClears;
    return cars.some((car) => car.R !== R && there(car, part));
  }

  function place({ g, R, s, look }: CarRecord) {
    const { x, z, h } = at(R, s, here);
    at(R, s + LOOK, look);
    g.position.set(x, 0, z);
    g.rotation.y = Math.atan2(look.x - x, look.z - z) || h;
  }

  return {
    update,
    cars,
    /** How deep a round body is in a car or the tram: `deepIn` in the world's frame. */
    deepAt: (x: number, z: number, r: number, aside?: Vector2): number =>
      deepIn(driving, x - D.OFF.x, z - D.OFF.z, r, aside),
  };
}

/** How far ahead on its way somebody on foot stands, who may be under the car already; infinite beside it. */
function before(car: CarRecord, x: number, z: number, half: number): number {
  const bend = along(car, x, z);
  const room = (seen.f > CAR.end ? half : CLOSE) + SWING * bend;
  return seen.f > -CAR.end && seen.l < room ? seen.f : Number.POSITIVE_INFINITY;
}

/** Nobody on the pavement is in the way, however close to the kerb; but for the player. */
const onRoad = (car: CarRecord, { x, z }: Vector3): number =>
  groundL(x, z) > 0 ? Number.POSITIVE_INFINITY : before(car, x, z, PEOPLE);

/** The same for a point of something that drives. */
function ahead(car: CarRecord, x: number, z: number, half: number): number {
  along(car, x, z);
  return seen.f > NEAR && seen.l < half ? seen.f : Number.POSITIVE_INFINITY;
}

/** Measures from the car's middle along its way, round the bends. Gives how tight the bend is there, 0 to 1. */
function along({ R: { way }, s }: CarRecord, x: number, z: number): number {
  const last = Math.min(Math.floor(s) + FAR, way.length - 1);
  let nearest = Math.max(0, Math.floor(s) - 2);
  let least = Number.POSITIVE_INFINITY;
  for (let i = nearest; i <= last; i++) {
    const d = (x - way[i].x) ** 2 + (z - way[i].z) ** 2;
    if (d >= least) continue;
    least = d;
    nearest = i;
  }
  const p = way[nearest];
  measure(p.x, p.z, p.h, x, z);
  seen.f += nearest - s;
  return Math.abs(Math.sin(way[Math.min(nearest + 3, last)].h - way[Math.max(nearest - 3, 0)].h));
}

/** The same for another car: in the same lane, or where two ways meet. `later`: it comes later in the list. */
function behind(car: CarRecord, other: Object3D, later: boolean): number {
  if (!meets(car.g, other)) return ahead(car, other.position.x, other.position.z, LANE) - CAR.end;
  const { f, l } = seen;
  if (!meets(other, car.g)) return f - CAR.end;
  // They see each other: whoever is already in the other's way clears it, else the earlier one goes first.
  const inMyWay = l < LANE;
  const inItsWay = seen.l < LANE;
  const first = inMyWay === inItsWay ? later : inItsWay;
  return first ? Number.POSITIVE_INFINITY : f - CAR.end;
}

/** The same for a section of the tram. */
function alongside(car: CarRecord, { position: { x, z }, rotation }: Object3D): number {
  let block = Number.POSITIVE_INFINITY;
  for (const d of MINDED) {
    block = Math.min(block, ahead(car, x + d * Math.sin(rotation.y), z + d * Math.cos(rotation.y), TRAM));
  }
  return block - SECTION.side;
}

/** Does this car see the other where their ways may meet? Both are asked the same, or both might wait for ever. */
function meets({ position: { x, z }, rotation }: Object3D, { position: other }: Object3D): boolean {
  measure(x, z, rotation.y, other.x, other.z);
  return seen.f > MEET.from && seen.f < MEET.to && seen.l < MEET.side;
}

/** Where the point (ox, oz) lies for whoever stands at (x, z) and looks along the heading h. */
function measure(x: number, z: number, h: number, ox: number, oz: number) {
  const sin = Math.sin(h);
  const cos = Math.cos(h);
  seen.f = (ox - x) * sin + (oz - z) * cos;
  seen.l = Math.abs((ox - x) * cos - (oz - z) * sin);
}
