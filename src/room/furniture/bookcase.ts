/*
 * Builds a bookcase and packs its shelves from left to right with books and, as every fifth item,
 * two stacked board games. One running number goes on from shelf to shelf and decides size and
 * cover. Books and games share one material; their covers differ by the part of the picture they
 * show.
 */
import { type Group, MeshStandardMaterial } from 'three';
import { hashN } from '../../core/rng';
import { place } from '../models/kit';
import { coverTex, dressBook, dressGame, SPINES } from './covers';
import { board } from './shapes';
import { shared, wood } from './workshop';

/**
 * Upper faces of the three lower boards, such as 0.03 + 0.025 / 2 = 0.0425.
 */
const SHELVES = [0.0425, 0.5325, 1.0125];
const LEFT = -0.4275;
const RIGHT = 0.4275;
const GAP = 0.004;

export function bookcase(g: Group) {
  const brown = wood('#6b4a2e', 0.7);
  for (let k = 0; k < 6; k++) place(g, board(0.15, 1.5, 0.03, 0.003), brown, -0.375 + 0.15 * k, 0.75, -0.15);
  for (const x of [-0.44, 0.44]) place(g, board(0.025, 1.5, 0.32, 0.004), brown, x, 0.75, 0);
  for (const y of [0.03, 0.52, 1, 1.47]) place(g, board(0.86, 0.025, 0.3, 0.004), brown, 0, y, 0);
  const covers = shared('covers', () => new MeshStandardMaterial({ map: coverTex(), roughness: 0.7 }));
  let item = 0;
  for (const floor of SHELVES) {
    // The break ends a shelf and skips `item++`, so the piece that didn't fit opens the next one.
    for (let x = LEFT + GAP; ; item++) {
      const games = item % 5 === 4;
      const width = games ? 0.28 : 0.03 + 0.012 * Math.floor(4 * hashN(item, 3));
      if (x + width > RIGHT) break;
      const middle = x + width / 2;
      if (games) {
        for (const layer of [0, 1]) {
          // Two apart among four lids, so a stack shows two different games: item 4 gets lids 0
          // and 2.
          const box = dressGame(board(0.28, 0.06, 0.22, 0.002), item + 2 * layer);
          place(g, box, covers, middle, floor + 0.03 + 0.06 * layer, 0.01);
        }
      } else {
        const height = 0.2 + 0.06 * Math.floor(3 * hashN(item, 7));
        const book = dressBook(board(width, height, 0.2, 0.002), item % SPINES);
        place(g, book, covers, middle, floor + height / 2, 0.01);
      }
      x += width + GAP;
    }
  }
}
