// One place of the cactus rack in 3D: a pot and what is in it. It only reads the record, and builds anew when
// something shows that did not before.
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { clamp, mulberry } from '../../core/rng';
import { clearGroup } from '../../room/free';
import { lazy } from '../../room/lazy';
import { canvasTex } from '../../room/plant/kit';
import { loBody } from './body';
import { trColumn } from './column';
import { flowerGeo, leaves } from './petals';
import { type CactusPlant, type CactusTray, isTray, MOST_HEADS, type RackRecord, seedlingsUp } from './plant';
import { potFor, potGeo } from './pot';
import { plantMaterial } from './prints';
import { join, plain, STAMP } from './sculpt';
import { BY } from './species';

export interface CactusView {
  /** The caller gives it its place. */
  group: Group;
  /**
   * The live record itself: the view notices changes made in it, but another record in the same
   * place needs a new view.
   */
  P: RackRecord;
  /** Edge of its pot in metres; 0 until the first update. */
  readonly pot: number;
  /** True when something had to be built, or built anew. */
  update(): boolean;
  dispose(): void;
}

const MATERIAL = lazy({
  seedling: () => new MeshStandardMaterial({ color: '#6f9a7c', roughness: 0.5 }),
  // Without `depthWrite` the pane doesn't keep other transparent things behind it from being drawn
  // after it.
  lid: () =>
    new MeshStandardMaterial({ color: '#e8f2f4', map: paneTex(), transparent: true, depthWrite: false }),
});

/** A pane of the lid: clear, brighter where it meets the next. */
const paneTex = () =>
  canvasTex(64, 64, (g, w, h) => {
    g.fillStyle = 'rgba(255,255,255,0.13)';
    g.fillRect(0, 0, w, h);
    // The line is centred on the edge of the canvas, so half of its 4 pixels fall outside and a
    // border of 2 remains.
    g.lineWidth = 4;
    g.strokeStyle = 'rgba(255,255,255,0.6)';
    g.strokeRect(0, 0, w, h);
  });

/** Changes when the plant has to be built anew. */
function lookKey(P: RackRecord): string {
  // A tray is rebuilt in steps, a quarter of `age` or a tenth of `loss`: from age 2.1 to 2.2 the
  // rounded value goes from 8 to 9 and the tray is built again.
  if (isTray(P)) return `${P.s}|${Math.round(4 * P.age)}:${Math.round(10 * P.loss)}`;
  // Values that creep are rounded, so that slow growth doesn't rebuild the mesh on every update: a
  // `d` of 2.111 and one of 2.114 give the same key, 2.116 a new one. The limit for `dry` is the
  // one at which `lophophora` flattens the plant, and the two must change together.
  const { s, d, L, br, heads, root, rot, pest, flower, fruit, dead, dry, etiol = 0 } = P;
  return [
    s,
    '',
    d.toFixed(2),
    L?.toFixed(0),
    br?.map((length) => length.toFixed(0)).join(','),
    heads,
    root,
    Math.round(5 * rot),
    pest.mb > 0.25 ? Math.round(4 * pest.mb) : 0,
    flower > 0,
    fruit ? (fruit.ripe ? 2 : Math.floor(fruit.t)) : 0,
    dead ? 1 : 0,
    dry > 0.6,
    Math.round(4 * etiol),
  ].join('|');
}

export function createPlantView(parent: Object3D, P: RackRecord): CactusView {
  const group = new Group();
  parent.add(group);
  // No key from `lookKey` is empty, so the first `update` is certain to build.
  let key = '';
  let pot = 0;

  function update() {
    const next = lookKey(P);
    if (next === key) return false;
    key = next;
    clearGroup(group);
    // The pot comes first, as it gives the height of the grit, by which the plant is raised, and
    // the rim on which the lid lies.
    const { geo, soil, s, h } = potGeo(potFor(P));
    pot = s;
    const plant = plantGeo(P).map((part) => part.translate(0, soil, 0));
    // Pot and plant become one mesh with one material. The pot is cloned, so the geometry from
    // `potGeo` stays as it was whatever happens to the joined parts.
    const mesh = new Mesh(join([geo.clone(), ...plant]), plantMaterial());
    mesh.castShadow = mesh.receiveShadow = true;
    group.add(mesh);
    // Seedlings and lid have materials of their own and so can't be joined into that mesh.
    if (isTray(P)) group.add(...sow(P, s, soil, h));
    return true;
  }

  return {
    group,
    P,
    // A getter, because the value changes with `update`; a plain property would stay at 0.
    get pot() {
      return pot;
    },
    update,
    dispose() {
      clearGroup(group);
      group.removeFromParent();
    },
  };
}

/**
 * Used again for every seedling: `setMatrixAt` copies the numbers out of it.
 */
const matrix = new Matrix4();

/** Seedlings on the grit, and the lid on the rim. */
function sow(tray: CactusTray, s: number, soil: number, rim: number) {
  // Every seedling takes four numbers from the seeded sequence, so a rebuild puts it in the same
  // spot, and when some die it is the last ones that vanish. Another draw in the loop would move
  // them all.
  const random = mulberry(tray.seed);
  const n = seedlingsUp(tray);
  // From 0.0012 at age 0 to 0.0034 at age 6, and no more after that; at age 3 it is 0.0023.
  const r = 0.0012 + 0.0022 * clamp(tray.age / 6, 0, 1);
  // Room for at least one, so the buffer isn't empty when nothing has come up; `count` then keeps
  // that one from being drawn.
  const seedlings = new InstancedMesh(STAMP.ball.clone(), MATERIAL.seedling, Math.max(1, n));
  seedlings.count = n;
  // Up to 0.45 of the edge either way from the middle, which leaves a twentieth of it free on each
  // side.
  const spot = () => 0.9 * s * (random() - 0.5);
  for (let i = 0; i < n; i++) {
    const [wide, deep] = [0.7 + 0.6 * random(), 0.7 + 0.6 * random()];
    // The position has to be set last, since `makeScale` overwrites the whole matrix.
    matrix.makeScale(r * wide, 0.75 * r, r * deep).setPosition(spot(), soil + 0.4 * r, spot());
    seedlings.setMatrixAt(i, matrix);
  }
  seedlings.castShadow = seedlings.receiveShadow = true;
  const lid = new Mesh(new BoxGeometry(1.06 * s, 0.05, 1.06 * s), MATERIAL.lid);
  // A box is centred on its position: half of its height of 0.05 puts the underside on the rim.
  lid.position.y = rim + 0.025;
  return [seedlings, lid];
}

