import { afterEach, expect, it } from 'vitest';
import { OFF, SHOPG } from '../../district/frame';
import { local, POST, route } from './routes';
import type { FloorPoint } from './worker';

const STORAGE = { x: -4.05, z: 2.35 };

const hall = { ...SHOPG };
afterEach(() => Object.assign(SHOPG, hall));

const short = (way: FloorPoint[]) => way.map(({ x, z }) => `${+x.toFixed(2)} ${+z.toFixed(2)}`).join(', ');
const inHall = (way: FloorPoint[]) => short(way.map(({ x, z }) => ({ x, z: z - OFF.z })));

it('leads along the aisle by the door, a side lane and the tents to a pot', () => {
  expect(short(route(STORAGE, { x: -3.9, z: -3 }))).toBe(
    '-4.05 2.35, 1.4 2.35, -3.2 2.35, -3.2 -2.1, -3.9 -2.1, -3.9 -3',
  );
});

it.each([
  ['into the hall', local(8, 9.5), local(1, 5), '0 9.4, 0 7.3, 1 5'],
  ['round the counter', local(1, 5), POST.kasjer.go, '-0.85 2, -0.85 0.15, 2 0.22'],
  ['home', POST.kasjer.go, local(8, 9.5), '-0.85 0.15, -0.85 2, 0 7.3, 0 9.4, 8 9.5'],
  ['to the storage', POST.kasjer.go, STORAGE, '1.4 -1.2, 1.4 -2.77, 1.4 -3.77, -4.05 -3.77, -4.05 -3.77'],
  [
    'out of the grow room',
    { x: 3, z: -2.5 },
    local(1, 5),
    '3 -8.22, 3.2 -8.22, 3.2 -3.77, 1.4 -3.77, 1.4 -2.77, 1.4 -1.2, -0.85 0.15, -0.85 2, 1 5',
  ],
])('leads %s', (_, from, to, way) => expect(inHall(route(from, to))).toBe(way));

it('passes a longer counter in a wider hall', () => {
  Object.assign(SHOPG, { xL: -4.4, ladaW: 3.4 });
  expect(inHall(route(local(1, 5), POST.magazynier.go))).toBe('-2.7 2, -2.7 0.15, -0.5 -0.95');
  Object.assign(SHOPG, { xL: -2.7 });
  expect(inHall(route(local(1, 5), POST.magazynier.go))).toMatch(/^-1.85 2/);
});
