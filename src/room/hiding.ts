// Takes away what stands between the camera and the room: walls with their doors and posters, and the tents' panels.
import type { Camera, Group, Object3D, Vector3 } from 'three';
import { TENT } from '../core/layout';
import type { TentRecord } from './types';
import type { WallRecord } from './walls';

/** A poster hangs on the wall whose plane is this near. */
const ON_WALL = 0.1;
/** The camera is taken to be in a tent from this far outside on. */
const MARGIN = 0.05;

/** How far in front of the plane through `c` a point is. */
const before = (p: Vector3, c: Vector3, n: Vector3) =>
  (p.x - c.x) * n.x + (p.y - c.y) * n.y + (p.z - c.z) * n.z;

export function createHiding(camera: Camera, walls: WallRecord[], tents: TentRecord[], posters: Group) {
  function wallOf({ position }: Object3D) {
    for (const wall of walls) {
      const { c, n } = wall;
      if (Math.abs(n.x ? position.x - c.x : position.z - c.z) < ON_WALL) return wall;
    }
  }

  /** Every frame. With `all` every wall shows. */
  return function updateWalls(all = false) {
    const eye = camera.position;
    for (const { m, n, c } of walls) {
      const shown = all || before(eye, c, n) >= 0;
      m.visible = shown;
      const door = m.userData.door as Object3D | undefined;
      if (door) door.visible = shown;
    }
    for (const poster of posters.children) {
      if (!poster.userData.wallDeco) continue;
      const wall = wallOf(poster);
      if (wall) poster.visible = wall.m.visible;
    }
    for (const { g, panels } of tents) {
      const inside =
        Math.abs(eye.x - g.position.x) < TENT.w / 2 + MARGIN &&
        Math.abs(eye.z - g.position.z) < TENT.d / 2 + MARGIN &&
        eye.y < TENT.h;
      for (const panel of panels) panel.g.visible = !inside && before(eye, panel.c, panel.n) <= 0;
    }
  };
}
