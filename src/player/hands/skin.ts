// How the arm model looks: skin with pores and a little light shining through, and a knitted sleeve.
import { DoubleSide, MeshStandardMaterial, Vector2 } from 'three';
import { parkMiller } from '../../core/rng';
import { changed } from '../../room/shadersteps';
import { type Height, relief } from './relief';

export function skinMaterial() {
  const skin = new MeshStandardMaterial({
    color: '#d2a387',
    roughness: 0.62,
    normalMap: relief(PORES, poreHeight(), 26, 26),
    normalScale: new Vector2(0.13, 0.13),
  });
  // How much light there is to shine through, up to 1.
  skin.userData.light = { value: 1 };
  skin.onBeforeCompile = (shader) => {
    shader.uniforms.light = skin.userData.light;
    shader.fragmentShader = `uniform float light;\n${changed(shader.fragmentShader, { opaque_fragment: GLOW })}`;
  };
  skin.customProgramCacheKey = () => 'hand skin';
  return skin;
}

export function clothMaterial() {
  return new MeshStandardMaterial({
    color: '#3a4350',
    roughness: 0.96,
    side: DoubleSide,
    normalMap: relief(KNIT, knitHeight, 10, 4),
    normalScale: new Vector2(0.6, 0.6),
  });
}

/** Light that enters the skin leaves it again redder, which shows most along the outline. */
const GLOW = /* glsl */ `
float rim = pow(1.0 - clamp(dot(normal, normalize(vViewPosition)), 0.0, 1.0), 2.5);
outgoingLight += vec3(0.20, 0.05, 0.02) * rim * 0.55 * light;
#include <opaque_fragment>`;

export const PORES = 256;
const PORE_COUNT = 900;

/** Pores dug into fine wrinkles; the same ones every time. */
export function poreHeight(): Height {
  const field = new Float32Array(PORES * PORES);
  const draw = parkMiller(7);
  for (let pore = 0; pore < PORE_COUNT; pore++) {
    const x = Math.floor(draw() * PORES);
    const y = Math.floor(draw() * PORES);
    const radius = 0.6 + 1.2 * draw();
    for (let dy = -3; dy <= 3; dy++)
      for (let dx = -3; dx <= 3; dx++) {
        const d = Math.hypot(dx, dy) / (1.6 * radius);
        if (d >= 1) continue;
        field[((y + dy + PORES) % PORES) * PORES + ((x + dx + PORES) % PORES)] -= 1.2 * (1 - d * d);
      }
  }
  return (i, j) =>
    field[j * PORES + i] + 0.35 * Math.sin(0.21 * i + 3 * Math.sin(0.05 * j)) * Math.sin(0.09 * j);
}

const KNIT = 128;

/** Ribs four pixels wide, the stitches of every other one shifted by half. */
const knitHeight: Height = (i, j) =>
  1.2 * Math.abs(Math.sin((Math.PI * i) / 4)) +
  0.5 * Math.abs(Math.sin((Math.PI * (j + 2 * (Math.floor(i / 4) % 2))) / 4));
