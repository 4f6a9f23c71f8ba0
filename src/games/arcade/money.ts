// Money as the machines write it.
import { grosze } from '../../core/ledger';

/** "5 zł", "2,50 zł". Grosze are left out only where there never were any: 4.999 is "5,00 zł". */
export const fmtZ = (v: number) =>
  `${grosze(v)
    .toFixed(Number.isInteger(v) ? 0 : 2)
    .replace('.', ',')} zł`;
