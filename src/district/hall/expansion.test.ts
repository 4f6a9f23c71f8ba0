/*
 * Follows an enlargement of the hall from the purchase to the lit lamps. Buying takes the money
 * and raises the level at once, while the wall waits for the player to come in and then slides for
 * several seconds of simulated time. The tests buy with `press`, move the player with `goIn` and
 * `goOut`, and compare the walls of `SHOPG` with those of the model. All but the last share one
 * hall, which `load` brings back before each test; the posters are not part of that.
 */
import { Group, Object3D, PerspectiveCamera } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PosterPos } from '../../core/types';
import { createWallSearch } from '../../player/wallsearch';
import { GLOW } from '../building/works';
import { OFF, SHOPG } from '../frame';
import { openHall } from '../hall.fixture';
import { EXP } from './expansion';

const { interior, hall, site, game, spend, load, goIn, goOut, pass, press, said } = openHall();
const { SW, bayLamps, fillL } = interior;
const walls = () => [SHOPG.xL, SHOPG.xR, SW.L.x, SW.R.x];

beforeEach(() => load());

test('a level is paid for at once; its wall moves when the player comes to see it', () => {
  load({}, 1500);
  press('lpExpBuy', 2);
  expect([game.balance, game.shop.level, hall.level, SHOPG.level]).toEqual([0, 2, 2, 2]);
  expect(spend).toHaveBeenCalledWith(
    1500,
    'Rozbudowa lokalu',
    'Lokal obok po prawej (pusty lokal „do wynajęcia”)',
  );
  // `load` leaves the player in the street, so nothing moves however long it takes.
  pass(10);
  expect(walls()).toEqual([-2.7, 2.7, -2.7, 2.7]);

  goIn();
  pass(1);
  expect(walls()).toEqual([-2.7, 2.7, -2.7, 2.7]);
  // Once begun, the work goes on without the player.
  goOut();
  let before = SHOPG.xR;
  let version = site.colVer;
  pass(5, () => {
    expect(SHOPG.xR).toBeGreaterThanOrEqual(before);
    expect(SW.R.col.x0).toBeCloseTo(SHOPG.xR - 0.1);
    before = SHOPG.xR;
  });
  // Five seconds are about 150 frames; the moving collider must be announced in more than 100 of
  // them.
  expect(site.colVer).toBeGreaterThan(version + 100);
  pass(0.5);
  expect(walls()).toEqual([-2.7, 4.4, -2.7, 4.4]);
  expect([SW.R.g.position.x, SW.R.g.position.y]).toEqual([4.4, 0]);
  // 3.55 is the middle of the new bay between 2.7 and 4.4; the other side's light stays out.
  expect([fillL.R.intensity, fillL.R.position.x, fillL.L.intensity]).toEqual([2.6, expect.closeTo(3.55), 0]);
  pass(1.3);
  expect(bayLamps.D.bulbs[0].material).toBe(GLOW.on);
  version = site.colVer;
  pass(3);
  expect(site.colVer).toBe(version);
});

test('posters go with the wall, in the picture as in the game', () => {
  load({}, 1500);
  const saved = (x: number, ry: number, z = 10): PosterPos => ({ p: [x, 1.7, z], ry });
  /** On the right wall, on the left one, on the front beside the right wall, and in the grow room. */
  game.posters = [
    saved(2.6, -Math.PI / 2),
    saved(-2.6, Math.PI / 2),
    null,
    saved(2.6, Math.PI, 13.9),
    saved(2.6, -Math.PI / 2, 1),
  ];
  const group = new Group();
  group.position.z = OFF.z;
  site.ctx.scene.add(group);
  /** As the shell does it whenever posters have changed. */
  function hang() {
    // Builds new objects from the saved places, so the hall can't rely on a poster it met earlier.
    group.clear();
    const poster = new Object3D();
    poster.position.set(game.posters[0]?.p[0] ?? 0, 1.7, 4);
    poster.rotation.y = -Math.PI / 2;
    poster.userData.wallDeco = true;
    group.add(poster);
  }
  hang();
  const before = () => SW.R.x - group.children[0].position.x;
  const xs = () => game.posters.map((one) => one && Math.round(100 * one.p[0]) / 100);

  press('lpExpBuy', 2);
  expect(xs()[0]).toBe(2.6);
  goIn();
  pass(3);
  expect(before()).toBeCloseTo(0.1);
  // The saved x is already 4.3, which suits the wall's final place, while the wall is still under
  // way. The next frames must bring the fresh poster back to 0.1 before it.
  hang();
  pass(0.1);
  expect(before()).toBeCloseTo(0.1);
  // Whoever leaves the game in the middle finds them on the wall.
  expect(xs()).toEqual([4.3, -2.6, null, 2.6, 2.6]);
  pass(4);
  expect([SW.R.x, before()]).toEqual([4.4, expect.closeTo(0.1)]);

  game.posters = [saved(2.6, -Math.PI / 2), saved(-2.6, Math.PI / 2)];
  load({ level: 4 });
  expect(xs()).toEqual([5.82, -4.3]);
  // `load` leaves the posters alone, so they would reach the next test.
  game.posters = [];
  group.removeFromParent();
});

