// The ground on which the room stands in the overview: else it would float in a void. Its colour fades into the
// background.
import { BufferAttribute, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { ROOM } from '../core/layout';

/** Metres from the walls to where nothing is left of it. */
const REACH = 9;
const CELLS = 48;
const COLOR = '#80654a';

export function makeSurround() {
  const shape = new PlaneGeometry(ROOM.w + 2 * REACH, ROOM.d + 2 * REACH, CELLS, CELLS).rotateX(-Math.PI / 2);
  const { position } = shape.attributes;
  const color = new BufferAttribute(new Float32Array(4 * position.count).fill(1), 4);
  for (let i = 0; i < position.count; i++) {
    const x = Math.max(0, Math.abs(position.getX(i)) - ROOM.w / 2);
    const z = Math.max(0, Math.abs(position.getZ(i)) - ROOM.d / 2);
    color.setW(i, Math.max(0, 1 - Math.hypot(x, z) / REACH) ** 1.5);
  }
  shape.setAttribute('color', color);
  const material = new MeshBasicMaterial({
    color: COLOR,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    dithering: true,
  });
  const ground = new Mesh(shape, material);
  ground.position.y = -0.02;
  ground.userData.noCollide = true;
  ground.raycast = () => {};
  return ground;
}
