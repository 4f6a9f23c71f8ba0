/*
 * Drives whole plants from the fixture through `step` and reads the result from their fields. For
 * a single effect, `stepped` grows a plant, changes one thing and takes one step of 0.1 days, so
 * that the difference from an unchanged plant comes from that change alone. Exact ratios work
 * because a strain grows the same way each time. Longer effects are followed over many steps on
 * one plant, where the order of the calls matters.
 */
import { describe, expect, test } from 'vitest';
import type { Plant, PlantEnv } from '../plant';
import { flowering, grow, setAll, sow } from '../plant.fixture';
import { vec } from '../rng';

/** One step of a plant in the state that `change` puts it in. */
function stepped(change: (p: Plant) => void, env: Partial<PlantEnv> = {}, days = 30): Plant {
  const p = grow(sow(1), days);
  change(p);
  return grow(p, 0.1, env);
}

describe('in the soil', () => {
  test('the seed only dries, and makes its stem on the day it comes up', () => {
    const p = sow();
    p.water = 0.41;
    // Cleared by hand, so that `true` at the end can only come from the stem made between day 2.9
    // and day 3.1.
    p.dirty = false;
    grow(p, 2.9);
    expect([p.branches.length, p.water, p.dirty]).toEqual([0, 0.4, false]);
    grow(p, 0.2);
    expect(p.branches).toHaveLength(1);
    expect(p.branches[0].nodes).toHaveLength(1);
    expect(p.dirty).toBe(true);
  });

  test('a plant kept after its harvest does nothing', () => {
    const p = grow(sow(), 30);
    p.harvested = true;
    const before = JSON.stringify(p);
    expect(JSON.stringify(grow(p, 5))).toBe(before);
  });
});

describe('water', () => {
  test('drips into a dry pot and tells the hook; without drip irrigation the plant dries out', () => {
    const p = grow(sow(), 30);
    const gained: number[] = [];
    p.onWater = (_, added) => gained.push(added);
    p.water = 0.35;
    grow(p, 0.1);
    expect(p.water).toBeCloseTo(0.8, 9);
    expect(gained).toHaveLength(1);
    // From 0.35 to 0.8 is 0.45; the hook is told slightly more, because the water used up in the
    // same step is replaced too.
    expect(gained[0]).toBeGreaterThan(0.45);
    grow(p, 5, { auto: false, dry: 9 });
    // The hook's count stays at 1 since nothing dripped, and an empty pot gives the lowest factor:
    // 0.15 + 0.85 × 0 / 0.22 = 0.15.
    expect([p.water, p.f.fW, gained.length]).toEqual([0, 0.15, 1]);
  });

  test('below 0.22 slows growth, and so do more than three days of waterlogging', () => {
    const thirsty = stepped((p) => (p.water = 0.15), { auto: false });
    // The factor follows the water left after the step, not the 0.15 put in before it; at 0.22 the
    // formula reaches 1.
    expect(thirsty.f.fW).toBeCloseTo(0.15 + (0.85 * thirsty.water) / 0.22, 9);
    const wetFor = (days: number, wetK: number) => {
      const p = grow(sow(), 5, { wetK });
      for (let i = 0; i < days * 10; i++) {
        // Filled up again before each step, or the pot would dry and the count of wet days would
        // not run through.
        p.water = 1;
        p.step(0.1);
      }
      return p.f.fW;
    };
    // With `wetK` 0.6 the limit moves from 3 days to 3 / 0.6 = 5, so 3.2 days do no harm yet and
    // 5.2 do.
    expect([wetFor(2.9, 1), wetFor(3.2, 1), wetFor(3.2, 0.6), wetFor(5.2, 0.6)]).toEqual([1, 0.72, 1, 0.72]);
  });

  test('is used faster in substrates that dry faster', () => {
    const used = (dry?: number) => 0.7 - stepped((p) => (p.water = 0.7), { dry }).water;
    expect(used(1.5) / used()).toBeCloseTo(1.5, 6);
  });
});

