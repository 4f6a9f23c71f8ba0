// What the plant materials add to the standard one: sway in the wind, bent and ailing leaves, glittering resin.
// Every addition hooks in after or in place of one step of the standard shader.
import type { Material, WebGLProgramParametersWithUniforms } from 'three';
import { changed, extended } from '../shadersteps';
import { BUD_BARE, BUD_COLOUR, BUD_FRAGMENT_HEAD, BUD_VERTEX, BUD_VERTEX_HEAD, LEAF_LIGHT } from './light';

interface PlantUniforms {
  /** Seconds since the program started; written every frame. */
  uTime: { value: number };
  /** How far a plant's top sways; at 0.02 a few millimetres. */
  uSway: { value: number };
}
/** Shared by all plants of the game. */
export const U: PlantUniforms = { uTime: { value: 0 }, uSway: { value: 0.02 } };

interface PatchOptions {
  /** Reads `aStress` (yellowing, burn, purple, senescence) and `aShape` (cup, droop, frost) of every instance. */
  leaf?: boolean;
  /** Reads `aFrost` of every instance. */
  frost?: boolean;
}

/** Installs sway and the chosen additions; to be called before the material's first mesh joins a scene. */
export function patch<T extends Material>(material: T, options: PatchOptions = {}, uniforms = U): T {
  const { leaf = false, frost = false } = options;
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, uniforms);
    const vertex = (chunk: string, code: string) => after(shader, 'vertexShader', chunk, code);
    const fragment = (chunk: string, code: string) => after(shader, 'fragmentShader', chunk, code);
    vertex('common', VERTEX_HEAD);
    fragment('common', FRAGMENT_HEAD);
    if (leaf) {
      vertex('common', LEAF_VERTEX_HEAD);
      replace(shader, 'vertexShader', 'beginnormal_vertex', LEAF_NORMAL);
      vertex('begin_vertex', LEAF_BEND);
      fragment('common', LEAF_FRAGMENT_HEAD);
      fragment('lights_physical_pars_fragment', LEAF_LIGHT);
      fragment('color_fragment', LEAF_COLOUR);
      fragment('roughnessmap_fragment', FROST);
    }
    if (frost) {
      vertex('common', FROST_VERTEX_HEAD + BUD_VERTEX_HEAD);
      vertex('begin_vertex', `vFrost = aFrost;${BUD_VERTEX}`);
      fragment('common', BUD_FRAGMENT_HEAD);
      fragment('roughnessmap_fragment', BUD_BARE + FROST + BUD_COLOUR);
    }
    replace(shader, 'vertexShader', 'project_vertex', SWAY);
  };
  // Without it all variants would share the first one's program: their patch functions have the same text.
  material.customProgramCacheKey = () => `plant${leaf ? '-leaf' : ''}${frost ? '-frost' : ''}`;
  return material;
}

type Stage = 'vertexShader' | 'fragmentShader';
function replace(shader: WebGLProgramParametersWithUniforms, stage: Stage, chunk: string, by: string) {
  shader[stage] = changed(shader[stage], { [chunk]: by });
}
function after(shader: WebGLProgramParametersWithUniforms, stage: Stage, chunk: string, code: string) {
  shader[stage] = extended(shader[stage], { [chunk]: code });
}

const VERTEX_HEAD = /* glsl */ `
uniform float uTime;
uniform float uSway;
varying vec3 vPlantPos;
vec3 plantNod = vec3(0.0);
`;

const LEAF_VERTEX_HEAD = /* glsl */ `
attribute vec4 aStress;
attribute vec3 aShape;
varying vec4 vStress;
varying float vFrost;
varying vec2 vLeafUv;
`;

const FROST_VERTEX_HEAD = /* glsl */ `
attribute float aFrost;
varying float vFrost;
`;

// Nothing moves below 0.24 m, the height of the soil in a pot on the floor.
const SWAY = /* glsl */ `
vec4 plantPos = vec4(transformed, 1.0);
#ifdef USE_INSTANCING
  plantPos = instanceMatrix * plantPos;
#endif
plantPos = modelMatrix * plantPos;
// At rest: spots and resin heads are found by it, and would crawl over a plant that sways.
vPlantPos = plantPos.xyz;
float swayHeight = min(max(plantPos.y - 0.24, 0.0), 0.45);
float sway = swayHeight * swayHeight * uSway;
vec2 swayBy = vec2(
  sin(0.9 * uTime + 1.5 * plantPos.y + 2.0 * plantPos.z) + 0.12 * sin(2.3 * uTime + 9.0 * plantPos.x),
  0.5 * cos(0.8 * uTime + 2.0 * plantPos.x)
);
plantPos.xz += sway * swayBy;
plantPos.xyz += min(8.0 * swayHeight, 1.0) * uSway * plantNod;
vec4 mvPosition = viewMatrix * plantPos;
gl_Position = projectionMatrix * mvPosition;
`;

