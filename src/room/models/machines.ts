// Equipment that runs: watering, dosing, air.
import { Group, PlaneGeometry, type Texture } from 'three';
import { NUTRIENTS } from '../../core/items';
import { dot } from '../plant/kit';
import { asGlass } from './glass';
import { add, cv, M, own, tiled } from './kit';
import { merge } from './merge';
import { fit, SERIF } from './print';
import { band, drum, lathe, ring, roundBox, tube } from './shapes';

/** Tank, controller and hose of the drip watering. */
export function dripKit(): Group {
  const group = new Group();
  const water = own({ color: '#3f86b0', roughness: 0.1, transparent: true, opacity: 0.6 });
  add(group, drum(0.114, 0.1164, 0.165, 0.002, 40), water, 0, 0.088, 0, 0, 0, 0, false);
  const wall = lathe(
    [
      [0, 0],
      [0.11, 0],
      [0.12, 0.012],
      [0.1176, 0.3],
      [0, 0.3],
    ],
    40,
    0.002,
  );
  const clear = own({ color: '#e4ecef', roughness: 0.3, transparent: true, opacity: 0.5, depthWrite: false });
  add(group, wall, asGlass(clear));
  const scale = own({ map: litreScale(), transparent: true, roughness: 0.6 });
  add(group, band(0.1182, 0.24, 0.5, 12), scale, 0, 0.135, 0, 0, 0, 0, false);
  add(group, drum(0.1224, 0.1224, 0.025, 0.003, 48), M('#24476a', 0.45), 0, 0.3);

  const grey = M('#d8dde0', 0.45);
  add(group, roundBox(0.11, 0.07, 0.05, 0.008), grey, 0, 0.3475);
  const glow = own({ color: '#10301c', emissive: '#4fcf7a', emissiveIntensity: 0.6, roughness: 0.3 });
  add(group, roundBox(0.05, 0.022, 0.002, 0.001, 2), glow, 0, 0.361, 0.0255, 0, 0, 0, false);
  for (const [i, color] of ['#c64a3a', '#9aa0a5', '#9aa0a5'].entries()) {
    add(
      group,
      drum(0.005, 0.005, 0.004, 0.001, 16),
      M(color, 0.5),
      0.018 * (i - 1),
      0.332,
      0.026,
      Math.PI / 2,
    );
  }
  const hose = M('#17181a', 0.5);
  for (let i = 0; i < 4; i++) {
    add(group, ring(0.055, 0.003, 32), hose, 0.127 + 0.004 * i, 0.12, 0, 0, 0.06 * i, Math.PI / 2);
  }
  const way: [number, number, number][] = [
    [0.03, 0.36, 0],
    [0.07, 0.38, 0],
    [0.15, 0.21, 0.02],
    [0.136, 0.17, 0],
  ];
  add(group, tube(way, 0.003, 28), hose);
  return merge(group);
}

function litreScale() {
  return cv('dripScale', 128, 256, (g) => {
    g.fillStyle = '#1d3d55';
    g.textBaseline = 'middle';
    for (let litre = 0; litre <= 15; litre++) {
      const y = 248 - 16 * litre;
      g.fillRect(40, y, litre % 5 ? 14 : 26, 2);
      if (litre % 5 || !litre) continue;
      g.font = 'bold 16px system-ui,Segoe UI,sans-serif';
      g.textAlign = 'right';
      g.fillText(`${litre} L`, 36, y);
    }
    g.textAlign = 'center';
    fit(g, 'OSTREL', 92, 30, 68, 22, 900, SERIF);
  });
}

/** The dosing unit: a pump for each of the grow, bloom and booster nutrients. */
export function doser(): Group {
  const group = new Group();
  add(group, roundBox(0.2, 0.12, 0.1, 0.01), M('#d8dde0', 0.45), 0, 0.065);
  add(group, roundBox(0.202, 0.03, 0.102, 0.0105, 3), M('#6f777d', 0.5), 0, 0.019);
  const lcd = doserScreen();
  const screen = own({ color: '#000', emissive: '#fff', emissiveMap: lcd, roughness: 0.25 });
  add(group, new PlaneGeometry(0.07, 0.03), screen, -0.055, 0.085, 0.0508, 0, 0, 0, false);
  const disc = asGlass(
    own({ color: '#eef3f5', roughness: 0.1, transparent: true, opacity: 0.35, depthWrite: false }),
  );
  for (const [i, id] of ['grow', 'bloom', 'pk'].entries()) {
    const { color } = NUTRIENTS[id];
    // The outermost just stays on the housing.
    const x = 0.041 * i - 0.002;
    add(group, drum(0.008, 0.008, 0.01, 0.001, 16), M(color, 0.5), x, 0.06, 0.055, Math.PI / 2);
    add(group, drum(0.018, 0.018, 0.012, 0.0015, 28), disc, x, 0.06, 0.056, Math.PI / 2, 0, 0, false);
    const way: [number, number, number][] = [
      [x, 0.075, 0.062],
      [x, 0.14, 0.05],
      [x, 0.15, -0.02],
      [x - 0.01, 0.1, -0.07],
      [x - 0.02, 0, -0.08],
    ];
    const hose = own({ color, roughness: 0.3, transparent: true, opacity: 0.8 });
    add(group, tube(way, 0.0022, 32, 6), hose, 0, 0, 0, 0, 0, 0, false);
  }
  for (const x of [-0.07, 0.07])
    add(group, roundBox(0.03, 0.008, 0.08, 0.002, 2), M('#1c1d1f', 0.7), x, 0.004);
  return merge(group);
}

