// All shaders are told the same of the same lights, and the renderer tells each of them anew whenever it comes to be
// used: with a hundred shaders in a picture that took a fifth of the script's time. Here lights and their shadows are
// written down once for each picture, in a block that every shader reads.
import { BufferGeometry, Camera, Mesh, ShaderChunk, ShaderMaterial, type WebGLRenderer } from 'three';

/** The block's contents, in this order: how many there are of a kind, and of four numbers each takes so many. */
const KINDS = {
  point: ['NUM_POINT_LIGHTS', 2],
  spot: ['NUM_SPOT_LIGHTS', 4],
  sky: ['NUM_HEMI_LIGHTS', 3],
  sun: ['NUM_DIR_LIGHTS', 2],
  sunShadow: ['NUM_DIR_LIGHT_SHADOWS', 2],
  spotShadow: ['NUM_SPOT_LIGHT_SHADOWS', 2],
  sunMatrix: ['NUM_DIR_LIGHT_SHADOWS', 4],
  spotMatrix: ['NUM_SPOT_LIGHT_COORDS', 4],
} as const;
type Kind = keyof typeof KINDS;

const ALL = Object.keys(KINDS) as Kind[];
const sizeOf = (kinds: Kind[]) => kinds.map((kind) => KINDS[kind].join(' * ')).join(' + ');

/** The four numbers `k` of the `i`th light of a kind. */
function part(kind: Kind, k: number) {
  const first = sizeOf(ALL.slice(0, ALL.indexOf(kind))) || '0';
  return `lamps[ ${first} + ${KINDS[kind][1]} * ( i ) + ${k} ]`;
}

const shadow = (kind: Kind) =>
  `${['x', 'y', 'z', 'w'].map((n) => `${part(kind, 0)}.${n}`).join(', ')}, ${part(kind, 1)}.xy`;
const matrix = (kind: Kind) => [0, 1, 2, 3].map((k) => part(kind, k)).join(', ');

/** How a shader reads one light out of each of the renderer's lists. */
const READ = {
  pointLights: `PointLight( ${part('point', 0)}.xyz, ${part('point', 1)}.xyz, ${part('point', 0)}.w, ${part('point', 1)}.w )`,
  spotLights: `SpotLight( ${part('spot', 0)}.xyz, ${part('spot', 1)}.xyz, ${part('spot', 2)}.xyz, ${part('spot', 0)}.w, ${part('spot', 1)}.w, ${part('spot', 2)}.w, ${part('spot', 3)}.x )`,
  hemisphereLights: `HemisphereLight( ${[0, 1, 2].map((k) => `${part('sky', k)}.xyz`).join(', ')} )`,
  directionalLights: `DirectionalLight( ${part('sun', 0)}.xyz, ${part('sun', 1)}.xyz )`,
  directionalLightShadows: `DirectionalLightShadow( ${shadow('sunShadow')} )`,
  spotLightShadows: `SpotLightShadow( ${shadow('spotShadow')} )`,
  directionalShadowMatrix: `mat4( ${matrix('sunMatrix')} )`,
  spotLightMatrix: `mat4( ${matrix('spotMatrix')} )`,
};