test('nothing can be hung on a wall while it slides', () => {
  const eyes = new PerspectiveCamera();
  eyes.position.set(2, 1.7, 10);
  eyes.rotation.y = -Math.PI / 2;
  const walls = createWallSearch({ scene: site.ctx.scene, camera: eyes });
  const wall = () => {
    // Nothing renders here, so the world matrices are brought up to date by hand before the
    // search.
    site.ctx.scene.updateMatrixWorld();
    return walls.find(eyes)?.p.x;
  };
  load({}, 1500);
  expect(wall()).toBeCloseTo(2.6, 1);
  press('lpExpBuy', 2);
  goIn();
  pass(2);
  expect(wall()).toBeUndefined();
  pass(5);
  expect(wall()).toBeCloseTo(4.3, 1);
});

test('the crew rests while the game is paused', () => {
  load({}, 1500);
  press('lpExpBuy', 2);
  goIn();
  pass(3);
  const there = SW.R.g.position.toArray();
  // Frames of zero seconds: a step counted per frame instead of by `dt` would move the wall.
  for (let i = 0; i < 100; i++) hall.update(0);
  expect(SW.R.g.position.toArray()).toEqual(there);
});

test('the new lamps come down once the wall has passed them', () => {
  for (const level of [2, 3, 4, 5]) {
    load({ level: level - 1 }, 9000);
    press('lpExpBuy', level);
    goIn();
    const { bay, side } = EXP[level];
    const { g, x } = bayLamps[bay];
    pass(6.4, () => {
      // How far the wall is beyond the lamp's middle, the same for both sides: a wall at -3.6 and
      // a lamp at -3.5 give 0.1.
      const beyond = Math.abs(SW[side].x) - Math.abs(x);
      // Their shades are 0.4 m wide, and gone behind the ceiling when they are 0.8 m higher.
      if (beyond < 0.3) expect(g.position.y).toBeGreaterThan(0.8);
    });
    expect(g.position.y).toBeCloseTo(0);
  }
});

test('several levels are built one after another', () => {
  load({}, 4500);
  press('lpExpBuy', 2);
  press('lpExpBuy', 3);
  goIn();
  // Six seconds all go to the right wall, as the second job waits for the first.
  pass(6);
  expect(SW.L.x).toBe(-2.7);
  pass(8);
  expect(walls()).toEqual([-4.4, 4.4, -4.4, 4.4]);
  const done = 'Nowe okno od ulicy, lampy już świecą. Wstaw meble z laptopa.';
  expect(said().slice(2)).toEqual([
    '🧱 Ekipa remontowa wchodzi do pustego lokalu obok: ściana jedzie w prawo…',
    `✨ Gotowe! Sala większa o ok. 17 m² (razem 68 m²). ${done}`,
    '🧱 Ekipa remontowa wchodzi do lokalu obok: ściana jedzie w lewo…',
    `✨ Gotowe! Sala większa o ok. 17 m² (razem 85 m²). ${done}`,
  ]);
});

test.each([
  ['not the next one', 3, 9999, []],
  ['already the shop’s', 1, 9999, []],
  ['no level at all', 'x', 9999, []],
  ['too dear', 2, 1499, ['Za mało pieniędzy: rozbudowa kosztuje 1500 zł.']],
])('refused: %s', (_, level, balance, words) => {
  load({}, balance);
  press('lpExpBuy', level);
  expect([game.balance, game.shop.level, said()]).toEqual([balance, 1, words]);
});

test('a game that is loaded shows its hall finished, whatever was going on', () => {
  load({}, 4500);
  press('lpExpBuy', 2);
  press('lpExpBuy', 3);
  goIn();
  pass(3);
  // Both levels are paid for but the first wall is still on its way: loading drops the work and
  // shows its result, and the crew says nothing more.
  load(game.shop);
  expect(walls()).toEqual([-4.4, 4.4, -4.4, 4.4]);
  expect(bayLamps.B.bulbs[0].material).toBe(GLOW.on);
  goIn();
  pass(3);
  expect(said()).toEqual([]);
  load({ level: 1 });
  expect(walls()).toEqual([-2.7, 2.7, -2.7, 2.7]);
  expect(bayLamps.D.g.visible).toBe(false);
});

test.each([
  ['9', 5],
  ['0', 1],
  ['duży', 1],
])('the address asks for level %s, whatever was saved', async (poziom, level) => {
  vi.stubGlobal('location', { search: `?poziom=${poziom}` });
  // Without it the import would hand back the modules that were loaded before the address was set.
  vi.resetModules();
  const { openHall } = await import('../hall.fixture');
  const { hall, load, carry } = openHall();
  load({ level: 3, layout2: [['mv4', [1, 0, 1], 0]] });
  expect(hall.level).toBe(level);
  expect(carry.movables.get('mv4')?.obj.position.x).toBe(-1.3);
  // Takes away the fixture's canvas stubs too, so a test after this one could not count on them.
  vi.unstubAllGlobals();
});
