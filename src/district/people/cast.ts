// Who the characters are, as one can tell by looking at them.
import type { CharacterModel, PersonalityName } from '../types';

export interface Character {
  /** Personality; and that of the next person with the same looks, if it is another. */
  pers: PersonalityName;
  next?: PersonalityName;
  woman?: boolean;
  /** Stays at home while snow lies. */
  shorts?: boolean;
  /** On the back is a box that no seat has room for. */
  box?: boolean;
}

/** By the names of their models. */
const CAST: Readonly<Record<string, Character>> = {
  p_w_adventurer: { pers: 'turysta', next: 'luzak', woman: true, shorts: true },
  p_m_adventurer: { pers: 'turysta', next: 'luzak' },
  p_w_casual: { pers: 'studentka', next: 'luzak', woman: true },
  p_m_beach: { pers: 'luzak', next: 'biegacz', shorts: true },
  p_w_formal: { pers: 'biznes', next: 'studentka', woman: true },
  p_m_casual_2: { pers: 'biegacz', next: 'luzak', shorts: true },
  p_w_punk: { pers: 'imprezowicz', next: 'luzak', woman: true },
  p_m_casual_hoodie: { pers: 'imprezowicz', next: 'luzak' },
  p_w_suit: { pers: 'biznes', woman: true },
  p_m_farmer: { pers: 'luzak' },
  p_w_worker: { pers: 'kurier', woman: true },
  p_m_punk: { pers: 'imprezowicz', next: 'luzak' },
  p_m_suit: { pers: 'biznes' },
  p_m_worker: { pers: 'kurier' },
  market_woman: { pers: 'luzak', woman: true },
  cyclist: { pers: 'luzak' },
  student: { pers: 'studentka', woman: true },
  gallery_owner: { pers: 'biznes', woman: true },
  skipper: { pers: 'emeryt' },
  pensioner_woman: { pers: 'emeryt', woman: true },
  pensioner_man: { pers: 'emeryt' },
  tourist: { pers: 'turysta', shorts: true },
  nurse: { pers: 'luzak', woman: true },
  musician: { pers: 'imprezowicz' },
  courier: { pers: 'kurier', woman: true, box: true },
  chef: { pers: 'luzak' },
  teacher: { pers: 'studentka', woman: true },
  hippie: { pers: 'luzak' },
};

/** Nothing for characters that stand in no table. */
export const characterOf = ({ root: { name } }: Pick<CharacterModel, 'root'>): Character | undefined =>
  Object.hasOwn(CAST, name) ? CAST[name] : undefined;
