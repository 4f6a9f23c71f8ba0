// One material that paints everything on the houses, so that a whole row is one draw call. Each corner says which
// member of the facade materials it is made of; the shader looks its colours up, and reads the glow of the lit
// windows from the members themselves, where the time of day sets it.
import {
  type BufferGeometry,
  Color,
  DoubleSide,
  Mesh,
  MeshStandardMaterial,
  type Texture,
  Vector3,
  Vector4,
} from 'three';
import { changed, extended } from '../../room/shadersteps';
import type { FacadeMaterials } from './materials';
import { DECLARED, LOOKED_UP, MOVED, PAINTED, RELIEF } from './shader';

export interface Member {
  /** Its place in the shader's tables. */
  number: number;
  /** A pane or a blind: no two of them look alike. */
  pane: boolean;
  shadow: boolean;
}

export interface FacadePaint {
  member(material: MeshStandardMaterial): Member;
  /** Only the first `casting` of the geometry's index throw a shadow. */
  mesh(geometry: BufferGeometry, casting: number): Mesh;
}

/** What a member shows beside its colour; the shader knows these numbers. */
const KIND = { plain: 0, pane: 1, litPane: 2, blind: 3, litBlind: 4, shop: 5, litShop: 6 };

const paints = new WeakMap<FacadeMaterials, FacadePaint>();

export function facadePaint(M: FacadeMaterials): FacadePaint {
  let paint = paints.get(M);
  if (!paint) {
    paint = makePaint(M);
    paints.set(M, paint);
  }
  return paint;
}

function makePaint(M: FacadeMaterials): FacadePaint {
  const { brick, plaster, paint, display, displayLit, ...others } = M;
  const sets = [brick, plaster, paint, display, displayLit];
  const members = [...sets.flatMap((set) => Object.values(set)), ...Object.values(others)];
  const pictures = [null, M.brick.czarna.map, M.plaster.biel.map, M.stone.map];
  const kinds = new Map<MeshStandardMaterial, number>([
    [M.glass, KIND.pane],
    [M.glassLit, KIND.litPane],
    [M.blind, KIND.blind],
    [M.blindLit, KIND.litBlind],
    ...Object.values(display).map((m) => [m, KIND.shop] as const),
    ...Object.values(displayLit).map((m) => [m, KIND.litShop] as const),
  ]);
  const known = new Map(
    members.map((m, number): [MeshStandardMaterial, Member] => {
      const pane = kinds.has(m);
      return [m, { number, pane, shadow: !pane && m !== M.sash }];
    }),
  );

  const material = new MeshStandardMaterial({ shadowSide: DoubleSide });
  const uniforms = {
    paint: {
      value: members.map(({ color: c, roughness }) => new Vector4(c.r, c.g, c.b, roughness)),
    },
    /** Metalness, kind, and which picture it shows, which counts as negative while there is no relief to it. */
    finish: {
      value: members.map((m) => {
        const picture = m.map ? pictures.indexOf(m.map) : 0;
        return new Vector3(m.metalness, kinds.get(m) ?? KIND.plain, m.normalMap ? picture : -picture);
      }),
    },
    paneGlow: glowOf(M.glassLit),
    blindGlow: glowOf(M.blindLit),
    brickMap: { value: M.brick.czarna.map },
    brickRelief: { value: M.brick.czarna.normalMap },
    plasterMap: { value: M.plaster.biel.map },
    plasterRelief: { value: M.plaster.biel.normalMap },
    concreteMap: { value: M.stone.map as Texture | null },
  };
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, uniforms);
    const table = `#define MEMBERS ${members.length}\n`;
    shader.vertexShader = extended(shader.vertexShader, {
      common: `${table}${DECLARED.vertex}`,
      project_vertex: MOVED,
    });
    shader.fragmentShader = changed(shader.fragmentShader, {
      common: `#include <common>\n${DECLARED.fragment}`,
      'void main() {': `${PAINTED}\nvoid main() {\n${LOOKED_UP}`,
      normal_fragment_maps: RELIEF,
    });
  };
  material.customProgramCacheKey = () => 'facade';

  return {
    member(m) {
      const member = known.get(m);
      if (!member) throw new Error('No house is made of this material.');
      return member;
    },
    mesh(shape, casting) {
      const mesh = new Mesh(shape, material);
      mesh.castShadow = casting > 0;
      mesh.receiveShadow = true;
      mesh.matrixAutoUpdate = false;
      // After what stands before it: that hides much of a street's houses, whose shader is the longest.
      mesh.renderOrder = 1;
      mesh.onBeforeShadow = (_r, _o, _c, _s, geometry) => geometry.setDrawRange(0, casting);
      mesh.onAfterShadow = (_r, _o, _c, _s, geometry) => geometry.setDrawRange(0, Number.POSITIVE_INFINITY);
      return mesh;
    },
  };
}

/** Read anew whenever the shader's values are handed to the graphics card. */
function glowOf(m: MeshStandardMaterial) {
  const glow = new Color();
  return {
    get value() {
      return glow.copy(m.emissive).multiplyScalar(m.emissiveIntensity);
    },
  };
}
