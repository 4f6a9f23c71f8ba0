// Haze has the colour of the sky behind it, which is darker higher up. Fog knows only the horizon's: in that, houses far
// off that rise above the others would be paler than the sky.
import { Color, type IUniform, ShaderChunk } from 'three';
import { changed } from '../../room/shadersteps';

/** What it hides of a thing at most: all of it, and the skyline would vanish. */
const DENSEST = 0.8;

/** The sky overhead, in the colour space that is being drawn in. */
export const uZenith: IUniform<Color> = { value: new Color() };

/** To be called before the first shader is made. */
export function thinHaze() {
  const chunks: Record<string, string> = ShaderChunk;
  chunks.fog_fragment = changed(chunks.fog_fragment, {
    'fogFactor );': `${DENSEST.toFixed(1)} * fogFactor );`,
  });
}

/** Takes the place of the step `fog_fragment` in a shader that knows its place in the world, `at`, and `uZenith`. */
export const hazeBefore = (at: string) => {
  const up = `max(${at}.y - cameraPosition.y, 0.0) / distance(${at}, cameraPosition)`;
  const hazy = 'gl_FragColor.rgb = mix( gl_FragColor.rgb, ';
  return changed(ShaderChunk.fog_fragment, {
    [`${hazy}fogColor`]: `if (fogFactor > 0.0) ${hazy}mix(fogColor, uZenith, pow(${up}, 0.55))`,
  });
};
