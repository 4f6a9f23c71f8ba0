// The counters that the player may buy. Each is built around its own origin, with the customers on its +z side.
import { BoxGeometry, type Group, MeshStandardMaterial, PlaneGeometry, RepeatWrapping } from 'three';
import { board } from '../../room/furniture/shapes';
import { glass } from '../../room/furniture/workshop';
import { lazy, once } from '../../room/lazy';
import { band, drum } from '../../room/models/shapes';
import { bud } from '../../room/props/shapes';
import { shade } from '../../room/shade';
import type { Finish } from '../../room/solid';
import { BRASS, Works } from '../building/works';
import { rng } from '../frame';
import { mk, repeatUv, tex } from '../kit';

/**
 * Holds the price list of the counters and builds their models. `buildLada` picks a row and its
 * builder by the type, lets the builder and then the caller's fittings fill a `Works`, and adds
 * the shade to the finished group. In the builders x runs along the counter from its middle, y up
 * from the floor and z from the barista to the customers. Boxes and wooden blocks are placed by
 * their lower face, drums and bare geometries by their middle. The tile and terrazzo textures are
 * drawn from fixed seeds.
 */
export type LadaType = 'maly' | 'dab' | 'witryna' | 'bar';

export interface LadaRow {
  name: string;
  /** Length in metres. */
  w: number;
  /** In zł, paid once. */
  price: number;
  /** Its share of the shop's atmosphere. */
  vibe: number;
  note: string;
}

export const LADY: Readonly<Record<LadaType, LadaRow>> = {
  maly: {
    name: 'Mała lada ze sklejki',
    w: 1.4,
    price: 0,
    vibe: 0,
    note: 'tania, brzozowa sklejka i czarny blat: na start',
  },
  dab: {
    name: 'Lada dębowa',
    w: 2.2,
    price: 1600,
    vibe: 0.03,
    note: 'lamele z dębu, gruby blat: więcej miejsca na gabloty i display',
  },
  witryna: {
    name: 'Lada z witryną LED',
    w: 3.0,
    price: 3900,
    vibe: 0.06,
    note: 'orzech, kamienny blat, podświetlana szklana witryna z przodu',
  },
  bar: {
    name: 'Bar premium',
    w: 3.8,
    price: 7500,
    vibe: 0.1,
    note: 'zielone płytki, terrazzo, mosiężna rurka na stopy i LED pod blatem: wizytówka lokalu',
  },
};

/**
 * `in` would also accept inherited names such as `toString`; here the table's own keys alone
 * count.
 */
export const isLada = (type: string): type is LadaType => Object.hasOwn(LADY, type);

/** Depth of every body, and the height of every top. */
const D = 0.62;
/**
 * The builders keep to it by hand: 1.07 + 0.03, 1.04 + 0.06 and 1.05 + 0.05, and in `bar` a 0.06
 * slab whose middle is at 1.07. A thicker top needs a lower start.
 */
export const LADA_TOP = 1.1;

const BLACK: Finish = { color: '#1d1c1a', roughness: 0.45 };
const PLY: Finish = { color: '#dcc6a2', roughness: 0.75 };
const PLY_EDGE: Finish = { color: '#c9ad82', roughness: 0.75 };
const OAK: Finish = { color: '#d7b48a', roughness: 0.55 };
const OAK_TOP: Finish = { color: '#b98f60', roughness: 0.4 };
const WALNUT: Finish = { color: '#8a5f3e', roughness: 0.5 };
const SLATE: Finish = { color: '#2f302e', roughness: 0.25, metalness: 0.1 };
const CREAM: Finish = { color: '#f5deb0', roughness: 0.5 };
const GAP: Finish = { color: '#17130f', roughness: 0.9 };
const PAPER: Finish = { color: '#f3ecd9', roughness: 0.8 };
const HERB: Finish = { color: '#7d8a4a', roughness: 0.9 };
const FRESH: Finish = { color: '#87a046', roughness: 0.9 };
/** Lines the showcase, and looks lit beside the dark wood. */
const LINING: Finish = { color: '#e4d6b4', roughness: 0.8 };

