/*
 * Builds cartons, jars, cans and a drink cooler and checks what a player could see or aim at:
 * outer size, number of meshes drawn, ray hits. Sizes go through one bounds helper, so the tests
 * also fix which parts count as body and which, like open flaps or a swung door, do not. Identity
 * checks with toBe settle what models share, namely textures, geometries and colour materials.
 * Unknown ids are tried too, since they must still give a usable model.
 */
import {
  type BufferGeometry,
  Matrix4,
  type Mesh,
  type MeshStandardMaterial,
  Raycaster,
  Vector3,
} from 'three';
import { expect, test } from 'vitest';
import { makeFurniture } from '../room/furniture';
import { bodyBounds } from './carry/bounds';
import { BOX, boxTex, makeBox, setBoxLook } from './goods/cartons';
import { emptyJars, makeJar, setJarFill } from './goods/jar';
import { canMat, canModel, MACHINES } from './goods/machines';
import { unitOf } from './goods/units';

type Part = Mesh<BufferGeometry, MeshStandardMaterial>;
/**
 * The parameter type is taken from bodyBounds itself, so this helper accepts exactly what that
 * function accepts.
 */
const sizeOf = (model: Parameters<typeof bodyBounds>[0]) => bodyBounds(model).getSize(new Vector3());

test('an unknown carton is one of the others', () => {
  expect(boxTex('gone')).toBe(boxTex('inne'));
});

test('cartons share their print but not their materials', () => {
  const [a, b] = [makeBox('nasiona'), makeBox('nasiona')].map(
    (carton) => (carton.children[0] as Mesh).material as MeshStandardMaterial[],
  );
  // The print is cached by category, but makeBox creates both materials anew. Index 0 is a printed
  // side and index 2 the plain top.
  expect(a[0].map).toBe(b[0].map);
  expect(a[0]).not.toBe(b[0]);
  expect(a[2]).not.toBe(b[2]);
});

test('only flattening changes the room that a carton takes', () => {
  const carton = makeBox('inne');
  const closed = sizeOf(carton);
  // Without a second argument expect.closeTo compares to two decimals, so a side may be off by
  // less than 5 mm.
  expect(closed.toArray()).toEqual([expect.closeTo(BOX.w), expect.closeTo(BOX.h), expect.closeTo(BOX.d)]);
  for (const look of ['open', 'filled'] as const) {
    setBoxLook(carton, look);
    // Open flaps lean out past the body and rise above the rim, so this holds only while
    // bodyBounds leaves them out.
    expect(sizeOf(carton).distanceTo(closed)).toBeLessThan(0.001);
  }
  setBoxLook(carton, 'folded');
  // Flattened, the width is w + h = 0.46 + 0.34 = 0.8 and the depth d + 0.6 h = 0.38 + 0.204 =
  // 0.584.
  expect(sizeOf(carton).toArray()).toEqual([0.8, 0.016, 0.584].map((v) => expect.closeTo(v)));
  expect(bodyBounds(carton).min.y).toBeCloseTo(0);
  setBoxLook(carton, 'closed');
  expect(sizeOf(carton)).toEqual(closed);
  // The wide carton is 2 × 0.46 across and 0.62 × 0.34 = 0.2108 high, with the ordinary depth.
  expect(sizeOf(makeBox('lampa', true)).toArray()).toEqual(
    [0.92, 0.2108, 0.38].map((v) => expect.closeTo(v)),
  );
});

test('a jar shows its grams, in two draw calls', () => {
  // Each call fills a fresh jar, so no count depends on an earlier fill.
  const drawn = (grams: number) => {
    const jar = makeJar();
    setJarFill(jar, grams, '#7f9a4c');
    expect(jar.children).toHaveLength(2);
    return (jar.getObjectByName('fill') as Part).geometry.drawRange.count;
  };
  const [empty, crumb, gram, half, full] = [0, 0.1, 1, 25, 50].map(drawn);
  // Lid, label, and one bud for about each gram.
  const bud = gram - crumb;
  expect(crumb).toBeGreaterThan(empty);
  expect(bud).toBeGreaterThan(0);
  // Exact multiples: 25 g draws 24 buds more than a crumb does, and 50 g draws 48 more.
  expect(half - crumb).toBe(24 * bud);
  expect(full - crumb).toBe(48 * bud);
  // Amounts outside 0 to 50 g draw the same as the nearer limit.
  expect(drawn(60)).toBe(full);
  expect(drawn(-1)).toBe(empty);
});

