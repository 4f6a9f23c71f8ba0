/*
 * Draws the water of fill() with a real WebGL renderer into a small canvas and judges it by its
 * bytes. Each test sets up its own scene, draws it with one thing changed, such as the sky, the
 * clock, the leaves, the place or the sun, and compares the pictures. picture() reads whatever was
 * rendered last, so it has to follow its own render directly.
 */
import {
  Color,
  DirectionalLight,
  Mesh,
  PerspectiveCamera,
  PlaneGeometry,
  Scene,
  Texture,
  WebGLRenderer,
} from 'three';
import { expect, test, vi } from 'vitest';
import { SUN_DIR } from '../sky/sunlight';
import { inLeaf } from '../trees/seasons';
import { fill } from './water';

const SIZE = 48;

/** What has just been drawn: sums of red, green and blue, and all the bytes. */
function picture(renderer: WebGLRenderer) {
  const pixels = new Uint8Array(4 * SIZE * SIZE);
  const gl = renderer.getContext();
  gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  const sum = (k: number) => pixels.reduce((all, v, i) => all + (i % 4 === k ? v : 0), 0);
  return { red: sum(0), green: sum(1), blue: sum(2), bytes: pixels.join() };
}

test.each([{ banks: true }, { banks: false }])(
  'water shows the sky of the hour and ripples: %o',
  ({ banks }) => {
    const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
    renderer.setSize(SIZE, SIZE);
    const scene = new Scene();
    scene.environment = new Texture();
    const water = new Mesh(new PlaneGeometry(8, 60).rotateX(-Math.PI / 2).translate(43.75, -1.1, 0));
    fill(water, { tod: { dayF: 1, inside: 0 } }, { banks, color: '#203a3e' });
    scene.add(water, new DirectionalLight());
    const camera = new PerspectiveCamera(20, 1, 0.1, 200);
    camera.position.set(43.75, 1.7, -12);
    camera.lookAt(43.75, -1.1, 0);

    const look = (sky: string, seconds: number) => {
      scene.background = new Color(sky);
      // The ripples take their time from performance.now(), so the second given here sets uFlow
      // exactly, and equal seconds give equal waves.
      vi.spyOn(performance, 'now').mockReturnValue(1000 * seconds);
      renderer.render(scene, camera);
      vi.restoreAllMocks();
      return picture(renderer);
    };
    const evening = look('#ff2010', 1);
    const noon = look('#1020ff', 1);
    expect(evening.red).toBeGreaterThan(1.5 * evening.blue);
    expect(noon.blue).toBeGreaterThan(1.5 * noon.red);
    // In linear light this sky has about 0.75 red, 0.42 green and 0.30 blue. skyOf() adds 0.4 of
    // the 0.45 between red and blue to red and takes 0.1 of it from green, which gives 0.93 and
    // 0.37 at the horizon.
    const sunset = look('#e1ad95', 1);
    expect(sunset.red).toBeGreaterThan(1.16 * sunset.green);
    expect(look('#1020ff', 2).bytes).not.toBe(noon.bytes);
    expect(look('#1020ff', 1).bytes).toBe(noon.bytes);
    renderer.dispose();
  },
);

test('the canal shows crowns as green, as yellow or as bare as they are', () => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE);
  const scene = new Scene();
  scene.background = new Color('#9fc3dd');
  const water = new Mesh(new PlaneGeometry(8, 60).rotateX(-Math.PI / 2).translate(43.75, -1.1, 0));
  // fill() puts these very uniform objects into the shader, so a value changed later shows in the
  // next render without filling again.
  const leaves = inLeaf();
  // With black as its own colour and no light in the scene, the water shows its reflection alone.
  fill(water, { tod: { dayF: 1, inside: 0 } }, { banks: true, leaves, color: '#000000' });
  scene.add(water);
  // Where crowns stand in the water
  const camera = new PerspectiveCamera(14, 1, 0.1, 200);
  camera.position.set(43.75, 1.7, -28);
  camera.lookAt(45.9, -1.1, -18.2);
  const look = () => {
    renderer.render(scene, camera);
    return picture(renderer);
  };
  const summer = look();
  leaves.uAutumn.value = 1;
  const autumn = look();
  expect(autumn.red).toBeGreaterThan(1.03 * summer.red);
  leaves.uLeafCover.value = 0;
  expect(look().blue).toBeGreaterThan(1.05 * autumn.blue);
  renderer.dispose();
});

test('under the bridges water shows no sky', () => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE);
  const scene = new Scene();
  scene.background = new Color('#ffffff');
  const water = new Mesh(new PlaneGeometry(8, 116).rotateX(-Math.PI / 2).translate(43.75, -1.1, 5));
  fill(water, { tod: { dayF: 1, inside: 0 } }, { banks: true, color: '#000000' });
  scene.add(water);
  const camera = new PerspectiveCamera(4, 1, 0.1, 200);
  /** How bright the water is there. */
  const at = (z: number) => {
    // The eye keeps 6 behind and 2.8 above the spot, so the angle and with it the mirrored share
    // stay the same, and only what stands overhead differs.
    camera.position.set(43.75, 1.7, z - 6);
    camera.lookAt(43.75, -1.1, z);
    renderer.render(scene, camera);
    return picture(renderer).green / SIZE ** 2;
  };
  expect(at(-5)).toBeGreaterThan(60);
  expect(at(14)).toBeLessThan(at(-5) / 2);
  renderer.dispose();
});

test.each([false, true])('the sun glitters on the canal only if it casts shadows: %s', (shadows) => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE);
  renderer.shadowMap.enabled = shadows;
  const scene = new Scene();
  const water = new Mesh(new PlaneGeometry(8, 60).rotateX(-Math.PI / 2).translate(43.75, -1.1, 0));
  fill(water, { tod: { dayF: 1, inside: 0 } }, { banks: true, color: '#000000', roughness: 0.32 });
  const sun = new DirectionalLight();
  sun.position.copy(SUN_DIR);
  // Shadow code is compiled in only if a light casts shadows and the renderer's map is enabled, so
  // the switch above decides alone.
  sun.castShadow = true;
  scene.add(water, sun);
  // Right into its reflection
  const camera = new PerspectiveCamera(20, 1, 0.1, 200);
  camera.position.set(43.75, 1.7, 0);
  // This is the sun's direction with y turned round, the way along which flat water mirrors the
  // sun into the eye.
  camera.lookAt(43.75 + SUN_DIR.x, 1.7 - SUN_DIR.y, SUN_DIR.z);
  vi.spyOn(performance, 'now').mockReturnValue(1000);
  const look = (power: number) => {
    sun.intensity = power;
    renderer.render(scene, camera);
    return picture(renderer).green;
  };
  // Black water has no diffuse light, so the sun can add brightness by its highlight alone. DULLED
  // leaves that in place with a shadow map and multiplies it by 0 without one.
  expect(look(3) > 1.1 * look(0)).toBe(shadows);
  vi.restoreAllMocks();
  renderer.dispose();
});
