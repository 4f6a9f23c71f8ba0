/*
 * Shoots one grown plant from close by, near its top, with strain, flowering, height and distance
 * open to arguments. With tex it saves the bract and leaf textures instead and builds no plant.
 */
import { CanvasTexture } from 'three';
import { grow, potted } from '../garden';
import type { Studio } from '../studio';
import { bractTex } from '../../../src/room/bracts';
import { leafTex } from '../../../src/room/plantkit';
export default async function f(studio: Studio) {
  if (studio.args.tex) { await studio.save('bract', (bractTex() as CanvasTexture).image as HTMLCanvasElement); await studio.save('leaf', leafTex().image as HTMLCanvasElement); return; }
  const flower = Number(studio.args.flower ?? 60);
  const plant = grow({ strain: Number(studio.args.strain ?? 1), veg: 34, flower });
  const s = studio.scene();
  s.add(potted(plant).group);
  const y = 0.24 + plant.top - Number(studio.args.down ?? 0.06);
  // The camera's offset is about 1.02 times d long, so d is nearly the distance to the bud.
  const d = Number(studio.args.d ?? 0.35);
  await studio.shoot(studio.args.name ?? 'bud', s, { from: [d * 0.5, y + d * 0.25, d * 0.85], at: [0, y, 0], fov: 30 });
}
