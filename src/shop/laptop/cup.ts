// The growers' cup: every few weeks a jury compares the player's sample with those of seven rivals.
import { esc } from '../../core/ledger';
import { fill } from '../../core/state';
import type { CupState, JarRecord } from '../../core/types';
import { actions } from './actions';
import { act, button, entry, heading, list, money, note, notice } from './markup';
import type { LaptopContext } from './types';

/** Calendar days of one edition. */
export const CUP_EVERY = 28;
const SAMPLE_G = 5;
/** zł for the first places. */
const PRIZES = [1500, 800, 400];
const MEDALS = ['🥇', '🥈', '🥉'];
const RIVALS = 7;
/** Past editions that the page shows; all are kept. */
const SHOWN = 3;

/** Each draws its score in this order. */
const BOTS = [
  'Zielony Janusz',
  'Kush Master 3000',
  'Babcia Hela',
  'GrowLab Kraków',
  'Mazurski Farmer',
  'Dr Trichom',
  'Ciocia Indica',
  'Haze Brothers',
  'Leśny Dziadek',
  'Bonsai Bartek',
];

/** What the jury says of a jar as it is now, 0 to 100. */
export function cupScore({ q, thc, terp = 0.8, cureQ = 0, mold }: JarRecord): number {
  const taste = 0.42 * q + 0.22 * Math.min(1, thc / 27) + 0.18 * terp + 0.18 * cureQ;
  return Math.round(100 * taste * (mold >= 1 ? 0.2 : 1));
}

/** The rivals of the edition with this index and their scores: the same ones whenever it is asked. */
export function cupBots(round: number): [name: string, score: number][] {
  const luck = draws(round);
  const all = BOTS.map((name): [string, number] => [
    name,
    Math.round(52 + 34 * luck() + Math.min(8, 0.6 * round)),
  ]);
  // After nine draws the generator has forgotten its seed, so who takes part is drawn by a run of its own.
  const choice = draws(round + 5000);
  return Array.from({ length: RIVALS }, () => all.splice(Math.floor(choice() * all.length), 1)[0]);
}

/** Numbers from 0 to 1. Its whole numbers stay exact, so every machine draws the same. */
function draws(round: number) {
  let state = round * 9301 + 49_297;
  return () => {
    state = (state * 233_280 + 49_297) % 1_000_000_000;
    return state / 1_000_000_000;
  };
}

export function createCup(ctx: LaptopContext) {
  const cupRound = () => Math.floor(ctx.cal() / CUP_EVERY);

  /** The cup of the game in play, made at its first use. */
  function cup(): CupState {
    const g = ctx.G();
    g.cup ??= {} as CupState;
    // A new game lacks all of it, a damaged one a part.
    if (!g.cup.hist || !g.cup.medals) fill(g.cup, { round: cupRound(), entry: null, hist: [], medals: [] });
    return g.cup;
  }

  /** The change of edition: the sample that was sent in the last one is judged. */
  function tick() {
    const state = cup();
    const round = cupRound();
    if (state.round === round) return;
    if (state.entry) judge(state, state.entry);
    state.round = round;
    state.entry = null;
  }

  function judge(state: CupState, { name, score }: NonNullable<CupState['entry']>) {
    const round = state.round + 1;
    const table: CupState['hist'][0]['table'] = [...cupBots(state.round), [`Ty (${name})`, score, true]];
    // Of equal scores the player's comes last.
    table.sort((a, b) => b[1] - a[1]);
    const place = table.findIndex(([, , player]) => player) + 1;
    const prize = PRIZES[place - 1] ?? 0;
    if (prize) {
      ctx.G().buds += prize;
      ctx.book('in', 'Nagrody', prize, `Valtrop Cup #${round}: ${place}. miejsce`);
      state.medals.push({ round, place, name });
    }
    state.hist.unshift({ round, place, score, name, table });
    ctx.toast(
      `🏆 Wyniki Valtrop Cup #${round}: ${esc(name)} zajmuje ${place}. miejsce (${score} pkt)${prize ? `, nagroda ${money(prize)}` : ''}. Szczegóły w laptopie.`,
      prize > 0,
    );
  }

  function enter(jarId: number) {
    tick();
    const state = cup();
    const jar = ctx.G().inv.jars.find(({ id }) => id === jarId);
    if (!jar || jar.g < SAMPLE_G) return ctx.toast('Próbka na zawody to 5 g.', false);
    if (state.entry) return ctx.toast('W tej edycji już masz zgłoszoną próbkę.', false);
    jar.g -= SAMPLE_G;
    state.entry = { name: jar.name, score: cupScore(jar), day: ctx.cal() };
    ctx.toast(`Wysłano 5 g ${esc(jar.name)} na Valtrop Cup. Jury oceni próbkę na koniec edycji.`);
    ctx.shelves();
  }

  const jarRow = (jar: JarRecord) =>
    entry(
      '🫙',
      `${esc(jar.name)} · ${Math.round(jar.g)} g`,
      `${ctx.jarNote(jar)} · szacunek jury: ${cupScore(jar)} pkt`,
      button('Wyślij 5 g', act('lpCup', { k: jar.id })),
    );

  function sample({ entry: sent }: CupState, results: string) {
    if (sent)
      return list([
        entry('📮', `Twoje zgłoszenie: ${esc(sent.name)}`, `Próbka jest u jury. Wyniki ${results}.`),
      ]);
    const jars = ctx.G().inv.jars.filter(({ g }) => g >= SAMPLE_G);
    return (
      heading('Zgłoś próbkę') +
      (list(jars.map(jarRow)) || note('Potrzebujesz słoika z co najmniej 5 g suszu.'))
    );
  }

  const pastEdition = ({ round, place, name, score, table }: CupState['hist'][0]) =>
    `<div class="tr"><span>#${round}: ${place}. miejsce · ${esc(name)} · ${score} pkt</span><small class="all">${table
      .map(([who, points], i) => `${i + 1}. ${esc(who)} ${points}`)
      .join(' · ')}</small></div>`;

  return {
    tick,

    html() {
      tick();
      const state = cup();
      const results = ctx.dayLabel((state.round + 1) * CUP_EVERY);
      const medals = state.medals.map(
        ({ round, place, name }) => `${MEDALS[place - 1]}#${round} ${esc(name)}`,
      );
      return [
        notice(
          'info',
          `Valtrop Cup #${state.round + 1}`,
          `Co ${CUP_EVERY} dni jury ocenia próbki 5 g: jakość, moc, aromat i leżakowanie. Wyniki ${results}. Nagrody: 1500 / 800 / 400 zł i medal na półce.`,
        ),
        sample(state, results),
        heading('Medale'),
        note(medals.join(' · ') || 'Jeszcze żadnego.'),
        state.hist.length
          ? heading('Poprzednie edycje') + state.hist.slice(0, SHOWN).map(pastEdition).join('')
          : '',
      ].join('');
    },

    act: actions({ lpCup: ({ k }) => enter(Number(k)) }),
  };
}
