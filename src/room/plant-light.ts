// How light falls on leaves and buds, beyond the standard shader: leaves let it through, calyxes are dark at their
// feet, and the cores of buds are covered with bracts.

export const BUD_VERTEX_HEAD = /* glsl */ `
attribute float aBract;
varying vec4 vBract;
`;
// The place on the core in tiles of the bract texture, whatever the size of the bud.
export const BUD_VERTEX = /* glsl */ `
vBract = vec4(position, aBract);
#ifdef USE_INSTANCING
  vBract.xyz *= vec3(length(instanceMatrix[0].xyz), length(instanceMatrix[1].xyz), length(instanceMatrix[2].xyz)) / 0.036;
#endif
`;

export const BUD_FRAGMENT_HEAD = /* glsl */ `
uniform sampler2D uBracts;
varying vec4 vBract;
`;
// Sets occlusion, and the slope of the bracts for the normal.
export const BUD_SHADE = /* glsl */ `
vec3 bractSlope = vec3(0.0);
vec3 bractShade = mix(vec3(0.16, 0.2, 0.12), vec3(1.0), smoothstep(0.0, 0.75, vBract.w));
if (vBract.w < 0.0) {
  vec3 face = normalize(vBract.xyz);
  float under = smoothstep(-0.9, 0.5, face.y);
  face *= face;
  face *= face;
  face /= face.x + face.y + face.z;
  vec3 x = texture2D(uBracts, vBract.zy).rgb;
  vec3 y = texture2D(uBracts, vBract.xz).rgb;
  vec3 z = texture2D(uBracts, vBract.xy).rgb;
  bractShade = mix(vec3(0.08, 0.11, 0.06), vec3(1.05), face.x * x.b + face.y * y.b + face.z * z.b);
  bractShade *= mix(vec3(0.25, 0.3, 0.2), vec3(1.0), under);
  x.rg = 2.0 * x.rg - 1.0;
  y.rg = 2.0 * y.rg - 1.0;
  z.rg = 2.0 * z.rg - 1.0;
  bractSlope = face.x * vec3(0.0, x.g, x.r) + face.y * vec3(y.r, 0.0, y.g) + face.z * vec3(z.r, z.g, 0.0);
}
`;
export const BUD_NORMAL = /* glsl */ `
{
  vec2 rise = 0.027 * vec2(dot(bractSlope, dFdx(vBract.xyz)), dot(bractSlope, dFdy(vBract.xyz)));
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
