// Collects triangles by material, with bone weights, in finished metres.
import type { Vec } from '../../kit/numbers';
import { BONES, type BoneName } from '../../kit/skeleton';
import type { Body } from '../body/body';
import { boneWeights, type Hang, type Pull } from '../body/weights';
import type { Paint } from './paint';
import type { Colour } from './sheet';

export interface Skin {
  material: string;
  positions: number[];
  normals: number[];
  colours: number[];
  marks: number[];
  bones: number[];
  weights: number[];
  corners: number[];
}

interface Vertex {
  /** In pattern metres. */
  at: Vec;
  normal: Vec;
  /** Multiplied with the colour. */
  tint: Vec;
  mark?: number;
}
/** What a vertex moves with: one bone, or the body beneath it. */
export interface Moves {
  bone?: BoneName;
  hang?: Hang;
}

export class Skins {
  readonly all = new Map<string, Skin>();
  private readonly weightsAt: (at: Vec, hang: Hang) => Pull;

  constructor(
    private readonly body: Body,
    private readonly paint: (colour: Colour) => Paint,
  ) {
    const { joints, head, headAt, headScale } = body;
    this.weightsAt = boneWeights(joints, [
      0,
      headAt[1] + head.chin * headScale,
      headAt[2] + 0.07 * headScale,
    ]);
  }

  /** Returns the vertex's number within its material. */
  vertex(colour: Colour, { at, normal, tint, mark = 0 }: Vertex, { bone, hang = 'trousers' }: Moves): number {
    const { material, tint: own } = this.paint(colour);
    const skin = this.of(material);
    const pull = bone ? alone(bone) : this.weightsAt(at, hang);
    skin.positions.push(...at.map((value) => value * this.body.scale));
    skin.normals.push(...normal);
    skin.colours.push(...tint.map((value, i) => value * own[i]));
    skin.marks.push(mark);
    skin.bones.push(...pull.bones);
    skin.weights.push(...pull.weights);
    return skin.positions.length / 3 - 1;
  }

  /** Vertices seen from outside against the clock; mirrored ones (side -1) are turned round. */
  face(colour: Colour, vertices: readonly number[], side: number) {
    const { corners } = this.of(this.paint(colour).material);
    const [first, ...others] = vertices;
    if (side < 0) others.reverse();
    for (let i = 1; i < others.length; i++) corners.push(first, others[i - 1], others[i]);
  }

  private of(material: string): Skin {
    let skin = this.all.get(material);
    if (!skin) {
      skin = {
        material,
        positions: [],
        normals: [],
        colours: [],
        marks: [],
        bones: [],
        weights: [],
        corners: [],
      };
      this.all.set(material, skin);
    }
    return skin;
  }
}

const alone = (bone: BoneName): Pull => ({
  bones: [BONES.indexOf(bone), 0, 0, 0],
  weights: [1, 0, 0, 0],
});
