// The drying rack. Every batch hangs as branches that shrink and fade as they dry.
import {
  type BufferGeometry,
  Color,
  CylinderGeometry,
  Euler,
  Group,
  IcosahedronGeometry,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Quaternion,
  type Scene,
  Vector3,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { mulberry, type Random, TAU } from '../core/rng';
import type { DryingBatch } from '../core/types';
import { sign } from './label';
import { lazy } from './lazy';
import { drum } from './models/shapes';
import { budLoose } from './plant/buds';
import { G, M } from './plant/kit';
import { Solid } from './solid';
import { boxTarget } from './targets';
import { METAL } from './tents';

/**
 * The rack has room for this many batches; later ones in the list are not drawn.
 */
const SHOWN = 10;
/** What is green on average in the picture of a leaf, which a leaf's colour multiplies. */
const GREEN = new Color('#4f7a33');
/**
 * Divides by the picture's average, so that picture times colour comes out as the colour asked
 * for. The fresh leaf equals `GREEN` and becomes plain white (1, 1, 1); the dry one has a red
 * above 1, which is intended to outweigh the green picture.
 */
const onPicture = ({ r, g, b }: Color) => new Color(r / GREEN.r, g / GREEN.g, b / GREEN.b);
/** Fresh and dry. */
const COLORS = {
  bud: [new Color('#6f9a45'), new Color('#8d8a52')],
  stem: [new Color('#6d8a42'), new Color('#8a7a52')],
  leaf: [onPicture(new Color('#4f7a33')), onPicture(new Color('#7a6e3e'))],
};
const HAIR = new Color('#c8742d');
const FROST = 0.55;

/** Buds are lumpy balls in bracts; stems and strings hang down from their origin, leaves from their foot. */
const SHAPES = lazy({
  bud: () => budLoose(lump(), false),
  twig: () => new CylinderGeometry(1, 1, 1, 5).translate(0, -0.5, 0),
  leaf: () => G.leafLo.clone().rotateX(Math.PI),
});
const MATERIALS = lazy({
  stem: () => new MeshStandardMaterial({ roughness: 0.8 }),
  string: () => new MeshBasicMaterial({ color: '#d8cfb8' }),
});

function lump() {
  // Without uv and normals only positions are compared, so the corners that neighbouring faces
  // share merge into one. The result carries no normals or uv.
  const g = mergeVertices(new IcosahedronGeometry(1, 1).deleteAttribute('uv').deleteAttribute('normal'));
  const { position } = g.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    // Moves each corner along its own radius by a factor between 0.82 and 1.18. It depends on the
    // position alone, so the lump is the same every time.
    const k = 1 + 0.18 * Math.sin(9 * x + 4 * y) * Math.cos(7 * z);
    position.setXYZ(i, x * k, y * k, z * k);
  }
  return g;
}

export function buildDryingRack(scene: Scene) {
  const dry = new Group();
  dry.position.set(4.55, 0, 2.1);
  dry.rotation.y = -Math.PI / 2;
  const frame = new Solid();
  for (const x of [-0.8, 0.8]) {
    frame.box(0.03, 1.9, 0.03, METAL, x, 0.95, 0);
    // Feet: nothing stands on two posts.
    frame.box(0.03, 0.025, 0.44, METAL, x, 0.0125, 0);
  }
  frame.add(drum(0.012, 0.012, 1.6, 0.001, 8), METAL, 0, 1.85, 0, 0, 0, Math.PI / 2);
  dry.add(frame.mesh());
  const hit = boxTarget('drying', dry, [1.7, 1.9, 0.4], [0, 0.95, 0]);
  dry.add(sign('SUSZARNIA', 256, '#cf9d4a', [0, 2.05, 0], 0.6));
  const contents = new Group();
  dry.add(contents);
  scene.add(dry);

  // An empty rack has the empty key too, so a first call without batches builds nothing.
  let last = '';
  return {
    dry,
    hit,
    // May be called often: the branches are rebuilt only when the key changes, that is when the
    // shown batches, their order or weights change, or one passes another tenth of its drying. A
    // batch with id 3, 54 g and progress 0.37 gives `3:54:3`.
    updateDrying(batches: DryingBatch[]) {
      const shown = batches.slice(0, SHOWN);
      // Ids begin anew in every game; the weight tells two batches of one id apart.
      const key = shown.map((b) => `${b.id}:${b.g}:${Math.floor(10 * dryness(b))}`).join();
      if (key === last) return;
      last = key;
      // Goes through a copy, because removing a part shortens `children` during the loop. Each
      // part owns its geometry, cloned in `Parts.mesh`, so it is freed here; the materials are
      // shared between rebuilds and must stay.
      for (const part of [...contents.children] as InstancedMesh[]) {
        part.removeFromParent();
        part.dispose();
        part.geometry.dispose();
      }
      const branches = new Branches();
      // Up to four batches get 0.36 m each, ten get 0.144 m. A single batch therefore hangs at
      // −0.72 + 0.18 = −0.54, near one end, and the next ones follow beside it.
      const step = 1.44 / Math.max(4, shown.length);
      for (const [i, batch] of shown.entries()) branches.hang(batch, -0.72 + (i + 0.5) * step);
      for (const mesh of branches.meshes()) contents.add(mesh);
    },
  };
}

