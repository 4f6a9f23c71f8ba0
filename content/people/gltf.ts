// Writes skinned figures as glTF 2.0: each in a scene of its own, standing in a T-pose.
import { Document, type Scene, type Node as SceneNode } from '@gltf-transform/core';
import { linear } from '../kit/colour';
import { accessor, io } from '../kit/gltf';
import type { Vec } from '../kit/numbers';
import { BONES, type BoneName, PARENT } from '../kit/skeleton';
import { type Colours, FIXED } from './sewing/paint';
import type { Skin } from './sewing/skins';

export interface Figure {
  name: string;
  /** In pattern metres; `scale` makes finished ones of them. The skins are finished. */
  bones: Record<BoneName, Vec>;
  scale: number;
  skins: readonly Skin[];
  colours: Colours;
}

const ROUGH = 0.85;

export function documentOf(figures: readonly Figure[]): Document {
  const document = new Document();
  document.createBuffer();
  for (const { name, bones, scale, skins, colours } of figures) {
    const mesh = document.createMesh(name);
    for (const skin of skins) {
      mesh.addPrimitive(primitive(document, skin).setMaterial(material(document, skin.material, colours)));
    }
    const scene = document.createScene(name);
    const skeleton = addSkeleton(document, scene, bones, scale);
    scene.addChild(document.createNode(name).setMesh(mesh).setSkin(skeleton));
  }
  return document;
}

/** One file with everything in it. */
export const asBinary = (document: Document): Promise<Uint8Array> => io.writeBinary(document);

function material(document: Document, name: string, colours: Colours) {
  const [red, green, blue] = name === FIXED ? [1, 1, 1] : linear(colours[name]);
  return (
    document
      .createMaterial(name)
      .setBaseColorFactor([red, green, blue, 1])
      .setRoughnessFactor(ROUGH)
      .setMetallicFactor(0)
      // The inside of sleeves and skirts is seen too.
      .setDoubleSided(true)
  );
}

function primitive(
  document: Document,
  { positions, normals, colours, marks, bones, weights, corners }: Skin,
) {
  const pull = packWeights(weights);
  const joints = Uint8Array.from(bones, (bone, i) => (pull[i] ? bone : 0));
  return document
    .createPrimitive()
    .setIndices(accessor(document, 'SCALAR', new Uint16Array(corners)))
    .setAttribute('POSITION', accessor(document, 'VEC3', new Float32Array(positions)))
    .setAttribute('NORMAL', accessor(document, 'VEC3', new Float32Array(normals)))
    .setAttribute('COLOR_0', accessor(document, 'VEC4', packColours(colours, marks)).setNormalized(true))
    .setAttribute('JOINTS_0', accessor(document, 'VEC4', joints))
    .setAttribute('WEIGHTS_0', accessor(document, 'VEC4', pull).setNormalized(true));
}

function addSkeleton(document: Document, scene: Scene, bones: Figure['bones'], scale: number) {
  const skeleton = document.createSkin();
  const nodes = new Map<string, SceneNode>();
  const toBone: number[] = [];
  for (const name of BONES) {
    const parent = PARENT[name];
    const at = bones[name].map((value) => value * scale);
    const from = parent ? bones[parent].map((value) => value * scale) : [0, 0, 0];
    const node = document
      .createNode(name)
      .setTranslation([at[0] - from[0], at[1] - from[1], at[2] - from[2]]);
    nodes.set(name, node);
    (nodes.get(parent ?? '') ?? scene).addChild(node);
    skeleton.addJoint(node);
    toBone.push(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -at[0], -at[1], -at[2], 1);
  }
  return skeleton.setInverseBindMatrices(accessor(document, 'MAT4', new Float32Array(toBone)));
}

/** 16 bits, for dark cloth has few steps in 8. Marks are too faint to be seen through. */
function packColours(colours: readonly number[], marks: readonly number[]): Uint16Array {
  const packed = new Uint16Array((colours.length / 3) * 4).fill(65535);
  colours.forEach((value, i) => {
    packed[Math.floor(i / 3) * 4 + (i % 3)] = Math.round(Math.min(1, Math.max(0, value)) * 65535);
  });
  marks.forEach((mark, i) => {
    packed[i * 4 + 3] -= mark;
  });
  return packed;
}

/** Rounded weights still add up to 1: the first one, which is the largest, takes the difference. */
function packWeights(weights: readonly number[]): Uint8Array {
  const packed = Uint8Array.from(weights, (weight) => Math.round(weight * 255));
  for (let i = 0; i < packed.length; i += 4) {
    packed[i] += 255 - (packed[i] + packed[i + 1] + packed[i + 2] + packed[i + 3]);
  }
  return packed;
}
