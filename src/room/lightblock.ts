// All shaders are told the same of the same lamps, and the renderer tells each of them anew whenever it comes to be used:
// with a hundred shaders in a picture that took a fifth of the script's time. Here the lamps are written down once for
// each picture, in a block that every shader reads.
import { BufferGeometry, Camera, Mesh, ShaderChunk, ShaderMaterial, type WebGLRenderer } from 'three';

/** Four numbers make a vector, and a lamp takes so many of them. */
const POINT = 2;
const SPOT = 4;

const BLOCK = /* glsl */ `
#if NUM_POINT_LIGHTS + NUM_SPOT_LIGHTS > 0
layout( std140 ) uniform Lamps {
  vec4 lamps[ ${POINT} * NUM_POINT_LIGHTS + ${SPOT} * NUM_SPOT_LIGHTS ];
};
#define POINT_PART( i, k ) lamps[ ${POINT} * ( i ) + k ]
#define SPOT_PART( i, k ) lamps[ ${POINT} * NUM_POINT_LIGHTS + ${SPOT} * ( i ) + k ]
#define pointLightAt( i ) PointLight( POINT_PART( i, 0 ).xyz, POINT_PART( i, 1 ).xyz, POINT_PART( i, 0 ).w, POINT_PART( i, 1 ).w )
#define spotLightAt( i ) SpotLight( SPOT_PART( i, 0 ).xyz, SPOT_PART( i, 1 ).xyz, SPOT_PART( i, 2 ).xyz, SPOT_PART( i, 0 ).w, SPOT_PART( i, 1 ).w, SPOT_PART( i, 2 ).w, SPOT_PART( i, 3 ).x )
#endif
`;

const LISTS = /uniform (Point|Spot)Light \w+Lights\[ NUM_\w+_LIGHTS \];/g;
const WRITTEN_OUT = /#pragma unroll_loop_start[\s\S]*?#pragma unroll_loop_end/g;

let shared = false;

/** To be called before the first shader is made, and when the loops over the lamps are as they will be. */
export function shareLights() {
  const { lights_pars_begin: lists, lights_fragment_begin: loops } = ShaderChunk;
  if (lists.match(LISTS)?.length !== 2) throw new Error('The renderer knows its lights in another way now.');
  ShaderChunk.lights_pars_begin = lists.replace(LISTS, '') + BLOCK;
  ShaderChunk.lights_fragment_begin = loops
    .replace(WRITTEN_OUT, (loop) =>
      loop.replace(/(point|spot)Lights\[ i \]/g, '$1LightAt( UNROLLED_LOOP_INDEX )'),
    )
    .replace(/(point|spot)Lights\[ i \]/g, '$1LightAt( i )');
  shared = true;
}

type Numbers = { x: number; y: number; z: number };
type Colour = { r: number; g: number; b: number };
interface Lamp {
  position: Numbers;
  color: Colour;
  distance: number;
  decay: number;
}
interface Spot extends Lamp {
  direction: Numbers;
  coneCos: number;
  penumbraCos: number;
}
interface Value<T> {
  value: T;
  needsUpdate?: boolean;
}
interface Values {
  pointLights?: Value<Lamp[]>;
  spotLights?: Value<Spot[]>;
  spotLightMatrix?: Value<unknown>;
  directionalShadowMatrix?: Value<unknown>;
}
/** What sends a material's values to its shader. */
interface Sender {
  upload(gl: WebGL2RenderingContext, list: unknown, values: Values, textures: unknown): void;
}

/** To be called before the first picture. */
export function feedLights(renderer: WebGLRenderer) {
  if (!shared) return;
  const gl = renderer.getContext() as WebGL2RenderingContext;
  const sender = senderOf(renderer);
  const { upload } = sender;
  let numbers = new Float32Array();
  let drawn = -1;
  gl.bindBufferBase(gl.UNIFORM_BUFFER, 0, gl.createBuffer());

  function write(lamps: Lamp[], spots: Spot[]) {
    const length = 4 * (POINT * lamps.length + SPOT * spots.length);
    let changed = numbers.length !== length;
    if (changed) numbers = new Float32Array(length);
    let at = 0;
    const put = (a: number, b: number, c: number, d: number) => {
      changed ||= numbers[at] !== Math.fround(a) || numbers[at + 1] !== Math.fround(b);
      changed ||= numbers[at + 2] !== Math.fround(c) || numbers[at + 3] !== Math.fround(d);
      numbers[at++] = a;
      numbers[at++] = b;
      numbers[at++] = c;
      numbers[at++] = d;
    };
    for (const { position: p, color: c, distance, decay } of lamps) {
      put(p.x, p.y, p.z, distance);
      put(c.r, c.g, c.b, decay);
    }
    for (const { position: p, direction: d, color: c, distance, decay, coneCos, penumbraCos } of spots) {
      put(p.x, p.y, p.z, distance);
      put(d.x, d.y, d.z, decay);
      put(c.r, c.g, c.b, coneCos);
      put(penumbraCos, 0, 0, 0);
    }
    if (changed) gl.bufferData(gl.UNIFORM_BUFFER, numbers, gl.DYNAMIC_DRAW);
  }

  sender.upload = (context, list, values, textures) => {
    const { pointLights, spotLights, spotLightMatrix, directionalShadowMatrix } = values;
    // The renderer sends them again with each material, though they change with the lights only.
    for (const matrices of [spotLightMatrix, directionalShadowMatrix])
      if (matrices) matrices.needsUpdate = pointLights?.needsUpdate;
    const { frame } = renderer.info.render;
    // In each picture the first lit thing brings the lamps as its camera sees them.
    if (context === gl && frame !== drawn && pointLights?.needsUpdate && spotLights) {
      drawn = frame;
      write(pointLights.value, spotLights.value);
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
