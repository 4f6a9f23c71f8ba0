/*
 * Photographs surface textures and catalogue pictures. The default function first waits for the
 * textures, then builds a small street out of flat planes and shoots it from three places, and
 * lastly draws the catalogue pictures on one large canvas that it saves without any 3D rendering.
 * Both halves get their pictures out through the `studio` they are given.
 */
import {
  Color,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  PlaneGeometry,
  Scene,
} from 'three';
import { ACC } from '../../../src/core/acc';
import { DECOS, GADGETS, IMG, LAMPS, NUTRIENTS, POTS, SUPPLIES, TREATMENTS } from '../../../src/core/items';
import { preloadTex, texSet } from '../../../src/room/tex';
import type { TexName } from '../../../src/room/texfiles';
import type { Studio } from '../studio';

/** What the street is built of, each as large as a tile is in the world, under a low sun. */
async function street(studio: Studio) {
  const s = new Scene();
  s.background = new Color('#b7c9d9');
  s.environment = studio.environment;
  s.environmentIntensity = 0.4;
  s.add(new HemisphereLight('#dfe9f5', '#6b6557', 1));
  const sun = new DirectionalLight('#ffe9c8', 2.6);
  sun.position.set(-6, 7, 5);
  s.add(sun);
  const add = (
    name: TexName,
    metres: number,
    w: number,
    h: number,
    skin: MeshStandardMaterialParameters,
    x: number,
    z: number,
  ) => {
    // The repeat is the plane's size over the tile's size: asphalt of 24 by 6 metres with a tile
    // of 3 metres repeats 8 by 2 times.
    const maps = texSet(name, [w / metres, h / metres]);
    const m = new Mesh(new PlaneGeometry(w, h), new MeshStandardMaterial({ ...skin, ...maps }));
    m.position.set(x, 0, z);
    s.add(m);
    return m;
  };
  // A plane stands upright facing +z, so the ground needs a quarter turn to face up; the walls
  // skip it.
  const lay = (m: Mesh) => m.rotateX(-Math.PI / 2);
  lay(add('asfalt', 3, 24, 6, { color: '#ffffff', roughness: 0.95 }, 0, 5));
  lay(add('bruk', 2, 24, 3, { color: '#c9c5bd', roughness: 0.9 }, 0, 0.5));
  lay(add('chodnik', 2.4, 24, 3, { color: '#c9c5bf', roughness: 0.9 }, 0, -2.5));
  const walls: [TexName, number, string][] = [
    ['brick', 1.76, '#ffffff'],
    ['plaster', 2.4, '#eadfca'],
    ['beton', 2.4, '#ffffff'],
  ];
  // Walls 6 metres wide at x = -6, 0 and 6 touch edge to edge, and y = 3 puts their feet at ground
  // level.
  for (const [i, [name, metres, color]] of walls.entries()) {
    add(name, metres, 6, 6, { color, roughness: 0.9 }, -6 + 6 * i, -4).position.y = 3;
  }
  await studio.shoot('street', s, { from: [-2, 1.65, 5.5], at: [-0.6, 1, -4], fov: 70 });
  await studio.shoot('street-near', s, { from: [-2.8, 1.65, -0.4], at: [-3.2, 0.6, -4], fov: 70 });
  await studio.shoot('street-along', s, { from: [-8, 1.65, 0.6], at: [4, 0.2, 0], fov: 70 });
}

/** Every picture of the catalogues on a panel's ground: as large as it is, and as small as the lists show it. */
async function pictures(studio: Studio) {
  const rows = [POTS, LAMPS, GADGETS, NUTRIENTS, TREATMENTS, SUPPLIES, DECOS].flatMap((t) =>
    Object.values(t),
  );
  const paths = rows.flatMap(({ icon }) => (icon ? [IMG + icon] : []));
  for (const { img } of Object.values(ACC)) if (img) paths.push(img);
  // The set drops repeated paths, so an image shared by several rows is drawn once.
  const names = [...new Set([...paths, `${IMG}i-soil.webp`])];
  const columns = 8;
  const page = document.createElement('canvas');
  page.width = 256 * columns;
  page.height = 320 * Math.ceil(names.length / columns);
  const pen = page.getContext('2d');
  if (!pen) throw new Error('no 2D canvas');
  pen.imageSmoothingQuality = 'high';
  pen.fillStyle = '#1e1914';
  pen.fillRect(0, 0, page.width, page.height);
  for (const [i, path] of names.entries()) {
    const picture = new Image();
    picture.src = path;
    // Width and height are known only after decoding; a picture that fails to decode ends the
    // whole set here.
    await picture.decode();
    const x = 256 * (i % columns);
    const y = 320 * Math.floor(i / columns);
    const share = picture.width / picture.height;
    // Keeps the proportions and centres the picture in its 256 pixels: with a share of 0.5 it is
    // 128 wide and starts 64 in.
    pen.drawImage(picture, x + 128 * (1 - share), y, 256 * share, 256);
    pen.drawImage(picture, x + 100, y + 260, 56 * share, 56);
  }
  await studio.save('pictures', page);
}

/** The photo textures of the street, and the pictures of the catalogues. Those of the grow room are in the set `room`. */
export default async function surfaces(studio: Studio) {
  await preloadTex();
  await street(studio);
  await pictures(studio);
}
