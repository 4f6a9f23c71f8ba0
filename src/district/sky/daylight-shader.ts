// How the shaders of the city look up where houses and trees keep off the sun and the sky.
import type { DataTexture, IUniform } from 'three';
import { OFF } from '../frame';
import type { LeafSeason } from '../trees/seasons';

export interface Daylight extends LeafSeason {
  /** Height of the houses' shadows, share of the sky that is open, crowns overhead, and trodden ways. */
  uDayMap: IUniform<DataTexture>;
}

/** What the map covers in the city's frame, in metres. */
export const AREA = { x: -52, z: -56, w: 116, d: 124 };

/** Metres that the map's first channel tells; its lowest height means no shadow. */
export const HEIGHTS = { from: -2, span: 20 };

/** Streets lie in the shade for most of the day, and would be gloomy. */
const OPEN = 1.2;

const vec2 = (x: number, y: number) => `vec2(${x.toFixed(5)}, ${y.toFixed(5)})`;

/** `dayAt` reads the map before a surface: a wall's own place lies half in the house. */
export const DAYLIGHT = /* glsl */ `
uniform sampler2D uDayMap;
uniform float uLeafCover;
vec4 dayAt(vec3 at, vec3 normal) {
  vec2 place = at.xz + 0.7 * normal.xz - ${vec2(AREA.x + OFF.x, AREA.z + OFF.z)};
  return texture2D(uDayMap, place * ${vec2(1 / AREA.w, 1 / AREA.d)});
}
// The share of the sun that houses let through.
float sunThrough(vec4 day, vec3 at) {
  return smoothstep(-0.25, 0.25, at.y - (${HEIGHTS.from}.0) - ${HEIGHTS.span}.0 * day.x);
}
// 0 where the player's shadow map holds, 1 beyond its edge.
float offShadowMap(vec2 at) {
  vec2 side = abs(2.0 * at - 1.0);
  return smoothstep(0.8, 1.0, max(side.x, side.y));
}
// How much of the light from all around gets to a place: all of it above the roofs.
float skyThrough(vec4 day, vec3 at, vec3 normal) {
  float open = mix(0.25 + 0.9 * day.y, 1.0, smoothstep(0.0, 11.0, at.y));
  float under = 1.0 - 0.4 * uLeafCover * day.z * (1.0 - smoothstep(1.5, 5.0, at.y));
  // The foot of whatever stands on the ground
  float foot = 1.0 - 0.3 * (1.0 - abs(normal.y)) * (1.0 - smoothstep(0.0, 0.9, at.y));
  return ${OPEN} * open * under * foot;
}`;

/** Goes after a light from afar is read. Near the player real shadows are cast where there are any. */
export const FAR_SHADOW = /* glsl */ `
#if defined( USE_SHADOWMAP ) && ( UNROLLED_LOOP_INDEX < NUM_DIR_LIGHT_SHADOWS )
  directLight.color *= mix( 1.0, sunlit, offShadowMap( vDirectionalShadowCoord[ i ].xy ) );
#else
  directLight.color *= sunlit;
#endif`;
