// What makes the room a nice place.
import {
  CatmullRomCurve3,
  CircleGeometry,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  PlaneGeometry,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { dot, soilTex } from '../plant/kit';
import { asGlass, glassM } from './glass';
import { add, cv, M, own, tiled } from './kit';
import { merge } from './merge';
import { rngOf, tagPrint } from './print';
import { drum, lathe, roundBox, tube } from './shapes';

/** Position, radius and how much the blob is drawn out. */
const WAX = [
  [0, 0.175, 0, 0.04, 0.4],
  [0.008, 0.215, 0.01, 0.018, 1.3],
  [-0.012, 0.27, -0.004, 0.022, 1],
  [0.006, 0.33, 0.004, 0.012, 1.2],
];

export function lavaLamp(): Group {
  const group = new Group();
  const metal = M('#9aa0a6', 0.3, 0.9);
  const foot = lathe(
    [
      [0, 0],
      [0.075, 0],
      [0.074, 0.01],
      [0.045, 0.15],
      [0.043, 0.16],
      [0, 0.16],
    ],
    40,
  );
  add(group, foot, metal);
  const wax = own({ color: '#ffd03a', emissive: '#ff9a1a', emissiveIntensity: 1.1, roughness: 0.5 });
  for (const [x, y, z, radius, stretch] of WAX) {
    add(group, new SphereGeometry(radius, 20, 14).scale(1, stretch, 1), wax, x, y, z, 0, 0, 0, false);
  }
  const glow = own({
    color: '#ff7a3a',
    emissive: '#c8401a',
    emissiveIntensity: 0.55,
    roughness: 0.08,
    transparent: true,
    opacity: 0.62,
    depthWrite: false,
  });
  const bottle = lathe(
    [
      [0.043, 0.16],
      [0.05, 0.2],
      [0.058, 0.27],
      [0.05, 0.33],
      [0.035, 0.38],
      [0.03, 0.385],
      [0, 0.385],
    ],
    40,
  );
  add(group, bottle, asGlass(glow), 0, 0, 0, 0, 0, 0, false);
  const cap = lathe(
    [
      [0.03, 0.383],
      [0.034, 0.383],
      [0.022, 0.43],
      [0, 0.432],
    ],
    32,
  );
  add(group, cap, metal);
  return merge(group);
}

export function boombox(): Group {
  const group = new Group();
  const [w, h, d] = [0.52, 0.27, 0.13];
  const front = d / 2;
  const top = h - 0.04;
  const chrome = M('#c9cdd1', 0.2, 0.9);
  const black = M('#141517', 0.45);
  add(group, roundBox(w, h, d, 0.025), M('#2a2c30', 0.45), 0, h / 2);
  add(group, roundBox(0.98 * w, 0.05, 1.02 * d, 0.006, 2), chrome, 0, top);
  const grille = own({ map: speakerGrille(), roughness: 0.6, metalness: 0.3 });
  for (const x of [-0.165, 0.165]) {
    add(group, new TorusGeometry(0.075, 0.006, 10, 40), chrome, x, 0.11, front);
    add(
      group,
      drum(0.074, 0.074, 0.004, 0.001, 40).rotateX(Math.PI / 2),
      grille,
      x,
      0.11,
      front,
      0,
      0,
      0,
      false,
    );
    add(group, new TorusGeometry(0.025, 0.004, 8, 28), chrome, x, top, front + 0.002);
    add(group, new CircleGeometry(0.024, 24), grille, x, top, front + 0.0022, 0, 0, 0, false);
  }
  add(group, roundBox(0.13, 0.085, 0.008, 0.004, 3), black, 0, 0.105, front);
  add(group, roundBox(0.09, 0.052, 0.004, 0.002, 2), M('#efe6cf', 0.6), 0, 0.105, front + 0.003);
  for (const x of [-0.02, 0.02]) {
    add(group, new CircleGeometry(0.008, 20), black, x, 0.107, front + 0.0052, 0, 0, 0, false);
  }
  add(
    group,
    roundBox(0.11, 0.065, 0.004, 0.002, 2),
    glassM('#cfe0e6', 0.25),
    0,
    0.105,
    front + 0.006,
    0,
    0,
    0,
    false,
  );
  const glow = own({ color: '#0a1a26', emissive: '#7dd0ff', emissiveIntensity: 0.5, roughness: 0.3 });
  add(group, roundBox(0.11, 0.02, 0.003, 0.001, 2), glow, 0, top, front + 0.002, 0, 0, 0, false);
  for (let i = 0; i < 6; i++)
    add(group, roundBox(0.022, 0.012, 0.02, 0.003, 2), black, 0.026 * (i - 2.5), h + 0.003, 0.03);
  const grip: [number, number, number][] = [
    [-0.2, 0.27, 0],
    [-0.19, 0.33, 0],
    [0.19, 0.33, 0],
    [0.2, 0.27, 0],
  ];
  add(group, tube(grip, 0.009, 40, 10), chrome);
  const lean = 0.45;
  const [ax, ay] = [0.23 + 0.16 * Math.sin(lean), h + 0.16 * Math.cos(lean)];
  add(group, drum(0.0012, 0.002, 0.32, 0, 8), chrome, ax, ay, -0.04, 0, 0, -lean);
  for (const x of [-0.22, 0.22]) add(group, roundBox(0.04, 0.012, 0.104, 0.003, 2), black, x, 0.006);
  return merge(group);
}

function speakerGrille() {
  return cv('spkgrill', 128, 128, (g, w, h) => {
    g.fillStyle = '#18191b';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#3a3c40';
    for (let y = 3, row = 0; y < h; y += 6, row++) {
      for (let x = row % 2 ? 6 : 3; x < w; x += 6) dot(g, x, y, 1.6);
    }
  });
}

export function cactus(): Group {
  const group = new Group();
  const pot = lathe(
    [
      [0, 0],
      [0.07, 0],
      [0.072, 0.008],
      [0.09, 0.12],
      [0.098, 0.124],
      [0.098, 0.14],
      [0.088, 0.14],
      [0.086, 0.126],
      [0, 0.125],
    ],
    40,
    0.002,
  );
  add(group, pot, M('#a9603d', 0.8));
  const soil = own({ color: '#5e4a36', bumpMap: soilTex(), bumpScale: 6, roughness: 1 });
  add(group, drum(0.087, 0.087, 0.004, 0, 32), soil, 0, 0.128);
  const print = tiled(spines(), 1);
  // Half a rib, which brings the spines onto the ridges.
  print.offset.x = 1 / 16;
  const skin = own({ map: print, roughness: 0.6 });
  add(group, column(0.04, 0.32), skin, 0, 0.13 + 0.16);
  add(group, drum(0.022, 0.026, 0.05, 0.001, 24), skin, 0.06, 0.27, 0, 0, 0, -Math.PI / 2);
  add(group, new SphereGeometry(0.0235, 20, 12), skin, 0.085, 0.27);
  add(group, column(0.024, 0.12), skin, 0.085, 0.325);
  add(group, new SphereGeometry(0.012, 14, 10), M('#e05a8a', 0.6), 0.085, 0.4);
  return merge(group);
}

/** A cactus standing about its origin: eight ribs and a rounded top. */
function column(radius: number, height: number) {
  const geometry = new CylinderGeometry(radius, radius, height, 64, 16);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const up = crowded(position.getY(i) / height + 0.5);
    const y = (up - 0.5) * height;
    if (Math.hypot(x, z) < 1e-6) {
      position.setY(i, up > 0.5 ? y + 0.5 * radius : y);
      continue;
    }
    const crown = Math.max(0, (up - 0.85) / 0.15);
    const round = Math.sqrt(Math.max(0, 1 - crown * crown));
    const out = (1 + 0.1 * Math.cos(8 * Math.atan2(z, x))) * Math.max(0.15, round);
    position.setXYZ(i, x * out, y + 0.4 * radius * crown, z * out);
  }
  geometry.computeVertexNormals();
  return geometry;
}