const materials = lazy({
  // In any but window glass the light of the hall would hide what is on show.
  glass: () => glass('#d6e8ee', 0.25),
  jar: () => glass('#cfe6dc', 0.55),
  tiles: () => tiled(tileT(), 0.25),
  terrazzo: () => tiled(terrazzoT(), 0.3, 1.6),
});

function tiled(map: ReturnType<typeof tex>, roughness: number, perMetre = 1) {
  map.repeat.set(perMetre, perMetre);
  // By default a texture stops at its edge and smears its last pixels; the bar's front runs on to
  // 3.8 repeats.
  map.wrapS = map.wrapT = RepeatWrapping;
  const material = new MeshStandardMaterial({ map, roughness });
  material.userData.noStyle = true;
  return material;
}

const BUILDERS: Record<LadaType, (works: Works, w: number) => void> = { maly, dab, witryna, bar };

/** A new counter; a type that nobody sells gives the first one. `fittings` adds what is fixed to it. */
export function buildLada(type: string, fittings?: (works: Works) => void): Group {
  const key = isLada(type) ? type : 'maly';
  const works = new Works();
  BUILDERS[key](works, LADY[key].w);
  fittings?.(works);
  const g = works.done();
  g.add(shade(LADY[key].w, D));
  return g;
}

function maly(works: Works, w: number) {
  plinth(works, w, 0.12);
  // Leaves 0.012 at each end for the edge strips: at w = 1.4 the body ends at 0.688 and the strip
  // fills 0.688 to 0.7.
  works.wood(w - 0.024, 0.945, D, 0, 0.12, 0, PLY);
  for (const side of [-1, 1]) {
    const x = side * (w / 2 - 0.006);
    works.box(0.012, 0.945, D, x, 0.12, 0, PLY_EDGE, 0.002);
  }
  // Two sheets meet on the customers' side.
  works.box(0.004, 0.945, 0.002, 0, 0.12, D / 2, GAP, 0);
  cupboards(works, w, 0.12, CREAM, true);
  works.box(w + 0.04, 0.03, D + 0.06, 0, 1.07, 0.02, BLACK, 0.005);
}

function dab(works: Works, w: number) {
  plinth(works, w, 0.1);
  works.wood(w, 0.935, D, 0, 0.1, 0, { ...OAK, color: '#a98a66' });
  // The limit keeps the last slat, 0.03 to each side of x, within the body. At w = 2.2 there are
  // 20, from -1.03 to 1.06, with gaps of 0.05.
  for (let x = -w / 2 + 0.07; x < w / 2 - 0.03; x += 0.11) {
    works.wood(0.06, 0.94, 0.025, x, 0.1, D / 2 + 0.0125, OAK, 0.005);
  }
  cupboards(works, w, 0.1, OAK);
  works.wood(w + 0.06, 0.06, D + 0.1, 0, 1.04, 0.02, OAK_TOP, 0.009);
}

/** The showcase: middle of its glass, and its size. */
const CASE = { left: 0.85, y: 0.62, w: 1.4, h: 0.55, deep: 0.24 };

