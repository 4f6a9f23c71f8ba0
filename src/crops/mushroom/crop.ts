// The mushrooms of a box: caps and stems that grow, tip over, darken and spot with the box's state.
import {
  type BufferGeometry,
  Color,
  DoubleSide,
  type Group,
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  Quaternion,
  Sphere,
  Vector3,
} from 'three';
import { clamp, lerp, sstep } from '../../core/rng';
import type { MushBox, StageMarks } from './box';
import { type FlushMushroom, flushSet, growthOf, TUB } from './flush';
import { geos } from './shapes';
import { isBlob, type MushSpecies } from './species';

/** Below this share of its growth a mushroom is a pin. */
const PIN = 0.22;
/** Where an aborted or dried pin stops. */
const STOPPED = 0.2;
/** Stems end this high, under the lid. */
const ROOF = 0.186;
/** Where the lid begins: no cap goes through it. */
const LID = 0.2;
/** How far a stem reaches into its cap, in cap radii. */
const SUNK = 0.12;
/** Lumps reach this far beyond their size. */
const BULGE = 1.12;
/** Between a cap and the tub's wall. */
const GAP = 0.002;

/** What the look of a flush depends on. */
const SHOWN = ['flush', 'age', 'leggy', 'wet', 'dryPins', 'done', 'ruined'] as const;

const UP = new Vector3(0, 1, 0);
const RIGHT = new Vector3(1, 0, 0);
const WET = new Color('#a07a52');

const NOWHERE = new Matrix4().makeScale(0, 0, 0);

const matrix = new Matrix4();
const turn = new Quaternion();
const own = new Quaternion();
const foot = new Vector3();
const dir = new Vector3();
const at = new Vector3();
const scale = new Vector3();
const color = new Color();

/** Shared by all boxes: a new block needs no new shader. */
const skins = new Map<number, MeshStandardMaterial>();

function skin(roughness: number, open: boolean): MeshStandardMaterial {
  let material = skins.get(roughness);
  if (!material) {
    material = new MeshStandardMaterial({ vertexColors: true, roughness });
    if (open) material.side = DoubleSide;
    skins.set(roughness, material);
  }
  return material;
}

