/*
 * Builds one world on a bare canvas and checks how it answers the calls that the game makes. All
 * tests share that world, so what one sets up is still there for the next, and several of them
 * empty a pot place or a lamp slot again at their end. Nothing is rendered: where a result depends
 * on world matrices or on a hook of the renderer, the test brings these up to date itself. Most
 * checks compare an object before and after a call, to tell a rebuild from reuse.
 */
import { Box3, InstancedMesh, Light, Matrix4, Mesh, type Object3D, Points, Raycaster, Vector3 } from 'three';
import { beforeAll, describe, expect, test } from 'vitest';
import { newState } from '../core/state/newgame';
import type { DryingBatch, GameState, Inventory } from '../core/types';
import type { WorldApi } from './types';
import { createWorld } from './world';

// Without texture files: the painted floor, walls and doors have to do.
let W: WorldApi;
beforeAll(async () => {
  W = await createWorld(document.createElement('canvas'));
});

const lights = () => {
  const found: Light[] = [];
  // `traverse` enters hidden objects too, so a light below a hidden parent is still found, and
  // `seen` can then report it.
  W.scene.traverse((o) => o instanceof Light && found.push(o));
  return found;
};
/**
 * An object is drawn only when all its ancestors are visible as well, so this climbs up to the one
 * without a parent.
 */
const seen = (o: Object3D): boolean => o.visible && (!o.parent || seen(o.parent));
const eye = (x: number, y: number, z: number) => W.camera.position.set(x, y, z);

describe('what others rely on', () => {
  test('whatever blocks the way stands in the scene by itself', () => {
    const { shelf, desk, dry, door, door2, fx } = W;
    const things = [shelf, desk, dry, door, door2, fx.fan, fx.can, fx.ext];
    for (const g of [...things, ...W.tents.map((t) => t.g), ...W.potGroups.map((p) => p.g)])
      expect(g.parent).toBe(W.scene);
    const size = new Vector3();
    for (const o of [shelf, desk, dry]) {
      new Box3().setFromObject(o).getSize(size);
      // Only the extent along the floor counts, whichever way the piece is turned; its height is
      // left out.
      expect(Math.max(size.x, size.z)).toBeLessThan(4.5);
    }
  });

  test('targets are hit by rays without being drawn', () => {
    // The order is checked too: the twelve pot places come first, so a target's index below 12 is
    // also a pot place. No parcel target is there yet.
    expect(W.hits.map((h) => h.userData.kind)).toEqual([
      ...Array(12).fill('spot'),
      'storage',
      'drying',
      'shop',
      'trim',
    ]);
    W.scene.updateMatrixWorld();
    const ray = new Raycaster(new Vector3(1.5, 0.2, 0), new Vector3(0, 0, -1));
    // Hits come sorted by distance, so the first is the nearest target along the ray.
    expect(ray.intersectObjects(W.hits)[0].object.userData).toMatchObject({ kind: 'spot', id: 11 });
    for (const o of [...W.hits, ...W.surfaces.map((s) => s.mesh)]) {
      // The mesh itself has to be visible and its material not: the renderer then skips it, while
      // rays still meet it.
      expect(o.visible).toBe(true);
      expect((o.material as { visible: boolean }).visible).toBe(false);
    }
  });

  test('the parcels’ target is there only while there are parcels', () => {
    const kinds = () => W.hits.filter((h) => h.userData.kind === 'parcel').length;
    // Two and three parcels share one target, and going back to none has to take it out of the
    // list again.
    for (const [n, found] of [
      [0, 0],
      [2, 1],
      [3, 1],
      [0, 0],
    ]) {
      W.setParcels(n);
      expect(kinds()).toBe(found);
    }
  });

  test('things can be set down at the heights of the furniture', () => {
    W.scene.updateMatrixWorld();
    // Rounds to millimetres, so that 0.1299999 reads as 0.13. Adding 0 turns a rounded -0 into 0,
    // which `toEqual` would tell apart.
    const top = (mesh: Mesh) => Math.round(1000 * new Box3().setFromObject(mesh).max.y) / 1000 + 0;
    expect(W.surfaces.map(({ name, mesh }) => [name, top(mesh)])).toEqual([
      ['podłoga', 0],
      ['regał, półka 4', 0.13],
      ['regał, półka 3', 0.63],
      ['regał, półka 2', 1.13],
      ['regał, półka 1', 1.63],
      ['biurko', 0.77],
      ['stolik do trymowania', 0.735],
    ]);
  });
});

