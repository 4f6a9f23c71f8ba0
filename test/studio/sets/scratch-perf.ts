/*
 * Measures in milliseconds how long the physics takes when a carton is thrown. Each of twelve
 * rounds takes a carton in hand, charges and releases it, then times the release together with its
 * first step, and the 300 steps after it one by one. Steps with nothing newly thrown are timed
 * last, for comparison.
 */
import { emptyRoom } from '../growroom';
import type { Studio } from '../studio';
import { jar, carton, openRoom } from './phys';
import type { Movable } from '../../../src/player/types';
export default async function perf(studio: Studio) {
  const room = await openRoom(studio);
  const state = emptyRoom();
  state.inv.jars = [];
  for (let i = 0; i < 40; i++) state.inv.jars.push(jar(1000 + i, null));
  // Two rows of four: carton 705 has i = 5 and stands at x -2.9, z 1.65.
  for (let i = 0; i < 8; i++) state.boxes.push(carton(700 + i, [-3.4 + 0.5 * (i % 4), 0.002, 1.2 + 0.45 * Math.floor(i / 4)]));
  await room.show(state);
  room.stuff.sync();
  // Nothing has been rendered yet, so world matrices must be brought up to date by hand.
  room.W.scene.updateMatrixWorld();
  const firsts: number[] = [], rest: number[] = [], cols: number[] = [];
  for (let k = 0; k < 12; k++) {
    // Twelve rounds share eight cartons, so b700 to b703 are thrown a second time from wherever
    // they came to rest.
    const m = room.stuff.objs.get(`b70${k % 8}`) as Movable;
    room.W.camera.position.set(-3, 1.62, 2.4);
    room.W.camera.lookAt(-4.7, 1.1, 2.2);
    room.stuff.carry.hold(m); room.stuff.update();
    room.phys.startCharge(); room.phys.step(0.05);
    // The clock starts after the charging, so only the release and the step that follows it are
    // counted.
    const a = performance.now();
    room.phys.releaseCharge();
    room.phys.step(1 / 60);
    firsts.push(performance.now() - a);
    for (let i = 0; i < 300; i++) { const b = performance.now(); room.phys.step(1 / 60); rest.push(performance.now() - b); }
  }
  const idle: number[] = [];
  // Twenty steps per reading, divided by 20, because a single idle step may be too short for the
  // clock.
  for (let i = 0; i < 200; i++) { const b = performance.now(); for (let j = 0; j < 20; j++) room.phys.step(1 / 60); idle.push((performance.now() - b) / 20); }
  // Sorts the list in place, so the order of measurement is lost after the first call. With 3600
  // values p95 is the one at index floor(0.95 · 3599) = 3419.
  const q = (l: number[], p: number) => l.sort((x, y) => x - y)[Math.floor(p * (l.length - 1))].toFixed(3);
  console.warn('first', firsts.map((v) => v.toFixed(1)).join(' '), 'rest median', q(rest, 0.5), 'p95', q(rest, 0.95), 'idle', q(idle, 0.5), room.told.length);
}