test('buds of one colour are one material', () => {
  const bud = (colour: string) => {
    const jar = makeJar();
    setJarFill(jar, 20, colour);
    return (jar.getObjectByName('fill') as Part).material;
  };
  expect(bud('#6b5a86')).toBe(bud('#6b5a86'));
  expect(bud('#6b5a86')).not.toBe(bud('#b9b8a8'));
});

test('a jar can be aimed at from above and from the side, where it stands', () => {
  const jar = makeJar();
  jar.position.set(2, 1, 0);
  // A raycaster reads world matrices, which are otherwise brought up to date when rendering;
  // without this the jar would be tested at the origin.
  jar.updateMatrixWorld(true);
  const ray = new Raycaster(new Vector3(2, 3, 0), new Vector3(0, -1, 0));
  // The ray starts at y = 3, so it hits at 3 - 1.828 = 1.172, which is 17.2 cm above the jar's
  // origin.
  expect(ray.intersectObject(jar)[0]).toMatchObject({
    distance: expect.closeTo(1.828),
    object: { name: 'fill' },
  });
  ray.set(new Vector3(2.04, 1.1, 5), new Vector3(0, 0, -1));
  expect(ray.intersectObject(jar).length).toBeGreaterThan(0);
  // At 10 cm up, 4 cm beside the axis hits and 6 cm misses, so the target is no wider than the jar
  // looks.
  ray.set(new Vector3(2.06, 1.1, 5), new Vector3(0, 0, -1));
  expect(ray.intersectObject(jar)).toHaveLength(0);
});

test('no more empty jars are drawn than there is room for', () => {
  const jars = emptyJars(2);
  jars.show([new Matrix4(), new Matrix4(), new Matrix4()]);
  // Three places are asked for and two fit; both parts of the jar must stop at the same count.
  expect(jars.group.children.map((part) => (part as never as { count: number }).count)).toEqual([2, 2]);
  jars.show([]);
  expect(jars.group.children.map((part) => (part as never as { count: number }).count)).toEqual([0, 0]);
});

test.each([
  ['bongS', 0.23],
  ['bongM', 0.35],
  ['bongL', 0.45],
])('%s is %f m high', (id, height) => {
  expect(sizeOf(unitOf({ kind: 'acc', id }).build()).y).toBeCloseTo(height, 2);
});

test('cans are all one shape, also of a drink that is no longer made', () => {
  const { x, y } = sizeOf(canModel('redbud'));
  // Twice the can's radius of 0.033, and its full height.
  expect([x, y]).toEqual([expect.closeTo(0.066, 3), expect.closeTo(0.115, 3)]);
  const { geo, mat } = MACHINES.drinkcooler;
  expect((canModel('gone').children[0] as Mesh).geometry).toBe(geo);
  expect(mat('redbud')).toBe(canMat('redbud'));
  expect(mat('redbud')).toHaveLength(3);
});

test('the cooler has the parts that its machine drives, and takes no more room with its door open', () => {
  const cooler = makeFurniture('drinkcooler');
  const shut = bodyBounds(cooler);
  const door = cooler.getObjectByName('vdoor');
  if (!door) throw new Error('no door');
  // A negative turn swings the free edge forward, out of the housing.
  door.rotation.y = -1.25;
  expect(bodyBounds(cooler)).toEqual(shut);
  expect(shut.max.y).toBeCloseTo(1.96, 2);
  expect(cooler.userData.surfY).toEqual([]);
  expect(cooler.getObjectByName('vitems')?.children).toEqual([]);
  expect(cooler.getObjectByName('vprice')?.userData.cv).toMatchObject({ width: 512, height: 64 });
});
