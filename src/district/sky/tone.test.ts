import { Color, Matrix3, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { untoned } from './tone';

/** As the renderer's shader does it. */
function toned({ r, g, b }: Color, exposure: number) {
  const into = new Matrix3().set(
    0.59719,
    0.35458,
    0.04823,
    0.076,
    0.90834,
    0.01566,
    0.0284,
    0.13383,
    0.83777,
  );
  const out = new Matrix3().set(
    1.60475,
    -0.53108,
    -0.07367,
    -0.10208,
    1.10813,
    -0.00605,
    -0.00327,
    -0.07276,
    1.07602,
  );
  const v = new Vector3(r, g, b).multiplyScalar(exposure / 0.6).applyMatrix3(into);
  const curve = (x: number) =>
    (x * (x + 0.0245786) - 0.000090537) / (x * (0.983729 * x + 0.432951) + 0.238081);
  return new Vector3(curve(v.x), curve(v.y), curve(v.z)).applyMatrix3(out);
}

test.each(['#9fc3dd', '#f3e6d4', '#1c2236', '#000000'])('%s comes out of tone mapping as it is', (hex) => {
  const color = new Color(hex);
  const seen = toned(untoned(color.clone(), 1.1), 1.1);
  expect(seen.x).toBeCloseTo(color.r, 3);
  expect(seen.y).toBeCloseTo(color.g, 3);
  expect(seen.z).toBeCloseTo(color.b, 3);
});