// In the leaf's own plane: x from -0.5 to 0.5 across, y from 0 at the base to 1 at the tip.
const LEAF_NORMAL = /* glsl */ `
float leafX = 2.0 * position.x;
float leafY = position.y;
vec3 objectNormal = normalize(vec3(-0.24 * aShape.x * leafX, 0.7 * aShape.y * leafY, 1.0));
`;
const LEAF_BEND = /* glsl */ `
transformed.z += 0.12 * aShape.x * leafX * leafX - 0.35 * aShape.y * leafY * leafY
  + 0.006 * sin(9.0 * leafY + leafX);
#ifdef USE_INSTANCING
// The fans' draught: every leaflet nods at its own time, by a few millimetres at its tip.
vec3 leafAt = instanceMatrix[3].xyz + 0.05 * instanceMatrix[1].xyz;
float gust = 0.6 + 0.4 * sin(0.37 * uTime + 3.0 * leafAt.x);
float nod = 1.5 * gust * sin(2.1 * uTime + 90.0 * leafAt.x + 70.0 * leafAt.y + 110.0 * leafAt.z);
plantNod = mat3(modelMatrix) * instanceMatrix[2].xyz * (nod * leafY * leafY);
#endif
vStress = aStress;
vFrost = aShape.z;
vLeafUv = uv;
`;

const FRAGMENT_HEAD = /* glsl */ `
varying vec3 vPlantPos;
varying float vFrost;
float plantHash(vec3 p) {
  vec3 q = fract(p * 0.3183099 + 0.1) * 17.0;
  return fract(q.x * q.y * q.z * (q.x + q.y + q.z));
}
`;
const LEAF_FRAGMENT_HEAD = /* glsl */ `
varying vec4 vStress;
varying vec2 vLeafUv;
`;

const LEAF_COLOUR = /* glsl */ `
{
  vec3 c = diffuseColor.rgb;
  // A colour above white asks for more than a green texture can give: it bleaches streaks along the leaflet.
  float bleach = smoothstep(1.14, 1.34, min(vColor.g, 1.4 * vColor.b));
  float streak = sin(11.0 * vLeafUv.x + 2.0 * vLeafUv.y) + 0.7 * sin(29.0 * vLeafUv.x - 3.0 * vLeafUv.y);
  c = mix(c, vec3(0.72, 0.7, 0.45), 0.85 * bleach * smoothstep(-0.6, -0.2, streak));
  float lum = dot(c, vec3(0.3, 0.6, 0.1));
  float edge = abs(vLeafUv.x - 0.5) * 2.0;
  float yellow = clamp(vStress.x, 0.0, 1.0);
  // A little more at the tip and the edges, and as much less along the midrib.
  yellow += 0.8 * yellow * (1.0 - yellow) * (0.7 * vLeafUv.y + 1.1 * edge - 0.65);
  c = mix(c, vec3(1.9 * lum + 0.06, 1.6 * lum + 0.04, 0.25 * lum), yellow);
  c = mix(c, vec3(0.9 * lum + 0.03, 0.28 * lum, lum + 0.04), 0.85 * clamp(vStress.z, 0.0, 1.0));
  float burn = vStress.y;
  if (burn >= 0.01) {
    float scorched = smoothstep(1.0 - 0.5 * burn, 1.0, vLeafUv.y) + 0.7 * smoothstep(1.0 - 0.3 * burn, 1.0, edge);
    c = mix(c, vec3(0.17, 0.10, 0.04), clamp(scorched, 0.0, 1.0));
  }
  vec3 withered = vec3(0.55, 0.36, 0.07) * (0.7 + 0.6 * plantHash(floor(vPlantPos * 400.0)));
  diffuseColor.rgb = mix(c, withered, 0.85 * clamp(vStress.w, 0.0, 1.0));
  // Leaflets shade each other where they meet.
  diffuseColor.rgb *= mix(0.5, 1.0, smoothstep(0.0, 0.4, vLeafUv.y));
}
`;

// Resin heads catch the light: one in a cell of under a millimetre. From afar, where a pixel holds several cells,
// their mean takes their place, so that buds do not flicker.
const FROST = /* glsl */ `
{
  vec3 cell = vPlantPos * 1300.0;
  float head = step(1.0 - 0.2 * vFrost, plantHash(floor(cell)));
  head *= 1.0 - smoothstep(0.3, 0.6, length(fract(cell) - 0.5));
  float glint = mix(head, 0.1 * vFrost, smoothstep(0.6, 1.8, length(fwidth(cell))));
  diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.86, 0.9, 0.82), 0.16 * vFrost + 0.4 * glint);
  roughnessFactor = mix(roughnessFactor, 0.12, glint);
}
`;
