// The player's arms as two skinned meshes. Their bones know no hierarchy: each gets its place and turn anew every frame,
// from where shoulder, elbow and wrist are and how the hand is held. All in the camera's frame: metres, x to the right,
// y up, -z ahead.
import {
  Bone,
  BufferAttribute,
  BufferGeometry,
  type Material,
  Matrix4,
  Quaternion,
  Skeleton,
  SkinnedMesh,
  type TypedArray,
  Vector3,
} from 'three';
import { clothMaterial, skinMaterial } from './skin';

export type Side = 'R' | 'L';
type XYZ = [x: number, y: number, z: number];

const ARRAYS = { float32: Float32Array, uint8: Uint8Array, uint16: Uint16Array, uint32: Uint32Array };
/** Where an array lies in the binary file: byte offset, number of elements, their type. */
type Stored = [offset: number, count: number, type: keyof typeof ARRAYS];

/** The header of the model; it faces +z, with its right hand at -x. */
export interface ArmModelFile {
  /** Name, head, tail and parent; parents come before their children. */
  bones: { n: string; h: XYZ; t: XYZ; p: string | null }[];
  /** Shoulder, elbow and wrist at rest, the fingers' direction and the way the palm looks. */
  rest: Record<Side, Record<'S' | 'E' | 'W' | 'y' | 'n' | 'grip', XYZ>>;
  /** Points, normals, texture places, indices and weights of four bones each, triangles. */
  meshes: Record<'skin' | 'sleeve', Record<'P' | 'N' | 'UV' | 'SI' | 'SW' | 'I', Stored>>;
}

/** How far each joint of a finger bends when the hand closes, in radians; thumb first. */
const CURL = [
  [0.55, 0.6, 0.7],
  [1.3, 1.5, 1.1],
  [1.35, 1.55, 1.1],
  [1.35, 1.5, 1.1],
  [1.3, 1.45, 1.05],
];
/** The grip in which the fingers are modelled. */
const REST_GRIP = 0.3;

/** Rejects when a file is missing or broken. */
export async function loadArms(base = 'models/player/arms') {
  const [header, data] = await Promise.all([
    fetchFile(`${base}.json`).then((answer) => answer.json() as Promise<ArmModelFile>),
    fetchFile(`${base}.wasm`).then((answer) => answer.arrayBuffer()),
  ]);
  return createArms(header, data);
}

async function fetchFile(path: string) {
  const answer = await fetch(path);
  if (!answer.ok) throw new Error(`${path}: ${answer.status}`);
  return answer;
}

export type ArmsApi = ReturnType<typeof createArms>;

