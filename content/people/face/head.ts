// A head as blended volumes, in metres for a head 0.23 m high.
// The origin lies between the eyes, y is up and z ahead. Only the left half (x >= 0) is asked for.
import { bump, clamp, type Vec } from '../../kit/numbers';
import { loft } from '../shape/curve';
import { ball, common, ellipsoid, type Field, tube, union } from '../shape/field';
import type { Face } from './face';

export interface Head {
  skin: Field;
  /** Without ears. */
  bare: Field;
  /** The smooth form under hair and hats. */
  skull: Field;
  eye: Eye;
  mouth: Mouth;
  chin: number;
}

export interface Eye {
  centre: Vec;
  radius: number;
  /** From the corner at the nose to the outer one. */
  corners: [number, number];
  /** Height of the upper and the lower lid's rim. */
  upper: (x: number) => number;
  lower: (x: number) => number;
}

export interface Mouth {
  y: number;
  width: number;
  /** Height of the line between the lips. */
  line: (x: number) => number;
  /** Distance to the outline of the lips, negative within. */
  lips: (x: number, y: number) => number;
}

export function head(face: Face): Head {
  const chin = -0.112 - face.chin * 0.006;
  const eye = eyeOf(face);
  const mouth = mouthOf(face, chin);
  const skull = skullOf(face, chin);
  const features = featuresOf(face, chin, eye, mouth);
  const ear = earOf(face);
  const bare: Field = (x, y, z) => {
    const distance = skull(x, y, z);
    return distance > 0.06 ? distance - 0.03 : features(distance, x, y, z);
  };
  const skin: Field = (x, y, z) => {
    const distance = bare(x, y, z);
    return distance > 0.03 ? distance - 0.012 : union(distance, ear(x, y, z), 0.006);
  };
  return { skin, bare, skull, eye, mouth, chin };
}

const DEEP = 0.012;

function skullOf({ jaw, cheeks, cheekbones, chin: strong }: Face, chin: number): Field {
  const cranium = ellipsoid([0, 0.0315, -0.014], [0.0745, 0.0815, 0.0935]);
  const forehead = ellipsoid([0, 0.026, 0.03], [0.0665, 0.06, 0.0555]);
  // Height, half width, and how far ahead the face lies.
  const rows = [
    [chin - 0.004, 0.022 + strong * 0.004, 0.07],
    [chin + 0.006, 0.031 + strong * 0.005, 0.0775],
    [-0.092, 0.0435 + jaw * 0.008 + cheeks * 0.005, 0.0775],
    [-0.075, 0.0535 + jaw * 0.009 + cheeks * 0.008, 0.0785],
    [-0.055, 0.0605 + jaw * 0.007 + cheeks * 0.009, 0.079],
    [-0.03, 0.0655 + cheekbones * 0.004 + cheeks * 0.004, 0.0785],
    [-0.008, 0.067 + cheekbones * 0.004, 0.077],
    [0.018, 0.067, 0.08],
    [0.04, 0.066, 0.0785],
    [0.065, 0.056, 0.066],
    [0.09, 0.035, 0.04],
  ];
  const mask = loft(
    'y',
    rows.map(([y, width, ahead]) => [y, 0, DEEP, width, ahead - DEEP, 0.04]),
    true,
  );
  // The jaw line runs from the chin up to the corner under the ear.
  const rise = -0.07 - (chin - 0.003);
  const back = -0.07;
  const length = Math.hypot(rise, back);
  const underJaw = (y: number, z: number) => ((y - chin + 0.003) * back - (z - 0.066) * rise) / length;
  return (x, y, z) => {
    const lower = common(mask(x, y, z), underJaw(y, z), 0.024);
    return union(union(cranium(x, y, z), forehead(x, y, z), 0.03), lower, 0.016);
  };
}

/** Brow, cheeks, nose and mouth, added to the skull's distance one after the other. */
function featuresOf(face: Face, chin: number, eye: Eye, mouth: Mouth) {
  const cheekbone = ellipsoid(
    [0.042 + face.cheekbones * 0.002, -0.0235, 0.048],
    [0.0205, 0.0165, 0.0215],
    [0, 20, -18],
  );
  const cheek = ellipsoid([0.036, -0.048, 0.05], [0.021, 0.022, 0.021]);
  const muzzle = ellipsoid([0, mouth.y + 0.002, 0.056], [0.033, 0.024, 0.0285]);
  const tip = ellipsoid(
    [0, chin + 0.0155, 0.066 + face.chinTip * 0.009],
    [0.0155 + face.chin * 0.003, 0.0135, 0.0125 + face.chin * 0.001],
  );
  const brow = tube(
    [
      [0.006, 0.0165, 0.08, 0.0065],
      [0.02, 0.019, 0.08, 0.0075],
      [0.0365, 0.02, 0.071, 0.0075],
      [0.05, 0.012, 0.054, 0.007],
    ],
    0.01,
  );
  const socket = ellipsoid([eye.centre[0] + 0.001, -0.0005, 0.088], [0.0215, 0.0135, 0.0165], [0, 14, 0]);
  const lids = ball(eye.centre, eye.radius + 0.0016);
  const { bridge, wings } = noseOf(face);
  const lips = lipsOf(face, mouth);
  return (skull: number, x: number, y: number, z: number) => {
    let distance = union(skull, cheekbone(x, y, z), 0.03);
    distance = union(distance, cheek(x, y, z) + (0.6 - face.cheeks * 0.5) * 0.008, 0.025);
    distance = union(distance, muzzle(x, y, z), 0.022);
    distance = union(distance, tip(x, y, z), 0.014);
    distance = union(distance, brow(x, y, z) + (0.5 - face.brow * 0.5) * 0.0045, 0.016);
    distance = common(distance, -socket(x, y, z), 0.014);
    distance = union(distance, lids(x, y, z), 0.0045);
    distance = union(distance, bridge(x, y, z), 0.012);
    distance = union(distance, wings(x, y, z), 0.0075);
    return union(distance, lips(x, y, z), 0.005);
  };
}

