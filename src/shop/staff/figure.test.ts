import { expect, test } from 'vitest';
import type { WorkerRecord } from '../../core/sections';
import { figureOf } from './figure';

const worker = (id: number, name: string, model: number) => ({ id, name, model }) as WorkerRecord;

test.each([
  ['Selin', 4, 4],
  ['Deniz', 4, 5],
  ['Marta', 20, 0],
])('%s, drawn as number %i, is number %i', (name, model, figure) => {
  expect(figureOf(worker(1, name, model)) % 28).toBe(figure);
});
