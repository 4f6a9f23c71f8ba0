// The panels of the dehydrator and the fridge as markup.
import { off } from '../../core/markup';
import { plantDays } from '../../core/time';
import type { DehydratorState, DryerTray, FreshBatch, FurnitureRecord, GameState } from '../../core/types';
import { byId } from '../mushroom/species';
import { FRIDGE_KWH_DAY } from './clock';
import {
  DRY_W,
  dryOf,
  finalQ,
  fullHours,
  gramsNow,
  hoursLeft,
  isCrisp,
  M_DONE,
  M0,
  TRAY_CAP,
  TRAYS,
} from './drying';
import { coolF, DARK, freshQ, LOST, SLIMY } from './fresh';
import { FRIDGE_SECTIONS, fridgeOn } from './fridge';
import { comma, hrs, real, stars, stateWord } from './text';

/**
 * Applied to the stored names of trays, batches and jars before they enter the markup strings;
 * every other text is inserted as it stands.
 */
type Esc = (value: unknown) => string;

/** zł for a gram of the best, by potency. */
const PRICE_G: Record<number, number> = { 2: 35, 3: 45, 4: 55, 5: 70 };
/**
 * Used when a jar's species is unknown or its potency has no entry above, for instance 1.
 */
const PRICE_ANY = 40;

/** `whyNot`: the reason why there is nothing to press now. */
const button = (text: string, a: string, v: string | number = '', look = '', whyNot = '') =>
  `<button type="button" class="btn${look && ` ${look}`}" data-a="${a}"${v === '' ? '' : ` data-v="${v}"`}${off(whyNot !== '', whyNot)}>${text}</button>`;
/**
 * `v` is the signed change and not the new value: the page hands it on as a number, and the
 * handler adds it to the setting and clamps the sum.
 */
const step = (sign: string, a: string, v: number, label: string) =>
  `<button type="button" class="btn step" data-a="${a}" data-v="${v}" aria-label="${label}">${sign}</button>`;
const header = (title: string) => `<header><h2>${title}</h2>${button('✕ Zamknij', 'x')}</header>`;
const note = (text: string) => `<p class="note">${text}</p>`;
const item = (icon: string, title: string, small: string, right: string) =>
  `<div class="it"><i>${icon}</i><div><b>${title}</b><small>${small}</small></div><span>${right}</span></div>`;

// The fridge

export function fridgePanel(g: GameState, esc: Esc): string {
  // What every fridge section gets to draw with. `freshHtml` is a closure over this game and
  // leaves out the tray button, since there is no dehydrator at hand here.
  const tools = { esc, stars, freshHtml: () => freshList(g, esc, false) };
  return [
    header('🧊 Mini lodówka'),
    note(
      `Ok. 4 °C, pobór prądu ok. ${FRIDGE_KWH_DAY * plantDays(g)} kWh na dobę. Świeże grzyby psują się tu ok. 3 razy wolniej, a nasiona prawie nie tracą zdolności kiełkowania. Lodówka działa, dopóki stoi rozpakowana.`,
    ),
    ...FRIDGE_SECTIONS.map((section) => `<h3>${section.title}</h3>${section.html(g, tools)}`),
  ].join('');
}

// The dehydrator

export function dryerPanel(g: GameState, f: FurnitureRecord, esc: Esc): string {
  const D = dryOf(f);
  // The rows are built in tray order, so `i` stays the true index that a row's button sends back.
  // Only then are they reversed, which puts tray 0, the bottom one, last on the page. `map` has
  // made a new array, so the stored order of the trays is not touched.
  const rows = D.trays.map((t, i) => trayRow(D, t, i, esc)).reverse();
  return [
    header('🍄 Suszarka do grzybów'),
    note(
      `Elektryczny dehydrator ${DRY_W} W: grzałka i wentylator na dole, 5 ażurowych tacek. Świeże grzyby to ok. 90% wody, po wysuszeniu ważą ok. 1/10. Najlepiej 40–50 °C, aż kapelusze i trzonki łamią się z trzaskiem. Grzyby rozkładaj jedną warstwą, grube przekrój wzdłuż. Dolne tacki schną szybciej: w połowie suszenia przełóż je.`,
    ),
    controls(D),
    advice(D.temp),
    `<h3>Tacki ${D.trays.filter(Boolean).length}/${TRAYS} · do ${TRAY_CAP} g świeżych na tackę</h3>`,
    ...rows,
    D.trays.some(isCrisp)
      ? `<div class="row wrap">${button('Wszystkie chrupkie do słoików', 'all', '', 'pri')}</div>`
      : '',
    '<h3>Świeże grzyby</h3>',
    freshList(g, esc, true),
    driedList(g, esc),
  ].join('');
}

