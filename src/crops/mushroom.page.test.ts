import { Box3, Group, InstancedMesh, Matrix4, PerspectiveCamera, Scene, Vector3 } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { begin } from '../core/garden.fixture';
import { esc } from '../core/ledger';
import { G } from '../core/state';
import { createMushrooms, type MushState } from './mushroom';
import { newBox } from './mushroom/box';
import { canHarvest } from './mushroom/care';
import { TUB } from './mushroom/flush';
import { MUSH } from './mushroom/species';
import { type BoxViewApi, createBoxView } from './mushroom/view';

const scene = new Scene();
const camera = new PerspectiveCamera();
const said: string[] = [];
const onHarvest = vi.fn(() => 'Do suszarki.');
const save = vi.fn();
/**
 * What the injected random source returns. At 0.99 the mould in these tests doesn't spread, and at
 * 0.01 it does wherever it may.
 */
let chance = 0.99;
const mush = createMushrooms({
  scene,
  camera,
  // A function, so that the rack reads the imported binding anew at each call.
  G: () => G,
  // Toasts sent with `ok` false get a "! " in front, so the expected texts also check the tone.
  toast: (text, ok = true) => said.push(ok ? text : `! ${text}`),
  esc,
  save,
  onHarvest,
  random: () => chance,
});

/** Boxes come to stand one in each frame. */
function fill() {
  // Twelve frames are enough for a full rack. The step of 0 lets no animation time pass.
  for (let i = 0; i < 12; i++) mush.update(0);
}

// The order matters: the toasts are cleared after `fill`, so whatever was said while the boxes
// were set up doesn't reach a test.
beforeEach(() => {
  begin();
  fill();
  said.length = 0;
  chance = 0.99;
  save.mockClear();
});

const boxes = () => (G.mush as MushState).boxes;

/** Looks straight at a box from so far away. */
function aim(slot: number, away = 1) {
  // Places the camera level with the box, `away` metres along x, and turns it to the box, so the
  // crosshair rests exactly on it.
  const { wp } = mush.boxes[slot];
  camera.position.copy(wp);
  camera.position.x += away;
  camera.lookAt(wp);
  return mush.nearest();
}

test('a garden comes with a box of every species, a career with an empty rack', () => {
  const ripe = mush.boxes.filter(({ B }) => canHarvest(B)).map(({ S }) => S.id);
  expect(ripe).toEqual(['bplus', 'gt', 'maza', 'tidal', 'jf', 'bm']);
  expect(mush.boxes).toHaveLength(12);
  begin('kariera');
  fill();
  expect(mush.boxes).toHaveLength(0);
  expect(mush.nearest()).toBe(null);
  expect(G.mush).toBeUndefined();
});

test('a damaged game that has lost its boxes gets those of a new garden', () => {
  begin().mush = { v: 2 };
  fill();
  // Some game time has to pass as well, to show that the twelve boxes last beyond the frames in
  // which they were set up.
  G.day += 0.1;
  mush.update(0);
  expect(mush.boxes).toHaveLength(12);
});

test('a box of a loaded game has missed nothing when it comes to stand', () => {
  const g = begin();
  const box = newBox('gt', 1);
  // The save was last brought up to date two days ago and holds two boxes, of which one frame sets
  // up only the first.
  g.mush = { v: 2, last: g.day - 2, boxes: [0, 1].map((slot) => ({ ...box, slot })) };
  mush.update(0);
  expect(mush.boxes).toHaveLength(1);
  // The frame that sets up the first box must not age it yet. The next one makes up for the lost
  // time, by more than a day, and the second box, which arrives a frame later, must end at the
  // same age.
  expect(boxes()[0].age).toBe(box.age);
  mush.update(0);
  expect(boxes()[0].age).toBeGreaterThan(box.age + 1);
  expect(boxes()[1].age).toBe(boxes()[0].age);
});

test('the box nearest to the crosshair answers, from up to 1.7 m', () => {
  const text = aim(0)?.text ?? '';
  expect(text).toContain('<b>B+ <span style="color:#9a9a9a">· Pospolita</span> · trudność ●○○○○</b>');
  expect(text).toContain('Wzrost · rzut 1/4 · dalej za ok. 7 s · moc 2/5 · 20–26°C');
  expect(text).toContain(
    '<kbd>E</kbd> zbierz rzut · <kbd>F</kbd> wietrz · <kbd>R</kbd> odkaź · <kbd>G</kbd> zrosz',
  );
  expect(aim(11)?.text).toContain('Enigma');
  // Just beyond the reach of 1.7 m; the calls above look from 1 m.
  expect(aim(0, 1.75)).toBe(null);
});

