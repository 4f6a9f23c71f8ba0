// The price card before every jar on offer.
import {
  CanvasTexture,
  Color,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SRGBColorSpace,
  Vector3,
} from 'three';
import { yawOf } from '../../player/placing';
import { once } from '../../room/lazy';
import { cents, stars } from './format';
import type { OfferItem } from './offer';
import type { Places } from './places';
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

const sheet = once(() => new PlaneGeometry(CARD.w, CARD.h));

type Card = Mesh<PlaneGeometry, MeshStandardMaterial>;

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

function paint({ band, name, about, price, out }: CardText): CanvasTexture {
  const canvas = document.createElement('canvas');
  canvas.width = PIXELS.w;
  canvas.height = PIXELS.h;
  const g = canvas.getContext('2d');
  if (g) {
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
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 4;
  return texture;
}

export function createCards(scene: Object3D, places: Places) {
  const cards = new Map<number, { mesh: Card; text: string }>();
  const at = new Vector3();

  function make(): Card {
    const material = new MeshStandardMaterial({
      roughness: 0.8,
      emissive: new Color('#fff'),
      emissiveIntensity: 0.15,
    });
    const mesh = new Mesh(sheet(), material);
    mesh.rotation.order = 'YXZ';
    mesh.userData.noCollide = true;
    scene.add(mesh);
    return mesh;
  }

  function draw({ material }: Card, text: CardText) {
    material.map?.dispose();
    material.map = material.emissiveMap = paint(text);
  }

  function stand(mesh: Card, { m, c }: OfferItem) {
    const facing = yawOf(c.m.obj);
    at.copy(places.where(m));
    mesh.position.set(at.x + CARD.ahead * Math.sin(facing), at.y + UP, at.z + CARD.ahead * Math.cos(facing));
    mesh.rotation.set(-CARD.lean, facing, 0);
  }

  /** Brings the cards in line with the offer. */
  return (offer: readonly OfferItem[]) => {
    const gone = new Set(cards.keys());
    for (const item of offer) {
      const { id } = item.j;
      gone.delete(id);
      const card = cards.get(id) ?? { mesh: make(), text: '' };
      cards.set(id, card);
      const text = cardText(item);
      const key = JSON.stringify(text);
      if (key !== card.text) draw(card.mesh, text);
      card.text = key;
      stand(card.mesh, item);
    }
    for (const id of gone) {
      const mesh = cards.get(id)?.mesh;
      mesh?.removeFromParent();
      mesh?.material.map?.dispose();
      mesh?.material.dispose();
      cards.delete(id);
    }
  };
}
