// Who can be hired, for what, and at which hours they work.
import type { StaffRole } from '../../core/sections';
import { clockTime, KAR } from '../../core/time';

export interface Role {
  name: string;
  /** As texts write it within a sentence. */
  word: string;
  icon: string;
  /** zł a day, for the slowest and the fastest. */
  wage: readonly [number, number];
  /** Where the worker waits. */
  post: string;
  /** Where somebody goes who takes it over. */
  way: string;
  desc: string;
}

/** In the order in which they are offered. */
export const ROLES: Readonly<Record<StaffRole, Role>> = {
  kasjer: {
    name: 'Kasjer',
    word: 'kasjer',
    icon: '💶',
    wage: [120, 190],
    post: 'przy kasie',
    way: 'do kasy',
    desc: 'stoi przy kasie i obsługuje kolejkę: im lepszy, tym krócej klienci czekają',
  },
  ogrodnik: {
    name: 'Ogrodnik',
    word: 'ogrodnik',
    icon: '🌱',
    wage: [140, 210],
    post: 'w pokoju upraw',
    way: 'do pokoju upraw',
    desc: 'podlewa rośliny (bez nawadniania kropelkowego), ogląda liście, robi opryski ze środków z magazynu, wietrzy słoiki, mówi, co jest gotowe do zbioru',
  },
  magazynier: {
    name: 'Magazynier',
    word: 'magazynier',
    icon: '📦',
    wage: [100, 160],
    post: 'za ladą',
    way: 'za ladę',
    desc: 'przenosi słoiki z regału MAGAZYN (i półek za ladą) do wolnych miejsc w gablotach, najlepszy towar najpierw',
  },
  kelner: {
    name: 'Kelner',
    word: 'kelner',
    icon: '☕',
    wage: [110, 170],
    post: 'na sali',
    way: 'na salę',
    desc: 'zagaduje gości przy stolikach i przyjmuje dokładki bez kolejki: lepsze oceny obsługi i klimatu',
  },
};
/** Why nobody else can be hired for it. */
export const taken = ({ word }: Role) => `Masz już: ${word}. Zwolnij obecnego, żeby przyjąć kogoś nowego.`;
export const ROLE_KEYS = Object.keys(ROLES) as StaffRole[];

export const shiftBegun = (hour: number) => hour >= KAR.shift.from;
export const shiftOver = (hour: number) => hour >= KAR.shift.to;
export const onShift = (hour: number) => shiftBegun(hour) && !shiftOver(hour);
/** As texts name them. */
export const SHIFT = { from: clockTime(KAR.shift.from), to: clockTime(KAR.shift.to) };

export const NAMES = [
  'Ania',
  'Kuba',
  'Lena',
  'Jonas',
  'Ola',
  'Mehmet',
  'Zosia',
  'Tim',
  'Marta',
  'Emre',
  'Kasia',
  'Felix',
  'Nina',
  'Bartek',
  'Leyla',
  'Paweł',
  'Mia',
  'Igor',
  'Hanna',
  'Deniz',
  'Wiktor',
  'Selin',
  'Max',
  'Julka',
] as const;

export const TRAITS = [
  'punktualny',
  'szybki',
  'gaduła',
  'pedant',
  'spokojny',
  'uśmiechnięty',
  'ma doświadczenie',
  'pierwsza praca',
  'student zaoczny',
  'zna się na roślinach',
] as const;

/** Figures to choose from. */
export const FIGURES = 21;
