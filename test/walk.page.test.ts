import { test } from 'vitest';
import { openGame } from './game.fixture';

test('probe', { timeout: 240_000 }, async () => {
  const t = performance.now();
  const game = await openGame(1000, 500);
  console.log('boot', performance.now() - t);
  await game.start(false, true);
  console.log('start', performance.now() - t, game.view.walk, game.fps.player.pos.toArray().join());
  for (const m of game.stuff.carry.movables.values())
    console.log(m.id, m.opt.name, m.obj.position.toArray().map((v) => v.toFixed(2)).join(), JSON.stringify(m.col));
  console.log(JSON.stringify(game.fps.colliders), JSON.stringify(game.statics()));
});
