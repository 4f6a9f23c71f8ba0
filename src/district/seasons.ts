// The city through the year: snow and slush, leaves that turn, fall and grow again, falling snow, paler skies. All of it
// follows a few shared numbers, so a change of season builds nothing anew.
import { type Camera, Color, type IUniform, type Material, Mesh, type Object3D, SkinnedMesh } from 'three';
import { clamp, sstep } from '../core/rng';
import { grassTint } from '../core/season';
import type { SeasonInfo } from '../core/types';
import { createFlakes } from './seasons/flakes';
import type { GroundHeight } from './seasons/ground';
import { createFallingLeaves } from './seasons/leaves';
import { createLitter } from './seasons/litter';
import { GRASS, patchSnow, snowSeason } from './seasons/snow';
import { openDaylight } from './sky/daylight';
import type { Daylight } from './sky/daylight-shader';
import { type Lamplight, patchLamplight } from './sky/lamplight';
import { patchLeaves } from './trees/seasons';
import type { TreeSlot } from './types';

/** What the street details let the seasons set. */
export interface GrassSeason {
  uGTint: IUniform<Color>;
  uGSnow: IUniform<number>;
  flowerMeshes: readonly Object3D[];
}

export interface SeasonsContext {
  /** What is missing goes without its season. */
  D: {
    world: Object3D;
    /** What of it is the shop's house. */
    house?: ReadonlySet<Object3D>;
    trees?: readonly TreeSlot[];
    groundL?: GroundHeight;
    details?: { season?: GrassSeason } | null;
    /** The sky by day, and the fog: changed in place. */
    skyCol?: Color;
    fog?: { near: number; far: number };
    /** The light of the street's lamps, let into materials together with the season. */
    lamps?: Lamplight;
    /** Where the sun and the sky reach. */
    daylight?: Daylight;
    /** Those in shorts stay at home then. */
    snowed?(snow: number): void;
  };
  camera: Camera;
  scene: Object3D;
  /** Fewer flakes and leaves, for phones. */
  lite?: boolean;
}

export type SeasonsApi = ReturnType<typeof createSeasons>;

/** Seconds between two looks for things that have come. */
const SCAN = 3;
/** Months between which flowers bloom. */
const BLOOM = [3.4, 9.6] as const;
const GREY_GRASS = new Color(0.95, 0.95, 0.95);
const GREY_SKY = new Color('#aeb8c2');

export function createSeasons({ D, camera, scene, lite = false }: SeasonsContext) {
  const { world, trees = [], groundL, skyCol, fog } = D;
  const snow = snowSeason();
  const day = D.daylight ?? openDaylight();
  const uniforms = { uSnow: snow.uSnow, uLeafCover: day.uLeafCover, uAutumn: day.uAutumn };
  const sky = skyCol?.clone();
  const near = fog?.near ?? 35;
  const far = fog?.far ?? 90;

  const litter = trees.length ? createLitter(trees, lite, groundL) : null;
  const drifting = createFallingLeaves(trees, lite, groundL);
  const flakes = createFlakes(lite, snow);
  if (litter) world.add(litter.mesh);
  world.add(drifting.mesh);
  scene.add(flakes.points);

  let info: SeasonInfo | null = null;
  let t = 0;
  let untilScan = 0;

  const seen = new WeakSet<Material>();
  function patch(o: Object3D, street: boolean) {
    if (!(o instanceof Mesh) || o.userData.noSnow) return;
    for (const m of [o.material].flat() as Material[]) {
      if (!m || seen.has(m)) continue;
      seen.add(m);
      const leaf = m.userData.seasonLeaf;
      if (leaf) patchLeaves(o, uniforms);
      // Grass is pressed down under the snow instead.
      const bare = leaf || o instanceof SkinnedMesh || m.customProgramCacheKey() === GRASS;
      if (!bare) patchSnow(m, snow, day, D.lamps, street);
      else if (D.lamps) patchLamplight(m, D.lamps, day, street && !(o instanceof SkinnedMesh));
    }
  }
  /**
   * Lets the season into the materials of things that are new in the city. What is all over it stands at its origin, and
   * never indoors, unless it is the shop's.
   */
  function scan() {
    for (const part of world.children) {
      const { x, z } = part.position;
      const street = x === 0 && z === 0 && !D.house?.has(part);
      part.traverse((o) => patch(o, street));
    }
  }
  scan();

  function apply(si: SeasonInfo) {
    info = si;
    uniforms.uSnow.value = si.snow;
    uniforms.uLeafCover.value = si.leaves;
    uniforms.uAutumn.value = si.autumn;
    D.snowed?.(si.snow);
    // It vanishes under the snow.
    litter?.show(si.litter * (1 - sstep(0.25, 0.6, si.snow)));
    const grass = D.details?.season;
    if (grass) {
      grassTint(si.m, grass.uGTint.value).lerp(GREY_GRASS, 0.3 * si.snow);
      grass.uGSnow.value = si.snow;
      const bloom = si.m > BLOOM[0] && si.m < BLOOM[1];
      for (const mesh of grass.flowerMeshes) mesh.visible = bloom;
    }
    if (skyCol && sky) skyCol.copy(sky).lerp(GREY_SKY, clamp(0.55 * si.snow + 0.35 * si.falling, 0, 0.8));
    if (fog) {
      fog.near = near * (1 - 0.35 * si.falling);
      fog.far = far * (1 - 0.3 * si.falling);
    }
  }

  /** Every frame while walking; `dt` in real seconds. */
  function update(dt: number, si: SeasonInfo | null = info, { outdoors = true } = {}) {
    t += dt;
    if (si) apply(si);
    untilScan -= dt;
    if (untilScan <= 0) {
      untilScan = SCAN;
      scan();
    }
    if (!info) return;
    flakes.update(dt, t, info.falling, outdoors, camera, D.lamps?.uLampGlow.value.r);
    drifting.update(dt, t, info, outdoors, camera);
  }

  return {
    update,
    apply,
    scan,
    uniforms,
    /** The season as it was last applied. */
    get info() {
      return info;
    },
  };
}