describe('feed', () => {
  test('lack of calcium counts from day 18 on, and only when it is known to lack', () => {
    const fN = (days: number, cm?: number) => stepped(() => {}, { cm }, days).f.fN;
    expect(fN(30) - fN(30, 0)).toBeCloseTo(0.12, 9);
    // Leaving `cm` out gives the same as 1; only a given 0 costs the 0.12, and on day 16 not even
    // that.
    expect(fN(30, 1)).toBe(fN(30));
    expect(fN(16, 0)).toBe(fN(16));
  });

  test('too little yellows the lower leaves first, too much burns the tips', () => {
    const hungry = grow(sow(2), 30, { ec: 1.5 });
    grow(hungry, 25, { ec: 0 });
    // The first node carries the cotyledons and is left out; the rest run from the lowest leaf to
    // the youngest.
    const yellow = hungry.branches[0].nodes.slice(1).map((n) => n.leaves[0].y);
    expect(hungry.f.def).toBe(1);
    expect(yellow[0]).toBeGreaterThan(1.5 * yellow[yellow.length - 1]);
    expect(yellow[yellow.length - 1]).toBeGreaterThan(0);

    const fed = grow(sow(2), 40, { ec: 4 });
    expect(fed.f.tox).toBe(1);
    expect(fed.branches[0].nodes[2].leaves[0].burn).toBeGreaterThan(0.5);
  });
});

test('the growth rate falls after a treatment and with pests', () => {
  const healthy = stepped(() => {}).E;
  // A pause of 0.2 outlasts the step and slows it, while one of 0.1 is used up within the step and
  // costs nothing.
  expect(stepped((p) => (p.pause = 0.2)).E / healthy).toBeCloseTo(0.35, 9);
  expect(stepped((p) => (p.pause = 0.1)).E / healthy).toBeCloseTo(1, 9);
  // Damage of 0.4 takes 0.55 × 0.4 = 0.22 off the rate; damage of 3 takes no more than 0.55.
  expect(stepped((p) => (p.pestDmg = 0.4)).E / healthy).toBeCloseTo(0.78, 9);
  expect(stepped((p) => (p.pestDmg = 3)).E / healthy).toBeCloseTo(0.45, 9);
});

test('leaves curl in heat, droop without water and turn purple in the cold', () => {
  const young = (p: Plant) => p.branches[0].nodes[p.branches[0].nodes.length - 3].leaves[0];
  const mean = (env: Partial<PlantEnv>, strain = 3) => young(grow(flowering(5, strain), 10, env));
  const fine = mean({});
  expect(mean({ temp: 35 }).cup).toBeGreaterThan(fine.cup + 0.7);
  expect(mean({ auto: false, dry: 3 }).droop).toBeGreaterThan(fine.droop + 0.7);
  // Strain 1 stays green at the same 18 degrees that turn strain 3 purple, so cold alone is not
  // enough.
  expect([fine.pur, mean({ temp: 18 }, 1).pur]).toEqual([0, 0]);
  expect(mean({ temp: 18 }).pur).toBeGreaterThan(0.1);
});

test('the leaves above take light away, less so with a net', () => {
  const p = flowering(10, 2);
  expect(p.light(p.top)).toBeCloseTo(1, 1);
  expect(p.light(0)).toBeGreaterThanOrEqual(0.25);
  expect(p.light(0)).toBeLessThan(0.5);
  // Read before the net goes up, because the next step replaces the plant's light. The net halves
  // the shade: 0.4 at the soil would become 0.7.
  const open = p.light(0);
  grow(p, 0.1, { scrog: 0.3 });
  expect(1 - p.light(0)).toBeCloseTo((1 - open) / 2, 1);
});

test('a net tucks the tips that outgrow it, until flower day 21', () => {
  const height = 0.3;
  // Shows that this strain would outgrow the net by far, so the low top of the other plant is the
  // net's doing.
  const free = grow(sow(2), 45);
  const p = grow(sow(2), 45, { scrog: height });
  expect(free.top).toBeGreaterThan(height + 0.2);
  expect(p.top).toBeLessThan(height + 0.12);
  expect(p.trained.map(([name]) => name)).toEqual(['SCROG']);
  expect(p.branches[0].scrog).toBe(true);
  p.startFlower();
  // These 28 days go a week past day 21, time enough for the freed tips to rise above the net.
  grow(p, 28);
  expect(p.top).toBeGreaterThan(height + 0.12);
});

