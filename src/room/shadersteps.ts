// The 3D library's shaders are lists of steps, such as `#include <common>`. What the game adds to them takes the place of
// a step, or stands beside it.

/**
 * A shader's text with some of its steps changed. `steps` holds what comes in place of each: of an `#include` by its
 * name, of any other text as it stands there. An update of the library may rename a step: then this fails, or the game
 * would look poorer without a word.
 */
export function changed(text: string, steps: Record<string, string>): string {
  let result = text;
  for (const [name, by] of Object.entries(steps)) {
    const step = /^\w+$/.test(name) ? `#include <${name}>` : name;
    if (!result.includes(step)) throw new Error(`The shader has no step ${step}.`);
    result = result.replace(step, () => by);
  }
  return result;
}

/** The same, with the additions after the named steps. */
export function extended(text: string, steps: Record<string, string>): string {
  const after = Object.entries(steps).map(([name, code]) => [name, `#include <${name}>\n${code}\n`]);
  return changed(text, Object.fromEntries(after));
}

/** The texts of a shader, as the renderer hands them out for changes. */
interface Texts {
  vertexShader: string;
  fragmentShader: string;
}

/**
 * Hands numbers that a mesh has for each corner, like `finish`, on to its pixels, as `vFinish`. `steps` holds what these
 * do with them, after the named steps.
 */
export function fromCorners(shader: Texts, type: string, name: string, steps: Record<string, string>) {
  const passed = `v${name[0].toUpperCase()}${name.slice(1)}`;
  shader.vertexShader = extended(shader.vertexShader, {
    common: `attribute ${type} ${name};\nvarying ${type} ${passed};`,
    begin_vertex: `${passed} = ${name};`,
  });
  shader.fragmentShader = extended(shader.fragmentShader, {
    common: `varying ${type} ${passed};`,
    ...steps,
  });
}
