// Jars in the real display cases, with the world's things around them.
import { Box3, type Mesh, type MeshStandardMaterial, type Texture, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import { book } from '../../core/ledger';
import { jarPrice } from '../../core/post';
import { G } from '../../core/state';
import type { XYZ } from '../../core/types';
import { emptyGame, jar, openWorld } from '../../player/stuff.fixture';
import type { CaseSurface } from '../../room/furniture';
import { createSales } from '../sales';

const world = openWorld();
const { stuff, scene, thing } = world;
const sales = createSales({
  G: () => G,
  scene,
  stuff,
  jarPrice,
  money: { earn() {}, spend() {} },
  toast() {},
  book,
  hour: () => 12,
  // There is no hall: only cases show jars.
  district: { inSala: () => false, queueLen: () => 0, setMenu() {} },
  onSold() {},
  tags: { offer: () => [], takeOne: () => false },
  sfx: { cash() {} },
  trashPenalty: () => 0,
  onLeave() {},
  drinks: () => ({ pick: () => null, takeOne: () => false }),
});

test.each(['case4', 'case8', 'case12', 'gablota'])('%s shows the jars on all of its shelves', (type) => {
  const game = world.play(emptyGame());
  const ry = 0.4;
  game.furn = [{ id: 1, type, p: [1, 0, 1], ry, door: true }];
  stuff.sync();
  for (let i = 0; i < 60; i++) stuff.update();
  const { obj } = thing('f1');
  const at = (x: number, y: number, z: number) => ({
    p: obj.localToWorld(new Vector3(x, y, z)).toArray() as XYZ,
    ry,
  });
  const shelves: CaseSurface[] = obj.userData.surfs;
  const shown = shelves.flatMap(({ x, y, z, w, d }) => [
    at(x - w / 2, y, z - d / 2),
    at(x + w / 2, y, z + d / 2),
  ]);
  // Before the case, where its open door is
  const before = at(-0.45, 0.5, 0.8);
  game.inv.jars = [...shown, before].map((pose, id) => jar(id, { at: pose }));
  stuff.sync();
  sales.tick(0);
  expect(sales.offer.map(({ j, c }) => [j.id, c.m.id])).toEqual(shown.map((_, id) => [id, 'f1']));
});

test('a card is painted when what it says has changed, and goes with its jar', () => {
  const game = world.play(emptyGame());
  sales.tick(0);
  game.furn = [{ id: 1, type: 'case8', p: [0, 0, 0], ry: 0 }];
  game.inv.jars = [-0.1, 0.1].map((x, id) => jar(id + 1, { at: { p: [x, 0.58, 0.06], ry: 1 } }));
  stuff.sync();
  sales.tick(1);
  const sheets = () => scene.getObjectsByProperty('name', 'price') as Mesh<never, MeshStandardMaterial>[];
  const [sheet] = sheets();
  const map = sheet.material.map as Texture;
  const freed = vi.fn();
  map.addEventListener('dispose', freed);

  // Before the jars as the case faces, their lower edges on the shelf
  const { min, max } = new Box3().setFromObject(sheet);
  expect(min.y).toBeGreaterThan(0.58);
  expect(min.y).toBeLessThan(0.583);
  expect([min.x, max.x]).toEqual([expect.closeTo(-0.15), expect.closeTo(0.15)]);
  expect((min.z + max.z) / 2).toBeCloseTo(0.132, 3);

  const painted = map.version;
  sales.tick(1);
  expect(map.version).toBe(painted);
  sales.priceWheel(thing('j1'), -1, false);
  sales.tick(0);
  expect(map.version).toBe(painted + 1);
  game.inv.jars = game.inv.jars.slice(0, 1);
  stuff.sync();
  sales.tick(1);
  expect(new Box3().setFromObject(sheet).max.x).toBeCloseTo(-0.05);
  expect(freed).not.toHaveBeenCalled();
  game.inv.jars = [];
  stuff.sync();
  sales.tick(1);
  expect(freed).toHaveBeenCalledOnce();
  expect(sheets()).toEqual([]);
});
