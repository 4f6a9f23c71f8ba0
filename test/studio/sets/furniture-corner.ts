/*
 * Sets a fixed choice of furniture in front of a wall and photographs it twice from eye height,
 * once towards the left half and once towards the right. Each row of the plan is built, placed on
 * the floor, turned, stylized and added to one scene that both pictures share.
 */
import { BoxGeometry, Mesh, MeshStandardMaterial } from 'three';
import { makeFurniture } from '../../../src/room/furniture';
import { stylize } from '../../../src/shell/style';
import type { Studio } from '../studio';

const PLAN: [string, number, number, number, number?][] = [
  ['sofa', -0.9, -1.45, 0],
  ['floorlamp', -2.0, -1.6, 0],
  ['monstera', 0.45, -1.45, 0.5],
  ['table', -0.7, -0.35, 0],
  ['chair', -1.55, -0.1, 1.9],
  ['armchair', 0.35, -0.2, -1.3],
  ['bookcase', 1.25, -1.75, 0],
  ['jukebox', 2.15, -1.65, 0],
  ['neonleaf', 2.95, -1.6, -0.2],
  ['case12', 3.7, -1.7, 0],
  ['coatrack', -2.55, -1.45, 0.4],
  ['hightable', 2.3, -0.2, 0],
  ['stool', 1.85, 0.15, 0],
  ['stool', 2.75, 0.05, 0],
  ['bin', 3.2, -1.0, 0],
];

export default async function (studio: Studio) {
  // Relative addresses now start at the root of the server. This has to precede makeFurniture,
  // whose pictures may be asked for by such an address.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  const s = studio.scene();
  const wall = new Mesh(new BoxGeometry(9, 2.7, 0.1), new MeshStandardMaterial({ color: '#8d8a7a' }));
  // Half of its height of 2.7, so that the wall stands on the floor.
  wall.position.set(0.5, 1.35, -2);
  wall.receiveShadow = true;
  s.add(wall);
  for (const [type, x, z, ry] of PLAN) {
    const m = makeFurniture(type);
    m.position.set(x, 0, z);
    m.rotation.y = ry;
    stylize(m);
    s.add(m);
  }
  await studio.shoot('corner-a', s, { from: [-0.6, 1.62, 2.4], at: [-0.5, 0.8, -1.5], fov: 62 });
  await studio.shoot('corner-b', s, { from: [2.2, 1.62, 2.2], at: [2.2, 0.85, -1.5], fov: 62 });
}
