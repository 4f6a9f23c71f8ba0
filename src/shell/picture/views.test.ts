/*
 * Checks which plants are built, in what order and in what detail, with fake views and a clock
 * that moves only when something is built. A run marks the plants as grown unless told otherwise,
 * updates once and gives the indexes built in that frame. Build times and visibility carry over
 * from run to run, so the steps of a test depend on their order.
 */
import { Group, Mesh, PerspectiveCamera, Vector3 } from 'three';
import { expect, test } from 'vitest';
import type { GameState } from '../../core/types';
import type { PlantView } from '../../room/plant/render';
import type { WorldApi } from '../../room/types';
import { createPlantViews } from './views';

/** Plants in a row along x at the given places, seen from (0, 0.5, 0) towards −z; a build takes `cost` ms. */
function scene(places: [number, number][], cost = 1) {
  const built: number[] = [];
  let ms = 0;
  const views = places.map(([x, z], i) => {
    const g = new Group();
    g.position.set(x, 0, z);
    return {
      g,
      lod: 'hi',
      bound: null as { c: Vector3; r: number } | null,
      setLod(l: string) {
        this.lod = l;
      },
      setDistance() {},
      age: 0,
      setAge(day: number) {
        this.age = day;
      },
      build(p: { dirty: boolean }) {
        built.push(i);
        ms += cost;
        p.dirty = false;
        // Until this is set, the sphere for the visibility check is guessed from the plant's
        // height.
        this.bound = { c: new Vector3(0, 0.2, 0), r: 0.3 };
      },
    };
  });
  const plants = places.map(() => ({ top: 0.4, dirty: true, day: 0 }));
  const G = { spots: plants.map((plant) => ({ plant })) } as unknown as GameState;
  const W = {
    renderer: { shadowMap: {} },
    potGroups: places.map(() => ({ soilY: 0.24, hit: new Mesh() })),
  } as unknown as WorldApi;
  const camera = new PerspectiveCamera(60, 1, 0.1, 80);
  camera.position.set(0, 0.5, 0);
  const state = { sel: null as number | null, lod: 'auto' as 'auto' | 'low', rebuild: 1, hidden: false };
  const api = createPlantViews({
    W,
    views: views as unknown as PlantView[],
    camera,
    G: () => G,
    selected: () => state.sel,
    quality: () => ({ lod: state.lod, rebuild: state.rebuild, shadow: true }),
    hidden: () => state.hidden,
    clock: () => ms,
  });
  return {
    state,
    camera,
    W,
    plants,
    ages: () => views.map((v) => v.age),
    lods: () => views.map((v) => v.lod).join(' '),
    run(now: number, dirty = true) {
      // A build clears the mark, so without this a later run would find nothing to do.
      if (dirty) for (const p of plants) p.dirty = true;
      built.length = 0;
      api.update(now);
      return built.join(' ');
    },
  };
}

test('a seed ages though nothing of it is built', () => {
  const s = scene([[0, -2]]);
  s.run(0);
  s.plants[0].day = 3;
  expect([s.run(1, false), s.ages()]).toEqual(['', [3]]);
});

test('plants that come into view are built at once, whatever the budget', () => {
  const s = scene(
    [
      [0, -2],
      [0.5, -2],
      [-0.5, -3],
      [0, 5],
    ],
    20,
  );
  // The first build alone takes 20 ms of the 8 allowed, but plants that have just appeared have a
  // priority below 0, which skips the budget. Plant 3 is behind the camera.
  expect(s.run(0)).toBe('0 1 2');
  expect(s.W.renderer.shadowMap.needsUpdate).toBe(true);
  s.camera.rotation.y = Math.PI;
  expect(s.run(0.1)).toBe('3');
});

test('growing plants follow nearest first within 8 ms, the selected one always', () => {
  const s = scene(
    [
      [0, -6],
      [0, -2],
      [0.4, -2.4],
      [-0.4, -2.6],
    ],
    5,
  );
  s.run(0);
  expect(s.run(0.2)).toBe('');
  // All are due. The clock stands at 0 before plant 1, at 5 before plant 2 and at 10 before plant
  // 3, which is over 8 and ends the frame.
  expect(s.run(20)).toBe('1 2');
  s.state.sel = 0;
  expect(s.run(40)).toBe('0 1');
  // After 0.3 s the selected plant is due again, as its pace is 0.25 s, but plant 1 has to wait a
  // full second. Plant 2, last built at 20, takes the remaining time.
  expect(s.run(40.3)).toBe('0 2');
});

test('a plant out of sight is drawn every 10 s, 25 s on the light quality', () => {
  const s = scene([[0, 4]]);
  expect(s.run(9)).toBe('');
  expect(s.run(10.1)).toBe('0');
  s.state.rebuild = 2.5;
  // The wait is now 10 × 2.5 = 25 s, counted from the build at 10.1, so it ends just after 35.1.
  expect(s.run(30)).toBe('');
  expect(s.run(36)).toBe('0');
});

test('behind shut doors plants wait like those out of sight, and do not all come at once when one opens', () => {
  const s = scene(
    [
      [0, -2],
      [0.5, -2],
    ],
    20,
  );
  s.run(0);
  s.state.hidden = true;
  expect(s.run(9)).toBe('');
  expect(s.run(10.1)).toBe('0');
  s.state.hidden = false;
  // Visibility is tracked behind shut doors too, so neither plant counts as newly appeared. Both
  // are due, and the nearer one uses up the budget.
  expect(s.run(19)).toBe('0');
});

test('detail is given up farther away than it is taken up', () => {
  const s = scene([[0, -3]]);
  s.run(0);
  const at = (z: number) => {
    s.camera.position.z = z;
    s.run(0, false);
    return s.lods();
  };
  // Distances to the plant: 3, 2, 1.6, 2, 2.3.
  expect([0, -1, -1.4, -1, -0.7].map(at)).toEqual(['lo', 'lo', 'hi', 'hi', 'lo']);
  s.state.sel = 0;
  expect(at(0)).toBe('hi');
  s.state.lod = 'low';
  // On low even the selected plant has to be near: it gains detail below 2.3 and loses it from 2.8
  // on.
  expect([0, -0.8, -0.4, 0].map(at)).toEqual(['lo', 'hi', 'hi', 'lo']);
});