function witryna(works: Works, w: number) {
  // With w = 3 the glass has its middle at -0.65 and runs from -1.35 to 0.05, and from 0.345 to
  // 0.895 in height.
  const x = -w / 2 + CASE.left;
  const bottom = CASE.y - CASE.h / 2;
  const top = CASE.y + CASE.h / 2;
  const front = D / 2 - CASE.deep / 2;
  const [from, to] = [x - CASE.w / 2, x + CASE.w / 2];
  plinth(works, w, 0.1);
  // The body leaves a niche for the showcase.
  works.wood(w, 0.945, D - CASE.deep, 0, 0.1, -CASE.deep / 2, WALNUT);
  // Four blocks close the front round the niche: 0.15 wide on the left, 1.45 on the right, then
  // one below and one above. The upper one ends at 1.045, where the body does, so the two heights
  // change together.
  works.wood(from + w / 2, 0.945, CASE.deep, (from - w / 2) / 2, 0.1, front, WALNUT);
  works.wood(w / 2 - to, 0.945, CASE.deep, (to + w / 2) / 2, 0.1, front, WALNUT);
  works.wood(CASE.w, bottom - 0.1, CASE.deep, x, 0.1, front, WALNUT);
  works.wood(CASE.w, 1.045 - top, CASE.deep, x, top, front, WALNUT);
  // Raises the niche's floor to 0.345 + 0.055 = 0.4, on which the jars stand: 0.16 high round
  // 0.48. Their lids begin at 0.56.
  works.box(CASE.w, 0.055, CASE.deep - 0.03, x, bottom, front - 0.015, LINING);
  works.box(CASE.w, CASE.h, 0.006, x, bottom, front - CASE.deep / 2 + 0.003, LINING, 0);
  for (let i = 0; i < 5; i++) {
    const at = x + 0.26 * (i - 2);
    const z = front - 0.035;
    works.group.add(mk(drum(0.055, 0.055, 0.16, 0.004, 20), materials.jar, at, 0.48, z));
    works.add(drum(0.056, 0.056, 0.026, 0.003, 24), BRASS, at, 0.573, z);
    works.add(band(0.0565, 0.045, 0.65, 12), PAPER, at, 0.495, z);
    // Filled by hand, around a big one: no two alike.
    works.add(bud(0.04, i), HERB, at, 0.464, z);
    // Each small bud turns 2.4 radians further and lies 0.015 higher, so the six wind round the
    // big one; 6 * i + k gives each of the 30 its own number.
    for (let k = 0; k < 6; k++) {
      const turn = 2.4 * k + i;
      const [dx, dz] = [0.02 * Math.cos(turn), 0.02 * Math.sin(turn)];
      works.add(bud(0.03, 6 * i + k), k % 2 ? HERB : FRESH, at + dx, 0.43 + 0.015 * k, z + dz);
    }
  }
  works.group.add(mk(new BoxGeometry(CASE.w, CASE.h, 0.06), materials.glass, x, CASE.y, D / 2 - 0.026));
  works.shine(new BoxGeometry(1.36, 0.02, 0.02), '#fff1d0', 2.2, x, 0.88, D / 2 - 0.07);
  for (const side of [-1, 1]) {
    works.box(0.016, CASE.h + 0.03, 0.02, x + (side * CASE.w) / 2, bottom - 0.015, D / 2 + 0.004, BRASS);
    works.box(CASE.w, 0.016, 0.02, x, CASE.y + (side * CASE.h) / 2 - 0.008, D / 2 + 0.004, BRASS);
  }
  // Two panels fill the front beside it.
  const rest = w / 2 - to;
  // Measured in shares of the rest, which is 1.45 wide: each panel takes 0.36, which leaves 0.09
  // at both ends and 0.1 between them.
  for (const k of [0.27, 0.73]) {
    works.panel(
      0.36 * rest,
      0.66,
      to + k * rest,
      0.57,
      D / 2,
      1,
      { color: '#6f4a30', roughness: 0.55 },
      WALNUT,
    );
  }
  cupboards(works, w, 0.1, WALNUT);
  works.box(w + 0.06, 0.05, D + 0.1, 0, 1.05, 0.02, SLATE, 0.007);
}

function bar(works: Works, w: number) {
  plinth(works, w, 0.12);
  const body = repeatUv(new PlaneGeometry(w, 0.915), [w, 1]);
  // A millimetre before the wooden body, or the two faces would flicker through each other.
  works.group.add(mk(body, materials.tiles, 0, 0.5775, D / 2 + 0.001));
  for (const side of [-1, 1]) {
    // A plane shows only its front, which faces +z; a quarter turn to either side points it
    // outwards.
    const end = repeatUv(new PlaneGeometry(D, 0.915), [D, 1]).rotateY((side * Math.PI) / 2);
    works.group.add(mk(end, materials.tiles, side * (w / 2 + 0.001), 0.5775, 0));
    works.box(0.014, 0.915, 0.014, side * (w / 2), 0.12, D / 2, BRASS);
  }
  works.wood(w, 0.915, D, 0, 0.12, 0, WALNUT);
  cupboards(works, w, 0.12, WALNUT);
  works.shine(new BoxGeometry(w, 0.015, 0.015), '#ffd9a0', 2.5, 0, 1.025, D / 2 + 0.03);
  works.add(drum(0.022, 0.022, w - 0.1, 0.004, 16).rotateZ(Math.PI / 2), BRASS, 0, 0.2, D / 2 + 0.16);
  for (const x of [-w / 2 + 0.15, 0, w / 2 - 0.15]) {
    works.add(drum(0.012, 0.012, 0.16, 0.002, 12), BRASS, x, 0.2, D / 2 + 0.08, Math.PI / 2);
    works.add(drum(0.03, 0.03, 0.01, 0.002, 18), BRASS, x, 0.2, D / 2 + 0.005, Math.PI / 2);
  }
  works.group.add(mk(board(w + 0.1, 0.06, D + 0.16, 0.01), materials.terrazzo, 0, 1.07, 0.04));
}

