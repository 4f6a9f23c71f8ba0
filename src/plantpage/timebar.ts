// Play, speed, and where the selected plant is in its life.
import { el, light, type Page, write } from './page';
import { type Plant, wholeDays } from './plant';

/**
 * Ties the play and speed buttons to the page's state and returns the function that redraws them.
 * A click changes `page.playing` or `page.speed` and redraws at once. Nothing here watches the
 * plant, so the caller has to run the returned function at the start and whenever the plant has
 * changed. `timeline` turns the plant's days into percentages of one common span.
 */
export function createTimeBar(page: Page, plant: () => Plant | null) {
  const play = el('play');
  const speeds = el('speed');
  play.addEventListener('click', () => {
    page.playing = !page.playing;
    render();
  });
  speeds.addEventListener('click', (e) => {
    const { v } = (e.target as HTMLElement).dataset;
    if (!v) return;
    page.speed = Number(v);
    render();
  });

  function render() {
    write(play, page.playing ? '❚❚' : '▶');
    play.setAttribute('aria-label', page.playing ? 'Pauza' : 'Start');
    light(speeds.children, (button) => Number(button.dataset.v) === page.speed);
    const p = plant();
    const flowering = p && p.fDay >= 0 ? ` · kw. ${wholeDays(p.fDay)}` : '';
    write(el('dayT'), p ? `dzień ${wholeDays(p.day)}${flowering}` : '—');
    write(el('phaseT'), p ? p.phase() : 'pusta doniczka');
    write(el('tl'), p ? timeline(p) : '');
  }

  return render;
}

/** Seedling, growth, flowering and ripening as bars, and a mark at the present day. */
export function timeline(plant: Plant): string {
  const { day, fDay, auto } = plant;
  // Before flowering the start is an estimate, at least 14 days ahead: a plant that isn't auto
  // gets day 42 on day 10, and day 54 on day 40.
  const start = fDay >= 0 ? day - fDay : Math.max(day + 14, auto ? 28 : 42);
  const end = start + plant.flowerDays();
  const span = Math.max(end + 10, day + 5);
  const at = (d: number) => `${((100 * d) / span).toFixed(2)}%`;
  const ripe = start + 0.85 * (end - start);
  const bar = (from: number, to: number, colour: string, gap = 0) =>
    `<i style="left:${at(from)};width:calc(${at(to - from)} - ${gap}px);background:${colour}"></i>`;
  return [
    bar(0, 16, '#6f8f4f'),
    bar(16, start, '#8fae62', 2),
    bar(start, ripe, '#cf9d4a'),
    bar(ripe, span, '#c25f36'),
    `<b style="left:${at(day)}"></b>`,
  ].join('');
}
