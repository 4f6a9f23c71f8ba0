// Snow on whatever faces upwards, and wet roads with slush. Every material of the city gets it into its shader once;
// from then on the season only changes a few shared numbers.
import {
  type IUniform,
  type Material,
  MeshLambertMaterial,
  MeshPhongMaterial,
  MeshStandardMaterial,
  Vector4,
  type WebGLProgramParametersWithUniforms,
} from 'three';
import { changed } from '../../room/shadersteps';
import { OFF } from '../frame';
import { CEILING, COVERED } from '../sky/covered';
import { DAYLIGHT, type Daylight } from '../sky/daylight-shader';
import { hazeBefore, uZenith } from '../sky/haze-shader';
import { LAMPLIGHT, type Lamplight } from '../sky/lamplight';
import { lamplit, PLAIN, SURROUNDED, withoutSpots } from '../sky/plainlight';

/** One instance each for all materials. */
export interface SnowSeason {
  /** Cover, 0 to 1. */
  uSnow: IUniform<number>;
  /** Hall and grow room in the world, x0, z0, x1, z1, and the height of their roof: no snow in there. */
  uIn: IUniform<Vector4>;
  uInY: IUniform<number>;
}

export const snowSeason = (): SnowSeason => ({
  uSnow: { value: 0 },
  uIn: { value: new Vector4(-6.05, -4.1, 6.05, OFF.z + 7.98) },
  uInY: { value: 3.7 },
});

/** Program keys of materials that are treated in their own ways. */
export const GRASS = 'valtrop-grass';
const HOUSES = 'facade';

/** Metres that the wind blows snow into tunnels and passages. */
const DRIFT = 1.5;

/** How far a point is from all of them, 0 to 1. */
const OPEN = COVERED.map(([x0, x1, z0, z1]) => {
  const [west, east, south, north] = [x0 + OFF.x, x1 + OFF.x, z0 + OFF.z, z1 + OFF.z].map((v) =>
    v.toFixed(2),
  );
  const off = `max(max(${west} - at.x, at.x - ${east}), max(${south} - at.z, at.z - ${north}))`;
  return `smoothstep(-${DRIFT.toFixed(2)}, 0.0, ${off})`;
}).join(' * ');

/** `vSnowOn` is a place on a vehicle: with the street's, its snow would stay behind and boil. */
const VARYINGS = ({ drives }: Kind) => `#include <common>
varying vec3 vSnowAt;
varying vec3 vSnowUp;
${drives ? 'varying vec2 vSnowOn;' : ''}`;

const VERTEX = ({ drives }: Kind) => /* glsl */ `#include <project_vertex>
{
  vec4 at = vec4(transformed, 1.0);
  #ifdef USE_BATCHING
    at = batchingMatrix * at;
  #endif
  #ifdef USE_INSTANCING
    at = instanceMatrix * at;
  #endif
  vSnowAt = (modelMatrix * at).xyz;
  vSnowUp = inverseTransformDirection(transformedNormal, viewMatrix);
  ${drives ? 'vSnowOn = transformed.xz;' : ''}
}`;

const NOISE = (kind: Kind) => /* glsl */ `${kind.street ? PLAIN : ''}
${VARYINGS(kind)}
${DAYLIGHT}
uniform vec3 uZenith;
uniform float uSnow;
uniform float uInY;
uniform vec4 uIn;
// The shop's front is thick: what is behind its glass is inside.
bool roofed(vec3 at) {
  return at.x > uIn.x && at.x < uIn.z && at.z > uIn.y && at.z < uIn.w + 0.1 && at.y < uInY;
}
float underSky(vec3 at) {
  if (roofed(at)) return 0.0;
  return at.y < ${CEILING} ? ${OPEN} : 1.0;
}
float snowHash(vec2 p) {
  return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
}
// A value from 0 to 1, and how steeply it rises along both axes.
vec3 snowNoise(vec2 p) {
  vec2 at = floor(p);
  vec2 f = p - at;
  vec2 u = f * f * (3.0 - 2.0 * f);
  float a = snowHash(at);
  float b = snowHash(at + vec2(1.0, 0.0)) - a;
  float c = snowHash(at + vec2(0.0, 1.0)) - a;
  float d = snowHash(at + vec2(1.0)) - a - b - c;
  return vec3(a + b * u.x + c * u.y + d * u.x * u.y, 6.0 * f * (1.0 - f) * (vec2(b, c) + d * u.yx));
}`;

interface Kind {
  /** Gets wet, with slush in patches. */
  road: boolean;
  /** Its upper sides are sills and mouldings, thinner than a pixel from afar: snow on them would flicker. */
  narrow: boolean;
  /** Takes the pattern of its snow along. */
  drives: boolean;
  /** Never stands indoors. */
  street: boolean;
  /** A tree's wood: from this share of its picture's width on, it shows twigs. */
  twigs?: number;
}

