/*
 * Builds simulated plants into a `PlantView` and checks what its meshes then hold: instance
 * counts, shapes, matrices and visibility. Most tests share one view and scene, so each builds its
 * own plant first, and those that change the level of detail set it back at the end. Only the
 * tests of draw calls and shaders render, and for that they need a WebGL context.
 */
import { PerspectiveCamera, PointLight, Scene, SpotLight, Vector3, WebGLRenderer } from 'three';
import { beforeAll, describe, expect, it } from 'vitest';
import { Plant } from '../../core/plant';
import { STRAINS } from '../../core/strains';
import { G } from './kit';
import { PlantView, VIEWS } from './render';

/**
 * `change` runs before the first step, so what it sets already holds while the plant grows. The
 * strain is cloned to keep the shared table as it is. Time passes in tenths of a day: 20 days are
 * 200 steps.
 */
function seedling(days: number, change?: (p: Plant) => void) {
  const p = new Plant(structuredClone(STRAINS[0]));
  p.rs = 7;
  change?.(p);
  for (let i = 0; i < days * 10; i++) p.step(0.1);
  return p;
}

/** Grown, and then made to flower for so many days: only what the mesh reads is set. */
function flowering(fDay: number, mass: number, change?: (p: Plant) => void) {
  // Here `change` comes last, after 20 days of growth, and can override the day and mass set above
  // it.
  const p = seedling(20);
  p.startFlower();
  p.fDay = fDay;
  for (const b of p.branches) for (const n of b.nodes) n.mass = mass;
  change?.(p);
  return p;
}

const sites = (p: Plant) => p.branches.flatMap((b) => b.nodes).filter((n) => n.site).length;
const stemVertices = (v: PlantView) => v.stem.geometry.getAttribute('position').count;

let view: PlantView;
const scene = new Scene();
beforeAll(() => {
  view = new PlantView(scene, new Vector3(0, 0.24, 0));
});

