// People and the player in the streets, and what is in their way: houses, bicycles, the shop's cartons, the tram.
import { PerspectiveCamera, Scene, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import { OFF } from '../core/layout';
import type { PedRecord } from '../district/types';
import { createFPS } from '../player/fps';
import type { Collider } from '../player/types';
import { livingCity } from './city.fixture';
import { parts } from './parts';

const FRAME = 1 / 20;
/** Metres that somebody's middle may be in something: only whoever gets up from a bench is so close to it. */
const BRUSH = 0.25;
/** Half the player. */
const RAD = 0.26;

const at = new Vector3();

const deepIn = ({ x0, x1, z0, z1 }: Collider, x: number, z: number) =>
  Math.min(x - x0, x1 - x, z - z0, z1 - z);

/** Somebody who sits, or goes through the door behind which they vanish or come back. */
function isAway({ o, hurt, phase, path, portal }: PedRecord) {
  const throughDoor = (phase === 'exit' && path.length <= (portal?.path?.length ?? 0)) || phase === 'arrive';
  return !o.visible || hurt || throughDoor || phase === 'psit' || phase === 'chill';
}

test.each([6, 8])(
  'for an hour nobody walks through %i cartons before the shop, or through anything else',
  {
    timeout: 240_000,
  },
  async (many) => {
    const { D, live, solid, player } = await livingCity((g) => {
      for (let i = 0; i < many; i++) g.boxes.push({ id: g.seq++, cat: 'akc', p: null, lines: [] });
    });
    player.pos.set(OFF.x + 1.2, 0, OFF.z + 2.3);
    const faults = new Set<string>();
    let passed = 0;
    for (let t = 0; t < 3600; t += FRAME) {
      live(FRAME);
      const all = solid();
      for (const p of D.peds) {
        if (isAway(p)) continue;
        const { x, z } = p.body.getWorldPosition(at);
        // The hall has tests of its own.
        if (z < OFF.z + 8.2 && Math.abs(x - OFF.x) < 6.1) continue;
        if (Math.abs(x - OFF.x - 2.3) < 0.02) passed++;
        for (const c of all) {
          if (deepIn(c, x, z) < (c.mov ? 0 : BRUSH)) continue;
          faults.add(`${p.phase} at ${(x - OFF.x).toFixed(1)}, ${(z - OFF.z).toFixed(1)}`);
        }
      }
    }
    expect([...faults]).toEqual([]);
    expect(passed).toBeGreaterThan(20);
  },
);

/** The player's own body. */
function walker(statics: () => Collider[]) {
  vi.stubGlobal('HTMLElement', class {});
  const fps = createFPS({
    scene: new Scene(),
    camera: new PerspectiveCamera(),
    canvas: { addEventListener() {} } as unknown as HTMLCanvasElement,
    hits: [],
    bounds: { x0: -300, x1: 300, z0: -300, z1: 300 },
    skip: () => true,
    statics,
    driving: (...body) => parts.traffic?.deepAt(...body) ?? 0,
  });
  fps.enable(true);
  return fps;
}

test('whoever stands between a lamp post and the road is passed by cars', async () => {
  const { live, solid, player } = await livingCity();
  const fps = walker(solid);
  const { pos } = fps.player;
  const place = pos.set(OFF.x + 56.2, 0, OFF.z + 24.3).clone();
  let brushed = 0;
  for (let t = 0; t < 60; t += FRAME) {
    player.pos.copy(pos);
    live(FRAME);
    fps.update(FRAME, false);
    if (parts.traffic?.deepAt(pos.x, pos.z, RAD)) brushed++;
    expect(pos.distanceTo(place)).toBeLessThan(0.15);
  }
  expect(brushed).toBeGreaterThan(5);
});

test('the player gets up to the tram at its stop and no farther, and it leaves all the same', {
  timeout: 120_000,
}, async () => {
  const { D, live, solid, player } = await livingCity();
  const fps = walker(solid);
  fps.player.yaw = Math.PI;
  const { pos } = fps.player;
  pos.set(OFF.x + 12.4, 0, OFF.z + 10.4);
  const seen = { stands: 0, gone: false };
  for (let t = 0; t < 300 && !seen.gone; t += FRAME) {
    player.pos.copy(pos);
    live(FRAME);
    const [first, last] = D.tramCars ?? [];
    const middle = (first.position.x + last.position.x) / 2;
    if (first.parent?.visible && Math.abs(middle - 12) < 0.1) seen.stands += FRAME;
    seen.gone = seen.stands > 0 && Math.abs(middle - 12) > 10;
    fps.axis.f = Number(seen.stands > 0);
    fps.update(FRAME, false);
    if (seen.stands > 3 && !seen.gone) expect(pos.z - OFF.z).toBeCloseTo(14 - 1.15 - RAD, 0);
  }
  expect(seen).toEqual({ stands: expect.closeTo(12.5, 0), gone: true });
});

test('the player gets along both pavements of the main street', async () => {
  const { solid } = await livingCity();
  for (const from of [8, 17]) {
    const near = solid().filter((c) => c.z0 < OFF.z + from + 3.3 && c.z1 > OFF.z + from - 0.3);
    for (let x = -47; x < 39; x += 0.1) {
      const free = Array.from({ length: 60 }, (_, i) => from + i / 20).filter((z) =>
        near.every((c) => deepIn(c, x + OFF.x, z + OFF.z) <= -RAD),
      );
      expect(free.length, `${x.toFixed(1)}, ${from}`).toBeGreaterThan(1);
    }
  }
});
