// What the houses' one material adds to the standard shader. The values that the standard one reads as uniforms are
// hidden by variables of the same names, so all its steps, and what the seasons add to them, work on.
import { BEHIND_GLASS, PANES } from './panes';

/**
 * Both stages paste in this one text, because a varying must have the same name and type on either
 * side. The graphics card blends each value across a triangle, so all three corners must name the
 * same member: a blend of members 1 and 3 would give a kind or picture that belongs to neither.
 * vPaint holds colour and roughness; vFinish holds metalness, kind and the signed picture. The
 * first two parts of vTone are bytes brought to 0 to 1, and shopInside turns the second back into
 * its whole number for a seed.
 */
const VARYINGS = /* glsl */ `
varying vec4 vPaint;
varying vec3 vFinish;
varying vec3 vTone;
varying vec2 vTile;
varying vec3 vSight;
varying float vAbove;
varying vec3 vFace;
`;

/**
 * The tables are read in the vertex stage and reach the fragments through the varyings, so the
 * fragment stage declares no arrays. Their length must be a constant in GLSL: MEMBERS has to be
 * defined ahead of this text, as makePaint does with the number of members. The uniform names have
 * to match the keys that makePaint assigns, and the order of both tables is the order in which it
 * numbers the members, so a corner's skin.x finds colour and finish of the same one.
 */
export const DECLARED = {
  vertex: /* glsl */ `
attribute vec4 skin;
uniform vec4 paint[MEMBERS];
uniform vec3 finish[MEMBERS];
${VARYINGS}`,
  fragment: /* glsl */ `
uniform vec3 paneGlow;
uniform vec3 blindGlow;
uniform sampler2D brickMap;
uniform sampler2D brickRelief;
uniform sampler2D plasterMap;
uniform sampler2D plasterRelief;
uniform sampler2D concreteMap;
${VARYINGS}`,
};

/**
 * This needs transformed and gl_Position, so it must run after the projection. int() cuts off the
 * fraction, and adding 0.5 first makes a stored 11.9999 read as member 12. The depth step is
 * multiplied by w because the later division by w takes it out again, which leaves the same 8e-7
 * at any distance. It applies to members with a picture, of either sign; panes have none and stay
 * put. vSight is left at full length, since BEHIND_GLASS adds the camera's place to get the point
 * back. vAbove is height in the geometry's own frame, before modelMatrix.
 */
export const MOVED = /* glsl */ `
int member = int(skin.x + 0.5);
vPaint = paint[member];
vFinish = finish[member];
vTone = vec3(skin.yz / 255.0, skin.w * 0.05);
vTile = uv;
vAbove = position.y;
vFace = mat3(modelMatrix) * normal;
vSight = (modelMatrix * vec4(transformed, 1.0)).xyz - cameraPosition;
// From far off, depth can no longer tell a pane from the wall two centimetres behind it: walls give way.
if (abs(vFinish.z) > 0.5) gl_Position.z += 8e-7 * gl_Position.w;
`;

/**
 * GLSL wants a function declared before it is called, hence the order: speck, then blotch, then
 * the panes that use both. speck depends on nothing but its argument, so a place keeps its value
 * from frame to frame. blotch blends the values at the four corners of a unit cell; its curve
 * turns 0.25 into about 0.16 and is level at both ends, which hides the cell borders. The factor
 * on the argument sets the patch size: times 1.7, a patch is about 0.6 of a tile.
 */
export const PAINTED = /* glsl */ `
float speck(vec2 p) {
  return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
}

// Soft patches, 0 to 1.
float blotch(vec2 p) {
  vec2 cell = floor(p);
  vec2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float low = mix(speck(cell), speck(cell + vec2(1.0, 0.0)), f.x);
  float high = mix(speck(cell + vec2(0.0, 1.0)), speck(cell + vec2(1.0, 1.0)), f.x);
  return mix(low, high, f.y);
}
${PANES}`;

/**
 * This opens main, so its variables hide the uniforms for all later steps, and relief, tileX and
 * tileY are still there when RELIEF runs. The slopes of vTile are taken before any branch, because
 * derivatives inside one that neighbouring pixels do not share are undefined; textureGrad then
 * gets them by hand. A picture that averages 0.4 leaves 0.4 / 0.4^0.75, about 0.8 of the tint, at
 * a spot of average brightness. Picture -2 is plaster without relief and takes the worn branch;
 * its three weights add up to 1, so worn stays within 0 to 1.
 */
