// The twelve places where a pot can stand: a ring on the floor while there is none, then the pot, and the ring around
// the one that is selected.
import { CylinderGeometry, Group, Mesh, MeshBasicMaterial, RingGeometry, type Scene } from 'three';
import { POTS } from '../core/items';
import type { SpotLayout } from '../core/layout';
import { freeGeometry } from './free';
import { once } from './lazy';
import { potSize } from './models';
import { FILLED, plantedPot, SOIL } from './pots';
import { shades } from './shade';
import { clickTarget } from './targets';
import type { PotGroup, SoilLook } from './types';

const marking = once(() => new MeshBasicMaterial({ color: '#cf9d4a', transparent: true, opacity: 0.35 }));
const selection = once(() => new MeshBasicMaterial({ color: '#8fae62', transparent: true, opacity: 0.9 }));

export function buildPlaces(scene: Scene, spots: SpotLayout[]) {
  const potGroups = spots.map((spot) => {
    const place = makePlace(spot);
    scene.add(place.g);
    return place;
  });
  const ground = shades(spots.length);
  scene.add(ground.mesh);

  return {
    potGroups,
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
      const { r, h } = type ? potSize(POTS[type].L) : { r: 0, h: 0 };
      place.soilY = FILLED * h;
      ground.set(i, spots[i].pos.x, spots[i].pos.z, r, 0.018);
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
