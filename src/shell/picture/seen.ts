// What is drawn from where the player stands: behind shut doors the city or the grow room is left out of the picture.
import {
  Box3,
  Camera,
  DirectionalLight,
  Frustum,
  Group,
  Light,
  Matrix4,
  Mesh,
  type Object3D,
  Sphere,
  Vector3,
} from 'three';
import { DOOR_W, DOOR_X, inGrow, OFF, WALL } from '../../core/layout';
import type { DistrictApi } from '../../district/district';
import { SHOPG } from '../../district/frame';
import { inShop } from '../../district/ground';
import { parts } from '../parts';
import { view } from '../view';
import { AJAR, doors, moveDoors, type Point, towards } from './doors';
import { growSight, TO_HALL, TO_YARD } from './doorway';
import { makeHider } from './hider';
import { quality } from './quality';
import { drawApart, drawStill, placeAt, places } from './still';

/** Metres that the camera sees. */
export const FAR = { room: 80, city: 260 };

/** Swings the doors and decides what is drawn from the camera's place `p`, while walking in a city. */
export function updateDoors(p: Point, dt: number) {
  moveDoors(p, dt);
  const inside = inGrow(p);
  doors.inside = towards(doors.inside, inside, 3 * dt);
  setDistVisible(!inside || doors.a >= AJAR || doors.b >= AJAR);
  const fromHall = doors.a > AJAR && Math.abs(p.x) < 6.4 && p.z < OFF.z + 8.3;
  const fromYard = doors.b > AJAR && Math.abs(p.x) < 12 && p.z > -20 && p.z < -3.9;
  showGrow(inside || fromHall || fromYard);
}

// The city

/** The city is there and is being drawn. */
export const distOn = () => parts.D?.world.visible ?? false;

export function setDistVisible(on: boolean) {
  if (parts.D) parts.D.world.visible = on;
}

/** The city and its sky come with walking and go with it; what is seen around the room without them does not. */
export function viewDistrict(on: boolean) {
  const { D, W } = parts;
  W.surround.visible = !on;
  if (!D) return;
  setDistVisible(on);
  D.applySky(on);
  W.camera.far = on ? FAR.city : FAR.room;
  W.camera.updateProjectionMatrix();
}

// The picture

let growShown = true;

export function showGrow(on: boolean) {
  growShown = on;
}

export const growHidden = () => !growShown;

const hider = makeHider();

/**
 * Hides what stands on one side of the grow room's walls. Groups at the origin are no things but hold some, which may be
 * elsewhere; what is not in one place, like snow, carries the mark `everywhere` and belongs outside, unless it hides its
 * parts by itself: then its mark is `bothSides`. The doors are seen from both sides. `scattered`: what is everywhere goes
 * with the outside. `hide` may leave some of a thing.
 */
function hideSide(inside: boolean, things: Object3D[], scattered = true, hide = hider.hide) {
  const { door, door2 } = parts.W;
  for (const o of things) {
    if (o === door || o === door2 || o === parts.distLights) continue;
    if (o instanceof Light || o instanceof Camera) continue;
    if (o.userData.bothSides) continue;
    const { x, z } = o.position;
    if (o.userData.everywhere) {
      if (!inside && scattered) hider.hide(o);
    } else if (o instanceof Group && x === 0 && z === 0) hideSide(inside, o.children, scattered, hide);
    else if (inGrow(o.position, WALL) === inside) hide(o);
  }
}

/** Without shadows the sun would shine through the roof as soon as a door opens. */
function dimSun(lights: Group) {
  for (const light of lights.children) {
    if (!(light instanceof DirectionalLight)) continue;
    const { intensity } = light;
    hider.hide(light);
    light.intensity = intensity * (1 - doors.inside);
  }
}

const frustum = new Frustum();
const toScreen = new Matrix4();

/** The shop's front, the only wall of the hall through which the street is seen. */
const FRONT = { halfWidth: 5.6, z: OFF.z + 8.3 };
/** Its glass in pieces of a metre: something so wide and close by would seem to be in sight from anywhere. */
const PANES = Array.from({ length: 12 }, (_, i) =>
  new Box3().setFromCenterAndSize(new Vector3(i - 5.5, 1.6, FRONT.z - 0.2), new Vector3(1, 3.2, 0.1)),
);

/** Some of the front that belongs to the hall is in the picture. */
function frontInSight() {
  for (const pane of PANES)
    if (pane.max.x > SHOPG.xL && pane.min.x < SHOPG.xR && frustum.intersectsBox(pane)) return true;
  return false;
}

/** The line of sight from `p` through the hall's door reaches the shop's front, and not just a side wall. */
function facesFront(p: Vector3) {
  const reach = (FRONT.z - p.z) / (TO_HALL.max.z - p.z);
  const x = (edge: number) => p.x + (edge - p.x) * reach;
  return x(TO_HALL.min.x) < FRONT.halfWidth && x(TO_HALL.max.x) > -FRONT.halfWidth;
}

/** In the hall, or in its doorway to the grow room: on the way through, the sun would flash up between the door's boards. */
const inHall = (p: Vector3) => inShop(p) || (Math.abs(p.x - DOOR_X) < DOOR_W && p.z >= 4 && p.z < 4.3);

