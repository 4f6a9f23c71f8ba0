// The drying room with what hangs in it, and the table at which it is trimmed.
import { counted } from '../../core/decimals';
import { esc } from '../../core/ledger';
import { dryRate, stemState } from '../../core/post';
import { G } from '../../core/state';
import type { DryingBatch } from '../../core/types';
import { act, bar, button, emojiImg, itemCard, list, note, num, percent, titleRow } from '../panels/markup';

/** Moisture to lose until a batch is dry, and what it loses in a day at a drying rate of 1. */
const TO_DRY = 0.64;
const A_DAY = 0.065;
const MUSTY = 0.3;

const BAR: Record<string, string> = { gotowe: 'good', przesuszone: 'crit' };

export function dryingScreen(): string {
  const { temp, rh } = G.dryRoom;
  const waiting = G.toTrim.length;
  return [
    titleRow('Suszarnia'),
    note(
      'Najlepiej suszyć powoli, 8–12 dni w ciemności, przy 18–21 °C i 55–62% wilgotności. Za szybko: susz drapie i traci aromat. Za wilgotno: szara pleśń. Gdy łodyżki pękają z trzaskiem, zdejmij gałęzie i przytnij je na stole obok.',
    ),
    `<div class="stats">${setting('Temperatura', `${temp} °C`, 'temp', 1)}${setting('Wilgotność', `${rh}%`, 'rh', 2)}</div>`,
    forecast(),
    list(G.drying.map(batchCard)) || note('Suszarnia jest pusta.'),
    waiting
      ? note(`Na stole do trymowania czeka: ${waiting} ${counted(waiting, 'partia', 'partie', 'partii')}.`)
      : '',
  ].join('');
}

const setting = (label: string, value: string, k: string, step: number) =>
  `<div class="stat"><small>${label}</small><div class="step2">${button('−', act('dryRoom', { k, v: -step }))}<b>${value}</b>${button('+', act('dryRoom', { k, v: step }))}</div></div>`;

function forecast() {
  const rate = dryRate(G.dryRoom);
  const days = num(TO_DRY / (A_DAY * rate));
  const [kind, verdict] =
    rate > 1.45
      ? ['crit', 'za szybko, aromat ucieka']
      : G.dryRoom.rh > 65
        ? ['crit', 'za wilgotno, ryzyko pleśni']
        : rate < 0.7
          ? ['ochre', 'bardzo wolno']
          : ['good', 'dobrze'];
  return `<p>Przy tych ustawieniach suszenie potrwa ok. <b>${days}</b> dni · <span class="${kind}">${verdict}</span>.</p>`;
}

function batchCard(batch: DryingBatch) {
  const [word, text] = stemState(batch.moist);
  const musty = batch.mold > MUSTY && !batch.moldy ? ' · <span class="crit">czuć stęchliznę</span>' : '';
  const wet = batch.wetTrim ? ' · trym na mokro' : '';
  return itemCard(
    emojiImg(batch.moldy ? '🦠' : '🌿'),
    `${esc(batch.name)} · ok. ${num(batch.g)} g suszu${wet}`,
    `wilgotność ${percent(batch.moist)}% · łodyżki: <b>${word}</b> (${text}) · aromat ${percent(batch.terp ?? 1)}%${musty}${bar(batch.progress, BAR[word])}`,
    button('Zdejmij', act('takeDown', { k: batch.id }), word === 'gotowe' ? 'pri' : ''),
  );
}

export function trimScreen(): string {
  return [
    titleRow('Stół do trymowania'),
    note(
      'Odcinasz listki cukrowe od szczytów. Staranny trym ręczny daje ładniejszy susz, szybki nożyczkami zostawia więcej ścinek. Ścinki sprzedasz na ekstrakty.',
    ),
    list(G.toTrim.map(trimCard)) ||
      note('Nic nie czeka na trymowanie. Zdejmij gałęzie z suszarni, gdy łodyżki zaczną pękać.'),
  ].join('');
}

const trimCard = ({ id: k, name, g, moist }: DryingBatch) =>
  itemCard(
    emojiImg('✂️'),
    `${esc(name)} · ok. ${num(g)} g`,
    `wilgotność ${percent(moist)}% · ${stemState(moist)[0]}`,
    button('Starannie', act('trimB', { k, h: 'hand' }), 'pri') +
      button('Szybko', act('trimB', { k, h: 'fast' })),
  );
