// What makes the ground look lived on: grass, flowers and stones on the lawns, litter in the streets. All of it is laid
// out once, the same in every game.
import { Color, type IUniform, Vector3 } from 'three';
import { breath } from '../room/breath';
import { plantFlowers } from './details/flowers';
import { type GrassUniforms, growGrass } from './details/grass';
import { strewLitter } from './details/litter';
import { strewStones } from './details/stones';
import { rng } from './frame';
import type { Site } from './site';

export type DetailsApi = Awaited<ReturnType<typeof createDetails>>;

/** Metres at which the last grass has shrunk to nothing; its cells are hidden a little farther off. */
const FAR = { full: 36, lite: 22 };
const BEYOND = 4;
/** Seconds between two looks at which cells are near, and metres that the viewer may go in between. */
const LOOK = 0.2;
const STEP = 1;

/** Needs all trees in `TREES`. `lite` is for phones: less of everything. Resolves when all of it lies there. */
export async function createDetails({ world, TREES }: Pick<Site, 'world' | 'TREES'>, lite = false) {
  const r = rng(2611);
  const far = lite ? FAR.lite : FAR.full;
  const uTime: IUniform<number> = { value: 0 };
  const uGTint: IUniform<Color> = { value: new Color('#ffffff') };
  const uGSnow: IUniform<number> = { value: 0 };
  const uniforms: GrassUniforms = { uTime, uFar: { value: far }, uGTint, uGSnow };

  const cells = growGrass(r, TREES, uniforms, lite);
  await breath();
  const flowers = plantFlowers(r, TREES, lite);
  const stones = strewStones(r, TREES, lite);
  await breath();
  const litter = strewLitter(r, TREES, lite);
  world.add(...cells.map(({ m }) => m), ...flowers.meshes, stones, ...litter);

  let untilLook = 0;
  const looked = new Vector3();

  /** Every frame; `camL` is the camera in the district's frame. It may go on while the game, and with it `dt`, stands. */
  function update(dt: number, camL: Vector3) {
    uTime.value += dt;
    untilLook -= dt;
    if (untilLook > 0 && looked.distanceToSquared(camL) < STEP ** 2) return;
    untilLook = LOOK;
    looked.copy(camL);
    for (const { m, x, z } of cells) m.visible = Math.hypot(x - camL.x, z - camL.z) <= far + BEYOND;
  }

  return {
    update,
    grass: cells,
    /** For the seasons, which change these. */
    season: { uGTint, uGSnow, flowerMeshes: flowers.meshes },
    stats: () => ({
      grassCells: cells.length,
      tufts: cells.reduce((sum, { m }) => sum + m.count, 0),
      flowers: flowers.count,
    }),
  };
}
