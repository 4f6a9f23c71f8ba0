// Which of the city's characters an employee is.
import type { WorkerRecord } from '../../core/sections';
import { FIGURES } from './roles';

/** Numbers of the women among the characters. */
const WOMEN = new Set([0, 2, 4, 6, 8, 10, 14, 16, 17, 19]);
const NAMES_OF_MEN = /^(Kuba|Jonas|Mehmet|Tim|Emre|Felix|Bartek|Paweł|Igor|Deniz|Wiktor|Max)$/;

/** In other colours than the passers-by of the same character. */
const RECOLOURED = 28;

/** The one they were drawn with, or the next who fits the name. Nobody changes when others come and go. */
export function figureOf({ name, model, id }: Pick<WorkerRecord, 'name' | 'model' | 'id'>): number {
  let figure = (model ?? id) % FIGURES;
  while (WOMEN.has(figure) === NAMES_OF_MEN.test(name)) figure = (figure + 1) % FIGURES;
  return figure + RECOLOURED;
}
