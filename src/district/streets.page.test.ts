import { Box3, Raycaster, Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { rng } from './frame';
import { groundL } from './ground';
import { createKit } from './kit';
import { METRO, TUNNELS, tunAt } from './layout';
import { createSite } from './site';
import { createStreets } from './streets';
import { createTunnels } from './streets/tunnels';
import { createTram } from './tram';
import { tramS } from './tram/line';
import { createTramMotion } from './tram/motion';

const PLAYER = 0.26;

test('a tunnel can be entered on foot, but nobody gets behind its bend', () => {
  const site = createSite({ scene: new Scene() } as never);
  createTunnels(site, createKit(site));
  const blocked = ({ x, z }: { x: number; z: number }) =>
    site.colliders.some(
      (c) => x > c.x0 - PLAYER && x < c.x1 + PLAYER && z > c.z0 - PLAYER && z < c.z1 + PLAYER,
    );
  for (const T of [TUNNELS.W, TUNNELS.NE]) {
    for (let o = -T.span / 2; o <= T.span / 2; o += 0.1) {
      const free = Array.from({ length: 200 }, (_, i) => !blocked(tunAt(T, i / 10, o)));
      expect(free.indexOf(false), `${o.toFixed(1)} m off the middle`).not.toBe(-1);
      if (Math.abs(o) < T.span / 2 - 0.7) expect(free.indexOf(false)).toBeGreaterThan(130);
    }
  }
});

test('the tram stands on the track as one piece, a nose at each end', () => {
  const site = createSite({ scene: new Scene() } as never);
  site.world.position.set(0, 0, 0);
  createTram(site);
  const { tram } = site.kiez;
  Object.assign(tram ?? {}, { st: 'stop', t: 9, s: tramS(0) });
  createTramMotion(site).updateKiez(0);
  const [first, second] = (tram?.cars ?? []).map((car) => new Box3().setFromObject(car));
  expect(first.min.x).toBeCloseTo(-12.87, 1);
  expect(second.max.x).toBeCloseTo(12.87, 1);
  expect(second.min.x - first.max.x).toBeLessThan(0.05);
  for (const box of [first, second]) expect((box.min.z + box.max.z) / 2).toBeCloseTo(14);
  // Seen from ahead, the windscreen leans back: there is no tram where it would stand upright.
  const ray = new Raycaster(new Vector3(20, 2.8, 14), new Vector3(-1, 0, 0));
  expect(ray.intersectObject(site.world)[0].point.x).toBeLessThan(12.4);
  ray.set(new Vector3(-20, 2.8, 14), new Vector3(1, 0, 0));
  expect(ray.intersectObject(site.world)[0].point.x).toBeGreaterThan(-12.4);
});

test('what is seen underfoot lies as high as the ground, in the streets and in the tunnels', () => {
  const site = createSite({ scene: new Scene() } as never);
  const kit = createKit(site);
  createStreets(site, kit);
  createTunnels(site, kit);
  site.world.position.set(0, 0, 0);
  site.world.updateMatrixWorld(true);

  const r = rng(3);
  const points: [number, number][] = [];
  for (let i = 0; i < 400; i++) points.push([-47 + 105 * r(), -46 + 107 * r()]);
  for (const T of [TUNNELS.W, TUNNELS.NE]) {
    for (let s = 0; s < 14; s += 0.3) {
      const p = tunAt(T, s, (r() - 0.5) * (T.span - 0.6));
      points.push([p.x, p.z]);
    }
  }
  const ray = new Raycaster();
  const down = new Vector3(0, -1, 0);
  let seen = 0;
  for (const [x, z] of points) {
    const y = groundL(x, z);
    // Not where the ground is somebody else's: canal, park and the footbridge's deck
    const others = (x > 39 && x < 48.5 && !(z > 8.1 && z < 19.9)) || (x > -38 && x < -26 && z > 20);
    const edge = [-0.75, 0.75].some((d) => groundL(x + d, z) !== y || groundL(x, z + d) !== y);
    if (others || edge) continue;
    ray.set(new Vector3(x, 3, z), down);
    const [hit] = ray.intersectObject(site.world);
    expect(hit?.point.y, `at ${x.toFixed(2)}, ${z.toFixed(2)}`).toBeGreaterThan(y - 0.011);
    expect(hit.point.y, `at ${x.toFixed(2)}, ${z.toFixed(2)}`).toBeLessThan(y + 0.041);
    seen++;
  }
  expect(seen).toBeGreaterThan(250);

  // The stairs lie open.
  ray.set(new Vector3((METRO[0] + METRO[1]) / 2, 3, 19.1), down);
  expect(ray.intersectObject(site.world)).toEqual([]);
});
