// The body of a Lophophora: a ribbed dome with wool on its areoles. Metres; it stands on the origin.
import { type BufferGeometry, Color, Matrix4, Quaternion, Vector3 } from 'three';
import { clamp, lerp, mulberry, sstep, TAU } from '../../core/rng';
import { Sculpt, STAMP } from './sculpt';
import type { CactusSpecies } from './species';

export interface BodyState {
  /** Each 0 to 1. */
  rot?: number;
  mealybugs?: number;
  etiol?: number;
  /** Tufts on the ribs; the crown always has some. */
  areoles?: boolean;
}

export interface CactusBody {
  geo: BufferGeometry;
  /** Height and radius. */
  H: number;
  R: number;
}

const RINGS = 12;
const SEGMENTS = 56;
/** Of plants up to 2 cm wide. */
const FEW_SEGMENTS = 32;
/** From the crown, 0, to the foot, 1. */
const AREOLE_ROWS = [0.3, 0.5, 0.69, 0.86];
const MEALYBUGS = 14;
/** Ridges across a crest. */
const FOLDS = 38;

const PALE_RIDGE = new Color('#a9b9a6');
const YELLOW = new Color('#d9c45a');
const PINK = new Color('#d98aa0');
const ETIOLATED = new Color('#a7b58a');
const ROTTEN = new Color('#3b2a1a');
const WOOL = new Color('#efece4');
/** On the ribs the skin shows through. */
const THIN_WOOL = 0.72;
const MEALY = new Color('#ffffff');
const UP = new Vector3(0, 1, 0);

/** A point of the skin: `t` goes from the crown, 0, to the foot, 1; `theta` around. */
type Skin = (t: number, theta: number, out: Vector3) => Vector3;

