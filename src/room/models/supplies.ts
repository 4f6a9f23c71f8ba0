/*
 * Builds small packaged goods out of simple shapes and canvases painted in code. Each exported
 * builder collects its parts in a group, with lengths in metres and the lowest part resting on y =
 * 0, and returns what merge makes of that group. The painters beside the builders supply the
 * pictures, and their pixel positions depend on how the shape that wears them maps its sides.
 * Parts that lie on one another are kept a fraction of a millimetre apart or sunk into each other,
 * as surfaces in the same plane would flicker.
 */
import { BoxGeometry, CircleGeometry, DoubleSide, Group, PlaneGeometry, TorusGeometry } from 'three';
import { add, cv, M, own, tiled } from './kit';
import { merge } from './merge';
import { CARD, clearFilm, headerCard } from './packaging';
import { bottleLabel, fit, type LabelLook, rngOf } from './print';
import { crease } from './relief';
import { band, cyl, drum, lathe, pillowGeo, roundBox, tube } from './shapes';

/** Four yellow boards in a clear bag. */
export function stickyTraps(): Group {
  const group = new Group();
  const board = own({ map: stickyBoard(), roughness: 0.25 });
  // Each board sits 2.5 mm behind the next and is 1.5 mm thick, which leaves 1 mm of air. The
  // offsets are balanced about the middle: z runs from -0.00375 to 0.00375 and the turn from
  // -0.018 to 0.018 radians, so the fan stays centred in the bag.
  for (let i = 0; i < 4; i++) {
    const turn = 0.012 * (i - 1.5);
    add(
      group,
      new BoxGeometry(0.1, 0.2, 0.0015),
      board,
      0.003 * i - 0.0045,
      0.104,
      0.0025 * i - 0.00375,
      0,
      0,
      turn,
    );
  }
  add(group, roundBox(0.112, 0.212, 0.018, 0.004, 2), clearFilm(0.18), 0, 0.106, 0, 0, 0, 0, false);
  const green = M(CARD, 0.7);
  const head = own({
    map: headerCard('stickyHead', 'TABLICE LEPOWE ×10', 30, 'ziemiórki · wciornastki · mszyce', 52),
    roughness: 0.7,
  });
  // Six materials follow the side order of a box: +x, -x, +y, -y, +z, -z. The print is fifth and
  // so faces the front. The card is 2 mm deeper than the bag and reaches from 0.189 to 0.223, over
  // the bag's top edge at 0.212.
  add(group, new BoxGeometry(0.114, 0.034, 0.02), [green, green, green, green, head, green], 0, 0.206);
  // The hole is only a dark disc, 0.3 mm in front of the card's face at z = 0.01.
  add(group, new CircleGeometry(0.0035, 16), M('#0c0c0c', 0.9), 0, 0.2193, 0.0103, 0, 0, 0, false);
  return merge(group);
}

function stickyBoard() {
  return cv('sticky', 128, 256, (g, w, h) => {
    g.fillStyle = '#f1dc1e';
    g.fillRect(0, 0, w, h);
    g.fillStyle = 'rgba(40,36,0,.3)';
    // The canvas has the 1 : 2 shape of the board, so 16 px are 12.5 mm both ways and the grid
    // stays square.
    for (let x = 8; x < w; x += 16) g.fillRect(x, 0, 1, h);
    for (let y = 8; y < h; y += 16) g.fillRect(0, y, w, 1);
  });
}

