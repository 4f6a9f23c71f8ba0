/** By number of decimals. Made at first use: loading a country's rules takes a while. */
const formats: Intl.NumberFormat[] = [];

/** A number as players read it: "12 500", "41,50". */
export function decimals(value: number, digits: number): string {
  formats[digits] ??= new Intl.NumberFormat('pl-PL', {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  });
  return formats[digits].format(value);
}
