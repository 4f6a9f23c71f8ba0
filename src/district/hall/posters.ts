// Posters on the hall's side walls go where these go. The shell hangs them up from the game's records, in groups of the
// scene, and may do so anew at any time.
import type { Object3D } from 'three';
import { ROOM_X } from '../building/bays';
import { OFF } from '../frame';
import type { WallSide } from '../interior/walls';
import type { DistrictContext } from '../site';

/** Metres from the middle of a wall to what hangs on it, be it on one of the shop's own pictures. */
const NEAR = 0.25;
/** Both ends of the walls, without the piers of the front. */
const [Z0, Z1] = [OFF.z - 1.95, OFF.z + 7.8];

/** Does something hang on the side wall at `wall`, facing the hall? */
function hangs(side: WallSide, wall: number, x: number, z: number, ry: number): boolean {
  const inwards = side === 'L' ? 1 : -1;
  const away = (x - OFF.x - wall) * inwards;
  return away > 0 && away < NEAR && Math.sin(ry) * inwards > 0.9 && z > Z0 && z < Z1;
}

export function createHallPosters({ scene, posters }: Pick<DistrictContext, 'scene' | 'posters'>) {
  /** How far a poster is from where it will hang when its wall has arrived. */
  const behind = new WeakMap<Object3D, number>();

  /** Puts those that will hang on the wall at `to` as far from there as the wall is now, at `x`. */
  function follow(side: WallSide, x: number, to: number) {
    for (const group of scene.children) {
      for (const o of group.children) {
        if (!o.userData.wallDeco) continue;
        const last = behind.get(o) ?? 0;
        if (!hangs(side, to, o.position.x - last, o.position.z + group.position.z, o.rotation.y)) continue;
        o.position.x += x - to - last;
        behind.set(o, x - to);
      }
    }
  }

  /** In the game they are on the wall's new place at once, for it may be saved while the wall is on its way. */
  function moveTo(side: WallSide, from: number, to: number) {
    for (const poster of posters())
      if (poster && hangs(side, from, poster.p[0], poster.p[2], poster.ry)) poster.p[0] += to - from;
    for (const group of scene.children) {
      for (const o of group.children) {
        const { x, z } = o.position;
        if (o.userData.wallDeco && hangs(side, from, x, z + group.position.z, o.rotation.y))
          behind.set(o, from - to);
      }
    }
  }

  return {
    follow,
    moveTo,
    /** Brings along what still hangs where the walls stood at lower levels. */
    catchUp(level: number) {
      for (let before = 1; before < level; before++) {
        (['L', 'R'] as const).forEach((side, i) => {
          const [from, to] = [ROOM_X[before][i], ROOM_X[level][i]];
          if (from === to) return;
          moveTo(side, from, to);
          follow(side, to, to);
        });
      }
    },
  };
}