/** A spool of soft green garden wire. */
export function wireSpool(): Group {
  const group = new Group();
  const windings = own({ map: tiled(wireWindings(), 3), roughness: 0.45 });
  // The windings fill the gap between the flanges exactly, from 0.003 to 0.053. Change the height
  // here and the flange positions below must follow.
  add(group, band(0.0369, 0.05, Math.PI, 32), windings, 0, 0.028);
  const black = M('#1c1d1f', 0.5);
  for (const y of [0.0015, 0.0545]) add(group, flange(), black, 0, y);
  // This open tube lines the holes of both flanges, which have no inner wall of their own. One
  // looks into it from above, so both sides must be drawn.
  add(
    group,
    cyl(0.012, 0.012, 0.056, 20, true),
    own({ color: '#101113', roughness: 0.6, side: DoubleSide }),
    0,
    0.028,
  );
  // The wire starts on the windings: (0.02, 0.031) lies 0.0369 from the axis. It is already 0.05
  // out, past the flange's 0.045, before it climbs to the height of the upper flange; a path that
  // rose earlier would cut through the disc.
  const end = tube(
    [
      [0.02, 0.04, 0.031],
      [0.036, 0.042, 0.022],
      [0.05, 0.047, 0.004],
      [0.056, 0.054, -0.014],
      [0.05, 0.058, -0.026],
    ],
    0.0012,
    24,
    6,
  );
  add(group, end, M('#3f8a3c', 0.45));
  return merge(group);
}

/** A disc with a hole in its middle, 3 mm thick. */
function flange() {
  // The profile runs out along the bottom, up the rim and back along the top, which keeps the
  // outside on its right as lathe demands. Reversed, the disc would be lit from within.
  return lathe(
    [
      [0.012, -0.0015],
      [0.045, -0.0015],
      [0.045, 0.0015],
      [0.012, 0.0015],
    ],
    36,
    0.0008,
  );
}

function wireWindings() {
  return cv('wire', 256, 64, (g, w, h) => {
    g.fillStyle = '#1f4a22';
    g.fillRect(0, 0, w, h);
    // Two pixels of wire and one of the dark ground make a strand. The counter i, not y, picks the
    // shade, so neighbours alternate.
    for (let y = 0, i = 0; y < h; y += 3, i++) {
      g.fillStyle = i % 2 ? '#35762f' : '#4b9a42';
      g.fillRect(0, y, w, 2);
    }
  });
}

/** Plant clips in a bag with a zip. */
export function clipsBag(): Group {
  const [w, h, d] = [0.09, 0.13, 0.022];
  const group = new Group();
  // The fixed seed scatters the clips alike each time. Every clip takes five numbers in the order
  // x, y, z, rx, ry, so one draw more or less moves all the clips after it.
  const r = rngOf(31);
  const green = M('#4f9a3a', 0.45);
  for (let i = 0; i < 9; i++) {
    const x = (r() - 0.5) * 0.7 * w;
    // A clip reaches 0.0108 from its centre, so the lowest height of 0.012 keeps it above the
    // bottom of the bag however it is turned.
    const y = 0.012 + 0.6 * h * r();
    const z = (r() - 0.5) * 0.008;
    const rx = r() * Math.PI;
    const ry = r() * Math.PI;
    add(group, new TorusGeometry(0.009, 0.0018, 6, 18, 1.6 * Math.PI), green, x, y, z, rx, ry);
  }
  add(group, pillowGeo(w, h, d, 0.03, 0.03), crease(clearFilm(0.22), 0.8), 0, h / 2, 0, 0, 0, 0, false);
  add(group, roundBox(0.98 * w, 0.003, 0.003, 0.001, 2), M('#c8362b', 0.5), 0, h - 0.016);
  const label = own({ map: clipsLabel(), roughness: 0.7 });
  // The film bulges to half the depth at most, so a flat label at that depth is not pierced by it.
  add(group, new PlaneGeometry(0.06, 0.03), label, 0, 0.78 * h, 0.5 * d, 0, 0, 0, false);
  return merge(group);
}

function clipsLabel() {
  return cv(
    'clipsLab',
    128,
    64,
    (g, w, h) => {
      g.fillStyle = '#f4f1ea';
      g.fillRect(0, 0, w, h);
      g.textAlign = 'center';
      g.fillStyle = '#2d6a3a';
      fit(g, 'SPINACZE', w / 2, 32, 118, 20, 900);
      g.fillStyle = '#66645d';
      fit(g, 'do roślin · ×20', w / 2, 50, 118, 12, 500);
    },
    2,
  );
}

