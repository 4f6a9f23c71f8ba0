// What the player has put up to make the room nice: posters on the walls, ornaments on the floor.
import {
  Box3,
  type BufferGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Scene,
  Vector3,
} from 'three';
import { DECOS, IMG } from '../core/items';
import { inGrow, OFF, WALL } from '../core/layout';
import type { PosterPos } from '../core/types';
import { clearGroup } from './free';
import { makeLabel } from './label';
import { decoModel } from './models';
import { imgTex } from './models/kit';
import { besideDoors, POSTER_PLACES } from './posterplaces';
import { Solid } from './solid';

type Triple = [x: number, y: number, z: number];

/** Of ornaments, in the order in which they are filled. */
export const FLOOR_SLOTS: Triple[] = [
  [-4.4, 0, -1.2],
  [4.4, 0, -1.2],
  [-4.4, 0, -0.35],
  [0.6, 0, 3.5],
  [2.2, 0, 3.5],
];
/** Width of a poster as a share of its height. */
const ASPECT = 0.75;

const faces = new Map<string, MeshStandardMaterial>();

function face(id: string, icon = '') {
  let m = faces.get(id);
  if (!m) {
    m = new MeshStandardMaterial({ map: imgTex(IMG + icon), roughness: 0.8 });
    faces.set(id, m);
  }
  return m;
}

/** Darkens the floor under the ornament in a place; without a radius there is none. */
type ShadeFloor = (slot: number, x: number, z: number, radius: number) => void;

export function buildPosters(scene: Scene, shadeFloor: ShadeFloor = () => {}) {
  const decoGroup = new Group();
  const decoOut = new Group();
  decoOut.position.z = OFF.z;
  decoGroup.userData.noCollide = decoOut.userData.noCollide = true;
  scene.add(decoGroup, decoOut);

  /** The room that the ornaments take up. */
  const ornaments: Box3[] = [];

  return {
    decoGroup,
    decoOut,
    ornaments,
    /** A saved place belongs to the ordinal among the posters shown, not to the poster. */
    updateDecos(list: string[], pos: (PosterPos | null | undefined)[] = []) {
      clearGroup(decoGroup);
      clearGroup(decoOut);
      ornaments.length = 0;
      let walls = 0;
      let floors = 0;
      for (const id of list) {
        const row = Object.hasOwn(DECOS, id) ? DECOS[id] : undefined;
        if (row?.slot === 'wall' && walls < POSTER_PLACES.length) {
          const poster = makePoster(id, row.icon, walls, pos[walls]);
          // It hangs in the hall.
          const outside = !inGrow(poster.position, WALL);
          if (outside) poster.position.z -= OFF.z;
          (outside ? decoOut : decoGroup).add(poster);
          walls++;
        } else if (row?.slot === 'floor' && floors < FLOOR_SLOTS.length) {
          const ornament = makeOrnament(id, row.emoji, FLOOR_SLOTS[floors]);
          const box = new Box3().setFromObject(ornament);
          box.getSize(size);
          ornaments.push(box);
          decoGroup.add(ornament);
          shadeFloor(floors, ornament.position.x, ornament.position.z, (size.x + size.z) / 4);
          floors++;
        }
      }
      for (; floors < FLOOR_SLOTS.length; floors++) shadeFloor(floors, 0, 0, 0);
    },
  };
}

const size = new Vector3();

function makePoster(id: string, icon: string | undefined, wi: number, saved?: PosterPos | null) {
  const { p, ry, h } = { ...POSTER_PLACES[wi], ...saved };
  const poster = new Mesh<BufferGeometry>(new PlaneGeometry(ASPECT * h, h), face(id, icon));
  poster.position.set(...p);
  poster.rotation.y = ry;
  besideDoors(poster);
  // Where two overlap, the later one lies on top.
  poster.translateZ(0.0008 * wi);
  poster.receiveShadow = true;
  poster.userData = { wallDeco: true, wi, deco: id };
  return poster;
}

/** Its front faces the middle of the room. */
function makeOrnament(id: string, emoji: string | undefined, [x, y, z]: Triple): Object3D {
  const model = decoModel(id);
  if (model) {
    model.add(new Solid().absorb(model).mesh());
    model.position.set(x, y, z);
    model.rotation.y = Math.atan2(-x, -z);
    model.traverse((o) => {
      o.receiveShadow = true;
    });
    return model;
  }
  const label = makeLabel(emoji ?? '', 128, 128, null, 96);
  label.position.set(x, y + 0.25, z);
  label.scale.set(0.45, 0.45, 1);
  return label;
}
