// Takes away what stands between the camera and the room: walls with their doors and posters, the tents' panels, and
// lamps before the selected plant.
import { Box3, type Camera, type Group, type Object3D, Ray, Vector3 } from 'three';
import { TENT } from '../core/layout';
import type { LampSlot, PotGroup, TentRecord } from './types';
import type { WallRecord } from './walls';

/** A poster hangs on the wall whose plane is this near. */
const ON_WALL = 0.1;
/** The camera is taken to be in a tent from this far outside on. */
const MARGIN = 0.05;
/** A plant is wider than the line of sight to it. */
const BESIDE = 0.12;
/** Shares of the plant's height that are to be seen. */
const SEEN = [0.4, 0.7, 1];

/** How far in front of the plane through `c` a point is. */
const before = (p: Vector3, c: Vector3, n: Vector3) =>
  (p.x - c.x) * n.x + (p.y - c.y) * n.y + (p.z - c.z) * n.z;

const sight = new Ray();
const box = new Box3();
const point = new Vector3();

/** The lamp hangs between the eye and the plant of this place. */
function covers({ g, housing }: LampSlot, eye: Vector3, { g: place, hit }: PotGroup): boolean {
  box.setFromCenterAndSize(g.position, housing.scale).expandByScalar(BESIDE);
  if (box.containsPoint(eye)) return true;
  for (const share of SEEN) {
    // What a click on the place hits reaches from the floor to above the plant.
    point.copy(place.position);
    point.y += share * hit.scale.y;
    const distance = point.distanceTo(eye);
    sight.set(eye, point.sub(eye).normalize());
    if (sight.intersectBox(box, point) && point.distanceTo(eye) < distance) return true;
  }
  return false;
}

const isSelected = ({ sel }: PotGroup) => sel.visible;

interface Hidden {
  walls: WallRecord[];
  tents: TentRecord[];
  posters: Group;
  lamps: LampSlot[];
  pots: PotGroup[];
}

export function createHiding(camera: Camera, { walls, tents, posters, lamps, pots }: Hidden) {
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
    const selected = all ? undefined : pots.find(isSelected);
    for (const lamp of lamps)
      lamp.body.visible = Boolean(lamp.detail) && !(selected && covers(lamp, eye, selected));
  };
}