function controls({ on, temp, timer, left, trays }: DehydratorState) {
  // Running, the dial shows the hours left; switched off, the hours set. With a timer of 6 and 2.5
  // hours left that is "2,5 h" or "6 h". A timer of 0 means no timer, and "bez" replaces both
  // below.
  const set = on ? hrs(left) : `${timer} h`;
  return [
    '<div class="row wrap set">',
    button(`<span class="power">⏻</span> ${on ? 'Pracuje' : 'Wyłączona'}`, 'pow', '', on ? 'run' : ''),
    `<span><i>Temperatura</i>${step('−', 't', -5, 'Chłodniej')}<b>${temp} °C</b>${step('+', 't', 5, 'Cieplej')}</span>`,
    `<span><i>Minutnik</i>${step('−', 'tm', -2, 'Krócej')}<b>${timer ? set : 'bez'}</b>${step('+', 'tm', 2, 'Dłużej')}</span>`,
    button('⇅ Przełóż tacki', 'flip', '', '', trays.some(Boolean) ? '' : 'Tacki są puste.'),
    '</div>',
  ].join('');
}

function advice(temp: number) {
  const hours = fullHours(temp);
  let verdict = '<span class="moss">dobrze: susz bez strat mocy</span>';
  // Both limits are exclusive, so 40 and 50 °C still count as good. The buttons move by 5, which
  // makes 35 the first setting that is too cold and 55 the first that is too hot.
  if (temp > 50) verdict = '<span class="rust">za gorąco: szybciej, ale grzyby tracą moc</span>';
  if (temp < 40) verdict = '<span class="rust">za zimno: długo mokre, ryzyko pleśni</span>';
  return note(
    `${verdict} · pełne suszenie przy ${temp} °C ok. ${hrs(hours)} gry (${real(hours)} na zegarze)`,
  );
}

/**
 * Keyed by tray index; the trays between the two ends have no entry and get an empty string in
 * `trayRow`.
 */
const ENDS: Record<number, string> = { 0: '<small>(dół)</small>', [TRAYS - 1]: '<small>(góra)</small>' };

function trayRow(D: DehydratorState, t: DryerTray | null, i: number, esc: Esc) {
  const place = `<div class="it tray"><i>tacka ${i + 1}${ENDS[i] ?? ''}</i>`;
  if (!t) return `${place}<div><small>pusta</small></div><span></span></div>`;
  const grams = gramsNow(t);
  const weight = t.m < 0.5 ? comma(grams) : Math.round(grams);
  // The share of the way from `M0` down to `M_DONE`: a tray halfway between them shows 50%. It is
  // clamped because a tray can go on drying past `M_DONE`, and the bar must not grow wider than
  // its frame. A ruined tray shows a full bar in rust.
  const full = t.ruined ? 1 : Math.min(1, Math.max(0, (M0 - t.m) / (M0 - M_DONE)));
  const tint = t.ruined ? 'rust' : isCrisp(t) ? 'moss' : 'sky';
  return [
    `${place}<div><b>${esc(t.name)} · ${weight} g</b> <small class="num">(${Math.round(t.g0)} g świeżych)</small>`,
    `<small>${trayState(D, t, i)}</small>`,
    `<div class="bar"><i style="width:${Math.round(full * 100)}%;background:var(--${tint})"></i></div></div>`,
    `<span>${t.ruined ? button('Wyrzuć', 'take', i, 'danger') : button('Do słoika', 'take', i, 'pri', isCrisp(t) ? '' : 'Jeszcze nie są chrupkie.')}</span></div>`,
  ].join('');
}

