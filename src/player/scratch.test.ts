import { Vector3 } from 'three';
import { test } from 'vitest';
import { openPhysics } from './phys.fixture';

test('wall', async () => {
  const w = await openPhysics();
  w.walls.push({ x0: -5, x1: 5, z0: 3.98, z1: 4.12 });
  const j = w.thing([0.106, 0.172, 0.106], [3.2, 1.3, 2.1], { type: 'jar', kg: 0.6, round: true, frag: 4.2 });
  w.loose.add(j, { v: new Vector3(0.3, -0.6, 8), spin: new Vector3(-5, 0, 0) });
  w.run(0.4, (t) => console.log(t.toFixed(3), j.obj.position.toArray().map((v) => v.toFixed(2)).join(' ')));
  console.log(w.broken.map((b) => [b.v, b.wreck?.at.toArray(), b.wreck?.v.toArray()]));
});
