// What people shout when somebody is hurt.
import { oneOf } from '../../core/chance';

const CRIES = {
  cower: ['Aaa! Nie bij!', 'Przestań!', 'Au! Co robisz?!', 'Ratunku!', 'Dobra, dobra, już!'],
  flee: ['Ratunku!', 'Zostaw mnie!', 'Aaa!', 'Wariat!'],
  witness: ['Policja!', 'Ratunku!', 'Co tu się dzieje?!', 'Uciekaj!'],
  stun: ['Aaaaargh!', 'Ggghhh!', 'Aaa!'],
  /** After cowering; one in three says nothing. */
  run: ['Spadam stąd!', 'Ratunku!', ''],
  dazed: ['Moja głowa...', 'Co się stało...', 'Uuu...'],
  up: ['Co to było?!', 'Policja!', 'Wariat!'],
} as const;

export function cry(moment: keyof typeof CRIES): string {
  return oneOf<string>(Math.random, CRIES[moment]);
}
