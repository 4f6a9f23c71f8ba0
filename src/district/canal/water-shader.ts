// What water adds to the standard shader. `vAt` is a point in the district's frame, `vSeen` the way to it from the eye.
import { BRIDGES, KX0, KX1, PARK } from '../layout';

/** As the shader takes a bridge: from z to z, its underside and its top. */
const bridge = ([from, to]: readonly [number, number], under: number, top: number) =>
  `vec4(${[from, to, under, top].map((v) => v.toFixed(2)).join()})`;

/**
 * met() asks in turn what the ray reaches first: without banks only sky, then the bridges, the end
 * walls, the quay, and last the houses with crowns laid over them. The distances are all multiples
 * of the same ray, so they compare directly: from a height of -1.1 with ray.y at 0.1, an underside
 * at -0.6 is met after 5. bridgeAt() divides by ray.y, so the ray has to climb. In houseAt() a
 * blur of 1 shows panes at full contrast and 0 leaves only the glow of lamps. toFixed keeps the
 * decimal point GLSL ES needs in floats.
 */
const DECLARED = {
  vertex: /* glsl */ `
varying vec3 vAt;
varying vec3 vSeen;
`,
  fragment: /* glsl */ `
varying vec3 vAt;
varying vec3 vSeen;
uniform float uFlow;
uniform vec3 uHorizon;
uniform vec3 uZenith;
uniform float uDay;
uniform float uBanks;
uniform float uLeafCover;
uniform float uAutumn;

float chance(vec2 p) {
  return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
}

// Slope of one train of waves: its direction, its length in metres, its speed and how steep it is.
vec2 train(vec2 p, float angle, float size, float speed, float steep) {
  vec2 way = vec2(cos(angle), sin(angle));
  return way * steep * cos(6.2832 * (dot(way, p) / size) + speed * uFlow);
}

vec3 skyAt(vec3 ray) {
  return mix(uHorizon, uZenith, pow(max(ray.y, 0.0), 0.55));
}

// A row of houses whose fronts stand along z; \`p\` is where the ray meets them: metres along the row and up.
vec4 houseAt(vec2 p, float row, float blur) {
  float house = floor(p.x / 5.4 + row);
  float own = chance(vec2(house, row));
  float top = 10.0 + 3.5 * chance(vec2(row, house));
  vec3 wall = mix(vec3(0.21, 0.085, 0.055), vec3(0.33, 0.26, 0.18), step(0.68, own)) * (0.7 + 0.6 * fract(own * 7.0));
  vec2 pane = vec2(p.x / 1.35, (p.y - 0.4) / 2.9);
  vec2 in2 = abs(fract(pane) - 0.5);
  float frame = smoothstep(0.34, 0.3, in2.x) * smoothstep(0.38, 0.34, in2.y);
  float glass = smoothstep(0.28, 0.24, in2.x) * smoothstep(0.33, 0.29, in2.y);
  float lamp = step(0.55, chance(floor(pane) + row)) * (1.0 - uDay);
  vec3 color = mix(wall, vec3(0.34, 0.31, 0.26), 0.5 * frame * blur);
  color = mix(color, vec3(0.05, 0.06, 0.07), 0.75 * glass * blur) * mix(0.1, 0.85, uDay);
  color += vec3(1.0, 0.62, 0.28) * 0.75 * lamp * glass * mix(0.4, 1.0, blur);
  return vec4(color, smoothstep(top + 0.4, top, p.y));
}

// A bridge's colour and how far off it is, or a long way off.
vec4 bridgeAt(vec3 from, vec3 ray, vec4 bridge, vec3 side) {
  float up = (bridge.z - from.y) / ray.y;
  float z = from.z + up * ray.z;
  if (z > bridge.x && z < bridge.y) return vec4(vec3(0.014, 0.013, 0.011), up);
  float to = ((ray.z > 0.0 ? bridge.x : bridge.y) - from.z) / (abs(ray.z) < 1e-4 ? 1e-4 : ray.z);
  float y = from.y + to * ray.y;
  return vec4(side, to > 0.0 && y > bridge.z && y < bridge.w ? to : 1e9);
}

// What the ray meets on its way from the water.
vec3 met(vec3 from, vec3 ray, float blur) {
  vec3 sky = skyAt(ray);
  if (uBanks < 0.5) return sky;
  bool east = ray.x > 0.0;
  float side = max(abs(ray.x), 1e-4);
  float quay = (east ? ${KX1.toFixed(1)} - from.x : from.x - ${KX0.toFixed(1)}) / side;
  float up = from.y + quay * ray.y;
  vec4 over = bridgeAt(from, ray, ${bridge(BRIDGES.road, -0.6, 1.05)}, vec3(0.19, 0.175, 0.15));
  vec4 foot = bridgeAt(from, ray, ${bridge(BRIDGES.foot, -0.13, 0.12)}, vec3(0.02));
  if (foot.w < over.w) over = foot;
  if (over.w < quay) return over.rgb * mix(0.12, 1.0, uDay);
  // The walls at the canal's ends, and the arches into which it runs
  float end = (ray.z > 0.0 ? 61.4 - from.z : from.z + 51.4) / max(abs(ray.z), 1e-4);
  if (end < quay) {
    vec2 at = vec2(from.x + end * ray.x - ${((KX0 + KX1) / 2).toFixed(2)}, from.y + end * ray.y);
    vec3 wall = length(at + vec2(0.0, 1.1)) < 3.2 ? vec3(0.01) : vec3(0.2, 0.06, 0.04);
    return mix(sky, wall * mix(0.12, 1.0, uDay), step(at.y, ray.z > 0.0 ? 10.5 : 8.3));
  }
  if (up < 0.1) return mix(vec3(0.02, 0.02, 0.012), vec3(0.1, 0.075, 0.05), smoothstep(-1.1, 0.0, up)) * mix(0.12, 1.0, uDay);
  // Crowns of the trees along the bank
  float bank = (east ? ${(KX1 + 1).toFixed(1)} - from.x : from.x - ${(KX0 - 1).toFixed(1)}) / side;
  vec2 tree = vec2(from.z + bank * ray.z, from.y + bank * ray.y);
  float crown = length(vec2((fract(tree.x / 10.0 + (east ? 0.2 : 0.7)) - 0.5) * 10.0, (tree.y - 5.4) * 1.25));
  crown += 0.5 * sin(tree.x * 2.3 + tree.y) * sin(tree.y * 2.9 - tree.x);
  bool street = from.z > 9.0;
  float front = (east ? (street ? 59.0 : 52.5) - from.x : from.x - 35.0) / side;
  vec2 hit = vec2(from.z + front * ray.z, from.y + front * ray.y);
  // The main street opens the rows.
  float open = smoothstep(8.0, 8.4, hit.x) * smoothstep(20.0, 19.6, hit.x);
  vec4 house = houseAt(hit, east ? 5.0 : 31.0, blur);
  vec3 color = mix(sky, house.rgb, house.a * (1.0 - open));
  vec3 leaves = mix(vec3(0.045, 0.075, 0.022), vec3(0.2, 0.125, 0.02), uAutumn) * mix(0.15, 1.3, uDay);
  return mix(color, leaves, 0.85 * uLeafCover * smoothstep(3.3, 2.5, crown));
}
`,
};

