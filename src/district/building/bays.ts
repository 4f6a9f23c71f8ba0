// The four front segments beside the entrance: closed neighbours until the shop grows into them.
import type { Group, Object3D } from 'three';
import type { Kit } from '../kit';
import { type FrontPictures, fascia, innerHead, shopWindow } from './front';
import { closedBays } from './neighbours';
import { FRONT_OUT, FZ, Works } from './works';

export type BayKey = 'A' | 'B' | 'D' | 'E';
export type BayKind = 'boards' | 'shutter' | 'rent' | 'laundry';

export interface BayRow {
  k: BayKey;
  x0: number;
  x1: number;
  /** The shop's level from which the segment is its own. */
  lvl: number;
  kind: BayKind;
  /** The faded name of the former business. */
  sign: string;
}

export const BAYS: readonly BayRow[] = [
  { k: 'A', x0: -6.1, x1: -4.4, lvl: 5, kind: 'boards', sign: 'FRYZJER' },
  { k: 'B', x0: -4.4, x1: -2.7, lvl: 3, kind: 'shutter', sign: 'ANTYKI' },
  { k: 'D', x0: 2.7, x1: 4.4, lvl: 2, kind: 'rent', sign: '' },
  { k: 'E', x0: 4.4, x1: 6.1, lvl: 4, kind: 'laundry', sign: 'PRALNIA' },
];

/** Middles of the hall's left and right wall at each level. */
export const ROOM_X: Readonly<Record<number, readonly [left: number, right: number]>> = {
  1: [-2.7, 2.7],
  2: [-2.7, 4.4],
  3: [-4.4, 4.4],
  4: [-4.4, 5.92],
  5: [-5.92, 5.92],
};

export interface Bay {
  /** The shop's own window, and the neighbour's closed front: one of them shows. */
  open: Object3D;
  shut: Object3D;
  B: BayRow;
}

/** The neighbours' closed shops. Their pictures take long to paint, so they may be made ahead of the building. */
export const createShutBays = (kit: Kit) => closedBays(kit, BAYS.map(inset));

/** Both looks of every segment; the neighbours are shut until told otherwise. */
export function createBays(
  group: Group,
  { sticker }: FrontPictures,
  shut: ReturnType<typeof createShutBays>,
): Record<BayKey, Bay> {
  const rows = BAYS.map(inset);
  const bays = BAYS.map((B, i): [BayKey, Bay] => {
    const { x0, x1 } = rows[i];
    const works = new Works(0, 0, FZ + FRONT_OUT);
    shopWindow(works, x0, x1, B.k === 'D' ? sticker : undefined);
    fascia(works, x0, x1);
    innerHead(works, x0, x1);
    const open = works.done();
    open.visible = false;
    group.add(open, shut[i]);
    return [B.k, { open, shut: shut[i], B }];
  });
  return Object.fromEntries(bays) as Record<BayKey, Bay>;
}

/** The joinery stands between the piers, which are wider at the building's corners. */
function inset(row: BayRow): BayRow {
  const pier = (x: number) => (Math.abs(x) > 6 ? 0.17 : 0.12);
  return { ...row, x0: row.x0 + pier(row.x0), x1: row.x1 - pier(row.x1) };
}