const BLOCK = /* glsl */ `
#if ${sizeOf(ALL)} > 0
layout( std140 ) uniform Lamps {
  vec4 lamps[ ${sizeOf(ALL)} ];
};
#endif
${Object.entries(READ)
  .map(([list, light]) => `#define ${list}At( i ) ${light}\n`)
  .join('')}`;

/** The renderer's steps that know of lights, and which of them begin with the block. */
const STEPS = {
  lights_pars_begin: BLOCK,
  lights_fragment_begin: '',
  shadowmap_pars_vertex: BLOCK,
  shadowmap_vertex: '',
  shadowmap_pars_fragment: '',
  shadowmask_pars_fragment: '',
};

const LISTS = Object.keys(READ).join('|');
const DECLARED = new RegExp(`uniform \\w+ (${LISTS})\\[ \\w+ \\];`, 'g');
const USED = new RegExp(`\\b(${LISTS})\\[ i \\]`, 'g');
const LEFT = new RegExp(`\\b(${LISTS})\\b`);
const WRITTEN_OUT = /#pragma unroll_loop_start[\s\S]*?#pragma unroll_loop_end/g;

let shared = false;

/** To be called before the first shader is made, and when the loops over the lights are as they will be. */
export function shareLights() {
  for (const [step, begins] of Object.entries(STEPS)) {
    const name = step as keyof typeof STEPS;
    const text = ShaderChunk[name]
      .replace(DECLARED, '')
      .replace(WRITTEN_OUT, (loop) => loop.replace(USED, '$1At( UNROLLED_LOOP_INDEX )'))
      .replace(USED, '$1At( i )');
    if (LEFT.test(text)) throw new Error(`The renderer knows its lights in another way now: ${name}.`);
    ShaderChunk[name] = begins + text;
  }
  shared = true;
}

type Place = { x: number; y: number; z: number };
type Colour = { r: number; g: number; b: number };
interface Lamp {
  position: Place;
  color: Colour;
  distance: number;
  decay: number;
}
interface Spot extends Lamp {
  direction: Place;
  coneCos: number;
  penumbraCos: number;
}
interface Sky {
  direction: Place;
  skyColor: Colour;
  groundColor: Colour;
}
interface Sun {
  direction: Place;
  color: Colour;
}
interface Shadow {
  shadowIntensity: number;
  shadowBias: number;
  shadowNormalBias: number;
  shadowRadius: number;
  shadowMapSize: { x: number; y: number };
}
interface Lists {
  pointLights: { value: Lamp[]; needsUpdate?: boolean };
  spotLights: { value: Spot[] };
  hemisphereLights: { value: Sky[] };
  directionalLights: { value: Sun[] };
  directionalLightShadows: { value: Shadow[] };
  spotLightShadows: { value: Shadow[] };
  directionalShadowMatrix: { value: { elements: number[] }[] };
  spotLightMatrix: { value: { elements: number[] }[] };
}
/** What sends a material's values to its shader. */
interface Sender {
  upload(gl: WebGL2RenderingContext, list: unknown, values: Partial<Lists>, textures: unknown): void;
}

/** To be called before the first picture. */
export function feedLights(renderer: WebGLRenderer) {
  if (!shared) return;
  const gl = renderer.getContext() as WebGL2RenderingContext;
  const sender = senderOf(renderer);
  const { upload } = sender;
  let numbers = new Float32Array();
  let at = 0;
  let drawn = -1;
  gl.bindBufferBase(gl.UNIFORM_BUFFER, 0, gl.createBuffer());

  function put(a: number, b: number, c: number, d: number) {
    numbers[at++] = a;
    numbers[at++] = b;
    numbers[at++] = c;
    numbers[at++] = d;
  }
  const place = ({ x, y, z }: Place, more = 0) => put(x, y, z, more);
  const colour = ({ r, g, b }: Colour, more = 0) => put(r, g, b, more);

  function write(lists: Lists) {
    at = 0;
    for (const { position, color, distance, decay } of lists.pointLights.value) {
      place(position, distance);
      colour(color, decay);
    }
    for (const lamp of lists.spotLights.value) {
      place(lamp.position, lamp.distance);
      place(lamp.direction, lamp.decay);
      colour(lamp.color, lamp.coneCos);
      put(lamp.penumbraCos, 0, 0, 0);
    }
    for (const { direction, skyColor, groundColor } of lists.hemisphereLights.value) {
      place(direction);
      colour(skyColor);
      colour(groundColor);
    }
    for (const { direction, color } of lists.directionalLights.value) {
      place(direction);
      colour(color);
    }
    for (const { value } of [lists.directionalLightShadows, lists.spotLightShadows])
      for (const { shadowIntensity, shadowBias, shadowNormalBias, shadowRadius, shadowMapSize } of value) {
        put(shadowIntensity, shadowBias, shadowNormalBias, shadowRadius);
        put(shadowMapSize.x, shadowMapSize.y, 0, 0);
      }
    for (const { value } of [lists.directionalShadowMatrix, lists.spotLightMatrix])
      for (const { elements: e } of value)
        for (let i = 0; i < e.length; i += 4) put(e[i], e[i + 1], e[i + 2], e[i + 3]);
  }

  sender.upload = (context, list, values, textures) => {
    const { frame } = renderer.info.render;
    // In each picture the first lit thing brings the lights as its camera sees them.
    if (context === gl && frame !== drawn && values.pointLights?.needsUpdate) {
      drawn = frame;
      const lists = values as Lists;
      write(lists);
      if (at > numbers.length) {
        numbers = new Float32Array(at);
        write(lists);
      }
      gl.bufferData(gl.UNIFORM_BUFFER, numbers, gl.DYNAMIC_DRAW);
    }
    upload.call(sender, context, list, values, textures);
  };
}

/** The renderer shows it only at a shader that is ready. */
function senderOf(renderer: WebGLRenderer): Sender {
  const nothing = new Mesh(new BufferGeometry(), new ShaderMaterial());
  renderer.compile(nothing, new Camera());
  const sender = renderer.info.programs?.[0].getUniforms().constructor as unknown as Sender;
  nothing.material.dispose();
  return sender;
}