/**
 * Gives `normal` in view space for the lights and keeps `away` and `rippled` for MIRRORED, which
 * stands later in the same main() and would not compile without them. Each wave adds a slope along
 * x and z, and the normal leans against their sum: a slope of 0.03 in x gives (-0.03, 1, 0) before
 * normalizing. The rings belong to water without banks. Their phase 16 * ring - 6 * uFlow moves
 * them outwards at 6 / 16 = 0.375 a second, strongest around 1.1 from the centre, and max(ring,
 * 0.01) avoids a division by zero in the very middle.
 */
const RIPPLED = /* glsl */ `
float away = length(vSeen);
vec2 bend = vAt.xz + 0.35 * vec2(sin(vAt.z * 0.9 + 0.21 * uFlow), sin(vAt.x * 1.3 - 0.17 * uFlow));
// Wind comes in gusts, and far off one sees the average of many waves.
float gust = (0.75 + 0.45 * sin(vAt.x * 0.5 + vAt.z * 0.23 + 0.1 * uFlow) * sin(vAt.z * 0.41 - 0.13 * uFlow));
gust *= mix(0.25, 1.0, smoothstep(45.0, 10.0, away));
vec2 slope = train(bend, 1.2, 3.1, 0.8, 0.011) + train(bend, 2.3, 1.7, 1.1, 0.012) + train(bend, 0.35, 1.05, 1.5, 0.012);
// Waves smaller than a pixel would sparkle.
slope += (train(bend, 1.75, 0.55, 2.1, 0.014) + train(bend, 2.9, 0.31, 2.9, 0.012)) * smoothstep(26.0, 6.0, away);
slope *= gust;
// Rings from where the fountain's water falls in
vec2 off = vAt.xz - vec2(${PARK.gx.toFixed(2)}, ${PARK.cz.toFixed(2)});
float ring = length(off);
slope += (1.0 - uBanks) * off / max(ring, 0.01) * 0.05 * cos(16.0 * ring - 6.0 * uFlow) * exp(-1.6 * abs(ring - 1.1));
vec3 rippled = normalize(vec3(-slope.x, 1.0, -slope.y));
normal = normalize((viewMatrix * vec4(rippled, 0.0)).xyz);
`;

