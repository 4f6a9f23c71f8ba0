import { BoxGeometry, Mesh, MeshStandardMaterial } from 'three';
import type { Studio } from '../studio';

/** A cube of 10 cm: shows that the studio works and how light falls in it. */
export default async function cube(studio: Studio) {
  const scene = studio.scene();
  const m = new Mesh(new BoxGeometry(0.1, 0.1, 0.1), new MeshStandardMaterial({ color: '#8fae62' }));
  m.position.y = 0.05;
  m.castShadow = true;
  scene.add(m);
  await studio.shoot('cube', scene, { from: [0.3, 0.3, 0.5], at: [0, 0.05, 0] });
}
