/*
 * Photographs two small spots on one stylized `drinkcooler` from about a metre away, through
 * fields of view of only 3 and 4 degrees, like a telephoto lens.
 */
import { makeFurniture } from '../../../src/room/furniture';
import { stylize } from '../../../src/shell/style';
import '../../../src/player/vending';
import type { Studio } from '../studio';
export default async function ({ scene, shoot }: Studio) {
  const s = scene();
  const m = makeFurniture('drinkcooler');
  stylize(m);
  s.add(m);
  await shoot('corner', s, { from: [0.1, 1.62, 1], at: [-0.31, 1.45, -0.28], fov: 3 });
  await shoot('edge', s, { from: [0.1, 1.62, 1.2], at: [0.31, 1.45, 0.32], fov: 4 });
}