/**
 * Has to come before opaque_fragment, which writes outgoingLight out; a later change would not
 * reach the picture. Lifting ray.y to at least 0.004 turns rays that a ripple threw downwards up
 * again and keeps the division in bridgeAt() finite. The mirrored share runs from 0.06 looking
 * straight down to 0.92 along the surface; where the cosine is 0.5, it is 0.06 + 0.86 * 0.5^3.2,
 * about 0.15.
 */
const MIRRORED = /* glsl */ `
vec3 sight = vSeen / max(away, 1e-4);
vec3 ray = reflect(sight, rippled);
ray.y = abs(ray.y) + 0.004;
float grazing = 1.0 - max(dot(-sight, rippled), 0.0);
float share = 0.06 + 0.86 * pow(grazing, 3.2);
// The water's own green colours what it shows.
outgoingLight = mix(outgoingLight, vec3(0.84, 0.95, 0.88) * met(vAt, ray, smoothstep(50.0, 8.0, away)), share);
`;

/**
 * Comes after the step that fills `radiance` from the environment and before the one that uses it
 * up, so only the mirrored part goes and the environment's diffuse light stays. Without a shadow
 * map, uBanks = 1 removes the sun's highlight altogether, while water without banks keeps it.
 */
const DULLED = /* glsl */ `
// The room's lamps in the scene's environment are not to be seen in it.
radiance = vec3(0.0);
// Houses keep the sun off the canal, which is known only where there are shadows.
#ifndef USE_SHADOWMAP
  reflectedLight.directSpecular *= 1.0 - uBanks;
#endif
`;

/**
 * vAt stays in the mesh's own frame while vSeen is a difference in the world's. The mirror uses
 * both together, so the mesh may be moved with the district but not turned or scaled against the
 * world. The length of vSeen is taken per fragment, because an interpolated length would be wrong
 * between the corners.
 */
const SEEN = /* glsl */ `
vAt = transformed;
vSeen = (modelMatrix * vec4(transformed, 1.0)).xyz - cameraPosition;
`;

/** What takes the place of the standard shader's steps. */
export const ADDED = {
  vertexShader: {
    common: `#include <common>\n${DECLARED.vertex}`,
    project_vertex: `#include <project_vertex>\n${SEEN}`,
  },
  fragmentShader: {
    common: `#include <common>\n${DECLARED.fragment}`,
    normal_fragment_maps: RIPPLED,
    lights_fragment_maps: `#include <lights_fragment_maps>\n${DULLED}`,
    opaque_fragment: `${MIRRORED}\n#include <opaque_fragment>`,
  },
};
