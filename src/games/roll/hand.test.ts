/*
 * Drives the rolling game through the hand's own calls, without a canvas or a real clock. A test
 * begins a game with constant random numbers, sends it strokes and circles as a pointer would, and
 * reads the game object, which the hand changes in place. Waits between phases pile up until the
 * test lets them pass, so the state before and after can both be checked. Some tests jump to a
 * phase or write the clock, zone or level directly to hit an exact value. The last ones cover the
 * score and the stars.
 */
import { expect, test } from 'vitest';
import { jarOf } from '../roll.fixture';
import { createHand, newRollGame, type RollGame, scoreOf } from './hand';
import { jointStars } from './joint';

/** Waits are over at once, unless they are collected. */
function begin({ cone = false, filt = null as string | null, g = 0.7, random = () => 0.5 } = {}) {
  const game = newRollGame({ cone, j: jarOf(1), sku: cone ? 'cones' : 'papers', filt, g }, random);
  const due: (() => void)[] = [];
  const log: string[] = [];
  const hand = createHand(game, {
    random,
    // The seconds are ignored; the callback is only put aside for `wait`.
    later: (_, then) => due.push(then),
    onTask: (task) => log.push(task),
    onEnd: () => log.push('end'),
  });
  const wait = () => {
    // The list is emptied before the callbacks run, so a wait that one of them starts is left for
    // the next call.
    for (const then of due.splice(0)) then();
  };
  /** Pointer down at the first point, then over the others, and up. */
  const stroke = (...points: [number, number][]) => {
    // Lift and press happen once, at the first point, but drag is called there too. A stroke of a
    // single point is therefore a tap at that place.
    points.forEach(([x, y], i) => {
      if (!i) {
        hand.lift(x);
        hand.press();
      }
      hand.drag(x, y);
    });
    hand.release();
  };
  // Twenty steps make a turn. With `back` the pointer swings between two neighbouring points,
  // covering the same angle without getting round.
  const circle = (x: number, y: number, r: number, turns: number, back = false) =>
    stroke(
      ...Array.from({ length: 20 * turns + 1 }, (_, i): [number, number] => {
        const a = (back ? i % 2 : i) * (Math.PI / 10);
        return [x + r * Math.cos(a), y + r * Math.sin(a)];
      }),
    );
  return { game, hand, log, wait, stroke, circle };
}

test('grinding takes four turns, back and forth too, but not on the spot', () => {
  const { game, circle, log } = begin();
  // Ten turns at a radius of 29 count for nothing, while those at 60 below count in full.
  circle(500, 300, 29, 10);
  expect(game.acc).toBe(0);
  circle(500, 300, 60, 2);
  // Two turns and 1.95 make 3.95, just short of four; the 0.1 that follows completes them.
  circle(500, 300, 60, 1.95, true);
  expect(game.ph).toBe('grind');
  expect(game.acc).toBeCloseTo(3.95 * 2 * Math.PI, 5);
  circle(500, 300, 60, 0.1);
  expect(log).toEqual(['spread']);
  expect(game.msg).toBe('Zmielone!');
});

test('a pointer that still circles when the herb is ground spreads nothing until it was lifted', () => {
  const { game, circle, stroke } = begin();
  // Four of the nine turns finish the grinding. The other five pass over the paper in the same
  // stroke, and the full 0.7 g must still be in hand.
  circle(500, 300, 60, 9);
  expect([game.ph, game.herb]).toEqual(['spread', 0.7]);
  stroke([400, 300], [500, 300]);
  expect(game.herb).toBeLessThan(0.7);
});

test('herb falls where the pointer goes; what is left out of the band is not forgotten', () => {
  const { game, stroke, wait } = begin({ filt: 'filt6k' });
  game.ph = 'spread';
  // No point of this stroke is both within the band and clear of the filter, so nothing falls.
  stroke([160, 300], [195, 300], [400, 100], [400, 379]);
  expect(game.herb).toBe(0.7);
  // Out of the band and back in: the whole way from the last point counts.
  stroke([800, 100], [500, 300]);
  // Only the 300 units sideways count, not the 360 of the slanted way. The whole 0.7 g takes 1500
  // units, so 0.14 g falls, and into the segment where the stroke ends.
  expect(game.fill[7]).toBeCloseTo((300 * 0.7) / 1500, 9);
  stroke([200, 300], [201, 300]);
  // The first segment lies over the filter and stays empty; the herb begins with the second.
  expect([game.fill[0], game.fill[1] > 0]).toEqual([0, true]);
  stroke([210, 300], [840, 300], [210, 300], [840, 300]);
  expect(game.herb).toBe(0);
  expect(game.fill.reduce((sum, v) => sum + v, 0)).toBeCloseTo(0.7, 3);
  expect(game.msg).toBe('Rozsypane');
  // Cleared to show that another stroke during the wait does not finish the phase a second time.
  game.msg = '';
  stroke([210, 300], [840, 300]);
  expect([game.msg, game.ph]).toEqual(['', 'spread']);
  wait();
  expect(game.ph).toBe('roll');
});

