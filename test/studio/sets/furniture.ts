// Every piece of furniture under its name.
//   --only=chair,sofa   these pieces only
//   --metres=2.4        one scale for all
//   --near=chair,sofa   instead: from the eyes of a player who stands before them
//                       (--away=1.2 metres, --turn=0.5 rad, --look=0.55 of the height, --fov=50)
import {
  Box3,
  BoxGeometry,
  DefaultLoadingManager,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Vector3,
} from 'three';
import { FURNITURE, makeFurniture } from '../../../src/room/furniture';
import { stylize } from '../../../src/shell/style';
import type { Studio } from '../studio';

const EYES = 1.62;
/** Small pieces stand on a counter of this height. */
const COUNTER = 1.0;

export default async function (studio: Studio) {
  // The game's page is the root, from where it asks for its pictures.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  const { args } = studio;
  const made = (type: string) => {
    const piece = makeFurniture(type);
    stylize(piece);
    return piece;
  };
  const types = (args.near ?? args.only)?.split(',') ?? Object.keys(FURNITURE);
  await withPictures(() => types.map(made));
  if (args.near) return standBefore(studio, types, made);
  await studio.sheet(
    'furniture',
    types.map((type) => ({ label: type, object: made(type) })),
    { cell: [360, 300], metres: args.metres ? Number(args.metres) : undefined },
  );
}

/** Waits until the pictures that `make` asks for have arrived. */
async function withPictures(make: () => void) {
  let pending = 0;
  const idle = new Promise<void>((resolve) => {
    DefaultLoadingManager.onStart = () => {
      pending++;
    };
    DefaultLoadingManager.onLoad = resolve;
    make();
    if (!pending) resolve();
  });
  await idle;
}

async function standBefore(studio: Studio, types: string[], made: (type: string) => Object3D) {
  const { args, width, height } = studio;
  const columns = Math.min(3, types.length);
  const page = document.createElement('canvas');
  page.width = columns * width;
  page.height = Math.ceil(types.length / columns) * height;
  const pen = page.getContext('2d');
  for (const [i, type] of types.entries()) {
    const scene = studio.scene();
    const piece = made(type);
    piece.rotation.y = Number(args.turn ?? 0.5);
    scene.add(piece);
    const size = new Box3().setFromObject(piece).getSize(new Vector3());
    if (size.y < 0.5) {
      piece.position.y = COUNTER;
      const top = new Mesh(new BoxGeometry(1.4, 0.04, 0.6), new MeshStandardMaterial({ color: '#6d5a45' }));
      top.position.y = COUNTER - 0.02;
      top.receiveShadow = true;
      scene.add(top);
    }
    const away = Number(args.away ?? Math.max(0.55, size.x, 0.9 * size.y));
    await studio.shoot(type, scene, {
      from: [0, EYES, size.z / 2 + away],
      at: [0, piece.position.y + size.y * Number(args.look ?? 0.55), 0],
      fov: Number(args.fov ?? 50),
    });
    pen?.drawImage(studio.renderer.domElement, (i % columns) * width, Math.floor(i / columns) * height);
  }
  await studio.save('near', page);
}
