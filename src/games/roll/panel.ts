// The cards over the rolling table: what to roll, and how it turned out.
import { ACC, accLeft } from '../../core/acc';
import { counted } from '../../core/decimals';
import type { GameState, JarRecord } from '../../core/types';
import { BATCHES, GRAMS, isCone, type RollChoice, type Supplies } from './choice';
import type { RollGame, RollScore } from './hand';
import { decimal, jointStars } from './joint';

export type RollMode = 'hand' | 'machine';

interface Words {
  esc: (value: unknown) => string;
  jarColor: (jar: JarRecord) => string;
}

export const HEADS: Record<RollMode, { title: string; text: string }> = {
  hand: {
    title: '🌿 Stolik do skręcania',
    text: 'Wybierz towar, bletkę albo gotowego cone’a i filterek. Potem skręcasz sam.',
  },
  machine: {
    title: '⚙️ Automat do skręcania',
    text: 'Automat sam skręca jointy albo wypełnia cones. Jakość stała, bez mini-gry.',
  },
};

/**
 * `a` and `v` end up in `data-a` and `data-v`, naming the action and its value. `dot` is a CSS
 * colour and `look` an extra class. Nothing is escaped on the way into the markup, so names have
 * to go through `esc` first.
 */
interface Button {
  a: string;
  v: string | number;
  text: string;
  on?: boolean;
  off?: boolean;
  dot?: string;
  look?: string;
}

/** `text` is markup. */
const button = ({ a, v, text, on, off, dot, look }: Button) =>
  `<button type="button" class="btn${on ? ' on' : ''}${look ? ` ${look}` : ''}" data-a="${a}" data-v="${v}"${off ? ' disabled' : ''}>${dot ? `<i style="background:${dot}"></i>` : ''}${text}</button>`;

/**
 * `kind` adds a class to the row: "jars" gives "row wrap jars", which is the class the jar list
 * looks for to keep its scroll position.
 */
const row = (buttons: Button[], kind = '') =>
  `<div class="row wrap${kind && ` ${kind}`}">${buttons.map(button).join('')}</div>`;
const section = (title: string, body: string) => `<h3>${title}</h3>${body}`;
const note = (text: string) => `<p class="muted">${text}</p>`;

/**
 * Builds the card as one string from the game and the choice and changes neither, so a new choice
 * shows only when the card is built again.
 */
export function setupCard(
  g: GameState,
  mode: RollMode,
  choice: RollChoice,
  { jars, skins, filters }: Supplies,
  { esc, jarColor }: Words,
): string {
  const machine = mode === 'machine';
  // The dot takes the jar's own colour, then the one worked out for it, then a fixed green. The id
  // in `v` is also how the jar list tells whether another jar was chosen.
  const jarButtons = jars.map((jar) => ({
    a: 'jar',
    v: jar.id,
    on: jar.id === choice.jar,
    dot: esc(jar.col || jarColor(jar) || '#7a9a4a'),
    text: `${esc(jar.name)} · ${jar.g.toFixed(1)} g`,
  }));
  // A kind that has run out stays in the list but is disabled. It can still be marked as chosen,
  // as the two flags are worked out separately.
  const skinButtons = skins.map((id) => {
    const { name, col, use } = ACC[id];
    const left = accLeft(g, id);
    return {
      a: 'sku',
      v: id,
      on: id === choice.sku,
      off: left < 1,
      dot: col,
      text: `${use === 'cone' ? '🍦' : '📜'} ${esc(name)} · ${left} szt.`,
    };
  });
  // The label takes what follows the first ", " in the name, up to another one if there is any; a
  // name without it leaves that place empty.
  const filterButtons = filters.map((id) => {
    const { name, col, mm } = ACC[id];
    const left = accLeft(g, id);
    const kind = esc(name.split(', ')[1] ?? '');
    return {
      a: 'filt',
      v: id,
      on: id === choice.filt,
      off: left < 1,
      dot: col,
      text: `${mm} mm ${kind} · ${left}`,
    };
  });
  // Only a jar and a paper or cone are required, since rolling without a filter is a choice of its
  // own. The action differs by mode: "auto" for the machine, "start" by hand.
  const start = {
    a: machine ? 'auto' : 'start',
    v: 1,
    text: machine ? '⚙️ Uruchom automat' : '✋ Kręcimy!',
    off: choice.jar === null || choice.sku === null,
    look: 'pri',
  };
  // The line about a running batch appears only in machine mode, above the choices, which stay
  // usable because a new batch replaces the old one.
  return [
    machine && g.rollJob ? jobLine(g.rollJob, esc) : '',
    '<div class="pick"><div class="stock">',
    section(
      'Towar',
      jars.length
        ? row(jarButtons, 'jars')
        : note('Brak suszu w słoikach (min. 0,5 g). Zbierz, wysusz i przytnij plony albo kup towar.'),
    ),
    '</div><div>',
    section('Bletka albo cone', row(skinButtons)),
    section(
      'Filterek',
      row([{ a: 'filt', v: '', on: choice.filt === null, text: 'Bez filterka' }, ...filterButtons]),
    ),
    section(
      'Ile suszu w jednym',
      row(GRAMS.map((v) => ({ a: 'g', v, on: v === choice.g, text: `${decimal(v)} g` }))),
    ),
    machine
      ? section('Ile sztuk', row(BATCHES.map((v) => ({ a: 'n', v, on: v === choice.n, text: `${v} szt.` }))))
      : '',
    '</div></div>',
    `<footer>${note(`${HOW[isCone(choice.sku) ? 'cone' : 'paper']} <span>${WHERE}</span>`)}${button(start)}</footer>`,
  ].join('');
}