export const LOOKED_UP = /* glsl */ `
vec3 diffuse = vPaint.rgb;
float roughness = vPaint.a;
float metalness = vFinish.x;
vec3 emissive = vec3(0.0);
vec3 relief = vec3(0.0, 0.0, 1.0);
// Joints and grain have no depth where the light is plain.
#ifndef PLAIN_LIGHT
  #define RELIEF
#endif
vec2 tileX = dFdx(vTile);
vec2 tileY = dFdy(vTile);
int picture = int(abs(vFinish.z) + 0.5);
int kind = int(vFinish.y + 0.5);
if (picture > 0) {
  vec2 from = vTile + vec2(7.0 * vTone.x, 0.0);
  // The tint is meant as the colour of the whole wall, so most of the picture's own is taken out of it. Its average is
  // its smallest reduction.
  if (picture == 1) {
    diffuse *= textureGrad(brickMap, from, tileX, tileY).rgb / pow(textureLod(brickMap, from, 10.0).rgb, vec3(0.75));
    #ifdef RELIEF
      if (vFinish.z > 0.0) relief = textureGrad(brickRelief, from, tileX, tileY).xyz * 2.0 - 1.0;
    #endif
  } else if (picture == 2) {
    vec3 plaster = textureGrad(plasterMap, from, tileX, tileY).rgb / pow(textureLod(plasterMap, from, 10.0).rgb, vec3(0.75));
    if (vFinish.z > 0.0) {
      diffuse *= plaster;
      #ifdef RELIEF
        relief = textureGrad(plasterRelief, from, tileX, tileY).xyz * 2.0 - 1.0;
      #endif
    } else {
      // Nobody looks after a wall between two houses: here and there its bricks show.
      vec2 torn = from + 0.9 * vec2(blotch(from * 1.7), blotch(from * 1.7 + 31.0));
      float worn = 0.62 * blotch(torn * 0.37 + 9.0) + 0.26 * blotch(torn * 1.3) + 0.12 * blotch(from * 7.1);
      float bare = smoothstep(0.685, 0.7, worn);
      // Opaque, unless there is no such picture.
      vec4 bricks = textureGrad(brickMap, from, tileX, tileY);
      diffuse *= plaster * (1.0 - 0.35 * smoothstep(0.66, 0.685, worn));
      diffuse = mix(diffuse, bricks.rgb * 1.1, bare * bricks.a);
    }
  } else {
    diffuse *= textureGrad(concreteMap, from, tileX, tileY).rgb / pow(textureLod(concreteMap, from, 10.0).rgb, vec3(0.75));
  }
  // No two houses were built of the same clay, rain has run down all of them, and the street splashes up their feet.
  float weather = 0.6 * blotch(from * vec2(1.9, 0.45)) + 0.4 * blotch(from * vec2(5.3, 1.7));
  diffuse *= (0.88 + 0.2 * vTone.x) * (0.82 + 0.32 * weather) * (0.7 + 0.3 * smoothstep(0.1, 1.2, vAbove));
}
${BEHIND_GLASS}`;

/**
 * The directions in which the picture's two coordinates grow are worked out from screen
 * derivatives, so the geometry needs no tangents. Both are scaled by the longer one, which keeps
 * their proportion. Where the coordinates do not change, size is 0 and the normal stays as it was,
 * instead of being divided by zero. A relief texel of (0.5, 0.5, 1) was unpacked to (0, 0, 1) and
 * leaves the normal alone too. Negative pictures are skipped, as they have no relief to read.
 */
export const RELIEF = /* glsl */ `
#ifdef RELIEF
if (vFinish.z > 0.5) {
  vec3 eyeX = dFdx(-vViewPosition);
  vec3 eyeY = dFdy(-vViewPosition);
  vec3 acrossX = cross(eyeY, normal);
  vec3 acrossY = cross(normal, eyeX);
  vec3 tangent = acrossX * tileX.x + acrossY * tileY.x;
  vec3 bitangent = acrossX * tileX.y + acrossY * tileY.y;
  float size = max(dot(tangent, tangent), dot(bitangent, bitangent));
  if (size > 0.0) {
    float scale = inversesqrt(size);
    normal = normalize(tangent * scale * relief.x + bitangent * scale * relief.y + normal * relief.z);
  }
}
#endif
`;
