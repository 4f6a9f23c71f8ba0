// The two machines in the furniture shop. Loading this module puts them on sale.
import { FURNITURE, type FurnitureRow, MODELS } from '../../room/furniture';
// The drink cooler comes before the machines in the shop's list.
import '../../player/goods/machines';
import { buildArcade } from './arcade-model';
import { CREDIT } from './rates';
import { buildSlot } from './slot-model';

export const ARCADE_FURN: Record<string, FurnitureRow> = {
  arcade: {
    name: 'Automat arcade „KORZEŃ”',
    price: 1600,
    emoji: '🕹️',
    vibe: 0.06,
    game: 'arcade',
    note: `szafa arcade z własną grą: korzeń w głąb ziemi, krople wody, kamienie i krety. ${CREDIT} zł za kredyt, grają klienci i Ty (F). Od zysku 35% podatku dla miasta`,
  },
  slot: {
    name: 'Automat do gry „Złoty Liść”',
    price: 2600,
    emoji: '🎰',
    vibe: 0.02,
    game: 'slot',
    note: 'trzy bębny, stawka 1–10 zł, zwrot dla graczy ok. 87%. Grają klienci i Ty (F); kasetkę opróżniasz sam, od zysku 35% podatku dla miasta',
  },
};

Object.assign(FURNITURE, ARCADE_FURN);
Object.assign(MODELS, { arcade: buildArcade, slot: buildSlot });

export const isGame = (type: string) => Object.hasOwn(ARCADE_FURN, type);
