// Whether the clips look right on people of very different build, played as the game plays them.
import { readFile } from 'node:fs/promises';
import { type AnimationClip, Group, type Object3D, Vector3 } from 'three';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { Anim, bakeFor, loadUAL } from '../../src/district/figures/npcanim';
import { loadPeople, MODELS } from '../people/published';
import { clips } from './clips/index';
import { sub, type Vec } from './math';
import { BONES, type Bone, OFFSET, REST, SOLE } from './skeleton';

/** A tall man, a short woman, and the heaviest of all. */
const PEOPLE = { tourist: 'mhp/p2.wasm', pensioner_woman: 'mhp/p2.wasm', chef: 'mhp/p3.wasm' };

const STEP = 1 / 96;
/** Metres above the floor at which a sole still touches it. */
const TOUCHES = 0.002;
/** A foot that rolls off the moving floor leaves it over a few millimetres. */
const MOST_SLIDE = { standing: 0.005, walking: 0.02 };
const DEEPEST = 0.008;
const WIDEST_SEAM = 0.0005;

interface Figure {
  root: Object3D;
  baked: Record<string, AnimationClip>;
  /** Legs in proportion to those that the clips were made on. */
  size: number;
}
const figures = new Map<string, Figure>();

beforeAll(async () => {
  const library = await readFile(`${MODELS}anim-ual.json`, 'utf8');
  vi.stubGlobal('fetch', async () => new Response(library));
  expect(await loadUAL()).toBe(true);
  vi.unstubAllGlobals();
  for (const [name, file] of Object.entries(PEOPLE)) {
    const root = new Group().add(...(await loadPeople(file)).filter((scene) => scene.name === name));
    const baked = bakeFor(root, root);
    if (!baked) throw new Error(`No clip fits ${name}.`);
    figures.set(name, { root, baked, size: placeOf(root, 'Hips').y / REST.Hips[1] });
  }
});

describe.each(Object.keys(PEOPLE))('%s', (name) => {
  test.each(Object.keys(clips))('%s: feet stay on the floor, and a loop closes', (clip) => {
    const { slide, depth, seam } = watch(figures.get(name) as Figure, clip);
    expect(slide).toBeLessThan(clips[clip].speed ? MOST_SLIDE.walking : MOST_SLIDE.standing);
    expect(depth).toBeLessThan(DEEPEST);
    if (clips[clip].loop) expect(seam).toBeLessThan(WIDEST_SEAM);
  });
});

function placeOf(root: Object3D, bone: Bone, local: Vec = [0, 0, 0]) {
  const found = root.getObjectByName(bone);
  if (!found) throw new Error(`There is no ${bone}.`);
  return found.localToWorld(new Vector3(...local));
}

/** In metres: how far soles slide on the floor and sink into it, and how far the last pose is from the first. */
function watch({ root, baked, size }: Figure, name: string) {
  const { speed = 0, loop } = clips[name];
  const anim = new Anim(root, baked);
  anim.play(name, { once: !loop });
  const steps = Math.round(baked[name].duration / STEP);
  const landed = new Map<string, Vector3>();
  const found = { slide: 0, depth: 0, seam: 0 };
  let first: Vector3[] = [];
  for (let step = 0; step <= steps; step++) {
    if (step > 0) anim.update(step < steps || !loop ? STEP : STEP - 1e-6);
    else anim.update(0);
    root.updateMatrixWorld(true);
    for (const [spot, at] of soles(root, size)) {
      // Seen from the floor, which passes below those who walk.
      at.z += speed * size * step * STEP;
      const from = landed.get(spot);
      if (at.y > TOUCHES) landed.delete(spot);
      else if (!from) landed.set(spot, at);
      else found.slide = Math.max(found.slide, Math.hypot(at.x - from.x, at.z - from.z));
      found.depth = Math.max(found.depth, -at.y);
    }
    const joints = BONES.map((bone) => placeOf(root, bone));
    if (step === 0) first = joints;
    if (step === steps) found.seam = Math.max(...joints.map((at, i) => at.distanceTo(first[i])));
  }
  return found;
}

function soles(root: Object3D, size: number): [string, Vector3][] {
  const scaled = (v: Vec): Vec => [v[0] * size, v[1] * size, v[2] * size];
  return (['Left', 'Right'] as const).flatMap((side): [string, Vector3][] => [
    [`${side} heel`, placeOf(root, `${side}Foot`, scaled(SOLE.heel))],
    [`${side} ball`, placeOf(root, `${side}ToeBase`, scaled(sub(SOLE.ball, OFFSET.LeftToeBase)))],
    [`${side} tip`, placeOf(root, `${side}ToeBase`, scaled(sub(SOLE.tip, OFFSET.LeftToeBase)))],
  ]);
}
