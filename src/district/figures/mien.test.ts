/*
 * Steps one figure of each model through simulated frames and measures how far its face's vertices
 * sink below where they began. Blinking is tried first with the mouth at rest, then speech. A
 * second figure made with the same number is never updated, and must still have the starting
 * points at the end.
 */
import { Mesh, type Object3D, SkinnedMesh } from 'three';
import { beforeAll, expect, test } from 'vitest';
import { withCharacters } from '../people.fixture';
import type { CharacterModel } from '../types';
import { skinnedFigure } from './skinned';

let models: CharacterModel[];
beforeAll(async () => {
  models = (await withCharacters()).MODELS;
});

function faceOf(root: Object3D) {
  let mesh: SkinnedMesh | undefined;
  root.traverse((o) => {
    if (o instanceof SkinnedMesh) mesh ??= o;
  });
  return mesh ?? new Mesh();
}

test('everybody blinks, and opens the mouth to speak only; nobody else of the same looks does', () => {
  for (const [i, model] of models.entries()) {
    const { body, mien } = skinnedFigure(model, i);
    const twin = skinnedFigure(model, i);
    const face = faceOf(body);
    const lowest = (from: number) => {
      const { array } = face.geometry.getAttribute('position');
      return moved.reduce((most, at, k) => Math.max(most, start[k] - array[at]), from);
    };
    mien?.update(0.001, false);
    // Copied, since later updates write into this same array.
    const all = face.geometry.getAttribute('position').array.slice();
    const moved = [...all.keys()].filter((at) => at % 3 === 1);
    const start = moved.map((at) => all[at]);

    let shut = 0;
    // The first blink starts within about 4.4 s, so eight seconds hold at least one.
    for (let t = 0; t < 8; t += 1 / 60) {
      mien?.update(1 / 60, false);
      shut = lowest(shut);
    }
    // Lashes come down to the lower lid.
    expect(shut, model.f).toBeGreaterThan(0.01);
    expect(shut).toBeLessThan(0.02);

    let open = 0;
    for (let t = 0; t < 0.8; t += 1 / 60) {
      mien?.update(1 / 60, true);
      open = lowest(open);
    }
    expect(open, model.f).toBeGreaterThan(0.002);
    expect(faceOf(twin.body).geometry.getAttribute('position').array).toEqual(all);
  }
});
