// What lives in a face: eyes that blink and a mouth that speaks. The characters' files mark the vertices of eyes, lashes
// and lips. Whoever comes close gets places and colours of their own for their vertices, and a few of them are moved.
import { BufferAttribute, BufferGeometry, type Object3D, SkinnedMesh, type TypedArray } from 'three';
import { clamp, lerp, sstep } from '../../core/rng';
import { rng } from '../frame';
import { packed } from './paint';

/** By what a vertex' colour lacks of full opacity. */
const MARK = { eye: 1, lashes: 2, upperLip: 3, lowerLip: 4 };
const OPAQUE = 65535;

/** Metres, for a face whose eyeballs show a cap of this radius. */
const CAP = 0.018;
const EYE = { half: 0.0155, up: 0.0095, high: 0.0145 };
const JAW = { falls: 0.0075, back: 0.07, wide: 0.055, below: 0.075 };

/** Seconds from one blink to the next, and how long eyes stay shut; the lids' speed in eyes a second. */
const BLINK = { least: 1.6, more: 4.4, shut: 0.06, speed: 14 };
/** Changes smaller than this are not worth sending to the graphics card. */
const SEEN = 0.04;

/** Where the moving parts of one model are. */
interface Traits {
  eyes: Uint16Array;
  /** Height of each of these vertices over the middle of its eye. */
  heights: Float32Array;
  /** A vertex of the skin above the eyes: lids have its colour. */
  lid: number;
  lashes: Uint16Array;
  /** How far each of them falls when the eyes shut. */
  falls: Float32Array;
  jaw: Uint16Array;
  /** How far each vertex goes with the jaw: 0 to 1. */
  pulls: Float32Array;
  size: number;
}

const NONE = new Float32Array();
const known = new WeakMap<BufferAttribute, Traits | null>();
const random = rng(41);

export class Mien {
  private readonly mesh: SkinnedMesh | null;
  private traits: Traits | null = null;
  private began = false;
  /** The vertices' places and colours as the model has them, and as they are drawn. */
  private points: TypedArray = NONE;
  private colours: TypedArray = NONE;
  private position = new BufferAttribute(NONE, 3);
  private colour = new BufferAttribute(NONE, 4);
  /** Seconds until the eyes shut, or open again. */
  private next = BLINK.more * random();
  private shuts = false;
  /** 0 to 1, as far as they should be, and as they were last drawn. */
  private lids = 0;
  private lidsSeen = 0;
  private open = 0;
  private openSeen = 0;
  private beat = 10 * random();

  constructor(figure: Object3D) {
    let mesh: SkinnedMesh | null = null;
    figure.traverse((part) => {
      if (part instanceof SkinnedMesh) mesh ??= part;
    });
    this.mesh = mesh;
  }

  /** To be called every frame for whoever is close enough for their face to be seen. */
  update(dt: number, speaks: boolean) {
    if (!this.began) this.begin();
    if (!this.traits || dt <= 0) return;
    this.next -= dt;
    if (this.next <= 0) {
      this.shuts = !this.shuts;
      this.next = this.shuts ? BLINK.shut + 1 / BLINK.speed : BLINK.least + BLINK.more * random();
    }
    this.lids = clamp(this.lids + (this.shuts ? dt : -dt) * BLINK.speed, 0, 1);

    this.beat += dt;
    // Syllables of unequal weight, with a breath now and then.
    const { beat } = this;
    const said = speaks ? Math.max(0, Math.sin(beat * 17) * 0.6 + Math.sin(beat * 7.3) * 0.5 + 0.15) : 0;
    this.open += (Math.min(1, said) - this.open) * Math.min(1, 22 * dt);
    if (!speaks && this.open < SEEN) this.open = 0;

    const lids = isNews(this.lids, this.lidsSeen);
    const lips = isNews(this.open, this.openSeen);
    if (lids) this.colourEyes(this.traits);
    if (lids || lips) this.movePoints(this.traits);
  }

  private begin() {
    this.began = true;
    const { mesh } = this;
    const colour = mesh?.geometry.getAttribute('color');
    const position = mesh?.geometry.getAttribute('position');
    if (!mesh || !colour || !position || colour.itemSize !== 4) return;
    // Figures of one model share their points, whatever the colours.
    const key = position as BufferAttribute;
    let traits = known.get(key);
    if (traits === undefined) {
      traits = traitsOf(packed(key), packed(colour as BufferAttribute));
      known.set(key, traits);
    }
    if (!traits) return;
    this.traits = traits;
    const { geometry } = mesh;
    const own = new BufferGeometry();
    own.index = geometry.index;
    Object.assign(own.attributes, geometry.attributes);
    this.points = packed(key);
    this.colours = packed(colour as BufferAttribute);
    this.position = new BufferAttribute(this.points.slice(), 3);
    this.colour = new BufferAttribute(this.colours.slice(), 4, true);
    own.setAttribute('position', this.position);
    own.setAttribute('color', this.colour);
    mesh.geometry = own;
  }