function plinth(works: Works, w: number, h: number) {
  works.box(w - 0.06, h, D - 0.08, 0, 0, -0.02, BLACK);
}

/** Doors on the barista's side. */
function cupboards(works: Works, w: number, y: number, finish: Finish, painted = false) {
  // Doors come out about 0.6 wide: 2 on a counter of 1.4, 4 on 2.2, 5 on 3 and 6 on 3.8.
  const n = Math.round(w / 0.6);
  const door = (w - 0.06) / n;
  const z = -D / 2 - 0.008;
  // Dark backing that shows in the 0.008 gaps between the doors and the 0.01 between door and
  // drawer.
  works.box(w - 0.05, 0.86, 0.002, 0, y + 0.03, -D / 2 - 0.001, GAP, 0);
  for (let i = 0; i < n; i++) {
    const x = (i - (n - 1) / 2) * door;
    for (const [h, at] of [
      [0.66, 0.035],
      [0.17, 0.705],
    ]) {
      if (painted) works.box(door - 0.008, h, 0.016, x, y + at, z, finish);
      else works.wood(door - 0.008, h, 0.016, x, y + at, z, finish);
    }
    // Even doors have the knob at their +x edge, odd ones at -x, so neighbours open as a pair;
    // with 5 doors the last stays single.
    const pull = x + (i % 2 ? -1 : 1) * (door / 2 - 0.06);
    works.add(drum(0.011, 0.008, 0.022, 0.002, 14), BRASS, pull, y + 0.6, z - 0.018, -Math.PI / 2);
    works.add(drum(0.006, 0.006, 0.14, 0.001, 10).rotateZ(Math.PI / 2), BRASS, x, y + 0.79, z - 0.024);
    for (const s of [-0.06, 0.06])
      works.add(drum(0.005, 0.005, 0.018, 0.001, 8), BRASS, x + s, y + 0.79, z - 0.014, Math.PI / 2);
  }
}

const tileT = once(() =>
  tex(256, 256, (g, w, h) => {
    const r = rng(61);
    g.fillStyle = '#d9d4c4';
    g.fillRect(0, 0, w, h);
    for (let y = 0; y < h; y += 64) {
      for (let x = 0; x < w; x += 16) {
        const v = Math.floor(19 * r());
        g.fillStyle = `rgb(${32 + v},${92 + v},${66 + v})`;
        // One pixel is left free on every side, so joints are 2 wide, also where the texture
        // repeats: 256 divides by both 16 and 64.
        g.fillRect(x + 1, y + 1, 14, 62);
        g.fillStyle = 'rgba(255,255,255,0.12)';
        g.fillRect(x + 3, y + 4, 3, 56);
      }
    }
  }),
);

const CHIPS = ['#7a8a6a', '#c9a35b', '#8a8d86', '#b4654a', '#3a3633'];

const terrazzoT = once(() =>
  tex(256, 256, (g, w, h) => {
    const r = rng(62);
    g.fillStyle = '#ece6da';
    g.fillRect(0, 0, w, h);
    for (let i = 0; i < 700; i++) {
      // The pattern hangs on the order of the draws as well as on the seed: one call of `r` more
      // or fewer here changes the chips after it.
      const [x, y, radius] = [r() * w, r() * h, 1 + 3.5 * r()];
      g.fillStyle = CHIPS[Math.floor(CHIPS.length * r())];
      g.beginPath();
      g.arc(x, y, radius, 0, 2 * Math.PI);
      g.fill();
    }
  }),
);