// The rows fit a mark at age 7 and 36 real seconds to a game day. At speed 0.5 and age 5 that is 2
// / 0.5 = 4 days, or 144 s = 2.4 min; at speed 1 and age 6 it is one day, 36 s.
test.each([
  [0.5, 5, '2.4 min'],
  [1, 6, '36 s'],
  [1, 4.5, '1.5 min'],
])('at speed %f and age %f the next mark is %s away', (speed, age, text) => {
  const view = mush.boxes.find(({ S }) => S.speed === speed);
  if (!view) throw new Error('no such species');
  view.B.age = age;
  expect(aim(mush.boxes.indexOf(view))?.text).toContain(`dalej za ok. ${text} ·`);
});

test('the rack takes its boxes along', () => {
  const rack = mush.root.children[0];
  const home = rack.position.clone();
  aim(4);
  rack.position.x += 3;
  mush.refresh();
  // The camera still looks at the old place, where no box is left. Aiming again follows the box to
  // its new position.
  expect(mush.nearest()).toBe(null);
  expect(aim(4)?.text).toContain('Mazatapec');
  // Put back because the later tests use the same rack.
  rack.position.copy(home);
  mush.refresh();
});

test('a harvest is handed on and told', () => {
  // Box 1 is ripe in a new garden, so E harvests. That resets its age and starts flush 2, which is
  // why the same key sprays the next time.
  aim(1)?.act?.();
  expect(onHarvest).toHaveBeenCalledWith(MUSH[1], expect.objectContaining({ last: false }));
  expect(said[0]).toMatch(
    /^Golden Teacher: zebrano ok\. \d+ g świeżych \(≈ \d+(,\d)? g suszu\), jakość ★★★★☆\. Odpoczynek, potem rzut 2\. Do suszarki\.$/,
  );
  expect(boxes()[1]).toMatchObject({ flush: 2, age: 0 });
  expect(save).toHaveBeenCalled();
  // Now E sprays.
  aim(1)?.act?.();
  expect(said[1]).toBe('Golden Teacher: Zroszone ścianki pojemnika.');
});

test('blocks are replaced when spent or mouldy, never when healthy', () => {
  aim(0)?.key?.KeyX();
  expect(said.pop()).toBe('! Ten blok jest zdrowy, nie trzeba go wyrzucać.');
  boxes()[0].done = true;
  boxes()[1].ruined = true;
  expect(aim(0)?.text).toContain('<kbd>X</kbd> wyrzuć wyczerpany blok i załóż nowy');
  aim(0)?.act?.();
  expect(said.pop()).toBe('! Blok wyczerpany. Naciśnij X, żeby założyć nowy.');
  aim(0)?.key?.KeyF();
  // The checks above popped their toasts, so an empty list proves that F said nothing on a spent
  // block. The lid must not move either.
  expect(said).toEqual([]);
  expect(mush.boxes[0].animating).toBe(false);
  aim(0)?.key?.KeyX();
  aim(1)?.key?.KeyX();
  expect(said).toEqual([
    'B+: zużyty blok do kompostu, nowy blok w pojemniku.',
    'Golden Teacher: zakażony blok wyniesiony w worku, nowy blok w pojemniku.',
  ]);
  expect(boxes()[0]).toMatchObject({ s: 'bplus', slot: 0, flush: 1, age: 0, seed: 13007 });
  // The view has to hold the new box object, or it would go on drawing the discarded block.
  expect(mush.boxes[0].B).toBe(boxes()[0]);
});

// Place 3 reaches 2 but not 4, because a shelf ends between them; place 5 has a neighbour on
// either side.
test.each([
  [3, [2]],
  [5, [4, 6]],
])('mould in place %i reaches only its neighbours on the shelf', (slot, near) => {
  for (const b of boxes()) Object.assign(b, { clean: 100, hum: 90 });
  boxes()[slot].mold = 0.6;
  chance = 0.01;
  G.day += 0.1;
  mush.update(0);
  // `flatMap` drops the empty arrays, which leaves the indices of the boxes that caught mould,
  // without the source.
  expect(boxes().flatMap((b, i) => (b.mold > 0 && i !== slot ? i : []))).toEqual(near);
  expect(
    said.filter((text) => text.endsWith('zielona zaraza przeszła z sąsiedniego pojemnika!')),
  ).toHaveLength(near.length);
});

