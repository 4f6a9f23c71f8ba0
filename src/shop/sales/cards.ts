// The price card before every jar on offer.
import { Euler, Matrix4, MeshStandardMaterial, type Object3D, PlaneGeometry } from 'three';
import { yawOf } from '../../player/carry/placing';
import { type CardKind, createCards as createSheets } from '../cards';
import type { Places } from '../places';
import { cents, stars } from './format';
import type { OfferItem } from './offer';
import { type Level, levelOf } from './prices';
import { isFresh, starsOf, typeOf } from './quality';

/** Metres and radians. */
const CARD = { w: 0.1, h: 0.05, ahead: 0.072, lean: 0.9 };
/** Its lower edge, with the price above it, just clears the shelf. */
const UP = (CARD.h / 2) * Math.cos(CARD.lean) + 0.0015;
const PIXELS = { w: 256, h: 128 };
const NAME = 14;

const BAND: Record<Level, string> = { tanio: '#4f9a3b', 'w normie': '#d9a92a', drogo: '#c2412d' };
const SOLD_OUT = '#777';

const KIND = (): CardKind => ({
  name: 'price',
  shape: new PlaneGeometry(CARD.w, CARD.h),
  width: PIXELS.w,
  height: PIXELS.h,
  material: (map) =>
    new MeshStandardMaterial({
      map,
      roughness: 0.8,
      emissive: '#ffffff',
      emissiveMap: map,
      emissiveIntensity: 0.15,
    }),
});

/** What a card says. */
export interface CardText {
  band: string;
  name: string;
  about: string;
  price: string;
  out: boolean;
}

export function cardText({ j, price, sugg, out }: OfferItem): CardText {
  const about = [typeOf(j), `THC ${j.thc ?? '?'}%`, stars(starsOf(j)), isFresh(j) && 'świeży'];
  return {
    band: out ? SOLD_OUT : BAND[levelOf(price, sugg)],
    name: j.name.slice(0, NAME),
    about: about.filter(Boolean).join(' · '),
    price: out ? 'WYPRZEDANE' : `${cents(price)} zł/g`,
    out,
  };
}

function paint(g: CanvasRenderingContext2D, { band, name, about, price, out }: CardText) {
  g.fillStyle = '#f6f0e1';
  g.fillRect(0, 0, PIXELS.w, PIXELS.h);
  g.fillStyle = band;
  g.fillRect(0, 0, PIXELS.w, 14);
  const write = (font: string, ink: string, text: string, y: number) => {
    g.font = `${font} system-ui, sans-serif`;
    g.fillStyle = ink;
    g.fillText(text, 10, y, PIXELS.w - 20);
  };
  write('bold 30px', '#1d1b16', name, 46);
  write('600 24px', '#1d1b16', about, 78);
  write('bold 34px', out ? '#a33' : '#1d1b16', price, 118);
}

export function createCards(scene: Object3D, places: Places) {
  const sheets = createSheets(KIND(), scene);
  const lean = new Euler(0, 0, 0, 'YXZ');

  /** Before its jar, as the case faces. */
  function stand({ m, c }: OfferItem): Matrix4 {
    const facing = yawOf(c.m.obj);
    const { x, y, z } = places.where(m);
    return new Matrix4()
      .makeRotationFromEuler(lean.set(-CARD.lean, facing, 0))
      .setPosition(x + CARD.ahead * Math.sin(facing), y + UP, z + CARD.ahead * Math.cos(facing));
  }

  /** Brings the cards in line with the offer. */
  return (offer: readonly OfferItem[]) =>
    sheets.show(
      offer.map((item) => {
        const text = cardText(item);
        return {
          id: item.j.id,
          place: stand(item),
          text: JSON.stringify(text),
          paint: (g) => paint(g, text),
        };
      }),
    );
}
