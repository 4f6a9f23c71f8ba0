// Hands of simple shapes, for as long as the arm model is not there: nine instanced meshes draw both sides.
import {
  type BufferGeometry,
  CapsuleGeometry,
  CylinderGeometry,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  Object3D,
  Quaternion,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import type { Side } from './arms';

/** Shoulder, elbow and wrist; the hand's frame, y along the fingers and z out of the palm; and the place it holds. */
interface Arm {
  side: Side;
  /**
   * `pose` only reads S, E, T and `turn`, but overwrites `grip`, so that must be a vector the
   * caller can spare.
   */
  S: Vector3;
  E: Vector3;
  T: Vector3;
  turn: Quaternion;
  grip: Vector3;
}

export function createShapeHands() {
  const skin = new MeshStandardMaterial({
    color: '#c38f70',
    roughness: 0.55,
    emissive: '#2a1209',
    emissiveIntensity: 0.25,
  });
  // Facets would make a knuckle of every corner.
  skin.userData.noStyle = true;
  const cloth = new MeshStandardMaterial({ color: '#3a4350', roughness: 0.95 });
  const rib = new MeshStandardMaterial({ color: '#2f3640', roughness: 0.9 });

  const group = new Group();
  const part = (geometry: BufferGeometry, material: MeshStandardMaterial, count: number) => {
    const mesh = new InstancedMesh(geometry, material, count);
    // The instances move with each pose, and culling would test bounds that do not follow them.
    mesh.frustumCulled = false;
    mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    group.add(mesh);
    return mesh;
  };
  // Unit length with its base at the origin, so that `between` can scale it to any limb. It
  // narrows to 0.85: the upper arm ends at 0.85 × 0.058 = 0.049, just inside the elbow's ball of
  // 0.05, which hides the open end.
  const sleeve = part(new CylinderGeometry(0.85, 1, 1, 14, 1, true).translate(0, 0.5, 0), cloth, 4);
  const joint = part(new SphereGeometry(1, 14, 10), cloth, 4);
  const cuff = part(new TorusGeometry(0.038, 0.009, 8, 20).rotateX(Math.PI / 2), rib, 2);
  const wrist = part(bone(0.024, 0.03), skin, 2);
  const palm = part(new SphereGeometry(1, 16, 12).scale(0.041, 0.05, 0.016), skin, 2);
  const finger1 = part(bone(0.0092, 0.03), skin, 8);
  const finger2 = part(bone(0.0082, 0.024), skin, 8);
  const thumb1 = part(bone(0.011, 0.026), skin, 2);
  const thumb2 = part(bone(0.0095, 0.022), skin, 2);

  const skeletons = { R: skeleton(1), L: skeleton(-1) };

  /** Moves one side's shapes. `fore` points from the elbow to the wrist, `g` from 0 to 1 closes the hand. */
  function pose({ side, S, E, T, turn, grip }: Arm, fore: Vector3, g: number) {
    const right = side === 'R';
    const s = right ? 1 : -1;
    // The side's slot in each mesh. The left side has k = 1, so it fills sleeves 2 and 3 and
    // finger parts 4 to 7; the right side fills those before them.
    const k = right ? 0 : 1;
    const { hand, palm: inner, fingers, thumb } = skeletons[side];
    hand.position.copy(T).addScaledVector(fore, 0.012);
    hand.quaternion.copy(turn);
    fingers.forEach(({ first, second }, i) => {
      // The fingers are fanned out only while the hand is open. The second joint's turn adds to
      // the first's: closed, they make 1.5 + 1.55 = 3.05 radians, almost folded back.
      first.rotation.set(0.25 + 1.25 * g, 0, spread(i, s) * (1 - g));
      second.rotation.x = 0.2 + 1.35 * g;
    });
    thumb.first.rotation.set(0.35 + 0.55 * g, 0, -s * (0.85 - 0.35 * g));
    thumb.second.rotation.x = 0.25 + 0.6 * g;
    // The joints are in no scene, so nothing else refreshes their matrices before they are read
    // below. Without a parent, the hand's world is the frame of S, E and T.
    hand.updateMatrixWorld(true);

    between(sleeve, 2 * k, S, E, 0.058);
    between(sleeve, 2 * k + 1, E, T, 0.05);
    ball(joint, 2 * k, S, 0.058);
    ball(joint, 2 * k + 1, E, 0.05);
    // `fore` must have length 1, here and for the wrist: it serves both as a distance and as a
    // direction to turn to.
    along(cuff, k, T, fore, -0.01);
    along(wrist, k, T, fore, -0.025);
    palm.setMatrixAt(k, inner.matrixWorld);
    fingers.forEach(({ first, second }, i) => {
      stretched(finger1, 4 * k + i, first, LENGTHS[i]);
      stretched(finger2, 4 * k + i, second, LENGTHS[i]);
    });
    thumb1.setMatrixAt(k, thumb.first.matrixWorld);
    thumb2.setMatrixAt(k, thumb.second.matrixWorld);
    // Setting a matrix only changes the array; this has it sent to the GPU again.
    for (const mesh of group.children as InstancedMesh[]) mesh.instanceMatrix.needsUpdate = true;
    hand.localToWorld(grip.set(0, 0.075, 0.03));
  }

  /** For when something better has come. */
  function remove() {
    group.removeFromParent();
    for (const mesh of group.children as InstancedMesh[]) {
      // Each mesh has its own geometry, but the materials are shared, so they go once, after the
      // loop.
      mesh.geometry.dispose();
      mesh.dispose();
    }
    for (const material of [skin, cloth, rib]) material.dispose();
  }

  return { group, pose, remove };
}

/** A capsule that grows from its base. */
const bone = (radius: number, length: number) =>
  new CapsuleGeometry(radius, length, 4, 10).translate(0, length / 2, 0);

/** Index finger first. */
const LENGTHS = [1, 1.08, 1.02, 0.84];
/**
 * Offsets across a right hand; `side` = -1 mirrors them for the left.
 */
const KNUCKLES = [0.024, 0.008, -0.008, -0.023];
const spread = (i: number, side: number) => (i - 1.5) * 0.06 * side;

/** Invisible joints under the hand. */
function skeleton(side: number) {
  const hand = new Object3D();
  const under = (parent: Object3D, x: number, y: number, z: number) => {
    const o = new Object3D();
    o.position.set(x, y, z);
    parent.add(o);
    return o;
  };
  const fingers = LENGTHS.map((length, i) => {
    const first = under(hand, side * KNUCKLES[i], 0.082 - Math.abs(i - 1.5) * 0.004, 0.002);
    // 0.03 is the length of `finger1` before stretching, so the second part starts where the first
    // one ends, also on longer fingers.
    return { first, second: under(first, 0, 0.03 * length, 0) };
  });
  const base = under(hand, side * 0.03, 0.018, 0.012);
  const thumb = { first: base, second: under(base, 0, 0.026, 0) };
  return { hand, palm: under(hand, 0, 0.045, -0.002), fingers, thumb };
}

/**
 * The vectors and the matrix below are scratch space for the four helpers. Sharing them works
 * because `setMatrixAt` copies the numbers out at once.
 */
const UP = new Vector3(0, 1, 0);
const way = new Vector3();
const at = new Vector3();
const size = new Vector3();
const turned = new Quaternion();
const matrix = new Matrix4();

function between(mesh: InstancedMesh, i: number, from: Vector3, to: Vector3, radius: number) {
  way.subVectors(to, from);
  // The length has to be taken before `normalize` changes `way` in place.
  size.set(radius, way.length(), radius);
  turned.setFromUnitVectors(UP, way.normalize());
  mesh.setMatrixAt(i, matrix.compose(from, turned, size));
}

function ball(mesh: InstancedMesh, i: number, centre: Vector3, radius: number) {
  mesh.setMatrixAt(i, matrix.compose(centre, turned.identity(), size.setScalar(radius)));
}

function along(mesh: InstancedMesh, i: number, wrist: Vector3, fore: Vector3, ahead: number) {
  at.copy(wrist).addScaledVector(fore, ahead);
  mesh.setMatrixAt(i, matrix.compose(at, turned.setFromUnitVectors(UP, fore), size.setScalar(1)));
}

function stretched(mesh: InstancedMesh, i: number, { matrixWorld }: Object3D, length: number) {
  // Stretches a copy: scaling the joint itself would stretch the joint under it as well.
  mesh.setMatrixAt(i, matrix.copy(matrixWorld).scale(size.set(1, length, 1)));
}
