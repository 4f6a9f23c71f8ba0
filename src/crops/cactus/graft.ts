// Grafting: what a plant can be put on, and the game of skill in which the player lays ring on ring.
import { clamp } from '../../core/rng';
import type { CactiContext, CactusBench } from '../cactus';
import { drawGraft, SCION, SIZE, type Spot, STOCKS } from './graftpicture';
import { STYLE } from './graftstyle';
import type { CactusPlant } from './plant';
import { BY } from './species';
import type { CactusState, Stock } from './state';

export interface GraftJob {
  /** The stock that it needs; none takes the plant off its stock. */
  stock: Stock | null;
  /** From one stock to another. */
  again?: boolean;
}

/** Up to this diameter, in cm, a plant goes on Pereskiopsis. */
export const SMALL = 1.2;

const NAMES: Record<Stock, { plural: string; on: string }> = {
  pere: { plural: 'Pereskiopsis', on: 'Pereskiopsis' },
  trich: { plural: 'Trichocereus', on: 'pień Trichocereus' },
};

/** A finger that moved less, in pixels, was a tap. */
const TAP = 9;

export function graftJob({ root, d }: CactusPlant, { items }: CactusState): GraftJob {
  if (root === 'own') return { stock: d <= SMALL ? 'pere' : 'trich' };
  if (root === 'pere' && d > SMALL && items.trich > 0) return { stock: 'trich', again: true };
  return { stock: null };
}

/** How well the rings lie on each other, and the chance that the graft takes. */
export function scoreGraft(scion: Spot, stock: Spot, kind: Stock) {
  const off = Math.hypot(scion.x - stock.x, scion.y - stock.y);
  const overlap = clamp(1 - off / (0.9 * STOCKS[kind].scionRing), 0, 1);
  return { overlap, chance: clamp(0.35 + 0.6 * overlap, 0.3, 0.95) };
}

const GUIDE = {
  mouse: 'Najedź siewką tak, żeby jej jasny pierścień pokrył pierścień podkładki, i kliknij. Esc = anuluj.',
  touch:
    'Przesuń siewkę palcem tak, żeby jej jasny pierścień pokrył pierścień podkładki, i dotknij jej. „Anuluj” przerywa.',
};

type Context = Pick<CactiContext, 'esc' | 'openUI'>;