describe('shoots', () => {
  test('start at buds older than four days, never from the two nodes under a growing tip', () => {
    const p = sow(2);
    let shoots = 0;
    while (p.day < 60) {
      p.step(0.1);
      // Looks only at shoots made in the last step. The `|| 1` skips the main stem, which has no
      // parent and would throw.
      for (const b of p.branches.slice(shoots || 1)) {
        if (!b.pNode || !b.parent) throw new Error('a side shoot without a parent');
        expect(b.pNode.age).toBeGreaterThan(4);
        expect(b.parent.nodes.length - 1 - b.pNode.idx).toBeGreaterThanOrEqual(2);
        // A new shoot begins halfway to its first node, so right after the step that made it there
        // is none yet.
        expect(b.nodes).toEqual([]);
        expect(b.order).toBeLessThanOrEqual(2);
      }
      shoots = p.branches.length;
    }
    expect(shoots).toBeGreaterThan(10);
  });

  test('have at most 34, 20 and 9 nodes', () => {
    const p = grow(sow(2), 20);
    const [stem] = p.branches;
    const side = p.newBranch(stem, stem.nodes[1], vec(1, 0, 0), 0);
    // The side shoot is still empty, so it first gets a node for the twig to grow from. That makes
    // one shoot of each order, 0, 1 and 2.
    const twig = p.newBranch(side, p.addNode(side), vec(0, 0, 1), 0);
    for (const [b, most] of [[stem, 34] as const, [side, 20] as const, [twig, 9] as const]) {
      while (b.nodes.length < most - 1) p.addNode(b);
      // At 1 the next node is due, so one step fills the last free place; the same again below
      // must add nothing.
      b.prog = 1;
      grow(p, 0.1);
      expect(b.nodes).toHaveLength(most);
      b.prog = 1;
      grow(p, 0.1);
      expect(b.nodes).toHaveLength(most);
    }
  });

  test('make no shoots from flower day 20 on and no nodes from day 34 on', () => {
    const p = flowering(20.2);
    const shoots = p.branches.length;
    grow(p, 14);
    // Counted at day 34.2, after the last node can be made, while the shoots were counted at day
    // 20.2.
    const { nodes } = p.stats();
    grow(p, 5);
    expect([p.branches.length, p.stats().nodes]).toEqual([shoots, nodes]);
  });

  test('stop growing while they are broken', () => {
    const p = grow(sow(2), 40);
    p.branches[0].broken = true;
    const nodes = p.branches[0].nodes.length;
    expect(grow(p, 10).branches[0].nodes).toHaveLength(nodes);
    p.tape(p.branches[0]);
    expect(grow(p, 10).branches[0].nodes.length).toBeGreaterThan(nodes);
  });
});

test('flowers gain less on males, pollinated plants, broken shoots and without booster', () => {
  const gain = (change: (p: Plant) => void) => {
    // Each case starts from a fresh plant in the same state. Day 36 is past the last new node, so
    // only the flowers' own gain is compared.
    const p = flowering(36);
    const before = p.stats().wet;
    change(p);
    return grow(p, 0.1).stats().wet - before;
  };
  const full = gain(() => {});
  const ratio = (change: (p: Plant) => void) => gain(change) / full;
  expect(ratio((p) => (p.sex = 'M'))).toBeCloseTo(0.15, 9);
  expect(ratio((p) => (p.pollinated = true))).toBeCloseTo(0.85, 9);
  expect(ratio((p) => setAll(p, { broken: true }))).toBeCloseTo(0.4, 9);
  expect(ratio((p) => (p.env.pk = 0))).toBeCloseTo(0.86, 9);
});

test('trichomes turn from clear to cloudy to amber, faster in heat', () => {
  const p = flowering(0.1);
  const seen: number[] = [];
  while (p.R < 1.5) {
    grow(p, 1);
    const { clear, cloudy, amber, stalk } = p.trich;
    expect(clear + cloudy + amber).toBeCloseTo(1, 9);
    for (const share of [clear, cloudy, amber, stalk]) expect(share).toBeGreaterThanOrEqual(0);
    seen.push(amber);
  }
  // The sorted copy equals the list only if the amber share never falls from one day to the next.
  expect(seen).toEqual([...seen].sort((a, b) => a - b));
  expect(seen[seen.length - 1]).toBeCloseTo(0.6, 9);
  // One step in heat lifts the share from 0.6 to 0.9, so it is worked out anew each step and not
  // added up slowly.
  expect(grow(p, 0.1, { temp: 34 }).trich.amber).toBeCloseTo(0.9, 9);
});

test('old leaves fall late in flower and stay fallen', () => {
  const p = flowering(50);
  const fallen = () => p.branches.flatMap((b) => b.nodes.flatMap((n) => n.leaves.filter((l) => l.gone)));
  expect(fallen()).toEqual([]);
  grow(p, 60, { ec: 0 });
  const first = fallen();
  expect(first.length).toBeGreaterThan(20);
  // `first` holds the plant's own leaves, so their sizes are copied as numbers; otherwise they
  // would be compared with themselves.
  const sizes = first.map((l) => l.size);
  grow(p, 5, { ec: 1.5 });
  expect(first.every((l, i) => l.gone && l.size === sizes[i])).toBe(true);
});
