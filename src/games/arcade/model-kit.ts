// What both cabinets are built with. Metres; the origin lies on the floor under the middle, the player stands at +z.
import {
  BoxGeometry,
  type BufferGeometry,
  CanvasTexture,
  CylinderGeometry,
  ExtrudeGeometry,
  type Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  type Object3D,
  PlaneGeometry,
  Shape,
  SRGBColorSpace,
  type Texture,
} from 'three';
import { toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { merge } from '../../room/models/merge';
import { Solid } from '../../room/solid';

type Draw = (c: CanvasRenderingContext2D, width: number, height: number) => void;

const kept = new Map<string, MeshStandardMaterial>();

/** One material for each key; the options count at its first use. */
export function std(key: string, options: MeshStandardMaterialParameters) {
  let m = kept.get(key);
  if (!m) {
    m = new MeshStandardMaterial(options);
    kept.set(key, m);
  }
  return m;
}

export const arcChrome = () => std('arcChrome', { color: '#d6d9de', roughness: 0.18, metalness: 0.95 });
export const arcFoot = () => std('arcFoot', { color: '#111111', roughness: 0.7 });

/** A print that is seen by its own light. */
export const lit = (map: Texture, emissiveIntensity: number, roughness: number) =>
  new MeshStandardMaterial({ map, emissiveMap: map, emissive: '#ffffff', emissiveIntensity, roughness });

/** A list of materials is for the faces of a box: right, left, top, bottom, front, back. */
export function mk(
  group: Object3D,
  geometry: BufferGeometry,
  material: Material | Material[],
  x = 0,
  y = 0,
  z = 0,
  cast = true,
) {
  const m = new Mesh(geometry, material);
  m.position.set(x, y, z);
  m.castShadow = cast;
  m.receiveShadow = true;
  group.add(m);
  return m;
}

type At = [x?: number, y?: number, z?: number, cast?: boolean];

export const bx = (
  group: Object3D,
  w: number,
  h: number,
  d: number,
  material: Material | Material[],
  ...at: At
) => mk(group, new BoxGeometry(w, h, d), material, ...at);

export const cy = (
  group: Object3D,
  r1: number,
  r2: number,
  h: number,
  material: Material,
  x = 0,
  y = 0,
  z = 0,
  segments = 20,
) => mk(group, new CylinderGeometry(r1, r2, h, segments), material, x, y, z);

export function noStyle<T extends Object3D>(object: T): T {
  object.traverse((o) => {
    if (o instanceof Mesh) o.userData.noStyle = true;
  });
  return object;
}

/** A screen that stands out by `bulge` in its middle and not at its corners. */
export function crtGeo(w: number, h: number, bulge: number) {
  const g = new PlaneGeometry(w, h, 12, 12);
  const { position } = g.attributes;
  for (let i = 0; i < position.count; i++) {
    const u = position.getX(i) / (w / 2);
    const v = position.getY(i) / (h / 2);
    position.setZ(i, bulge * (1 - 0.5 * (u * u + v * v)));
  }
  g.computeVertexNormals();
  return g;
}

/** The pane before a screen, as wide and high as that; its middle is at y and z. */
export function pane(
  group: Object3D,
  w: number,
  h: number,
  look: { roughness: number; metalness: number; opacity: number },
  y: number,
  z: number,
) {
  const glass = new MeshStandardMaterial({ color: '#0a0a0a', ...look, transparent: true, depthWrite: false });
  mk(group, new PlaneGeometry(w, h), glass, 0, y, z, false).renderOrder = 3;
}

export function canvasTex(w: number, h: number, draw: Draw) {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  const c = canvas.getContext('2d');
  if (c) draw(c, w, h);
  const t = new CanvasTexture(canvas);
  t.colorSpace = SRGBColorSpace;
  t.anisotropy = 4;
  return t;
}

/** A corner of a side panel, with the control point of a curve that leads to it. */
export type Corner = [z: number, y: number, control?: [z: number, y: number]];

export interface Sides {
  profile: readonly Corner[];
  thickness: number;
  /** From the outside of one to the outside of the other. */
  width: number;
  /** Their pictures. */
  right: Material;
  left: Material;
  edge: Material;
  /** What a picture covers, and where it begins. */
  depth: number;
  height: number;
  zMin: number;
}

export function sidePanels(group: Object3D, sides: Sides) {
  const { width, thickness, right, left } = sides;
  sidePanel(group, sides, width / 2, right, true);
  sidePanel(group, sides, thickness - width / 2, left, false);
}

/**
 * `x` is its right-hand face. On the right the picture is turned over: its left edge then lies at the front, and words
 * read well on both sides.
 */
function sidePanel(
  group: Object3D,
  { profile, thickness, edge, depth, height, zMin }: Sides,
  x: number,
  art: Material,
  flip: boolean,
) {
  const outline = new Shape();
  profile.forEach(([z, y, control], i) => {
    if (control) outline.quadraticCurveTo(...control, z, y);
    else if (i) outline.lineTo(z, y);
    else outline.moveTo(z, y);
  });
  const g = new ExtrudeGeometry(outline, {
    depth: thickness,
    bevelThickness: 0.003,
    bevelSize: 0.004,
    bevelSegments: 2,
    curveSegments: 10,
  });
  const { position, uv } = g.attributes;
  for (let i = 0; i < uv.count; i++) {
    const along = (position.getX(i) - zMin) / depth;
    uv.setXY(i, flip ? 1 - along : along, position.getY(i) / height);
  }
  // The rim is round where its outline is, and keeps its chamfers.
  const panel = mk(group, toCreasedNormals(g, 0.35), [art, edge], x);
  panel.rotation.y = -Math.PI / 2;
}

/** User data that keeps a part out of `settle`: it moves, or somebody looks for it. */
export const APART = { apart: true };

/**
 * The last step of a model: all its still parts become one mesh for every plain finish together and one for each
 * picture or glow. Groups stay where they are, so that whoever knows their names still finds them.
 */
export function settle(model: Group) {
  model.updateMatrixWorld(true);
  lift(model, model);
  merge(model);
  const solid = new Solid().absorb(model);
  if (!solid.empty) model.add(solid.mesh());
}

function lift(from: Object3D, model: Group) {
  for (const part of [...from.children]) {
    if (part.userData.apart) continue;
    if (!(part instanceof Mesh)) lift(part, model);
    else if (from !== model) {
      part.matrixWorld.decompose(part.position, part.quaternion, part.scale);
      model.add(part);
    }
  }
}
