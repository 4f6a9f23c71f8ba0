/*
 * Checks the people that createFigures puts into a district, once with loaded character models and
 * once with none, when plain bodies take their place. Each test starts from an empty site of its
 * own and looks at what the calls leave in its list of people, its world and its busy seats. The
 * models are loaded once and shared by the tests of the first group, so a test must not alter
 * them. The last test turns to facet alone and checks its geometry corner by corner.
 */
import { CylinderGeometry, type Object3D, SkinnedMesh, Vector3 } from 'three';
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { createFigures } from './figures';
import { facet } from './figures/faceted';
import { emptySite, withCharacters } from './people.fixture';
import type { CharacterModel, PedRecord } from './types';

/**
 * Gives a person a node and no position, so what the tests measure does not depend on any route.
 */
const place = (p: PedRecord) => {
  p.node = 0;
};

function meshesOf(root: Object3D): SkinnedMesh[] {
  const meshes: SkinnedMesh[] = [];
  root.traverse((o) => {
    // Plain meshes are passed over, so a parcel that is no skinned mesh would not count. The root
    // itself is visited first, then its children in order, which is why callers can take the first
    // entry.
    if (o instanceof SkinnedMesh) meshes.push(o);
  });
  return meshes;
}

describe('with the characters', () => {
  let models: CharacterModel[];
  beforeAll(async () => {
    // Awaited before the first test, since crowd reads the list at once when it is called.
    models = (await withCharacters()).MODELS;
  });

  // The models go into the site before createFigures gets it, so they are there however early it
  // looks.
  function crowd() {
    const { site } = emptySite();
    site.MODELS.push(...models);
    return { site, ...createFigures(site, place) };
  }

  test('everybody stands on the ground, looks ahead and moves by clips', () => {
    const { site, setPedCount } = crowd();
    setPedCount(26);
    // Measured from the world's own origin, so that an offset of the district does not count as
    // height above the ground.
    const at = (o: Object3D | undefined) => o?.getWorldPosition(new Vector3()).sub(site.world.position);
    site.peds.forEach((p, i) => {
      // People run through the 14 models in turn: number 20 has model 6. The name tells which one
      // failed.
      const name = `${i} ${models[i % 14].f}`;
      expect(p.anim?.name, name).toBe('Walk_Loop');
      const [left, right] = (p.hands ?? []).map(at);
      // Left has the greater x for somebody who looks along +z. If both hands were missing, the
      // difference would be 0 and fail.
      expect((left?.x ?? 0) - (right?.x ?? 0), name).toBeGreaterThan(1);
      const [mesh] = meshesOf(p.o);
      const toe = mesh.skeleton.bones.find((bone) => bone.name === 'LeftToeBase');
      const foot = mesh.skeleton.bones.find((bone) => bone.name === 'LeftFoot');
      expect((at(toe)?.z ?? 0) - (at(foot)?.z ?? 0), name).toBeGreaterThan(0.05);
      expect(at(toe)?.y, name).toBeLessThan(0.06);
      // Without a range the defaults 9 and 0 apply, and no speed is both at least 9 and at most 0,
      // so a missing one fails.
      const [slow, fast] = p.pers?.sp ?? [];
      expect(p.speed, name).toBeGreaterThanOrEqual(slow ?? 9);
      expect(p.speed, name).toBeLessThanOrEqual(fast ?? 0);
    });
  });

  test('who they are goes by their looks, and changes when the looks come again', () => {
    const { site, setPedCount } = crowd();
    // Twice 14, so that each model comes exactly twice, at k and at k + 14.
    setPedCount(28);
    const names = site.peds.map((p) => p.pers?.n);
    const place = (file: string) => models.findIndex(({ f }) => f === file);
    const both = (file: string) => [names[place(file)], names[place(file) + 14]];
    expect(both('p_w_adventurer.json')).toEqual(['turysta', 'luzak']);
    expect(both('p_m_casual_hoodie.json')).toEqual(['imprezowicz', 'luzak']);
    expect(both('p_m_worker.json')).toEqual(['kurier', 'kurier']);
    // Compares the whole list: exactly four carry a parcel, and nobody of another kind does.
    expect(site.peds.filter((p) => p.box).map((p) => p.pers?.n)).toEqual(Array(4).fill('kurier'));
  });

  test('people of one character share everything but their colours', () => {
    const { makePed } = crowd();
    const [own] = meshesOf(models[0].root);
    // 0 and 14 share a model but not a number; the second 0 repeats the first.
    const [a, b, again] = [0, 14, 0].map((i) => meshesOf(makePed(i).o)[0]);
    for (const { geometry, material } of [a, b]) {
      // toBe asks for the very same object, so an equal copy of the positions would fail.
      expect(geometry.attributes.position).toBe(own.geometry.attributes.position);
      expect(geometry.index).toBe(own.geometry.index);
      expect(material).toBe(own.material);
    }
    const colours = [a, b, again].map(({ geometry }) => geometry.attributes.color.array);
    expect(colours[0]).not.toEqual(colours[1]);
    // Equal colours for the same number, though another person was made in between: they follow
    // from the number, not from chance or order.
    expect(colours[0]).toEqual(colours[2]);
  });

  test('a body for somebody else leaves neither itself nor its parcel in the district', () => {
    const { site, makeNPC } = crowd();
    const p = makeNPC(models.findIndex(({ f }) => f === 'p_m_worker.json'));
    expect([p.pers?.n, p.box, p.o.parent, site.world.children.length, site.peds.length]).toEqual([
      'kurier',
      undefined,
      null,
      0,
      0,
    ]);
  });

  test('whoever is one too many goes, and the seat is free', () => {
    const { site, setPedCount } = crowd();
    setPedCount(26);
    // One seat belongs to somebody who goes, number 25, and one to somebody who stays, number 1,
    // so freeing too many seats shows as clearly as freeing none.
    site.peds[25].seat = 'park3';
    site.peds[1].seat = 'park4';
    for (const seat of ['park3', 'park4']) site.seatBusy.add(seat);
    const stay = site.peds.slice(0, 3);
    setPedCount(3);
    expect(site.peds).toEqual(stay);
    expect(site.world.children).toEqual(stay.map((p) => p.o));
    expect([...site.seatBusy]).toEqual(['park4']);
    // A count that is no number must leave the crowd as it is.
    setPedCount(Number.NaN);
    expect(site.peds).toHaveLength(3);
  });
});

