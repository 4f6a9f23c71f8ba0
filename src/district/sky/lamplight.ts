// What the street's lamps shine on. There are far too many for real lights: a map of the city tells from where, and how
// strongly, lamps shine on each place, and the shaders of the city look it up.
import {
  Color,
  DataTexture,
  DataUtils,
  HalfFloatType,
  InstancedMesh,
  type IUniform,
  LinearFilter,
  type Material,
  Matrix4,
  type Mesh,
  Vector3,
  Vector4,
} from 'three';
import { clamp } from '../../core/rng';
import { changed } from '../../room/shadersteps';
import { inR, OFF } from '../frame';
import type { Rect } from '../types';
import { ARCHWAYS } from './covered';
import { DAYLIGHT, type Daylight } from './daylight-shader';
import { lamplit, PLAIN, SURROUNDED, withoutSpots } from './plainlight';

/** One instance each for all materials. */
export interface Lamplight {
  /** Sum of the directions to the lamps around a place, each as long as its light is strong. */
  uLampMap: IUniform<DataTexture | null>;
  /** The map in the world: where it begins along x and z, and 1 / its size. */
  uLampArea: IUniform<Vector4>;
  /** Black by day. */
  uLampGlow: IUniform<Color>;
  /** What the hall's walls throw back of its own lamps; black by day, too. */
  uHallGlow: IUniform<Color>;
  /** Of the light from all around, what the street gets: for a player in the hall that light is the hall's. */
  uStreetShare: IUniform<Color>;
}

/** The map in the city's frame, and how many metres a texel measures. */
const AREA = { x: -52, z: -56, w: 116, d: 124 };
const TEXEL = 1;
const W = AREA.w / TEXEL;
const D = AREA.d / TEXEL;
/** Strength of a lamp, and how far it reaches: beyond that walls would be in the way. */
const POWER = 28;
const REACH = 11;
/** Lamps in a passage don't shine through the houses: their light fades over so many metres before its ends. */
const MOUTH = 1.5;
/** No place is lit more strongly. */
const BRIGHTEST = 2;
/** Where no lamp stands, lit windows shine as one would: before the shop, with its sign, and on the yard. */
const WINDOWS = [
  [0, 4.5, 9.6],
  [-8.5, 4.5, -12],
  [-8.5, 4.5, -20],
  [8.5, 4.5, -13],
  [8.5, 4.5, -21],
  // On the lawn they shine from all sides.
  [0, 8, -12],
  [0, 8, -20],
].map(([x, y, z]) => new Vector3(x, y, z));
/** Height for which the map holds; shaders let the light fade above the lamps. */
const AT = 0.5;

/** What reaches a point of the world that faces along `normal`. */
export const LAMPLIGHT = /* glsl */ `
uniform sampler2D uLampMap;
uniform vec4 uLampArea;
uniform vec3 uLampGlow;
uniform vec3 uStreetShare;
vec3 lampsAround(vec3 at) {
  return texture2D(uLampMap, (at.xz - uLampArea.xy) * uLampArea.zw).xyz;
}
vec3 lamplight(vec3 at, vec3 normal) {
  vec3 from = lampsAround(at);
  float strong = length(from);
  // Ceilings, and what else faces away, get what the ground throws back.
  return uLampGlow * max(0.05 * strong, 0.8 * dot(from, normal) + 0.2 * strong) * (1.0 - smoothstep(3.8, 7.5, at.y));
}
// Leaves let light through, and crowns are lit up to their tops.
vec3 crownlight(vec3 at, vec3 normal) {
  vec3 from = lampsAround(at);
  return uLampGlow * (0.75 * abs(dot(from, normal)) + 0.1 * length(from)) * (1.0 - smoothstep(4.0, 13.0, at.y));
}`;

/** Hooks that already let the lamps shine: copies of a material may come with the one of their original. */
const shone = new WeakSet<Material['onBeforeCompile']>();

/** Where the street begins that is seen from the hall. */
const FRONT = OFF.z + 8;

const AT_LAMP = 'varying vec3 vLampAt;';
const LIT_BY_DAY = `vec4 day = dayAt(vLampAt, UP);
float sunlit = sunThrough(day, vLampAt);
${lamplit(`(vLampAt.z > ${FRONT.toFixed(2)} ? uStreetShare : vec3(1.0)) *`)}`;

/**
 * Lets day and lamps shine on a material that takes no snow, such as people's clothes, grass and leaves. `street` is for
 * what never stands indoors.
 */
