// Leaves through the year. Every leaf has a number of its own from 0 to 1, `aLeaf`: it says when the leaf falls, when
// it turns and which colour it turns to.
import type { IUniform, Material, Mesh, WebGLProgramParametersWithUniforms } from 'three';
import { changed } from '../../room/shadersteps';

export type Autumn = 'yellow' | 'orange' | 'red' | 'brown';

/** What leaves turn to, each up to a share of all: red, green and blue. */
const COLOURS: { name: Autumn; upTo: number; rgb: string }[] = [
  { name: 'yellow', upTo: 0.35, rgb: '1.0, 0.78, 0.2' },
  { name: 'orange', upTo: 0.65, rgb: '1.0, 0.48, 0.12' },
  { name: 'red', upTo: 0.85, rgb: '0.78, 0.2, 0.09' },
  { name: 'brown', upTo: 1, rgb: '0.62, 0.42, 0.2' },
];

/** The colour that a leaf turns to. */
export function turnsTo(aLeaf: number): Autumn {
  const pick = (7.31 * aLeaf) % 1;
  return (COLOURS.find(({ upTo }) => pick < upTo) ?? COLOURS[0]).name;
}

/** One instance each for all materials: the share of leaves on the trees, and how far the autumn has come. */
export interface LeafSeason {
  uLeafCover: IUniform<number>;
  uAutumn: IUniform<number>;
}

/** As trees stand in summer. */
export const inLeaf = (): LeafSeason => ({ uLeafCover: { value: 1 }, uAutumn: { value: 0 } });

const LEAF = 'uniform float uAutumn; varying float vLeaf, vYoung;';
const VERTEX = `#include <common>
attribute float aLeaf; uniform float uLeafCover; ${LEAF}`;
// Spring is when leaves are few and none has turned: then all unfold together, and cover as much as they should. From
// autumn on each falls in its turn.
const GROWN = `#include <begin_vertex>
vLeaf = aLeaf;
vYoung = (1.0 - uLeafCover) * (1.0 - uAutumn);
float unfolded = uLeafCover > 0.0 ? pow(uLeafCover, 0.35 + 0.3 * aLeaf) : 0.0;
float hanging = clamp((uLeafCover - 0.85 * aLeaf) * 6.0, 0.0, 1.0);
transformed *= mix(unfolded, hanging, uAutumn);`;

const FRAGMENT = `#include <common>
${LEAF}`;
const TURNED = `#include <map_fragment>
{
  float lum = dot(diffuseColor.rgb, vec3(0.3, 0.59, 0.11));
  diffuseColor.rgb = mix(diffuseColor.rgb, lum * vec3(1.25, 1.85, 0.55), vYoung);
  float pick = fract(7.31 * vLeaf);
  float k = 0.55 * fract(3.7 * vLeaf);
  vec3 autumn = ${COLOURS.map(({ upTo, rgb }) => (upTo < 1 ? `pick < ${upTo} ? vec3(${rgb}) : ` : `vec3(${rgb})`)).join('')};
  diffuseColor.rgb = mix(diffuseColor.rgb, autumn * (0.42 + 1.25 * lum), smoothstep(k, k + 0.45, uAutumn));
}`;

/** Lets a mesh of leaves, whose material is marked `seasonLeaf`, follow the season, and its shadow too. */
export function patchLeaves(leaves: Mesh, { uLeafCover, uAutumn }: LeafSeason) {
  const change = (shader: WebGLProgramParametersWithUniforms) => {
    Object.assign(shader.uniforms, { uLeafCover, uAutumn });
    shader.vertexShader = changed(shader.vertexShader, { common: VERTEX, begin_vertex: GROWN });
    shader.fragmentShader = changed(shader.fragmentShader, { common: FRAGMENT, map_fragment: TURNED });
  };
  for (const material of [leaves.material, leaves.customDepthMaterial].flat() as (Material | undefined)[]) {
    if (!material) continue;
    material.onBeforeCompile = change;
    material.customProgramCacheKey = () => 'valtrop-leaf-season';
    material.needsUpdate = true;
  }
}