describe('without characters', () => {
  // The void matters: Vitest calls a function returned from beforeEach as a clean-up, and the spy
  // is itself a function.
  beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}));
  afterEach(() => void vi.restoreAllMocks());

  test('plain people walk, each a single mesh with two legs, two arms and a head that turn', () => {
    const { site } = emptySite();
    createFigures(site, place).setPedCount(26);
    for (const p of site.peds) {
      const [mesh, ...more] = meshesOf(p.o);
      expect([more.length, p.anim, p.pers, p.rig]).toEqual([0, undefined, undefined, undefined]);
      expect(p.speed).toBeGreaterThanOrEqual(1.15);
      expect(p.speed).toBeLessThan(1.6);
      // Brings parents and bones up to date first, because the box of a skinned mesh is computed
      // from where its bones are now.
      mesh.updateWorldMatrix(true, true);
      const lowest = () => {
        mesh.computeBoundingBox();
        return mesh.boundingBox?.min.y ?? 0;
      };
      expect(Math.abs(lowest())).toBeLessThan(0.05);
      // A knee that bends lifts its shoe, and no other.
      for (const leg of [p.L, p.Rl]) if (leg) leg.knee.rotation.x = 1.5;
      // Without this second update the box would still be that of the straight legs.
      mesh.updateWorldMatrix(true, true);
      expect(lowest()).toBeGreaterThan(0.2);
    }
  });

  test('facets stay closed, and are the same each time', () => {
    const make = () => facet(new CylinderGeometry(0.2, 0.1, 0.5, 6, 2), 0.02, 4);
    const at = make().getAttribute('position');
    // Two separate calls are compared, so any chance in the shifts would show here.
    expect(make().getAttribute('position')).toEqual(at);
    // 3 rings of 6 corners and two middles: as many places as before, each shared by all triangles around it.
    const corners = new Set(
      Array.from({ length: at.count }, (_, i) => [at.getX(i), at.getY(i), at.getZ(i)].join()),
    );
    // Were a shared corner shifted differently for two of its triangles, the places would number
    // more than 20 and the surface would gape.
    expect(corners.size).toBe(20);
    const plain = new CylinderGeometry(0.2, 0.1, 0.5, 6, 2).toNonIndexed().getAttribute('position');
    // Relies on facet keeping the corner order of toNonIndexed. The bound is half of the 0.02
    // passed in, to either side.
    for (let i = 0; i < at.count; i++) expect(Math.abs(at.getX(i) - plain.getX(i))).toBeLessThanOrEqual(0.01);
  });
});
