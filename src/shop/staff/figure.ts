// Which of the city's characters an employee is.
import type { WorkerRecord } from '../../core/sections';
import { FIGURES } from './roles';

/** Numbers of the women among the characters. */
const WOMEN = new Set([0, 2, 4, 6, 8, 10, 14, 16, 17, 19]);
const NAMES_OF_MEN = /^(Kuba|Jonas|Mehmet|Tim|Emre|Felix|Bartek|Paweł|Igor|Deniz|Wiktor|Max)$/;

/** In other colours than the passers-by of the same character. */
const RECOLOURED = 28;

/** The one they were drawn with, or the next who fits the name and is nobody among those hired before. */
export function figureOf(rec: WorkerRecord, staff: readonly WorkerRecord[]): number {
  const taken = new Set<number>();
  for (const other of staff) {
    const figure = choose(other, taken);
    if (other.id === rec.id) return figure + RECOLOURED;
    taken.add(figure);
  }
  return choose(rec, taken) + RECOLOURED;
}

function choose({ name, model, id }: WorkerRecord, taken: ReadonlySet<number>): number {
  const first = (model ?? id) % FIGURES;
  for (let k = 0; k < FIGURES; k++) {
    const figure = (first + k) % FIGURES;
    if (WOMEN.has(figure) !== NAMES_OF_MEN.test(name) && !taken.has(figure)) return figure;
  }
  return first;
}
