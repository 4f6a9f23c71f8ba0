// One grow box in 3D: tub, block and the mushrooms of its flush. It only reads the box.
import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  CircleGeometry,
  Color,
  DoubleSide,
  Group,
  type Material,
  Mesh,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Texture,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '../core/rng';
import { lazy } from '../room/lazy';
import { boxStage, type MushBox, type StageMarks } from './mushroom-box';
import { createCrop } from './mushroom-crop';
import { TUB } from './mushroom-flush';
import { type MushSpecies, speciesOf } from './mushroom-species';
import { cobwebTex, dropsTex, filterTex, labelTex, moldTex, substrateTex } from './mushroom-textures';

export interface BoxViewApi {
  /** The caller gives it its place. */
  group: Group;
  /**
   * The very box that was passed in, not a copy, so a change to the game's box shows at the next
   * `update`.
   */
  B: MushBox;
  S: MushSpecies;
  /** Brings the picture in line with the box; `dt` seconds move the lid. */
  update(dt?: number): StageMarks;
  /** 'air' lifts the lid. */
  pulse(kind: string): void;
  /** The lid is moving. */
  readonly animating: boolean;
  dispose(): void;
}

/**
 * Height of the lid's centre at rest. The lid is 0.008 thick, so its underside lies at 0.2.
 */
const LID_Y = 0.204;
/**
 * Seconds for the whole movement, up and down again.
 */
const LID_TIME = 1.6;
const LID_LIFT = 0.05;

/**
 * Shared by all box views, so a single view must not dispose of them. `part` also compares with
 * `SHAPE.tub`, which works only if each access gives the same object.
 */
const SHAPE = lazy({
  block: makeBlock,
  drops: () => new BoxGeometry(0.297, 0.197, 0.197),
  tub: makeTub,
  lid: () => new BoxGeometry(0.308, 0.008, 0.208),
  // Both patches are merged into one geometry, so they are drawn as a single mesh.
  filters: () =>
    mergeGeometries([-0.105, 0.105].map((x) => new PlaneGeometry(0.026, 0.07).translate(x, 0.11, 0))),
  label: () => new PlaneGeometry(0.075, 0.0375),
  // Radius 1 and turned to face up, so a mesh's scale is directly the radius of its spot.
  disc: () => new CircleGeometry(1, 20).rotateX(-Math.PI / 2),
});

/** Grains of one size on all faces. */
function makeBlock(): BufferGeometry {
  // Moved up by half its height, so that y = 0 is the underside.
  const geometry = new BoxGeometry(0.29, TUB.cake, 0.19).translate(0, TUB.cake / 2, 0);
  const { position, normal, uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    // The normal tells which way a face looks, and the texture runs along the two axes that lie in
    // that face. Both are divided by 0.29, the longest side, so grains aren't stretched on the
    // shorter ones: x = 0.145 gives u = 1, z = 0.095 gives about 0.83.
    const u = Math.abs(normal.getX(i)) > 0.5 ? z : x;
    const v = Math.abs(normal.getY(i)) > 0.5 ? z : y;
    uv.setXY(i, 0.5 + u / 0.29, 0.5 + v / 0.29);
  }
  return geometry;
}

/** A box without its top. */
function makeTub(): BufferGeometry {
  const geometry = new BoxGeometry(TUB.w, TUB.h, TUB.d);
  // three.js orders the groups of a box +x, -x, +y, -y, +z, -z, so the third is the top. Cutting
  // its 6 indices leaves 30 of 36; its vertices stay in the buffer unused.
  const top = geometry.groups[2];
  const faces = [...(geometry.index?.array ?? [])];
  faces.splice(top.start, top.count);
  geometry.setIndex(faces);
  // The old groups still describe ranges from before the cut, and a mesh with one material needs
  // none.
  geometry.clearGroups();
  return geometry;
}

const MATERIAL = lazy({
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
  filter: () => new MeshStandardMaterial({ map: filterTex(), roughness: 0.8 }),
});

const COLOR = {
  raw: new Color('#a8977c'),
  grown: new Color('#e6e0d6'),
  ruined: new Color('#7e8a6e'),
  spent: new Color('#a39a8c'),
  over: new Color('#6a5651'),
};

/** What covers the block in spots. */
const film = (map: Texture, factor: number) =>
  new MeshStandardMaterial({
    map,
    transparent: true,
    roughness: 1,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: factor,
  });

