// The order in which solid things are drawn. A change of shader sends all lights to the graphics card anew, so the
// materials of one shader follow one another.
import type { Material, WebGLRenderer } from 'three';

type Compare = NonNullable<Parameters<WebGLRenderer['setOpaqueSort']>[0]>;

export function byShader({ properties }: WebGLRenderer): Compare {
  /** By material: its shader, once it has one. */
  const shaders: (number | undefined)[] = [];
  const shaderOf = (m: Material): number => {
    const known = shaders[m.id];
    if (known !== undefined) return known;
    const { currentProgram } = properties.get(m) as { currentProgram?: { id: number } };
    if (currentProgram) shaders[m.id] = currentProgram.id;
    return currentProgram?.id ?? -1;
  };
  return (a, b) =>
    a.groupOrder - b.groupOrder ||
    a.renderOrder - b.renderOrder ||
    shaderOf(a.material) - shaderOf(b.material) ||
    a.material.id - b.material.id ||
    a.z - b.z ||
    a.id - b.id;
}
