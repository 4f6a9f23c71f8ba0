// Where posters hang. A saved place belongs to the ordinal among the posters that are up, and not to the poster.
import type { Mesh } from 'three';
import { DECOS } from '../core/items';
import { BACK_X, DOOR_X, ROOM } from '../core/layout';
import type { GameState, PosterPos } from '../core/types';
import { FRAME } from './doors';

/** Of walls, in the order in which they are filled. */
export const POSTER_PLACES: Required<PosterPos>[] = [
  { p: [-4.98, 1.55, -1.6], ry: Math.PI / 2, h: 0.62 },
  { p: [-4.98, 1.55, -0.4], ry: Math.PI / 2, h: 0.62 },
  { p: [4.98, 1.55, -1.6], ry: -Math.PI / 2, h: 0.62 },
  { p: [4.98, 1.55, -0.4], ry: -Math.PI / 2, h: 0.62 },
  { p: [-2.4, 2.32, -3.98], ry: 0, h: 0.42 },
  { p: [0, 2.32, -3.98], ry: 0, h: 0.42 },
  { p: [3.95, 2.32, -3.98], ry: 0, h: 0.42 },
];

/** Middles of the walls with doors in them. */
const DOORS = [
  { x: DOOR_X, z: ROOM.d / 2 + 0.12 },
  { x: BACK_X, z: -ROOM.d / 2 - 0.12 },
];
/** What hangs on either side of a wall is so near to its middle, m. */
const ON_WALL = 0.2;
const GAP = 0.01;

/** Moves a poster along its wall until it hangs beside a door's frame, which would cover its edge. */
export function besideDoors({ position, rotation, geometry }: Mesh) {
  if (!geometry.boundingBox) geometry.computeBoundingBox();
  const corner = geometry.boundingBox?.max;
  if (!corner || Math.abs(Math.sin(rotation.y)) > 0.1) return;
  for (const { x, z } of DOORS) {
    const off = position.x - x;
    const clear = FRAME.half + corner.x + GAP;
    const covered = Math.abs(off) < clear && position.y - corner.y < FRAME.top;
    if (covered && Math.abs(position.z - z) < ON_WALL) position.x = x + (off < 0 ? -clear : clear);
  }
}

const isPoster = (id: string) => DECOS[id]?.slot === 'wall';

/** Takes a decoration down. The other posters stay where they are, and the next one that is hung gets the free place. */
export function takeDown(g: Pick<GameState, 'decos' | 'decoPos'>, id: string) {
  const saved = g.decoPos ?? [];
  const posters = g.decos.filter(isPoster);
  const stay: PosterPos[] = [];
  const free: PosterPos[] = [];
  posters.forEach((poster, i) => {
    // More are not shown, and have no place.
    if (POSTER_PLACES[i]) (poster === id ? free : stay).push({ ...POSTER_PLACES[i], ...saved[i] });
  });
  if (free.length) g.decoPos = [...stay, ...free, ...saved.slice(posters.length)];
  g.decos = g.decos.filter((deco) => deco !== id);
}