/** `d` in cm. */
export function loBody({ look }: CactusSpecies, d: number, seed: number, state: BodyState = {}): CactusBody {
  const { rot = 0, mealybugs = 0, etiol = 0, areoles = true } = state;
  const random = mulberry(seed);
  const R = Math.max(d, 0.25) / 200;
  const H = R * (0.55 + 0.35 * etiol) * (look.flat ?? 1);
  const crest = look.shape === 'crest';
  const kikko = look.shape === 'kikko';
  const grown = look.ribs + (random() < 0.5 ? 0 : 1);
  const ribs = crest ? 0 : Math.round(lerp(5, grown, clamp((d - 0.3) / 4, 0, 1)));
  const phase = TAU * random();
  const wander = (theta: number) => Math.sin(3 * theta) * (look.irr ?? 0);
  /** 1 on a ridge, −1 in a furrow: ridges are broad and furrows narrow. */
  const ribAt = (theta: number) => 1 - 2 * (0.5 - 0.5 * Math.cos(ribs * theta + wander(theta))) ** 2;

  /** Tubercles in place of ribs; those of neighbouring rows are staggered. */
  const bumpAt = (t: number, theta: number) => Math.cos(14 * t + 1.6 * (0.5 - 0.5 * ribAt(theta)));

  const dome: Skin = (t, theta, out) => {
    const a = (t * Math.PI) / 2;
    const s = Math.sin(a);
    const rib = ribAt(theta);
    let r = s * (1 + 0.09 * rib * s);
    // Furrows run up to the crown.
    let y = Math.cos(a) * (1 - 0.07 * (1 - rib) * s);
    if (kikko) {
      r *= 1 + 0.1 * bumpAt(t, theta) * s;
      y += 0.09 * bumpAt(t, theta) * s;
    } else r *= 1 + 0.025 * Math.cos(16 * t) * s;
    return out.set(Math.cos(theta) * r * R, y * H, Math.sin(theta) * r * R);
  };
  const ribbon: Skin = (t, theta, out) => {
    const a = (t * Math.PI) / 2;
    const s = Math.sin(a);
    const along = Math.cos(theta) * s;
    const bend = 0.42 * Math.sin(5.6 * along + phase) * (1 - 0.3 * along * along);
    const fold = 1 + 0.05 * Math.cos(FOLDS * along);
    const z = 0.45 * Math.sin(theta) * s * fold + bend;
    return out.set(1.9 * R * along, 1.4 * H * Math.cos(a) * fold, R * z);
  };
  const skin = crest ? ribbon : dome;

  // Every ridge and every furrow has corners of its own.
  const around = d > 2 ? SEGMENTS : FEW_SEGMENTS;
  const segments = ribs ? 2 * ribs * Math.ceil(around / 2 / ribs) : 2 * around;
  const color = new Color(look.body);
  const furrow = color.clone().multiplyScalar(0.78);
  const ridge = color.clone().lerp(PALE_RIDGE, 0.18);
  const body = new Sculpt();
  body.skin(
    RINGS + 1,
    segments,
    (row, k, out) => skin(row / RINGS, (TAU * k) / segments, out),
    (row, k, at, out) => {
      const theta = (TAU * k) / segments;
      const t = row / RINGS;
      const rib = crest ? Math.cos((FOLDS * at.x) / (1.9 * R)) : ribAt(theta);
      if (kikko) out.copy(bumpAt(t, theta) < -0.2 ? furrow : ridge).lerp(color, 0.2);
      else out.copy(rib > 0.4 ? ridge : rib < -0.4 ? furrow : color).lerp(color, 0.4);
      // It stands in its own shade.
      out.multiplyScalar(1 - 0.3 * sstep(0.75, 1, t));
      if (look.shape === 'varieg') marble(at.x / R, at.y / R, at.z / R, phase, out);
      if (etiol > 0) out.lerp(ETIOLATED, 0.5 * etiol * (1 - 0.6 * t));
      if (rot > 0.2) out.lerp(ROTTEN, 0.9 * clamp(rot * 1.6 - (1 - t), 0, 1));
    },
  );

  const wool = (t: number, theta: number, width: number, height: number, tint = WOOL) => {
    const shape = width > 0.09 ? STAMP.ball : STAMP.crumb;
    body.stamp(shape, onSkin(skin, t, theta, width * R, height * R), tint, color);
  };
  const thin = color.clone().lerp(WOOL, THIN_WOOL);
  if (crest)
    for (let k = -12; k <= 12; k++) wool(Math.abs(k) / 14, k < 0 ? Math.PI : 0, 0.06 + 0.03 * random(), 0.06);
  else {
    wool(0, 0, 0.1, 0.08);
    for (let k = 0; k < 7; k++) wool(0.06 + 0.03 * random(), (TAU * k) / 7, 0.05 + 0.03 * random(), 0.07);
    for (let k = 0; areoles && k < ribs; k++) {
      let theta = (TAU * k) / ribs;
      // A wandering rib has its ridge elsewhere.
      for (let n = 0; n < 4; n++) theta = (TAU * k - wander(theta)) / ribs;
      for (const t of AREOLE_ROWS) wool(t, theta, 0.062 - 0.03 * t + 0.015 * random(), 0.04, thin);
    }
  }
  if (mealybugs > 0.25) {
    const spots = mulberry(77);
    for (let n = Math.round(MEALYBUGS * mealybugs); n > 0; n--)
      wool(0.45 + 0.45 * spots(), TAU * spots(), 0.1 + 0.05 * spots(), 0.08, MEALY);
  }
  return { geo: body.geometry(), H, R };
}

/** Patches without green, at fixed places of the body. */
function marble(x: number, y: number, z: number, phase: number, out: Color) {
  const n = Math.sin(3.1 * x + phase) * Math.cos(2.7 * z - phase) + 0.5 * Math.sin(7.3 * x + 5.1 * z + 3 * y);
  out.lerp(YELLOW, 0.85 * sstep(0.15, 0.45, n));
  out.lerp(PINK, 0.6 * sstep(0.75, 1.05, n));
}

const at = new Vector3();
const near = new Vector3();
const side = new Vector3();
const away = new Vector3();
const turn = new Quaternion();
const size = new Vector3();
const matrix = new Matrix4();

/** Places a tuft flat on the skin. */
function onSkin(skin: Skin, t: number, theta: number, width: number, height: number) {
  skin(t, theta, at);
  if (t < 0.02) away.copy(UP);
  else {
    skin(t + 0.02, theta, near).sub(at);
    skin(t, theta + 0.05, side).sub(at);
    away.crossVectors(side, near).normalize();
    if (away.y < 0) away.negate();
  }
  return matrix.compose(at, turn.setFromUnitVectors(UP, away), size.set(width, height, width));
}
