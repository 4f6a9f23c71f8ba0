// Cars that drive for tests.
import { Group, Object3D, Vector3 } from 'three';
import { vi } from 'vitest';
import { OFF } from './frame';
import { type CarRecord, createTraffic, type TrafficContext } from './traffic';

/** Half the width and half the length. */
export const HALF = { car: [0.8, 2], tram: [1.1, 6.3] } as const;

/** A street with one parked car of each name, and nobody in it. */
export function street(names = ['a', 'b', 'c'], more: Partial<TrafficContext['D']> = {}) {
  const model = (name: string) => {
    const o = new Object3D();
    o.name = name;
    o.rotation.y = 1;
    return o;
  };
  const D: TrafficContext['D'] = {
    world: new Group(),
    OFF,
    carSlots: names.map((name) => ({ model: model(name) })),
    peds: [],
    traffic: [],
    ...more,
  };
  const player = new Vector3(0, 0, -500);
  const click = vi.fn();
  const { update, cars } = createTraffic({ D, sfx: { click }, playerPos: () => player });
  return { D, player, click, update, cars };
}

/** Is the point within so much of the middle of a car or of a section of the tram? */
export function isIn(
  { position, rotation }: Object3D,
  x: number,
  z: number,
  [wide, long]: readonly [number, number],
) {
  const [dx, dz] = [x - position.x, z - position.z];
  const [sin, cos] = [Math.sin(rotation.y), Math.cos(rotation.y)];
  return Math.abs(dx * sin + dz * cos) < long && Math.abs(dx * cos - dz * sin) < wide;
}

/** Does the car reach into the other thing? */
export function touches({ g }: CarRecord, other: Object3D, half: readonly [number, number]) {
  const [sin, cos] = [Math.sin(g.rotation.y), Math.cos(g.rotation.y)];
  const [w, l] = HALF.car;
  return [-l, 0, l].some((f) =>
    [-w, w].some((side) =>
      isIn(other, g.position.x + f * sin + side * cos, g.position.z + f * cos - side * sin, half),
    ),
  );
}
