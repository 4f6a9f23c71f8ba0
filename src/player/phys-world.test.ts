/*
 * Walks the player into a stack of three boxes and logs what follows: the kicks, which are handed
 * on to the loose things, and the boxes' positions.
 */
import { test } from 'vitest';
import { openPhysics } from './phys.fixture';
import { createKicks } from './phys-kicks';

test('stack', async () => {
  const w = await openPhysics();
  const s: [number, number, number] = [0.46, 0.34, 0.38];
  const a = w.thing(s, [0.6, 0.002, 1.4], { type: 'box', kg: 2.8 });
  // Each box starts 0.342 above the last: its height of 0.34 and a gap of 2 mm.
  const b = w.thing(s, [0.62, 0.344, 1.42], { type: 'box', kg: 2.8 });
  const c = w.thing(s, [0.58, 0.686, 1.38], { type: 'box', kg: 2.8 });
  const kicks = createKicks(w.ctx, (m, how) => {
    console.log(
      'kick',
      [a, b, c].indexOf(m),
      how.v?.toArray().map((v) => v.toFixed(2)),
    );
    w.loose.add(m, how);
  });
  w.player.set(0.6, 0, 3.2);
  let n = 0;
  w.run(1.6, () => {
    // 0.07 a call: twenty calls lead from 3.2 to 1.8.
    if (w.player.z > 1.85) w.player.z -= 4.2 / 60;
    kicks(1 / 60);
    if (n++ % 4 === 0)
      console.log(
        n,
        [a, b, c]
          .map((m) =>
            m.obj.position
              .toArray()
              .map((v) => v.toFixed(2))
              .join(','),
          )
          .join(' | '),
      );
  });
});
