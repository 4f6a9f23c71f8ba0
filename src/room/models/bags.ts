/*
 * Models a soil bag and a seed pack out of a pillow shape, sealed edges and a label painted on a
 * canvas. Both public builders go through `copyOf`, so a model is built once for its key and later
 * calls get copies that share its materials. The label has a cache of its own in `cv`, under the
 * same key text; a changed look under a used key is therefore not painted again.
 */
import { Group } from 'three';
import { copyOf } from './copies';
import { add, cv, M, own } from './kit';
import { merge } from './merge';
import { fit, grain, leaf, rngOf, SERIF } from './print';
import { crease } from './relief';
import { pillowGeo, roundBox } from './shapes';

/**
 * `bg` is the ground of the label and the colour of the film, `band` that of the stripe, the
 * volume box and the sticker. What is written on those three is written in `bg`, so the two
 * colours have to contrast; `ink` only has to be legible on `bg`.
 */
export interface SoilLook {
  bg: string;
  band: string;
  ink: string;
  brand: string;
  title: string;
  sub: string;
  vol: string;
  tag?: string;
  perlite?: boolean;
}

/** By the keys of `SOILS`. */
export const SOIL_LOOK: Record<string, SoilLook> = {
  cheap: {
    bg: '#e8c53a',
    band: '#c8362b',
    ink: '#1d1a14',
    brand: 'OGRÓDEK',
    title: 'ZIEMIA',
    sub: 'ogrodowa · ekonomiczna',
    vol: '20 L',
    tag: 'PROMOCJA',
  },
  uni: {
    bg: '#2f6b3a',
    band: '#e6d9a8',
    ink: '#f4eedd',
    brand: 'OSTREL',
    title: 'UNIWERSALNA',
    sub: 'PLUS · z nawozem startowym',
    vol: '20 L',
  },
  light: {
    bg: '#eef0ec',
    band: '#3e7fb0',
    ink: '#1d2a33',
    brand: 'OSTREL',
    title: 'LIGHT MIX',
    sub: 'z perlitem · przewiewna',
    vol: '20 L',
    perlite: true,
  },
  super: {
    bg: '#18181a',
    band: '#c9a14a',
    ink: '#efe6cf',
    brand: 'OSTREL',
    title: 'SUPER SOIL',
    sub: 'kompost · guano · mikoryza',
    vol: '20 L',
    tag: 'PREMIUM',
  },
};

/** A filled bag of a type of `SOILS`, standing; any other type looks like the universal soil. */
export function soilBag(type: string): Group {
  // The key holds the type as given, so each unknown type gets an original and a print of its own,
  // though it borrows the look of `uni`.
  return copyOf(`soil:${type}`, () => buildSoilBag(type));
}

function buildSoilBag(type: string) {
  // `hasOwn` keeps a type such as 'constructor' from finding an inherited member instead of a
  // look.
  const look = Object.hasOwn(SOIL_LOOK, type) ? SOIL_LOOK[type] : SOIL_LOOK.uni;
  const group = new Group();
  const [w, h, d] = [0.36, 0.5, 0.15];
  // `crease` gets a new material from `own`, since those of `M` are shared by other models and
  // must not change.
  const print = crease(own({ map: soilPrint(type, look), roughness: 0.42 }), 0.5);
  const film = crease(own({ color: look.bg, roughness: 0.45 }), 0.5);
  const bag = pillowGeo(w, h, d, 0.06, 0.05);
  // The turn of -0.04 leans the bag back about its middle: at 0.25 m above and below it, the edges
  // shift by 0.25 · 0.04 = 0.01 m. The two seams below therefore sit at z -0.01 and +0.01; change
  // the lean and they have to move too.
  add(group, bag, [film, film, film, film, print, print], 0, h / 2, 0, -0.04);
  add(group, roundBox(0.99 * w, 0.022, 0.006, 0.002, 2), film, 0, h - 0.012, -0.01);
  add(group, roundBox(0.99 * w, 0.018, 0.006, 0.002, 2), film, 0, 0.009, 0.01);
  // At 0.0075 it is deeper than the seam's 0.006, so it stands out on both sides instead of
  // sharing a surface with it.
  add(group, roundBox(0.07, 0.01, 0.0075, 0.003, 2), M('#0c0c0c', 0.9), 0, h - 0.012, -0.01, 0, 0, 0, false);
  return merge(group);
}

