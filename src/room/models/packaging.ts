import { asGlass } from './glass';
import { cv, own } from './kit';
import { fit } from './print';

/** The green of the house brand's cards. */
export const CARD = '#2d6a3a';

/** Thin clear plastic: bags, blisters, lids. */
export function clearFilm(opacity: number, color = '#f2f7f8') {
  return asGlass(own({ color, opacity, roughness: 0.15, transparent: true, depthWrite: false }));
}

/** The front of the card that closes a bag: a title and a line under it, each with the height of its baseline. */
export function headerCard(key: string, title: string, titleY: number, line: string, lineY: number) {
  return cv(
    key,
    256,
    64,
    (g, w, h) => {
      g.fillStyle = CARD;
      g.fillRect(0, 0, w, h);
      g.fillStyle = '#fff';
      g.textAlign = 'center';
      fit(g, title, w / 2, titleY, 230, 22, 900);
      fit(g, line, w / 2, lineY, 246, 13, 500);
    },
    2,
  );
}
