// Writes a model as glTF: one mesh, with a part for each material.
import type { Document, Material as GltfMaterial, Mesh as GltfMesh, Texture } from '@gltf-transform/core';
import { linear } from '../kit/colour';
import { accessor, createDocument, cubeAround, packed } from '../kit/gltf';
import { axes, scale, subtract, type Vec3 } from '../kit/vector';
import type { Material, Model, Palette } from './model';
import type { Corner } from './shape/mesh';
import { triangles } from './shape/triangles';
import { swatchAt, swatches } from './swatches';

const LINEAR = 9729;
const CLAMP = 33071;
const WHITE: Vec3 = [1, 1, 1];

export async function documentOf({ mesh, palette }: Model, name: string): Promise<Document> {
  const document = createDocument();
  const host = (material: string) => palette[material].within ?? material;
  const used = [...new Set(mesh.map((face) => host(face.material)))].sort();
  const { centre, half } = cubeAround(mesh.flatMap((face) => face.corners.map((corner) => corner.at)));
  const model = document.createMesh(name);
  const finish = finisher(document, palette, await swatches(palette));

  for (const material of used) {
    const faces = mesh.filter((face) => host(face.material) === material);
    const corners = faces.flatMap((face) =>
      triangles(face)
        .flat()
        .map((corner) => coloured(corner, face.material, palette)),
    );
    addPart(document, model, corners, palette[material], finish(material), (at) =>
      scale(subtract(at, centre), 1 / half),
    );
  }
  const node = document.createNode(name).setMesh(model);
  node.setTranslation([...centre]).setScale([half, half, half]);
  document.createScene(name).addChild(node);
  return document;
}

/** A corner with the colour of its own material, as its host keeps it: in a picture or in the corner. */
function coloured(corner: Corner, name: string, palette: Palette): Corner {
  const { colour, within } = palette[name];
  const host = palette[within ?? name];
  if (host.swatches) return { ...corner, uv: swatchAt(palette, name, corner.tint[0]), tint: WHITE };
  if (host.picture) return { ...corner, tint: WHITE };
  if (!within) return corner;
  const [own, base] = [linear(colour), linear(host.colour)];
  return { ...corner, tint: axes((i) => (corner.tint[i] * own[i]) / base[i]) };
}

function addPart(
  document: Document,
  model: GltfMesh,
  corners: readonly Corner[],
  { picture, swatches }: Material,
  finish: GltfMaterial,
  place: (at: Vec3) => Vec3,
) {
  const { unique, order } = gather(corners);
  const places = unique.map(({ at }) => place(at));
  const normals = unique.map(({ normal }) => normal);
  const uvs = unique.map(({ uv }) => uv);
  const tints = unique.map(({ tint }) => [...tint, 1]);
  const part = document
    .createPrimitive()
    .setMaterial(finish)
    .setIndices(accessor(document, 'SCALAR', new Uint16Array(order)))
    .setAttribute('POSITION', packed(document, 'int16', places))
    .setAttribute('NORMAL', packed(document, 'int8', normals));
  if (swatches) part.setAttribute('TEXCOORD_0', packed(document, 'uint16', uvs));
  // A picture may repeat, so its places are not between 0 and 1.
  else if (picture) part.setAttribute('TEXCOORD_0', accessor(document, 'VEC2', new Float32Array(uvs.flat())));
  else part.setAttribute('COLOR_0', packed(document, 'uint8', tints));
  model.addPrimitive(part);
}

/** Corners that are alike become one. */
function gather(corners: readonly Corner[]) {
  const places = new Map<string, number>();
  const unique: Corner[] = [];
  const order = corners.map((corner) => {
    const name = [...corner.at, ...corner.normal, ...corner.tint, ...corner.uv]
      .map((x) => x.toFixed(4))
      .join();
    const place = places.get(name) ?? unique.push(corner) - 1;
    places.set(name, place);
    return place;
  });
  return { unique, order };
}

/** Materials of one document; all that have swatches share their picture. */
function finisher(document: Document, palette: Palette, colours: Uint8Array) {
  const texture = (name: string, image: Uint8Array) =>
    document.createTexture(name).setImage(image).setMimeType('image/webp');
  let swatched: Texture | undefined;
  return (name: string): GltfMaterial => {
    const { colour, metal = 0, rough = 0.6, alpha = 1, glow, picture, swatches, lamp } = palette[name];
    const [red, green, blue] = linear(colour);
    const finish = document
      .createMaterial(name)
      .setBaseColorFactor([red, green, blue, alpha])
      .setMetallicFactor(metal)
      .setRoughnessFactor(rough)
      .setAlphaMode(alpha < 1 ? 'BLEND' : 'OPAQUE');
    if (glow) finish.setEmissiveFactor([...linear(glow)]);
    if (picture) finish.setBaseColorTexture(texture(name, picture));
    if (!swatches) return finish;
    swatched ??= texture('colours', colours);
    finish.setBaseColorTexture(swatched);
    const infos = [finish.getBaseColorTextureInfo()];
    if (lamp) infos.push(finish.setEmissiveTexture(swatched).getEmissiveTextureInfo());
    for (const info of infos) info?.setMinFilter(LINEAR).setWrapS(CLAMP).setWrapT(CLAMP);
    return finish;
  };
}
