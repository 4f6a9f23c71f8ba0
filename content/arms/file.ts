// Writes the arm model: a JSON header with the bones, and a file of raw arrays that it points into.
import { publish } from '../kit/publish';
import type { Mesh } from './mesh';
import { bones, digits, headOf } from './skeleton';
import { add, dot, mean, scale, sub, unit, type Vec } from './vec';

type Side = 'R' | 'L';
type Stored = Float32Array | Uint8Array | Uint16Array | Uint32Array;

/** Returns the size of the arrays in bytes. */
export async function writeArms(meshes: Record<'skin' | 'sleeve', Mesh>) {
  const parts: Uint8Array[] = [];
  let size = 0;

  function store(array: Stored) {
    const offset = size;
    const padded = new Uint8Array(Math.ceil(array.byteLength / 4) * 4);
    padded.set(new Uint8Array(array.buffer));
    parts.push(padded);
    size += padded.length;
    return [offset, array.length, array.constructor.name.replace('Array', '').toLowerCase()];
  }
  const storeAll = (arrays: Record<string, Stored>) =>
    Object.fromEntries(Object.entries(arrays).map(([field, array]) => [field, store(array)]));

  const header = {
    bones: [...boneRecords('R'), ...boneRecords('L')],
    rest: { R: restFrame('R'), L: restFrame('L') },
    meshes: { skin: storeAll(bothArms(meshes.skin)), sleeve: storeAll(bothArms(meshes.sleeve)) },
  };
  await publish('models/player/arms.json', JSON.stringify(header));
  // Servers deliver this ending as binary; the content has nothing to do with it.
  await publish('models/player/arms.wasm', Buffer.concat(parts));
  return size;
}

// The model is in metres and looks along +z with its right hand at -x. At rest its forearms point
// ahead and its palms look inwards.
const SHOULDER: Vec = [-0.2002, 0.72809, 0.0211];

const turned = ([x, y, z]: Vec, side: Side): Vec => [side === 'R' ? z : -z, x, y];

function placed(p: Vec, side: Side): Vec {
  const fromShoulder = scale(sub(p, headOf('upperarm01')), 0.001);
  const [x, y, z] = add(SHOULDER, turned(fromShoulder, 'R'));
  return [side === 'R' ? x : -x, y, z];
}

function boneRecords(side: Side) {
  const rounded = (p: Vec) => placed(p, side).map((v) => Number(v.toFixed(5)));
  return bones.map(({ name, head, tail, parent }) => ({
    n: `${name}.${side}`,
    h: rounded(head),
    t: rounded(tail),
    p: parent && `${parent}.${side}`,
  }));
}

function restFrame(side: Side) {
  const [S, E, W] = ['upperarm01', 'lowerarm01', 'wrist'].map((name) => placed(headOf(name), side));
  const knuckles = mean(...digits.slice(1).map(([first]) => placed(first.at, side)));
  const y = unit(sub(knuckles, W));
  const palm = turned([0, 0, 1], side);
  const n = unit(sub(palm, scale(y, dot(palm, y))));
  return { S, E, W, y, n, grip: add(knuckles, scale(n, 0.03)) };
}

function bothArms({ points, normals, uvs, influences, triangles }: Mesh) {
  const both = (make: (side: Side) => number[]) => [...make('R'), ...make('L')];
  const slots = influences.flatMap((list) => [0, 1, 2, 3].map((i) => list[i]));
  const indices = both((side) =>
    side === 'R'
      ? triangles.flat()
      : triangles.flatMap(([a, b, c]) => [a, c, b].map((i) => i + points.length)),
  );
  return {
    P: new Float32Array(both((side) => points.flatMap((p) => placed(p, side)))),
    N: new Float32Array(both((side) => normals.flatMap((n) => turned(n, side)))),
    UV: new Float32Array(both(() => uvs.flat())),
    SI: new Uint8Array(both((side) => slots.map((s) => (s ? s[0] + (side === 'R' ? 0 : bones.length) : 0)))),
    SW: new Float32Array(both(() => slots.map((s) => (s ? s[1] : 0)))),
    I: points.length * 2 < 65536 ? new Uint16Array(indices) : new Uint32Array(indices),
  };
}