  /** The lid comes down over the eyeball as its colour. */
  private colourEyes({ eyes, heights, lid, size }: Traits) {
    const { colours } = this;
    const { array } = this.colour;
    const rim = size * lerp(EYE.up, -EYE.up - 0.002, this.lids);
    for (let k = 0; k < eyes.length; k++) {
      const i = 4 * eyes[k];
      const covered = this.lids && clamp((heights[k] - rim) / (0.002 * size) + 1, 0, 1);
      for (let c = 0; c < 3; c++) array[i + c] = lerp(colours[i + c], colours[4 * lid + c], covered);
    }
    this.colour.needsUpdate = true;
  }

  private movePoints({ lashes, falls, jaw, pulls, size }: Traits) {
    const { points } = this;
    const { array } = this.position;
    for (let k = 0; k < lashes.length; k++) {
      const i = 3 * lashes[k] + 1;
      array[i] = points[i] - falls[k] * this.lids;
    }
    const fall = JAW.falls * size * this.open;
    for (let k = 0; k < jaw.length; k++) {
      const i = 3 * jaw[k] + 1;
      array[i] = points[i] - pulls[k] * fall;
    }
    this.position.needsUpdate = true;
    this.lidsSeen = this.lids;
    this.openSeen = this.open;
  }
}

const isNews = (now: number, seen: number): boolean =>
  Math.abs(now - seen) > SEEN || (now !== seen && (now === 0 || now === 1));

/** Null for a model without marks. */
function traitsOf(points: TypedArray, colours: TypedArray): Traits | null {
  const marked: Record<number, number[]> = { 1: [], 2: [], 3: [], 4: [] };
  const count = points.length / 3;
  for (let i = 0; i < count; i++) marked[OPAQUE - colours[4 * i + 3]]?.push(i);
  const eyes = marked[MARK.eye];
  const lips = [...marked[MARK.upperLip], ...marked[MARK.lowerLip]];
  if (!eyes.length || !lips.length) return null;
  const [x, y, z] = [0, 1, 2].map((axis) => (i: number) => points[3 * i + axis]);

  const left = eyes.filter((i) => x(i) > 0);
  const [from, to] = [Math.min(...left.map(x)), Math.max(...left.map(x))];
  const size = (to - from) / 2 / CAP;
  const eyeX = (from + to) / 2;
  const eyeY = mean(left.map(y));
  const eyeZ = Math.max(...left.map(z));
  const mouthY = mean(lips.map(y));
  const mouthZ = Math.max(...lips.map(z));

  let lid = eyes[0];
  let near = Number.POSITIVE_INFINITY;
  const jaw: number[] = [];
  const pulls: number[] = [];
  for (let i = 0; i < count; i++) {
    const mark = OPAQUE - colours[4 * i + 3];
    if (mark === 0) {
      const d = Math.hypot(x(i) - eyeX, y(i) - eyeY - EYE.up * size, z(i) - eyeZ);
      if (d < near) [near, lid] = [d, i];
    }
    const below = (mouthY - y(i)) / size;
    if (mark === MARK.eye || mark === MARK.lashes || mark === MARK.upperLip || below < -0.001) continue;
    const pull =
      mark === MARK.lowerLip
        ? 1
        : sstep(-0.0005, 0.0025, below) *
          (1 - sstep(0.045, JAW.below, below)) *
          (1 - sstep(0.02, JAW.wide, Math.abs(x(i)) / size)) *
          sstep(-JAW.back, -0.02, (z(i) - mouthZ) / size);
    if (pull < 0.02) continue;
    jaw.push(i);
    pulls.push(pull);
  }

  const lashes = marked[MARK.lashes];
  const fall = (i: number) => {
    const t = (Math.abs(x(i)) - eyeX) / (EYE.half * size);
    return EYE.high * size * Math.sqrt(Math.max(0, 1 - t * t));
  };
  return {
    eyes: Uint16Array.from(eyes),
    heights: Float32Array.from(eyes, (i) => y(i) - eyeY),
    lid,
    lashes: Uint16Array.from(lashes),
    falls: Float32Array.from(lashes, fall),
    jaw: Uint16Array.from(jaw),
    pulls: Float32Array.from(pulls),
    size,
  };
}

const mean = (numbers: readonly number[]): number => numbers.reduce((sum, n) => sum + n, 0) / numbers.length;