/** After all that others do to the colour. */
const COLOUR = ({ road, narrow, drives, twigs }: Kind) => /* glsl */ `
vec3 snowUp = normalize(vSnowUp);
#if defined(DOUBLE_SIDED) && ${twigs ? 0 : 1}
  snowUp *= gl_FrontFacing ? 1.0 : -1.0;
#endif
vec4 day = dayAt(vSnowAt, snowUp);
${twigs ? `if (vMapUv.x > ${twigs.toFixed(4)}) diffuseColor.a *= 1.0 - smoothstep(0.4, 0.95, uLeafCover); // Hidden in leaves` : ''}
float snowCover = 0.0;
float snowRelief = 1.0;
vec2 snowSlope = vec2(0.0);
${road ? 'float snowWet = 0.0;' : ''}
if (uSnow > 0.001) {
  float up = smoothstep(0.38, 0.82, snowUp.y);
  // Metres under one pixel: from afar the finer noise would flicker.
  vec2 across = fwidth(vSnowAt.xz);
  float pixel = max(across.x, across.y);
  float coarse = 1.0 - smoothstep(0.08, 0.2, pixel);
  ${twigs ? `if (vMapUv.x > ${twigs.toFixed(4)}) up = 0.55; // Painted twigs face all ways` : ''}
  ${narrow ? 'up *= 1.0 - 0.8 * smoothstep(0.02, 0.3, pixel);' : ''}
  if (up > 0.0) up *= underSky(vSnowAt);
  ${road ? 'snowWet = uSnow * up;\n  diffuseColor.rgb *= 1.0 - 0.28 * snowWet;' : ''}
  if (up > 0.0) {
    vec2 at = ${drives ? 'vSnowOn' : 'vSnowAt.xz'};
    vec3 wide = snowNoise(1.3 * at);
    vec3 fine = mix(vec3(0.5, 0.0, 0.0), snowNoise(6.1 * at), coarse);
    float nz = 0.6 * wide.x + 0.4 * fine.x;
    snowSlope = 0.16 * wide.yz + 0.07 * fine.yz;
    snowCover = up * clamp((1.35 * uSnow - 0.62 * nz) * 2.2, 0.0, 1.0);
    ${
      road || narrow || twigs
        ? ''
        : `// Where people walk it is full of their steps, and worn thin.
    vec3 steps = mix(vec3(0.5, 0.0, 0.0), snowNoise(3.7 * at + 0.4 * wide.yz), coarse);
    float trodden = day.w * (1.0 - smoothstep(0.0, 0.4, vSnowAt.y));
    snowRelief -= 0.3 * trodden * smoothstep(0.35, 0.75, steps.x);
    snowSlope += 0.22 * trodden * steps.yz;
    snowCover *= 1.0 - 0.45 * trodden * smoothstep(0.45, 0.8, 0.6 * steps.x + 0.4 * wide.x);`
    }
    // It is brighter where it leans to the open side of the sky.
    snowRelief *= clamp(1.0 + 1.6 * dot(snowSlope, vec2(0.57, 0.82)), 0.5, 1.3);
    vec3 snow = vec3(0.84, 0.87, 0.92) * (0.9 + 0.1 * nz);
    ${road ? 'snowCover *= 0.7 * smoothstep(0.55, 0.85, 0.7 * snowNoise(0.45 * at + 7.0).x + 0.3 * nz); snow = vec3(0.6, 0.62, 0.65);' : ''}
    diffuseColor.rgb = mix(diffuseColor.rgb, snow, 0.94 * snowCover);
  }
}
#include <alphamap_fragment>`;

/** After all that others do to roughness and metalness, which only the standard shader has. */
const SHINE = ({ road }: Kind) => /* glsl */ `
#ifdef STANDARD
  roughnessFactor = mix(roughnessFactor, 0.78, snowCover);
  metalnessFactor = mix(metalnessFactor, 0.0, snowCover);
  ${road ? 'roughnessFactor = mix(roughnessFactor, 0.42, snowWet * (1.0 - snowCover));' : ''}
#endif
#include <normal_fragment_begin>`;

/** Snow fills the joints of what it covers, and has drifts of its own. */
const DRIFTS = /* glsl */ `
if (snowCover > 0.0) {
  vec3 drift = snowUp - vec3(snowSlope.x, 0.0, snowSlope.y);
  normal = normalize(mix(normal, (viewMatrix * vec4(drift, 0.0)).xyz, snowCover));
}
#include <emissivemap_fragment>`;

/** Goes before what the street throws back of its light, which stays out of doors. */
const INDOORS = 'indoors ? vec3(0.0) :';

