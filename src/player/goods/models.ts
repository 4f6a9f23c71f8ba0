// Models of the goods that have none of their own among the room's models. Metres; the origin is the middle of the
// bottom, the front faces +z. Each call gives a new model; materials are shared.
import { DoubleSide, Group } from 'three';
import { copyOf } from '../../room/models/copies';
import { asGlass } from '../../room/models/glass';
import { add, cv, M, own, tiled } from '../../room/models/kit';
import { merge } from '../../room/models/merge';
import { cyl, drum, lathe, ring, roundBox } from '../../room/models/shapes';

/** A printed box. */
export function pack(w: number, h: number, d: number, col: string, text: string, fg = '#1d1a16'): Group {
  return copyOf(`pack:${w}:${h}:${d}:${col}:${fg}:${text}`, () => {
    const group = new Group();
    const plain = M(col, 0.75);
    const front = own({ map: labelTex(text, col, fg), roughness: 0.7 });
    add(group, roundBox(w, h, d, 0.002, 2), [plain, plain, plain, plain, front, plain], 0, h / 2);
    return merge(group);
  });
}

/** A bottle with its label all around. */
export function bottle(r: number, h: number, col: string, text: string, cap = '#2b2b2b'): Group {
  return copyOf(`bottle:${r}:${h}:${col}:${cap}:${text}`, () => {
    const group = new Group();
    const label = own({ map: tiled(labelTex(text, col, '#fff', 84), 2), roughness: 0.5 });
    // There is a label in front and one behind, each no wider than one sees at once.
    add(group, cyl(r, r, 0.8 * h, 28, true), label, 0, 0.4 * h, 0, 0, -Math.PI / 2);
    const neck = lathe(
      [
        [0, 0],
        [r, 0],
        [r, 0.0005],
        [r, 0.8 * h],
        [0.45 * r, 0.92 * h],
        [0, 0.92 * h],
      ],
      28,
    );
    add(group, neck.scale(0.995, 1, 0.995), M(col, 0.5));
    add(group, drum(0.42 * r, 0.42 * r, 0.08 * h, 0.001, 20), M(cap, 0.6), 0, 0.96 * h);
    return merge(group);
  });
}

const glass = (color: string, opacity = 0.38) =>
  asGlass(
    own({
      color,
      opacity,
      roughness: 0.05,
      metalness: 0.15,
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
      // With a pass for each side the renderer would look the shader up twice for every bong, in every frame.
      forceSinglePass: true,
    }),
  );

const metal = (color: string) => M(color, 0.35, 0.8);

/** A water pipe of the height H, the water in it. */
export function bong(col: string, H: number): Group {
  return copyOf(`bong:${col}:${H}`, () => {
    const k = H / 0.35;
    const wide = Math.min(1.15, 0.8 + 0.2 * k);
    const group = new Group();
    const water = own({
      color: '#5ab8e8',
      roughness: 0.1,
      transparent: true,
      opacity: 0.45,
      depthWrite: false,
    });
    const thin = [0, 0, 0, false] as const;
    add(group, cyl(0.05, 0.054, 0.045 * k, 28), water, 0, 0.025 * k, 0, ...thin);
    const profile: [number, number][] = [
      [0.001, 0],
      [0.055, 0],
      [0.065, 0.03],
      [0.062, 0.07],
      [0.04, 0.1],
      [0.024, 0.125],
      [0.022, 0.33],
      [0.03, 0.35],
    ];
    const body = lathe(
      profile.map(([r, y]) => [r * wide, y * k]),
      32,
    );
    const coloured = glass(col, 0.42);
    add(group, body, coloured, 0, 0, 0, ...thin).renderOrder = 1;
    add(group, ring(0.03 * wide, 0.0018, 32, 8), coloured, 0, 0.35 * k - 0.001, 0, ...thin).renderOrder = 1;
    const lean = [0, 0, -0.8, false] as const;
    const stem = glass(col, 0.5);
    add(group, cyl(0.008, 0.008, 0.09, 16, true), stem, 0.035, 0.085 * k, 0, ...lean).renderOrder = 1;
    const bowl = glass(col, 0.55);
    const top = 0.085 * k + 0.03;
    add(group, cyl(0.018, 0.008, 0.022, 20, true), bowl, 0.068, top, 0, ...lean).renderOrder = 1;
    return merge(group);
  });
}

