/** The `act` of a tab whose buttons do what the table says. */
export const actions =
  (table: Record<string, (d: DOMStringMap) => void>) =>
  (d: DOMStringMap): boolean => {
    const name = d.act ?? '';
    if (!Object.hasOwn(table, name)) return false;
    table[name](d);
    return true;
  };
