// Cacti in a scene of their own, with a player who can aim, press keys and pay.
import { PerspectiveCamera, Scene, Vector3 } from 'three';
import { esc } from '../core/ledger';
import { newState } from '../core/state/newgame';
import { createCacti } from './cactus';
import { SLOTS } from './cactus/rack';
import type { CactusState } from './cactus/state';

export function openCacti(mode: 'ogrod' | 'kariera' = 'ogrod') {
  const scene = new Scene();
  const camera = new PerspectiveCamera();
  const said: string[] = [];
  const booked: [number, string, string][] = [];
  const screens: boolean[] = [];
  const world = {
    game: newState(false, mode),
    /** Calendar days; 4 is the beginning of July. */
    now: 4,
    cash: 1000,
    chance: 0.5,
  };
  const cacti = createCacti({
    scene,
    camera,
    G: () => world.game,
    toast: (text, ok = true) => said.push(`${ok ? '' : '! '}${text}`),
    esc,
    save() {},
    cal: () => world.now,
    money: {
      spend(amount, category, note) {
        if (world.cash < amount) return false;
        world.cash -= amount;
        booked.push([-amount, category, note]);
        return true;
      },
      earn(amount, category, note) {
        world.cash += amount;
        booked.push([amount, category, note]);
      },
    },
    openUI: (on) => screens.push(on),
    random: () => world.chance,
  });
  cacti.update(0);

  const target = new Vector3();
  /** Looks at a place from the aisle. */
  function aim(i: number) {
    const { big, x, y } = SLOTS[i];
    if (big) target.set(4.66, 0.33, SLOTS[i].z);
    else target.set(4.76, y + 0.06, x - 1.86);
    camera.position.set(4.1, 1.5, target.z);
    camera.lookAt(target);
    camera.updateMatrixWorld();
    return cacti.nearest();
  }

  return {
    world,
    cacti,
    scene,
    said,
    booked,
    screens,
    aim,
    get state() {
      return world.game.cact as CactusState;
    },
    /** What is said while the key is pressed at the place. */
    press(i: number, key: string) {
      said.length = 0;
      const near = aim(i);
      if (key === 'E') near?.act?.();
      else near?.key?.[`Key${key}`]?.();
      return said.join('\n');
    },
    text: (i: number) => aim(i)?.text.replace(/<\/?(b|span|kbd)[^>]*>/g, '') ?? '',
    pass(days: number) {
      said.length = 0;
      world.now += days;
      cacti.update(0, 1);
      return said.join('\n');
    },
  };
}
