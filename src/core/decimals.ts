/** By number of decimals. Made at first use: loading a country's rules takes a while. */
const formats: Intl.NumberFormat[] = [];

/** A number as players read it: "12 500", "41,50", "−3". */
export function decimals(value: number, digits: number): string {
  formats[digits] ??= new Intl.NumberFormat('pl-PL', {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  });
  // The country's rules give a hyphen.
  return formats[digits].format(value).replace('-', '−');
}

/** The form that goes with a number: 1 "roślina", 2 "rośliny", 5 "roślin". */
export function counted(n: number, one: string, few: string, many: string): string {
  if (n === 1) return one;
  const teen = n % 100 >= 12 && n % 100 <= 14;
  return n % 10 >= 2 && n % 10 <= 4 && !teen ? few : many;
}
