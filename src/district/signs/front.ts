// What hangs over the shop's entrance and shines in its window: the signboard, its two gooseneck lamps, the neon.
import {
  type CanvasTexture,
  Color,
  type Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { clamp } from '../../core/rng';
import { drum, lathe, tube } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import { BRASS, FZ, PAINT, shineThrough, Works } from '../building/works';
import { tex } from '../kit';

const SIGN = { w: 2.2, h: 0.55, y: 2.93 };
/** In front of the mouldings of the band that it hangs on. */
const SIGN_Z = 0.325;
/** In front of the brick above the windows. */
const WALL_Z = 0.2;
const LAMP_X = 1.22;
const SHADE: Finish = { color: '#203a2c', roughness: 0.4 };
const NEON = { w: 0.5, h: 0.2, x: 2.15, y: 2.2 };

const UNLIT = new Color('#555555');
const LIT = new Color('#ffd38a').multiplyScalar(4);

export function createFrontSigns(bannerT: CanvasTexture) {
  const works = new Works(0, 0, FZ);
  const board = new MeshStandardMaterial({
    map: bannerT,
    emissiveMap: bannerT,
    emissive: '#ffffff',
    emissiveIntensity: 0.15,
    roughness: 0.6,
  });
  board.userData.noStyle = true;
  works.box(SIGN.w + 0.03, SIGN.h + 0.03, 0.07, 0, SIGN.y - SIGN.h / 2 - 0.015, SIGN_Z - 0.037, BRASS, 0.006);
  works.sheet(board, SIGN.w, SIGN.h, 0, SIGN.y, SIGN_Z);

  const glass = new MeshBasicMaterial({ color: UNLIT });
  for (const x of [-LAMP_X, LAMP_X]) {
    gooseneck(works, x);
    const bulb = new Mesh(new SphereGeometry(0.025, 16, 12), glass);
    bulb.position.set(x, 3.14, FZ + 0.44);
    works.group.add(bulb);
  }
  const neon = neonSign(works.group);

  return {
    group: works.done(),
    /** The neon's tubes flicker now and then while the shop is open; sign and lamps light up as the day goes. */
    shine(open: boolean, t: number, dayF: number) {
      const flicker = Math.sin(1.3 * t) > 0.9 ? 0.3 * Math.sin(7 * t) : 0;
      neon.emissiveIntensity = open ? 1.8 + flicker : 0.04;
      const evening = clamp(1.2 - 1.6 * dayF, 0, 1);
      board.emissiveIntensity = 0.15 + 0.7 * evening;
      glass.color.lerpColors(UNLIT, LIT, evening);
      shineThrough(evening);
    },
  };
}

/** An arm out of the wall, bent down to its shade. */
function gooseneck(works: Works, x: number) {
  const bend = [0, 0.25, 0.5, 0.75, 1].map((k): [number, number, number] => {
    const a = (k * Math.PI) / 2;
    return [x, 3.25 + 0.16 * Math.cos(a), 0.28 + 0.16 * Math.sin(a)];
  });
  works.add(tube([[x, 3.41, WALL_Z], ...bend, [x, 3.2, 0.44]], 0.012, 32, 10), PAINT);
  works.add(drum(0.034, 0.04, 0.014, 0.004), PAINT, x, 3.41, WALL_Z + 0.006, Math.PI / 2);
  // Outside up to its neck, and back down inside.
  const shade = lathe([
    [0.062, -0.04],
    [0.07, -0.041],
    [0.068, -0.03],
    [0.02, 0.03],
    [0.018, 0.045],
    [0, 0.046],
  ]);
  works.add(shade, SHADE, x, 3.17, 0.44);
  const inside = lathe([
    [0, 0.03],
    [0.016, 0.028],
    [0.064, -0.038],
  ]);
  works.add(inside, SHADE, x, 3.17, 0.44);
}

/** One face for the street and one for the hall. Gives their material, which is what flickers. */
function neonSign(group: Group) {
  const map = tex(512, 205, drawNeon);
  map.anisotropy = 16;
  const material = new MeshStandardMaterial({
    map,
    emissive: '#ffffff',
    emissiveMap: map,
    emissiveIntensity: 2.2,
    // Dark glass when the tubes are off.
    color: '#6b6b6b',
    roughness: 0.6,
  });
  for (const [z, ry] of [
    [-0.04, Math.PI],
    [-0.035, 0],
  ]) {
    const face = new Mesh(new PlaneGeometry(NEON.w, NEON.h), material);
    face.position.set(NEON.x, NEON.y, FZ + z);
    face.rotation.y = ry;
    group.add(face);
  }
  return material;
}

/** Letters bent from glass tube: a wide glow, the pink gas, and a light core. */
function drawNeon(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#110d10';
  g.fillRect(0, 0, w, h);
  g.lineCap = g.lineJoin = 'round';
  const letters = new Path2D();
  const [top, bottom, middle] = [48, h - 48, h / 2];
  letters.roundRect(52, top, 82, bottom - top, 40);
  letters.moveTo(176, bottom);
  letters.lineTo(176, top);
  letters.lineTo(222, top);
  letters.bezierCurveTo(264, top, 264, middle + 8, 222, middle + 8);
  letters.lineTo(180, middle + 8);
  letters.moveTo(354, top);
  letters.lineTo(292, top);
  letters.lineTo(292, bottom);
  letters.lineTo(354, bottom);
  letters.moveTo(292, middle);
  letters.lineTo(344, middle);
  letters.moveTo(396, bottom);
  letters.lineTo(396, top);
  letters.lineTo(460, bottom);
  letters.lineTo(460, top);
  g.shadowColor = '#ff4fa3';
  for (const [width, color, blur] of [
    [14, '#ff4fa3', 34],
    [14, '#ff4fa3', 12],
    [5, '#ffd3e8', 4],
  ] as const) {
    g.lineWidth = width;
    g.strokeStyle = color;
    g.shadowBlur = blur;
    g.stroke(letters);
  }
}
