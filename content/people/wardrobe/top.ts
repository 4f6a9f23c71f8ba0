// What shirts, jackets, skirts, dresses and coats have in common: cloth around trunk and arms.
// Heights on the body: neck 1.47, armpit 1.33, waist 1.06, hips 0.92, crotch 0.82, knee 0.49 m.
import { bump, lerp, smooth } from '../../kit/numbers';
import type { Section } from '../body/limbs';
import type { Fitting } from '../sewing/garment';
import type { Colour, End, Patch, Sheet } from '../sewing/sheet';
import { common, type Field, remembered, union } from '../shape/field';

export interface TopCut {
  colour: Colour;
  /** Metres between the cloth and what is worn beneath. */
  ease?: number;
  /** 0 follows the body, 1 falls straight from the chest. */
  drape?: number;
  /** Height of the lower edge. */
  hem?: number;
  /** Metres by which each side stands out further with every metre below the waist. */
  flare?: number;
  /** Share of the arm that is covered; 0 leaves the shoulder free. */
  sleeves?: number;
  sleeveEase?: number;
  /** Width of a web of cloth between sleeves and trunk. */
  wings?: number;
  neck?: Neckline | Field;
  /** Height of the upper edge of skirts, which have neither sleeves nor neck. */
  waist?: number;
  /** Half the width of the open front at a height; negative where it is closed. */
  open?: (y: number) => number;
  /** Depth of the folds at elbows and waist. */
  folds?: number;
  patches?: readonly Patch[];
}

interface Neckline {
  /** Metres of skin to be seen around the neck. */
  free: number;
  /** How much further it goes down in front. */
  drop?: number;
  pointed?: boolean;
}

/** Cloth that ends above this height is worn like a shirt, else like a skirt. */
const LONG = 0.78;
/** Height at which neck and shoulders meet at the back. */
const NAPE = 1.488;

export function top(fitting: Fitting, cut: TopCut): Sheet {
  const { joints, neck } = fitting.body;
  const { colour, hem = 0.95, sleeves = 1, waist, open, flare = 0, patches } = cut;
  const long = hem < LONG;
  const sleeve = sleeves ? lerp(joints.shoulder[0], joints.wrist[0], sleeves) : joints.shoulder[0] - 0.028;
  const ends: End[] = [{ at: (_, y) => hem - y, hem: long ? 0.01 : 'toSkin' }];
  if (waist) ends.push({ at: (_, y) => y - waist, hem: 0.008 });
  else {
    // Below the armpits it may be as wide as it likes.
    const free = (y: number) => (1.4 - y) * 0.12 + Math.max(0, 1.3 - y) * 0.8;
    ends.push({ at: (x, y) => Math.abs(x) - sleeve - free(y), hem: 'toSkin' });
    ends.push({ at: neckline(neck, cut.neck), hem: 'toSkin' });
  }
  if (open) ends.push({ at: (x, y, z) => (z > 0 ? open(y) - Math.abs(x) : -1), hem: 'toSkin' });
  const wide = Math.max(0.4, Math.min(sleeve, joints.wrist[0]) + 0.03);
  const bends = (x: number, y: number) =>
    Math.abs(x - joints.elbow[0]) < 0.07 || (Math.abs(x - joints.shoulder[0]) < 0.06 && y > 1.3);
  return {
    colour,
    volume: around(fitting, cut, long),
    box: [0, wide, hem - 0.02, (waist ?? 1.53) + 0.03, -0.3 - flare * 0.2, 0.32 + flare * 0.2],
    cell: 0.009,
    ends,
    patches,
    worth: 1.2,
    longestEdge: (x, y) => (bends(x, y) ? 0.058 : 0.1),
    hang: long ? 'skirt' : 'trousers',
    airy: long ? 0.1 : undefined,
  };
}

function around({ body, worn }: Fitting, cut: TopCut, long: boolean): Field {
  const { ease = 0.007, drape = 0, hem = 0.95, flare = 0, sleeveEase = 0, wings = 0, folds = 0 } = cut;
  const { measures, joints } = body;
  const { sex, shoulders, chest, hips, belly } = measures;
  const fall = (sex === 'man' ? 0.16 : 0.132) + shoulders * 0.007 + chest * 0.014;
  // Below the seat, where legs begin, the trunk goes on as it is there.
  const [width, front, back] = sex === 'man' ? [0.152, 0.085, 0.108] : [0.163, 0.083, 0.113];
  const seat = [width + hips * 0.014, front + hips * 0.014 + Math.max(0, belly) * 0.02, back + hips * 0.014];
  const below = long ? [hem - 0.05, (hem + LONG) / 2, LONG - 0.04].map((y) => [y, ...seat]) : [];
  const loose = ([y, middle, deep, ...own]: Section): Section => {
    const [side, ahead, behind] = own.map((size, i) => (long && y < 0.9 ? Math.max(size, seat[i]) : size));
    const straight = drape * smooth(1.3, 1.17, y);
    const swing = flare * Math.max(0, 1.05 - y);
    return [
      y,
      middle,
      deep,
      Math.max(side, lerp(side, fall, straight)) + ease + swing,
      ahead + ease + straight * 0.013 + swing * 0.8,
      behind + ease + straight * 0.014 + swing * 0.8,
    ];
  };
  const trunk = body.torso(loose, below);
  const sleeve = body.arm(([x, up, forward, ...own]): Section => {
    const more = ease + sleeveEase * smooth(joints.shoulder[0] - 0.02, joints.shoulder[0] + 0.08, x);
    return [x, up, forward, own[0] + more, own[1] + more, own[2] + more];
  });
  return remembered((X, y, z) => {
    const x = Math.abs(X);
    let distance = union(trunk(x, y, z), worn(x, y, z) - ease, 0.008);
    if (sleeveEase) {
      const web = wings * smooth(joints.shoulder[1] + 0.03, joints.shoulder[1] - 0.06, y);
      distance = union(distance, sleeve(x, y, z), 0.012 + web);
    }
    return folds ? distance - folds * creases(x - joints.elbow[0], x, y, z) : distance;
  });
}

function creases(fromElbow: number, x: number, y: number, z: number) {
  const elbow = Math.sin(fromElbow * 120 + z * 30) * bump(0, 0.06, fromElbow);
  const waist = x < 0.2 ? 0.9 * Math.sin(y * 90 + x * 34) * bump(1.06, 0.07, y) : 0;
  return elbow + waist;
}

/** Positive where neck and chest are free. */
function neckline(neck: Field, line: Neckline | Field = { free: 0.01 }): Field {
  if (typeof line === 'function') return line;
  const { free, drop = 0, pointed = false } = line;
  return (x, y, z) => {
    const across = Math.min(1, Math.abs(x) / 0.085);
    const dip = pointed ? 1 - across : Math.sqrt(1 - across * across);
    const round = free + drop * dip * smooth(-0.01, 0.06, z) - neck(x, y, z);
    return common(round, y - NAPE + free - Math.max(0, Math.abs(x) - 0.05) * 0.4, 0.02);
  };
}
