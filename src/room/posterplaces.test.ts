/*
 * Follows saved places through takeDown and a later push, and checks that besideDoors moves a
 * poster clear of a door frame. A poster's ordinal in the list decides its place, so the tests of
 * takeDown compare what hangs where before and after, worked out by one helper from the default
 * places and the saved ones.
 */
import { Mesh, PlaneGeometry } from 'three';
import { expect, test } from 'vitest';
import { DECOS } from '../core/items';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';
import { besideDoors, POSTER_PLACES, takeDown } from './posterplaces';

const POSTERS = Object.keys(DECOS).filter((id) => DECOS[id].slot === 'wall');
const [A, B, C, D] = POSTERS;

const game = (decos: string[], decoPos?: GameState['decoPos']) => ({ decos, decoPos }) as GameState;

/** Where each poster hangs; the room goes by the ordinals. */
function hangs({ decos, decoPos = [] }: GameState) {
  const posters = decos.filter((id) => DECOS[id].slot === 'wall').slice(0, POSTER_PLACES.length);
  return Object.fromEntries(posters.map((id, i) => [id, { ...POSTER_PLACES[i], ...decoPos[i] }]));
}

test('of a new game’s posters any one comes down and goes up again in its place', () => {
  const { decoPos } = newState(true);
  for (const id of [A, B, C]) {
    const g = game([A, 'lava', B, C], structuredClone(decoPos));
    const before = hangs(g);
    takeDown(g, id);
    const { [id]: place, ...others } = before;
    expect(hangs(g)).toEqual(others);
    g.decos.push(id);
    // With A taken down, the places are saved in the order 1, 2, 0. Pushed again, A is the third
    // poster and gets place 0 back.
    expect(hangs(g)).toEqual(before);
    expect(place).toBeDefined();
  }
});

test('two free places are taken one after the other', () => {
  const g = game([A, B, C, D]);
  const before = hangs(g);
  takeDown(g, A);
  takeDown(g, C);
  g.decos.push(A, C);
  // The places stand as 1, 2, 3, 0 after A and as 1, 3, 2, 0 after C, so A, pushed first, takes 2.
  expect(hangs(g)).toEqual({ ...before, [A]: before[C], [C]: before[A] });
});

test('a poster that found no place before gets a free one', () => {
  // A comes twice at the front, which makes this seventh id the eighth poster, one too many for
  // seven places.
  const last = POSTERS[POSTER_PLACES.length - 1];
  const g = game([A, ...POSTERS]);
  const before = hangs(g);
  expect(before[last]).toBeUndefined();
  takeDown(g, A);
  const { [A]: _, ...others } = before;
  expect(hangs(g)).toEqual({ ...others, [last]: POSTER_PLACES[0] });
});

test('both of two equal ones come down, and an ornament leaves all posters alone', () => {
  const g = game([A, B, A, 'lava', C]);
  const before = hangs(g);
  takeDown(g, A);
  takeDown(g, 'lava');
  expect(g.decos).toEqual([B, C]);
  expect(hangs(g)).toEqual({ [B]: before[B], [C]: before[C] });
  g.decos.push(D);
  expect(hangs(g)[D]).toEqual(POSTER_PLACES[0]);
});

// The hall door's middle is at 1.4 and a poster this wide has to keep 0.87 away: 2.1 becomes 2.27,
// 0.6 becomes 0.53, and 2.4 stays.
test.each([
  ['beside the door to the hall', [2.1, 1.5, 3.988], 2.27],
  ['on the other side of that wall', [0.6, 1.5, 4.25], 0.53],
  ['on the frame of the door to the yard', [1.9, 1.5, -3.97], 1.58],
  ['over a door', [1.4, 2.55, 3.988], 1.4],
  ['on the wall across from a door', [1.4, 1.5, -3.988], 1.4],
  ['with room to spare', [2.4, 1.5, 3.988], 2.4],
])('a poster hung %s is not behind a frame', (_, at, x) => {
  const poster = new Mesh(new PlaneGeometry(0.46, 0.56));
  poster.position.fromArray(at);
  besideDoors(poster);
  expect(poster.position.toArray()).toEqual([expect.closeTo(x), at[1], at[2]]);
});
