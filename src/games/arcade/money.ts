// Money as the machines write it.
import { decimals } from '../../core/decimals';
import { grosze } from '../../core/ledger';

/** "5 zł", "2,50 zł", "−12 500 zł". Grosze are left out only where there never were any: 4.999 is "5,00 zł". */
export const fmtZ = (v: number) => `${decimals(grosze(v) + 0, Number.isInteger(v) ? 0 : 2)} zł`;