describe('PlantView', () => {
  it('draws nothing without a plant or after its harvest', () => {
    for (const gone of [null, seedling(20, (p) => (p.harvested = true))]) {
      // A living plant goes first, so that there is something to clear away.
      view.build(seedling(20));
      expect(view.picks.length).toBeGreaterThan(0);
      view.build(gone);
      expect([view.leaves.mesh.count, view.coty.mesh.count, stemVertices(view)]).toEqual([0, 0, 0]);
      expect(view.seedMesh.visible).toBe(false);
      expect(view.picks).toEqual([]);
      expect(view.bound).toBeUndefined();
    }
  });

  it('shows the seed until the third day, also beside an early sprout', () => {
    view.build(seedling(2, (p) => (p.germ = 1.5)));
    expect(view.seedMesh.visible).toBe(true);
    expect(view.coty.mesh.count).toBe(2);
    view.build(seedling(4, (p) => (p.germ = 9)));
    expect(view.seedMesh.visible).toBe(false);
    expect(view.bound?.c.toArray()).toEqual([0, 0.05, 0]);
    // Half the diagonal of a box of 0.24 by 0.1 by 0.24 is about 0.18, which with the margin of
    // 0.14 makes about 0.32.
    expect(view.bound?.r).toBeCloseTo(0.14 + Math.hypot(0.24, 0.1, 0.24) / 2);
  });

  it('draws a pair of cotyledons however many are left, and none when both fell', () => {
    const p = seedling(8);
    const { leaves } = p.branches[0].nodes[0];
    // Each pass takes one more leaf away after counting. With one left the pair is still drawn,
    // since both blades come from the first leaf that is not gone; with none left there is nothing
    // to draw.
    for (const blades of [2, 2, 0]) {
      view.build(p);
      expect(view.coty.mesh.count).toBe(blades);
      const left = leaves.find((l) => !l.gone);
      if (left) left.gone = true;
    }
  });

  it('gives leaves of a single leaflet no stalk', () => {
    const p = seedling(20, (q) => (q.mut.mono = true));
    view.build(p);
    const nodes = p.branches.flatMap((b) => b.nodes);
    // Cotyledons have `n` 0 and go to a mesh of their own, so `l.n` leaves them out.
    expect(view.leaves.mesh.count).toBe(nodes.flatMap((n) => n.leaves).filter((l) => l.n && !l.gone).length);
    // A branch has one ring more than it has nodes, with 8 vertices each on the main stem and 6 on
    // side branches: 5 nodes make 48 or 36. Any stalk would add to this sum.
    const rings = p.branches.map((b) => (b.nodes.length ? (b.nodes.length + 1) * (b.order ? 6 : 8) : 0));
    expect(stemVertices(view)).toBe(rings.reduce((a, b) => a + b));
  });

  it.each([
    [0, 3],
    [10, 8],
    [26, 16],
    [60, 16],
  ])('a male has on day %i of flowering %i sacs at every site', (fDay, sacs) => {
    const p = flowering(fDay, 1, (q) => (q.sex = 'M'));
    view.build(p);
    expect(view.calyx.mesh.count).toBe(sacs * sites(p));
    expect(view.core.mesh.count + view.pist.mesh.count).toBe(0);
  });

  it('switches the shapes of flowers at once and their number with the next build', () => {
    const p = flowering(1, 0);
    view.build(p);
    const n = sites(p);
    expect(view.core.mesh.count).toBe(0);
    expect(view.calyx.mesh.count).toBe(4 * n);
    // With no mass there is no core, but each site still has four calyxes and five pistils.
    expect(view.pist.mesh.count).toBe((2 + 1 + 0 + 2) * n);
    view.setLod('lo');
    expect(view.calyx.mesh.count).toBe(4 * n);
    // The coarse calyx has 2 rings of 4 and a tip, 9 vertices; the fine one has 3 rings of 6 and a
    // tip, 19. The number of instances waits for the next build.
    expect(view.calyx.mesh.geometry.getAttribute('position').count).toBe(
      G.calyxLo.getAttribute('position').count,
    );
    view.build(p);
    expect(view.calyx.mesh.count).toBe(2 * n);
    expect(view.pist.mesh.count).toBe(n);
    // The view is shared, so the next test must find it fine again.
    view.setLod('hi');
  });

  it('is drawn with fewer triangles the farther it stands, and comes back whole without a build', () => {
    const p = flowering(50, 3);
    view.build(p);
    const triangles = () =>
      [view.leaves, view.core, view.calyx, view.pist]
        .map(({ mesh }) => {
          const { index, drawRange } = mesh.geometry;
          // An unset draw range counts to infinity, so the index limits it. For a fine leaf the
          // range is the limit: 192 of 198 indices, as the last two triangles are there for the
          // shadow only.
          return (mesh.count * Math.min(drawRange.count, index?.count ?? 0)) / 3;
        })
        .reduce((a, b) => a + b);
    const distances = [0.5, 2.5, 5, 12];
    const away = distances.map((d) => {
      view.setDistance(d);
      return triangles();
    });
    // Every step outwards must save more than a fifth.
    for (let i = 1; i < away.length; i++) expect(away[i]).toBeLessThan(away[i - 1] * 0.8);
    // A wide angle makes things as small as distance does.
    view.setDistance(2.5, 0.5);
    expect(triangles()).toBeLessThanOrEqual(away[2]);
    view.setDistance(0.5);
    expect(triangles()).toBe(away[0]);
  });

  it('does not flicker between two shapes at their border', () => {
    view.build(flowering(50, 3));
    const shapes = new Set<number>();
    const r = view.bound?.r ?? 0;
    view.setDistance(r + 2);
    for (let i = 0; i < 20; i++) {
      // Swings 2% to either side of the border, measured from the edge of the plant's bounding
      // sphere.
      view.setDistance(r + VIEWS[1].upTo * (i % 2 ? 1.02 : 0.98));
      // The mesh keeps one copy per shape until it is replaced, so a new id means that the shape
      // has changed.
      shapes.add(view.core.mesh.geometry.id);
    }
    expect(shapes.size).toBe(1);
    view.setDistance(0);
  });

  it('takes at most 6 draw calls with its shadow, and none for a shadow that no lamp throws', () => {
    const renderer = new WebGLRenderer();
    renderer.shadowMap.enabled = true;
    renderer.setSize(8, 8);
    // A scene of its own, because draw calls count whatever else stands in it.
    const room = new Scene();
    const lamp = new SpotLight();
    lamp.position.set(0, 3, 0);
    lamp.castShadow = true;
    room.add(lamp);
    const alone = new PlantView(room, new Vector3());
    const camera = new PerspectiveCamera();
    camera.position.set(0, 0.5, 1);
    const calls = (p: Plant, shadow: boolean) => {
      alone.build(p);
      alone.setDistance(1, undefined, shadow);
      renderer.render(room, camera);
      return renderer.info.render.calls;
    };
    // A seed, a seedling, a female and a male in flower fill different sets of meshes.
    for (const p of [seedling(2), seedling(20), flowering(50, 3), flowering(30, 1, (q) => (q.sex = 'M'))]) {
      const without = calls(p, false);
      const shaded = calls(p, true);
      // Without this the limit of 6 could be met by a plant that casts no shadow at all.
      expect(shaded).toBeGreaterThan(without);
      expect(shaded).toBeLessThanOrEqual(6);
    }
    renderer.dispose();
  });

  it('stands every part upright in a frame of its own, on the bud', () => {
    const p = flowering(40, 4);
    view.build(p);
    const { picks, calyx, pist } = view;
    for (const { matrices, count } of [calyx, pist])
      for (let o = 0; o < 16 * count; o += 16) {
        // A matrix holds 16 floats by columns: axes at 0, 4 and 8, the point at 12.
        const axis = (k: number) => new Vector3().fromArray(matrices, o + k);
        const [x, y, z, at] = [axis(0), axis(4), axis(8), axis(12)];
        expect(Math.abs(x.dot(y)) + Math.abs(y.dot(z)) + Math.abs(x.dot(z))).toBeLessThan(1e-8);
        // `cross` overwrites `x`, so this must come after the check of right angles. A negative
        // result would mean a mirrored part.
        expect(x.cross(y).dot(z)).toBeGreaterThan(0);
        expect(Math.min(...picks.map(({ pos }) => at.distanceTo(pos as Vector3)))).toBeLessThan(0.05);
      }
  });

  it('draws the same plant in the same way, whatever it drew in between', () => {
    const p = flowering(50, 2);
    const drawn = () => {
      view.build(p);
      // `slice` copies, since the next build writes into the same arrays. It stops at `count`,
      // because behind it may lie values of an earlier, larger build.
      return [view.leaves, view.core, view.calyx, view.pist].map((im) => [
        im.matrices.slice(0, 16 * im.count),
        im.colours.slice(0, 3 * im.count),
      ]);
    };
    const first = drawn();
    // Another plant in between would show up any state that the drawers carry over, such as their
    // shared colours and vectors.
    view.build(seedling(30));
    expect(drawn()).toEqual(first);
    expect(p.dirty).toBe(false);
  });

  it('has shaders that compile, each kind of part its own', () => {
    const renderer = new WebGLRenderer();
    renderer.setSize(64, 64);
    // By default three only logs a shader that fails to compile; throwing makes the test fail and
    // show the log.
    renderer.debug.onShaderError = (gl, _program, vertex, fragment) => {
      throw new Error(`${gl.getShaderInfoLog(vertex)} ${gl.getShaderInfoLog(fragment)}`);
    };
    scene.add(new PointLight('#fff', 3));
    const camera = new PerspectiveCamera(50, 1, 0.01, 10);
    camera.position.set(0, 0.4, 0.7);
    const p = flowering(50, 2);
    view.build(p);
    renderer.render(scene, camera);
    const plantPrograms = renderer.info.programs?.filter((q) => q.cacheKey.includes('plant'));
    expect(new Set(plantPrograms?.map((q) => q.cacheKey)).size).toBeGreaterThanOrEqual(4);
    renderer.dispose();
  });
});
