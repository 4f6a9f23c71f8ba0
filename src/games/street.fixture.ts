// A player in a street of the real city, with jars and joints in the pocket, and chance at the tests' will.
import { Vector3 } from 'three';
import { vi } from 'vitest';
import { jarColor } from '../core/harvest';
import { book } from '../core/ledger';
import type { JointRecord } from '../core/sections';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { JarRecord } from '../core/types';
import { OFF } from '../district/frame';
import { lively } from '../district/life.fixture';
import { PERS } from '../district/people/personalities';
import type { Movable } from '../player/types';
import { JAR } from '../shop/sales.fixture';
import { createStreet, type StreetContext } from './street';
import type { Passerby } from './street/state';

export const jar = (id: number, more: Partial<JarRecord> = {}): JarRecord => ({ ...JAR, id, ...more });

export const joint = (id: number, more: Partial<JointRecord> = {}): JointRecord => ({
  id,
  name: 'Mango',
  strain: 7,
  thc: 20,
  g: 0.7,
  q: 0.8,
  roll: 0.5,
  kind: 'paper',
  pcol: '#fff',
  fcol: null,
  col: '#7a4',
  ...more,
});

/** Where the player stands, in the city's frame. */
const EYE = new Vector3(-6, 1.82, 9.5);

export function openStreet({
  people: count = 1,
  ...more
}: { people?: number } & Partial<StreetContext> = {}) {
  const { site, people, shop } = lively(count);
  setG(newState(false, 'kariera'));
  const chance = { u: 0.5 };
  const said: string[] = [];
  const toasts: string[] = [];
  const calls: string[] = [];
  const call = (name: string) => () => void calls.push(name);
  const { camera } = site.ctx;
  const sales = {
    trueQ: ({ q }: JarRecord) => q,
    sugg: vi.fn(() => 40),
    jointPrice: vi.fn(() => 25),
    enterChance: vi.fn(() => 1),
    accShown: () => [],
    accRacks: () => 0,
  };
  const street = createStreet({
    G: () => G,
    D: {
      world: site.world,
      peds: site.peds,
      goShop: people.goShop,
      bubble(p, text, sec) {
        said.push(text);
        people.bubble(p, text, sec);
      },
    },
    sales,
    camera,
    toast: (markup) => toasts.push(markup),
    esc: (value) => String(value).replaceAll('<', '&lt;'),
    book,
    jarColor,
    fps: { lock: call('lock'), unlock: call('unlock') },
    stuff: { markDirty: call('dirty'), deliver: () => 1, carry: { movables: new Map<string, Movable>() } },
    onChange: call('change'),
    save: call('save'),
    random: () => chance.u,
    ...more,
  });
  let t = 0;

  /** The player's eyes in the city's frame, with the view along +z unless turned. */
  function stand(x = EYE.x, z = EYE.z) {
    site.camL.set(x, EYE.y, z);
    camera.position.copy(site.camL).add(OFF);
    camera.rotation.set(0, Math.PI, 0);
    camera.updateMatrixWorld();
  }
  stand();

  return {
    street,
    site,
    shop,
    sales,
    chance,
    said,
    toasts,
    calls,
    stand,

    /** Puts somebody `ahead` metres before the player and `aside` to the left. */
    meet(i = 0, ahead = 1.5, aside = 0, pers = 'luzak'): Passerby {
      const p = site.peds[i] as Passerby;
      p.o.scale.setScalar(1);
      p.o.position.set(EYE.x + aside, 0.12, EYE.z + ahead);
      p.pers = PERS.find(({ n }) => n === pers);
      return p;
    },

    /** Into the pocket: jars into the hotbar, joints beside it. */
    carry(jars: JarRecord[], joints: JointRecord[] = []) {
      G.inv.jars = jars;
      G.hot = [null, ...jars.map(({ id }) => id), 'unit:can'];
      G.inv.joints = joints;
    },

    /** As the crosshair shows it, without tags. */
    read: () =>
      street
        .nearest()
        ?.text.replace(/<\/span>|<\/b>/g, '|')
        .replace(/<[^>]*>/g, ''),

    press(key: string) {
      const hint = street.nearest();
      if (key === 'E') hint?.act?.();
      else hint?.key?.[`Key${key}`]?.();
    },

    /** Seconds in the street alone, or in the whole city. */
    run(seconds: number, city = false, dt = 0.1) {
      for (let s = 0; s < seconds - dt / 2; s += dt) {
        t += dt;
        if (city) people.updatePeds(dt, t);
        street.tick(dt);
      }
    },
  };
}

export const game = () => G;
