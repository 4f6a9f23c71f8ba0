// What the room's equipment is made of.
import type { Finish } from '../solid';

export const PAINT = {
  white: { color: '#e9e7e1', roughness: 0.45 },
  offwhite: { color: '#d8d3c6', roughness: 0.6 },
  black: { color: '#141414', roughness: 0.5 },
  dark: { color: '#262729', roughness: 0.45, metalness: 0.4 },
  steel: { color: '#9aa0a6', roughness: 0.35, metalness: 0.8 },
  chrome: { color: '#c9cdd2', roughness: 0.2, metalness: 0.9 },
  red: { color: '#b3261e', roughness: 0.4 },
  blue: { color: '#2f5d8a', roughness: 0.45 },
  cable: { color: '#111111', roughness: 0.6 },
  rubber: { color: '#1b1b1b', roughness: 0.9 },
} satisfies Record<string, Finish>;

/** No surface is rougher than 1; this number marks the ones that shine by themselves. */
const SHINES = 2;

/** Shows its colour whatever the light. */
export const glow = (color: string): Finish => ({ color, roughness: SHINES, metalness: 1 });

export const SCREEN = glow('#7fe0a0');
export const LED = glow('#ff5a3a');

/** Goes into the shader of a material made by `finished`, where a part's own light is asked for. */
export const GLOW = /* glsl */ `
  if (vFinish.x > 1.5) {
    totalEmissiveRadiance += diffuseColor.rgb;
    diffuseColor.rgb = vec3(0.0);
  }
  #include <emissivemap_fragment>
`;
