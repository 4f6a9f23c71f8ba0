import { Color, Group, SpotLight } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { lampPPF } from '../../core/env';
import { LAYOUT } from '../../core/layout';
import { G, setG } from '../../core/state';
import { newState } from '../../core/state/newgame';
import { QUAL } from '../../room/levels';
import { type Parts, parts } from '../parts';
import { view } from '../view';
import { doors } from './doors';
import { updateLights } from './lights';
import { quality } from './quality';

const lamp = (zone: number) => {
  const g = new Group();
  g.position.set(LAYOUT.zones[zone].lampSlots[0].x, 1.5, -3);
  return {
    zone,
    k: 0,
    g,
    type: zone === 3 ? null : 'pro',
    panelM: { color: new Color() },
    spot: new SpotLight(),
  };
};
const light = () => ({ intensity: 1 });

let W: Parts['W'];
beforeEach(() => {
  setG(newState());
  G.day = 40.5;
  G.zones[2].photo = 12;
  const { spots, zones } = LAYOUT;
  const lampSlots = zones.slice(1).map(({ id }) => lamp(id));
  const tents = lampSlots.map(() => ({ film: { emissive: new Color() } }));
  W = { lampSlots, tents, spots, shadowSpot: new SpotLight(), hemi: light(), roomLight: light() } as never;
  parts.W = W;
  Object.assign(view, { walk: false, sel: null });
  Object.assign(doors, { a: 0, b: 0, inside: 1 });
  quality.Q = QUAL.high;
});

const ppf = lampPPF('pro', 100);
const intensities = () => W.lampSlots.map(({ spot }) => spot.intensity);

test('lamps shine by their output, warm for flowers, and at night not at all', () => {
  updateLights();
  expect(intensities()).toEqual([1 + ppf / 260, 1 + ppf / 260, 0]);
  expect(W.lampSlots.map(({ spot }) => spot.color.getHexString())).toEqual(['fff0dc', 'ffb978', 'fff0dc']);
  expect(W.lampSlots[0].panelM.color.r).toBe(6);
  // A tent's walls throw their lamp's light back.
  const glow = () => W.tents.map(({ film }) => film.emissive.r > 0);
  expect(glow()).toEqual([true, true, false]);
  expect([W.hemi.intensity, W.roomLight.intensity]).toEqual([0.35 + 0.2, 4]);
  G.day = 40.1;
  updateLights();
  expect(intensities()).toEqual([0, 0, 0]);
  expect(glow()).toEqual([false, false, false]);
});

test('the selected plant is lit from its lamp, in a tent by half of its light', () => {
  view.sel = LAYOUT.spots.findIndex(({ zone }) => zone === 2);
  updateLights();
  expect(W.shadowSpot.intensity).toBe(1 + ppf / 300);
  expect(W.shadowSpot.position).toMatchObject({ x: W.lampSlots[1].g.position.x, y: 1.47 });
  G.zones[2].gad.tent = true;
  // Every frame anew: the halves must not add up.
  for (let i = 0; i < 3; i++) updateLights();
  const half = (1 + ppf / 260) / 2;
  expect([intensities()[1], W.shadowSpot.intensity]).toEqual([half, half]);
  quality.Q = QUAL.low;
  updateLights();
  expect([intensities()[1], W.shadowSpot.intensity]).toEqual([2 * half, 0]);
});

test('outside only an open door lets the light of the room through', () => {
  view.walk = true;
  const seen: number[] = [];
  for (const state of [{ inside: 1 }, { inside: 0 }, { inside: 0, b: 1 }]) {
    Object.assign(doors, state);
    updateLights();
    seen.push(W.roomLight.intensity);
  }
  expect(seen).toEqual([4, 0, 1.2]);
});
