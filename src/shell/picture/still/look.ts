// With which material a part of a thing is drawn together with others: what a material says in plain numbers can be said
// by the corners, so lighters, grinders and chairs of all colours have one.
import {
  DoubleSide,
  InstancedMesh,
  Material,
  type Mesh,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  Object3D,
  SkinnedMesh,
} from 'three';
import { joinedMaterial } from '../../../room/furniture/workshop';
import { fromCorners } from '../../../room/shadersteps';
import { shadowOnly } from '../../../room/shadowmaps';
import { finished } from '../../../room/solid';
import { isCut } from '../depth';
import { PICTURES, type Pictured } from '../pictures';
import { quality } from '../quality';

/** A part, or as much of it as has one material. */
export interface Look {
  material: Material;
  /** Its numbers go into the corners. */
  paint: MeshStandardMaterial | null;
  /** It casts one. */
  shadow: boolean;
  /** The attributes of its corners, and how many numbers each has. */
  layout: Record<string, number>;
  /** The range of its index, or of its corners without one. */
  start: number;
  count: number;
}

const KNOWN = ['position', 'normal', 'uv', 'color', 'finish'];
const plain = { patch: Material.prototype.onBeforeCompile, event: Object3D.prototype.onBeforeRender };

/** Otherwise only rays meet it. */
export const isDrawn = ({ material }: Mesh) => [material].flat().some((m) => m.visible);

/** None if the part has to be drawn by itself. `alike`: its colours may go into the corners. */
export function looksOf(part: Mesh, alike: boolean): Look[] | null {
  const { geometry, material, children } = part;
  const { index, attributes, drawRange, groups } = geometry;
  if (part instanceof InstancedMesh || part instanceof SkinnedMesh || part.onBeforeRender !== plain.event)
    return null;
  if (children.length || part.matrixWorld.determinant() <= 0) return null;
  if (!Object.keys(attributes).every((name) => KNOWN.includes(name))) return null;
  const casts = part.castShadow && quality.Q.shadow;
  const from = drawRange.start;
  const to = Math.min(index ? index.count : attributes.position.count, from + drawRange.count);
  const look = (m: Material, start: number, end: number): Look => {
    const paint = alike && canPaint(m) ? m : null;
    const layout: Look['layout'] = { position: 3, normal: 3 };
    if (hasPicture(m)) layout.uv = 2;
    if (m.vertexColors && attributes.color) layout.color = attributes.color.itemSize;
    if (attributes.finish) layout.finish = 2;
    if (paint) Object.assign(layout, { color: m.transparent ? 4 : 3, finish: 2 });
    if (paint && glows(paint)) layout.glow = 3;
    const shadow = casts && isCut(m);
    return { material: paint ? painted(paint) : m, paint, shadow, layout, start, count: end - start };
  };
  const looks = !Array.isArray(material)
    ? [look(material, from, to)]
    : groups.map(({ start, count, materialIndex = 0 }) =>
        look(material[materialIndex], Math.max(from, start), Math.min(to, start + count)),
      );
  if (casts && !looks[0].shadow) looks.push(shadowOf(looks[0].material, from, to - from));
  return looks;
}

/** A light sees no colours: the shadows of all parts are one thing to it. */
function shadowOf({ side }: Material, start: number, count: number): Look {
  const material = side === DoubleSide ? shadowOnly.both() : shadowOnly.front();
  return { material, paint: null, shadow: true, layout: { position: 3 }, start, count };
}

/** These change the shader in a way that goes together with colours in the corners. */
const GLASS = ['glass', 'glass|clear'];
const isGlass = (m: Material) => GLASS.includes(m.customProgramCacheKey());
const glows = ({ emissive, emissiveIntensity }: MeshStandardMaterial) =>
  emissive.getHex() > 0 && emissiveIntensity > 0;

const hasPicture = (m: Material & Pictured, names: readonly (typeof PICTURES)[number][] = PICTURES) =>
  names.some((name) => m[name]);

/** No pictures but its colours, and nobody changes its numbers while the game goes on. */
function canPaint(m: Material): m is MeshStandardMaterial {
  if (!(m instanceof MeshStandardMaterial) || m instanceof MeshPhysicalMaterial) return false;
  if (m.vertexColors || m.alphaTest || m.wireframe || m.userData.lively) return false;
  return !hasPicture(m, PICTURES.slice(1)) && (m.onBeforeCompile === plain.patch || isGlass(m));
}

const materials = new Map<string, Material>();

/** The material of everything that differs from this one in colours and the like only. */
function painted(like: MeshStandardMaterial): Material {
  const { side, transparent, depthWrite, flatShading, forceSinglePass, map } = like;
  const glass = isGlass(like) && like.customProgramCacheKey();
  const shining = glows(like);
  if (!side && !transparent && !glass && !shining) return joinedMaterial(map, !flatShading);
  const kind = `finish|${glass || ''}${shining ? '|glow' : ''}`;
  const key = [kind, side, transparent, depthWrite, flatShading, forceSinglePass, map?.uuid].join();
  let m = materials.get(key);
  if (m) return m;
  m = finished({ side, transparent, depthWrite, flatShading, forceSinglePass, map });
  const finish = m.onBeforeCompile;
  const { onBeforeCompile: mirror } = like;
  m.onBeforeCompile = (shader, renderer) => {
    finish.call(m as Material, shader, renderer);
    if (glass) mirror.call(m as Material, shader, renderer);
    if (shining)
      fromCorners(shader, 'vec3', 'glow', { emissivemap_fragment: 'totalEmissiveRadiance += vGlow;' });
  };
  m.customProgramCacheKey = () => kind;
  materials.set(key, m);
  return m;
}
