// The city joins the running game: it is built behind the loading card, and without it the grow room is all there is.
import { onShopOpen } from '../core/clock';
import { book, esc, toast } from '../core/ledger';
import { G } from '../core/state';
import { isKar } from '../core/time';
import { createDistrict, type DistrictContext } from '../district/district';
import { createSeasons } from '../district/seasons';
import { createTraffic } from '../district/traffic';
import { sfx } from '../player/audio';
import { PHONE } from '../room/tex';
import { curSeason } from './daytime';
import { parts } from './parts';
import { showProgress } from './progress';
import { adoptLights, viewDistrict } from './seen';
import { view } from './view';

/** Never fails: what was made before an error stays, and the player is told. */
export async function initDistrict() {
  const { scene, camera } = parts.W;
  const before = { level: 1 };
  const ctx: DistrictContext = {
    scene,
    camera,
    carry: parts.stuff.carry,
    state() {
      if (!G) return before;
      G.shop ??= { level: 1 };
      return G.shop;
    },
    toast,
    isKar,
    onOpen: onShopOpen,
    progress: (text) => showProgress('Valtrop 3D', text),
    money: {
      spend(amount, category, note) {
        if (G.buds < amount) return false;
        G.buds -= amount;
        book('out', category, amount, note);
        return true;
      },
    },
  };
  try {
    const D = await createDistrict(ctx);
    parts.D = D;
    try {
      parts.seasons = createSeasons({ D, camera, scene, lite: PHONE });
      parts.seasons.apply(curSeason());
    } catch (e) {
      console.warn('pory roku', e);
    }
    parts.makeTraffic = () => createTraffic({ D, sfx, playerPos: () => parts.fps.player.pos });
    adoptLights();
    viewDistrict(view.walk);
  } catch (e) {
    console.warn('dzielnica', e);
    const why = e instanceof Error ? e.message : String(e);
    toast(`Nie udało się wczytać ulicy i coffee shopu: ${esc(why)}`, false);
  }
}
