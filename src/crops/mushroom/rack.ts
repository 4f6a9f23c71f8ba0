// The metal rack that the grow boxes stand on. Its frame: the middle of its footprint on the floor, the front faces +z.
import { BoxGeometry, Group, Mesh, MeshBasicMaterial, MeshStandardMaterial, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { shade } from '../../room/shade';
import { signTex } from './textures';

/** In the grow room: beside the first tent, its back to the wall. */
export const RACK = {
  x: -4.7,
  z: -1.35,
  ry: Math.PI / 2,
  w: 1.36,
  d: 0.34,
  h: 1.62,
  levels: [0.24, 0.74, 1.24],
};

const PER_SHELF = 4;

/** Places of the boxes, shelf by shelf from the bottom, from left to right. */
export const SLOTS = RACK.levels.flatMap((y) => [-0.495, -0.165, 0.165, 0.495].map((x) => ({ x, y, z: 0 })));

/** Side by side on one shelf. */
export const areNeighbours = (a: number, b: number) =>
  Math.abs(a - b) === 1 && Math.floor(a / PER_SHELF) === Math.floor(b / PER_SHELF);

export function buildRack(): Group {
  const rack = new Group();
  rack.position.set(RACK.x, 0, RACK.z);
  rack.rotation.y = RACK.ry;

  const posts = [-0.68, 0.68].flatMap((x) =>
    [-0.17, 0.17].map((z) => new BoxGeometry(0.025, RACK.h, 0.025).translate(x, RACK.h / 2, z)),
  );
  // What the sign hangs on.
  const bar = (w: number, h: number, d: number, x: number, y: number, z: number) =>
    posts.push(new BoxGeometry(w, h, d).translate(x, y, z));
  bar(RACK.w, 0.02, 0.02, 0, RACK.h - 0.01, 0.17);
  for (const x of [-0.24, 0.24]) bar(0.014, 0.16, 0.006, x, RACK.h + 0.07, 0.16);
  bar(0.62, 0.11, 0.006, 0, 1.72, 0.1665);
  const boards = RACK.levels.map((y) => new BoxGeometry(RACK.w, 0.015, RACK.d).translate(0, y - 0.008, 0));
  const metal = new MeshStandardMaterial({ color: '#8f9396', roughness: 0.42, metalness: 0.75 });
  const sheet = new MeshStandardMaterial({ color: '#b9bcbe', roughness: 0.5, metalness: 0.6 });
  const shelves = new Mesh(mergeGeometries(boards), sheet);
  shelves.receiveShadow = true;

  const sign = new Mesh(new PlaneGeometry(0.62, 0.11), new MeshBasicMaterial({ map: signTex() }));
  sign.position.set(0, 1.72, 0.17);
  rack.add(new Mesh(mergeGeometries(posts), metal), shelves, sign, shade(RACK.w, RACK.d));
  return rack;
}
