/*
 * Draws water with a real WebGL renderer and judges it by the pixels read back. `fill` makes a
 * plain plane into water, a camera looks down at it, and sums over the bytes are compared between
 * two skies, two moments or two places. Each test has a scene and a renderer of its own.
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
import { fill } from './water';

const SIZE = 48;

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

    /** Sums of red, green and blue, and all the bytes. */
    const look = (sky: string, seconds: number) => {
      scene.background = new Color(sky);
      // The clock stands still while the frame is drawn, so the same second can be asked for
      // twice. It counts milliseconds, hence the 1000.
      vi.spyOn(performance, 'now').mockReturnValue(1000 * seconds);
      renderer.render(scene, camera);
      vi.restoreAllMocks();
      const pixels = new Uint8Array(4 * SIZE * SIZE);
      const gl = renderer.getContext();
      gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
      // Bytes come as red, green, blue and alpha in turn, so byte i belongs to channel i % 4:
      // bytes 0, 4 and 8 are red.
      const sum = (k: number) => pixels.reduce((all, v, i) => all + (i % 4 === k ? v : 0), 0);
      return { red: sum(0), blue: sum(2), picture: pixels.join() };
    };
    const evening = look('#ff2010', 1);
    const noon = look('#1020ff', 1);
    expect(evening.red).toBeGreaterThan(1.5 * evening.blue);
    expect(noon.blue).toBeGreaterThan(1.5 * noon.red);
    expect(look('#1020ff', 2).picture).not.toBe(noon.picture);
    // Back at second 1 every byte must be as before, although another frame came between: ripples
    // follow the clock, not a count of frames.
    expect(look('#1020ff', 1).picture).toBe(noon.picture);
    renderer.dispose();
  },
);

test('under the bridges water shows no sky', () => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE);
  const scene = new Scene();
  scene.background = new Color('#ffffff');
  const water = new Mesh(new PlaneGeometry(8, 116).rotateX(-Math.PI / 2).translate(43.75, -1.1, 5));
  fill(water, { tod: { dayF: 1, inside: 0 } }, { banks: true, color: '#000000' });
  scene.add(water);
  // Only 4 degrees wide: from 6.6 m away it sees a patch about half a metre across, so
  // neighbouring water hardly counts.
  const camera = new PerspectiveCamera(4, 1, 0.1, 200);
  /** How bright the water is there. */
  const at = (z: number) => {
    camera.position.set(43.75, 1.7, z - 6);
    camera.lookAt(43.75, -1.1, z);
    renderer.render(scene, camera);
    const pixels = new Uint8Array(4 * SIZE * SIZE);
    const gl = renderer.getContext();
    gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels.reduce((all, v, i) => all + (i % 4 === 1 ? v : 0), 0) / SIZE ** 2;
  };
  expect(at(-5)).toBeGreaterThan(60);
  expect(at(14)).toBeLessThan(at(-5) / 2);
  renderer.dispose();
});
