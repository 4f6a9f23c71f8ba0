/*
 * Walks employees past players, guests, each other and furniture, and measures whether they arrive
 * and how close they come to anybody. The helper `walking` stands in for the shop: it moves
 * everybody straight towards their goal, then lets `makeRoom` correct the step, as often as it
 * takes. Employees are placed in the world, hence `OFF` on their points, while `camL`, guests and
 * colliders stay in the district's frame.
 */
import { expect, test } from 'vitest';
import { OFF } from '../frame';
import { lively } from '../life.fixture';
import { emptySite, somebody } from '../people.fixture';
import { createCoworkers } from './coworkers';
import { ground } from './visitplaces';

const DT = 1 / 30;

/** Employees who walk straight to where they want, at a point of the district's frame each. */
function walking(...ways: [from: [number, number], to: [number, number]][]) {
  const { site } = emptySite();
  const { makeRoom } = createCoworkers(site);
  const all = ways.map(([[x, z], to]) => {
    const { o } = somebody(x + OFF.x, z + OFF.z);
    return { o, mv: 1.2, heldUp: 0, to: { x: to[0] + OFF.x, z: to[1] + OFF.z } };
  });
  const left = ({ o, to }: (typeof all)[number]) => Math.hypot(to.x - o.position.x, to.z - o.position.z);
  return {
    site,
    /** The seconds until all are there, and how close anybody came to `others` meanwhile. */
    go(others: () => { x: number; z: number }[], most = 20) {
      let near = 9;
      let t = 0;
      // Whoever gets stuck ends the loop at `most` seconds, which then fails the limit on the
      // time.
      for (; t < most && all.some((one) => left(one) > 0.1); t += DT) {
        for (const one of all) {
          const { position } = one.o;
          one.o.rotation.y = Math.atan2(one.to.x - position.x, one.to.z - position.z);
          // A step is 1.2 / 30 = 0.04 m; the cap at 1 keeps the last one from overshooting the
          // goal.
          const share = Math.min(1, (one.mv * DT) / left(one));
          position.x += (one.to.x - position.x) * share;
          position.z += (one.to.z - position.z) * share;
          // Only an unbroken hold-up counts. From 4 seconds on, `makeRoom` no longer keeps the
          // employee out of furniture.
          one.heldUp = makeRoom(one, all, DT) ? one.heldUp + DT : 0;
          for (const { x, z } of others())
            near = Math.min(near, Math.hypot(x + OFF.x - position.x, z + OFF.z - position.z));
        }
      }
      return [t, near];
    },
    all,
  };
}

test('employees go round a player who stands right in their way, and round guests', () => {
  const { site, go } = walking([
    [-2, 4],
    [2, 4],
  ]);
  site.camL.set(-0.8, 1.7, 4);
  site.peds.push(somebody(0.8, 4));
  const [t, near] = go(() => [site.camL, site.peds[0].o.position]);
  // Unhindered, the 4 m take 3.3 seconds; the rest is for going round.
  expect(t).toBeLessThan(8);
  expect(near).toBeGreaterThan(0.25);
});

test('two who meet head-on pass each other', () => {
  const { go, all } = walking(
    [
      [-2, 4],
      [2, 4],
    ],
    [
      [2, 4],
      [-2, 4],
    ],
  );
  const [a, b] = all.map(({ o }) => o.position);
  const [t] = go(() => []);
  expect(t).toBeLessThan(8);
  // They started 4 m apart too, so this says something only together with the time limit, which
  // shows that both arrived.
  expect(a.distanceTo(b)).toBeGreaterThan(3);
});

test('they squeeze past a player who stands in a doorway', () => {
  const { site, go } = walking([
    [1.4, -1],
    [1.4, -3],
  ]);
  // The doorway is 1.08 m wide, and the player leaves 0.64 m on one side and 0.44 m on the other.
  // The limit of 15 seconds has room for the 4 after which somebody squeezes past.
  site.colliders.push({ x0: -6, x1: 0.86, z0: -2.1, z1: -1.9 }, { x0: 1.94, x1: 6, z0: -2.1, z1: -1.9 });
  site.camL.set(1.5, 1.7, -2.1);
  const [t, near] = go(() => [site.camL]);
  expect(t).toBeLessThan(15);
  expect(near).toBeGreaterThan(0.25);
});

test.each([
  ['against the counter', 2],
  ['into the corner beside it', 1.92],
])('whoever is pushed %s gets out of it', (_, x) => {
  const { site } = emptySite();
  site.colliders.push({ x0: 1, x1: 2.4, z0: 0.66, z1: 1.34 }, { x0: 2.6, x1: 6, z0: -1.95, z1: 7.95 });
  const { makeRoom } = createCoworkers(site);
  const { o } = somebody(2.1 + OFF.x, 0.3 + OFF.z);
  for (let t = 0; t < 4; t += DT) {
    // The player comes from z -0.8 at 1 m/s, stops at 0.4 after 1.2 seconds and stays there. As
    // `heldUp` remains 0, the employee may not escape through the counter, which begins at z 0.66.
    site.camL.set(x, 1.7, Math.min(0.4, t - 0.8));
    makeRoom({ o, mv: 0, heldUp: 0 }, [], DT);
    expect(o.position.z - OFF.z).toBeLessThan(0.5);
  }
  expect(Math.hypot(o.position.x - OFF.x - x, o.position.z - OFF.z - 0.4)).toBeGreaterThan(0.5);
});

test.each([
  ['on the way of a guest', 1.5],
  ['where it turns', 2.3],
])('an employee who stands %s does not stop them', (_, z) => {
  // The employee stands exactly on the guest's line, or 1 or 5 cm beside it, each at a high and a
  // low frame rate.
  for (const [aside, dt] of [0, 0.01, 0.05].flatMap((x) => [1 / 60, 1 / 20].map((dt) => [x, dt]))) {
    const { site, people } = lively(1);
    const { makeRoom } = createCoworkers(site);
    const one = { o: somebody(aside - 2.1 + OFF.x, 2.3 + OFF.z).o, mv: 0, heldUp: 0 };
    const [p] = site.peds;
    p.o.position.set(-2.1, 0, 5);
    Object.assign(p, { phase: 'leave', path: [ground(-2.1, z), ground(0, 1.9)] });
    let near = 9;
    // One point left in the path means that the guest has got past the corner.
    for (let t = 0; t < 10 && p.path.length > 1; t += dt) {
      people.updatePeds(dt, t);
      makeRoom(one, [], dt);
      near = Math.min(near, one.o.position.distanceTo(p.o.position.clone().add(OFF)));
    }
    expect(p.path).toHaveLength(1);
    expect(near).toBeGreaterThan(0.25);
  }
});

test('whoever has made room for a player on their post knows that it is taken', () => {
  const { site } = emptySite();
  site.camL.set(-0.5, 1.7, -0.95);
  const { makeRoom } = createCoworkers(site);
  const one = { o: somebody(-0.4 + OFF.x, -0.9 + OFF.z).o, mv: 0, heldUp: 0 };
  // It has to stay true after the employee has stepped away, since the player is still within 0.8
  // m of them. Otherwise they would walk back and be pushed again.
  for (let t = 0; t < 4; t += DT) expect(makeRoom(one, [], DT)).toBe(true);
});