// What stands on the grit: heights are measured from there

function plantGeo(P: RackRecord): BufferGeometry[] {
  if (isTray(P)) return [];
  // Asked before the group, so dead plants of both kinds look alike.
  if (P.dead) return [remains(P)];
  return BY[P.s].g === 'tr' ? columns(P) : lophophora(P);
}

function remains({ d }: CactusPlant) {
  // A missing or zero `d` counts as 1, and small remains keep a radius of 0.006: a `d` of 3 gives
  // 0.012.
  const r = Math.max(0.006, (d || 1) / 250);
  return plain(STAMP.ball.clone().scale(r, 0.4 * r, r), '#4a3a26', 0.9);
}

function columns({ s, seed, L = 0, br = [] }: CactusPlant) {
  const S = BY[s];
  const { rad = 0 } = S.look;
  // `L` is in centimetres and the column stands 0.01 deep in the grit, so 30 cm end at a height of
  // 0.29.
  const top = L / 100 - 0.01;
  const parts = [trColumn(S, L, seed, { cut: br.length > 0 }).translate(0, -0.01, 0)];
  br.forEach((length, k) => {
    // A bud this short isn't drawn, but its index still counts, so the other branches keep their
    // directions.
    if (length < 0.5) return;
    // Each branch stands 2.3 radians on from the last. It is leant along x first and turned
    // afterwards, so that it leans the way it is moved out from the trunk.
    const a = 2.3 * k + 0.6;
    parts.push(
      trColumn(S, length, seed + k, { branch: true })
        .scale(0.85, 0.85, 0.85)
        .rotateZ(-0.12)
        .rotateY(-a)
        .translate(0.55 * rad * Math.cos(a), top - 0.01, 0.55 * rad * Math.sin(a)),
    );
  });
  return parts;
}

/**
 * Heights of the stocks in metres. They must agree with the stem of 0.07 and the column of 9 cm
 * made below, or the scion would float or sink.
 */
const STOCK = { pere: 0.07, trich: 0.09 };

function lophophora(P: CactusPlant): BufferGeometry[] {
  const S = BY[P.s];
  const random = mulberry(P.seed);
  const level = P.root === 'pere' || P.root === 'trich' ? STOCK[P.root] : 0;
  const parts: BufferGeometry[] = [];
  if (P.root === 'pere') {
    parts.push(plain(new CylinderGeometry(0.0028, 0.0035, 0.07, 8).translate(0, 0.035, 0), '#4f8a3a'));
    parts.push(...leaves());
  }
  if (P.root === 'trich') parts.push(trColumn(BY.pach, 9, 3, { cut: true }));

  const heads = Math.min(P.heads, MOST_HEADS);
  // `P.d` is the width of the whole clump, so one head gets less of it: with 2 heads the divisor
  // is 1.28, and 6.4 cm leave 5 for the main one.
  const d = heads > 1 ? P.d / (1 + 0.28 * Math.sqrt(heads - 1)) : P.d;
  const state = { rot: P.rot, mealybugs: P.pest.mb, etiol: P.etiol };
  const main = loBody(S, d, P.seed, state);
  const squash = P.dry > 0.6 ? 0.85 : 1;
  parts.push(main.geo.scale(1, squash, 1).translate(0, level - 0.04 * main.H, 0));
  // Where flower and fruit sit: the flattened height less the 0.04 by which the body was sunk.
  const top = level + (squash - 0.04) * main.H;

  // The main body is head 0, so pups start from 1. Each takes two random numbers, so a new head
  // doesn't turn the older ones. A pup is moved out by 0.7 of the two radii added: widths of 5 and
  // 3 cm give 0.028 m.
  for (let k = 1; k < heads; k++) {
    const a = 2.4 * k + 0.5 * random();
    const size = d * (0.45 + 0.4 * random());
    const pup = loBody(S, size, P.seed + k, { ...state, mealybugs: 0, areoles: size >= 1 });
    // They push out of its side.
    const away = 0.7 * ((d + size) / 200);
    parts.push(
      pup.geo
        .rotateZ(-0.25)
        .rotateY(-a)
        .translate(away * Math.cos(a), level - 0.2 * pup.H, away * Math.sin(a)),
    );
  }
  if (P.flower > 0) parts.push(flowerGeo(S, Math.max(0.008, 0.75 * main.R)).translate(0, top, 0));
  if (P.fruit) {
    const { t, ripe } = P.fruit;
    // The pod lengthens until `t` is 2.5: at 1 it has 0.4 of the full length, and it never has
    // less than 0.3.
    const pod = new CapsuleGeometry(0.0035, 0.012 * clamp(t / 2.5, 0.3, 1), 4, 10);
    parts.push(plain(pod.translate(0.15 * main.R, top + 0.006, 0), ripe ? '#e0457b' : '#b5c48e'));
  }
  return parts;
}
