/*
 * Two simulations step cars, people and the tram together, and check after each step that nobody
 * stands inside a vehicle that could hurt them. The groups and lists are shared: the same people
 * go to the street fixture, and the cars it drives are handed on to the site, where people and
 * tram look for them. The first test moves a player through awkward places, the second sends one
 * hurried person over the track before a tram.
 */
import { Group } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { mulberry } from '../../core/rng';
import { OFF } from '../frame';
import { tunnelLane } from '../layout';
import { lively } from '../life.fixture';
import { ground } from '../people/visitplaces';
import { HALF, isIn, street } from '../traffic.fixture';
import { tramDist, tramS } from '../tram/line';
import { createTramMotion, newTram } from '../tram/motion';
import type { PedRecord } from '../types';
import { LANES, zebraAt } from './zebras';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Where a player who stands still is most in the way: on tracks, stripes, lanes, at kerbs, corners and doors. */
const IN_THE_WAY = [
  [36, 16.1],
  [-12, 14],
  [22, 9.5],
  [-21, 0],
  [50.9, 30],
  [13, 10.4],
  [17.5, 9.5],
  [-32, 18.5],
  [15.1, 12],
  [0, 9.5],
] as const;
/**
 * Seconds the player stays in a place, then keeps away from it. One round takes 180 s, so t = 400
 * falls into the third place, 40 s after its start.
 */
const [THERE, AWAY] = [100, 80];
const DT = 0.1;

test('whoever stands in the way, nobody is run over, and all go on afterwards', () => {
  vi.spyOn(Math, 'random').mockImplementation(mulberry(1));
  const { site, people } = lively(26);
  const { peds, camL, kiez } = site;
  const g = new Group();
  const sections = [new Group(), new Group()];
  g.add(...sections);
  const tram = newTram(g, sections);
  kiez.tram = tram;
  const { updateKiez } = createTramMotion(site);
  const { D, cars, player, update } = street(undefined, { peds, tunnelLane, tramDist, tramCars: sections });

  const faults: string[] = [];
  const waits = new Map<PedRecord, number>();
  let rides = 0;
  for (let t = 0; t < IN_THE_WAY.length * (THERE + AWAY); t += DT) {
    const [x, z] = IN_THE_WAY[Math.floor(t / (THERE + AWAY))];
    const there = t % (THERE + AWAY) < THERE;
    // Nobody can brake for somebody who falls from the sky.
    const falls =
      there && camL.z < 0 && cars.some(({ g }) => Math.hypot(g.position.x - x, g.position.z - z) < 12);
    // All the places have a z of 0 or more, so a negative camL.z means that the player has not
    // been set down yet. The attempt is repeated each step until no car is within 12 m.
    if (!falls) camL.set(there ? x : 0, 1.7, there ? z : -5);
    player.copy(camL).add(OFF);
    update(DT);
    kiez.traffic = D.traffic;
    people.updatePeds(DT, t);
    updateKiez(DT);

    const driving = cars.filter((car) => car.g.visible);
    for (const car of driving)
      if (car.v > 0.2 && isIn(car.g, camL.x, camL.z, HALF.car)) faults.push(`the player at ${x}, ${z}`);
    for (const p of peds) {
      if (!p.o.visible) continue;
      const { position } = p.o;
      // The lanes are compared by identity. Whoever is on one may be inside a section, since they
      // are boarding, but a car that touches them still counts.
      const getsOn = LANES.some((lane) => lane === p.over);
      const hit =
        driving.some((car) => isIn(car.g, position.x, position.z, HALF.car)) ||
        (g.visible && !getsOn && sections.some((s) => isIn(s, position.x, position.z, HALF.tram)));
      if (hit) faults.push(`${p.phase} at ${position.x.toFixed(1)}, ${position.z.toFixed(1)}`);
      // Counts only while the player is away, and starts again from 0 otherwise. The limit of 60 s
      // therefore has to stay below the 80 s of AWAY, or it could not be reached.
      const wait = !there && p.path[0]?.over && !p.over ? (waits.get(p) ?? 0) + DT : 0;
      waits.set(p, wait);
      if (wait > 60)
        throw new Error(`${p.phase} waits at ${position.x.toFixed(1)}, ${position.z.toFixed(1)}`);
    }
    rides += Number(peds.some((p) => p.boarded));
  }
  expect(faults).toEqual([]);
  expect(rides).toBeGreaterThan(0);
});

test('whoever runs for their life waits for a tram that comes, and not for one that is over', () => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  const sections = [new Group(), new Group()];
  const tram = newTram(new Group().add(...sections), sections);
  site.kiez.tram = Object.assign(tram, { st: 'run', dir: 1, s: tramS(-32), v: 11, stopI: 2 });
  const { updateKiez } = createTramMotion(site);
  const across = ground(-12, 17.6);
  across.over = zebraAt(-12, 14);
  Object.assign(p, { phase: 'walk', anim: undefined, hurt: {}, speed: 3.2, path: [across] });
  // Without a wait the 7.2 m to the other side take 2.25 s at 3.2 m/s, while the tram's middle
  // starts just 20 m west of the crossing.
  p.o.position.set(-12, 0, 10.4);
  for (let t = 0; t < 15 && p.path[0] === across; t += 1 / 30) {
    people.updatePeds(1 / 30, t);
    updateKiez(1 / 30);
    const { x, z } = p.o.position;
    expect(sections.some((section) => isIn(section, x, z, HALF.tram))).toBe(false);
  }
  expect(p.path[0]).not.toBe(across);
});
