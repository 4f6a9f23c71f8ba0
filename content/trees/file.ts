// Writes all trees into one file: wood as meshes, leaves as points with arms, which the game turns into cards.
import { type Document, Primitive } from '@gltf-transform/core';
import type { TreeDesign } from '../../src/district/trees';
import { ARM, REPEATS } from '../../src/district/trees/cards';
import { accessor, createDocument, cubeAround, packed } from '../kit/gltf';
import { scale, subtract, type Vec3 } from '../kit/vector';
import type { Mesh } from './shape/mesh';
import type { Card, Level } from './tree';

export interface Entry extends TreeDesign {
  levels: Record<'near' | 'far', Level>;
}

const ROUGH = 0.9;

export function documentOf(
  entries: readonly Entry[],
  pictures: Record<'wood' | 'leaves', Uint8Array>,
): Document {
  const document = createDocument();
  const material = (name: 'wood' | 'leaves') =>
    document
      .createMaterial(name)
      .setMetallicFactor(0)
      .setRoughnessFactor(ROUGH)
      .setBaseColorTexture(document.createTexture(name).setImage(pictures[name]).setMimeType('image/webp'));
  const [wood, leaves] = [material('wood'), material('leaves')];
  const scene = document
    .createScene('trees')
    .setExtras({ designs: entries.map(({ name, radius, near, far }) => ({ name, radius, near, far })) });

  const add = (name: string, places: readonly Vec3[], fill: (place: (at: Vec3) => Vec3) => Primitive) => {
    const { centre, half } = cubeAround(places);
    const mesh = document.createMesh(name).addPrimitive(fill((at) => scale(subtract(at, centre), 1 / half)));
    const node = document.createNode(name).setMesh(mesh);
    scene.addChild(node.setTranslation([...centre]).setScale([half, half, half]));
  };
  for (const { name, levels } of entries) {
    for (const [level, { wood: boughs, cards }] of Object.entries(levels)) {
      const ends = boughs.vertices.map(({ at }) => at);
      add(`${name}-${level}-wood`, ends, (place) => woodPart(document, boughs, place).setMaterial(wood));
      const stalks = cards.map(({ at }) => at);
      add(`${name}-${level}-leaves`, stalks, (place) => leafPart(document, cards, place).setMaterial(leaves));
    }
  }
  return document;
}

function woodPart(document: Document, { vertices, triangles }: Mesh, place: (at: Vec3) => Vec3) {
  const places = vertices.map(({ at }) => place(at));
  const normals = vertices.map(({ normal }) => normal);
  const tints = vertices.map(({ tint }) => [...tint, 1]);
  // The picture repeats upwards, so whole numbers make no difference.
  const uvs = vertices.map(({ uv: [u, v] }) => [u, (REPEATS - v) / REPEATS]);
  return document
    .createPrimitive()
    .setIndices(accessor(document, 'SCALAR', new Uint16Array(triangles.flat())))
    .setAttribute('POSITION', packed(document, 'int16', places))
    .setAttribute('NORMAL', packed(document, 'int8', normals))
    .setAttribute('TEXCOORD_0', packed(document, 'uint16', uvs))
    .setAttribute('COLOR_0', packed(document, 'uint8', tints));
}

function leafPart(document: Document, cards: readonly Card[], place: (at: Vec3) => Vec3) {
  const stalks = cards.map(({ at }) => place(at));
  const normals = cards.map(({ normal }) => normal);
  const tints = cards.map(({ light }) => [light, light, light, 1]);
  const arms = (arm: 'along' | 'across') => cards.map((card) => scale(card[arm], 1 / ARM));
  const leaves = cards.map(({ stay }) => [stay]);
  return document
    .createPrimitive()
    .setMode(Primitive.Mode.POINTS)
    .setAttribute('POSITION', packed(document, 'int16', stalks))
    .setAttribute('NORMAL', packed(document, 'int8', normals))
    .setAttribute('COLOR_0', packed(document, 'uint8', tints))
    .setAttribute('_ALONG', packed(document, 'int16', arms('along')))
    .setAttribute('_ACROSS', packed(document, 'int16', arms('across')))
    .setAttribute('_LEAF', packed(document, 'uint8', leaves));
}