describe('pots', () => {
  // Adds up the instances of all instanced meshes in the pot; a place without a pot gives 0.
  const holes = (i: number) => {
    let n = 0;
    W.potGroups[i].pot?.traverse((o) => {
      n += (o as InstancedMesh).isInstancedMesh ? (o as InstancedMesh).count : 0;
    });
    return n;
  };

  test('a pot comes, stays, is replaced and goes', () => {
    const place = W.potGroups[0];
    expect(W.setPot(0, 'plastic')).toBeCloseTo(0.24);
    const first = place.pot;
    expect(place.marker.visible).toBe(false);
    expect(W.setPot(0, 'plastic')).toBeCloseTo(0.24);
    // Asking for the type that stands there already must keep the same object, not build an equal
    // one.
    expect(place.pot).toBe(first);
    expect(W.setPot(0, 'ceramic')).toBeCloseTo(0.316, 3);
    expect(first?.parent).toBeNull();
    expect(holes(0)).toBe(0);
    expect(W.setPot(0, 'airpot')).toBeCloseTo(0.293, 3);
    expect(holes(0)).toBe(54);
    expect(W.setPot(0, null)).toBe(0);
    expect([place.pot, place.soilY, place.marker.visible]).toEqual([null, 0, true]);
  });

  test('soil is wet, dry or missing', () => {
    // Set while the place is still empty: the pot that comes afterwards has to take over this
    // state, which the comparison with `wet` below confirms.
    W.setSoil(1, 'wet');
    W.setPot(1, 'fabric');
    const soil = W.potGroups[1].pot?.getObjectByName('soil') as Mesh;
    const wet = soil.material;
    W.setSoil(1, 'dry');
    expect(soil.material).not.toBe(wet);
    W.setSoil(1, 'none');
    expect(soil.visible).toBe(false);
    W.setSoil(1, 'wet');
    expect([soil.visible, soil.material]).toEqual([true, wet]);
    W.setPot(1, null);
  });
});

test('a plant darkens the soil under it, and leaves no shade behind', () => {
  const patches = W.scene.children.find((o) => o instanceof InstancedMesh && o.count > 2 * W.spots.length);
  const matrix = new Matrix4();
  const wide = (plant: number) => {
    // The shade takes the plant's height from the click target. For a plant of 0.2 m in a plastic
    // pot the target is 0.24 + 0.2 + 0.12 = 0.56 high.
    W.potGroups[3].hit.scale.y = W.potGroups[3].soilY + plant + 0.12;
    // The patches are brought up to date just before they are drawn. As nothing is drawn here, the
    // hook is called by hand, without arguments.
    (patches as InstancedMesh).onBeforeRender(...([] as unknown as Parameters<Mesh['onBeforeRender']>));
    // The second run of instances, one for each pot place, holds these patches: with twelve
    // places, place 3 is instance 15.
    (patches as InstancedMesh).getMatrixAt(W.spots.length + 3, matrix);
    return matrix.elements[0];
  };
  W.setPot(3, 'plastic');
  // The calls run from left to right, so the last one shows that a patch which was wide shrinks to
  // nothing once the plant is gone.
  expect([wide(0.05), wide(0.2) > 0.1, wide(0.6) > wide(0.2), wide(0)]).toEqual([0, true, true, 0]);
  W.setPot(3, null);
});

