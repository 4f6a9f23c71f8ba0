// Where furniture is put together: its shared materials, and the last steps that every piece goes through. Furniture
// is styled like the room, so its materials are not those of the goods.
import {
  type Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Texture,
} from 'three';
import { hashN } from '../../core/rng';
import { asGlass } from '../models/glass';
import { place, plainMaterials } from '../models/kit';
import { merge } from '../models/merge';
import { changed } from '../shadersteps';
import { finished, isPlain, type PlainMesh, Solid } from '../solid';
import { bubbleTex, clothTex, neonTex, woodTex } from './textures';

/** The plain material of a colour, roughness and metalness. */
export const paint = plainMaterials(0.7, true);

const kept = new Map<string, Material>();

/** A shared material that `paint` cannot give, made at its first use. */
export function shared<T extends Material>(key: string, make: () => T): T {
  let m = kept.get(key);
  if (!m) {
    m = make();
    kept.set(key, m);
  }
  return m as T;
}

export const wood = (color = '#8a6440', roughness = 0.65) =>
  shared(`wood|${color}|${roughness}`, () => {
    const m = new MeshStandardMaterial({ color, roughness, map: woodTex() });
    m.userData.sawn = true;
    return m;
  });

export const cloth = (color: string) =>
  shared(`cloth|${color}`, () => new MeshStandardMaterial({ color, roughness: 0.95, map: clothTex() }));

export const dark = () => paint('#2e2b28', 0.5, 0.4);
export const chrome = () => paint('#b9bcc0', 0.3, 0.8);
export const brass = () => paint('#c9a35b', 0.35, 0.6);

/** Glows by itself, whatever the light. */
export const lit = (color: string) => shared(`lit|${color}`, () => new MeshBasicMaterial({ color }));

/**
 * What shines is seen by its own light: metalness keeps the room's light from lying on it and bleaching it. For tubes
 * there is an `across`, whose v runs from the rim over the middle of the front (0.25) and on around.
 */
const shining = (
  color: string,
  emissive: string,
  emissiveIntensity: number,
  roughness: number,
  across: Texture | null,
) =>
  shared(
    `shining|${color}`,
    () =>
      new MeshStandardMaterial({
        color,
        emissive,
        emissiveIntensity,
        emissiveMap: across,
        roughness,
        metalness: 1,
      }),
  );

/** A thin tube of clear glass. */
export const neon = (color: string, emissive: string, intensity: number) =>
  shining(color, emissive, intensity, 0.4, neonTex());

/** A thick frosted tube. */
export const bubble = (color: string, emissive: string, intensity: number) =>
  shining(color, emissive, intensity, 0.8, bubbleTex());

/** A glowing panel. */
export const glow = (color: string, emissive: string, intensity: number) =>
  shining(color, emissive, intensity, 0.8, null);

/** A new clear plastic: nothing that is seen through it is hidden by it. */
export const plastic = (color: string, opacity: number) =>
  asGlass(
    new MeshStandardMaterial({
      color,
      opacity,
      roughness: 0.05,
      metalness: 0.1,
      transparent: true,
      depthWrite: false,
    }),
  );

const CLEAR = /* glsl */ `
  #include <lights_fragment_end>
  reflectedLight.directDiffuse *= 0.3;
  reflectedLight.indirectDiffuse *= 0.3;
  vec3 mirrored = reflectedLight.indirectSpecular;
  reflectedLight.indirectSpecular /= 1.0 + 8.0 * max( mirrored.r, max( mirrored.g, mirrored.b ) );
  vec3 lamps = reflectedLight.directSpecular;
  reflectedLight.directSpecular /= 1.0 + 8.0 * max( lamps.r, max( lamps.g, lamps.b ) );
  #define PANE
`;

/**
 * A new window glass. Panes stand one behind the other, so hardly any light may stay on them: it would be fog. A lamp
 * that such a large one mirrors would be a white blot.
 */
export function glass(color: string, opacity: number) {
  const m = plastic(color, opacity);
  const mirror = m.onBeforeCompile;
  m.onBeforeCompile = (shader, renderer) => {
    mirror.call(m, shader, renderer);
    shader.fragmentShader = changed(shader.fragmentShader, { lights_fragment_end: CLEAR });
  };
  m.customProgramCacheKey = () => 'glass|clear';
  return m;
}

/** Drawn after everything solid, so that it lies over what stands behind it. */
export const GLASS_ORDER = 3;

type Place = Parameters<typeof place>;

/** Like `place`, for parts too thin, too clear or too bright to cast a shadow. */
export function placeThin(group: Group, geometry: Place[1], material: Place[2], ...at: number[]) {
  const [x, y, z, rx, ry, rz] = at;
  return place(group, geometry, material, x, y, z, rx, ry, rz, false);
}

/**
 * Turns the parts that stand directly in the group into as few meshes as possible: all plain ones of a pattern are one,
 * whatever their colours.
 */
export function assemble(group: Group) {
  const plain = new Map<string, PlainMesh[]>();
  for (const part of group.children) {
    if (part instanceof Mesh) cutFromAnotherBoard(part);
    if (!isPlain(part)) continue;
    const key = `${part.material.map?.uuid} ${isSmooth(part)} ${part.castShadow} ${part.renderOrder}`;
    const alike = plain.get(key);
    if (alike) alike.push(part);
    else plain.set(key, [part]);
  }
  for (const parts of plain.values()) unite(group, parts);
  return merge(group);
}

/** Of parts whose colours are in their corners. */
export const joinedMaterial = (map: Texture | null, smooth: boolean) =>
  shared(`joined|${map?.uuid}|${smooth}`, () => finished({ map, flatShading: !smooth }));

const isSmooth = ({ material, userData }: PlainMesh) =>
  Boolean(userData.noStyle || material.userData.noStyle);

/** The room's styler leaves painted corners alone, so the piece gets its look here: facets, and matte where it may. */
const styled = ({ roughness, metalness }: MeshStandardMaterial) =>
  roughness >= 0.45 && metalness <= 0.3 ? 0.8 : roughness;

function unite(group: Group, parts: PlainMesh[]) {
  const [first] = parts;
  const { map } = first.material;
  const smooth = isSmooth(first);
  const solid = new Solid();
  for (const part of parts) {
    const { color, metalness, roughness } = part.material;
    part.updateMatrix();
    solid.addAt(
      part.geometry,
      {
        color: `#${color.getHexString()}`,
        metalness,
        roughness: smooth ? roughness : styled(part.material),
      },
      part.matrix,
    );
    group.remove(part);
  }
  const joined = solid.mesh(joinedMaterial(map, smooth), first.castShadow);
  joined.renderOrder = first.renderOrder;
  // What is joined already stays as it is.
  joined.userData.joined = true;
  group.add(joined);
}

/** Moves the grain by where the part stands; else four legs would be four copies of one. */
function cutFromAnotherBoard({ geometry, material, position: p }: Mesh) {
  if (Array.isArray(material) || !material.userData.sawn) return;
  const { uv } = geometry.attributes;
  const [x, y, z] = [p.x, p.y, p.z].map((v) => Math.round(1000 * v));
  const u = hashN(x, y, z);
  const v = hashN(z, x, y);
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) + u, uv.getY(i) + v);
}

/** Puts a piece that was built by itself into the group, as parts of the group. */
export function fitIn(group: Group, piece: Group) {
  piece.updateMatrix();
  for (const part of merge(piece).children.slice()) {
    part.applyMatrix4(piece.matrix);
    group.add(part);
  }
}
