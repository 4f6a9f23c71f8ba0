// How light falls on leaves and buds, beyond the standard shader: leaves let it through, calyxes are dark at their
// feet, and the cores of buds are covered with bracts.

export const BUD_VERTEX_HEAD = /* glsl */ `
attribute float aLight;
attribute vec3 aTip;
attribute vec3 aHair;
varying float vLight;
varying vec3 vTip;
varying vec3 vHair;
varying vec3 vBract;
`;
// The place on the core in tiles of the bract texture, whatever the size of the bud.
export const BUD_VERTEX = /* glsl */ `
vLight = aLight;
vTip = aTip;
vHair = aHair;
vBract = position;
#ifdef USE_INSTANCING
  vBract *= vec3(length(instanceMatrix[0].xyz), length(instanceMatrix[1].xyz), length(instanceMatrix[2].xyz)) / 0.036;
#endif
`;

export const BUD_FRAGMENT_HEAD = /* glsl */ `
uniform sampler2D uBracts;
varying float vLight;
varying vec3 vTip;
varying vec3 vHair;
varying vec3 vBract;
`;
// Sets the light, the hairs and the slope of the painted bracts for the normal.
export const BUD_SHADE = /* glsl */ `
vec3 bractSlope = vec3(0.0);
float budLight = vLight;
float budHair = step(5.0, vLight);
if (vLight < 0.0) {
  vec3 face = normalize(vBract);
  float under = smoothstep(-1.0, 0.2, face.y);
  face *= face;
  face *= face;
  face /= face.x + face.y + face.z;
  vec4 x = texture2D(uBracts, vBract.zy);
  vec4 y = texture2D(uBracts, vBract.xz);
  vec4 z = texture2D(uBracts, vBract.xy);
  budLight = mix(0.1, 1.5, face.x * x.b + face.y * y.b + face.z * z.b) * mix(0.5, 1.0, under);
  budHair = face.x * x.a + face.y * y.a + face.z * z.a;
  x.rg = 2.0 * x.rg - 1.0;
  y.rg = 2.0 * y.rg - 1.0;
  z.rg = 2.0 * z.rg - 1.0;
  bractSlope = face.x * vec3(0.0, x.g, x.r) + face.y * vec3(y.r, 0.0, y.g) + face.z * vec3(z.r, z.g, 0.0);
}
bool budBody = vHair.g > 0.001;
if (budBody) diffuseColor.rgb = mix(diffuseColor.rgb, vTip, smoothstep(0.35, 1.2, budLight));
vec3 budBare = diffuseColor.rgb;
`;
// Resin is thickest on the tips; in the depth the bud shows its own colour, green or purple.
export const BUD_COLOUR = /* glsl */ `
diffuseColor.rgb = mix(budBare, diffuseColor.rgb, smoothstep(0.3, 1.3, budLight)) * min(budLight, 1.0);
if (budBody) diffuseColor.rgb = mix(diffuseColor.rgb, vHair, budHair);
`;
export const BUD_NORMAL = /* glsl */ `
{
  vec2 rise = 0.027 * vec2(dot(bractSlope, dFdx(vBract)), dot(bractSlope, dFdy(vBract)));
  vec3 dx = dFdx(-vViewPosition);
  vec3 dy = dFdy(-vViewPosition);
  vec3 r1 = cross(dy, normal);
  vec3 r2 = cross(normal, dx);
  float det = dot(dx, r1);
  normal = normalize(abs(det) * normal - sign(det) * (rise.x * r1 + rise.y * r2));
}
`;

// A lamp behind a leaf makes it glow in a warmer green.
export const LEAF_LIGHT = /* glsl */ `
void RE_Direct_Leaf(const in IncidentLight directLight, const in vec3 geometryPosition, const in vec3 geometryNormal,
  const in vec3 geometryViewDir, const in vec3 geometryClearcoatNormal, const in PhysicalMaterial material,
  inout ReflectedLight reflectedLight) {
  RE_Direct_Physical(directLight, geometryPosition, geometryNormal, geometryViewDir, geometryClearcoatNormal, material,
    reflectedLight);
  float through = saturate(-dot(geometryNormal, directLight.direction));
  reflectedLight.directDiffuse += through * directLight.color
    * BRDF_Lambert(material.diffuseColor * vec3(0.75, 0.85, 0.3));
}
#undef RE_Direct
#define RE_Direct RE_Direct_Leaf
`;