function doserScreen() {
  return cv(
    'doserLcd',
    140,
    60,
    (g, w, h) => {
      g.fillStyle = '#0b140e';
      g.fillRect(0, 0, w, h);
      g.fillStyle = '#7de09a';
      g.font = 'bold 15px monospace';
      g.fillText('G 2.0 ml/l', 6, 20);
      g.fillText('B 1.5  P 0.5', 6, 44);
    },
    2,
  );
}

/** A carbon filter with its fan on top. */
export function carbonFilter(): Group {
  const group = new Group();
  const sheet = own({ map: tiled(perforation(), 3, 3), roughness: 0.45, metalness: 0.6 });
  add(group, band(0.1, 0.34, Math.PI, 40), sheet, 0, 0.18);
  const dark = M('#232527', 0.5, 0.5);
  for (const y of [0.01, 0.35]) add(group, drum(0.106, 0.106, 0.02, 0.002, 40), dark, 0, y);
  add(group, drum(0.05, 0.05, 0.04, 0.001, 32), dark, 0, 0.38);
  const white = M('#e6e8ea', 0.4);
  add(group, drum(0.075, 0.075, 0.13, 0.004, 40), white, 0, 0.465);
  for (const y of [0.405, 0.525]) add(group, drum(0.08, 0.08, 0.008, 0.001, 40), white, 0, y);
  const outlet = lathe(
    [
      [0.05, 0],
      [0.05, 0.03],
      [0.046, 0.03],
      [0.046, 0.004],
      [0, 0.004],
    ],
    32,
  );
  add(group, outlet, white, 0, 0.53);
  add(group, drum(0.045, 0.045, 0.002, 0, 24), dark, 0, 0.536);
  add(group, drum(0.014, 0.018, 0.014, 0.002, 20), white, 0, 0.542);
  for (let i = 0; i < 6; i++) {
    const turn = (i * Math.PI) / 3;
    const blade = new PlaneGeometry(0.03, 0.016).rotateX(-1).translate(0.028, 0, 0).rotateY(turn);
    add(group, blade, white, 0, 0.544);
  }
  add(group, roundBox(0.05, 0.03, 0.03, 0.004, 3), M('#1c1d1f', 0.6), 0.085, 0.465);
  const cable: [number, number, number][] = [
    [0.108, 0.465, 0],
    [0.135, 0.458, 0.004],
    [0.15, 0.42, 0.012],
    [0.138, 0.33, 0.02],
    [0.128, 0.245, 0.016],
  ];
  add(group, tube(cable, 0.002, 28, 6), M('#1c1d1f', 0.6));
  add(group, roundBox(0.014, 0.03, 0.02, 0.004, 2), M('#1c1d1f', 0.6), 0.127, 0.235, 0.016, 0, 0, -0.1);
  return merge(group);
}

function perforation() {
  return cv('perf', 256, 128, (g, w, h) => {
    g.fillStyle = '#3a3c3f';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#0d0d0e';
    for (let y = 3, row = 0; y < h; y += 7, row++) {
      for (let x = row % 2 ? 7 : 3.5; x < w; x += 7) dot(g, x, y, 2);
    }
  });
}

/** A dehumidifier with its water tank in front. */
export function dehumidifier(): Group {
  const [w, h, d] = [0.27, 0.38, 0.18];
  const group = new Group();
  const front = d / 2;
  const tank = 0.27 * h;
  add(group, roundBox(w, h - 0.006, d, 0.03), M('#eef0f1', 0.4), 0, h / 2 + 0.003);
  const grille = own({ map: outletGrille(), roughness: 0.6 });
  add(group, new PlaneGeometry(0.7 * w, 0.6 * d), grille, 0, h + 0.0006, 0, -Math.PI / 2, 0, 0, false);
  add(group, roundBox(0.84 * w, 0.36 * h, 0.008, 0.004, 3), M('#dfe3e6', 0.4), 0, tank, front);
  add(group, roundBox(0.3 * w, 0.025, 0.004, 0.002, 2), M('#a9cfe0', 0.15), 0, tank - 0.025, front + 0.003);
  add(group, roundBox(0.5 * w, 0.05, 0.006, 0.003, 3), M('#1f2225', 0.35), 0, 0.82 * h, front);
  const glow = own({ color: '#0a1a22', emissive: '#59c2e8', emissiveIntensity: 0.8, roughness: 0.3 });
  add(group, new PlaneGeometry(0.04, 0.018), glow, -0.03, 0.82 * h, front + 0.0036, 0, 0, 0, false);
  add(
    group,
    roundBox(0.08, 0.016, 0.002, 0.001, 2),
    M('#8f979c', 0.7),
    0,
    tank + 0.18 * h - 0.05,
    front + 0.0036,
  );
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      add(
        group,
        drum(0.012, 0.012, 0.008, 0.001, 12),
        M('#1c1d1f', 0.7),
        x * (w / 2 - 0.03),
        0.004,
        z * (d / 2 - 0.03),
      );
    }
  }
  return merge(group);
}

function outletGrille(): Texture {
  return cv('grille', 128, 64, (g, w, h) => {
    g.fillStyle = '#d4d8db';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#5a5f63';
    for (let x = 2; x < w; x += 8) g.fillRect(x, 4, 4, h - 8);
  });
}
