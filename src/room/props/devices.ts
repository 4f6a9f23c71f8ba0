// Small devices that hang in several places: the fan on a clip and the thermo-hygrometer.
import { Group, type Mesh, type Object3D } from 'three';
import { once } from '../lazy';
import { drum, roundBox } from '../models/shapes';
import { glow, PAINT } from './finishes';
import { Parts } from './parts';
import { veiled, whole } from './pictures';
import { hoop, sheet } from './shapes';

const ACROSS = Math.PI / 2;

/**
 * A fan that blows along its own +z. What stands still joins the parts, whose frame is that of `parent`; gives the
 * blades, which turn about their z.
 */
export function clipFan(
  parts: Parts,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  yaw: number,
  tilt = 0,
): Group {
  const fan = parts.in(x, y, z, 0, yaw).in(0, 0, 0, tilt);
  const { white, dark } = PAINT;
  fan.add(hoop(0.075, 0.006), white, 0, 0, 0.02).add(hoop(0.04, 0.003), white, 0, 0, 0.025);
  fan.add(drum(0.014, 0.014, 0.004, 0.001, 16), white, 0, 0, 0.027, ACROSS);
  fan.add(hoop(0.066, 0.0025), white, 0, 0, -0.018);
  for (let k = 0; k < 12; k++) {
    const spoke = fan.in(0, 0, 0, 0, 0, (k * Math.PI) / 6);
    spoke.add(drum(0.0014, 0.0014, 0.062, 0, 5), white, 0, 0.043, 0.0245, -0.08);
    spoke.add(drum(0.0014, 0.0014, 0.04, 0, 5), white, 0, 0.0715, 0.001, ACROSS - 0.23);
    spoke.add(drum(0.0014, 0.0014, 0.04, 0, 5), white, 0, 0.047, -0.021, 0.1);
  }
  fan.add(drum(0.03, 0.035, 0.05, 0.006), white, 0, 0, -0.02, ACROSS);
  fan.add(roundBox(0.03, 0.05, 0.04, 0.005, 2), dark, 0, -0.07, -0.03);
  fan.add(roundBox(0.018, 0.05, 0.014, 0.004, 2), dark, 0, -0.035, -0.03);

  const stand = new Group();
  stand.position.set(x, y, z);
  stand.rotation.set(tilt, yaw, 0, 'YXZ');
  const blades = new Group();
  blades.name = 'blades';
  blades.position.z = 0.012;
  blades.add(rotor().clone());
  stand.add(blades);
  parent.add(stand);
  return blades;
}

/** Three pitched blades on a hub, shared by all the small fans. */
const rotor = once((): Mesh => {
  const s = new Parts();
  const plastic = { color: '#cfd6da', roughness: 0.4, print: veiled(0.85) };
  s.add(drum(0.013, 0.013, 0.014, 0.002, 16), plastic, 0, 0, 0, ACROSS);
  for (let k = 0; k < 3; k++) {
    const blade = s.in(0, 0, 0, 0, 0, (2 * Math.PI * k) / 3);
    blade.add(roundBox(0.034, 0.054, 0.003, 0.0015, 2), plastic, 0, 0.036, 0, 0, 0.35);
  }
  return s.clearMesh();
});

/** Its readings never change. */
export function hygro(parts: Parts, x: number, y: number, z: number, yaw: number) {
  const device = parts.in(x, y, z, 0, yaw);
  device.add(roundBox(0.07, 0.09, 0.018, 0.006, 3), PAINT.white);
  device.add(sheet(0.055, 0.055), { ...glow('#ffffff'), print: whole('climate') }, 0, 0.008, 0.0095);
  device.add(drum(0.005, 0.005, 0.002, 0.0005, 12), PAINT.offwhite, 0, -0.032, 0.0095, ACROSS);
}
