/*
 * Measures how long the carrying code takes in a crowded scene, and prints times instead of saving
 * pictures. It registers jars, boxes and furniture with one `carry`, then times looking at them
 * and holding one of each kind while the camera sweeps.
 */
import { BoxGeometry, Mesh, MeshBasicMaterial, PerspectiveCamera } from 'three';
import { makeBox } from '../../../src/player/boxes';
import { createCarry } from '../../../src/player/carry';
import { makeJar, setJarFill } from '../../../src/player/jar';
import { FURNITURE, makeFurniture } from '../../../src/room/furniture';
import '../../../src/player/vending';
import type { Studio } from '../studio';
export default async function ({ scene }: Studio) {
  const s = scene();
  const camera = new PerspectiveCamera(70, 1.7, 0.03, 60);
  const carry = createCarry({ scene: s, camera, colliders: [], blockers: () => [] });
  // Not drawn, though a three.js raycaster still hits meshes with such a material.
  const unseen = new MeshBasicMaterial({ visible: false });
  const floor = new Mesh(new BoxGeometry(30, 0.02, 30), unseen);
  floor.position.y = -0.01; s.add(floor); carry.registerSurface(floor, { floor: true });
  const t = performance.now();
  for (let i = 0; i < 60; i++) {
    const j = makeJar(); setJarFill(j, i % 50, '#7f9a4c');
    j.position.set(-1 + 0.115 * (i % 20), 1.13, -1.2 - 0.2 * Math.floor(i / 20)); s.add(j);
    carry.registerMovable(j, { kind: 'item' });
  }
  for (let i = 0; i < 30; i++) { const b = makeBox('inne'); b.position.set(-3 + 0.5 * (i % 10), 0.34 * Math.floor(i / 10), 2); s.add(b); carry.registerMovable(b, { kind: 'box' }); }
  const types = Object.keys(FURNITURE);
  for (let i = 0; i < 50; i++) {
    const f = makeFurniture(types[i % types.length]); f.position.set(-6 + 1.2 * (i % 10), 0, -3 - Math.floor(i / 10)); s.add(f);
    // Each pad hangs on its piece of furniture and so moves along with it; its top lies exactly at
    // height `y`.
    for (const y of f.userData.surfY) { const p = new Mesh(new BoxGeometry(0.5, 0.02, 0.4), unseen); p.position.y = y - 0.01; f.add(p); carry.registerSurface(p, {}); }
    carry.registerMovable(f, { kind: 'furniture' });
  }
  // Nothing is rendered here, so the world matrices have to be brought up to date by hand before
  // the first query.
  s.updateMatrixWorld(true);
  console.warn('built', (performance.now() - t).toFixed(0), 'ms; things', carry.movables.size, 'surfaces', carry.surfaces.length);
  camera.position.set(0, 1.62, 0);
  const time = (name: string, n: number, f: (i: number) => void) => {
    // Fifty untimed calls first, so that warming up does not count in the average.
    for (let i = 0; i < 50; i++) f(i);
    const t0 = performance.now();
    for (let i = 0; i < n; i++) f(i);
    console.warn(name, ((performance.now() - t0) / n).toFixed(4), 'ms');
  };
  time('look at jars', 500, (i) => { camera.lookAt(-0.5 + i / 500, 1.15, -1.3); carry.lookMovable(); });
  time('look at floor', 500, (i) => { camera.lookAt(-0.5 + i / 500, 0, 0.8); carry.lookMovable(); });
  const things = [...carry.movables.values()];
  // Picks by order of registration: 0 to 59 are jars, 60 to 89 boxes, then furniture. Changing the
  // counts above shifts these indices.
  const jar = things[0], box = things[70], sofa = things.find((m) => m.opt.kind === 'furniture' && !carry.onTop(m).length)!;
  for (const m of [jar, box, sofa]) {
    carry.hold(m);
    time(`hold ${m.opt.kind}`, 500, (i) => { camera.lookAt(-0.5 + i / 500, 0, 0.8); carry.update(); });
    carry.stow();
  }
}
