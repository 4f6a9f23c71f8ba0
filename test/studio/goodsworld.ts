import { emptyGame, openWorld } from '../../src/player/stuff.fixture';
import type { Studio } from './studio';

/** An empty game whose goods and furniture stand in the studio's light. */
export function openLitWorld({ scene }: Studio) {
  const world = openWorld();
  const { background, environment, environmentIntensity, children } = scene();
  Object.assign(world.scene, { background, environment, environmentIntensity });
  world.scene.add(...children);
  return { world, game: world.play(emptyGame()) };
}