function soilPrint(type: string, look: SoilLook) {
  // Positions are in units of 256 × 384; the last argument, 2, makes the canvas 512 × 768 pixels.
  return cv(
    `soil:${type}`,
    256,
    384,
    (g, w, h) => {
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      g.fillStyle = look.bg;
      g.fillRect(0, 0, w, h);
      g.fillStyle = look.band;
      g.fillRect(0, 34, w, 40);
      g.fillStyle = look.bg;
      fit(g, look.brand, 128, 55, 200, 28, 900, SERIF);
      // The heap goes before the sprout, whose stem starts at y 227, inside the heap. Types with
      // names of equal length get the same seed.
      heapOfSoil(g, 99 * type.length, !!look.perlite);
      sprout(g);
      g.fillStyle = look.ink;
      fit(g, look.title, 128, 112, 226, 38, 900);
      g.globalAlpha = 0.85;
      fit(g, look.sub, 128, 146, 226, 16, 600);
      g.globalAlpha = 1;
      g.fillStyle = look.band;
      g.fillRect(78, 296, 100, 44);
      g.fillStyle = look.bg;
      fit(g, look.vol, 128, 319, 90, 30, 900);
      // Comes after the volume box, as the sticker laps over that box's right edge at x 178.
      if (look.tag) sticker(g, look.tag, look);
      g.fillStyle = look.ink;
      g.globalAlpha = 0.5;
      g.font = '10px system-ui,Segoe UI,sans-serif';
      g.fillText('pH 6,0–7,0 · NPK 14-16-18 · torf, kora, glina', 128, 362);
      g.globalAlpha = 1;
      grain(g, w, h, 0.03, 900);
    },
    2,
  );
}

function heapOfSoil(g: CanvasRenderingContext2D, seed: number, perlite: boolean) {
  const shade = g.createLinearGradient(0, 182, 0, 292);
  shade.addColorStop(0, '#5a3d24');
  shade.addColorStop(1, '#2c1d10');
  g.fillStyle = shade;
  g.beginPath();
  g.ellipse(128, 242, 100, 52, 0, 0, 2 * Math.PI);
  g.fill();
  // Every speck takes its numbers from this one sequence, so a call of `r` added or moved in the
  // loop changes all the specks after it.
  const r = rngOf(seed);
  for (let i = 0; i < 260; i++) {
    // Without perlite the first test fails and no number is drawn for it, so `light` gets another
    // scatter than `cheap` from the same seed, 495.
    if (perlite && r() > 0.6) g.fillStyle = 'rgba(245,245,240,.9)';
    else g.fillStyle = `rgba(${20 + 60 * r()},${12 + 30 * r()},${6 + 14 * r()},.9)`;
    const angle = r() * 2 * Math.PI;
    // The root spreads the specks evenly over the area: 0.25 gives 0.5, so a quarter of the range
    // falls within half the radius, which is a quarter of the ellipse. Without it they would crowd
    // in the middle.
    const away = Math.sqrt(r());
    const x = 128 + 95 * away * Math.cos(angle);
    const y = 242 + 46 * away * Math.sin(angle);
    g.fillRect(x, y, 2 + 3 * r(), 2 + 3 * r());
  }
}

