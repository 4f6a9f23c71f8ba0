// How trees are drawn. The changes stand in the text of the shaders and not in compile hooks: these belong to the
// seasons, which let snow lie on the wood and leaves turn and fall.
import {
  CustomBlending,
  DoubleSide,
  type IUniform,
  type Material,
  MeshDepthMaterial,
  MeshLambertMaterial,
  OneFactor,
  ShaderLib,
  type Texture,
  UniformsUtils,
  ZeroFactor,
} from 'three';
import { extended } from '../../room/shadersteps';

/** Code that follows a named part of a shader. */
type Additions = Record<string, string>;

/** Seconds, for the wind. */
export const uTime: IUniform<number> = { value: 0 };

const WIND = /* glsl */ `
  uniform float uTime;
  vec3 blown(vec3 at) {
    vec3 foot = instanceMatrix[3].xyz;
    float gust = 0.4 + 0.5 * sin(uTime * 1.3 + foot.x * 0.3 + foot.z * 0.4) + 0.25 * sin(uTime * 2.9 + at.y + foot.x);
    // Most at the top, and at the ends of long branches.
    float sway = min(1.0, at.y * at.y * 0.005 + length(at.xz) * 0.12);
    return at + vec3(0.14, -0.02, 0.056) * gust * sway;
  }`;

const WOOD: Additions = {
  common: WIND,
  begin_vertex: 'transformed = blown(transformed);',
};

const LEAVES: Additions = {
  common: `${WIND} attribute vec3 stalk, face;`,
  begin_vertex: /* glsl */ `
    // A tree is as wide as its place allows, but its leaves keep their shape.
    vec3 stretch = vec3(length(instanceMatrix[0]), length(instanceMatrix[1]), length(instanceMatrix[2]));
    vec3 arm = transformed * sqrt(stretch.x * stretch.y) / stretch;
    // Each card turns half way to the viewer, so that none is seen from its edge.
    mat4 place = modelMatrix * instanceMatrix;
    vec3 eye = normalize((cameraPosition - (place * vec4(stalk, 1.0)).xyz) * mat3(place));
    vec3 front = face * (dot(face, eye) < 0.0 ? -1.0 : 1.0);
    vec3 turned = normalize(front + eye);
    arm -= (front + turned) * dot(turned, arm) / (1.0 + dot(front, turned));
    transformed = blown(stalk + arm);`,
};

const CARDS: Additions = {
  // Lit alike from both sides, so that no card is dark from behind.
  normal_fragment_begin: 'normal = normalize(vNormal);',
};

const TWIGS: Additions = {
  ...CARDS,
  // Far away they are thinner than a pixel and cover a part of it: as whole pixels they would be clumps.
  alphamap_fragment: 'if (diffuseColor.a < 0.15) discard;',
};

const PICTURES: Additions = {
  ...CARDS,
  // Far away the picture's edges are soft, and crowns would get thin.
  map_fragment: /* glsl */ `
    vec2 texels = fwidth(vMapUv) * vec2(textureSize(map, 0));
    diffuseColor.a *= 1.0 + 0.2 * clamp(log2(min(texels.x, texels.y)), 0.0, 3.0);`,
};

const GREEN: Additions = {
  // The sun, which the step before leaves as it was read last, shines through leaves that nothing else covers.
  lights_fragment_begin: /* glsl */ `
    #if NUM_DIR_LIGHTS > 0
      float through = max(0.0, 0.2 - dot(normal, directionalLight.direction)) * vColor.r * vColor.r;
      #ifdef DAYLIT
        through *= sunlit;
      #endif
      reflectedLight.directDiffuse += directionalLight.color * diffuseColor.rgb * vec3(0.48, 0.45, 0.24) * through;
    #endif`,
};

/** Smooth edges, and a blending that leaves the canvas opaque under them. */
const EDGES = {
  alphaTest: 0.5,
  alphaToCoverage: true,
  blending: CustomBlending,
  blendSrc: OneFactor,
  blendDst: ZeroFactor,
  blendDstAlpha: OneFactor,
};

export interface Look {
  material: Material;
  shadow: Material;
}

export function woodLook(map: Texture): Look {
  const look = lookOf('TreeWood', map, WOOD, TWIGS);
  look.material.alphaTest = 0;
  return look;
}

export function leafLook(map: Texture): Look {
  const look = lookOf('TreeLeaves', map, LEAVES, { ...PICTURES, ...GREEN });
  look.material.userData.seasonLeaf = true;
  return look;
}

function lookOf(type: string, map: Texture, vertex: Additions, fragment: Additions): Look {
  const material = new MeshLambertMaterial({ map, vertexColors: true, side: DoubleSide, ...EDGES });
  const shadow = new MeshDepthMaterial({ map, alphaTest: EDGES.alphaTest });
  return {
    material: rewritten(material, type, ShaderLib.lambert, vertex, fragment),
    shadow: rewritten(shadow, `${type}Shadow`, ShaderLib.depth, vertex, {}),
  };
}

/** A type that the renderer doesn't know makes it take the shader from the material. */
function rewritten(
  material: Material,
  type: string,
  { uniforms, vertexShader, fragmentShader }: typeof ShaderLib.lambert,
  vertex: Additions,
  fragment: Additions,
) {
  return Object.assign(material, {
    type,
    uniforms: { ...UniformsUtils.clone(uniforms), uTime },
    vertexShader: extended(vertexShader, vertex),
    fragmentShader: extended(fragmentShader, fragment),
  });
}