describe('lamps', () => {
  test('lights are the same ones, and none is hidden, whatever hangs', () => {
    const before = lights();
    const [slot] = W.lampSlots;
    for (const type of ['pro', 'qb', null, 'no such lamp', 'cheap', null]) {
      W.setLampModel(slot, type);
      expect(lights()).toEqual(before);
      // `seen` looks at the parents too, so no light may sit inside `body`, which is hidden for an
      // empty slot.
      expect(before.every(seen)).toBe(true);
      expect(slot.body.visible).toBe(type !== null && type !== 'no such lamp');
    }
  });

  test('only the lamp with bars has a mask, and an unchanged lamp keeps its model', () => {
    const [slot] = W.lampSlots;
    W.setLampModel(slot, 'pro');
    expect(slot.panelM.alphaMap).not.toBeNull();
    const { detail } = slot;
    W.setLampModel(slot, 'pro');
    expect(slot.detail).toBe(detail);
    W.setLampModel(slot, 'qb');
    expect([slot.panelM.alphaMap, detail?.parent]).toEqual([null, null]);
    // Stands for a lamp that is lit; emptying the slot has to put it out, as the light itself
    // stays in the scene.
    slot.spot.intensity = 3;
    W.setLampModel(slot, null);
    expect([slot.detail, slot.spot.intensity]).toEqual([null, 0]);
  });

  test.each([
    [1.6, 2],
    [1.9, 2],
    [2.4, 2.7],
  ])('a lamp at %d m hangs from %d m', (y, top) => {
    const slot = W.lampSlots[1];
    W.setLampHeight(slot, y);
    // `setFromObject` does not refresh the matrices of parents, so the box would show the cord
    // where it hung before.
    W.scene.updateMatrixWorld();
    expect(new Box3().setFromObject(slot.cord).max.y).toBeCloseTo(top, 3);
  });
});

test('tents follow their zones; their gadgets also show without them', () => {
  const { zones } = newState();
  // Brings the tents to a known state first; the same zones a second time are then no change.
  W.setGadgets(zones);
  expect(W.setGadgets(zones)).toBe(false);
  const states = () =>
    W.tents.map(({ shell, mark, g }) => [shell.visible, mark.visible, g.userData.noCollide]);
  const free = [false, true, true];
  expect(states()).toEqual([free, free, free]);
  // Tents count from the second zone on: `zones[2]` belongs to `tents[1]` and `zones[3]` to
  // `tents[2]`.
  zones[2].gad = { tent: true };
  zones[3].gad = { drip: true };
  expect(W.setGadgets(zones)).toBe(true);
  expect(W.setGadgets(zones)).toBe(false);
  expect(states()).toEqual([free, [true, false, false], free]);
  const shown = (i: number) => W.tents[i].g.children.filter((o) => o.visible).length;
  // Each tent shows either its shell or its mark, which makes one; the last has the barrel as
  // well.
  expect([shown(0), shown(1), shown(2)]).toEqual([1, 1, 2]);
  // The barrel beside a tent stands in the way like the tent.
  zones[2].gad.drip = true;
  // The zone is changed in place, so the call has to compare values: the object is the same as
  // last time.
  expect(W.setGadgets(zones)).toBe(true);
});

