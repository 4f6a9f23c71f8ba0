/*
 * Builds one kit before the photographs are loaded and another after, then checks what the same
 * helpers make with each. The first kit's site is shared by the tests, so colliders pile up in it
 * from one test to the next. Labels and tags need real canvases and a real picture, hence a
 * browser page.
 */
import { type BufferGeometry, Group, type Mesh, PerspectiveCamera, Scene } from 'three';
import { beforeAll, expect, test } from 'vitest';
import { preloadTex } from '../room/tex';
import { createKit, type Kit, texRep } from './kit';
import { createSite, type DistrictContext } from './site';

const newSite = () =>
  createSite({ scene: new Scene(), camera: new PerspectiveCamera() } as unknown as DistrictContext);

const site = newSite();
let drawn: Kit;
let photographed: Kit;

// The drawn kit has to come before `preloadTex`, since a kit settles on drawing or photograph when
// it is created. While the base element stands, relative picture addresses resolve from the root.
beforeAll(async () => {
  drawn = createKit(site);
  const base = document.head.appendChild(document.createElement('base'));
  base.href = '/';
  await preloadTex();
  base.remove();
  photographed = createKit(newSite());
});

test('without photographs surfaces show their drawings untinted', () => {
  const { MAT, NRM } = drawn;
  expect(NRM).toEqual({});
  for (const m of [MAT.brick, MAT.plaster, MAT.wood, MAT.concrete, MAT.pavement, MAT.asphalt]) {
    expect(m.map?.image).toBeInstanceOf(HTMLCanvasElement);
    expect(m.normalMap).toBeNull();
    expect(m.color.getHexString()).toBe('ffffff');
  }
});

test('with photographs they get relief, and plaster and pavement a tint', () => {
  const { MAT } = photographed;
  expect(MAT.brick.normalMap?.image).toBeTruthy();
  expect(MAT.brick.normalScale.x).toBe(0.8);
  expect(MAT.plaster.color.getHexString()).toBe('eadfca');
  expect(MAT.pavement.color.getHexString()).toBe('c9c5bf');
});

test('a copy repeats in the scale of its picture and stays a road', () => {
  const repeats = (kit: Kit, sx: number, sy: number) => texRep(kit.MAT.brick, sx, sy).map?.repeat.toArray();
  expect(repeats(drawn, 7, 5)).toEqual([7, 5]);
  // The brick photograph is scaled by 1.1 and 2: 6 × 1.1 = 6.6 and 1.2 × 2 = 2.4.
  const [across, up] = repeats(photographed, 6, 1.2) ?? [];
  expect(across).toBeCloseTo(6.6);
  expect(up).toBeCloseTo(2.4);
  expect(texRep(drawn.MAT.asphalt, 2, 2).userData.road).toBe(true);
  // `texRep` clones the textures too, so the shared material keeps its own repeats.
  expect(drawn.MAT.brick.map?.repeat.toArray()).toEqual([1, 1]);
});

test('the repeats of a box count on its largest side, and the others keep the scale', () => {
  // The largest side is 18 by 3, so the texture repeats 6 / 18 and 1.5 / 3 times per metre. On the
  // narrow end that makes 0.2 / 3 across and 1.5 up.
  const wall = drawn.box(0.2, 3, 18, 0, 0, 0, drawn.MAT.brick, { col: false, rep: [6, 1.5] });
  const reach = (side: number) => {
    const { uv } = wall.geometry.attributes;
    // A box has four vertices to a side: side 0 starts at vertex 0, side 4, which faces +z, at 16.
    const corners = [0, 1, 2, 3].map((i) => 4 * side + i);
    return [Math.max(...corners.map((i) => uv.getX(i))), Math.max(...corners.map((i) => uv.getY(i)))];
  };
  expect(reach(0)).toEqual([6, 1.5]);
  const [across, up] = reach(4);
  expect(across).toBeCloseTo(0.2 / 3);
  expect(up).toBeCloseTo(1.5);
});

test('a box stands on its base and blocks its footprint unless told otherwise', () => {
  // Earlier tests may have left colliders here, so only what is added from now on counts.
  const before = site.colliders.length;
  const box = drawn.box(2, 3, 1, 5, 0.5, -4, drawn.MAT.dark);
  expect(box.position.toArray()).toEqual([5, 2, -4]);
  expect(site.colliders.slice(before)).toEqual([{ x0: 4, x1: 6, z0: -4.5, z1: -3.5 }]);
  drawn.box(1, 1, 1, 0, 0, 0, drawn.MAT.dark, { col: false });
  expect(site.colliders).toHaveLength(before + 1);
});

test('a label stacks its lines about the middle of a canvas in its own proportions', () => {
  const lines: [string, number][] = [];
  const { fillText } = CanvasRenderingContext2D.prototype;
  // Stands in for the real method only while the label is drawn, to note the height of each line.
  CanvasRenderingContext2D.prototype.fillText = (text, _x, y) => lines.push([text, y]);
  const { map, emissiveMap } = drawn.label('A\nB', 0.5, 0.2, 0, 0, 0).material;
  // 512 × 0.2 / 0.5 is 204.8, rounded to 205; the lines lie 1.15 × 64 = 73.6 apart about 102.5.
  expect([map?.width, map?.height]).toEqual([512, 205]);
  CanvasRenderingContext2D.prototype.fillText = fillText;
  expect(lines[1][1] - lines[0][1]).toBeCloseTo(73.6);
  expect((lines[0][1] + lines[1][1]) / 2).toBeCloseTo(102.5);
  expect(emissiveMap).toBeNull();
  expect(drawn.label('A', 1, 1, 0, 0, 0, 0, { emissive: 2 }).material.emissiveIntensity).toBe(2);
});

test('tags are cut out of one picture and show once it has come', async () => {
  const base = document.head.appendChild(document.createElement('base'));
  base.href = '/';
  const tags = [photographed.spray('g-zaba', 1.45, 0, 1, 0), photographed.spray('g-420', 5, 0, 1, 0)];
  const maps = tags.map((t) => t.material.map);
  // Noted before the picture arrives: a higher version afterwards shows that each clone was marked
  // for a new upload.
  const before = maps.map((m) => m?.version ?? 0);
  // The blank is one pixel wide, so a greater width means the picture has come.
  await expect.poll(() => maps[0]?.width, { timeout: 10_000 }).toBeGreaterThan(1);
  base.remove();
  expect(maps[1]?.image).toBe(maps[0]?.image);
  maps.forEach((m, i) => {
    expect(m?.version).toBeGreaterThan(before[i]);
  });
  expect(maps[1]?.offset.toArray()).toEqual([0, 0.5]);
  expect((tags[1].geometry as BufferGeometry & { parameters: { height: number } }).parameters.height).toBe(
    2.5,
  );
});

test('still parts of one material become one mesh; their group may move on', () => {
  const group = new Group();
  const { box } = drawn.at(group);
  for (let x = 0; x < 5; x++) box(0.5, 0.5, 0.5, x, 0, 0, drawn.MAT.dark, { col: false });
  drawn.still(group);
  expect(group.children).toHaveLength(1);
  // `still` freezes the matrices of the parts, not the group's, so the joined mesh must follow
  // this move.
  group.position.x = 3;
  group.updateMatrixWorld();
  const mesh = group.children[0] as Mesh;
  expect(mesh.matrixWorld.elements[12]).toBe(3);
});
