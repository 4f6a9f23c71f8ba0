/*
 * Builds the district's shop interior once and checks it through colliders, visibility and the
 * objects it hands out. Levels are set by moving the side walls and opening bays, then the free
 * floor is measured along lines of constant z. The other tests cover lamps and lights, the
 * swapping of counters, the chairs and the loading of the espresso machine. All tests share one
 * hall, so what a test changes beyond level and counter stays changed for the next.
 */
import { BoxGeometry, Mesh, PerspectiveCamera, PointLight, Scene } from 'three';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { createBuilding } from './building';
import { BAYS, type BayKey, ROOM_X } from './building/bays';
import { GLOW } from './building/works';
import { inR, SHOPG } from './frame';
import { LADY } from './hall/counters';
import { createInterior } from './interior';
import { createKit } from './kit';
import { createSite, type DistrictContext } from './site';

/**
 * The kit needs the site, and the interior needs the building too, so the order is fixed.
 */
function build() {
  const site = createSite({
    scene: new Scene(),
    camera: new PerspectiveCamera(),
  } as unknown as DistrictContext);
  const kit = createKit(site);
  const building = createBuilding(site, kit);
  return { site, building, hall: createInterior(site, kit, building) };
}

const { site, building, hall } = build();

const blocked = (x: number, z: number) => site.colliders.some((c) => inR([c.x0, c.x1, c.z0, c.z1], x, z));

/** Free stretches of the line at z, in metres. */
function gaps(z: number, from: number, to: number) {
  // Goes in whole millimetres and samples the middle of each, so a collider's edge falls between
  // two samples: with one at 0.55, 0.5495 is free, 0.5505 is not, and the gap ends at exactly
  // 0.55.
  const found: [number, number][] = [];
  let start: number | null = null;
  const end = Math.round(to * 1000);
  for (let i = Math.round(from * 1000); i <= end; i++) {
    // The step at the end counts as blocked, which closes a stretch that is still free there.
    const free = i < end && !blocked((i + 0.5) / 1000, z);
    if (free && start === null) start = i / 1000;
    if (!free && start !== null) {
      found.push([start, i / 1000]);
      start = null;
    }
  }
  return found;
}

function setLevel(level: number) {
  const [left, right] = ROOM_X[level];
  hall.setWallX('L', left);
  hall.setWallX('R', right);
  // A bay is open from its own level on: at level 3 B and D are, A and E are not.
  for (const { k, lvl } of BAYS) hall.bayState(k, level >= lvl);
}

beforeEach(() => {
  setLevel(1);
  hall.setLada('maly');
});

test('whatever the level, walls open only at the three doors', () => {
  for (const level of [1, 2, 3, 4, 5]) {
    setLevel(level);
    expect(gaps(8, -6.3, 6.3)).toEqual([[-0.55, 0.55]]);
    expect(gaps(-2, -6.1, 6.1)).toEqual([[0.865, 1.935]]);
    expect(gaps(-10.25, -6.2, 6.2)).toEqual([[1.85, 3.05]]);
    // Along z = 7 the free floor begins and ends 0.1 m inside the walls, wherever the level has
    // put them.
    const [left, right] = ROOM_X[level];
    const [first, last] = [gaps(7, left, right)[0], gaps(7, left, right).at(-1)];
    expect([first[0], last?.[1]]).toEqual([left + 0.1, right - 0.1].map((x) => expect.closeTo(x, 2)));
  }
});

test('the neighbours are shut until the shop grows into them', () => {
  const shows = () =>
    Object.fromEntries(
      Object.entries(building.bays).map(([k, { open, shut }]) => {
        expect(open.visible).toBe(!shut.visible);
        return [k, open.visible];
      }),
    );
  expect(shows()).toEqual({ A: false, B: false, D: false, E: false });
  setLevel(3);
  expect(shows()).toEqual({ A: false, B: true, D: true, E: false });
  const lamps = (k: BayKey) => {
    const { g, bulbs } = hall.bayLamps[k];
    return [g.visible, bulbs.map(({ material }) => material === GLOW.on)];
  };
  expect([lamps('A')[0], lamps('B')]).toEqual([false, [true, [true]]]);
  // The third argument keeps the bulbs dark although the bay is open and its lamps are shown.
  hall.bayState('E', true, false);
  expect([building.bays.E.open.visible, lamps('E')]).toEqual([true, [true, [false]]]);
});

