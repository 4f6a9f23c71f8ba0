/*
 * Bursts a glass vessel close to a wall and draws six moments of the fall on one sheet, three
 * across and two down. Rapier moves the bodies, createShards keeps their meshes in the scene, and
 * the loop advances both in step before each picture. With --water=1 the vessel is taller and
 * holds water; otherwise it holds bud.
 */
import * as R from '@dimforge/rapier3d-compat';
import { Box3, Mesh, MeshStandardMaterial, PlaneGeometry, Quaternion, Vector3 } from 'three';
import { createShards } from '../../../src/player/phys-shards';
import type { Studio } from '../studio';
export default async function glass({ scene, width, height, renderer, save, args }: Studio) {
  // Rapier is WebAssembly: no world or collider can be made before this has finished.
  await R.init();
  const s = scene();
  const wall = new Mesh(
    new PlaneGeometry(8, 3),
    new MeshStandardMaterial({ color: '#a09070', roughness: 0.9 }),
  );
  wall.position.set(0, 1.5, -1);
  s.add(wall);
  const shards = createShards(s);
  const world = new R.World({ x: 0, y: -9.81, z: 0 });
  // Half a frame, so the loop below steps the world twice for each shards.update of 1/60.
  world.timestep = 1 / 120;
  // Cuboids take half sizes: 1 high at y -1 puts the floor's top at 0, and the next one, 1 deep at
  // z -2, has its face at -1, where the drawn wall hangs.
  world.createCollider(R.ColliderDesc.cuboid(9, 1, 9).setTranslation(0, -1, 0));
  world.createCollider(R.ColliderDesc.cuboid(9, 5, 1).setTranslation(0, 0, -2));
  world.step();
  const water = args.water === '1';
  // Measured from the middle of the bottom. At z -0.93 the water vessel's back just touches the
  // wall at -1, and the smaller one stays 0.017 clear.
  const box = water
    ? new Box3(new Vector3(-0.07, 0, -0.07), new Vector3(0.07, 0.42, 0.07))
    : new Box3(new Vector3(-0.053, 0, -0.053), new Vector3(0.053, 0.172, 0.053));
  shards.burst(
    R,
    world,
    water
      ? { tint: args.tint ?? '#6fb0a0', n: 26, water: true }
      : { tint: '#e4eef2', n: 18, bud: '#7f9a4c', budN: 20 },
    { at: new Vector3(0, 1.15, -0.93), turn: new Quaternion(), box, v: new Vector3(0, 0.2, 1.2) },
  );
  const strip = document.createElement('canvas');
  strip.width = 3 * width;
  strip.height = 2 * height;
  const pen = strip.getContext('2d');
  const { PerspectiveCamera } = await import('three');
  const camera = new PerspectiveCamera(70, width / height, 0.03, 50);
  let t = 0;
  // These are times since the burst, and t runs on between pictures. Up to 0.03 there are two
  // rounds, at t = 0 and 0.0167.
  [0.03, 0.12, 0.25, 0.42, 0.8, 2.5].forEach((until, i) => {
    for (; t < until; t += 1 / 60) {
      world.step();
      world.step();
      shards.update(1 / 60);
    }
    camera.position.set(0, 1.62, 1);
    camera.lookAt(0, i > 2 ? 0.3 : 0.9, -0.8);
    if (i === 5) {
      camera.position.set(0.1, 1.1, 0.5);
      camera.lookAt(0, 0, -0.4);
    }
    renderer.render(s, camera);
    // Copied at once, because the next render overwrites the canvas. No size is given, so a cell
    // fits only while that canvas is width by height; picture 4 lands in the middle of the lower
    // row.
    pen?.drawImage(renderer.domElement, (i % 3) * width, Math.floor(i / 3) * height);
  });
  await save(water ? 'water' : 'glass', strip);
}