/** Indoors the streets show only through the shop's front and open doors. */
function cityInSight(camera: Camera): 'nothing' | 'hall' | 'all' {
  const hall = inHall(camera.position);
  if (!hall && !inGrow(camera.position)) return 'all';
  camera.updateMatrixWorld();
  frustum.setFromProjectionMatrix(
    toScreen.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
  );
  if (hall) return frontInSight() ? 'all' : 'hall';
  if (doors.b >= AJAR && frustum.intersectsBox(TO_YARD)) return 'all';
  if (doors.a < AJAR || !frustum.intersectsBox(TO_HALL)) return 'nothing';
  return facesFront(camera.position) ? 'all' : 'hall';
}

/** Half the width of the whole hall between its outer walls. */
const HALL = 6;

/** Leaves out what stands in the streets. What is all over the city stands at its origin. */
function hideStreets({ world, house }: DistrictApi) {
  for (const o of world.children) {
    const { x, z } = o.position;
    const inside = Math.abs(x) < HALL && z > -2 && z + OFF.z < FRONT.z && (x !== 0 || z !== 0);
    if (!inside && !house.has(o)) hider.hide(o);
  }
}

/** The city is left out of this picture, though a door is open. */
let leftOut = false;
/** So is the sun, and its shadows are no longer those of the street. */
let sunless = false;

/** At quality high houses keep the sun out, and where they are not drawn it has to be off. */
function hideSun(lights: Group, off: boolean) {
  if (off) {
    for (const light of lights.children) if (light instanceof DirectionalLight) hider.hide(light);
  } else if (sunless) parts.W.renderer.shadowMap.needsUpdate = true;
  sunless = off;
}

/**
 * Just before drawing, when everybody has moved and lit their things; `showUnseen` has to follow. `around`: also what
 * the player would see after turning round stays.
 */
export function hideUnseen(around = false) {
  const { D, distLights, W } = parts;
  showUnseen();
  if (D && distLights && !D.world.visible) hider.hide(distLights);
  else if (D && distLights) {
    const { shadow } = quality.Q;
    // Through the back door the sun also shines on what is seen with one's back to it.
    const sunny = shadow && doors.b >= AJAR;
    const seen = view.walk && !sunny && !around ? cityInSight(W.camera) : 'all';
    if (shadow) hideSun(distLights, seen !== 'all');
    else dimSun(distLights);
    leftOut = seen === 'nothing';
    if (leftOut) setDistVisible(false);
    else if (seen === 'hall') hideStreets(D);
    else if (view.walk && !around) for (const o of D.outOfSight(shadow)) hider.hide(o);
  }
  if (!growShown) {
    hideSide(true, W.scene.children);
    // Each door faces away from the other one's side.
    hider.hide(W.camera.position.z < 0 ? W.door : W.door2);
  }
  // Seen from outside, goods in the hall or the yard would float in the dark around the room. From within they are behind
  // walls and shut doors, but glass that broke and patches under furniture also lie in here.
  const outside = view.walk && distOn();
  if (!outside) hideSide(false, W.scene.children, !view.walk || view.closeUp);
  const hall = !outside || hallSeen(around);
  sight = outside && growShown && !around && !view.closeUp ? growSight(W.camera.position) : null;
  drawStill(outside, growShown, hall, sight);
  if (sight) hideBeside();
  if (!hall) hideHall();
}

/** From the streets, or through the grow room's doors. */
const hallSeen = (around: boolean) =>
  around || growShown || inHall(parts.W.camera.position) || parts.D?.hallInSight() !== false;

/** What shows of the grow room through its door to the hall; nothing while all of it may. */
let sight: Frustum | null = null;
const ball = new Sphere();

/** Leaves out what of the grow room is not in sight. */
function hideBeside() {
  for (const { g, bound } of parts.views) {
    if (!bound || !g.visible) continue;
    ball.set(bound.c, bound.r).translate(g.position);
    if (!sight?.intersectsSphere(ball)) hider.hide(g);
  }
  hideSide(true, parts.W.scene.children, true, hideParts);
}

/** A lamp shines to where it is not seen itself. */
function hideParts(o: Object3D) {
  if (!o.visible || o instanceof Light) return;
  // It may be new, or have moved since the last picture.
  o.updateWorldMatrix(false, false);
  for (const child of o.children) hideParts(child);
  if (o instanceof Mesh && o.frustumCulled && !o.children.length && !sight?.intersectsObject(o))
    hider.hide(o);
}

/** The hall's things that are not drawn with others. Its lamps shine out all the same. */
function hideHall() {
  for (const { obj } of parts.stuff.objs.values())
    if (obj.visible && placeAt(obj.position) === places.hall && !hider.isLit(obj)) hider.hide(obj);
}

/** Everything on the player's side of the doors, also what cannot be seen just now. */
export function thingsHere(): Object3D[] {
  const here: Object3D[] = [];
  const add = (o: Object3D) => {
    if (hider.hides(o)) return;
    here.push(o);
    for (const child of o.children) add(child);
  };
  // A door that is about to open counts as open.
  if (view.walk) updateDoors(parts.fps.player.pos, 1);
  hideUnseen(true);
  add(parts.W.scene);
  showUnseen();
  return here;
}

export function showUnseen() {
  drawApart();
  hider.show();
  if (leftOut) setDistVisible(true);
  leftOut = false;
}
