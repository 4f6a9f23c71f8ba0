// The grow room: makes the scene of the whole game and puts everything into it that belongs to the room.
import { BoxGeometry, Group } from 'three';
import { BACK_X, layout, ROOM } from '../core/layout';
import type { ZoneRecord } from '../core/types';
import { breath } from './breath';
import { buildDesk } from './desk';
import { buildDoor } from './doors';
import { buildDryingRack } from './drying';
import { makeDust } from './dust';
import { createHiding } from './hiding';
import { buildLampSlots, setLampHeight, setLampModel, setLampTent } from './lampslots';
import { buildPlaces } from './places';
import { buildPosters, FLOOR_SLOTS } from './posters';
import { buildProps } from './props';
import { createStage, makeShadowSpot } from './stage';
import { buildShelf, SH } from './stock';
import { makeSurround } from './surround';
import { boxTarget, clickTarget, placementSurfaces } from './targets';
import { buildTents, onMissingTent, splitTents } from './tents';
import type { ClickTarget, WorldApi } from './types';
import { buildFloor, buildWalls } from './walls';

/** The page's drawing canvas becomes the game's. The room begins as soon as its textures are `loaded`. */
export async function createWorld(canvas: HTMLCanvasElement, loaded?: Promise<unknown>): Promise<WorldApi> {
  const stage = createStage(canvas);
  // Nothing is added to the scene before this wait ends, though the stage exists already. If
  // `loaded` is rejected, the whole call is rejected with it and no wall or floor is built.
  // Without a promise, one `breath` takes its place.
  await (loaded ?? breath());
  const { scene, camera } = stage;
  buildFloor(scene);
  const surround = makeSurround();
  scene.add(surround);
  const walls = buildWalls(scene);
  // The order of the walls counts: the first is taken as the back wall and the second as the front
  // one, and the doors are tied to them by that.
  const [back, front] = walls;
  const { zones, spots } = layout();

  const tents = buildTents(scene);
  await breath();
  const lampSlots = buildLampSlots(scene, zones);
  const shadowSpot = makeShadowSpot(scene);
  const { potGroups, setPot, setSoil, shadeFloor } = buildPlaces(scene, spots, FLOOR_SLOTS.length);

  const storage = buildShelf(scene);
  const rack = buildDryingRack(scene);
  const office = buildDesk(scene);
  await breath();
  const { shelf } = storage;
  const { dry } = rack;
  const { desk } = office;

  const door = buildDoor();
  // The back door stands 0.02 in from the plane at minus half the depth and is turned by half a
  // circle. A depth of 8 would give z = 0.02 - 4 = -3.98.
  const door2 = buildDoor(ROOM.d, {
    x: BACK_X,
    z: 0.02 - ROOM.d / 2,
    ry: Math.PI,
    inner: 'PODWÓRKO · mini park',
    outer: 'ZAPLECZE · tylko personel',
    // The lintel.
    cover: 0.105,
  });
  front.m.userData.door = door;
  back.m.userData.door = door2;
  scene.add(door, door2);

  const { decoGroup, decoOut, ornaments, updateDecos } = buildPosters(scene, shadeFloor);
  const dust = makeDust();
  scene.add(dust);

  await breath();
  const props = await buildProps({
    scene,
    W: ROOM.w,
    D: ROOM.d,
    Hh: ROOM.h,
    tents,
    desk,
    dry,
    shelf,
    SH,
    door,
  });
  await breath();
  // Has to wait for the props, because it takes their `gadgetSets`. The function it returns is
  // called from `setGadgets` below.
  const tentsChanged = splitTents(tents, props.gadgetSets);

  const trim = boxTarget('trim', dry, [0.95, 0.95, 0.7], [-1.25, 0.48, 0.05]);
  // One live array: `makeParcels` adds its target to it and takes it out again later. Whoever uses
  // `hits` must keep this same array, since a copy would miss those changes.
  const hits: ClickTarget[] = [...potGroups.map((p) => p.hit), storage.hit, rack.hit, office.hit, trim];
  const setParcels = makeParcels(scene, hits);
  const surfaces = placementSurfaces(scene, { shelf, desk, dry, SH });

  return {
    door,
    door2,
    surfaces,
    clutter: [...props.clutter, { on: shelf, rooms: storage.rooms }, { on: decoGroup, rooms: ornaments }],
    shelf,
    SH,
    setParcels,
    renderer: stage.renderer,
    scene,
    camera,
    controls: stage.controls,
    envTex: stage.envTex,
    zones,
    spots,
    hits,
    lampSlots,
    shadowSpot,
    hemi: stage.hemi,
    roomLight: stage.roomLight,
    potGroups,
    setPot,
    // The call inside goes to the `setSoil` that came from `buildPlaces`, not back to this method.
    // The props are told only whether there is soil at all.
    setSoil(i, state) {
      setSoil(i, state);
      props.setSoil(i, state !== 'none');
    },
    setLampModel,
    setLampHeight,
    updateShelves: storage.updateShelves,
    updateDrying: rack.updateDrying,
    // A place on a missing tent becomes null instead of being dropped, so the places after it keep
    // their index: [a, tent, b] turns into [a, null, b]. `places` itself stays as it was, and a
    // later call can use the tent again.
    updateDecos(list, places = []) {
      // What hung on a tent that is down hangs on the wall until the tent stands again.
      updateDecos(
        list,
        places.map((place) => (place && onMissingTent(tents, place) ? null : place)),
      );
    },
    decoGroup,
    decoOut,
    updateWalls: createHiding(camera, {
      walls,
      tents,
      posters: decoGroup,
      lamps: lampSlots,
      pots: potGroups,
    }),
    dust,
    surround,
    tents,
    // Both steps must run on each call, so their results are stored first. Written as one `||`
    // expression, a change in the gadgets would skip the tents.
    setGadgets(list: ZoneRecord[]) {
      const gadgets = props.setGadgets(list);
      const shells = tentsChanged(list);
      // Zones count from 1 and tents from 0: a slot in zone 2 looks at tents[1].
      if (shells) for (const slot of lampSlots) setLampTent(slot, tents[slot.zone - 1].shell.visible);
      return gadgets || shells;
    },
    animateProps: props.animate,
    desk,
    dry,
    fx: props.fx,
  };
}

/** Where parcels lie: a target that the crosshair finds only while there are any. */
function makeParcels(scene: WorldApi['scene'], hits: ClickTarget[]) {
  const pile = new Group();
  pile.position.set(-1.25, 0, 3.55);
  pile.userData.noCollide = true;
  const target = clickTarget('parcel', new BoxGeometry(0.9, 0.9, 0.7));
  // The box is built around its own centre, so lifting it by 0.45, half its height of 0.9, sets
  // its underside on the floor.
  target.position.y = 0.45;
  pile.add(target);
  scene.add(pile);
  // No count equals -1, so the first call gets through even with 0.
  let last = -1;
  return (n: number) => {
    if (n === last) return;
    last = n;
    // Looking the target up first keeps it from being listed twice when the count goes from 2 to
    // 3, and makes a first call with 0 harmless.
    const at = hits.indexOf(target);
    if (n > 0 && at < 0) hits.push(target);
    if (n === 0 && at >= 0) hits.splice(at, 1);
  };
}
