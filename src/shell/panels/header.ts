// The header's standing figures: money, the power bill, clock and season, speed.
import { atMidnight } from '../../core/clock';
import { fmtB } from '../../core/ledger';
import type { SeasonInfo } from '../../core/season';
import { G } from '../../core/state';
import { cal, clockTime, hourNow, isKar, KAR_MAX, powerADay, SPEEDS } from '../../core/time';
import { curSeason } from '../daytime';
import { el } from '../view';
import { act, choiceButtons, num } from './markup';
import { write } from './write';

/**
 * The title last given to the clock, so that the attribute is touched only when the text changes.
 */
let tip = '';

export function renderTop() {
  const season = curSeason();
  write('buds', fmtB(G.buds));
  write('power', `⚡ ${num(powerADay(G), 1)} zł/dzień`);
  write(
    'clock',
    `<span>${clockText()}</span> · <span>${season.emo} ${season.monthName} ${num(season.temp)}°C</span>`,
  );
  write('speed', speedButtons());
  el('paceKeys').hidden = isKar();
  const sun = sunText(season);
  if (sun !== tip) el('clock').title = sun;
  tip = sun;
}

const two = (n: number) => String(n).padStart(2, '0');

export function clockText(): string {
  const day = Math.floor(cal());
  // The clock is held just below the next whole day here: 2.9999999 floors to 2, yet the text
  // names day 4, the one about to begin.
  if (atMidnight()) return `Dzień ${day + 2} · 00:00 · ⏸ zamknij lokal`;
  // 8:00 may lie a hair below its whole number.
  const minutes = Math.floor(hourNow() * 60 + 1e-4);
  // Only false means closed; a missing value reads as open.
  const open = G.shop.open === false ? 'zamknięte' : 'otwarte';
  return `Dzień ${day + 1} · ${two(Math.floor(minutes / 60))}:${two(minutes % 60)} · ${open}`;
}

const sunText = ({ name, sun }: SeasonInfo) =>
  `${name}: wschód ${clockTime(sun.rise)}, zachód ${clockTime(sun.set)}. Rok w grze ma 12 dni (1 dzień = 1 miesiąc).`;

function speedButtons() {
  // The index of a label is the speed that its button sets, so the order matters.
  const labels = isKar() ? ['❚❚', '1×', '2×', '3×'] : SPEEDS.map(({ label }) => label);
  // In the career a higher speed is capped, so that it still marks the button of KAR_MAX.
  const now = isKar() ? Math.min(KAR_MAX, G.speed) : G.speed;
  return choiceButtons(labels.map((label, v) => [label, act('speed', { v }), v === now]));
}
