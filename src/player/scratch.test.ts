/*
 * Sets a small light thing loose beside a jar and prints up to 60 samples of the jar's body while
 * it isn't still: state, calm steps, sleep, velocity, spin and x; nothing is asserted, so the
 * output is for reading.
 */
import { test } from 'vitest';
import { openPhysics } from './phys.fixture';

test('creep', async () => {
  const w = await openPhysics();
  const [j] = [[-0.118, 0.03]].map(([x, z]) => w.thing([0.106, 0.172, 0.106], [x, 0.002, z], { type: 'jar', kg: 0.6, round: true, frag: 4.2 }));
  const m = w.thing([0.05, 0.05, 0.05], [0, 0.3, 0], { kg: 0.05 });
  w.loose.add(m);
  const out: string[] = [];
  const b = () => (w.loose as any).bodies.get(j);
  w.run(6, (t) => {
    const q = b();
    if (!q || q.state === 'still') return;
    const v = q.rb.linvel(), o = q.rb.angvel();
    if (out.length < 60) out.push(`${t.toFixed(3)} ${q.state} ${q.calm} ${q.rb.isSleeping()} v ${v.x.toFixed(3)} ${v.y.toFixed(3)} ${v.z.toFixed(3)} w ${o.x.toFixed(2)} ${o.y.toFixed(2)} ${o.z.toFixed(2)} x ${q.at.x.toFixed(4)}`);
  });
  console.log(out.join('\n'));
});
