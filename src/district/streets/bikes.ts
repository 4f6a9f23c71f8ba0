// The parked bicycles and their stands: however many there are, they take four draw calls.
import { Euler, Group, Matrix4, type MeshStandardMaterial, Quaternion, Vector3 } from 'three';
import { parkMiller } from '../../core/rng';
import type { Collider } from '../../player/types';
import { params } from '../frame';
import { mat, mk } from '../kit';
import { many } from '../many';
import type { Site } from '../site';
import { bikePlaces } from './bikes-places';
import { bikeGeo, standGeo } from './bikes-shapes';

export interface BikeStand {
  x: number;
  z: number;
  /** Height of the ground, 0 when missing. */
  y?: number;
  /** Heading, 0 when missing: then a bicycle's front wheel is at +x. */
  ry?: number;
}
export interface Bike extends BikeStand {
  /** Roll about its length, in radians; 0.04 when missing. */
  lean?: number;
  basket?: boolean;
}

export interface BikesContext {
  world: Group;
  /** Gets a rectangle for each bicycle and each stand. */
  colliders: Collider[];
  list: readonly Bike[];
  racks: readonly BikeStand[];
}

/** Black ones are twice as likely. */
const COLORS = [
  '#1c1d1f',
  '#1c1d1f',
  '#2a3a33',
  '#3b4652',
  '#5a2328',
  '#6d6a63',
  '#20304a',
  '#8a8478',
  '#2f2a26',
  '#46553c',
];

/** Half the length and the width that a bicycle blocks, and half a stand's side. */
const LONG = 0.85;
const WIDE = 0.3;
const STAND = 0.1;
/** Their handlebars, on a pavement. */
const HIGH = 1.15;

/** The bicycles of the whole city; none with `norower` in the page's address. */
export function createBikes({ world, colliders }: Pick<Site, 'world' | 'colliders'>): Group | null {
  return params.has('norower') ? null : placeBikes({ world, colliders, ...bikePlaces() });
}

/** Nothing is added, stands neither, when there are no bicycles. */
export function placeBikes({ world, colliders, list, racks }: BikesContext): Group | null {
  if (!list.length) return null;
  const r = parkMiller(4242);
  const colors = list.map(() => COLORS[Math.floor(r() * COLORS.length)]);
  const places = list.map(placeOf);
  const baskets = places.filter((_, i) => list[i].basket);

  const { frame, dark, basket } = bikeGeo();
  const group = new Group();
  group.name = 'rowery';
  const inBaskets = many(
    mk(basket, mat({ color: '#6b5236', roughness: 0.9 })),
    baskets.length ? baskets : [new Matrix4()],
  );
  inBaskets.count = baskets.length;
  group.add(
    many(mk(frame, mat({ color: '#ffffff', roughness: 0.45, metalness: 0.35 })), places, colors),
    many(mk(dark, mat({ color: '#141414', roughness: 0.75, metalness: 0.2 })), places),
    inBaskets,
  );
  for (const { x, z, ry = 0 } of list) {
    const c = Math.abs(Math.cos(ry));
    block(x, z, LONG * c + WIDE * (1 - c), LONG * (1 - c) + WIDE * c);
  }
  if (racks.length) {
    const steel: MeshStandardMaterial = mat({ color: '#8e9396', roughness: 0.35, metalness: 0.7 });
    group.add(
      many(
        mk(standGeo(), steel),
        racks.map((rack) => placeOf({ ...rack, lean: 0 })),
      ),
    );
    for (const { x, z } of racks) block(x, z, STAND, STAND);
  }
  world.add(group);
  return group;

  function block(x: number, z: number, hx: number, hz: number) {
    colliders.push({ x0: x - hx, x1: x + hx, z0: z - hz, z1: z + hz, y1: HIGH });
  }
}

const ONE = new Vector3(1, 1, 1);

/** Turned first, then rolled about its own length. */
const placeOf = ({ x, z, y = 0, ry = 0, lean = 0.04 }: Bike) =>
  new Matrix4().compose(
    new Vector3(x, y, z),
    new Quaternion().setFromEuler(new Euler(lean, ry, 0, 'YXZ')),
    ONE,
  );
