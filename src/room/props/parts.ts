// The workbench of the room's equipment. All still parts of a thing, plain, printed and glowing, become one mesh.
import {
  Box3,
  type BufferGeometry,
  Euler,
  Matrix4,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { once } from '../lazy';
import { asGlass } from '../models/glass';
import { changed } from '../shadersteps';
import { type Finish, finished, Solid } from '../solid';
import { GLOW } from './finishes';
import { BLANK, pictures } from './pictures';

/** Position, then the turns about x, y and z. */
type Place = [x?: number, y?: number, z?: number, rx?: number, ry?: number, rz?: number];

const matrix = new Matrix4();
const turn = new Quaternion();
const angles = new Euler();
const point = new Vector3();
const size = new Vector3(1, 1, 1);

/** Writes into `out` the frame of something that stands at this place in the frame `outer`. */
function framed(outer: Matrix4, [x = 0, y = 0, z = 0, rx = 0, ry = 0, rz = 0]: Place, out: Matrix4) {
  matrix.compose(point.set(x, y, z), turn.setFromEuler(angles.set(rx, ry, rz)), size);
  return out.multiplyMatrices(outer, matrix);
}

const at = new Matrix4();
const bounds = new Box3();

export class Parts {
  constructor(
    private readonly solid = new Solid(),
    private readonly frame = new Matrix4(),
    private readonly room?: Box3,
  ) {}

  /** A frame for the parts of one thing among others. They go into the same mesh. */
  in(...place: Place) {
    return new Parts(this.solid, framed(this.frame, place, new Matrix4()), this.room);
  }

  /** The same for what nothing may be set down in: the room that its parts take up is added to the list. */
  standing(rooms: Box3[], ...place: Place) {
    const room = new Box3();
    rooms.push(room);
    return new Parts(this.solid, framed(this.frame, place, new Matrix4()), room);
  }

  /** Frees the geometry. */
  add(geometry: BufferGeometry, finish: Finish, ...place: Place) {
    framed(this.frame, place, at);
    if (this.room) {
      geometry.computeBoundingBox();
      this.room.union(bounds.copy(geometry.boundingBox ?? bounds.makeEmpty()).applyMatrix4(at));
    }
    this.solid.addAt(geometry, { print: BLANK, ...finish }, at);
    return this;
  }

  /** For carryable things `shadow` is true: they may get under a lamp. */
  mesh(shadow = false) {
    return this.solid.mesh(solid(), shadow);
  }

  /** For parts whose prints are `veiled`. */
  clearMesh() {
    return this.solid.mesh(clear(), false);
  }

  /**
   * Makes one mesh of the parts and the first that stands in the group already: they show and hide together, and cost
   * no draw call of their own. If that one has textures, the parts have to be plain.
   */
  joinTo(group: Object3D) {
    const host = group.children.find(isSolid);
    const own = this.solid.mesh(solid(), false);
    if (!host) {
      group.add(own);
      return;
    }
    const before = host.geometry;
    const { map, normalMap } = host.material;
    if (!map && !normalMap) {
      const { uv } = before.attributes;
      for (let i = 0; i < uv.count; i++) uv.setXY(i, BLANK[0], BLANK[1]);
      host.material = own.material;
    }
    host.geometry = mergeGeometries([before, own.geometry]);
    before.dispose();
  }
}

type SolidMesh = Mesh<BufferGeometry, MeshStandardMaterial>;
const isSolid = (o: Object3D): o is SolidMesh => o instanceof Mesh && 'finish' in o.geometry.attributes;

const solid = once(() => {
  const m = finished({ map: pictures() });
  const paint = m.onBeforeCompile;
  m.onBeforeCompile = (shader, renderer) => {
    paint.call(m, shader, renderer);
    shader.fragmentShader = changed(shader.fragmentShader, { emissivemap_fragment: GLOW });
  };
  m.customProgramCacheKey = () => 'finish|glow';
  return m;
});

const clear = once(() => {
  const m = finished({ map: pictures(), transparent: true, depthWrite: false });
  const paint = m.onBeforeCompile;
  asGlass(m);
  const mirror = m.onBeforeCompile;
  m.onBeforeCompile = (shader, renderer) => {
    paint.call(m, shader, renderer);
    mirror.call(m, shader, renderer);
  };
  m.customProgramCacheKey = () => 'finish|glass';
  return m;
});