/** 0 fresh, 1 dry. */
const dryness = (b: DryingBatch) => Math.min(1, b.progress || 0);

/**
 * Scratch objects, reused for every part to spare allocations. Their values last only until the
 * next use, so whatever is kept has to be copied out of them.
 */
const place = new Vector3();
const size = new Vector3();
const turn = new Quaternion();
const angles = new Euler();
const shadeOf = new Color();
const tip = new Color();

/** Every part of one kind, of all batches: one instanced mesh. */
class Parts {
  /**
   * One entry per instance. Its index here is also its place in `colors` and, times the
   * attribute's size, in `extras`.
   */
  private readonly matrices: Matrix4[] = [];
  private readonly colors: Color[] = [];
  /** What the plants' materials read of every instance. */
  private readonly extras: number[][];

  constructor(
    private readonly shape: () => BufferGeometry,
    private readonly material: () => Material,
    private readonly attributes: [name: string, size: number][] = [],
  ) {
    this.extras = attributes.map(() => []);
  }

  /**
   * Records one instance; nothing reaches the graphics card before `mesh`. `extras` must follow
   * the order of `attributes`, each with as many numbers as that attribute's size, or the values
   * of later instances shift.
   */
  add(
    at: Vector3,
    rx: number,
    ry: number,
    rz: number,
    w: number,
    h: number,
    d: number,
    color?: Color,
    ...extras: number[][]
  ) {
    turn.setFromEuler(angles.set(rx, ry, rz));
    this.matrices.push(new Matrix4().compose(at, turn, size.set(w, h, d)));
    // Copied, since callers pass a scratch colour. Within one `Parts` either all instances have a
    // colour or none has: a gap would give later colours to the wrong instances.
    if (color) this.colors.push(color.clone());
    for (const [i, values] of extras.entries()) this.extras[i].push(...values);
  }

  mesh() {
    // The clone takes the attributes of these instances without touching the shape that others
    // use, and can be disposed of with the mesh.
    const shape = this.shape().clone();
    for (const [i, [name, size]] of this.attributes.entries())
      shape.setAttribute(name, new InstancedBufferAttribute(new Float32Array(this.extras[i]), size));
    const m = new InstancedMesh(shape, this.material(), this.matrices.length);
    for (const [i, matrix] of this.matrices.entries()) m.setMatrixAt(i, matrix);
    for (const [i, color] of this.colors.entries()) m.setColorAt(i, color);
    m.receiveShadow = true;
    // Rays pass through the branches; the rack is aimed at through its box target.
    m.raycast = () => {};
    return m;
  }

  get empty() {
    return this.matrices.length === 0;
  }
}

/**
 * Collects the branches of all batches by kind of part. Call `hang` for every batch first and
 * `meshes` last, since the meshes are sized by what has been added by then.
 */
class Branches {
  private readonly buds = new Parts(
    () => SHAPES.bud,
    () => M.bud,
    [
      ['aFrost', 1],
      ['aTip', 3],
      ['aHair', 3],
    ],
  );
  private readonly stems = new Parts(
    () => SHAPES.twig,
    () => MATERIALS.stem,
  );
  private readonly leaves = new Parts(
    () => SHAPES.leaf,
    () => M.leaf,
    [
      ['aStress', 4],
      ['aShape', 3],
    ],
  );
  private readonly strings = new Parts(
    () => SHAPES.twig,
    () => MATERIALS.string,
  );

  meshes() {
    // However many branches hang, this gives at most four meshes, and none for an empty rack.
    return [this.buds, this.stems, this.leaves, this.strings].filter((p) => !p.empty).map((p) => p.mesh());
  }

