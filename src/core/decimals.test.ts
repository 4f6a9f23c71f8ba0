import { expect, test } from 'vitest';
import { counted } from './decimals';

test.each([
  ['roślina', [1]],
  ['rośliny', [2, 3, 4, 22, 34, 102, 122]],
  ['roślin', [0, 5, 11, 12, 14, 21, 31, 101, 112, 113]],
])('%s goes with %j', (form, numbers) => {
  for (const n of numbers) expect(counted(n, 'roślina', 'rośliny', 'roślin')).toBe(form);
});
