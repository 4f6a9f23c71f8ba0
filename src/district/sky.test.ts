import {
  AmbientLight,
  Color,
  Fog,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PerspectiveCamera,
  PointLight,
  Scene,
  SphereGeometry,
} from 'three';
import { beforeEach, expect, test } from 'vitest';
import { OFF } from './frame';
import { createSite, type Site } from './site';
import { createSky, type SkyApi } from './sky';
import { SUN_DIR } from './sky/sunlight';

let site: Site;
let scene: Scene;
let sky: SkyApi;
let window: MeshStandardMaterial;
let bulb: MeshBasicMaterial;

beforeEach(() => {
  scene = new Scene();
  scene.environmentIntensity = 0.22;
  scene.fog = new Fog('#000', 1000, 2000);
  site = createSite({ scene, camera: new PerspectiveCamera() } as never);
  site.shopLight = new PointLight();
  window = new MeshStandardMaterial();
  bulb = new MeshBasicMaterial();
  site.cityWin.push(window);
  site.streetBulbs.push(new Mesh(new SphereGeometry(0.1), bulb));
  sky = createSky(site);
});

const LIT = new Color('#ffd38a').multiplyScalar(4);
const DARK = new Color('#555');

test.each([
  // daylight, sky light, sun, share of dark in the bulbs, hall, surroundings, windows
  [0, 0.25, 0.15, 0, 14, 0.05, 1.3],
  [0.25, 0.4, 0.9125, 0, 12.75, 0.0925, 0.975],
  [0.5, 0.55, 1.675, 0.4, 11.5, 0.135, 0.455],
  [0.75, 0.7, 2.4375, 0.9, 10.25, 0.1775, 0],
  [1, 0.85, 3.2, 1, 9, 0.22, 0],
])('at daylight %s every light has its strength', (f, hemi, sun, dark, hall, surroundings, windows) => {
  sky.applySky(true);
  sky.setTod(f, 0);
  expect(sky.hemi.intensity).toBeCloseTo(hemi);
  expect(sky.sun.intensity).toBeCloseTo(sun);
  expect(bulb.color.g).toBeCloseTo(LIT.g + (DARK.g - LIT.g) * dark);
  expect(site.shopLight?.intensity).toBeCloseTo(hall);
  expect(scene.environmentIntensity).toBeCloseTo(surroundings);
  expect(window.emissiveIntensity).toBeCloseTo(windows);
});

test('in the grow room a tenth of the sky light is left, and a missing value keeps the last one', () => {
  sky.setTod(0, 1);
  expect(sky.hemi.intensity).toBeCloseTo(0.025);
  sky.setTod(1);
  expect(sky.hemi.intensity).toBeCloseTo(0.085);
  expect(site.tod).toEqual({ dayF: 1, inside: 1 });
});

test('in the evening the hall is warm and bright for a player in there, and the street as it was', () => {
  const bounce = site.world.children.find((o) => o instanceof AmbientLight);
  const seenFrom = (z: number) => {
    site.camL.set(0, 1.7, z);
    sky.setTod(0, 0);
    const hall = new Color(bounce?.color).multiplyScalar(bounce?.intensity ?? 0);
    return { hall, street: hall.clone().multiply(sky.lamps.uStreetShare.value) };
  };
  const outside = seenFrom(10);
  const inside = seenFrom(3);
  expect(inside.hall.r).toBeGreaterThan(2 * outside.hall.r);
  expect(inside.hall.r).toBeGreaterThan(1.3 * inside.hall.b);
  for (const k of ['r', 'g', 'b'] as const) expect(inside.street[k]).toBeCloseTo(outside.street[k]);
  // Nothing jumps at the door.
  for (let z = 8.2; z > 3; z -= 0.05)
    expect(Math.abs(seenFrom(z).hall.r - seenFrom(z - 0.05).hall.r)).toBeLessThan(0.05);
});

test.each([
  ['from the hall to the grow room', 1.4, 0, -8],
  ['from the grow room to the hall', 1.4, -8, 0],
  ['from the yard to the grow room', 2.4, -13, -4],
  ['from the grow room to the yard', 2.4, -4, -13],
])('in the evening the light never jumps on the way %s', (_, x, from, to) => {
  const bounce = site.world.children.find((o) => o instanceof AmbientLight);
  const inGrow = (z: number) => z > -4 - OFF.z && z < 4 - OFF.z;
  let inside = inGrow(from) ? 1 : 0;
  const seen = new Color();
  const before = new Color();
  // Three metres a second, in frames of a sixtieth.
  for (let z = from; Math.abs(to - z) > 0.04; z += 0.05 * Math.sign(to - from)) {
    inside += ((inGrow(z) ? 1 : 0) - inside) * 0.05;
    site.camL.set(x, 1.7, z);
    sky.setTod(0, inside);
    seen.set(bounce?.color ?? 0).multiplyScalar(bounce?.intensity ?? 0);
    if (z !== from) expect(Math.abs(seen.r - before.r) + Math.abs(seen.b - before.b)).toBeLessThan(0.2);
    before.copy(seen);
  }
});

test('the sky goes with walking, and the grow room gets back the light that it had', () => {
  sky.applySky(true);
  sky.setTod(0, 0);
  expect(scene.fog).toBe(sky.fog);
  sky.applySky(false);
  sky.setTod(0.5, 0);
  // It begins behind all that the camera sees.
  expect((scene.fog as Fog).near).toBeGreaterThan(260);
  expect((scene.background as Color).getHexString()).toBe('0f0e0c');
  expect(scene.environmentIntensity).toBe(0.22);
});

test('the sky takes on what the seasons do to its colour', () => {
  sky.skyCol.set('#aeb8c2');
  sky.setTod(1, 0);
  sky.applySky(true);
  expect((scene.background as Color).getHexString()).toBe('aeb8c2');
});

test('the shadowed square lies ahead of the player and moves by whole texels', () => {
  expect(sky.sunFollow(3, 20, 0, 2)).toBe(true);
  const { position, target } = sky.sun;
  const first = target.position.clone();
  expect(first.x).toBeCloseTo(3, 1);
  expect(first.z).toBeCloseTo(20 - OFF.z + 9, 1);
  expect(position.clone().sub(first).normalize().dot(SUN_DIR)).toBeCloseTo(1);
  expect(sky.sunFollow(3, 20, 0, 2)).toBe(false);

  const r = SUN_DIR.clone().set(0, 1, 0).cross(SUN_DIR).normalize();
  const u = SUN_DIR.clone().cross(r);
  sky.sunFollow(3.5, 20.4, 0, 2);
  for (const axis of [r, u]) {
    const texels = target.position.clone().sub(first).dot(axis) / (40 / 2048);
    expect(Math.abs(texels)).toBeGreaterThan(1);
    expect(texels).toBeCloseTo(Math.round(texels), 4);
  }
  // Without a direction it lies on the player.
  sky.sunFollow(3, 20);
  expect(target.position.z).toBeCloseTo(20 - OFF.z, 1);
});
