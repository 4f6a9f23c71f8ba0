import { describe, expect, it } from 'vitest';
import de from './de';
import en from './en';

const numbers = (text: string) => (text.match(/\{\d+\}/g) ?? []).sort().join();

describe.each(Object.entries({ en, de }))('dictionary %s', (_, dictionary) => {
  const pairs = Object.entries(dictionary);

  it('has the keys of the others in the same order', () => {
    expect(pairs.map(([key]) => key)).toEqual(Object.keys(en));
  });

  it('keeps every inserted value, and loses no translation', () => {
    for (const [key, value] of pairs) {
      expect(value.trim(), key).not.toBe('');
      expect(numbers(value), key).toBe(numbers(key));
    }
  });

  it('has keys that can be found', () => {
    for (const [key] of pairs) {
      expect(key, 'single plain spaces inside, none around').toBe(key.replace(/\s+/g, ' ').trim());
      // The lookup takes "·" off a text's ends before it compares; only keys without placeholders get a twin without it.
      if (/\{\d+\}/.test(key)) expect(key).not.toMatch(/^·|·$/);
    }
  });
});