function trayState(D: DehydratorState, t: DryerTray, i: number) {
  const [word, description] = stateWord(t.m);
  const parts = t.ruined
    ? ['<b class="rust">spleśniałe</b>']
    : [`<b>${word}</b>`, description, `wilgotność ${Math.round(t.m * 100)}%`];
  // Time left makes sense only for a tray that can still get ready. With the dehydrator off there
  // is no estimate, just the word that it is off.
  if (!t.ruined && !isCrisp(t)) {
    const left = hoursLeft(D, t, i);
    parts.push(D.on ? `jeszcze ok. ${hrs(left)} (${real(left)})` : 'suszarka wyłączona');
  }
  parts.push(`jakość ${stars(finalQ(t))}`);
  // A loss that is still small is left out: 0.98 shows nothing, 0.96 shows "moc 96%".
  if (t.pot < 0.97) parts.push(`moc ${Math.round(t.pot * 100)}%`);
  if (t.mold > 0.3 && !t.ruined) parts.push('<b class="rust">biały nalot!</b>');
  return parts.join(' · ');
}

// The lists

function freshList(g: GameState, esc: Esc, trays: boolean): string {
  // The list is optional in the game state, so a game without one reads as empty.
  const batches = g.mushFresh ?? [];
  const cold = fridgeOn(g);
  if (!batches.length)
    return note('Brak świeżych grzybów. Zbierz rzut z pojemnika na regale z grzybami (E).');
  return batches
    .map((b) => {
      // The buttons carry the batch's id and not its place in the list, because the list is
      // filtered when a batch is used up or thrown away. The fridge button appears only while the
      // fridge is on, in the dehydrator's panel as well.
      const buttons = [
        trays ? button('Na tacki', 'load', b.id, 'pri') : '',
        cold ? button(b.fr ? 'Z lodówki' : 'Do lodówki', 'cold', b.id) : '',
        button('Wyrzuć', 'toss', b.id),
      ];
      return item('🍄', `${esc(b.name)} · ${Math.round(b.g)} g`, freshState(b, cold), buttons.join(''));
    })
    .join('');
}

function freshState(b: FreshBatch, cold: boolean) {
  // Starts from the worst state and lets each later test overwrite it, so the order matters: with
  // the two tests swapped, a fresh batch would end up as darkening.
  let state = '<span class="rust">śliskie, zaraz spleśnieją</span>';
  if (b.ea < SLIMY) state = '<span class="ochre">ciemnieją</span>';
  if (b.ea < DARK) state = '<span class="moss">świeże</span>';
  const f = coolF(b, cold);
  // The ageing still to go, divided by its present rate, gives days, and 24 turns them into game
  // hours. With 1 left and a rate of 0.5 that is 48 hours. Past `LOST` the result is held at 0,
  // which `hrs` words as "1 min".
  const left = (Math.max(0, LOST - b.ea) / f) * 24;
  return `${state} · ${f < 1 ? 'w lodówce' : 'w koszyku'} · jakość ${stars(freshQ(b))} · zepsują się za ok. ${hrs(left)} gry`;
}

function driedList(g: GameState, esc: Esc): string {
  const jars = (g.mushDry ?? []).map((j) => {
    // `byId` may find no species for a saved jar; the potency then reads "?" and the price falls
    // back to `PRICE_ANY`.
    const moc = byId(j.s)?.moc;
    // Quality scales the price from half at 0 to full at 1. Potency 3 at quality 0.8 gives 45 ×
    // 0.9 = 40.5 zł. The worth of the jar is taken from this unrounded price, so 10 g show as 405
    // zł beside a rounded 41 zł/g.
    const price = (PRICE_G[moc ?? 0] ?? PRICE_ANY) * (0.5 + 0.5 * j.q);
    const worth = `jakość ${stars(j.q)} · moc ${moc ?? '?'}/5 · w detalu ok. ${Math.round(price)} zł/g (${Math.round(price * j.g)} zł)`;
    return item(
      '🫙',
      `${esc(j.name)} · ${comma(j.g)} g`,
      worth,
      '<small class="num">sucho, nie psuje się</small>',
    );
  });
  return [
    '<h3>Słoiki z suszem grzybów</h3>',
    jars.join('') || note('Pusto. Wysuszone grzyby lądują tutaj.'),
    note('Sprzedaż grzybów klientom przyjdzie z osobnym etapem (klient „Psychonauta”).'),
  ].join('');
}
