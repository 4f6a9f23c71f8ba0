// The shop's name on its front, and the card that opens and closes the shop.
import { Vector3 } from 'three';
import type { SignConfig } from '../core/sections';
import { hintText, keyText } from '../player/hint';
import type { Building } from './building';
import { FZ } from './building/works';
import { tex } from './kit';
import { drawBanner } from './signs/banner';
import { CARD_X, createOpenCard } from './signs/card';
import { normCfg } from './signs/config';
import { bannerEditor } from './signs/editor';
import { loadFonts } from './signs/fonts';
import { createFrontSigns } from './signs/front';
import { drawSticker } from './signs/glass';
import { drawPlaque } from './signs/plaque';
import type { Site } from './site';

export type Signs = ReturnType<typeof createSigns>;

/** Needs the building's two pictures that carry the name or the licence. */
export function createSigns(site: Site, { plaqueT, stickerT }: Pick<Building, 'plaqueT' | 'stickerT'>) {
  const { ctx } = site;
  const bannerT = tex(1024, 256, () => {});
  bannerT.anisotropy = 16;
  const front = createFrontSigns(bannerT);
  const card = createOpenCard(shopOpen);
  site.world.add(front.group, card.g);

  function shopOpen() {
    return ctx.state().open !== false;
  }

  /** Opens or closes the shop. Without `anim` the card shows it at once. */
  function setOpen(open: boolean, anim = true) {
    if (shopOpen() === open && card.shows(open)) return;
    ctx.state().open = open;
    if (anim) card.flip();
    else card.drawOpen(open);
    ctx.onOpen(open);
  }

  const toggle = () => setOpen(!shopOpen());

  /** Paints everything that bears the shop's name. */
  function setBranding(config?: Partial<SignConfig>) {
    const cfg = normCfg(config);
    drawBanner(bannerT.image as HTMLCanvasElement, cfg);
    drawPlaque(plaqueT.image as HTMLCanvasElement, cfg);
    drawSticker(stickerT.image as HTMLCanvasElement);
    for (const t of [bannerT, plaqueT, stickerT]) t.needsUpdate = true;
  }

  const editor = bannerEditor({
    cfg: () => ctx.state().banner,
    save(cfg) {
      ctx.state().banner = cfg;
      setBranding(cfg);
      ctx.toast(`🎨 Nowy szyld „${cfg.name.replace(/[<>&]/g, '')}” wisi nad wejściem.`);
    },
    isOpen: shopOpen,
    toggleOpen: toggle,
    kar: ctx.isKar,
  });

  site.interact.push({
    pos: new Vector3(CARD_X, 1.6, FZ),
    r: 1.7,
    text: () =>
      shopOpen()
        ? hintText('Plakietka OPEN', keyText('E', 'zamknij lokal'))
        : hintText('Plakietka CLOSED', keyText('E', 'otwórz lokal')),
    act: toggle,
  });

  card.drawOpen(shopOpen());
  setBranding(ctx.state().banner);
  void loadFonts().then(() => {
    setBranding(ctx.state().banner);
    card.redraw();
  });

  return {
    shopOpen,
    setOpen,
    drawOpen: card.drawOpen,
    setBranding,
    updateOpenSign: card.update,
    /** The light of the neon, of the sign and of its lamps. `t` is the frame clock in seconds. */
    shine: (t: number, dayF: number) => front.shine(shopOpen(), t, dayF),
    /** The laptop's tab. */
    editor,
  };
}