describe('what stands before the camera', () => {
  // Finds the walls by their door or by their place: the side walls stand at x ±5, their centre at
  // half the room's height of 2.7. They come in the order in which they were built.
  const walls = () =>
    W.scene.children.filter(
      (o) => o.userData.door || (o.position.y === 1.35 && Math.abs(o.position.x) === 5),
    );

  test('walls are hidden from outside with their doors, unless all shall show', () => {
    const [back, front, left, right] = walls();
    eye(0.5, 6.2, 8.2);
    W.updateWalls();
    expect([back, front, left, right, W.door, W.door2].map((o) => o.visible)).toEqual([
      true,
      false,
      true,
      true,
      false,
      true,
    ]);
    W.updateWalls(true);
    expect([front, W.door].every((o) => o.visible)).toBe(true);
    eye(0, 1, 4);
    W.updateWalls();
    expect(front.visible).toBe(true);
  });

  test('posters go with the wall that they hang on now', () => {
    const at = (x: number, z: number): [number, number, number] => [x, 1.5, z];
    const list = ['pBob', 'pCalm', 'pWanted', 'pCat'];
    W.updateDecos(list, [
      { p: at(0.3, 3.988), ry: 0 },
      { p: at(-1, -2.5), ry: 0 },
      null,
      { p: at(1, 5), ry: 0 },
    ]);
    const [front, onTent, right] = W.decoGroup.children;
    const [inHall] = W.decoOut.children;
    // Posters beyond the room hang in a group with a frame of its own, shifted by 6.12 along z: 5
    // in the room becomes -1.12 there.
    expect(inHall.position.z).toBeCloseTo(5 - 6.12);
    eye(0.5, 6.2, 8.2);
    W.updateWalls();
    expect([front, onTent, right, inHall].map((o) => o.visible)).toEqual([false, true, true, true]);
  });

  test('posters on a tent hang on the wall while it is down', () => {
    const { zones } = newState();
    const onTent = () => {
      // The tents have to be set before the posters, because the place of a poster depends on
      // whether its tent is up.
      W.setGadgets(zones);
      W.updateDecos(['pBob'], [{ p: [1.788, 1.6, -2.8], ry: -1.571 }]);
      return W.decoGroup.children[0].position.x;
    };
    zones[3].gad.tent = true;
    expect(onTent()).toBeCloseTo(1.788);
    zones[3].gad.tent = false;
    // Two centimetres in front of the left wall, which stands at x = -5.
    expect(onTent()).toBeCloseTo(-4.98);
  });

  test('a lamp makes way for the selected plant behind it, and goes on shining', () => {
    const [lamp] = W.lampSlots;
    const [place] = W.potGroups;
    W.setLampModel(lamp, 'pro');
    W.setLampHeight(lamp, 1.5);
    lamp.spot.intensity = 3;
    const above = new Vector3(0.3, 3, 0.3).add(place.g.position);
    const shown = (selected: boolean, y = above.y) => {
      place.sel.visible = selected;
      eye(above.x, y, above.z);
      W.updateWalls();
      return lamp.body.visible;
    };
    // From 3 m up the lamp at 1.5 m is in the way, from 0.8 m it is not. The intensity is read
    // right after the lamp was hidden, which must not touch it.
    expect([shown(false), shown(true), lamp.spot.intensity, shown(true, 0.8)]).toEqual([
      true,
      false,
      3,
      true,
    ]);
    W.setLampModel(lamp, null);
    // An empty slot stays hidden even where a lamp would not be in the way: making way must not
    // bring its body back.
    expect(shown(true, 0.8)).toBe(false);
    place.sel.visible = false;
  });

  test('one looks into a tent from every side, and out of it', () => {
    const [tent] = W.tents;
    const shown = (x: number, y: number, z: number) => {
      eye(x, y, z);
      // `all` concerns the walls; tent panels are still hidden by where the camera is.
      W.updateWalls(true);
      return tent.panels.map((p) => p.g.visible);
    };
    expect(shown(-3.6, 1.6, 0)).toEqual([true, false, true, true]);
    expect(shown(0, 1.6, 0)).toEqual([true, false, true, false]);
    // Inside the tent all its panels give way. Ten centimetres higher, at 2.0 m, the camera no
    // longer counts as inside and all of them show.
    expect(shown(-3.6, 1.9, -3.15)).toEqual([false, false, false, false]);
    expect(shown(-3.6, 2.0, -3.15)).toEqual([true, true, true, true]);
  });
});

