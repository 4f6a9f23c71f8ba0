// How light falls on leaves and buds, beyond the standard shader: leaves let it through, and what is packed into a
// bud is dark at its foot.

// Calyxes have only `aLight`. The body of a bud also has a colour at the tips of its bracts, and one for its hairs.
export const BUD_VERTEX_HEAD = /* glsl */ `
attribute float aLight;
attribute vec3 aTip;
attribute vec3 aHair;
varying float vLight;
varying vec3 vTip;
varying vec3 vHair;
`;
// A shape that does not say how light it is reads as 0.
export const BUD_VERTEX = /* glsl */ `
vLight = aLight > 0.0 ? aLight : 1.0;
vTip = aTip;
vHair = aHair;
`;

export const BUD_FRAGMENT_HEAD = /* glsl */ `
varying float vLight;
varying vec3 vTip;
varying vec3 vHair;
`;
export const BUD_BARE = /* glsl */ `
bool budBody = vHair.g > 0.001;
if (budBody) diffuseColor.rgb = mix(diffuseColor.rgb, vTip, smoothstep(0.35, 1.2, vLight));
vec3 budBare = diffuseColor.rgb;
`;
// Resin is thickest on the tips; in the depth the bud shows its own colour. Purple would turn grey under it, so there
// it covers less.
export const BUD_COLOUR = /* glsl */ `
float violet = smoothstep(0.0, 0.06, min(budBare.r, budBare.b) - budBare.g);
float resin = smoothstep(0.3, 1.3, vLight) * (1.0 - 0.75 * violet);
diffuseColor.rgb = mix(budBare, diffuseColor.rgb, resin) * min(vLight, 1.0);
if (budBody && vLight > 5.0) diffuseColor.rgb = vHair;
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