export function createGrafting({ esc, openUI }: Context, bench: CactusBench) {
  const { st, build, done, random } = bench;

  function takeOff(P: CactusPlant) {
    Object.assign(P, { root: 'own', heal: 2.5, healKind: 'degraft', moist: 0, pereWarn: false });
    build();
    done(
      `${BY[P.s].name}: odcięty od podkładki. Rana zaschnie i ukorzeni się w ok. 2,5 miesiąca (bez wody).`,
    );
  }

  function join(P: CactusPlant, state: CactusState, kind: Stock, scion: Spot, stock: Spot) {
    const { overlap, chance } = scoreGraft(scion, stock, kind);
    state.items[kind]--;
    const graftOk = random() < chance;
    Object.assign(P, { root: kind, graftOk, heal: 1, healKind: 'graft', moist: 0.4, pereWarn: false });
    build();
    const percent = (share: number) => Math.round(100 * share);
    done(
      `${BY[P.s].name}: zaszczepione (${percent(overlap)}% pokrycia pierścieni, szansa przyjęcia ok. ${percent(chance)}%). Wynik za ok. 1 miesiąc (1 dzień gry).`,
    );
  }

  /** Does what the plant calls for; a graft opens the game. */
  return function graftUI(P: CactusPlant) {
    const state = st();
    if (!state) return;
    const { stock } = graftJob(P, state);
    if (!stock) takeOff(P);
    else if (state.items[stock] < 1) done(`Brak podkładek ${NAMES[stock].plural}. Kup w laptopie.`, false);
    else play(P, state, stock);
  };

  function play(P: CactusPlant, state: CactusState, kind: Stock) {
    openUI(true);
    const page = document.createElement('div');
    page.id = 'graft';
    page.innerHTML = [
      `<style>${STYLE}</style><div>`,
      `<h2>✂️ Szczepienie: ${esc(BY[P.s].name)} na ${NAMES[kind].on}</h2>`,
      `<p>${GUIDE[document.body.classList.contains('touch') ? 'touch' : 'mouse']}</p>`,
      '<button type="button" class="btn">Anuluj</button></div><canvas></canvas>',
    ].join('');
    document.body.append(page);

    const canvas = page.querySelector('canvas') as HTMLCanvasElement;
    const sharpness = Math.min(3, Math.max(1, devicePixelRatio));
    canvas.width = canvas.height = SIZE * sharpness;
    const g = canvas.getContext('2d');
    g?.scale(sharpness, sharpness);

    const place = () => SIZE / 2 + 60 * (random() - 0.5);
    const stock: Spot = { x: place(), y: place() };
    const scion: Spot = { x: 80, y: 80 };
    const opened = performance.now();
    let open = true;

    /** The game may have gone on meanwhile: the plant can have died, or a load have replaced it. */
    const stands = () => st() === state && state.slots.includes(P) && !P.dead && state.items[kind] > 0;

    function close() {
      if (!open) return;
      open = false;
      page.remove();
      removeEventListener('keydown', onKey, true);
      openUI(false);
    }

    function frame() {
      if (!open) return;
      if (!stands()) {
        close();
        return;
      }
      const { overlap } = scoreGraft(scion, stock, kind);
      if (g) drawGraft(g, kind, stock, scion, overlap, (performance.now() - opened) / 1000);
      requestAnimationFrame(frame);
    }

    /** No key reaches the rest of the game, which would work on what is behind the screen. */
    function onKey(e: KeyboardEvent) {
      e.stopImmediatePropagation();
      if (e.code !== 'Escape' && e.key !== 'Escape') return;
      e.preventDefault();
      close();
    }

    function cut() {
      if (!open) return;
      const ready = stands();
      close();
      if (ready) join(P, state, kind, scion, stock);
    }

    const spotOf = ({ clientX, clientY }: MouseEvent): Spot => {
      const { left, top, width, height } = canvas.getBoundingClientRect();
      return { x: ((clientX - left) * SIZE) / width, y: ((clientY - top) * SIZE) / height };
    };

    // A finger would cover what it aims with: it pushes the scion from wherever it lies. A tap beside the scion brings it
    // there, one on the scion is the click.
    let finger: { id: number; x: number; y: number; way: number } | null = null;

    canvas.addEventListener('pointerdown', ({ pointerType, isPrimary, pointerId, clientX, clientY }) => {
      if (!isPrimary) return;
      finger = pointerType === 'touch' ? { id: pointerId, x: clientX, y: clientY, way: 0 } : null;
    });
    canvas.addEventListener('pointermove', (e) => {
      if (e.pointerType !== 'touch') Object.assign(scion, spotOf(e));
      if (finger?.id !== e.pointerId) return;
      const [dx, dy] = [e.clientX - finger.x, e.clientY - finger.y];
      finger.way += Math.hypot(dx, dy);
      finger.x = e.clientX;
      finger.y = e.clientY;
      if (finger.way <= TAP) return;
      const scale = SIZE / canvas.getBoundingClientRect().width;
      scion.x = clamp(scion.x + dx * scale, 0, SIZE);
      scion.y = clamp(scion.y + dy * scale, 0, SIZE);
    });
    canvas.addEventListener('click', (e) => {
      const at = spotOf(e);
      if (finger && finger.way > TAP) return;
      if (finger && Math.hypot(at.x - scion.x, at.y - scion.y) > SCION) Object.assign(scion, at);
      else cut();
    });
    page.querySelector('button')?.addEventListener('click', close);
    addEventListener('keydown', onKey, true);
    frame();
  }
}
