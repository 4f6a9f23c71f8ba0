// Soft dark patches under furniture and cartons that stand on the ground: without them they seem to hang over it. All
// patches are one draw call.
import { InstancedMesh, Matrix4, Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { HEIGHT, patches } from '../../room/shade';
import type { Movable } from '../types';
import type { Stuff } from './record';

const MOST = 200;
/** The ground lies at 0, and on the pavement at this height. */
const KERB = 0.12;
const NEAR = 0.02;

/** Metres of patch under so many of thing: enough around small ones for a dark line where they meet the ground. */
const spread = (length: number) => 1.24 * length + 0.2;

const patch = new Matrix4();
const turn = new Quaternion();
const at = new Vector3();
const size = new Vector3();
const up = new Vector3(0, 1, 0);

/** What is lower than this touches the ground, or nearly so. */
const FOOT = 0.15;

/** Remembers how much ground a new model covers: a bar table has a small foot. It must not have been moved yet. */
export function rememberFoot(model: Object3D) {
  model.updateMatrixWorld(true);
  let [w, d] = [0, 0];
  model.traverse((part) => {
    if (!(part instanceof Mesh) || part instanceof InstancedMesh || part.material.visible === false) return;
    const { position } = part.geometry.attributes;
    for (let i = 0; i < position.count; i++) {
      at.fromBufferAttribute(position, i).applyMatrix4(part.matrixWorld);
      if (at.y > FOOT) continue;
      w = Math.max(w, 2 * Math.abs(at.x));
      d = Math.max(d, 2 * Math.abs(at.z));
    }
  });
  model.userData.foot = [w, d];
}

export function createShades(s: Stuff) {
  const all = patches('square', MOST);
  all.count = 0;
  // It belongs to no room, so none hides it.
  all.userData.everywhere = true;
  s.ctx.scene.add(all);

  /** Every frame: things are pushed about and fly. */
  return function update() {
    let n = 0;
    for (const m of s.objs.values()) {
      if (n === MOST || m === s.carry.held || !onGround(m)) continue;
      const { position, rotation, userData } = m.obj;
      const [w, d] = userData.foot;
      at.copy(position).y += HEIGHT;
      turn.setFromAxisAngle(up, rotation.y);
      all.setMatrixAt(n++, patch.compose(at, turn, size.set(spread(w), 1, spread(d))));
    }
    all.count = n;
    all.instanceMatrix.needsUpdate = true;
  };
}

function onGround({ type, obj, rec, flying }: Movable): boolean {
  if (type !== 'furn' && (type !== 'box' || rec.folded)) return false;
  const { y } = obj.position;
  return (
    obj.visible &&
    !flying &&
    !rec.q &&
    obj.parent !== null &&
    (Math.abs(y) < NEAR || Math.abs(y - KERB) < NEAR)
  );
}
