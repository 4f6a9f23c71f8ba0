/*
 * Drives the actor by hand with a clock of the test's own choosing, and checks when events fire
 * and where the goal ends up. `play` picks an action, `advance` moves its clock and fires events,
 * and `bend` writes the blended pose into the goal it is given. Only `bend` ends an action, so the
 * tests call it after `advance` wherever they expect the actor to stop.
 */
import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { createActor } from './action';
import { ACTIONS, type HandAction } from './poses';

/**
 * New each time, because `bend` changes the goal it gets.
 */
const goal = () => ({ p: new Vector3(1, 2, 3), f: new Vector3(0, 0, -1), n: new Vector3(-1, 0, 0), g: 0.2 });

test('events fire once and in order, also when a long frame passes several', () => {
  const actions: Record<string, HandAction> = {
    zap: {
      d: 1,
      k: [
        [0, null],
        [1, null],
      ],
      ev: [
        [0.2, 'a'],
        [0.3, 'b'],
        [0.9, 'c'],
      ],
    },
  };
  const actor = createActor(actions);
  const heard: string[] = [];
  actor.play('zap', (name) => heard.push(name));
  // The clock reads 0.1, 0.4, 0.5 and 0.7: the second step passes both 0.2 and 0.3, and the later
  // ones must not repeat them.
  for (const dt of [0.1, 0.3, 0.1, 0.2]) {
    actor.advance(dt);
    actor.bend(goal());
  }
  expect(heard).toEqual(['a', 'b']);
  actor.advance(0.4);
  actor.bend(goal());
  expect(heard).toEqual(['a', 'b', 'c']);
  expect(actor.running).toBe(false);
});

test('events of a replaced action never fire, an unknown name replaces nothing', () => {
  const actor = createActor({ ...ACTIONS });
  const heard: string[] = [];
  actor.play('grab', (name) => heard.push(name));
  actor.advance(0.3);
  actor.play('nothing like it');
  actor.play('reach', (name) => heard.push(name));
  actor.advance(0.39);
  // Without `bend` the action would count as running however far its clock is.
  expect(actor.running).toBe(true);
  actor.advance(0.1);
  actor.bend(goal());
  expect(heard).toEqual([]);
  expect(actor.running).toBe(false);
});

test('an action may start the next one from its last event', () => {
  const actor = createActor({ ...ACTIONS });
  const heard: string[] = [];
  actor.play('throw', (name) => {
    heard.push(name);
    // Called from inside `advance`, which then leaves the old action's list and starts the new
    // clock at 0.
    actor.play('grab', (next) => heard.push(next));
  });
  for (let t = 0; t < 0.8; t += 0.05) actor.advance(0.05);
  expect(heard).toEqual(['release', 'bag']);
});

test('whatever a key frame leaves out is where the hand would be without the action', () => {
  const actor = createActor({
    hit: {
      d: 1,
      k: [
        [0, null],
        [0.5, [5, 2, 3], 1, [0, 1, 0], [0, 0, 1]],
        [1, null],
      ],
    },
    tilted: ACTIONS.pour,
  });
  const at = (clock: number) => {
    const hand = goal();
    actor.play('hit');
    actor.advance(clock);
    actor.bend(hand);
    return hand;
  };
  expect(at(0)).toEqual(goal());
  // Halfway in time is also halfway after easing: x goes from 1 to 5 and is at 3.
  expect(at(0.25).p.x).toBeCloseTo(3);
  // A plain blend of two directions at right angles would be only 0.71 long here.
  expect(at(0.25).f.length()).toBeCloseTo(1);
  expect(at(0.5)).toMatchObject({ p: { x: 5 }, f: { y: 1, z: 0 }, n: { x: 0, z: 1 }, g: 1 });
  // Past the last frame the blend stays at its end, which is empty and so gives the goal's own x.
  expect(at(1.2).p.x).toBeCloseTo(1);

  const pouring = goal();
  actor.play('tilted');
  actor.advance(0.01);
  actor.bend(pouring);
  // A tilt sets the palm outright from the first moment, with no easing.
  expect(pouring.n.y).toBeCloseTo(-0.8);
});