export function createBoxView(parent: Object3D, box: MushBox): BoxViewApi {
  const species = speciesOf(box.s);
  const group = new Group();
  // Materials made for this view alone, collected by `mine` so that `dispose` can free them
  // without touching the shared ones.
  const own: Material[] = [];

  function part(geometry: BufferGeometry, material: Material, x: number, y: number, z: number, order = 0) {
    const mesh = new Mesh(geometry, material);
    mesh.position.set(x, y, z);
    mesh.renderOrder = order;
    // The tub is enough to aim at.
    if (geometry !== SHAPE.tub) mesh.raycast = () => {};
    group.add(mesh);
    return mesh;
  }
  function mine<T extends Material>(material: T): T {
    own.push(material);
    return material;
  }

  // One for each box, since `update` tints it; a shared material would colour every block alike.
  const block = mine(new MeshStandardMaterial({ map: substrateTex(), roughness: 0.95, emissive: '#3d362c' }));
  const drops = mine(
    new MeshStandardMaterial({
      alphaMap: dropsTex(),
      transparent: true,
      premultipliedAlpha: true,
      roughness: 0.15,
      depthWrite: false,
      side: BackSide,
    }),
  );
  const label = mine(new MeshStandardMaterial({ map: labelTex(species), roughness: 0.7 }));
  const front = TUB.d / 2;
  part(SHAPE.block, block, 0, 0.002, 0);
  part(SHAPE.drops, drops, 0, 0.1, 0, 2);
  part(SHAPE.tub, MATERIAL.tub, 0, 0.1, 0, 3);
  const lid = part(SHAPE.lid, MATERIAL.lid, 0, LID_Y, 0, 3);
  // A hair in front of the tub's wall, with the label a little further out, so that the surfaces
  // don't flicker through one another.
  part(SHAPE.filters, MATERIAL.filter, 0, 0, front + 0.0015);
  part(SHAPE.label, label, 0, 0.12, front + 0.0016);
  // The mould lies just below the cobweb, and its weaker polygon offset keeps the same order where
  // the two spots overlap.
  const mold = part(SHAPE.disc, mine(film(moldTex(), -2)), 0.04, 0.0735, -0.02);
  const web = part(SHAPE.disc, mine(film(cobwebTex(), -3)), -0.05, 0.075, 0.02);
  const crop = createCrop(group, box, species);
  parent.add(group);

  let lidLeft = 0;

  // `from` is the radius just above nothing and `from + more` the radius at 1: mould of 0.5 gives
  // 0.012 + 0.0425 = 0.0545. At 0 the disc has to be hidden, because it would still have the
  // radius `from`.
  function spread(disc: Mesh, amount: number, from: number, more: number) {
    disc.visible = amount > 0;
    disc.scale.setScalar(from + more * amount);
  }

  return {
    group,
    B: box,
    S: species,
    update(dt = 0) {
      const st = boxStage(box);
      // Up to 60 humidity the drops stay at a faint 0.08; at 80 they reach 0.33 and at 100 they
      // reach 0.58.
      drops.opacity = 0.08 + 0.5 * clamp((box.hum - 60) / 40, 0, 1);
      // The colour is copied or mixed into the block's own object. Assigning one of the `COLOR`
      // values instead would let the later `lerp` change the shared constant.
      if (st.ph === 9) block.color.copy(box.ruined ? COLOR.ruined : COLOR.spent);
      else block.color.lerpColors(COLOR.raw, COLOR.grown, st.col).lerp(COLOR.over, 0.5 * st.over);
      spread(mold, box.mold, 0.012, 0.085);
      spread(web, box.web, 0.02, 0.07);
      lidLeft = Math.max(0, lidLeft - dt);
      // Half a sine wave over the time left: 1.6 s and 0 s both give the resting height, 0.8 s the
      // peak at 0.254. Without `dt` the lid keeps its place.
      lid.position.y = LID_Y + LID_LIFT * Math.sin(Math.PI * Math.min(1, lidLeft / LID_TIME));
      crop.update(st);
      return st;
    },
    pulse(kind) {
      // Only sets the clock; the lid moves in later calls of `update`. Other kinds do nothing
      // here.
      if (kind === 'air') lidLeft = LID_TIME;
    },
    get animating() {
      return lidLeft > 0;
    },
    // Frees what belongs to this view: the crop, the label's texture and the collected materials.
    // Shared geometries and materials stay for the other boxes.
    dispose() {
      group.removeFromParent();
      crop.dispose();
      label.map?.dispose();
      for (const material of own) material.dispose();
    },
  };
}
