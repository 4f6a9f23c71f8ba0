// Which bones a place on the skin or on cloth follows, and how much.
import { clamp, lerp, smooth, type Vec } from '../../kit/numbers';
import { BONES, type Joints } from '../../kit/skeleton';

/** Up to four bones by index; the weights add up to 1. */
export interface Pull {
  bones: number[];
  weights: number[];
}

/** Cloth below the hips follows each leg like a trouser, or hangs between both like a skirt. */
export type Hang = 'trousers' | 'skirt';

const INDEX = new Map<string, number>(BONES.map((name, i) => [name, i]));

type Shares = readonly (readonly [bone: string, share: number])[];

/** Answers for places in pattern metres; `chin` is the lowest one that moves with the head. */
export function boneWeights(joints: Joints, chin: Vec): (at: Vec, hang: Hang) => Pull {
  return ([x, y, z], hang) => {
    const [mine, other] = x >= 0 ? ['Left', 'Right'] : ['Right', 'Left'];
    const out = Math.abs(x);
    const arm = armShare(joints, out, y);
    const leg = legShare(joints, out, y, z);
    const collar = (1 - arm) * collarShare(out, y);
    const trunk = clamp(1 - arm - collar - leg);
    const near = nearness(out, y, hang);
    return strongest([
      ...alongArm(joints, out).map(([bone, share]) => [mine + bone, share * arm] as const),
      [`${mine}Shoulder`, collar],
      ...(hang === 'skirt' ? alongSkirt : alongLeg)(joints, y, z, out).flatMap(
        ([bone, share]) =>
          [
            [bone === 'Hips' ? bone : mine + bone, share * leg * near],
            [bone === 'Hips' ? bone : other + bone, share * leg * (1 - near)],
          ] as const,
      ),
      ...alongSpine(chin, y, z).map(([bone, share]) => [bone, share * trunk] as const),
    ]);
  };
}

/** The border leans: above the joint it lies further out than in the armpit. */
function armShare({ shoulder }: Joints, x: number, y: number) {
  if (y <= 1.15 || (y > 1.49 && x < 0.13)) return 0;
  const lean = (y - shoulder[1]) * (y < shoulder[1] ? 0.9 : 0.3) - Math.max(0, y - 1.47) * 3;
  const round = 0.03 * smooth(-0.01, 0.04, y - shoulder[1]);
  return smooth(-0.068 - round, 0.056 + round, x - shoulder[0] + lean);
}

/** The border falls towards the middle, through the groin. */
function legShare({ hip }: Joints, x: number, y: number, z: number) {
  if (y >= 1.05) return 0;
  return smooth(0.062, -0.062, y - hip[1] + 0.012 - (x - hip[0]) * 0.45 - z * 0.1);
}

const collarShare = (x: number, y: number) =>
  0.85 * smooth(0.03, 0.12, x) * smooth(1.29, 1.4, y) * smooth(1.53, 1.47, y);

/** How much a place below the hips belongs to the leg on its own side. */
function nearness(x: number, y: number, hang: Hang) {
  if (hang === 'skirt') return 0.5 + 0.5 * smooth(0, 0.11, x);
  return y > 0.78 ? 0.5 + 0.5 * smooth(0, 0.022, x) : 1;
}

function alongArm({ elbow, wrist }: Joints, x: number): Shares {
  const forearm = smooth(elbow[0] - 0.042, elbow[0] + 0.042, x);
  const hand = smooth(wrist[0] - 0.022, wrist[0] + 0.022, x);
  return [
    ['Arm', 1 - forearm],
    ['ForeArm', forearm * (1 - hand)],
    ['Hand', forearm * hand],
  ];
}

function alongLeg({ knee, ankle, toes }: Joints, y: number, z: number): Shares {
  const shin = smooth(knee[1] + 0.055, knee[1] - 0.055, y);
  const foot = shin * smooth(ankle[1] + 0.045, ankle[1] - 0.01, y - Math.max(0, z - 0.03) * 0.8);
  const toe = y < 0.12 ? smooth(toes[2] - 0.022, toes[2] + 0.022, z) : 0;
  return [
    ['UpLeg', 1 - shin],
    ['Leg', shin - foot],
    ['Foot', foot * (1 - toe)],
    ['ToeBase', foot * toe],
  ];
}

const LAYERS = 0.35;
/** Half the depth of a leg in trousers, at the hip and at the knee. */
const THIGH = [0.095, 0.085] as const;

/**
 * Skirts stand off the legs, so they would keep the shape of a hoop on a person who sits. Therefore their front
 * stays behind with the hips, and their back hurries ahead with the shins, by as much as brings both to lie on
 * the thigh when it is level and the shin upright.
 */
function alongSkirt({ hip, knee }: Joints, y: number, z: number, x: number): Shares {
  const length = hip[1] - knee[1];
  const below = Math.max(0, hip[1] - y);
  const off = z - hip[2];
  const flat = lerp(...THIGH, clamp(below / length));
  // Layers keep a part of their distance, so that none comes through another.
  const thigh = flat + LAYERS * Math.max(0, Math.abs(off) - flat);
  const low = smooth(knee[1] + 0.055, knee[1] - 0.055, y);
  const front = off > thigh ? (off - thigh) / (off + below) : 0;
  // Beside the legs nothing carries it, and it sinks.
  const side = Math.min(0.2, (0.9 * Math.max(0, x - hip[0] - flat)) / (below + 0.1));
  const held = (front + side) * (1 - low);
  const shin = off < -thigh ? (-off - thigh) / (Math.max(0, length - below) - off) : 0;
  const ahead = shin + low * (1 - shin) - shin * side;
  return [
    ['UpLeg', 1 - held - ahead],
    ['Leg', ahead],
    ['Hips', held],
  ];
}

/** How much the border between neck and head climbs towards the nape. */
const NAPE = 0.45;

function alongSpine([, chinY, chinZ]: Vec, y: number, z: number): Shares {
  const jaw = chinY + chinZ * NAPE;
  const borders = [
    smooth(0.985, 1.075, y),
    smooth(1.09, 1.19, y),
    smooth(1.2, 1.31, y),
    smooth(1.425, 1.485, y + z * 0.25),
    smooth(jaw - 0.045, jaw - 0.005, y + z * NAPE),
  ];
  let above = 1;
  const shares = ['Hips', 'Spine', 'Spine1', 'Spine2', 'Neck'].map((bone, i) => {
    const here = above * (1 - borders[i]);
    above *= borders[i];
    return [bone, here] as const;
  });
  return [...shares, ['Head', above]];
}

function strongest(shares: Shares): Pull {
  const sums = new Map<string, number>();
  for (const [bone, share] of shares) sums.set(bone, (sums.get(bone) ?? 0) + share);
  const four = [...sums]
    .filter(([, share]) => share > 0.001)
    .sort((a, b) => b[1] - a[1])
    .slice(0, 4);
  const total = four.reduce((sum, [, share]) => sum + share, 0);
  const bones = four.map(([bone]) => INDEX.get(bone) ?? 0);
  const weights = four.map(([, share]) => share / total);
  while (bones.length < 4) {
    bones.push(0);
    weights.push(0);
  }
  return { bones, weights };
}