/** Green garden tape with its end peeled off. */
export function tapeRoll(): Group {
  const group = new Group();
  const h = 0.026;
  // The roll has no wall at its hole; the cardboard tube of the same radius, 0.019, closes it.
  const roll = lathe(
    [
      [0.019, 0],
      [0.042, 0],
      [0.042, h],
      [0.019, h],
    ],
    40,
    0.0006,
  );
  // The roll shares this material with the loose end, a single sheet that shows its back as it
  // curls, hence both sides.
  const tape = own({ color: '#3f8f4a', roughness: 0.4, side: DoubleSide });
  add(group, roll, tape);
  add(
    group,
    cyl(0.019, 0.019, h, 32, true),
    own({ color: '#b28a5a', roughness: 0.9, side: DoubleSide }),
    0,
    h / 2,
  );
  add(group, peeledEnd(), tape, 0, h / 2, 0);
  return merge(group);
}

/** The loose end of the tape: it leaves the roll at the front right and curls away. */
function peeledEnd() {
  const end = new PlaneGeometry(0.022, 0.025, 8, 1);
  const { position } = end.attributes;
  for (let i = 0; i < position.count; i++) {
    // Moves x from -0.011…0.011 to 0…0.022, so the strip begins where it touches the roll. There
    // it stands 0.1 mm off the radius of 0.042; at its tip it is 0.0421 + 26 × 0.022² ≈ 0.0547
    // out.
    const along = position.getX(i) + 0.011;
    const away = 0.0421 + 26 * along * along;
    position.setXYZ(i, along, position.getY(i), away);
  }
  // The normals of the flat plane all point forwards and would hide the curl. The turn comes last,
  // as the bend is reckoned along z.
  end.computeVertexNormals();
  return end.rotateY(0.7);
}

/** A tube of test strips. */
export function stripsTube(): Group {
  const group = new Group();
  add(group, drum(0.016, 0.016, 0.09, 0.0015, 28), M('#f4f4f1', 0.4), 0, 0.045);
  const wrap = own({ map: stripsWrap(), roughness: 0.45 });
  // A full band starts and ends at the back, so the middle of the canvas faces the front. It lies
  // 0.4 mm outside the tube.
  add(group, band(0.0164, 0.078), wrap, 0, 0.045, 0, 0, 0, 0, false);
  add(group, drum(0.018, 0.018, 0.022, 0.0015, 28), M('#2f78b0', 0.45), 0, 0.099);
  return merge(group);
}

const CHIPS = ['#f2e08a', '#c9d96a', '#8cc46a', '#4c9a6a', '#2d6f8a'];

function stripsWrap() {
  return cv('strips', 512, 256, (g, w, h) => {
    g.fillStyle = '#f6f6f2';
    g.fillRect(0, 0, w, h);
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillStyle = '#1e1d1a';
    // The 512 px go once round the tube. Text of at most 170 px covers a third of the turn, about
    // what can be read from one side.
    fit(g, 'TEST NPK', w / 2, 60, 170, 40, 900);
    CHIPS.forEach((color, i) => {
      g.fillStyle = color;
      // Five chips run from 171 to 171 + 35 × 4 + 28 = 339, which centres them on 256 within a
      // pixel.
      g.fillRect(171 + 35 * i, 104, 28, 40);
    });
    g.fillStyle = '#4b4a45';
    fit(g, 'N · P · K · 25 pasków', w / 2, 180, 170, 20, 600);
    g.fillStyle = '#2f78b0';
    g.fillRect(0, h - 18, w, 18);
  });
}

/** A little tub of rooting gel. */
export function gelTub(): Group {
  const group = new Group();
  add(group, drum(0.028, 0.0266, 0.045, 0.0015, 32), M('#f1ead8', 0.45), 0, 0.0225);
  const wrap = own({ map: gelWrap(), roughness: 0.5 });
  // The wrap tapers with the tub. At its ends the wall measures about 0.0279 and 0.0267, so radii
  // of 0.0283 and 0.0272 stay clear of it by under half a millimetre; a straight band would gape
  // at the foot.
  add(group, band(0.0283, 0.037, Math.PI, 36, 0.0272), wrap, 0, 0.0225, 0, 0, 0, 0, false);
  add(group, drum(0.03, 0.03, 0.014, 0.0015, 36), M('#c8362b', 0.45), 0, 0.052);
  return merge(group);
}