function noseOf({ noseLength, noseWidth, nose }: Face) {
  const y = -0.0385 - noseLength * 0.005;
  const z = 0.102 + nose * 0.006;
  const ridge = tube(
    [
      [0, 0.0095, 0.079, 0.0062],
      [0, -0.01, 0.086 + nose * 0.002, 0.0062 + noseWidth * 0.0006],
      [0, y + 0.004, z - 0.0055, 0.008 + noseWidth * 0.001],
    ],
    0.006,
  );
  const root = tube([
    [0, 0.004, 0.072, 0.0085],
    [0, y + 0.0045, z - 0.024, 0.0115 + noseWidth * 0.001],
  ]);
  const tip = ellipsoid(
    [0, y + 0.0006, z - 0.0045],
    [0.0092 + noseWidth * 0.002, 0.0078 + noseWidth * 0.0006, 0.0085],
  );
  const wings = ellipsoid(
    [0.0098 + noseWidth * 0.0028, y - 0.0012, z - 0.015],
    [0.0062 + noseWidth * 0.0006, 0.0062, 0.0095],
    [0, 16, 0],
  );
  const bridge: Field = (x, y, z) => union(union(ridge(x, y, z), root(x, y, z), 0.008), tip(x, y, z), 0.008);
  return { bridge, wings };
}

function mouthOf({ noseLength, lips, mouth, smile }: Face, chin: number): Mouth {
  const y = -0.069 - noseLength * 0.003 + (chin + 0.112) * 0.3;
  const width = 0.0255 + mouth * 0.003;
  const full = 1 + lips * 0.35;
  const share = (x: number) => Math.abs(x) / width;
  const line = (x: number) => {
    const t = Math.min(1.2, share(x));
    return y + (smile * t * t - 0.25) * 0.0065;
  };
  const upper = (t: number) => (0.0066 * full * (1 - t * t * 0.9) - 0.0018 * bump(0, 0.16, t)) * (1 - t ** 6);
  const lower = (t: number) => 0.0084 * full * Math.sqrt(1 - t * t) * (1 - 0.2 * t);
  const outline = (x: number, at: number) => {
    const t = share(x);
    const above = at - line(x);
    if (t >= 1) return (t - 1) * width + Math.abs(above) * 0.3 + 1e-5;
    return above > 0 ? above - upper(t) : -above - lower(t);
  };
  return { y, width, line, lips: outline };
}

function lipsOf({ lips }: Face, { y, width, line }: Mouth): Field {
  const full = 1 + lips * 0.35;
  const ahead = (x: number) => 0.085 - 9.5 * x * x;
  const upper = tube(
    [
      [0, y + 0.0024, ahead(0) - 0.0012, 0.005 * full],
      [0.01, y + 0.0026, ahead(0.01) - 0.0012, 0.0046 * full],
      [width * 0.97, line(width) + 0.0006, ahead(width) - 0.0005, 0.0022],
    ],
    0.003,
  );
  const lower = tube(
    [
      [0, y - 0.0052 * full, ahead(0) - 0.0022, 0.0054 * full],
      [0.0095, y - 0.0046 * full, ahead(0.0095) - 0.0022, 0.005 * full],
      [width * 0.93, line(width) - 0.0014, ahead(width) - 0.0015, 0.0022],
    ],
    0.003,
  );
  return (x, y, z) => union(upper(x, y, z), lower(x, y, z), 0.0008);
}

function eyeOf({ eyes, slant }: Face): Eye {
  const middle = 0.0325;
  const radius = 0.0205;
  const inner = middle - 0.0145 - eyes * 0.0008;
  const outer = middle + 0.0155 + eyes * 0.0012;
  const open = 1 + eyes * 0.14;
  const axis = (x: number) => (x - middle) * (0.06 + slant * 0.08) - 0.0006;
  /** An almond: rises from both corners to a peak somewhere between. */
  const arch = (x: number, peak: number) => {
    const t = clamp((x - inner) / (outer - inner));
    const rise = t < peak ? t / peak : (1 - t) / (1 - peak);
    return Math.sqrt(Math.max(0, 1 - (1 - rise) ** 2));
  };
  return {
    centre: [middle, 0, 0.0795 - radius],
    radius,
    corners: [inner, outer],
    upper: (x) => axis(x) + 0.0078 * open * arch(x, 0.44),
    lower: (x) => axis(x) - 0.0064 * open * arch(x, 0.56),
  };
}

/** Distance to the opening between the lids, negative within. */
export function eyeOpening({ corners: [inner, outer], upper, lower }: Eye, x: number, y: number) {
  if (x <= inner) return inner - x + 1e-5;
  if (x >= outer) return x - outer + 1e-5;
  return Math.max(y - upper(x), lower(x) - y);
}

function earOf({ ears }: Face): Field {
  const turn: Vec = [-12, 22, -4];
  const size = 1 + ears * 0.1;
  const shell = ellipsoid([0.0725, -0.009, -0.012], [0.0072 * size, 0.0275 * size, 0.0165 * size], turn);
  const hollow = ellipsoid([0.0805, -0.005, -0.009], [0.005, 0.017, 0.0095], turn);
  return (x, y, z) => common(shell(x, y, z), -hollow(x, y, z), 0.004);
}
