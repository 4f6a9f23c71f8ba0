// Many small equal things that fall, lie around and go: one draw call for each kind, none while there are no pieces.
import type * as Rapier from '@dimforge/rapier3d-compat';
import {
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  DynamicDrawUsage,
  InstancedMesh,
  type Material,
  Matrix4,
  type Quaternion,
  Vector3,
} from 'three';

export interface Piece {
  /** None for what doesn't fall, and once it lies still. */
  rb: Rapier.RigidBody | null;
  at: Vector3;
  turn: Quaternion;
  size: Vector3;
}

export interface PiecesOptions {
  /** The oldest piece makes room for one more. */
  most: number;
  /** Seconds until a piece begins to go. */
  stays: number;
  /** Seconds in which it grows to its size. */
  grows?: number;
}

/** Seconds in which a piece shrinks away, and those after which it lies where it is. */
const GOES = 0.8;
const FALLS = 3;

export function createPieces(shape: BufferGeometry, material: Material, options: PiecesOptions) {
  const { most, stays, grows = 0 } = options;
  const mesh = new InstancedMesh(shape, material, most);
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  for (let i = 0; i < most; i++) {
    mesh.setMatrixAt(i, GONE);
    mesh.setColorAt(i, tint.set('#ffffff'));
  }
  mesh.visible = mesh.frustumCulled = false;
  mesh.raycast = () => {};
  mesh.userData.noStyle = true;
  const pieces: ((Piece & { age: number }) | null)[] = Array(most).fill(null);
  let next = 0;
  let falling = 0;

  function land(piece: Piece) {
    if (!piece.rb) return;
    api.world?.removeRigidBody(piece.rb);
    piece.rb = null;
    falling--;
  }

  function draw(i: number, scale: number) {
    const piece = pieces[i];
    if (!piece || scale <= 0) {
      if (piece) land(piece);
      pieces[i] = null;
      matrix.copy(GONE);
    } else matrix.compose(piece.at, piece.turn, grown.copy(piece.size).multiplyScalar(scale));
    mesh.setMatrixAt(i, matrix);
    mesh.instanceMatrix.needsUpdate = true;
  }

  const api = {
    mesh,
    /** Where the pieces fall. */
    world: null as Rapier.World | null,
    add(piece: Piece, colour: ColorRepresentation = '#ffffff') {
      const former = pieces[next];
      if (former) land(former);
      pieces[next] = { ...piece, age: 0 };
      if (piece.rb) falling++;
      mesh.setColorAt(next, tint.set(colour));
      if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
      draw(next, grows ? 0.01 : 1);
      mesh.visible = true;
      next = (next + 1) % most;
    },
    update(dt: number) {
      if (!mesh.visible) return;
      let any = false;
      for (let i = 0; i < most; i++) {
        const piece = pieces[i];
        if (!piece) continue;
        any = true;
        piece.age += dt;
        const { rb, age } = piece;
        if (rb) {
          rb.translation(piece.at);
          rb.rotation(piece.turn);
          if (age > FALLS || rb.isSleeping()) land(piece);
        }
        if (rb || age < grows + dt || age > stays)
          draw(i, Math.min(grows ? age / grows : 1, 1, 1 - (age - stays) / GOES));
      }
      mesh.visible = any;
    },
    get falling() {
      return falling > 0;
    },
    /** The world goes: whatever still falls lies where it is. */
    rest() {
      for (const piece of pieces) if (piece) land(piece);
      api.world = null;
    },
  };
  return api;
}
export type Pieces = ReturnType<typeof createPieces>;

const GONE = new Matrix4().makeScale(0, 0, 0);
const matrix = new Matrix4();
const grown = new Vector3();
const tint = new Color();
