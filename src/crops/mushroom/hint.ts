// What the player reads with a grow box under the crosshair.
import { hintText, keyText as key } from '../../player/hint';
import { type BoxEnv, bands, isDead, type MushBox, type StageMarks } from './box';
import { boxInfo, canHarvest } from './care';
import { isBlob, type MushSpecies, RARITY } from './species';

const GOOD = '#8fae62';
const BAD = '#d9774a';
/** Seconds of a plant day at the career's normal speed. */
const DAY = 36;

const row = (sign: string, none: string, n: number) => sign.repeat(n) + none.repeat(5 - n);
export const starRow = (n: number) => row('★', '☆', n);

export function boxHint(box: MushBox, S: MushSpecies, env: BoxEnv, esc: (text: string) => string): string {
  const { name, color } = RARITY[S.rar];
  const title = `${esc(S.name)} <span style="color:${color}">· ${name}</span> · trudność ${row('●', '○', S.diff)}`;
  return hintText(title, growth(box, S, env), ...(isDead(box) ? [] : [state(box, env)]), keys(box));
}

function growth(box: MushBox, S: MushSpecies, env: BoxEnv) {
  const { st, stage } = boxInfo(box, env);
  const flush = isBlob(S) ? '' : ` · rzut ${Math.min(box.flush, 4)}/4`;
  const [low, high] = bands(S).temp;
  return `${stage}${flush}${wait(st, S.speed)} · moc ${S.moc}/5 · ${low}–${high}°C`;
}

/** Until the next thing happens. */
function wait({ ph, t, pinAt, win, winEnd }: StageMarks, speed: number) {
  const next = [pinAt, win, winEnd].find((mark) => t < mark);
  if (ph === 9 || next === undefined) return '';
  const s = ((next - t) / speed) * DAY;
  return ` · dalej za ok. ${s < 90 ? `${Math.round(s)} s` : `${(s / 60).toFixed(1)} min`}`;
}

function state(box: MushBox, env: BoxEnv) {
  const { hum, air, temp, clean, stars, problems } = boxInfo(box, env);
  const word = (text: string, good: boolean) => `<b style="color:${good ? GOOD : BAD}">${text}</b>`;
  const parts = [
    `wilgotność ${word(hum, hum === 'dobrze')}`,
    `powietrze ${word(air, air === 'świeże')}`,
    `temp. ${word(temp, temp === 'dobrze')}`,
    word(clean, clean !== 'brudno'),
    `jakość ${starRow(stars)}`,
  ];
  if (problems.length) parts.push(word(problems.join(', '), false));
  return parts.join(' · ');
}

function keys(box: MushBox) {
  if (isDead(box)) return key('X', `wyrzuć ${box.ruined ? 'zakażony' : 'wyczerpany'} blok i załóż nowy`);
  const ripe = canHarvest(box);
  const all = [key('E', ripe ? 'zbierz rzut' : 'zrosz'), key('F', 'wietrz'), key('R', 'odkaź')];
  if (box.mold > 0) all.push(key('X', 'wyrzuć'));
  if (ripe) all.push(key('G', 'zrosz'));
  return all.join(' · ');
}