describe('the shelf', () => {
  const stock = (change: Partial<Inventory>): Inventory => ({
    ...newState().inv,
    nut: {},
    soil: {},
    pots: {},
    items: {},
    seeds: [],
    ...change,
  });
  // Looked up on each call, so that the tests need not rely on the group outliving a rebuild.
  const contents = () => W.shelf.children.find((o) => !(o instanceof Mesh) && o.type === 'Group') as Object3D;
  /** The box around what stands on a board, in the shelf's frame. */
  const bounds = (change: Partial<Inventory>) => {
    W.updateShelves(stock(change));
    return contents().children.length ? new Box3().setFromObject(contents()) : null;
  };

  test('shows nothing for an empty stock', () => {
    // Entries with an amount of 0 count as no stock, for nutrients and seeds alike.
    expect(bounds({ nut: { grow: 0 }, seeds: [{ seed: newState().inv.seeds[0].seed, n: 0 }] })).toBeNull();
  });

  test('is not rebuilt while it would look the same', () => {
    W.updateShelves(stock({ nut: { grow: 600 } }));
    const [before] = contents().children;
    // One unit less does not change the look, so the goods stay; a hundred less does.
    W.updateShelves(stock({ nut: { grow: 599 } }));
    expect(contents().children[0]).toBe(before);
    W.updateShelves(stock({ nut: { grow: 500 } }));
    expect(contents().children[0]).not.toBe(before);
  });

  test.each(['plastic', 'fabric', 'airpot', 'ceramic'])('spare %s pots stand on their board', (pot) => {
    const box = bounds({ pots: { [pot]: 5 } });
    expect(box?.min.y).toBeCloseTo(0.13, 3);
    // The next board has its top at 0.63, so the stack has to end below that board.
    expect(box?.max.y).toBeLessThan(0.61);
  });

  test('leaves out what would stand in another thing, and tells where the rest stands', () => {
    const full = stock({ nut: { grow: 900 }, soil: { uni: 8 }, items: { a: 1, b: 1 }, pots: { ceramic: 9 } });
    const rooms = () => W.clutter.flatMap(({ on, rooms }) => (on === W.shelf ? rooms : []));
    /** Of what the goods consist of, so many corners lie in a box, and so many in no room. */
    const corners = (box: Box3) => {
      let [inBox, elsewhere] = [0, 0];
      const p = new Vector3();
      // Two centimetres of tolerance, so that corners on the very edge of a room still count as
      // inside.
      const all = rooms().map((room) => room.clone().expandByScalar(0.02));
      for (const o of contents().children as Mesh[]) {
        const { position } = o.geometry.attributes;
        for (let i = 0; i < position.count; i++) {
          p.fromBufferAttribute(position, i);
          if (!all.some((room) => room.containsPoint(p))) elsewhere++;
          // The point moves into the world only here, after the rooms were checked: those are in
          // the shelf's frame, the box is not, and `applyMatrix4` overwrites `p`.
          if (box.containsPoint(p.applyMatrix4(o.matrixWorld))) inBox++;
        }
      }
      return [inBox > 0, elsewhere];
    };
    // On the boards for soil and for pots.
    for (const y of [0.63, 0.13]) {
      const carton = new Box3(new Vector3(-4.9, y, 2.6), new Vector3(-4.5, y + 0.34, 3.1));
      W.updateShelves(full);
      W.scene.updateMatrixWorld();
      expect(corners(carton)).toEqual([true, 0]);
      const before = rooms().length;
      W.updateShelves(full, [carton]);
      W.scene.updateMatrixWorld();
      expect(corners(carton)).toEqual([false, 0]);
      // A room whose goods were left out has to go from the list too, or things would avoid an
      // empty place.
      expect(rooms().length).toBeLessThan(before);
    }
  });

  test('keeps the third board free for the jars', () => {
    const counts = { a: 9, b: 9, c: 9, d: 9, e: 9, f: 9, g: 9 };
    W.updateShelves(
      stock({ nut: { grow: 9000, pk: 9000 }, soil: { uni: 20 }, items: counts, pots: { ceramic: 9 } }),
    );
    W.scene.updateMatrixWorld();
    // Begins one centimetre above the board at 1.13 and ends below the next one at 1.63, so the
    // boards' own tops stay out of it.
    const board = new Box3(new Vector3(-5, 1.14, 0), new Vector3(-4, 1.6, 4));
    const p = new Vector3();
    contents().traverse((o) => {
      if (!(o instanceof Mesh)) return;
      const { position } = o.geometry.attributes;
      for (let i = 0; i < position.count; i++)
        expect(board.containsPoint(p.fromBufferAttribute(position, i).applyMatrix4(o.matrixWorld))).toBe(
          false,
        );
    });
  });
});

