// Things made when first asked for, and kept: nothing that needs a page or a graphics card is made at import.

export function once<T extends object>(make: () => T): () => T {
  let made: T | undefined;
  return () => {
    made ??= make();
    return made;
  };
}

/** A record whose members are made one by one, each at its first use. */
export function lazy<T extends Record<string, object>>(makers: { [K in keyof T]: () => T[K] }): Readonly<T> {
  const record = {} as T;
  for (const key in makers) Object.defineProperty(record, key, { get: once(makers[key]), enumerable: true });
  return record;
}