// Three builds the number of lights into its shaders, so adding or removing one would make it
// compile lit materials again.
test('the lights are six and stay six', () => {
  const lights = () => site.world.children.filter((o) => o instanceof PointLight);
  expect(lights()).toHaveLength(6);
  setLevel(5);
  hall.setLada('bar', true);
  expect(lights()).toHaveLength(6);
  expect(site.shopLight?.intensity).toBe(9);
});

describe('counters', () => {
  test('keep their right end, and one collider', () => {
    const { col } = hall.lada;
    const count = site.colliders.length;
    for (const [type, left] of [
      ['bar', -1.4],
      ['maly', 1.0],
      ['witryna', -0.6],
      ['dab', 0.2],
    ] as const) {
      // The collider is changed in place, so neither the list's length nor the object's identity
      // tells of it; the version has to rise.
      const before = site.colVer;
      hall.setLada(type);
      expect(site.colVer).toBeGreaterThan(before);
      expect(hall.lada.col).toBe(col);
      // The right edge stays at 2.4 and the width moves the left one: a bar of 3.8 m reaches to
      // -1.4, its middle at 0.5.
      expect([col.x0, col.x1, col.z0, col.z1]).toEqual([left, 2.4, 0.66, 1.34].map((v) => expect.closeTo(v)));
      expect(SHOPG.ladaW).toBe(LADY[type].w);
      expect(hall.lada.g?.position.x).toBeCloseTo((left + 2.4) / 2);
    }
    expect(site.colliders).toHaveLength(count);
    expect(site.colliders).toContain(col);
  });

  test('a type that nobody sells is the first one', () => {
    // Plain objects inherit a 'constructor', so a bare look-up by name would find something that
    // is no counter.
    for (const type of ['marmur', 'constructor']) {
      hall.setLada(type);
      expect(hall.lada.type).toBe('maly');
      expect(SHOPG.ladaW).toBe(1.4);
    }
  });

  test('take the surface on them along', () => {
    const surface = new Mesh(new BoxGeometry(1.4, 0.02, 0.56));
    hall.hooks.ladaSurf = surface;
    hall.setLada('bar');
    expect(surface.scale.x * 1.4).toBeCloseTo(3.8);
    expect(surface.position.x).toBeCloseTo(0.5);
    hall.hooks.ladaSurf = null;
  });

  test('a swap brings dust and a counter that has yet to grow', () => {
    const puff = vi.spyOn(hall.hooks, 'puff');
    hall.setLada('dab', true);
    expect(puff).toHaveBeenCalledWith(expect.closeTo(1.3), expect.closeTo(0.7), expect.closeTo(1.3), true);
    expect([hall.lada.pop, hall.lada.g?.scale.x]).toEqual([0, 0.001]);
    // Without the second argument the counter has its full size at once, and no second puff comes.
    hall.setLada('dab');
    expect([hall.lada.pop, hall.lada.g?.scale.x]).toEqual([undefined, 1]);
    expect(puff).toHaveBeenCalledOnce();
  });
});

test('chairs face their table', () => {
  for (const { x, z, ry } of hall.chairSlots) {
    const { position } = site.TABLES[0];
    // A chair looks along (sin ry, cos ry), and 0.72 m that way lies the middle of its table.
    expect(x + Math.sin(ry) * 0.72).toBeCloseTo(position.x);
    expect(z + Math.cos(ry) * 0.72).toBeCloseTo(position.z);
  }
  expect(hall.chairSlots).toHaveLength(2);
});

test('the espresso machine replaces its stand-in, which stays when there is no model', async () => {
  const { espresso, loadEspresso } = hall;
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The failure has to come first, since a loaded model hides the block and cup.
  const offline = vi.spyOn(window, 'fetch').mockRejectedValue(new Error('offline'));
  await loadEspresso();
  offline.mockRestore();
  expect(warn).toHaveBeenCalledWith('ekspres', expect.anything());
  warn.mockRestore();
  expect(espresso.tmp.every((o) => o.visible)).toBe(true);

  // Relative addresses resolve against the base, so the model is now fetched from the server's
  // root.
  const base = document.head.appendChild(document.createElement('base'));
  base.href = '/';
  await loadEspresso();
  base.remove();
  expect(espresso.tmp.some((o) => o.visible)).toBe(false);
  expect(espresso.model?.rotation.y).toBeCloseTo(Math.PI / 2);
});