test('neither a ruined box infects nor a spent one is infected', () => {
  Object.assign(boxes()[1], { mold: 1, ruined: true });
  Object.assign(boxes()[6], { mold: 0.6 });
  // Box 6 is mouldy enough to infect, but both its neighbours are spent. Box 1 is ruined and must
  // spare 0 and 2, so the count stays at the two that were mouldy from the start.
  boxes()[5].done = boxes()[7].done = true;
  for (const b of boxes()) b.clean = 100;
  chance = 0.01;
  G.day += 0.1;
  mush.update(0);
  expect(boxes().filter((b) => b.mold > 0)).toHaveLength(2);
});

test('boxes are drawn anew every sixth frame, or at once when something happens', () => {
  const look = vi.spyOn(mush.boxes[0], 'update');
  for (let i = 0; i < 12; i++) mush.update(0);
  expect(look).toHaveBeenCalledTimes(2);
  aim(0)?.key?.KeyF();
  // Counted after the key press, so that a redraw caused by the press itself isn't mistaken for
  // one of the frames.
  const times = look.mock.calls.length;
  // 15 frames of 0.1 s make 1.5 s, just short of the lid's 1.6 s, and each of them must redraw the
  // box. Two more bring it to 1.7 s, and the lid is at rest.
  for (let i = 0; i < 15; i++) mush.update(0, 0.1);
  expect(look).toHaveBeenCalledTimes(times + 15);
  expect(mush.boxes[0].animating).toBe(true);
  for (let i = 0; i < 2; i++) mush.update(0, 0.1);
  expect(mush.boxes[0].animating).toBe(false);
});

test('boxes of unknown species or places stay in the save, unseen', () => {
  // The first has a place past the last one, 11, and the second a species that doesn't exist.
  const odd = [{ ...newBox('gt', 1), slot: 12 }, { ...newBox('nobody', 1), slot: 0 }, newBox('gt', 3)];
  const g = begin();
  // The game gets a clone, so the comparison at the end would notice any change made to its boxes,
  // ageing over the added day included.
  g.mush = { v: 2, boxes: structuredClone(odd) };
  fill();
  g.day += 1;
  mush.update(0);
  expect(mush.boxes).toHaveLength(0);
  expect((g.mush as MushState).boxes).toEqual(odd);
});

/** Every corner of what a view shows of its flush. */
function corners({ group }: BoxViewApi, bounds: Box3) {
  const matrix = new Matrix4();
  const at = new Vector3();
  for (const mesh of group.children) {
    // Only instanced meshes are measured, which leaves out the tub, block, lid and labels: they
    // are plain meshes in the same group.
    if (!(mesh instanceof InstancedMesh) || !mesh.visible) continue;
    const { position } = mesh.geometry.attributes;
    for (let i = 0; i < mesh.count; i++) {
      mesh.getMatrixAt(i, matrix);
      // An instance scaled to nothing has no volume and isn't seen, yet its collapsed corners
      // would still widen the bounds.
      if (matrix.determinant() === 0) continue;
      for (let k = 0; k < position.count; k++)
        bounds.expandByPoint(at.fromBufferAttribute(position, k).applyMatrix4(matrix));
    }
  }
}

// Each species is measured over nine seeds in three variants, 27 views in all, and one box of
// bounds gathers them, so a single stray mushroom fails the test.
test.each(MUSH.map(({ id }) => id))('%s never grows out of its tub', (id) => {
  const bounds = new Box3();
  for (let seed = 1; seed < 10; seed++)
    for (const more of [{}, { leggy: 1 }, { flush: 4, age: 12 }]) {
      const parent = new Group();
      const view = createBoxView(parent, { ...newBox(id, seed), age: id === 'enigma' ? 33 : 15, ...more });
      view.update();
      corners(view, bounds);
      view.dispose();
      // Checks along the way that `dispose` takes the group out of its parent.
      expect(parent.children).toHaveLength(0);
    }
  // The tub is centred on x and z, so the larger of the two sides counts. The 0.002 allows for a
  // slight overlap with the wall.
  expect(Math.max(-bounds.min.x, bounds.max.x)).toBeLessThan(TUB.w / 2 + 0.002);
  expect(Math.max(-bounds.min.z, bounds.max.z)).toBeLessThan(TUB.d / 2 + 0.002);
  expect(bounds.max.y).toBeLessThan(TUB.h + 0.002);
});