const HOW = {
  cone: 'Cone jest już zwinięty: ubijasz susz w trzech warstwach i skręcasz końcówkę.',
  paper: 'Bletka: rozsyp susz równo, zwiń z wyczuciem i poliż klej.',
};
const WHERE = 'Bletki, cones i filterki kupisz w laptopie: Sklep → Akcesoria.';

/**
 * `name` is the copy stored with the batch, so the line can be written even when the jar itself is
 * gone.
 */
const jobLine = ({ name, left }: NonNullable<GameState['rollJob']>, esc: Words['esc']) =>
  `<div class="job"><span>Automat pracuje: ${esc(name)} · zostało ${left} szt.</span>${button({ a: 'stop', v: 1, text: 'Zatrzymaj' })}</div>`;

/** `carried` counts the joints in the pocket, this one included. */
export function resultCard(
  { cone, j, g }: RollGame,
  { even, tight, seal, roll }: RollScore,
  carried: number,
  esc: Words['esc'],
): string {
  const percent = (share: number) => `${Math.round(100 * share)}%`;
  // A cone shows only its packing, because `scoreOf` gives it a fixed 1 for evenness and seal.
  const parts = cone
    ? `Ubicie ${percent(tight)}`
    : `Równość ${percent(even)} · zwinięcie ${percent(tight)} · klejenie ${percent(seal)}`;
  return [
    `<h2>Gotowe: ${cone ? 'cone' : 'joint'} ${esc(j.name)} ${decimal(g)} g</h2>`,
    `<div class="stars">${jointStars(roll)}</div>`,
    `<p>${parts}. ${verdict(roll)}</p>`,
    note(
      `Masz przy sobie: ${carried} ${counted(carried, 'jointa', 'jointy', 'jointów')}. Możesz go dać albo sprzedać przechodniowi na ulicy (podejdź i wciśnij E), a klienci w lokalu dokupują jointy przy kasie.`,
    ),
    row([
      { a: 'again', v: 1, text: 'Skręć następnego', look: 'pri' },
      { a: 'close', v: 1, text: 'Zamknij' },
    ]),
  ].join('');
}

/**
 * Both limits are exclusive: 0.8 gets the middle text and 0.55 the last. The stars are rounded on
 * their own scale, so 0.81 and 0.85 both show four beside the best text.
 */
function verdict(roll: number) {
  if (roll > 0.8) return 'Pięknie skręcony, pali się równo.';
  return roll > 0.55 ? 'Porządny skręt.' : 'Trochę krzywy, ale się pali.';
}
