/*
 * Builds small batches of facade pieces and reads the finished mesh's buffers back, so the checks
 * see what would be drawn, not the calls that made it. `built` runs one drawing into a fresh
 * group, and `sides` then picks out the quads of one material. The tests share one set of
 * materials, whose paint numbers tell the pieces apart once they are merged into a single mesh.
 */
import { Group, type Mesh, type MeshStandardMaterial, Texture } from 'three';
import { expect, test } from 'vitest';
import { Batch, boxM } from './facade/batch';
import { amsMaterials } from './facade/materials';
import { facadePaint } from './facade/paint';
import { railing, windowAt } from './facade/parts';

const M = amsMaterials();

/** Lower and upper corner of every side that shows the material, in the order they were added. */
function sides(group: Group, material: MeshStandardMaterial) {
  const { position, skin } = (group.children[0] as Mesh).geometry.attributes;
  const found: number[][] = [];
  // A box writes the four corners of a side one after another with the same skin, so the first
  // corner's lowest byte, the material's number, speaks for the whole side.
  for (let i = 0; i < position.count; i += 4) {
    if (skin.getX(i) !== facadePaint(M).member(material).number) continue;
    const all = [0, 1, 2, 3].map((k) => [position.getX(i + k), position.getY(i + k), position.getZ(i + k)]);
    // Gives x0, x1, y0, y1, z0, z1; a side that faces along z therefore has z0 equal to z1.
    found.push(
      [0, 1, 2].flatMap((k) => [Math.min(...all.map((p) => p[k])), Math.max(...all.map((p) => p[k]))]),
    );
  }
  return found;
}

function built(draw: (B: Batch) => void) {
  const group = new Group();
  const B = new Batch(M);
  draw(B);
  B.build(group);
  return group;
}

test('brick keeps its scale on boxes of any size', () => {
  const { uv } = boxM(2.6, 1.3, 0.3).attributes;
  const reach = (side: number) =>
    [0, 1].map((k) => Math.max(...[0, 1, 2, 3].map((i) => uv.getComponent(4 * side + i, k))));
  // Sides 4, 2 and 0 are front, top and right. With tiles of 1.3 m the front spans 2.6 / 1.3 = 2
  // by 1.
  expect(reach(4)).toEqual([2, 1]);
  expect(reach(2)[0]).toBe(2);
  expect(reach(2)[1]).toBeCloseTo(0.3 / 1.3);
  expect(reach(0)[0]).toBeCloseTo(0.3 / 1.3);
});

test('a box written straight into the mesh is the same as its geometry', () => {
  const corners = (draw: (B: Batch) => void) => {
    const { position, normal, uv } = (built(draw).children[0] as Mesh).geometry.attributes;
    const all = Array.from({ length: position.count }, (_, i) => [
      ...[0, 1, 2].flatMap((k) => [position.getComponent(i, k), normal.getComponent(i, k)]),
      uv.getX(i),
      uv.getY(i),
    ]);
    // The two ways start a side at different corners, so the lists are sorted before they are
    // compared; rounding can leave a negative zero, which would differ as text.
    return all.map((c) => c.map((v) => v.toFixed(3).replace('-0.000', '0.000')).join(' ')).sort();
  };
  const written = corners((B) => B.box(M.iron, 2.6, 1.3, 0.3, 1, 1, 2, 0.5));
  expect(written).toHaveLength(24);
  // `box` takes the bottom and `add` the middle: 1 + 1.3 / 2 = 1.65. At this height no side is
  // left out, hence 6 × 4 = 24 corners.
  expect(written).toEqual(corners((B) => B.add(M.iron, boxM(2.6, 1.3, 0.3), 1, 1.65, 2, 0.5)));
});

test('the first pictures stay, whoever comes with others', () => {
  expect(amsMaterials({ brick: new Texture() })).toBe(M);
  expect(M.brick.czarna.map).toBeNull();
});

test('a batch is one mesh, in which only what is solid throws a shadow', () => {
  const B = new Batch(M);
  const group = new Group();
  B.build(group);
  expect(group.children).toHaveLength(0);

  // Glass goes in first on purpose: the iron must still lead the index.
  B.box(M.glass, 1, 1, 1, 0, 1, 0);
  B.box(M.iron, 1, 1, 1, 0, 1, 0);
  B.build(group);
  // The first build emptied the batch, so this one adds no second mesh.
  B.build(group);
  expect(group.children).toHaveLength(1);
  const mesh = group.children[0] as Mesh;
  const { geometry } = mesh;
  const whole = { ...geometry.drawRange };
  const hook = (when: 'onBeforeShadow' | 'onAfterShadow') =>
    mesh[when](...([0, 0, 0, 0, geometry] as never as Parameters<Mesh['onBeforeShadow']>));
  hook('onBeforeShadow');
  // Six sides of six indices each: the iron box alone.
  expect(geometry.drawRange).toEqual({ start: 0, count: 36 });
  expect(geometry.attributes.skin.getX(geometry.getIndex()?.getX(0) ?? -1)).toBe(
    facadePaint(M).member(M.iron).number,
  );
  hook('onAfterShadow');
  expect(geometry.drawRange).toEqual(whole);
});

test('a blind covers its share of the window, and the pane the rest', () => {
  const cases: [number[], number, number][] = [
    [[0.5, 0.99], 0, 2],
    [[0.5, 0.5], 1.1, 0.9],
    [[0.5, 0], 2, 0],
    [[0.1, 0.3], 1.5, 0.5],
  ];
  for (const [draws, pane, blind] of cases) {
    const lit = draws[0] < 0.32;
    // Each draw is used up by `shift`; once they run out, the window gets 0.
    const next = [...draws];
    const group = built((B) => windowAt(B, M, () => next.shift() ?? 0, 0, 1, 1, 2));
    // A material that was not drawn has no such side and counts as height 0.
    const front = (m: MeshStandardMaterial) => sides(group, m).find(([, , , , z0, z1]) => z0 === z1);
    const height = (m: MeshStandardMaterial) => {
      const [, , y0, y1] = front(m) ?? [0, 0, 0, 0];
      return y1 - y0;
    };
    expect(height(lit ? M.glassLit : M.glass)).toBeCloseTo(pane);
    expect(height(lit ? M.blindLit : M.blind)).toBeCloseTo(blind);
    expect(height(lit ? M.glass : M.glassLit)).toBe(0);
  }
  const bare = built((B) => windowAt(B, M, () => 0.99, 0, 1, 1, 2, { noBlind: true }));
  expect(sides(bare, M.blind)).toHaveLength(0);
});

test('balusters keep their distance on railings of any length', () => {
  for (const [length, balusters] of [
    [0.2, 3],
    [1.3, 11],
  ]) {
    const group = built((B) => railing(B, M, 0, 1, length, 1, 0));
    // Keeps narrow upright faces in front of z = 0, so that wide rails are not counted as
    // balusters.
    const fronts = sides(group, M.iron).filter(
      ([x0, x1, , , z0, z1]) => z0 === z1 && z0 > 0 && x1 - x0 < 0.03,
    );
    expect(fronts).toHaveLength(balusters);
  }
});
