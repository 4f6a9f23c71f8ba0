// The city joins the running game, behind a card or while the player is in the grow room, which is all there is without it.
import { staffCare } from '../core/actions';
import { onShopOpen } from '../core/clock';
import { jarColor } from '../core/harvest';
import { book, esc, pay, spend, toast } from '../core/ledger';
import { jarPrice } from '../core/post';
import { save } from '../core/save';
import { G } from '../core/state';
import { cal, hourNow, isKar } from '../core/time';
import { createDistrict, type DistrictContext } from '../district/district';
import { createSeasons } from '../district/seasons';
import { createTraffic } from '../district/traffic';
import { createStreet } from '../games/street';
import { sfx } from '../player/audio';
import { breath } from '../room/breath';
import { PHONE } from '../room/levels';
import { createSales } from '../shop/sales';
import { createStaff } from '../shop/staff';
import { curSeason } from './daytime';
import { renderTop } from './panels';
import { parts } from './parts';
import { adoptLights } from './picture/citylights';
import { viewDistrict } from './picture/seen';
import { inProgress, showProgress } from './progress';
import { view } from './view';

/** The speed of a garden, 1 h/s, from which on employees work unseen. */
const FAST = 3;

/** Never fails: what was made before an error stays, and the player is told. */
export async function initDistrict() {
  const { scene, camera } = parts.W;
  const ctx: DistrictContext = {
    scene,
    camera,
    carry: parts.stuff.carry,
    state() {
      G.shop ??= { level: 1 };
      return G.shop;
    },
    toast,
    isKar,
    onOpen(open) {
      onShopOpen(open);
      if (open) parts.sales?.opened();
    },
    progress(text) {
      // Behind the start screen it is built unseen.
      if (inProgress()) showProgress('Valtrop 3D', text);
    },
    money: { spend },
    posters: () => G.decoPos ?? [],
  };
  try {
    const D = await createDistrict(ctx);
    parts.D = D;
    adoptLights();
    viewDistrict(view.walk);
    await breath();
    try {
      parts.seasons = createSeasons({ D, camera, scene, lite: PHONE });
      parts.seasons.apply(curSeason());
    } catch (e) {
      console.warn('pory roku', e);
    }
    await breath();
    parts.makeTraffic = () => createTraffic({ D, sfx, playerPos: () => parts.fps.player.pos });
    parts.sales = createSales({
      G: () => G,
      scene,
      stuff: parts.stuff,
      jarPrice,
      toast,
      book,
      hour: hourNow,
      district: D,
      sfx,
      money: {
        earn(amount) {
          G.buds += amount;
        },
        spend: pay,
      },
      onSold() {
        parts.stuff.markDirty();
        renderTop();
      },
      tags: parts.tags,
      drinks: () => parts.vend,
      trashPenalty: () => parts.trash.penalty(),
      onLeave: (c) => parts.trash.customerLeft(c),
    });
    ctx.sales = parts.sales;
    ctx.games = parts.arcade;
    const staff = createStaff({
      G: () => G,
      scene,
      camera,
      W: parts.W,
      getD: () => parts.D,
      getSales: () => parts.sales,
      getVend: () => parts.vend,
      stuff: parts.stuff,
      toast,
      esc,
      book,
      hour: hourNow,
      cal,
      fast: () => !isKar() && G.speed >= FAST,
      care: staffCare,
    });
    parts.staff = staff;
    ctx.staff = staff;
    parts.street = createStreet({
      G: () => G,
      D,
      sales: parts.sales,
      camera,
      toast,
      esc,
      book,
      jarColor,
      fps: parts.fps,
      stuff: parts.stuff,
      onChange: renderTop,
      save,
    });
  } catch (e) {
    console.warn('dzielnica', e);
    const why = e instanceof Error ? e.message : String(e);
    toast(`Nie udało się wczytać ulicy i coffee shopu: ${esc(why)}`, false);
  }
}
