import { Color, InstancedMesh, type Matrix4, type Mesh } from 'three';

const tint = new Color();

/** One still mesh that shows the shape at each of the places, in a colour of its own if there are colours. */
export function many(
  { geometry, material, castShadow, receiveShadow }: Mesh,
  places: readonly Matrix4[],
  colors?: readonly string[],
): InstancedMesh {
  const mesh = new InstancedMesh(geometry, material, places.length);
  for (const [i, place] of places.entries()) mesh.setMatrixAt(i, place);
  for (const [i, color] of colors?.entries() ?? []) mesh.setColorAt(i, tint.set(color));
  mesh.castShadow = castShadow;
  mesh.receiveShadow = receiveShadow;
  mesh.matrixAutoUpdate = false;
  mesh.userData.noCollide = true;
  mesh.userData.noStyle = true;
  // Nobody aims at them, and looking for hits among hundreds takes long.
  mesh.raycast = () => {};
  return mesh;
}
