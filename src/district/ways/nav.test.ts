import { expect, test } from 'vitest';
import { createNav } from './nav';

/** A street from west to east, a crossing to the other side, and an island without a way to it. */
function street() {
  const nav = createNav();
  nav.navLine([
    [0, 0],
    [10, 0],
    [20, 0],
  ]);
  nav.navLine(
    [
      [10, 0],
      [10, 8],
    ],
    true,
  );
  nav.navLine([
    [10, 8],
    [30, 8],
  ]);
  nav.navLine([
    [0, 50],
    [10, 50],
  ]);
  return nav;
}

test('a point within 5 cm of a node is that node, and links are made once', () => {
  const { NAV, navNode, navLink, navLine } = street();
  expect(navNode(10.04, -0.04)).toBe(1);
  expect(navNode(10.06, 0)).toBe(NAV.n.length - 1);
  const links = NAV.e.length;
  navLink(0, 0);
  navLink(1, 0);
  navLine([
    [0, 0],
    [0.03, 0.03],
  ]);
  expect(NAV.e).toHaveLength(links);
  expect(NAV.n[0].adj).toHaveLength(1);
});

test.each([
  ['splits the nearest link', [13, 1.5], { node: [13, 0], added: 1 }],
  ['joins an end that is near', [10.19, 0.5], { node: [10, 0], added: 0 }],
  ['takes no crossing', [10, 4], null],
  ['leaves out what is too far', [5, -3], null],
])('a point %s', (_, [x, z], found) => {
  const { NAV, navInsert, navRoute } = street();
  const [nodes, links] = [NAV.n.length, NAV.e.length];
  const k = navInsert(x, z);
  if (!found) {
    expect(k).toBe(-1);
    return;
  }
  expect([NAV.n[k].x, NAV.n[k].z]).toEqual(found.node);
  expect(NAV.n.length - nodes).toBe(found.added);
  expect(NAV.e.length - links).toBe(found.added);
  // Whoever walked along the link passes the new node.
  expect(navRoute(0, 2)).toEqual(found.added ? [1, k, 2] : [1, 2]);
});

test('the way is the shortest one, crossings included, or none', () => {
  const { navRoute, navZebra, nearNode, NAV } = street();
  expect(navRoute(0, nearNode(30, 8))).toEqual([1, 3, 4]);
  expect(navRoute(2, 2)).toEqual([]);
  expect(navRoute(0, nearNode(0, 50))).toBeNull();
  expect([navZebra(1, 3), navZebra(3, 1), navZebra(0, 1), navZebra(0, 2)]).toEqual([
    true,
    true,
    false,
    undefined,
  ]);
  for (const [a, b, zebra] of NAV.e) expect([navZebra(a, b), navZebra(b, a)]).toEqual([zebra, zebra]);
});
