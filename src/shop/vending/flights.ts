// Pieces in the air: into a lane, or out through the door to a customer. The door opens for them. The lanes count them at
// the start already, so that nothing is lost whatever happens meanwhile.
import { Mesh, type Object3D, type Scene, Vector3 } from 'three';
import type { Random } from '../../core/rng';
import type { FurnitureRecord } from '../../core/types';
import type { Furniture, Movable } from '../../player/types';
import { addTo, defOf } from './lanes';

/** Seconds. */
const IN = { time: 0.3, more: 0.06, door: 1.4 };
const OUT = { time: 0.55, door: 1.6 };
const ARC = 0.22;
const TILT = 0.6;
const SPIN = 4;
/** Where a sold piece goes, from its slot, in the machine's frame. */
const HANDED = new Vector3(0, 0.08, 0.55);
/** From this part of its way on a sold piece vanishes. */
const VANISH = 0.6;

const OPEN = -1.25;
const SWING = 7;
const SHUT = 0.002;

interface Flight {
  piece: Mesh;
  from: Vector3;
  to: Vector3;
  t: number;
  time: number;
  /** Into a lane. The record is kept as it was at the start: a load gives the machine another one. */
  into?: { m: Furniture; f: FurnitureRecord; lane: number; slot: number; spin: number };
}

interface Context {
  scene: Scene;
  random: Random;
  inWorld: (m: Movable) => boolean;
  /** A piece has found its place. */
  onArrive: () => void;
}

export function createFlights({ scene, random, inWorld, onArrive }: Context) {
  const flights: Flight[] = [];
  /** Pieces wait here, unseen, for their next flight: the scene keeps its number of objects. */
  const idle: Mesh[] = [];
  const doors = new Map<Furniture, { hinge: Object3D; left: number }>();

  function launch(m: Furniture, id: string, from: Vector3, time: number): Flight {
    const { geo, mat } = defOf(m.rec);
    const piece = idle.pop() ?? newPiece();
    piece.geometry = geo;
    piece.material = mat(id);
    piece.position.copy(from);
    piece.rotation.set(0, 0, 0);
    piece.scale.setScalar(1);
    piece.visible = true;
    const flight = { piece, from: from.clone(), to: new Vector3(), t: 0, time };
    flights.push(flight);
    return flight;
  }

  function newPiece() {
    const piece = new Mesh();
    piece.userData.noStyle = piece.userData.noCollide = true;
    scene.add(piece);
    return piece;
  }

  function openDoor(m: Furniture, seconds: number) {
    const door = doors.get(m);
    const hinge = door?.hinge ?? m.obj.getObjectByName('vdoor');
    if (hinge) doors.set(m, { hinge, left: Math.max(door?.left ?? 0, seconds) });
  }

  function moveIn(flight: Flight, { m, f, lane, slot, spin }: NonNullable<Flight['into']>) {
    const { piece, from, to } = flight;
    if (inWorld(m) && m.rec === f) slotAt(m, lane, Math.min(slot, defOf(f).cap - 1), to);
    else flight.t = 1;
    const t = Math.min(1, flight.t);
    piece.position.lerpVectors(from, to, t * t * (3 - 2 * t));
    piece.position.y += ARC * Math.sin(Math.PI * t);
    piece.rotation.set(TILT * Math.sin(Math.PI * t), spin * (1 - t), 0);
  }

  function moveOut({ piece, from, to, t }: Flight) {
    piece.position.lerpVectors(from, to, Math.min(1, t));
    piece.scale.setScalar(Math.max(0.01, Math.min(1, (1 - t) / (1 - VANISH))));
  }

  function swing(dt: number) {
    for (const [m, door] of doors) {
      door.left -= dt;
      const away = (door.left > 0 ? OPEN : 0) - door.hinge.rotation.y;
      door.hinge.rotation.y += away * Math.min(1, SWING * dt);
      if (door.left > 0 || Math.abs(door.hinge.rotation.y) > SHUT) continue;
      door.hinge.rotation.y = 0;
      doors.delete(m);
    }
  }

  return {
    /** A piece flies from a point of the world into a lane that has room. */
    launchIn(m: Furniture, lane: number, id: string, from: Vector3) {
      const f = m.rec;
      const slot = addTo(f, lane, id);
      const flight = launch(m, id, from, IN.time + IN.more * random());
      flight.to.copy(from);
      flight.into = { m, f, lane, slot, spin: SPIN * (2 * random() - 1) };
      openDoor(m, IN.door);
    },

    /** The front piece of a lane flies to a customer. */
    launchOut(m: Furniture, lane: number, id: string) {
      const flight = launch(m, id, slotAt(m, lane, 0, start), OUT.time);
      const [x, y, z] = defOf(m.rec).lanes[lane].p;
      m.obj.localToWorld(flight.to.set(x, y, z).add(HANDED));
      openDoor(m, OUT.door);
    },

    /** Every frame. */
    update(dt: number) {
      for (let i = flights.length - 1; i >= 0; i--) {
        const flight = flights[i];
        const { into, piece } = flight;
        flight.t += dt / flight.time;
        if (into) moveIn(flight, into);
        else moveOut(flight);
        if (flight.t < 1) continue;
        flights.splice(i, 1);
        piece.visible = false;
        idle.push(piece);
        if (into) onArrive();
      }
      swing(dt);
    },

    get any() {
      return flights.length > 0;
    },
    /** Pieces on their way into a lane. */
    coming: (f: FurnitureRecord, lane: number) =>
      flights.reduce((n, { into }) => (into?.f === f && into.lane === lane ? n + 1 : n), 0),
  };
}

const start = new Vector3();

/** Where a slot of a machine is in the world. */
function slotAt({ obj, rec }: Furniture, lane: number, slot: number, out: Vector3): Vector3 {
  const { p, d } = defOf(rec).lanes[lane];
  obj.updateWorldMatrix(true, false);
  return obj.localToWorld(out.set(p[0] + slot * d[0], p[1] + slot * d[1], p[2] + slot * d[2]));
}
