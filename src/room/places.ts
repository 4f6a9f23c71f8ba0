// The twelve places where a pot can stand: a ring on the floor while there is none, then the pot, and the ring around
// the one that is selected.
import { CylinderGeometry, Group, Mesh, MeshBasicMaterial, RingGeometry, type Scene } from 'three';
import { POTS } from '../core/items';
import { type SpotLayout, soilHeight } from '../core/layout';
import { freeGeometry } from './free';
import { once } from './lazy';
import { potSize } from './models';
import { plantedPot, SOIL } from './pots';
import { shades } from './shade';
import { clickTarget, TARGET_MARGIN } from './targets';
import type { PotGroup, SoilLook } from './types';

const marking = once(() => new MeshBasicMaterial({ color: '#cf9d4a', transparent: true, opacity: 0.35 }));
const selection = once(() => new MeshBasicMaterial({ color: '#8fae62', transparent: true, opacity: 0.9 }));

/** Radius of the dark patch on the soil: grows with the plant, and stays within the smallest pot. */
const LEAVES = { from: 0.15, least: 0.06, most: 0.115 };

const leafy = (top: number) =>
  top < LEAVES.from ? 0 : Math.min(LEAVES.most, LEAVES.least + 0.5 * (top - LEAVES.from));

/** `others` is how many other round things stand on the floor; see `shadeFloor`. */
export function buildPlaces(scene: Scene, spots: SpotLayout[], others: number) {
  const potGroups = spots.map((spot) => {
    const place = makePlace(spot);
    scene.add(place.g);
    return place;
  });
  // Under the pots, and on their soil under the leaves.
  const dark = shades(2 * spots.length + others);
  const tops = spots.map(() => 0);
  scene.add(dark.mesh);
  // What a click on a pot hits reaches a little above its plant.
  dark.mesh.onBeforeRender = () => {
    for (let i = 0; i < spots.length; i++) {
      const { soilY, hit } = potGroups[i];
      const top = soilY ? Math.max(0, hit.scale.y - soilY - TARGET_MARGIN) : 0;
      if (Math.abs(top - tops[i]) < 0.01) continue;
      tops[i] = top;
      const { x, z } = spots[i].pos;
      dark.set(spots.length + i, x, z, leafy(top), soilY);
    }
  };

  return {
    potGroups,
    /** The dark patch under one of the other things; a radius of 0 takes it away. */
    shadeFloor(i: number, x: number, z: number, radius: number) {
      dark.set(2 * spots.length + i, x, z, radius);
    },
    setPot(i: number, type: string | null): number {
      const place = potGroups[i];
      if (type === place.type) return place.soilY;
      if (place.pot) {
        place.pot.removeFromParent();
        freeGeometry(place.pot);
      }
      place.type = type;
      place.pot = type ? plantedPot(type) : null;
      place.marker.visible = !place.pot;
      if (place.pot) place.g.add(place.pot);
      place.soilY = type ? soilHeight(type) : 0;
      dark.set(i, spots[i].pos.x, spots[i].pos.z, type ? 1.15 * potSize(POTS[type].L).r : 0, 0.018);
      return place.soilY;
    },
    setSoil(i: number, state: SoilLook) {
      const soil = potGroups[i].pot?.getObjectByName('soil') as Mesh | undefined;
      if (!soil) return;
      soil.visible = state !== 'none';
      soil.material = state === 'dry' ? SOIL.dry : SOIL.wet;
    },
  };
}

function makePlace({ id, pos }: SpotLayout): PotGroup {
  const g = new Group();
  g.position.set(pos.x, pos.y, pos.z);
  const marker = flatRing(0.15, 0.17, 40, marking(), 0.025);
  const sel = flatRing(0.2, 0.23, 48, selection(), 0.03);
  sel.visible = false;
  // The shell stretches it over the plant.
  const hit = clickTarget('spot', new CylinderGeometry(0.24, 0.24, 1, 8), id);
  hit.scale.y = 0.5;
  hit.position.y = 0.25;
  g.add(marker, hit, sel);
  return { g, marker, sel, hit, pot: null, type: null, soilY: 0 };
}

function flatRing(inner: number, outer: number, segments: number, material: MeshBasicMaterial, y: number) {
  const ring = new Mesh(new RingGeometry(inner, outer, segments), material);
  ring.rotation.x = -Math.PI / 2;
  ring.position.y = y;
  return ring;
}
