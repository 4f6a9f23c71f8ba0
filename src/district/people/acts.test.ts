import { Sprite, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import { emptySite, somebody } from '../people.fixture';
import { createActs } from './acts';

const bubble = vi.fn();
const parkWay = () => [new Vector3(-29, 0, 24.2), new Vector3(-29, 0, 27.4)];

test('a talk that one ends is over for the other a frame later, whoever else they talk to', () => {
  const { startStop, endStop } = createActs(emptySite().site, { bubble, parkWay });
  const [a, b, c] = [somebody(0, 0), somebody(1, 0), somebody(2, 0)];
  a.convo = { with: b };
  b.convo = { with: a };
  // One-sided on purpose: `c` talks to `a`, but `a` to `b`. When `a` ends, only `b` is cut short
  // and `c` keeps its 9 s.
  c.convo = { with: a };
  for (const p of [a, b, c]) startStop(p, 'Idle_Talking_Loop', 9, 'Siema! Co tam?');
  expect(bubble).toHaveBeenLastCalledWith(c, 'Siema! Co tam?', 4.5);
  a.bub = new Sprite();
  endStop(a);
  expect([a.convo, a.idle, a.bub.visible, b.stop, c.stop]).toEqual([undefined, 'Idle_Loop', false, 0.01, 9]);
  expect(a.chatCd).toBeGreaterThanOrEqual(15);
  // By now `a` has no talk, so nobody else's stop changes.
  endStop(c);
  expect(b.stop).toBe(0.01);
});

test('whoever leaves the park frees the bench and goes back through the gate', () => {
  const { site } = emptySite();
  const { parkLeave } = createActs(site, { bubble, parkWay });
  site.seatBusy.add('park2');
  const seatAt = { k: 'park2', x: -28.2, z: 27.8, ry: -Math.PI / 2 };
  const p = somebody(-28.2, 27.8, { phase: 'psit', seat: 'park2', seatAt, smoke: true });
  parkLeave(p);
  expect([p.phase, p.seat, p.smoke, site.seatBusy.size]).toEqual(['pleave', null, false, 0]);
  // The way in, reversed, then gate and pavement. Only z is compared, as x is partly random there.
  expect(p.path.map(({ z }) => z)).toEqual([27.4, 24.2, 20.8, 18.5]);
});