/** The sun stays out of doors, too, which only its shadows would keep out. */
const LIGHTS = `bool indoors = roofed(vSnowAt);
float sunlit = indoors ? 0.0 : sunThrough(day, vSnowAt);
${lamplit(INDOORS)}`;

/** Snow looks up: walls throw little light on it, and in the shade it is as blue as the sky. Slush is grey anyway. */
const SKYLIGHT = ({ road }: Kind) => /* glsl */ `
if (!indoors) {
  vec3 fromSky = vec3(skyThrough(day, vSnowAt, snowUp));
  ${
    road
      ? ''
      : `if (snowCover > 0.0) {
    fromSky *= mix(vec3(1.0), snowRelief * vec3(0.5, 0.57, 0.68), snowCover);
    // In the sun it would be whiter than white, without drifts and steps.
    reflectedLight.directDiffuse *= mix(1.0, 0.8 * snowRelief, snowCover);
  }`
  }
  reflectedLight.indirectDiffuse *= fromSky;
  reflectedLight.indirectSpecular *= fromSky;
}
#include <aomap_fragment>`;

const LIT = /* glsl */ `#include <emissivemap_fragment>
if (uLampGlow.r > 0.0 && !roofed(vSnowAt)) {
  vec3 shone = diffuseColor.rgb * lamplight(vSnowAt, inverseTransformDirection(normal, viewMatrix));
  #ifdef STANDARD
    shone *= 1.0 - metalnessFactor;
  #endif
  shone *= mix(1.0, 0.6 * snowRelief, snowCover);
  totalEmissiveRadiance += shone;
}`;

/** Hooks that already let snow lie: copies of a material may come with the one of their original. */
const snowy = new WeakSet<Material['onBeforeCompile']>();

function takesSnow(m: Material): boolean {
  const lit =
    m instanceof MeshStandardMaterial || m instanceof MeshLambertMaterial || m instanceof MeshPhongMaterial;
  if (!lit || m.userData.noSnow || m.userData.seasonLeaf) return false;
  return !(m.transparent && m.opacity < 0.9) && !snowy.has(m.onBeforeCompile);
}

/**
 * Lets snow lie on a material, unless it is see-through or marked `noSnow`; and day and lamps shine on it. `street` is
 * for what never stands indoors.
 */
export function patchSnow(
  material: Material,
  season: SnowSeason,
  day: Daylight,
  lamps?: Lamplight,
  street = false,
) {
  if (!takesSnow(material)) return;
  const key = material.customProgramCacheKey();
  const { road, drives, twigs } = material.userData;
  const house = key === HOUSES;
  const kind: Kind = {
    road: Boolean(road),
    narrow: house,
    drives: Boolean(drives),
    street: street || house,
    twigs,
  };
  const earlier = material.onBeforeCompile;
  const change: Material['onBeforeCompile'] = (shader, renderer) => {
    earlier.call(material, shader, renderer);
    cover(shader, season, day, kind);
    if (lamps) shine(shader, lamps);
  };
  snowy.add(change);
  material.onBeforeCompile = change;
  const own = `${key}${kind.road ? '|road' : ''}${kind.drives ? '|drives' : ''}${kind.street ? '|street' : ''}${lamps ? '|lamps' : ''}|snow`;
  material.customProgramCacheKey = () => own;
  material.needsUpdate = true;
}

function cover(shader: WebGLProgramParametersWithUniforms, season: SnowSeason, day: Daylight, kind: Kind) {
  Object.assign(shader.uniforms, season, day, { uZenith });
  shader.vertexShader = changed(shader.vertexShader, {
    common: VARYINGS(kind),
    project_vertex: VERTEX(kind),
    ...(kind.street && { shadowmap_vertex: withoutSpots() }),
  });
  shader.fragmentShader = changed(shader.fragmentShader, {
    common: NOISE(kind),
    alphamap_fragment: COLOUR(kind),
    normal_fragment_begin: SHINE(kind),
    emissivemap_fragment: DRIFTS,
    lights_fragment_begin: LIGHTS,
    lights_fragment_maps: SURROUNDED,
    aomap_fragment: SKYLIGHT(kind),
    fog_fragment: hazeBefore('vSnowAt'),
  });
}

function shine(shader: WebGLProgramParametersWithUniforms, lamps: Lamplight) {
  const { uLampMap, uLampArea, uLampGlow, uHallGlow, uStreetShare } = lamps;
  Object.assign(shader.uniforms, { uLampMap, uLampArea, uLampGlow, uHallGlow, uStreetShare });
  shader.fragmentShader = changed(shader.fragmentShader, {
    'void main() {': `${LAMPLIGHT}\nuniform vec3 uHallGlow;\nvoid main() {`,
    [INDOORS]: 'indoors ? uHallGlow : uStreetShare *',
    emissivemap_fragment: LIT,
  });
}