test('three presses roll the paper, whatever is pressed after them', () => {
  const { game, hand, wait } = begin();
  hand.next('roll');
  // With the clock at 0 the needle stands in the middle, on the zone.
  hand.press();
  expect([game.tight, game.msg]).toEqual([[1], 'Idealnie!']);
  // Clock 0 puts the needle back at 0.5, so moving the zone sets the miss exactly: 0.08 beside it
  // is worth 0.76, and 0.2 beside it 0.325.
  game.t = 0;
  game.zone = 0.5 + 0.08;
  hand.press();
  expect(game.tight[1]).toBeCloseTo(1 - 0.3 * 0.8, 9);
  expect(game.msg).toBe('Dobrze');
  game.t = 0;
  game.zone = 0.7;
  hand.press();
  expect(game.tight[2]).toBeCloseTo(0.7 - 3 * 0.125, 9);
  expect(game.msg).toBe('Za luźno');
  // A fourth press falls into the wait before the next phase and must add nothing.
  hand.press();
  expect(game.tight).toHaveLength(3);
  wait();
  expect(game.ph).toBe('seal');
});

test('the glue may be licked in any order; the time counts only until it is wet', () => {
  const { game, hand, stroke, wait, log } = begin();
  hand.next('seal');
  // Only the reported points get wet, not the way between them: this stroke wets two places, and
  // the next one, with its points outside the strip, none.
  stroke([840, 300], [500, 300]);
  stroke([100, 300], [860, 300], [500, 250]);
  expect(game.seal.filter(Boolean)).toHaveLength(2);
  // A hundred steps of 0.05 make the 5 seconds expected below; the step taken after the sealing
  // must not be added.
  for (let i = 0; i < 100; i++) hand.step(0.05);
  for (let x = 160; x < 850; x += 25) stroke([x, 340]);
  expect(game.ph).toBe('sealed');
  hand.step(0.05);
  expect(game.sealT).toBeCloseTo(5, 9);
  wait();
  expect(log.at(-1)).toBe('end');
});

// Level, worth of the layer and message. The worth rises to 1 at 0.77 and drops again beyond it;
// the last row is the overflow.
test.each([
  [0.05, 0.1, 'Za luźno'],
  [0.34, 0.35, 'Za luźno'],
  [0.7, 0.895, 'Idealnie ubite'],
  [0.77, 1, 'Idealnie ubite'],
  [0.9, 0.6, 'Trochę za dużo'],
  [1.05, 0.2, 'Wysypało się!'],
])('a layer packed up to %s is worth %s', (level, score, text) => {
  const { game, hand } = begin({ cone: true });
  hand.next('pack');
  hand.press();
  // Frames may stall: they count for 0.05 s at most.
  for (let k = 0; k < 100; k++) hand.step(level === 1.05 ? 9 : 0);
  if (level !== 1.05) game.lv = level;
  hand.release();
  expect(game.layers[0]).toBeCloseTo(score, 9);
  expect([game.msg, game.lv]).toEqual([text, 0]);
  // Letting go without having pressed adds no layer.
  hand.release();
  expect(game.layers).toHaveLength(1);
});

test('a cone takes three layers and one and a half turns at its end', () => {
  const { game, hand, circle, wait, log } = begin({ cone: true });
  circle(500, 300, 80, 4.1);
  for (let n = 0; n < 4; n++) {
    hand.press();
    // `hold` tells whether the press was taken. In the fourth round the layers are complete, and
    // the list must stay at three.
    game.lv = game.hold ? 0.77 : 0;
    hand.release();
  }
  expect(game.layers).toEqual([1, 1, 1]);
  wait();
  // Turns add up over strokes: 1.4 are not enough, and 0.2 more finish the twist.
  circle(820, 300, 95, 1.4);
  expect(game.ph).toBe('twist');
  circle(820, 300, 95, 0.2);
  wait();
  expect(log).toEqual(['pack', 'twist', 'end']);
  expect(scoreOf(game).roll).toBe(1);
});

test('the score is made of evenness, tightness and the time for the glue', () => {
  // A finished paper joint with 14 equal segments of 0.05 g and three perfect presses; each case
  // overrides only what it is about.
  const paper = (more: Partial<RollGame>) => {
    const { game } = begin({ filt: more.filt ?? null });
    return scoreOf(Object.assign(game, { fill: Array(14).fill(0.05), tight: [1, 1, 1] }, more));
  };
  expect(paper({ sealT: 1 })).toEqual({ even: 1, tight: 1, seal: 1, roll: 1 });
  expect(paper({ sealT: 60 }).seal).toBe(0.6);
  // The segment under the filter is empty and does not count.
  expect(paper({ filt: 'filt6k', fill: [0, ...Array(13).fill(0.05)] }).even).toBe(1);
  expect(paper({ fill: [0.7, ...Array(13).fill(0)] }).even).toBe(0);
  // An empty paper counts as even instead of dividing by zero, and the tightness is the mean of
  // the three presses.
  expect(paper({ fill: Array(14).fill(0), tight: [0, 0.3, 0.6] })).toMatchObject({ even: 1, tight: 0.3 });
  const { game } = begin({ cone: true });
  game.layers = [0.1, 0.1, 0.1];
  // Three equally poor layers of 0.1 still give 0.55, halfway between 0.1 and 1.
  expect(scoreOf(game).roll).toBe(0.55);
});

test.each([
  [0, '★☆☆☆☆'],
  [0.124, '★☆☆☆☆'],
  [0.125, '★★☆☆☆'],
  [0.55, '★★★☆☆'],
  [0.874, '★★★★☆'],
  [0.875, '★★★★★'],
])('%s has %s', (q, stars) => expect(jointStars(q)).toBe(stars));
