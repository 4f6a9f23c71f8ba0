// The body of a Lophophora: a ribbed dome with wool on its areoles. Metres; it stands on the origin.
import { BufferGeometry, Color, Float32BufferAttribute, Matrix4, Quaternion, Vector3 } from 'three';
import { clamp, lerp, mulberry, sstep, TAU } from '../core/rng';
import { ball, join, paint, plain, smooth } from './cactus-paint';
import type { CactusSpecies } from './cactus-species';

export interface BodyState {
  /** Each 0 to 1. */
  rot?: number;
  /**
   * Shows as white tufts only above 0.25.
   */
  mealybugs?: number;
  /**
   * Makes the dome taller and paler, most of all at the crown.
   */
  etiol?: number;
  /** Tufts on the ribs; the crown always has one. */
  areoles?: boolean;
}

export interface CactusBody {
  geo: BufferGeometry;
  /** Height and radius. */
  H: number;
  /**
   * Nominal, without the relief of the skin. A crest is larger: its ribbon reaches 1.9 R to each
   * side.
   */
  R: number;
}

const RINGS = 12;
const SEGMENTS = 56;
/**
 * Places of the tufts on a rib, as `t` of the skin.
 */
const AREOLE_ROWS = [0.32, 0.52, 0.71, 0.88];
const MEALYBUGS = 14;

const PALE_RIDGE = new Color('#a9b9a6');
const YELLOW = new Color('#d9c45a');
const PINK = new Color('#d98aa0');
const ETIOLATED = new Color('#a7b58a');
const ROTTEN = new Color('#3b2a1a');
const WOOL = '#efece4';
const MEALY = '#ffffff';
const UP = new Vector3(0, 1, 0);

/** A point of the skin: `t` goes from the crown, 0, to the foot, 1; `theta` around. */
type Skin = (t: number, theta: number, out: Vector3) => Vector3;

/** `d` in cm. */
export function loBody(S: CactusSpecies, d: number, seed: number, state: BodyState = {}): CactusBody {
  const { look } = S;
  const { rot = 0, mealybugs = 0, etiol = 0, areoles = true } = state;
  const random = mulberry(seed);
  // From a diameter in cm to a radius in metres: 5 gives 0.025. Anything under 0.25 cm is drawn as
  // 0.25.
  const R = Math.max(d, 0.25) / 200;
  const H = R * (0.55 + 0.35 * etiol) * (look.flat ?? 1);
  const crest = look.shape === 'crest';
  const grown = look.ribs + (random() < 0.5 ? 0 : 1);
  // Young bodies have 5 ribs and reach their full number at 4.3 cm. With 13 grown ribs, 2.3 cm is
  // halfway and gives 9. The number must be whole, or the skin would not close after a full turn.
  const ribs = crest ? 0 : Math.round(lerp(5, grown, clamp((d - 0.3) / 4, 0, 1)));
  const phase = TAU * random();
  const wander = (theta: number) => Math.sin(3 * theta) * (look.irr ?? 0);
  const ribAt = (theta: number) => Math.cos(ribs * theta + wander(theta));
  const kikko = look.shape === 'kikko';

  // A quarter circle swept around. Relief is multiplied by `s`, which is 0 at the crown, so all
  // points of the first ring meet there.
  const dome: Skin = (t, theta, out) => {
    const a = (t * Math.PI) / 2;
    const s = Math.sin(a);
    const rib = ribAt(theta);
    let r = s * (1 + 0.09 * rib * s);
    let y = Math.cos(a);
    if (kikko) {
      // Furrows take the wave about a quarter of its length off, which breaks the rings into
      // separate bumps.
      const bump = Math.cos(14 * t + (rib < 0 ? 1.6 : 0));
      r *= 1 + 0.07 * bump * s;
      y += 0.05 * bump * s;
    } else r *= 1 + 0.025 * Math.cos(16 * t) * s;
    return out.set(Math.cos(theta) * r * R, y * H, Math.sin(theta) * r * R);
  };
  // A dome drawn out along x; `bend` moves it sideways in a snake line and `fold` pleats it.
  const ribbon: Skin = (t, theta, out) => {
    const a = (t * Math.PI) / 2;
    const s = Math.sin(a);
    const along = Math.cos(theta) * s;
    const bend = 0.34 * Math.sin(5.2 * along + phase) * (1 - 0.3 * along * along);
    const fold = 1 + 0.05 * Math.cos(38 * along);
    return out.set(
      1.9 * R * along,
      1.4 * H * Math.cos(a) * fold,
      R * (0.45 * Math.sin(theta) * s * fold + bend),
    );
  };
  const skin = crest ? ribbon : dome;

  const body = grid(skin);
  const color = new Color(look.body);
  const furrow = color.clone().multiplyScalar(0.78);
  const ridge = color.clone().lerp(PALE_RIDGE, 0.18);
  const point = new Vector3();
  paint(body, (i, out) => {
    // Undoes the numbering of `grid`: a ring has SEGMENTS + 1 corners, the last on top of the
    // first.
    const theta = TAU * ((i % (SEGMENTS + 1)) / SEGMENTS);
    const t = Math.floor(i / (SEGMENTS + 1)) / RINGS;
    // The same wave as `fold` in the ribbon, so the colours follow its pleats.
    const rib = crest ? Math.cos(38 * Math.cos(theta) * Math.sin((t * Math.PI) / 2)) : ribAt(theta);
    out.copy(rib > 0.4 ? ridge : rib < -0.4 ? furrow : color).lerp(color, 0.4);
    // In units of the radius, so the patches grow with the body instead of sliding over it.
    point.fromBufferAttribute(body.attributes.position, i).divideScalar(R);
    if (look.shape === 'varieg') marble(point, phase, out);
    if (etiol > 0) out.lerp(ETIOLATED, 0.5 * etiol * (1 - 0.6 * t));
    // Rot climbs from the foot. At 0.5 the foot is 0.72 of the way to the rotten colour, and the
    // tint ends at t = 0.2.
    if (rot > 0.2) out.lerp(ROTTEN, 0.9 * clamp(rot * 1.6 - (1 - t), 0, 1));
  });

  // Only after painting, for `smooth` disposes of the geometry that it gets.
  const parts = [smooth(body)];
  const wool = (t: number, theta: number, size: number, height: number, color = WOOL) =>
    parts.push(tuft(skin, t, theta, size * R, height * R, color));
  if (crest) {
    for (let k = -9; k <= 9; k++) {
      const t = Math.abs(k) / 10.5;
      wool(t, k < 0 ? Math.PI : 0, 0.11, 0.06);
    }
  } else {
    wool(0, 0, 0.2, 0.1);
    if (areoles)
      for (let k = 0; k < ribs; k++) {
        // Starts at the ridge of an even rib; each pass then puts the last guess into ribs * theta
        // + wander(theta) = TAU * k.
        let theta = (TAU * k) / ribs;
        // Where the wandering rib has its ridge.
        for (let n = 0; n < 4; n++) theta = (TAU * k - wander(theta)) / ribs;
        for (const t of AREOLE_ROWS) wool(t, theta, 0.075 - 0.02 * t, 0.04);
      }
  }
  if (mealybugs > 0.25) {
    // A fixed seed: as the pest grows, the earlier tufts keep their places and new ones join them.
    // At 0.5 there are 7.
    const spots = mulberry(77);
    for (let n = Math.round(MEALYBUGS * mealybugs); n > 0; n--)
      wool(0.45 + 0.45 * spots(), TAU * spots(), 0.08 + 0.05 * spots(), 0.07, MEALY);
  }
  return { geo: join(parts), H, R };
}

