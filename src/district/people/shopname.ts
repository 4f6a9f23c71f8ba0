// What people and the laptop call the shop. Texts decline the name that it begins with; one that the player gave can't be
// declined, so they speak of the place.
import type { SignConfig } from '../../core/sections';
import { DEFAULT, shopName } from '../signs/config';

const UNNAMED: Readonly<Record<string, string>> = {
  'Byłeś w tym Valtropie?': 'Byłeś w tym coffee shopie?',
  '🌿 Mmm, dobre z tego Valtropa': '🌿 Mmm, dobre z tego lokalu',
  '💶 Super, do zobaczenia w Valtropie!': '💶 Super, do zobaczenia w lokalu!',
  'Jasne, wpadnę do Valtropa!': 'Jasne, wpadnę do lokalu!',
  Valtrop: '✓ twój',
  'Widok frontu od ulicy. Każdy zakup przesuwa ścianę boczną sali w głąb lokalu obok i zamienia jego witrynę w okno Valtropa.':
    'Widok frontu od ulicy. Każdy zakup przesuwa ścianę boczną sali w głąb lokalu obok i zamienia jego witrynę w okno twojego lokalu.',
};

/** A line as it is said while the shop has this sign. */
export function said(line: string, sign: () => SignConfig | undefined): string {
  if (!Object.hasOwn(UNNAMED, line) || shopName(sign()) === DEFAULT.name) return line;
  return UNNAMED[line];
}