function sprout(g: CanvasRenderingContext2D) {
  g.strokeStyle = '#5c8f3a';
  g.lineWidth = 4;
  g.beginPath();
  g.moveTo(128, 227);
  g.quadraticCurveTo(122, 197, 130, 176);
  g.stroke();
  g.fillStyle = '#6fae46';
  for (const side of [-1, 1]) {
    g.beginPath();
    // The tilt changes sign with the side, so both outer tips point up while the inner ends meet
    // near x 128, at the stem.
    g.ellipse(128 + 16 * side, 172, 18, 8, -0.5 * side, 0, 2 * Math.PI);
    g.fill();
  }
}

function sticker(g: CanvasRenderingContext2D, text: string, look: SoilLook) {
  // Saved because the shift and the turn would otherwise also move the small print that follows.
  g.save();
  g.translate(200, 300);
  g.rotate(-0.2);
  g.fillStyle = look.band;
  g.fillRect(-46, -14, 92, 28);
  g.fillStyle = look.bg;
  fit(g, text, 0, 1, 84, 15, 900);
  g.restore();
}

/** A pack of seeds printed with the strain's name. */
export function seedPack(name: string, fem = true): Group {
  return copyOf(`seed:${name}${fem}`, () => buildSeedPack(name, fem));
}

function buildSeedPack(name: string, fem: boolean) {
  const [w, h, d] = [0.085, 0.125, 0.012];
  const group = new Group();
  const print = crease(own({ map: seedPrint(name, fem), roughness: 0.3, metalness: 0.35 }), 0.3);
  const foil = M('#1a1f22', 0.3, 0.4);
  add(group, pillowGeo(w, h, d), [foil, foil, foil, foil, print, foil], 0, h / 2);
  add(group, roundBox(w, 0.012, 0.004, 0.001, 2), M('#2a3034', 0.3, 0.4), 0, h - 0.008);
  return merge(group);
}

function seedPrint(name: string, fem: boolean) {
  return cv(
    `seed:${name}${fem}`,
    192,
    288,
    (g, w, h) => {
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      const shine = g.createLinearGradient(0, 0, w, h);
      shine.addColorStop(0, '#20262a');
      shine.addColorStop(1, '#0e1113');
      g.fillStyle = shine;
      g.fillRect(0, 0, w, h);
      g.fillStyle = 'rgba(255,255,255,.07)';
      g.fillRect(0, 0, w, 26);
      g.strokeStyle = 'rgba(255,255,255,.15)';
      g.lineWidth = 1;
      g.setLineDash([3, 3]);
      g.beginPath();
      g.moveTo(6, 30);
      g.lineTo(186, 30);
      g.stroke();
      leaf(g, 96, 128, 52, fem ? '#6fbf54' : '#8aa1b5');
      g.fillStyle = '#e8e2cf';
      fit(g, 'OSTREL SEEDS', 96, 46, 170, 15, 800, SERIF);
      g.fillStyle = '#fff';
      // Two lines fit, at y 186 and 212; a third would be at 238, in the strip that starts at 236,
      // so further lines are left out.
      nameLines(name)
        .slice(0, 2)
        .forEach((line, i) => {
          fit(g, line, 96, 186 + 26 * i, 176, 22, 900);
        });
      g.fillStyle = fem ? '#d9467a' : '#4f7fa8';
      g.fillRect(44, 236, 104, 28);
      g.fillStyle = '#fff';
      fit(g, fem ? '♀ FEMINIZOWANE' : 'REGULARNE', 96, 251, 96, 14, 800);
    },
    2,
  );
}

/** A strain's name in capitals, in lines of at most 13 characters where its words allow it. */
export function nameLines(name: string): string[] {
  // Words are added to the last line as long as it stays within 13: 'Northern Lights Auto' gives
  // NORTHERN, as NORTHERN LIGHTS would be 15, and then LIGHTS AUTO with 11. A longer single word
  // stays whole on its own line, and an empty name gives one empty line.
  const lines: string[] = [];
  for (const word of name.toUpperCase().split(' ')) {
    const longer = lines.length ? `${lines[lines.length - 1]} ${word}` : '';
    if (longer && longer.length <= 13) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}
