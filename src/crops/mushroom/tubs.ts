// What all grow boxes have alike - tub, lid, filters, block and the drops on the walls - is drawn for all boxes of a
// rack at once.
import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  DoubleSide,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { lazy } from '../../room/lazy';
import { changed } from '../../room/shadersteps';
import { TUB } from './flush';
import { dropsTex, filterTex, substrateTex } from './textures';

export interface TubLook {
  block: Color;
  /** Opacity of the drops. */
  wet: number;
  /** Height of the lid above the box's floor. */
  lid: number;
}

export interface Tub {
  /** `at` is the box's place under the parent. */
  show(at: Matrix4, look: TubLook): void;
  free(): void;
}

/** Boxes on a rack. */
const MOST = 12;

const SHAPE = lazy({
  block: makeBlock,
  drops: () => new BoxGeometry(0.297, 0.197, 0.197).translate(0, 0.1, 0),
  tub: makeTub,
  lid: () => new BoxGeometry(0.308, 0.008, 0.208),
  filters: () =>
    mergeGeometries(
      [-0.105, 0.105].map((x) => new PlaneGeometry(0.026, 0.07).translate(x, 0.11, TUB.d / 2 + 0.0015)),
    ),
});

/** Grains of one size on all faces. */
function makeBlock(): BufferGeometry {
  const geometry = new BoxGeometry(0.29, TUB.cake, 0.19).translate(0, 0.002 + TUB.cake / 2, 0);
  const { position, normal, uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++) {
    const u = Math.abs(normal.getX(i)) > 0.5 ? position.getZ(i) : position.getX(i);
    const v = Math.abs(normal.getY(i)) > 0.5 ? position.getZ(i) : position.getY(i);
    uv.setXY(i, 0.5 + u / 0.29, 0.5 + v / 0.29);
  }
  return geometry;
}

/** A box without its top. */
function makeTub(): BufferGeometry {
  const geometry = new BoxGeometry(TUB.w, TUB.h, TUB.d).translate(0, TUB.h / 2, 0);
  const top = geometry.groups[2];
  const faces = [...(geometry.index?.array ?? [])];
  faces.splice(top.start, top.count);
  geometry.setIndex(faces);
  geometry.clearGroups();
  return geometry;
}

const MATERIAL = lazy({
  block: () => new MeshStandardMaterial({ map: substrateTex(), roughness: 0.95, emissive: '#3d362c' }),
  drops: makeDrops,
  tub: () =>
    new MeshPhysicalMaterial({
      color: '#eef2f2',
      roughness: 0.32,
      transparent: true,
      opacity: 0.2,
      clearcoat: 0.6,
      clearcoatRoughness: 0.4,
      depthWrite: false,
      side: DoubleSide,
      forceSinglePass: true,
    }),
  lid: () =>
    new MeshStandardMaterial({
      color: '#e8eceb',
      roughness: 0.45,
      transparent: true,
      opacity: 0.55,
      depthWrite: false,
    }),
  filters: () => new MeshStandardMaterial({ map: filterTex(), roughness: 0.8 }),
});

/** Each box has drops of its own opacity: it comes in place of the instance's colour. */
function makeDrops() {
  const material = new MeshStandardMaterial({
    alphaMap: dropsTex(),
    transparent: true,
    premultipliedAlpha: true,
    roughness: 0.15,
    depthWrite: false,
    side: BackSide,
  });
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = changed(shader.fragmentShader, { color_fragment: 'diffuseColor.a *= vColor.r;' });
  };
  material.customProgramCacheKey = () => 'mushroom-drops';
  return material;
}

type Part = keyof typeof SHAPE;
const ORDER: Record<Part, number> = { block: 0, filters: 0, drops: 2, tub: 3, lid: 3 };

const sets = new WeakMap<Object3D, TubSet>();

/** A tub among those under `parent`. */
export function takeTub(parent: Object3D): Tub {
  let set = sets.get(parent);
  if (!set?.free.length) {
    set = new TubSet(parent);
    sets.set(parent, set);
  }
  return set.take();
}

const NOWHERE = new Matrix4().makeScale(0, 0, 0);
const WHITE = new Color('#fff');
const matrix = new Matrix4();
const opacity = new Color();

class TubSet {
  readonly free = Array.from({ length: MOST }, (_, i) => MOST - 1 - i);
  private readonly meshes: Record<Part, InstancedMesh>;
  private readonly all: InstancedMesh[];

  constructor(parent: Object3D) {
    const make = (part: Part) => {
      const mesh = new InstancedMesh<BufferGeometry, Material>(SHAPE[part], MATERIAL[part], MOST);
      for (let i = 0; i < MOST; i++) mesh.setMatrixAt(i, NOWHERE);
      // Colours that come later would need another shader.
      if (part === 'block' || part === 'drops') mesh.setColorAt(0, WHITE);
      mesh.renderOrder = ORDER[part];
      mesh.userData.noCollide = true;
      // The tub is enough to aim at.
      if (part !== 'tub') mesh.raycast = () => {};
      parent.add(mesh);
      return mesh;
    };
    this.meshes = {
      block: make('block'),
      filters: make('filters'),
      drops: make('drops'),
      tub: make('tub'),
      lid: make('lid'),
    };
    this.all = Object.values(this.meshes);
  }

  take(): Tub {
    const { block, drops, lid } = this.meshes;
    const i = this.free.pop() ?? 0;
    const stands = NOWHERE.clone();
    const color = new Color();
    let wet = -1;
    let height = -1;
    return {
      show: (at, now) => {
        if (!stands.equals(at)) {
          this.put(i, stands.copy(at));
          height = -1;
        }
        if (height !== now.lid) {
          height = now.lid;
          lid.setMatrixAt(i, matrix.makeTranslation(0, height, 0).premultiply(at));
          lid.instanceMatrix.needsUpdate = true;
        }
        if (!color.equals(now.block)) paint(block, i, color.copy(now.block));
        if (wet !== now.wet) {
          wet = now.wet;
          paint(drops, i, opacity.setScalar(wet));
        }
      },
      free: () => {
        this.put(i, NOWHERE);
        this.free.push(i);
        if (this.free.length === MOST) this.dispose();
      },
    };
  }

  private put(i: number, at: Matrix4) {
    for (const mesh of this.all) {
      mesh.setMatrixAt(i, at);
      mesh.instanceMatrix.needsUpdate = true;
      mesh.boundingSphere = null;
    }
  }

  private dispose() {
    for (const mesh of this.all) {
      if (mesh.parent && sets.get(mesh.parent) === this) sets.delete(mesh.parent);
      mesh.removeFromParent();
      mesh.dispose();
    }
  }
}

function paint(mesh: InstancedMesh, i: number, color: Color) {
  mesh.setColorAt(i, color);
  if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
}