describe('the drying rack', () => {
  const batch = (id: number, g = 54, progress = 0) => ({ id, g, progress }) as DryingBatch;
  const hanging = () => {
    const meshes: InstancedMesh[] = [];
    W.dry.traverse((o) => (o as InstancedMesh).isInstancedMesh && meshes.push(o as InstancedMesh));
    return meshes;
  };
  // The last instanced mesh has one instance for each branch; an empty rack has no such mesh and
  // gives 0.
  const strings = () => hanging().at(-1)?.count ?? 0;

  test.each([
    [20, 2],
    [54, 3],
    [200, 5],
  ])('%d g hang as %d branches', (g, branches) => {
    W.updateDrying([batch(g, g)]);
    expect(hanging()).toHaveLength(4);
    expect(strings()).toBe(branches);
  });

  test('shows ten batches at most, and looks the same after a rebuild', () => {
    const all = Array.from({ length: 12 }, (_, i) => batch(i + 1));
    W.updateDrying(all);
    // Ten of the twelve batches, each of 54 g and so with three branches.
    expect(strings()).toBe(30);
    const first = Array.from(hanging()[0].instanceMatrix.array);
    // Emptying the rack in between forces a real rebuild; otherwise the comparison would meet the
    // old meshes again.
    W.updateDrying([]);
    expect(hanging()).toHaveLength(0);
    W.updateDrying(all);
    expect(Array.from(hanging()[0].instanceMatrix.array)).toEqual(first);
  });

  test('shows the batch of another game, though ids begin anew there', () => {
    W.updateDrying([batch(1, 200)]);
    // Same id, other weight: five branches have to become two, so the id alone cannot decide
    // whether to rebuild.
    W.updateDrying([batch(1, 20)]);
    expect(strings()).toBe(2);
  });

  test('is rebuilt with every tenth of the drying', () => {
    const at = (progress: number) => {
      W.updateDrying([batch(1, 54, progress)]);
      return hanging()[0];
    };
    const first = at(0.19);
    const second = at(0.21);
    expect(second).not.toBe(first);
    // 0.21 and 0.29 lie in the same tenth and share their meshes, while 0.19 lies in the one
    // before.
    expect(at(0.29)).toBe(second);
  });
});

test('decorations fill their places; too many and unknown ones are left out', () => {
  const posters = ['pBob', 'pCalm', 'nothing', 'pWanted', 'pCat', 'pRasta', 'pChill', 'pSun', 'pBob'];
  W.updateDecos([...posters, 'lava', 'radio', 'cactus', 'lights', 'lava', 'lava'] as GameState['decos']);
  const { children } = W.decoGroup;
  const walls = children.filter((o) => o.userData.wallDeco);
  // An unknown name takes up no place: `pWanted`, fourth in the list, gets index 2. Eight known
  // posters remain for seven places, so the last one is dropped.
  expect(walls.map((o) => o.userData.wi)).toEqual([0, 1, 2, 3, 4, 5, 6]);
  expect(walls[2].userData.deco).toBe('pWanted');
  // Seven posters, and five of the six other things: one of them finds no place.
  expect(children).toHaveLength(7 + 5);
});

test('the dust is one cloud in the room', () => {
  expect(W.dust).toBeInstanceOf(Points);
  const box = new Box3().setFromObject(W.dust);
  expect(box.min.y).toBeGreaterThan(0.19);
  expect(box.max.y).toBeLessThan(2.41);
  expect(W.dust.geometry.attributes.position.count).toBe(900);
});
