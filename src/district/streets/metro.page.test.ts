/*
 * Builds the streets and the metro entrance in one world, then casts rays from three eye points to
 * a fine grid over the stairs' rectangle; each must meet a surface within 7 metres.
 */
import { Raycaster, Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { createKit } from '../kit';
import { METRO } from '../layout';
import { createSite } from '../site';
import { createStreets } from '../streets';
import { createMetro } from './metro';

test('from wherever one looks down the stairs, no sky shows through the ground', () => {
  const site = createSite({ scene: new Scene() } as never);
  const kit = createKit(site);
  createStreets(site, kit);
  createMetro(site, kit);
  site.world.position.set(0, 0, 0);
  // Rays are tested against world matrices, which nothing has refreshed without a renderer.
  site.world.updateMatrixWorld(true);
  const [x0, x1, z0, z1] = METRO;
  const ray = new Raycaster();
  const eyes = [new Vector3(13.5, 1.8, 18.2), new Vector3(7, 1.8, 19), new Vector3(10, 1.8, 17.6)];
  for (const eye of eyes) {
    for (let x = x0 + 0.01; x < x1; x += 0.06) {
      for (let z = z0 + 0.05; z < z1; z += 0.2) {
        ray.set(eye, new Vector3(x, 0.1, z).sub(eye).normalize());
        const [hit] = ray.intersectObject(site.world);
        // A ray that meets nothing leaves the distance undefined, which fails too.
        expect(hit?.distance, `${eye.toArray()} to ${x.toFixed(2)}, ${z.toFixed(2)}`).toBeLessThan(7);
      }
    }
  }
});
