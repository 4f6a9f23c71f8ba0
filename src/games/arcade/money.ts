// Money as the machines count and write it.

/** Whole grosze, in zł. */
export const grosze = (v: number) => Math.round(100 * v) / 100;

/** "5 zł", "2,50 zł". Grosze are left out only where there never were any: 4.999 is "5,00 zł". */
export const fmtZ = (v: number) =>
  `${grosze(v)
    .toFixed(Number.isInteger(v) ? 0 : 2)
    .replace('.', ',')} zł`;
