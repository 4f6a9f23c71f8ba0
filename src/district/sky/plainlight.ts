// Streets are lit more plainly than rooms: the lamps over the plants, which don't get there, are not computed. At quality
// low, which is the one without shadows, the hall's aren't either, and what the surroundings throw back has no picture,
// only an upper and a lower side. The grow room's own light always gets there: through the open door the yard has to look
// as bright as by day.
import { ShaderChunk } from 'three';
import { changed } from '../../room/shadersteps';
import { FAR_SHADOW } from './daylight-shader';

/** Goes to the top of a shader for what is never indoors. */
export const PLAIN = /* glsl */ `
#define IN_STREET
#ifndef USE_SHADOWMAP
#define PLAIN_LIGHT
// The grow room's light comes first, for the room is built before the city.
#define POINTS_COMPUTED 1
#endif`;

const SUN = 'getDirectionalLightInfo( directionalLight, directLight );';
const SPOTS = '#if ( NUM_SPOT_LIGHTS > 0 ) && defined( RE_Direct )';
const AROUND = 'vec3 irradiance =';

/**
 * The step `lights_fragment_begin`, with those lamps only indoors and the sun kept off by the city. `share` goes before
 * the light from all around.
 */
export const lamplit = (share: string) =>
  changed(ShaderChunk.lights_fragment_begin, {
    [SUN]: `${SUN}\n${FAR_SHADOW}`,
    [SPOTS]: `${SPOTS} && !defined( IN_STREET )`,
    [AROUND]: `${AROUND} ${share}`,
  });

/** The step `shadowmap_vertex` without those lamps' shadows. */
export const withoutSpots = () =>
  ShaderChunk.shadowmap_vertex.replace(/#if NUM_SPOT_LIGHT_COORDS > 0[\s\S]*/, '');

/** Light from the renderer's surroundings by where a surface faces: their mean, and how it grows along each axis. */
const MEAN = 1.02;
const SLOPE = 'vec3(0.085, 0.556, 0.51)';

/** Takes the place of the step `lights_fragment_maps`. */
export const SURROUNDED = /* glsl */ `
#if defined( PLAIN_LIGHT ) && defined( USE_ENVMAP )
  vec3 facing = inverseTransformDirection(normal, viewMatrix);
  irradiance += PI * envMapIntensity * (${MEAN} + dot(facing, ${SLOPE}));
  #ifdef STANDARD
    radiance += envMapIntensity * (${MEAN} + dot(reflect(-geometryViewDir, normal) * mat3(viewMatrix), ${SLOPE}));
  #endif
#else
  #include <lights_fragment_maps>
#endif`;
