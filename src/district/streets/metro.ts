// The metro's entrance in the far pavement: stairs that go down into the dark, railings and signs.
import { BoxGeometry, type CanvasTexture, Group, Mesh } from 'three';
import { type Finish, Solid } from '../../room/solid';
import { fitted } from '../fitfont';
import { CURB, rng } from '../frame';
import { type Kit, repeatUv, still } from '../kit';
import type { Site } from '../site';
import { tex } from '../surfaces';

const TILE: Finish = { color: '#b9b4a6', roughness: 0.7 };
const EDGE: Finish = { color: '#4b4a45', roughness: 0.9 };
const DARK: Finish = { color: '#0e0e0e', roughness: 1 };
const IRON: Finish = { color: '#2a2c2e', metalness: 0.6, roughness: 0.45 };
const PLATE: Finish = { color: '#33373b', metalness: 0.4, roughness: 0.5 };
const FROM = 8.5;
const MIDDLE = 19.1;
const POLE = { x: 8.2, z: 19.75 };

export function createMetro(site: Site, kit: Kit) {
  const solid = new Solid();
  /** A box that stands with its base at y. */
  const box = (w: number, h: number, d: number, x: number, y: number, z: number, finish: Finish) =>
    solid.box(w, h, d, finish, x, y + h / 2, z);

  for (let i = 0; i < 10; i++) {
    const tread = CURB - 0.27 * (i + 1);
    box(0.31, tread + 3, 1.5, FROM + 0.31 * (i + 0.5), -3, MIDDLE, TILE);
    box(0.05, 0.006, 1.5, FROM + 0.31 * i + 0.03, tread, MIDDLE, EDGE);
  }
  // Down from the pavement to the first of them
  box(0.1, 0.4, 1.5, FROM - 0.02, CURB - 0.39, MIDDLE, TILE);
  box(0.1, 3.2, 1.6, 11.65, -3, MIDDLE, DARK);
  box(0.16, 0.06, 1.76, 11.65, 0.19, MIDDLE, TILE);
  for (const z of [18.32, 19.88]) {
    box(3.1, 0.06, 0.06, 10.05, 1, z, IRON);
    for (const x of [8.5, 9.3, 10.1, 10.9]) box(0.05, 1, 0.05, x, CURB, z, IRON);
  }
  box(0.06, 0.06, 1.6, 11.65, 1, MIDDLE, IRON);
  // The cross rail rests on posts of its own.
  for (const z of [18.32, 19.88]) box(0.05, 1, 0.05, 11.6, CURB, z, IRON);
  box(0.12, 2.7, 0.12, POLE.x, CURB, POLE.z, IRON);
  // What the signs are fixed to
  box(0.72, 0.72, 0.13, POLE.x, 2.74, POLE.z, PLATE);
  box(1.42, 0.32, 0.13, POLE.x, 2.39, POLE.z, PLATE);

  const group = new Group();
  const brick = kit.mat({ map: graffitiTex(77, '#5b5a55'), roughness: 0.9 });
  for (const z of [18.3, 19.9]) {
    // Twice up the wall, or its bricks would be square.
    group.add(kit.mk(repeatUv(new BoxGeometry(3.1, 3.2, 0.1), [1, 2]), brick, 10.05, -1.4, z));
    box(3.2, 0.06, 0.16, 10.05, 0.19, z, TILE);
  }
  signs(kit.at(group), 'U', 0.7, 0.7, 3.1, 300);
  signs(kit.at(group), 'U5 Most Kanałowy', 1.4, 0.3, 2.55, 52);
  group.add(solid.dim((_, y) => Math.max(0.22, 1 + 0.32 * Math.min(0, y))).mesh());
  site.world.add(still(group));

  site.colliders.push(
    { x0: 8.45, x1: 11.75, z0: 18.25, z1: 19.95 },
    { x0: 8.1, x1: 8.3, z0: 19.65, z1: 19.85 },
  );
}

/** One sign on both faces of the pole. */
function signs(kit: Kit, text: string, w: number, h: number, y: number, size: number) {
  const look = { bg: '#1c4fa0', fg: '#ffffff', font: fitted(text, size) };
  const front = kit.label(text, w, h, POLE.x, y, POLE.z + 0.07, 0, look);
  const back = new Mesh(front.geometry, front.material);
  back.position.set(POLE.x, y, POLE.z - 0.07);
  back.rotation.y = Math.PI;
  front.parent?.add(back);
}

const WORDS = ['KIEZ', 'VALTROP', '420', 'SOLI', 'ZIOMY', 'GRÜN', 'MOSK', 'LUZ'];
const PAINTS = ['#c9446e', '#3aa7a2', '#d2a91c', '#6aa846', '#e8e8e8', '#d9692b'];

/** A painted brick wall, sprayed over with tags unless told otherwise; the same for the same seed. */
export function graffitiTex(seed: number, base = '#7a4030', withTags = true): CanvasTexture {
  return tex(
    512,
    256,
    (g, w, h) => {
      const r = rng(seed);
      g.fillStyle = base;
      g.fillRect(0, 0, w, h);
      for (let j = 0; j < 16; j++) {
        for (let k = -1; k < 17; k++) {
          const c = Math.floor(80 + 45 * r());
          g.fillStyle = `rgb(${c + 45},${Math.floor(0.55 * c)},${Math.floor(0.42 * c)})`;
          g.fillRect(32 * k + 1 + 16 * (j % 2), 16 * j + 1, 30, 14);
        }
      }
      for (let i = 0; withTags && i < 6; i++) {
        g.save();
        const x = 20 + 372 * r();
        g.translate(x, 150 + 90 * r());
        g.rotate((r() - 0.5) * 0.3);
        g.font = `bold ${Math.floor(30 + 34 * r())}px Impact, sans-serif`;
        const word = WORDS[Math.floor(8 * r())];
        g.fillStyle = PAINTS[Math.floor(6 * r())];
        g.strokeStyle = '#111';
        g.lineWidth = 6;
        g.strokeText(word, 0, 0);
        g.fillText(word, 0, 0);
        g.restore();
      }
    },
    [1, 1],
  );
}