export function patchLamplight(material: Material, lamps: Lamplight, day: Daylight, street = false) {
  if (shone.has(material.onBeforeCompile)) return;
  const { uLampMap, uLampArea, uLampGlow, uStreetShare } = lamps;
  const key = material.customProgramCacheKey();
  const earlier = material.onBeforeCompile;
  // Crowns are painted as dark inside as they are.
  const [shade, shine] = material.userData.seasonLeaf
    ? ['', 'crownlight']
    : ['reflectedLight.indirectDiffuse *= skyThrough(day, vLampAt, UP);', 'lamplight'];
  const change: Material['onBeforeCompile'] = (shader, renderer) => {
    earlier.call(material, shader, renderer);
    Object.assign(shader.uniforms, { uLampMap, uLampArea, uLampGlow, uStreetShare }, day);
    shader.vertexShader = changed(shader.vertexShader, {
      common: `#include <common>\n${AT_LAMP}`,
      fog_vertex: '#include <fog_vertex>\nvLampAt = cameraPosition + mvPosition.xyz * mat3(viewMatrix);',
      ...(street && { shadowmap_vertex: withoutSpots() }),
    });
    shader.fragmentShader = changed(shader.fragmentShader, {
      common: `${street ? PLAIN : ''}\n#include <common>\n#define DAYLIT\n#define UP vec3(0.0, 1.0, 0.0)\n${AT_LAMP}\n${DAYLIGHT}\n${LAMPLIGHT}`,
      emissivemap_fragment: `#include <emissivemap_fragment>
totalEmissiveRadiance += diffuseColor.rgb * ${shine}(vLampAt, inverseTransformDirection(normal, viewMatrix));`,
      lights_fragment_begin: LIT_BY_DAY,
      lights_fragment_maps: SURROUNDED,
      aomap_fragment: `${shade}\n#include <aomap_fragment>`,
    });
  };
  shone.add(change);
  material.onBeforeCompile = change;
  material.customProgramCacheKey = () => `${key}|${shine}${street ? '|street' : ''}`;
  material.needsUpdate = true;
}

export function createLamplight(): Lamplight & {
  shine(bulbs: readonly (readonly Mesh[])[], on: number): void;
} {
  const uniforms: Lamplight = {
    uLampMap: { value: null },
    uLampArea: { value: new Vector4(AREA.x + OFF.x, AREA.z + OFF.z, 1 / AREA.w, 1 / AREA.d) },
    uLampGlow: { value: new Color(0, 0, 0) },
    uHallGlow: { value: new Color(0, 0, 0) },
    uStreetShare: { value: new Color(1, 1, 1) },
  };
  let known = 0;
  return {
    ...uniforms,
    /** `on`: 0 by day, 1 at night. The map is drawn anew when there are more lamps than before. */
    shine(bulbs, on) {
      let count = 0;
      for (const list of bulbs) count += list.length;
      if (count !== known) {
        known = count;
        uniforms.uLampMap.value?.dispose();
        uniforms.uLampMap.value = draw([...WINDOWS, ...bulbs.flat().flatMap(places)]);
      }
      uniforms.uLampGlow.value.copy(WARM).multiplyScalar(on);
    },
  };
}
const WARM = new Color('#ffc98a');

const point = new Vector3();

/** Where the bulbs of a mesh are: it may hold many, one after the other. */
function places(mesh: Mesh): Vector3[] {
  mesh.updateWorldMatrix(true, false);
  const { position } = mesh.geometry.attributes;
  const found: Vector3[] = [];
  const add = (at: Vector3) => {
    if (!found.length || found[found.length - 1].distanceToSquared(at) > 1) found.push(at.clone());
  };
  if (mesh instanceof InstancedMesh) {
    const matrix = new Matrix4();
    for (let i = 0; i < mesh.count; i++) {
      mesh.getMatrixAt(i, matrix);
      add(point.fromBufferAttribute(position, 0).applyMatrix4(matrix).applyMatrix4(mesh.matrixWorld));
    }
  } else {
    for (let i = 0; i < position.count; i++)
      add(point.fromBufferAttribute(position, i).applyMatrix4(mesh.matrixWorld));
  }
  return found.map((at) => at.sub(OFF));
}

function draw(lamps: readonly Vector3[]) {
  const sums = new Float32Array(4 * W * D);
  for (const { x, y, z } of lamps) {
    const high = y - AT;
    const passage = ARCHWAYS.find((rect) => inR(rect, x, z));
    const [i0, i1] = span(x - AREA.x, W);
    const [j0, j1] = span(z - AREA.z, D);
    for (let j = j0; j < j1; j++) {
      for (let i = i0; i < i1; i++) {
        const px = AREA.x + (i + 0.5) * TEXEL;
        const pz = AREA.z + (j + 0.5) * TEXEL;
        const within = passage ? clamp(depth(passage, px, pz) / MOUTH, 0, 1) : 1;
        const dx = x - px;
        const dz = z - pz;
        const reach = Math.max(0, 1 - (dx * dx + dz * dz) / REACH ** 2);
        const d = Math.hypot(dx, high, dz);
        const light = (POWER * within * reach * reach) / d ** 3;
        const at = 4 * (j * W + i);
        sums[at] += light * dx;
        sums[at + 1] += light * high;
        sums[at + 2] += light * dz;
      }
    }
  }
  const data = new Uint16Array(sums.length);
  for (let i = 0; i < sums.length; i += 4) {
    const strength = Math.hypot(sums[i], sums[i + 1], sums[i + 2]);
    if (!strength) continue;
    // Where lamps hang close together their light doesn't add up for ever, as the eye gets used to it.
    const seen = 1 / Math.hypot(1, strength / BRIGHTEST);
    for (let k = i; k < i + 3; k++) data[k] = DataUtils.toHalfFloat(sums[k] * seen);
  }
  const map = new DataTexture(data, W, D, undefined, HalfFloatType);
  map.minFilter = map.magFilter = LinearFilter;
  map.needsUpdate = true;
  return map;
}

/** Metres from the nearest edge; negative outside. */
const depth = ([x0, x1, z0, z1]: Rect, x: number, z: number) => Math.min(x - x0, x1 - x, z - z0, z1 - z);

/** The texels within a lamp's reach, along one side of the map. */
const span = (at: number, size: number) => [
  Math.max(0, Math.floor((at - REACH) / TEXEL)),
  Math.min(size, Math.ceil((at + REACH) / TEXEL)),
];
