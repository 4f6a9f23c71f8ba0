// Where the light comes from at a point of a plant: how bright it is there, and which way it pulls.
import type { PlantEnv } from '../plant';
import { blend, clamp, normalize, type Vec3, vec } from '../rng';

const ORIGIN = vec();

/** The lamp never counts as nearer than this to a point below it, m. */
const NEAREST = 0.12;

/** The unit direction in which a shoot grows at a point: up, and a little towards the lamp. */
export function tropTo(env: PlantEnv, pos: Vec3 = ORIGIN): Vec3 {
  const { lampH = 0, lampDX = 0, lampDZ = 0 } = env;
  const up = vec(0, 1, 0);
  if (!(lampH > 0) || (!lampDX && !lampDZ)) return up;
  const toLamp = normalize(vec(lampDX - pos.x, Math.max(NEAREST, lampH - pos.y), lampDZ - pos.z));
  return normalize(blend(up, toLamp, 0.3));
}

/** The light at a point, as a share of the canopy's. */
export function lightAt(
  p: { env: PlantEnv; top: number; light: (y: number) => number },
  { x, y, z }: Vec3,
): number {
  const { scrog = 0, lampH = 0, lampDX = 0, lampDZ = 0 } = p.env;
  const underNet = scrog > 0 && y < scrog - 0.02;
  const v = p.light(y) * (underNet ? 0.78 : 1);
  if (!(lampH > 0)) return v;
  const h = Math.max(NEAREST, lampH - y);
  const h0 = Math.max(NEAREST, lampH - 0.75 * p.top);
  const lat = overhead(h, x - lampDX, z - lampDZ) / overhead(h0, lampDX, lampDZ);
  const near = h0 / h;
  // lat^0.6 × near^0.35, with one root in place of two powers: it runs for every flower of every plant.
  const lat3 = lat * lat * lat;
  const near3 = near * near * near;
  return v * clamp(Math.exp(Math.log(lat3 * lat3 * lat3 * lat3 * near3 * near3 * near) / 20), 0.75, 1.3);
}

/** How directly a point lies under a lamp `h` above it and (`dx`, `dz`) to the side; 1 is right below. */
function overhead(h: number, dx: number, dz: number): number {
  return (h * h) / (h * h + dx * dx + dz * dz);
}
