// Years at the racks of cacti and mushrooms, with every key pressed at every place.
import { Object3D, PerspectiveCamera, Scene } from 'three';
import { esc } from '../../../src/core/ledger';
import { newState } from '../../../src/core/state/newgame';
import type { FurnitureRecord } from '../../../src/core/types';
import { isTray } from '../../../src/crops/cactus/plant';
import { SLOTS } from '../../../src/crops/cactus/rack';
import { openCacti } from '../../../src/crops/cactus.fixture';
import { createMushDry } from '../../../src/crops/mushdry';
import { createMushrooms } from '../../../src/crops/mushroom';
import type { Furniture, NearHint } from '../../../src/player/types';
import { click, hear, written } from './page';
import { pressAll } from './press';

/**
 * The page module is imported first and swaps Math.random for a generator with a fixed start, so
 * the function taken here is the seeded one.
 */
const { random } = Math;
const oneOf = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];

/** Hears the hint and presses one of its keys. */
function use(near: NearHint | null) {
  // An empty place may give no hint, and then there is nothing to hear or press.
  if (!near) return;
  hear(near.text);
  // The main action and the extra keys have equal odds. The last call is optional because a hint
  // may come without a main action.
  oneOf([near.act, ...Object.values(near.key ?? {})])?.();
}

/** What the tests' rack says begins with a mark when it is a warning. */
const hearAll = (said: string[]) => {
  // Taking the lines out with splice keeps the next call from going over them again.
  for (const text of said.splice(0)) hear(text.replace(/^! /, ''));
};

/** All that the loupe can find, together. */
function inspect(rack: ReturnType<typeof openCacti>, place: number) {
  const P = rack.state.slots[place];
  if (!P || isTray(P)) return;
  // The loops make 2 × 2 × 3 × 2 × 2 = 48 conditions for one plant.
  for (const mb of [0, 0.1])
    for (const rm of [0, 0.1])
      for (const rot of [0, 0.2, 0.5])
        for (const scars of [0, 2])
          for (const dorm of [0, 1.5]) {
            // All four fields are written anew each time, so whatever the key press below did to
            // them is gone before the next look.
            Object.assign(P, { rot, scars, dorm, pest: { mb, rm } });
            const near = rack.aim(place);
            hear(near?.text ?? '');
            near?.key?.KeyF();
          }
}

export function cacti() {
  const rack = openCacti();
  const { world, state } = rack;
  for (let month = 0; month < 90; month++) {
    // Money is topped up monthly, so that spending in earlier months can't run it down for good.
    world.cash = 1000;
    rack.pass(random());
    hearAll(rack.said);
    // Zero or five of each, drawn separately, brings up the texts for having a supply and for
    // lacking it.
    Object.assign(state.items, { pere: oneOf([0, 5]), trich: oneOf([0, 5]) });
    state.seeds.cae = 20;
    SLOTS.forEach((_, i) => {
      // A new chance for each place lets the same key turn out differently along the rack.
      world.chance = random();
      use(rack.aim(i));
    });
  }
  const fresh = openCacti();
  for (const place of [0, 4, 19]) inspect(fresh, place);
  hearAll(fresh.said);
  // The loop listens before it presses, so what the last month's keys said is still waiting here.
  hearAll(rack.said);
  // The first field of each booking is skipped; the others are heard as texts.
  for (const [, ...words] of rack.booked) words.forEach(hear);
}

export function mushrooms() {
  const game = newState();
  const machines = ['mushdry', 'fridge'].map((type, id) => {
    const rec: FurnitureRecord = { id, type };
    return { id: type, type: 'furn', rec, opt: {}, obj: new Object3D() } as unknown as Furniture;
  });
  const dryer = createMushDry({
    G: () => game,
    stuff: { carry: { movables: new Map() } },
    toast: hear,
    esc,
  });
  const camera = new PerspectiveCamera();
  // The dryer has to exist before the rack, since harvests are handed straight to its addFresh.
  const rack = createMushrooms({
    scene: new Scene(),
    camera,
    G: () => game,
    toast: hear,
    esc,
    onHarvest: dryer.addFresh,
    random,
  });
  for (let day = 0; day < 300; day++) {
    // A step is less than half a day, so the 300 steps cover under 150 days.
    game.day += random() / 2;
    game.zones[0].temp = 14 + 20 * random();
    for (let i = 0; i < 12; i++) rack.update(0);
    for (const { B, wp } of rack.boxes) {
      if (random() < 0.2)
        Object.assign(B, { hum: 100 * random(), air: 100 * random(), clean: 100 * random() });
      // These troubles are set by hand in about one visit of twenty, so their hints don't depend
      // on growth alone.
      if (random() < 0.05)
        Object.assign(B, {
          web: random(),
          mold: oneOf([0, random()]),
          wet: random(),
          leggy: random(),
          dryPins: random(),
        });
      // The camera stands one unit beside the box and then turns to it, so both lines must come
      // before nearest() is asked.
      camera.position.copy(wp);
      camera.position.x += 1;
      camera.lookAt(wp);
      use(rack.nearest());
    }
    // Each machine is there with a chance of 0.7: both in about 49 of 100 steps, neither in about
    // 9.
    game.furn = machines.filter(() => random() < 0.7).map(({ rec }) => rec);
    dryer.tick(0, 1);
    for (const m of machines) {
      new Scene().add(m.obj);
      hear(dryer.furnHint(m) ?? '');
      dryer.furnKey(m, 'KeyX');
      dryer.open(m);
      // Emptying `written` yields only new markup. If a press writes no buttons, pressAll stops
      // before its five presses are used up.
      pressAll(() => written.splice(0).join(''), click, 5);
    }
  }
}
