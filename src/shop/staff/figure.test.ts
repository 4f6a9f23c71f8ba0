import { expect, test } from 'vitest';
import type { WorkerRecord } from '../../core/sections';
import { figureOf } from './figure';

const worker = (id: number, name: string, model: number) => ({ id, name, model }) as WorkerRecord;

test('workers look like their names, and no two of them alike', () => {
  const staff = [worker(1, 'Selin', 4), worker(2, 'Deniz', 4), worker(3, 'Marta', 4), worker(4, 'Tim', 20)];
  const looks = staff.map((rec) => figureOf(rec, staff) % 28);
  expect(looks).toEqual([4, 5, 6, 20]);
  // Who is hired later changes nobody's looks.
  expect(figureOf(staff[1], staff.slice(0, 2)) % 28).toBe(5);
});
