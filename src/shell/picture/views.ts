// Decides each frame which plants are seen, in what detail, and which of the grown ones are drawn anew: the selected
// one and those that come into view at once, the others nearest first within a budget of time.
import { type Camera, Frustum, Matrix4, Sphere, Vector3 } from 'three';
import { LAYOUT } from '../../core/layout';
import type { Plant } from '../../core/plant';
import type { GameState } from '../../core/types';
import type { PlantView } from '../../room/plant/render';
import { TARGET_MARGIN } from '../../room/targets';
import type { WorldApi } from '../../room/types';

const BUDGET_MS = 8;
/** Seconds between rebuilds: at least `floor`, and `times` what a rebuild of this plant takes. */
const PACE = {
  selected: { floor: 0.25, times: 12 },
  near: { floor: 1, times: 40 },
  far: { floor: 3, times: 80 },
};
const NEAR = 3;
const UNSEEN_PACE = 10;
// Detail is taken up closer than it is given up, so that a plant at the border does not flicker.
const DETAIL = { auto: { enter: 1.7, leave: 2.2 }, low: { enter: 2.3, leave: 2.8 } };
const BARE_FLOOR = 0.05;

interface Schedule {
  lastBuild: number;
  /** Smoothed milliseconds of a rebuild. */
  buildMs: number | null;
  wasVis: boolean;
  /** Smaller goes first; below 0 whatever the budget says. */
  priority: number;
}

export interface ViewsContext {
  W: WorldApi;
  views: PlantView[];
  camera: Camera;
  G: () => GameState | null;
  selected: () => number | null;
  quality: () => { lod: 'auto' | 'low'; rebuild: number; shadow: boolean };
  /** Nothing of the grow room is drawn, wherever the camera looks. */
  hidden?: () => boolean;
  /** Milliseconds of real time. */
  clock?: () => number;
}

export function createPlantViews(ctx: ViewsContext) {
  const { W, views, camera, clock = () => performance.now() } = ctx;
  const schedules: Schedule[] = views.map(() => ({
    lastBuild: 0,
    buildMs: null,
    wasVis: false,
    priority: 0,
  }));
  const queue: number[] = [];
  const frustum = new Frustum();
  const matrix = new Matrix4();
  const sphere = new Sphere();
  const eye = new Vector3();
  const guess = new Vector3();
  const byPriority = (a: number, b: number) => schedules[a].priority - schedules[b].priority;

  function interval(s: Schedule, selected: boolean, distance: number, hidden: boolean) {
    if (hidden || (!selected && !s.wasVis)) return UNSEEN_PACE;
    const pace = selected ? PACE.selected : distance < NEAR ? PACE.near : PACE.far;
    return Math.max(pace.floor, (pace.times * (s.buildMs ?? 10)) / 1000);
  }

  /** What a click on the pot hits reaches from the floor to above the plant. */
  function fitTarget(i: number, plant: Plant | null) {
    const pot = W.potGroups[i];
    const height = (pot.soilY || BARE_FLOOR) + (plant?.top ?? 0) + TARGET_MARGIN;
    pot.hit.scale.y = height;
    pot.hit.position.y = height / 2;
  }

  /** Finds the sphere around a plant; before its first build it is a guess. */
  function enclose({ bound, g }: PlantView, plant: Plant) {
    if (bound) sphere.set(bound.c, bound.r);
    else sphere.set(guess.set(0, plant.top * 0.5, 0), Math.max(0.35, 0.8 * plant.top));
    sphere.center.add(g.position);
  }

  /** `now` in seconds. */
  function update(now: number) {
    const state = ctx.G();
    if (!state) return;
    const t0 = clock();
    const { lod, rebuild, shadow } = ctx.quality();
    const selected = ctx.selected();
    const hidden = ctx.hidden?.() ?? false;
    // The one lamp with shadows hangs over the selected plant's place.
    const shaded = selected === null ? null : LAYOUT.spots[selected].zone;
    camera.updateMatrixWorld();
    frustum.setFromProjectionMatrix(
      matrix.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
    );
    eye.setFromMatrixPosition(camera.matrixWorld);
    queue.length = 0;

    for (let i = 0; i < views.length; i++) {
      const v = views[i];
      const s = schedules[i];
      const plant = state.spots[i]?.plant ?? null;
      fitTarget(i, plant);
      if (!plant) {
        v.g.visible = false;
        s.wasVis = false;
        continue;
      }
      enclose(v, plant);
      const visible = frustum.intersectsSphere(sphere);
      const appeared = visible && !s.wasVis;
      v.g.visible = visible;
      s.wasVis = visible;
      const d = eye.distanceTo(sphere.center);
      const limits = DETAIL[lod];
      const near = d < (v.lod === 'hi' ? limits.leave : limits.enter);
      const detailed = lod === 'auto' ? near || i === selected : near && i === selected;
      v.setLod(detailed ? 'hi' : 'lo');
      v.setAge(plant.day);
      v.setDistance(d, camera.projectionMatrix.elements[5], LAYOUT.spots[i].zone === shaded);
      if (!plant.dirty) continue;
      if (!hidden && visible && (appeared || !v.bound)) s.priority = -0.5;
      else if (now - s.lastBuild > interval(s, i === selected, d, hidden) * rebuild)
        s.priority = i === selected ? -1 : d;
      else continue;
      queue.push(i);
    }

    queue.sort(byPriority);
    if (buildQueued(state, now, t0) && shadow) W.renderer.shadowMap.needsUpdate = true;
  }

  /** Until the frame's time, which began at `t0`, is used up; true when anything was drawn anew. */
  function buildQueued(state: GameState, now: number, t0: number): boolean {
    let built = false;
    for (const i of queue) {
      const s = schedules[i];
      if (s.priority >= 0 && clock() - t0 > BUDGET_MS) break;
      const plant = state.spots[i].plant;
      if (!plant) continue;
      const start = clock();
      views[i].build(plant);
      s.buildMs = 0.5 * (s.buildMs ?? 0) + 0.5 * (clock() - start);
      s.lastBuild = now;
      built = true;
    }
    return built;
  }

  return { update };
}

export type PlantViewsApi = ReturnType<typeof createPlantViews>;
