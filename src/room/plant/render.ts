// One plant as meshes: stems and stalks in one tube mesh, everything else as instances of a few shapes. What it
// draws depends on nothing but the plant and the level of detail, so a plant looks the same after a reload.
import {
  BufferGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import type { Plant } from '../../core/plant';
import type { Branch } from '../../core/plant/parts';
import type { Vec3 } from '../../core/rng';
import { once } from '../lazy';
import { drawFlowers } from './flowers';
import { G, IM, M, Tube } from './kit';
import { drawLeaves } from './leaves';
import { looksOf, type PlantParts } from './parts';
import { drawStems, weigh } from './stems';

/** A node that the player can take hold of. */
export interface NodePick {
  b: Branch;
  /** The node's index in its shoot. */
  i: number;
  /** In the plant's frame. */
  pos: Vec3;
}

/**
 * The shapes of leaves, bud cores, calyxes and pistils by distance, in metres up to which they are good enough; `few`
 * draws a few calyxes for all of them, and no pistils. The first row is for the detailed level only.
 */
export const VIEWS = [
  { upTo: 0.95, leaves: 'leaf', core: 'core', calyx: 'calyx', pist: 'pistil', few: false },
  { upTo: 2.9, leaves: 'leafLo', core: 'coreLo', calyx: 'calyxLo', pist: 'pistilLo', few: false },
  { upTo: 5, leaves: 'leafFar', core: 'coreFar', calyx: 'calyxFar', pist: 'pistilLo', few: true },
  { upTo: 1e9, leaves: 'leafDot', core: 'coreDot', calyx: 'calyxFar', pist: 'pistilLo', few: true },
] as const;
/** A plant near the border between two rows keeps its shapes within this share of it, so that it does not flicker. */
const SLACK = 0.05;
/** Of the overview's camera, whose angle is 40°. */
const ZOOM = 1 / Math.tan(Math.PI / 9);
const LEAF_VALUES = { aStress: 4, aShape: 3 };
const seedGeometry = once(() => new SphereGeometry(0.004, 10, 8));
const seedMaterial = once(() => new MeshStandardMaterial({ color: '#6b5434', roughness: 0.4 }));
// Filled and emptied within one build.
const tube = new Tube();

export class PlantView {
  readonly g = new Group();
  lod: 'hi' | 'lo' = 'hi';
  /** Every node of the last build. */
  picks: NodePick[] = [];
  readonly stem: Mesh<BufferGeometry>;
  readonly leaves: IM;
  readonly coty: IM;
  readonly core: IM;
  readonly calyx: IM;
  readonly pist: IM;
  readonly seedMesh: Mesh;
  /** Centre in the group's frame, and radius. */
  bound: { c: Vector3; r: number } | undefined;
  private readonly parts: PlantParts;
  private distance = 0;
  private shadow = true;
  private flowers = false;
  /** Row of VIEWS. */
  private shown = 0;

  constructor(parent: Object3D, pos: Vector3) {
    this.g.position.copy(pos);
    parent.add(this.g);
    this.stem = new Mesh(new BufferGeometry(), M.stem);
    this.stem.castShadow = this.stem.receiveShadow = true;
    this.stem.frustumCulled = false;
    this.stem.raycast = () => {};
    this.g.add(this.stem);
    this.leaves = new IM(G.leaf, M.leaf, LEAF_VALUES, this.g, M.leafDepth);
    this.coty = new IM(G.coty, M.coty, LEAF_VALUES, this.g, M.cotyDepth);
    this.core = new IM(G.core, M.bud, { aFrost: 1, aTip: 3, aHair: 3 }, this.g);
    this.calyx = new IM(G.calyx, M.bud, { aFrost: 1 }, this.g);
    this.pist = new IM(G.pistil, M.pistil, {}, this.g);
    this.seedMesh = new Mesh(seedGeometry(), seedMaterial());
    this.seedMesh.scale.y = 0.75;
    this.seedMesh.position.y = 0.002;
    this.seedMesh.raycast = () => {};
    this.g.add(this.seedMesh);
    const { leaves, coty, core, calyx, pist } = this;
    this.parts = { tube, leaves, coty, core, calyx, pist };
  }

  /** Shows the last build in the shapes of the level at once; its other differences come with the next build. */
  setLod(lod: 'hi' | 'lo') {
    if (lod === this.lod) return;
    this.lod = lod;
    this.reshape();
  }

  /**
   * Tells how the plant is seen: from how many metres away, with which zoom (the camera's projection: cotangent of
   * half its angle), and whether a lamp can throw its shadow. What is drawn follows at once; nothing is built.
   */
  setDistance(metres: number, zoom = ZOOM, shadow = true) {
    // The nearest part counts, and a wide angle makes it as small as distance does.
    this.distance = (Math.max(0, metres - (this.bound?.r ?? 0)) * ZOOM) / zoom;
    this.reshape();
    this.shadow = shadow;
    this.castShadow();
  }

  /** The seed lies on the soil for three days. Until the plant comes up, which a dud never does, nothing is built. */
  setAge(day: number) {
    this.seedMesh.visible = day < 3;
  }

  /** Leaves throw shadows, and a stem that no flowers hide. */
  private castShadow() {
    this.leaves.mesh.castShadow = this.shadow;
    this.coty.mesh.castShadow = this.shadow;
    this.stem.castShadow = this.shadow && !this.flowers;
  }

  private reshape() {
    let row = this.lod === 'hi' ? 0 : 1;
    while (this.distance > VIEWS[row].upTo * (row < this.shown ? 1 - SLACK : 1 + SLACK)) row++;
    if (row === this.shown) return;
    this.shown = row;
    const { leaves, core, calyx, pist, few } = VIEWS[row];
    this.leaves.setGeo(G[leaves]);
    this.core.setGeo(G[core]);
    this.calyx.setGeo(G[calyx], few);
    this.pist.setGeo(G[pist], few);
  }

  clear() {
    this.picks = [];
    this.begin();
    this.end();
    this.seedMesh.visible = false;
    this.bound = undefined;
  }

  setStem(tube: Tube) {
    const geometry = new BufferGeometry();
    tube.into(geometry);
    this.stem.geometry.dispose();
    this.stem.geometry = geometry;
  }

  build(plant?: Plant | null) {
    if (!plant || plant.harvested) {
      this.clear();
      return;
    }
    this.setAge(plant.day);
    this.begin();
    plant.layout();
    weigh(plant.branches);
    const looks = looksOf(plant, this.lod !== 'hi');
    drawStems(looks, this.parts);
    drawLeaves(looks, this.parts);
    drawFlowers(looks, this.parts);
    this.end();
    this.flowers = plant.fDay >= 0;
    this.castShadow();
    this.pick(plant);
    plant.dirty = false;
  }

  private begin() {
    tube.clear();
    this.leaves.begin();
    this.coty.begin();
    this.core.begin();
    this.calyx.begin();
    this.pist.begin();
  }

  private end() {
    this.setStem(tube);
    this.leaves.end();
    this.coty.end();
    this.core.end();
    this.calyx.end();
    this.pist.end();
  }

  /** Lists the nodes and fits the bounding sphere around them, also around shoots that training bent far out. */
  private pick(plant: Plant) {
    this.picks = [];
    low.set(-0.12, 0, -0.12);
    high.set(0.12, 0.1, 0.12);
    for (const b of plant.branches) {
      if (b.cut) continue;
      for (let i = 0; i < b.nodes.length; i++) {
        const { pos } = b.nodes[i];
        this.picks.push({ b, i, pos });
        low.x = Math.min(low.x, pos.x);
        low.z = Math.min(low.z, pos.z);
        high.x = Math.max(high.x, pos.x);
        high.y = Math.max(high.y, pos.y);
        high.z = Math.max(high.z, pos.z);
      }
    }
    this.bound ??= { c: new Vector3(), r: 0 };
    this.bound.c.addVectors(low, high).multiplyScalar(0.5);
    this.bound.r = low.distanceTo(high) / 2 + 0.14;
  }
}

const low = new Vector3();
const high = new Vector3();
