// Colours that shall look on the screen as they are written. Tone mapping, which ends the picture where it is finished,
// would grey the sky: this is the way back through it.
import { type Color, Matrix3, Vector3 } from 'three';

/** The renderer's filmic tone mapping: into its colour space, the film's curve, and out of it. */
const BACK_IN = new Matrix3()
  .set(0.59719, 0.35458, 0.04823, 0.076, 0.90834, 0.01566, 0.0284, 0.13383, 0.83777)
  .invert();
const BACK_OUT = new Matrix3()
  .set(1.60475, -0.53108, -0.07367, -0.10208, 1.10813, -0.00605, -0.00327, -0.07276, 1.07602)
  .invert();
const WHITE = 0.6;

const light = new Vector3();

/** What becomes `color` on the screen at this exposure; changes it in place. */
export function untoned(color: Color, exposure: number): Color {
  light.set(color.r, color.g, color.b).applyMatrix3(BACK_OUT);
  light.set(uncurved(light.x), uncurved(light.y), uncurved(light.z)).applyMatrix3(BACK_IN);
  light.multiplyScalar(WHITE / exposure).max(NONE);
  return color.setRGB(light.x, light.y, light.z);
}
const NONE = new Vector3();

/** The curve is a fraction of two parabolas. */
function uncurved(y: number): number {
  const a = 1 - 0.983729 * y;
  const b = 0.0245786 - 0.432951 * y;
  const c = -0.000090537 - 0.238081 * y;
  return (-b + Math.sqrt(Math.max(0, b * b - 4 * a * c))) / (2 * a);
}