export function grinder(col: string): Group {
  return copyOf(`grinder:${col}`, () => {
    const r = 0.0325;
    const group = new Group();
    const knurled = own({ map: knurl(col), roughness: 0.35, metalness: 0.8 });
    const dark = metal('#2f3540');
    add(group, cyl(r, r, 0.018, 36, true), knurled, 0, 0.035);
    add(group, drum(r, r, 0.02, 0.001, 36).scale(0.99, 1, 0.99), dark, 0, 0.035);
    add(group, drum(r, r, 0.024, 0.0012, 36), metal('#8a93a3'), 0, 0.012);
    return merge(group);
  });
}

const knurl = (col: string) =>
  tiled(
    cv(`knurl:${col}`, 128, 32, (g, w, h) => {
      g.fillStyle = '#3d4450';
      g.fillRect(0, 0, w, h);
      g.fillStyle = col;
      for (let x = 0; x < w; x += 4) g.fillRect(x, 0, 2, h);
    }),
    3,
  );

/** A little jar of filters. */
export function filterJar(col: string): Group {
  return copyOf(`filters:${col}`, () => {
    const group = new Group();
    const rolls = own({ map: filters(col), roughness: 0.8 });
    add(group, cyl(0.023, 0.023, 0.04, 28), rolls, 0, 0.022);
    const clear = own({
      color: '#eef2f2',
      roughness: 0.2,
      transparent: true,
      opacity: 0.3,
      depthWrite: false,
    });
    add(group, cyl(0.026, 0.026, 0.05, 28), asGlass(clear), 0, 0.025, 0, 0, 0, 0, false);
    add(group, drum(0.028, 0.028, 0.012, 0.001, 28), M(col, 0.5), 0, 0.056);
    return merge(group);
  });
}

/** Filters standing side by side in two layers. */
function filters(col: string) {
  const print = cv(`filters:${col}`, 64, 128, (g, w, h) => {
    g.fillStyle = col;
    g.fillRect(0, 0, w, h);
    for (const [x, y] of [
      [0, 0],
      [32, 0],
      [0, 64],
      [32, 64],
    ]) {
      const round = g.createLinearGradient(x, 0, x + 32, 0);
      round.addColorStop(0, 'rgba(0,0,0,.55)');
      round.addColorStop(0.35, 'rgba(255,255,255,.16)');
      round.addColorStop(1, 'rgba(0,0,0,.55)');
      g.fillStyle = round;
      g.fillRect(x, y, 32, 64);
      g.fillStyle = 'rgba(240,232,214,.75)';
      g.fillRect(x + 2, y + 2, 28, 5);
    }
  });
  return tiled(print, 11);
}

const FONT = 'system-ui, sans-serif';

/** Up to three lines of text, as large as they fit into so many of the 128 pixels. */
function labelTex(text: string, bg: string, fg: string, width = 118) {
  return cv(
    `unit:${bg}:${fg}:${width}:${text}`,
    128,
    160,
    (g, w, h) => {
      g.fillStyle = bg;
      g.fillRect(0, 0, w, h);
      g.fillStyle = 'rgba(255,255,255,.12)';
      g.fillRect(0, 0, w, 18);
      g.fillStyle = fg;
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      const lines = text.split('\n');
      g.font = `bold 26px ${FONT}`;
      const widest = Math.max(...lines.map((line) => g.measureText(line).width));
      const size = Math.max(11, Math.min(26, Math.floor((26 * width) / widest)));
      g.font = `bold ${size}px ${FONT}`;
      lines.forEach((line, i) => {
        g.fillText(line, w / 2, 80 + (i - (lines.length - 1) / 2) * size * 1.15);
      });
    },
    2,
  );
}
