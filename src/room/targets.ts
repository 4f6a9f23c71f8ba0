// What the crosshair and the pointer hit without seeing it: targets to use things by, and plates to set things down on.
import { BoxGeometry, type BufferGeometry, Mesh, MeshBasicMaterial, type Object3D } from 'three';
import { ROOM } from '../core/layout';
import { once } from './lazy';
import type { ClickTarget, PlacementSurface, TargetKind } from './types';

/** Rays hit a mesh whose material is invisible, but not an invisible mesh. */
export const unseen = once(() => new MeshBasicMaterial({ visible: false }));

/** How far the target of a pot place reaches above its plant. */
export const TARGET_MARGIN = 0.12;

const PLATE = 0.02;

/** A plate on which things can be set down; its top lies at `top`. */
export function plate(w: number, d: number, x: number, top: number, z: number): Mesh {
  const mesh = new Mesh(new BoxGeometry(w, PLATE, d), unseen());
  mesh.position.set(x, top - PLATE / 2, z);
  return mesh;
}

export function clickTarget(kind: TargetKind, geometry: BufferGeometry, id?: number): ClickTarget {
  const target = new Mesh(geometry, unseen()) as unknown as ClickTarget;
  target.userData = id === undefined ? { kind } : { kind, id };
  return target;
}

type Triple = [x: number, y: number, z: number];

/** A box that stands for a piece of furniture, in its frame. */
export function boxTarget(kind: TargetKind, parent: Object3D, size: Triple, centre: Triple): ClickTarget {
  const target = clickTarget(kind, new BoxGeometry(...size));
  target.position.set(...centre);
  parent.add(target);
  return target;
}

interface Furniture {
  shelf: Object3D;
  desk: Object3D;
  dry: Object3D;
  /** Size of the shelf and heights of its boards, from the bottom up. */
  SH: { w: number; d: number; levels: number[] };
}

export function placementSurfaces(scene: Object3D, { shelf, desk, dry, SH }: Furniture): PlacementSurface[] {
  const surface = (name: string, on: Object3D, w: number, d: number, top: number, x = 0, z = 0) => {
    const mesh = plate(w, d, x, top, z);
    on.add(mesh);
    return { name, mesh };
  };
  const boards = SH.levels.map((y, i) =>
    surface(`regał, półka ${SH.levels.length - i}`, shelf, SH.w, SH.d, y + 0.01),
  );
  return [
    { ...surface('podłoga', scene, ROOM.w - 0.06, ROOM.d - 0.06, 0), floor: true },
    ...boards,
    surface('biurko', desk, 1.4, 0.7, 0.77),
    surface('stolik do trymowania', dry, 0.55, 0.42, 0.735, -1.25, 0.05),
  ];
}
