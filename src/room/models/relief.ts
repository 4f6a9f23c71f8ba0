// The relief of filled bags: film that was folded, squeezed and pulled smooth again.
import { type MeshStandardMaterial, Vector2 } from 'three';
import { once } from '../lazy';
import { pixelTex } from '../tiling';
import { rngOf } from './print';

const SIZE = 128;

/** Gives a material of film or foil its creases; 1 is a bag that has seen the warehouse. */
export function crease<T extends MeshStandardMaterial>(material: T, strength = 1): T {
  material.normalMap = creases();
  material.normalScale = new Vector2(strength, strength);
  return material;
}

const creases = once(() => {
  const height = new Float32Array(SIZE * SIZE);
  const r = rngOf(611);
  for (let i = 0; i < 90; i++) {
    // Most folds run up and down, as the seams above and below gather the film.
    const angle = Math.PI / 2 + (r() - 0.5) * (r() < 0.7 ? 0.9 : 3);
    const x = r() * SIZE;
    const y = r() * SIZE;
    fold(height, x, y, angle, 10 + 35 * r(), 1.5 + 4.5 * r(), (r() - 0.4) * 1.6);
  }
  return normals(height);
});

/** Raises (or presses in) a roof along a line through (x, y), fading out at its ends. */
function fold(
  height: Float32Array,
  x: number,
  y: number,
  angle: number,
  length: number,
  width: number,
  amount: number,
) {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  const reach = Math.ceil(length + width);
  for (let v = -reach; v <= reach; v++) {
    for (let u = -reach; u <= reach; u++) {
      const along = Math.abs(u * dx + v * dy) / length;
      const across = Math.abs(u * dy - v * dx) / (width * (1.2 - along));
      if (along >= 1 || across >= 1) continue;
      const at = wrap(Math.round(y) + v) * SIZE + wrap(Math.round(x) + u);
      height[at] += amount * width * 0.25 * (1 - along) * (1 - across) ** 1.5;
    }
  }
}

const wrap = (i: number) => ((i % SIZE) + SIZE) % SIZE;

function normals(height: Float32Array) {
  const data = new Uint8Array(4 * SIZE * SIZE);
  const at = (x: number, y: number) => height[wrap(y) * SIZE + wrap(x)];
  for (let y = 0, i = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++, i += 4) {
      const dx = (at(x - 1, y) - at(x + 1, y)) / 2;
      const dy = (at(x, y - 1) - at(x, y + 1)) / 2;
      const scale = 127.5 / Math.hypot(dx, dy, 1);
      data[i] = 127.5 + dx * scale;
      data[i + 1] = 127.5 + dy * scale;
      data[i + 2] = 127.5 + scale;
      data[i + 3] = 255;
    }
  }
  return pixelTex(data, SIZE, SIZE);
}
