/*
 * Builds the smoking accessories as groups of simple solids, in metres, standing on y = 0. The
 * exported functions pass a key and a builder to `copyOf`; the builder places its parts with `add`
 * and ends with `merge`. Prints are painted on canvases that have keys too. A key therefore has to
 * name whatever changes the result, which here is the colour.
 */
import {
  BoxGeometry,
  CatmullRomCurve3,
  DoubleSide,
  ExtrudeGeometry,
  Group,
  Path,
  Shape,
  ShapeGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { copyOf } from './copies';
import { asGlass, glassM } from './glass';
import { add, cv, imgTex, M, own } from './kit';
import { merge } from './merge';
import { fit, grain, leaf, SERIF } from './print';
import { band, cyl, drum, roundBox } from './shapes';

/**
 * The default colour gives the key `lighter:#e85d4a`. A new parameter of the builder has to enter
 * the key too, or two variants would share one model.
 */
export function lighterModel(color = '#e85d4a'): Group {
  return copyOf(`lighter:${color}`, () => lighter(color));
}

export function trayModel(color = '#c9a35b'): Group {
  return copyOf(`tray:${color}`, () => tray(color));
}

/** A pack of rolling papers: the white ones for the id `papers`, the unbleached ones for any other. */
export function papersModel(id: string): Group {
  // Unknown ids share the single key `papersBr`, so they add no entries of their own.
  return id === 'papers' ? copyOf('papers', whitePapers) : copyOf('papersBr', unbleachedPapers);
}

/** A tube of six ready-made cones. */
export function conesModel(color = '#f4f0e6'): Group {
  return copyOf(`cones:${color}`, () => cones(color));
}

function lighter(color: string) {
  const [w, h, d] = [0.025, 0.07, 0.012];
  const group = new Group();
  // Without depth writing the gas does not hide transparent surfaces that are drawn after it, such
  // as the shell around it. The block spans about 3 to 42 mm of the 70 mm body.
  const gas = own({ color: '#d8e6f0', roughness: 0.2, transparent: true, opacity: 0.35, depthWrite: false });
  add(group, roundBox(0.86 * w, 0.55 * h, 0.6 * d, 0.003, 2), gas, 0, 0.32 * h, 0, 0, 0, 0, false);
  const shell = own({ color, roughness: 0.25, transparent: true, opacity: 0.88 });
  add(group, roundBox(w, h, d, 0.005), asGlass(shell), 0, h / 2);
  const metal = M('#c7cbcf', 0.25, 0.9);
  // The hood steps down on the right, where the thumb presses the button.
  add(group, roundBox(0.55 * w, 0.014, 0.95 * d, 0.002, 3), metal, -0.175 * w, h + 0.005);
  // Centred on the top of the shell, so half of its 4 mm is sunk. Its left edge, at -0.45 w, is
  // flush with that of the hood.
  add(group, roundBox(0.9 * w, 0.004, 0.95 * d, 0.0015, 2), metal, 0, h);
  // The spark wheel: the quarter turn about z lays its axis along x. Its centre is 1 mm above the
  // hood's top at 82 mm, so the lower part is buried in the hood.
  add(
    group,
    drum(0.0042, 0.0042, 0.006, 0.0005, 20),
    M('#55595d', 0.5, 0.8),
    -0.004,
    0.083,
    0,
    0,
    0,
    Math.PI / 2,
  );
  // Its underside, at 71.5 mm, dips half a millimetre into the metal plate so that no gap shows.
  add(group, roundBox(0.01, 0.005, 0.008, 0.0015, 3), M('#17181a', 0.5), 0.007, 0.074);
  return merge(group);
}

const TRAY = { w: 0.27, d: 0.17, h: 0.016, corner: 0.018 };

function tray(color: string) {
  const { w, d, h, corner } = TRAY;
  const group = new Group();
  const metal = M(color, 0.3, 0.85);
  const base = new ShapeGeometry(outline(new Shape(), w - 0.006, d - 0.006, corner));
  const { position, uv } = base.attributes;
  for (let i = 0; i < position.count; i++) {
    // ShapeGeometry uses the coordinates themselves as uv, here metres, which would show only a
    // speck of the print. Dividing by the tray's size and adding a half gives 0.011 to 0.989
    // across the width. The shape is still upright, so its depth is read from y.
    uv.setXY(i, position.getX(i) / w + 0.5, position.getY(i) / d + 0.5);
  }
  const print = own({ map: trayPrint(), roughness: 0.35, metalness: 0.5 });
  // Half a millimetre above the 2 mm plate, since two faces at the same height would flicker. The
  // quarter turn about x sends the shape's y to -z and an extrusion's depth upwards.
  add(group, base, print, 0, 0.0025, 0, -Math.PI / 2, 0, 0, false);

  const rim = outline(new Shape(), w, d, corner);
  // The hole leaves a wall of 3 mm; its corner is smaller by the same 3 mm, 0.015 against 0.018,
  // to keep the wall about as thick in the bends.
  rim.holes.push(outline(new Path(), w - 0.006, d - 0.006, 0.015));
  const solid = { bevelEnabled: false, curveSegments: 6 };
  add(group, new ExtrudeGeometry(rim, { ...solid, depth: h }), metal, 0, 0, 0, -Math.PI / 2);
  const plate = outline(new Shape(), w, d, corner);
  add(group, new ExtrudeGeometry(plate, { ...solid, depth: 0.002 }), metal, 0, 0, 0, -Math.PI / 2);
  // Forty divisions give 41 points, the last equal to the first. It is cut off because the curve
  // below closes itself and a doubled point would spoil its tangent there.
  const edge = outline(new Path(), w, d, corner).getSpacedPoints(40).slice(0, 40);
  // Uses (x, h, -y), the same mapping as the quarter turn of the rim, so the bead follows the
  // rim's upper edge.
  const way = new CatmullRomCurve3(
    edge.map((p) => new Vector3(p.x, h, -p.y)),
    true,
  );
  add(group, new TubeGeometry(way, 120, 0.0022, 8, true), M(color, 0.25, 0.9));
  return merge(group);
}

/** A rectangle around the origin with round corners. */
function outline<T extends Path>(path: T, width: number, depth: number, corner: number): T {
  // Runs anticlockwise from the left end of the lower side. The bends are quadratic curves with
  // the rectangle's corner as control point, not true arcs. `corner` must not exceed half the
  // shorter side, or the straight parts would run backwards; with 0.27 and 0.018 the lower side
  // goes from -0.117 to 0.117.
  const x = width / 2;
  const y = depth / 2;
  path.moveTo(corner - x, -y);
  path.lineTo(x - corner, -y);
  path.quadraticCurveTo(x, -y, x, corner - y);
  path.lineTo(x, y - corner);
  path.quadraticCurveTo(x, y, x - corner, y);
  path.lineTo(corner - x, y);
  path.quadraticCurveTo(-x, y, -x, y - corner);
  path.lineTo(-x, corner - y);
  path.quadraticCurveTo(-x, -y, corner - x, -y);
  return path;
}

/**
 * 512 by 320 is close to the tray's 0.27 by 0.17, so the print is hardly stretched. The tray's
 * colour plays no part in it and is absent from the key.
 */
function trayPrint() {
  return cv(
    'traypr',
    512,
    320,
    (g, w, h) => {
      const green = g.createLinearGradient(0, 0, w, h);
      green.addColorStop(0, '#1d3b2c');
      green.addColorStop(1, '#0f2219');
      g.fillStyle = green;
      g.fillRect(0, 0, w, h);
      g.globalAlpha = 0.9;
      for (let i = 0; i < 9; i++) {
        const row = Math.floor(i / 3);
        // Each row starts 30 px further right, and three leaves to a row make the two colours
        // alternate downwards too. Leaf 5 stands at 480, 190; leaf 8 has its middle at x = 510, so
        // the canvas edge cuts it.
        leaf(g, 50 + 200 * (i % 3) + 30 * row, 90 + 100 * row, 46, i % 2 ? '#c9a35b' : '#a8873f');
      }
      // Back to full opacity, or the frame and the lettering would be translucent as well.
      g.globalAlpha = 1;
      g.strokeStyle = '#c9a35b';
      g.lineWidth = 6;
      g.strokeRect(14, 14, w - 28, h - 28);
      g.fillStyle = '#e8d29a';
      g.font = `900 34px ${SERIF}`;
      g.textAlign = 'center';
      g.fillText('VALTROP', 256, 172);
    },
    2,
  );
}

const PACK = [0.046, 0.07, 0.009] as const;

function whitePapers() {
  const group = new Group();
  const front = own({ map: imgTex('img/cbs-paczka.webp'), roughness: 0.7 });
  const cream = M('#efe3c4', 0.8);
  const navy = M('#1d2233', 0.8);
  // A box takes its materials in the order +x, -x, +y, -y, +z, -z, so the fifth is the front.
  add(group, new BoxGeometry(...PACK), [cream, cream, navy, navy, front, navy], 0, PACK[1] / 2);
  return merge(group);
}

function unbleachedPapers() {
  const [w, h, d] = PACK;
  const group = new Group();
  const box = new BoxGeometry(w, h, d);
  const kraft = M('#a87f53', 0.85);
  const front = own({ map: unbleachedPrint(), roughness: 0.85 });
  add(group, box, [kraft, kraft, kraft, kraft, front, kraft], 0, h / 2);
  // A pale strip 1.5 mm high resting on the box, a little smaller so that a kraft edge stays
  // visible.
  add(group, new BoxGeometry(0.98 * w, 0.0015, 0.9 * d), M('#f4efe3', 0.9), 0, h + 0.00075);
  return merge(group);
}

function unbleachedPrint() {
  return cv(
    'papBr',
    128,
    192,
    (g, w, h) => {
      const ink = '#4a2f1a';
      g.fillStyle = '#b48a5e';
      g.fillRect(0, 0, w, h);
      // Comes before the ink, so the grain stays under the lettering.
      grain(g, w, h, 0.06, 1500, 3);
      g.fillStyle = g.strokeStyle = ink;
      g.textAlign = 'center';
      // At most 98 px around x = 64 reaches from 15 to 113, which stays inside the frame at 10 and
      // 118.
      fit(g, 'NATURA', 64, 44, 98, 28, 900, SERIF);
      g.lineWidth = 2;
      g.strokeRect(10, 10, w - 20, h - 20);
      leaf(g, 64, 112, 28, ink);
      // Set again so that the texts do not depend on the fill style `leaf` leaves behind.
      g.fillStyle = ink;
      fit(g, 'NIEBIELONE', 64, 146, 98, 13);
      fit(g, 'KING SIZE · 32', 64, 166, 98, 13);
    },
    2,
  );
}

function cones(color: string) {
  const r = 0.02;
  const h = 0.125;
  const group = new Group();
  // The cones are open shells, so their inner sides need drawing too.
  const paper = own({ color, roughness: 0.85, side: DoubleSide });
  for (let i = 0; i < 6; i++) {
    // Nested cones, each 6 mm above the last: the lowest starts at 6 mm, the highest ends at 121
    // mm, below the cap's top at 125 mm.
    add(group, cyl(0.0045, 0.016, 0.085, 20, true), paper, 0, 0.006 * (i + 1) + 0.0425);
  }
  add(group, drum(0.0045, 0.0045, 0.02, 0.0004, 12), M('#d8c7a0', 0.9), 0, 0.012);
  const black = M('#17181a', 0.5);
  add(group, drum(0.0215, 0.0215, 0.016, 0.001, 28), black, 0, h - 0.008);
  add(group, drum(r + 0.0005, r + 0.0005, 0.003, 0.0005, 28), black, 0, 0.0015);
  // The glass ends at 115 mm, 6 mm inside the cap, which hides its open rim. Radii grow outwards:
  // glass 20 mm, label 20.8 mm, cap 21.5 mm.
  add(group, cyl(r, r, h - 0.01, 32, true), glassM('#ffffff', 0.22), 0, (h - 0.01) / 2, 0, 0, 0, 0, false);
  const label = own({ map: conesLabel(color), roughness: 0.5 });
  add(group, band(0.0208, 0.04, 0.55 * Math.PI), label, 0, 0.0775, 0, 0, 0, 0, false);
  return merge(group);
}

function conesLabel(color: string) {
  // The title is painted in the colour of the cones, so the key carries it.
  return cv(
    `coneLab${color}`,
    256,
    96,
    (g, w, h) => {
      g.fillStyle = '#1f1f22';
      g.fillRect(0, 0, w, h);
      g.textAlign = 'center';
      // Makes 30 and 66 the middles of the two lines, whatever size `fit` settles on.
      g.textBaseline = 'middle';
      g.fillStyle = color;
      fit(g, 'CONES', 128, 30, 140, 30, 900);
      g.fillStyle = '#bbb';
      fit(g, 'KING SIZE · 6 szt.', 128, 66, 150, 16, 700);
    },
    2,
  );
}