export function createArms({ bones: records, rest: frames, meshes }: ArmModelFile, data: ArrayBuffer) {
  const heads = records.map(({ h }) => turned(h));
  const bones = records.map(({ n, t, p }, i) => {
    const bone = new Bone();
    bone.name = n;
    bone.position.copy(heads[i]);
    bone.matrixAutoUpdate = false;
    bone.userData = { head: heads[i], tail: turned(t), parent: p };
    return bone;
  });
  const skeleton = new Skeleton(
    bones,
    heads.map(({ x, y, z }) => new Matrix4().makeTranslation(-x, -y, -z)),
  );
  const skinMat = skinMaterial();
  const clothMat = clothMaterial();
  const mesh = (name: 'skin' | 'sleeve', material: Material) => {
    const m = new SkinnedMesh(shape(meshes[name], data), material);
    m.name = name;
    m.bind(skeleton, new Matrix4());
    m.frustumCulled = false;
    return m;
  };

  const find = (name: string | null) => bones.findIndex((bone) => bone.name === name);
  const rest = { R: restOf('R'), L: restOf('L') };
  const joints = { R: jointsOf('R'), L: jointsOf('L') };

  function restOf(side: Side) {
    const { S, E, W, y, n } = frames[side];
    const [shoulder, elbow, wrist, palm] = [turned(S), turned(E), turned(W), turned(n)];
    const upper = elbow.clone().sub(shoulder);
    const fore = wrist.clone().sub(elbow);
    const hinge = upper.clone().cross(fore).normalize();
    return {
      S: shoulder,
      E: elbow,
      W: wrist,
      L1: upper.length(),
      L2: fore.length(),
      upper: basis(upper, hinge, new Quaternion()),
      foreH: basis(fore, hinge, new Quaternion()),
      foreT: basis(fore, palm, new Quaternion()),
      hand: basis(turned(y), palm, new Quaternion()),
      /** The axes about which the fingers curl. */
      fingers: CURL.map((_, f) => {
        const i = find(`finger${f + 1}-1.${side}`);
        return turned(records[i].t).sub(heads[i]).cross(palm).normalize();
      }),
    };
  }

  /** One side's bones in file order, with the turn that each of them takes. */
  function jointsOf(side: Side) {
    const turns: Record<string, Quaternion> = {};
    const chain = bones.flatMap((bone, i) => {
      const [name, its] = bone.name.split('.');
      if (its !== side) return [];
      const above = find(records[i].p);
      const kind = name.startsWith('metacarpal') ? 'wrist' : name.startsWith('upperarm') ? 'upperarm' : name;
      turns[kind] ??= new Quaternion();
      const parent = above < 0 ? null : bones[above];
      const offset = parent ? heads[i].clone().sub(heads[above]) : new Vector3();
      return [{ bone, parent, offset, turn: turns[kind] }];
    });
    const fingers = CURL.map((joint, f) => joint.map((_, j) => turns[`finger${f + 1}-${j + 1}`]));
    const wrist = bones[find(`wrist.${side}`)].position;
    return { chain, turns, fingers, wrist, knuckle: bones[find(`finger3-1.${side}`)].position };
  }

  /**
   * Poses one arm from its shoulder, elbow and wrist, the fingers' direction and the palm's normal, which are unit
   * vectors at right angles, and a grip from 0 to 1. Gives the place of the wrist bone.
   */
  function pose(
    side: Side,
    S: Vector3,
    E: Vector3,
    T: Vector3,
    fy: Vector3,
    fn: Vector3,
    g: number,
  ): Vector3 {
    const { upper, foreH, foreT, hand, fingers: axes } = rest[side];
    const { chain, turns, fingers, wrist } = joints[side];
    along.subVectors(E, S);
    fore.subVectors(T, E);
    hinge.crossVectors(along, fore);
    // A straight arm has no plane in which it bends.
    if (hinge.lengthSq() < 1e-8) hinge.copy(fn);
    turn(upper, along, hinge, turns.upperarm);
    turn(foreH, fore, hinge, turns.lowerarm01);
    turn(foreT, fore, fn, twisted);
    turn(hand, fy, fn, turns.wrist);
    // The forearm twists little by little from the elbow's hinge to the hand.
    turns.lowerarm01.slerp(twisted, 0.35);
    turns.lowerarm02.copy(twisted).slerp(turns.wrist, 0.25);
    for (let f = 0; f < CURL.length; f++) {
      let angle = 0;
      for (let j = 0; j < 3; j++) {
        angle += (g - REST_GRIP) * CURL[f][j];
        fingers[f][j].copy(turns.wrist).multiply(bend.setFromAxisAngle(axes[f], angle));
      }
    }
    for (const { bone, parent, offset, turn } of chain) {
      bone.quaternion.copy(turn);
      if (parent) bone.position.copy(offset).applyQuaternion(parent.quaternion).add(parent.position);
      else bone.position.copy(S);
      bone.updateMatrix();
      bone.matrixWorld.copy(bone.matrix);
    }
    return wrist;
  }

  return {
    bones,
    skeleton,
    skin: mesh('skin', skinMat),
    sleeve: mesh('sleeve', clothMat),
    skinMat,
    clothMat,
    pose,
    /** A place in the closed hand. */
    grip: (side: Side, out: Vector3) => out.lerpVectors(joints[side].wrist, joints[side].knuckle, 0.85),
    /** The middle finger's knuckle. */
    palm: (side: Side) => joints[side].knuckle,
    rest,
  };
}

/** The model faces the player; half a turn makes it look ahead. */
const turned = ([x, y, z]: XYZ) => new Vector3(-x, y, -z);

function shape(stored: ArmModelFile['meshes']['skin'], data: ArrayBuffer) {
  const read = (field: keyof typeof stored): TypedArray => {
    const [offset, count, type] = stored[field];
    return new ARRAYS[type](data, offset, count);
  };
  const around = (field: 'P' | 'N') => Float32Array.from(read(field), (v, i) => (i % 3 === 1 ? v : -v));
  const g = new BufferGeometry();
  g.setAttribute('position', new BufferAttribute(around('P'), 3));
  g.setAttribute('normal', new BufferAttribute(around('N'), 3));
  g.setAttribute('uv', new BufferAttribute(read('UV'), 2));
  g.setAttribute('skinIndex', new BufferAttribute(Uint16Array.from(read('SI')), 4));
  g.setAttribute('skinWeight', new BufferAttribute(read('SW'), 4));
  g.setIndex(new BufferAttribute(read('I'), 1));
  g.computeTangents();
  return g;
}

const along = new Vector3();
const fore = new Vector3();
const hinge = new Vector3();
const twisted = new Quaternion();
const bend = new Quaternion();
const x = new Vector3();
const y = new Vector3();
const z = new Vector3();
const axes = new Matrix4();
const back = new Quaternion();

/** The turn whose y axis points along `a` and whose z axis is as close to `b` as it can be. */
export function basis(a: Vector3, b: Vector3, out: Quaternion): Quaternion {
  y.copy(a).normalize();
  z.copy(b).addScaledVector(y, -b.dot(y)).normalize();
  return out.setFromRotationMatrix(axes.makeBasis(x.crossVectors(y, z), y, z));
}

/** What turns a basis at rest into the one along `a` and `b`. */
function turn(atRest: Quaternion, a: Vector3, b: Vector3, out: Quaternion) {
  basis(a, b, out).multiply(back.copy(atRest).invert());
}
