// Most of the game's lamps are off at any moment, yet the renderer's shaders compute each of them for every pixel, in
// code written out anew for each. Here lamps without a shadow share a loop that passes over those that are off. The
// picture is the same; shaders are shorter, and their compiling is what a player waits for at the start.
import { ShaderChunk } from 'three';

/** The renderer's lines for one kind of light. */
const lines = (kind: string) =>
  new RegExp(
    `#if \\( NUM_${kind}_LIGHTS > 0 \\) && defined\\( RE_Direct \\)[\\s\\S]*?#pragma unroll_loop_end\\s*#endif`,
  );
const POINTS = lines('POINT');
const SPOTS = lines('SPOT');

const SHINE = /* glsl */ `if ( directLight.visible )
    RE_Direct( directLight, geometryPosition, geometryNormal, geometryViewDir, geometryClearcoatNormal, material, reflectedLight );`;

/** No point light of the game casts a shadow. A shader may say how many of them it computes. */
const EACH_POINT = /* glsl */ `
#if ( NUM_POINT_LIGHTS > 0 ) && defined( RE_Direct )
#ifndef POINTS_COMPUTED
#define POINTS_COMPUTED NUM_POINT_LIGHTS
#endif
for ( int i = 0; i < POINTS_COMPUTED; i ++ ) {
  if ( pointLights[ i ].color == vec3( 0.0 ) ) continue;
  getPointLightInfo( pointLights[ i ], geometryPosition, directLight );
  ${SHINE}
}
#endif`;

/** Shadow maps can be told apart by constants only: spots that have one, which come first, stay written out. */
const EACH_SPOT = /* glsl */ `
#if ( NUM_SPOT_LIGHTS > 0 ) && defined( RE_Direct )
#if defined( USE_SHADOWMAP ) && NUM_SPOT_LIGHT_SHADOWS > 0
SpotLightShadow spotLightShadow;
#pragma unroll_loop_start
for ( int i = 0; i < NUM_SPOT_LIGHT_SHADOWS; i ++ ) {
  getSpotLightInfo( spotLights[ i ], geometryPosition, directLight );
  if ( directLight.visible && receiveShadow ) {
    spotLightShadow = spotLightShadows[ i ];
    directLight.color *= getShadow( spotShadowMap[ i ], spotLightShadow.shadowMapSize, spotLightShadow.shadowIntensity, spotLightShadow.shadowBias, spotLightShadow.shadowRadius, vSpotLightCoord[ i ] );
  }
  ${SHINE}
}
#pragma unroll_loop_end
#define FIRST_PLAIN_SPOT NUM_SPOT_LIGHT_SHADOWS
#else
#define FIRST_PLAIN_SPOT 0
#endif
for ( int i = FIRST_PLAIN_SPOT; i < NUM_SPOT_LIGHTS; i ++ ) {
  if ( spotLights[ i ].color == vec3( 0.0 ) ) continue;
  getSpotLightInfo( spotLights[ i ], geometryPosition, directLight );
  ${SHINE}
}
#endif`;

/** To be called before the first shader is made. */
export function shortenLightLoops() {
  const chunk = ShaderChunk.lights_fragment_begin;
  if (!POINTS.test(chunk) || !SPOTS.test(chunk))
    throw new Error('The renderer computes its lights in another way now.');
  ShaderChunk.lights_fragment_begin = chunk.replace(POINTS, EACH_POINT).replace(SPOTS, EACH_SPOT);
}