/** Moves the rings of a column up into its round top; the lower half of them is enough for the rest. */
function crowded(up: number) {
  return up <= 0.5 ? up * 1.7 : 0.85 + 0.15 * Math.sin((up - 0.5) * Math.PI);
}

function spines() {
  return cv('spines', 256, 256, (g, w, h) => {
    g.fillStyle = '#3e6b3a';
    g.fillRect(0, 0, w, h);
    for (let x = 0; x < w; x += 32) {
      const rib = g.createLinearGradient(x, 0, x + 32, 0);
      rib.addColorStop(0, 'rgba(0,0,0,.25)');
      rib.addColorStop(0.5, 'rgba(255,255,255,.08)');
      rib.addColorStop(1, 'rgba(0,0,0,.25)');
      g.fillStyle = rib;
      g.fillRect(x, 0, 32, h);
    }
    g.strokeStyle = '#ece6cb';
    g.lineWidth = 1;
    for (let x = 16; x < w; x += 32) {
      for (let y = 6; y < h; y += 14) {
        g.fillStyle = '#d9d2b8';
        dot(g, x, y, 2.4);
        g.beginPath();
        for (let i = 0; i < 5; i++) {
          const angle = (i * 2 * Math.PI) / 5;
          g.moveTo(x, y);
          g.lineTo(x + 6 * Math.cos(angle), y + 6 * Math.sin(angle));
        }
        g.stroke();
      }
    }
  });
}

