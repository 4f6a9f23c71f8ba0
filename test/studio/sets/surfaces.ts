import {
  Color,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  Scene,
  SpotLight,
  SRGBColorSpace,
  type Texture,
  TextureLoader,
} from 'three';
import { DECOS, IMG } from '../../../src/core/items';
import { preloadTex, type TexName, texSet } from '../../../src/room/tex';
import type { Studio } from '../studio';

// The game stands at the root of the server.
document.head.append(Object.assign(document.createElement('base'), { href: '/' }));

const WIDTH = 10;
const DEPTH = 8;
const HEIGHT = 2.7;
const POSTERS = Object.values(DECOS).filter((deco) => deco.slot === 'wall');

interface Skin {
  color: string;
  roughness: number;
  metalness?: number;
}

function sheet(w: number, h: number, maps: { map?: Texture; normalMap?: Texture } = {}, skin: Skin) {
  const m = new Mesh(new PlaneGeometry(w, h), new MeshStandardMaterial({ ...skin, ...maps }));
  m.receiveShadow = true;
  return m;
}

/** The empty grow room as the player sees it while walking, with two lamps lit. */
async function room(studio: Studio) {
  const s = new Scene();
  s.background = new Color('#0f0e0c');
  s.environment = studio.environment;
  s.environmentIntensity = 0.22;
  s.add(new HemisphereLight('#ffe4c2', '#3e4b5c', 0.55));
  const fill = new PointLight('#fff1dd', 4, 0, 0);
  fill.position.set(0, 2.6, 1.5);
  s.add(fill);
  for (const x of [-2.2, 0]) {
    const lamp = new SpotLight('#fff0dc', 1.8, 0, 0.95, 0.7, 0);
    lamp.position.set(x, 1.6, -3.15);
    lamp.target.position.set(x, 0, -3.15);
    s.add(lamp, lamp.target);
  }

  const floor = sheet(WIDTH, DEPTH, texSet('posadzka', [5, 4]), {
    color: '#8d8b84',
    roughness: 0.5,
    metalness: 0.05,
  });
  floor.rotation.x = -Math.PI / 2;
  s.add(floor);
  for (const [length, x, z, turn] of [
    [WIDTH, 0, -DEPTH / 2, 0],
    [WIDTH, 0, DEPTH / 2, Math.PI],
    [DEPTH, -WIDTH / 2, 0, Math.PI / 2],
    [DEPTH, WIDTH / 2, 0, -Math.PI / 2],
  ]) {
    const wall = sheet(length, HEIGHT, texSet('wallgrow', [3, 1]), { color: '#d2c9b6', roughness: 0.92 });
    wall.position.set(x, HEIGHT / 2, z);
    wall.rotation.y = turn;
    const board = sheet(length, 0.1, {}, { color: '#2b2824', roughness: 0.7 });
    board.position.set(0, 0.05 - HEIGHT / 2, 0.02);
    wall.add(board);
    s.add(wall);
  }

  const wood = texSet('wood', [0.5, 1]);
  for (const map of Object.values(wood ?? {})) {
    map.center.set(0.5, 0.5);
    map.rotation = Math.PI / 2;
  }
  const door = sheet(1.014, 2.167, wood, { color: '#b89a7c', roughness: 0.55 });
  door.position.set(2.45, 1.0875, -3.96);
  s.add(door);

  const loader = new TextureLoader().setPath(IMG);
  for (const [i, { icon }] of POSTERS.entries()) {
    const map = await loader.loadAsync(icon ?? '');
    map.colorSpace = SRGBColorSpace;
    const h = i < 4 ? 0.62 : 0.42;
    const poster = sheet(0.75 * h, h, { map }, { color: '#ffffff', roughness: 0.8 });
    poster.position.set(-4.98, i < 4 ? 1.55 : 2.2, i < 4 ? -1.8 + 0.8 * i : -1.4 + 0.8 * (i - 4));
    poster.rotation.y = Math.PI / 2;
    s.add(poster);
  }

  await studio.shoot('room', s, { from: [3.9, 1.65, 3.3], at: [-1.5, 1, -3], fov: 70 });
  await studio.shoot('room-overview', s, { from: [0.5, 6.2, 8.2], at: [0, 0.6, -0.6] });
  await studio.shoot('room-floor', s, { from: [-1, 1.65, 1.5], at: [-1.6, 0, -0.5], fov: 70 });
  await studio.shoot('room-door', s, { from: [1.6, 1.65, -1.6], at: [2.2, 1.2, -4], fov: 70 });
  await studio.shoot('posters', s, { from: [-3.1, 1.65, -0.4], at: [-5, 1.72, -0.5], fov: 70 });
  await studio.shoot('poster', s, { from: [-4.25, 1.6, -1.4], at: [-5, 1.55, -1.4], fov: 70 });
}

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
  const add = (name: TexName, metres: number, w: number, h: number, skin: Skin, x: number, z: number) => {
    const m = sheet(w, h, texSet(name, [w / metres, h / metres]), skin);
    m.position.set(x, 0, z);
    s.add(m);
    return m;
  };
  const lay = (m: Mesh) => m.rotateX(-Math.PI / 2);
  lay(add('asfalt', 3, 24, 6, { color: '#ffffff', roughness: 0.95 }, 0, 5));
  lay(add('bruk', 2, 24, 3, { color: '#c9c5bd', roughness: 0.9 }, 0, 0.5));
  lay(add('chodnik', 2.4, 24, 3, { color: '#c9c5bf', roughness: 0.9 }, 0, -2.5));
  const walls: [TexName, number, string][] = [
    ['brick', 1.76, '#ffffff'],
    ['plaster', 2.4, '#eadfca'],
    ['beton', 2.4, '#ffffff'],
  ];
  for (const [i, [name, metres, color]] of walls.entries()) {
    add(name, metres, 6, 6, { color, roughness: 0.9 }, -6 + 6 * i, -4).position.y = 3;
  }
  await studio.shoot('street', s, { from: [-2, 1.65, 5.5], at: [-0.6, 1, -4], fov: 70 });
  await studio.shoot('street-near', s, { from: [-2.8, 1.65, -0.4], at: [-3.2, 0.6, -4], fov: 70 });
  await studio.shoot('street-along', s, { from: [-8, 1.65, 0.6], at: [4, 0.2, 0], fov: 70 });
}

/** The photo textures and posters in the room's own light, and those of the street: `--only=room` or `street`. */
export default async function surfaces(studio: Studio) {
  await preloadTex();
  if (studio.args.only !== 'street') await room(studio);
  if (studio.args.only !== 'room') await street(studio);
}