function gelWrap() {
  return cv('gel', 512, 128, (g, w, h) => {
    g.fillStyle = '#f6efdc';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#c8362b';
    g.fillRect(0, 0, w, 18);
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillStyle = '#1e1d1a';
    fit(g, 'ŻEL', w / 2, 44, 170, 34, 900);
    fit(g, 'DO UKORZENIANIA', w / 2, 76, 170, 18, 800);
    g.fillStyle = '#77746a';
    fit(g, 'klony · sadzonki · 50 ml', w / 2, 102, 170, 14, 500);
  });
}

/** A humidity sachet, lying on its back. */
export function bovedaPack(): Group {
  const group = new Group();
  const plain = M('#eceef1', 0.6);
  const print = crease(own({ map: sachetPrint(), roughness: 0.6 }), 0.3);
  const bag = pillowGeo(0.07, 0.095, 0.012, 0.03, 0.03);
  // The quarter turn lays the bag on its back, so the fifth side, once the front, looks up. Raised
  // by half its depth of 0.012, it touches the ground at its fullest point.
  add(group, bag, [plain, plain, plain, plain, print, plain], 0, 0.006, 0, -Math.PI / 2);
  return merge(group);
}

function sachetPrint() {
  return cv(
    'boveda',
    160,
    224,
    (g, w, h) => {
      g.fillStyle = '#f2f3f5';
      g.fillRect(0, 0, w, h);
      g.fillStyle = '#2f78b0';
      g.fillRect(0, 0, w, 40);
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      g.fillStyle = '#fff';
      fit(g, 'HUMI-PAK', w / 2, 21, 140, 24, 900);
      g.fillStyle = '#2f78b0';
      fit(g, '62%', w / 2, 96, 140, 54, 900);
      g.fillStyle = '#6a6f76';
      fit(g, 'wilgotność w słoiku', w / 2, 146, 146, 13, 500);
      fit(g, 'dwukierunkowa', w / 2, 166, 146, 13, 500);
      g.fillStyle = 'rgba(0,0,0,.08)';
      for (let x = 0; x < w; x += 6) g.fillRect(x, h - 14, 3, 14);
    },
    2,
  );
}

/** A stand-up pouch for powders. */
export function doypack(id: string, look: LabelLook): Group {
  const [w, h, d] = [0.09, 0.14, 0.045];
  const group = new Group();
  // A bottom seam of 0 keeps the foot almost square, so that the pouch can stand.
  const bag = pillowGeo(w, h, d, 0.12, 0);
  const { position } = bag.attributes;
  for (let i = 0; i < position.count; i++) {
    // The bag is still centred here, so its foot is at -h / 2. The three lowest rows of vertices
    // lie within 2 cm of it and spread by a quarter. The normals must be made anew afterwards,
    // since pillowGeo reckoned them for the narrower foot.
    if (position.getY(i) < 0.02 - h / 2) position.setZ(i, 1.25 * position.getZ(i));
  }
  bag.computeVertexNormals();
  // The label is wider than the pouch: its middle is enough, and the letters keep their width.
  const { uv } = bag.attributes;
  // Shrinks u from 0…1 to 0.26…0.74, which shows pixels 133 to 379 of 512. The title, at most 230
  // px wide about 256, fits inside; the leaves and the fine print fall outside.
  for (let i = 0; i < uv.count; i++) uv.setX(i, 0.5 + 0.48 * (uv.getX(i) - 0.5));
  const cream = M('#f2efe6', 0.5);
  // The id goes only into the key of the canvas, while the look decides what is painted. Two looks
  // under one id would ask for the same key.
  const print = crease(own({ map: bottleLabel(`${id}dp`, look), roughness: 0.4 }), 0.4);
  add(group, bag, [cream, cream, cream, cream, print, cream], 0, h / 2);
  add(group, roundBox(0.0882, 0.012, 0.004, 0.001, 2), M(look.color, 0.5), 0, h - 0.006);
  return merge(group);
}