const BULBS = 60;

/** A demijohn with a string of lights in it. */
export function fairyLights(): Group {
  const group = new Group();
  const string = garland();
  add(group, new TubeGeometry(string, 180, 0.0012, 5), M('#b08a3a', 0.4, 0.7));
  add(group, drum(0.03, 0.026, 0.035, 0.002, 24), M('#b98d5c', 0.9), 0, 0.375);
  const jar = lathe(
    [
      [0, 0.002],
      [0.1, 0.002],
      [0.13, 0.04],
      [0.14, 0.12],
      [0.125, 0.22],
      [0.07, 0.29],
      [0.03, 0.31],
      [0.026, 0.36],
      [0.031, 0.37],
      [0, 0.37],
    ],
    40,
  );
  add(group, jar, glassM('#cfe6da', 0.28), 0, 0, 0, 0, 0, 0, false);
  merge(group);

  const light = own({ color: '#ffd9a0', emissive: '#ffb347', emissiveIntensity: 3 });
  const bulbs = new InstancedMesh(new SphereGeometry(0.0045, 8, 6), light, BULBS);
  bulbs.userData.noStyle = true;
  const at = new Vector3();
  const pose = new Matrix4();
  for (let i = 0; i < BULBS; i++) {
    string.getPoint(i / (BULBS - 1), at);
    bulbs.setMatrixAt(i, pose.makeTranslation(at));
  }
  group.add(bulbs);
  return group;
}

/** The way of the wire, down and outwards. The same for every jar. */
function garland() {
  const r = rngOf(4242);
  const points: Vector3[] = [];
  for (let i = 0; i < 48; i++) {
    const angle = 0.95 * i;
    const away = Math.min(0.11, 0.03 + 0.004 * i) * (0.75 + 0.25 * r());
    const y = Math.max(0.02, 0.3 - 0.0058 * i + (r() - 0.5) * 0.02);
    points.push(new Vector3(away * Math.cos(angle), y, away * Math.sin(angle)));
  }
  return new CatmullRomCurve3(points);
}

/** A rolled-up poster. */
export function posterTube(): Group {
  const group = new Group();
  const flat = Math.PI / 2;
  add(group, drum(0.03, 0.03, 0.62, 0.0005, 28), M('#b28a5a', 0.85), 0, 0.032, 0, 0, 0, flat);
  for (const x of [-0.31, 0.31])
    add(group, drum(0.032, 0.032, 0.02, 0.002, 28), M('#e9e5da', 0.5), x, 0.032, 0, 0, 0, flat);
  const label = own({ map: tagPrint('posterlab', 'PLAKAT', 20, '#2b2b2b', '#f4f0e6'), roughness: 0.7 });
  add(group, new PlaneGeometry(0.12, 0.05), label, 0, 0.0625, 0, -flat, 0, 0, false);
  return merge(group);
}