  /** A batch looks the same at every rebuild: the order of the draws is part of its look. */
  hang(batch: DryingBatch, centre: number) {
    // The seed comes from the id alone, so weight and dryness change sizes and colours but not the
    // random numbers themselves.
    const r = mulberry(batch.id * 131 + 7);
    // About one branch for every 18 g, from two to five: 54 g gives three, 10 g still two, and
    // from 81 g on it stays at five.
    const count = Math.min(5, Math.max(2, Math.round(batch.g / 18)));
    const t = dryness(batch);
    const colors = {
      bud: new Color().lerpColors(COLORS.bud[0], COLORS.bud[1], t),
      stem: new Color().lerpColors(COLORS.stem[0], COLORS.stem[1], t),
      leaf: new Color().lerpColors(COLORS.leaf[0], COLORS.leaf[1], t),
    };
    // Spreads the branches 5 cm apart around the centre: three stand at −0.05, 0 and 0.05.
    for (let k = 0; k < count; k++) this.branch(batch.g, t, colors, centre + 0.05 * (k - (count - 1) / 2), r);
  }

  /**
   * Adds a string, the stem below it, then the buds down the stem with two leaves each. Every call
   * of `r` advances the same sequence, so adding, dropping or moving one changes all that is drawn
   * after it in the batch.
   */
  private branch(
    grams: number,
    t: number,
    colors: Record<'bud' | 'stem' | 'leaf', Color>,
    x0: number,
    r: Random,
  ) {
    // A dry branch keeps 78% of its fresh length and bud size.
    const shrink = 1 - 0.22 * t;
    const x = x0 + 0.02 * (r() - 0.5);
    const z = 0.1 * (r() - 0.5);
    const top = 1.82 - 0.03 * r();
    const string = 0.04 + 0.04 * r();
    const length = (0.28 + 0.18 * r()) * shrink;
    const tilt = 0.25 * (r() - 0.5);
    const y0 = top - string;
    // Starts 2 cm higher and is 2 cm longer, so its lower end still meets the stem at `y0`.
    this.strings.add(place.set(x, top + 0.02, z), 0, 0, 0, 0.0015, string + 0.02, 0.0015);
    this.stems.add(place.set(x, y0, z), tilt / 2, 0, tilt, 0.005, length, 0.005, colors.stem);
    // The way down the stem.
    const down = new Vector3(0, -1, 0).applyEuler(new Euler(tilt / 2, 0, tilt));
    // Six to ten buds.
    const buds = 6 + Math.floor(5 * r());
    for (let q = 0; q < buds; q++) {
      // Leaves the upper 15% of the stem bare. With eight buds the last sits at 0.15 + 0.85 × 7 /
      // 8, about 0.89 of the length.
      const along = 0.15 + (0.85 * q) / buds;
      // The two lowest buds are larger and form the thick end of the branch.
      const last = q >= buds - 2 ? 1.6 : 1;
      // Weight scales the buds from 0.85 up to 1.25, which is reached at 80 g.
      const radius = (0.009 + 0.007 * r()) * last * shrink * (0.85 + 0.4 * Math.min(1, grams / 80));
      const way = TAU * r();
      // Every other bud stands further from the stem, so they don't line up in a row.
      const off = q % 2 ? 0.018 : 0.006;
      const bud = new Vector3(x, y0, z).addScaledVector(down, along * length);
      bud.x += off * Math.cos(way);
      bud.z += off * Math.sin(way);
      const [rx, ry, rz] = [3 * r(), 3 * r(), 3 * r()];
      shadeOf.copy(colors.bud).offsetHSL(0, 0, 0.05 * (r() - 0.5));
      tip.copy(shadeOf).multiplyScalar(1.5);
      this.buds.add(
        bud,
        rx,
        ry,
        rz,
        radius,
        1.5 * radius,
        radius,
        shadeOf,
        [FROST],
        tip.toArray(),
        HAIR.toArray(),
      );
      for (let leaf = 0; leaf < 2; leaf++) {
        const a = TAU * r();
        const long = 0.03 + 0.02 * r();
        this.leaves.add(
          bud,
          1.9 * Math.cos(a),
          0,
          1.9 * Math.sin(a),
          0.012,
          long,
          long,
          colors.leaf,
          [0, 0, 0, 0],
          // They curl up as they dry.
          [0.5 + 2 * t, 0.3 + 0.6 * t, 0.5 * FROST],
        );
      }
    }
  }
}
