// Jars in the real display cases, with the world's things around them.
import { type Mesh, type MeshStandardMaterial, Vector3 } from 'three';
import { expect, test } from 'vitest';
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
  game.furn = [{ id: 1, type: 'case4', p: [0, 1, 0], ry: 0 }];
  game.inv.jars = [jar(1, { at: { p: [0, 1.031, 0.02], ry: 1 } })];
  stuff.sync();
  const before = new Set(scene.children);
  const card = () => scene.children.find((o) => !before.has(o)) as Mesh<never, MeshStandardMaterial>;
  sales.tick(1);
  const { map } = card().material;
  const freed: string[] = [];
  map?.addEventListener('dispose', () => freed.push('picture'));
  card().material.addEventListener('dispose', () => freed.push('card'));

  // Before the jar as the case faces, its lower edge on the shelf
  const edge = card().localToWorld(new Vector3(0, -0.025, 0));
  expect(edge.y).toBeGreaterThan(1.031);
  expect(edge.y).toBeLessThan(1.034);
  expect(card().position.z).toBeCloseTo(0.092, 3);

  sales.tick(1);
  expect(card().material.map).toBe(map);
  sales.priceWheel(thing('j1'), -1, false);
  sales.tick(0);
  expect(freed).toEqual(['picture']);
  game.inv.jars = [];
  stuff.sync();
  sales.tick(1);
  expect(freed).toEqual(['picture', 'card']);
  expect(card()).toBeUndefined();
});
