// The mini fridge keeps several kinds of things. Each kind registers a section: its list in the fridge's panel, the
// buttons in it, and what the cold does to it.
import type { FurnitureRecord, GameState } from '../../core/types';

/** What the panel lends to the sections' lists. */
export interface FridgeTools {
  esc: (value: unknown) => string;
  /** Quality 0 to 1 as five stars. */
  stars: (q: number) => string;
  /** The list of fresh mushrooms. */
  freshHtml: () => string;
}

/** A button's work; `v` is its value. What it returns is told to the player. */
export type FridgeAct = (g: GameState, v?: string) => string | undefined;

export interface FridgeSection {
  id: string;
  title: string;
  /** Markup. Buttons carry `data-a` with the section's id, a point and the name of the act, and perhaps `data-v`. */
  html(g: GameState, tools: FridgeTools): string;
  act?: Record<string, FridgeAct>;
  /** `dd` game days pass; `cold` when a fridge stands. */
  step?(g: GameState, dd: number, cold: boolean): void;
}

/** In the panel's order. */
export const FRIDGE_SECTIONS: FridgeSection[] = [];

/** A section with a known id takes the place of the old one. */
export function registerFridge<T extends FridgeSection>(section: T): T {
  const i = FRIDGE_SECTIONS.findIndex(({ id }) => id === section.id);
  if (i < 0) FRIDGE_SECTIONS.push(section);
  else FRIDGE_SECTIONS[i] = section;
  return section;
}

/** Unpacked and not in the pocket; a piece that is being carried goes on working. */
export const stands = (f: FurnitureRecord, type: string) => f.type === type && !f.packed && !f.pocket;

/** A fridge has no switch: it is cold while it stands. */
export const fridgeOn = (g?: GameState): boolean => g?.furn?.some((f) => stands(f, 'fridge')) ?? false;