function grid(skin: Skin): BufferGeometry {
  const positions: number[] = [];
  const index: number[] = [];
  const row = SEGMENTS + 1;
  const point = new Vector3();
  for (let i = 0; i <= RINGS; i++)
    for (let k = 0; k <= SEGMENTS; k++) {
      // The remainder gives the last column exactly the position of the first, so that `smooth`
      // can weld the seam.
      skin(i / RINGS, (TAU * (k % SEGMENTS)) / SEGMENTS, point);
      positions.push(point.x, point.y, point.z);
      if (i === RINGS || k === SEGMENTS) continue;
      const at = i * row + k;
      // In the first ring both upper corners lie on the crown, so this triangle would have no
      // area.
      if (i > 0) index.push(at, at + 1, at + row);
      index.push(at + 1, at + row + 1, at + row);
    }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions, 3));
  geometry.setIndex(index);
  return geometry;
}

/** Patches without green, at fixed places of the body. */
function marble({ x, y, z }: Vector3, phase: number, out: Color) {
  const n = Math.sin(3.1 * x + phase) * Math.cos(2.7 * z - phase) + 0.5 * Math.sin(7.3 * x + 5.1 * z + 3 * y);
  // Yellow is full at 0.45 and pink starts at 0.75, so pink appears only within yellow patches.
  out.lerp(YELLOW, 0.85 * sstep(0.15, 0.45, n));
  out.lerp(PINK, 0.6 * sstep(0.75, 1.05, n));
}

/**
 * Scratch objects that each `tuft` call overwrites; nothing may keep a reference to them.
 */
const at = new Vector3();
const near = new Vector3();
const side = new Vector3();
const out = new Vector3();
const turn = new Quaternion();
const size = new Vector3();
const matrix = new Matrix4();

/** Lies flat on the skin. */
function tuft(skin: Skin, t: number, theta: number, width: number, height: number, color: string) {
  const shape = plain(ball().clone(), color);
  skin(t, theta, at);
  if (t < 0.02) out.copy(UP);
  else {
    // Two short steps on the skin, down and around, whose cross product is the normal. At the
    // crown a step around goes nowhere, hence the fixed direction there.
    skin(t + 0.02, theta, near).sub(at);
    skin(t, theta + 0.05, side).sub(at);
    out.crossVectors(side, near).normalize();
    // The body surrounds the origin, so a normal that points towards it is inside out.
    if (out.dot(at) < 0) out.negate();
  }
  matrix.compose(at, turn.setFromUnitVectors(UP, out), size.set(width, height, width));
  return shape.applyMatrix4(matrix);
}