export function createCrop(parent: Group, box: MushBox, species: MushSpecies) {
  const { look } = species;
  const room = Math.ceil(1.3 * look.n) + 4;
  const shapes = geos(species);
  const caps = instances(shapes.cap, 0.62 - (look.gloss ?? 0), true);
  const stems = shapes.stem && instances(shapes.stem, 0.7, false);
  const bruise = new Color(look.bruise ?? '#fff').multiplyScalar(1.6);
  const blob = isBlob(species);
  shapes.cap.computeBoundingBox();
  const top = shapes.cap.boundingBox?.max.y ?? 1;
  /** Instances in use, and those that were at the last look. */
  let n = 0;
  let shown = 0;

  function instances(geometry: BufferGeometry, roughness: number, open: boolean) {
    const mesh = new InstancedMesh(geometry, skin(roughness, open), room);
    for (let i = 0; i < room; i++) NOWHERE.toArray(mesh.instanceMatrix.array, 16 * i);
    mesh.instanceColor = new InstancedBufferAttribute(new Float32Array(3 * room).fill(1), 3);
    // All of them are in the tub, wherever they grow.
    mesh.boundingSphere = new Sphere(new Vector3(0, TUB.h / 2, 0), 0.22);
    mesh.raycast = () => {};
    mesh.userData.noCollide = true;
    parent.add(mesh);
    return mesh;
  }

  function put(mesh: InstancedMesh) {
    matrix.compose(at, turn, scale).toArray(mesh.instanceMatrix.array, 16 * n);
    color.toArray(mesh.instanceColor?.array ?? [], 3 * n);
  }

  function lumpOf(m: FlushMushroom, gr: number, over: number) {
    const s = look.capR * m.size * (0.15 + 0.85 * sstep(0, 1, gr)) * (0.6 + 0.4 * m.len);
    at.set(inside(m.x, BULGE * s, TUB.w), m.y + 0.5 * s, inside(m.z, BULGE * s, TUB.d));
    turn.setFromAxisAngle(UP, m.rot);
    scale.set(s, s * (0.8 + 0.4 * m.thick), 0.9 * s);
    color.setScalar(1 - 0.35 * over);
    put(caps);
  }

  function mushroom(m: FlushMushroom, gr: number, over: number) {
    const pin = gr < PIN;
    const young = gr / PIN;
    const gg = sstep(PIN, 1, gr);
    const { leggy } = box;
    const capR =
      look.capR *
      m.size *
      (pin ? 0.22 + 0.2 * young : lerp(0.42, 1, gg)) *
      (1 + 0.2 * over) *
      (1 - 0.3 * leggy);
    const tall = look.shape === 'closed' ? 1.05 : (look.flat ?? 1) * lerp(1.45, 1, gg) * (1 - 0.42 * over);
    const wish =
      look.stemL *
      m.len *
      (1 + 0.55 * leggy) *
      (pin ? 0.05 + 0.12 * young : lerp(0.17, 1, gg)) *
      (1 + 0.08 * over);
    const length = Math.min(wish, ROOF - m.y, LID - m.y - (top * tall - SUNK) * capR);
    const radius =
      look.stemT * m.thick * (pin ? 0.9 : lerp(0.8, 1, gg)) * (0.6 * m.size + 0.4) * (1 - 0.2 * leggy);

    foot.set(inside(m.x, radius, TUB.w), m.y, inside(m.z, radius, TUB.d));
    lean(m, length, capR);
    turn.setFromUnitVectors(UP, dir).multiply(own.setFromAxisAngle(UP, m.rot));
    if (stems) {
      at.copy(foot);
      scale.set(radius, length, radius);
      color.setScalar(1 - 0.2 * over);
      put(stems);
    }
    at.copy(foot).addScaledVector(dir, length - SUNK * capR);
    if (look.droop) turn.multiply(own.setFromAxisAngle(RIGHT, m.droop * gg));
    scale.set(capR, capR * tall, capR);
    color.setScalar((pin ? 1.35 : 1 + 0.15 * (1 - gg)) * (1 - 0.32 * over));
    if (m.blu > 0 && gg > 0.5) color.lerp(bruise, 0.35 * m.blu);
    if (box.wet > 0.2 && m.spot < 0.7 * box.wet) color.multiply(WET);
    put(caps);
  }

  function hideRest(mesh: InstancedMesh | null) {
    if (!mesh) return;
    mesh.visible = n > 0;
    for (let i = n; i < shown; i++) NOWHERE.toArray(mesh.instanceMatrix.array, 16 * i);
    mesh.instanceMatrix.needsUpdate = true;
    if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
  }

  const last = new Map<string, unknown>();

  function changed() {
    let any = false;
    for (const key of SHOWN) {
      if (last.get(key) === box[key]) continue;
      last.set(key, box[key]);
      any = true;
    }
    return any;
  }

  return {
    update({ ph, t, pinAt, win, over }: StageMarks) {
      if (!changed()) return;
      n = 0;
      const span = Math.max(1, win - pinAt);
      if (ph !== 9 && (box.flush > 1 || ph >= 3)) {
        for (const m of flushSet(box)) {
          if (n === room) break;
          const grown = growthOf(m, t, pinAt, span);
          if (grown <= 0) continue;
          const stopped = m.abort || m.dr < 0.6 * box.dryPins;
          const gr = Math.min(grown, stopped ? STOPPED : 1);
          const old = gr >= 1 ? over : 0;
          if (blob) lumpOf(m, gr, old);
          else mushroom(m, gr, old);
          n++;
        }
      }
      hideRest(caps);
      hideRest(stems);
      shown = n;
    },
    dispose() {
      caps.dispose();
      stems?.dispose();
    },
  };
}

/** Nearer than `r` to a wall nothing fits. */
function inside(x: number, r: number, width: number) {
  const most = Math.max(0, width / 2 - GAP - r);
  return clamp(x, -most, most);
}

/** Where a mushroom grows; one whose cap would go through the tub's wall bends along it. */
function lean(m: FlushMushroom, length: number, capR: number) {
  dir.set(m.dir.x, 0, m.dir.z).multiplyScalar(length);
  dir.x = inside(foot.x + dir.x, capR, TUB.w) - foot.x;
  dir.z = inside(foot.z + dir.z, capR, TUB.d) - foot.z;
  dir.y = Math.sqrt(Math.max(1e-6, length * length - dir.x * dir.x - dir.z * dir.z));
  dir.normalize();
}
