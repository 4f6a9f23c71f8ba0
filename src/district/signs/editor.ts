// The laptop's tab in which the player opens the shop and designs its sign. Everything works on a copy; saving hangs
// it up in the street.
import type { SignConfig } from '../../core/sections';
import { drawBanner } from './banner';
import { normCfg } from './config';
import { editorPage } from './editorpage';
import { loadFonts } from './fonts';
import { BGS } from './grounds';
import { drawPlaque } from './plaque';

export interface BannerEditorContext {
  /** The sign that hangs in the street; an older game may have none, or half of one. */
  cfg(): Partial<SignConfig> | undefined;
  /** Keeps it, repaints the street's signs and says so. */
  save(cfg: SignConfig): void;
  isOpen(): boolean;
  toggleOpen(): void;
  /** Is this the career? */
  kar(): boolean;
}

export function bannerEditor(ctx: BannerEditorContext) {
  /** What the controls edit. It outlives the laptop's closing. */
  let draft: SignConfig | null = null;

  function working() {
    draft ??= normCfg(ctx.cfg());
    return draft;
  }

  function preview() {
    const banner = canvas('bnPrev');
    if (banner) drawBanner(banner, working());
    const plaque = canvas('bnPlq');
    if (plaque) drawPlaque(plaque, working());
  }

  /** Live edits change fields behind the markup's back, so the same markup may stand over other values. */
  function refresh() {
    const cfg = working();
    for (const field of document.querySelectorAll<HTMLInputElement>('input[data-act^="lpBn"]')) {
      const { act, k = '', f = '', u = '' } = field.dataset;
      if (act === 'lpBnR') showValue(k, fieldOf(cfg, k), u);
      else if (act !== 'lpBnChk') {
        const value = fieldOf(cfg, k || f);
        if (field.value !== value) field.value = value;
      }
    }
    preview();
  }

  /** What a button does to the working copy. */
  const actions: Record<string, (cfg: SignConfig, d: DOMStringMap) => void> = {
    lpBnFont: (cfg, { k = '' }) => {
      cfg.font = k;
    },
    lpBnBg(cfg, { k = '' }) {
      const { fg, glow, outline } = BGS[k];
      cfg.bg = k;
      cfg.fg = fg;
      if (glow) cfg.glow = 1;
      if (outline) {
        cfg.outline = 2;
        cfg.outlineC = outline;
      }
    },
    lpBnFrame: (cfg, { k = '' }) => {
      cfg.frame = k;
    },
    lpBnEmo: (cfg, { k = '', s }) => {
      cfg[s === 'L' ? 'emoL' : 'emoR'] = k;
    },
    lpBnCol: (cfg, { k = '', f }) => {
      cfg[f === 'fg' ? 'fg' : 'outlineC'] = k;
    },
    lpBnSave(cfg) {
      ctx.save(normCfg(cfg));
      reset();
    },
    lpBnReset: reset,
    lpBnDef() {
      draft = normCfg();
    },
    lpBnOpen: () => ctx.toggleOpen(),
  };

  /** What a field holds after a live edit: the key in the working copy, and its new value. */
  const edits: Record<string, (d: DOMStringMap, field: HTMLInputElement) => Partial<SignConfig>> = {
    lpBnTxt: ({ k = '' }, field) => ({ [k]: field.value }),
    lpBnR({ k = '', u = '' }, field) {
      showValue(k, field.value, u);
      return { [k]: Number(field.value) };
    },
    lpBnChk: ({ k = '' }, field) => ({ [k]: field.checked ? 1 : 0 }),
    lpBnColIn: ({ f = '' }, field) => ({ [f]: field.value }),
  };

  function reset() {
    draft = null;
  }

  void loadFonts().then(preview);

  return {
    k: 'szyld',
    label: () => '🎨 Szyld',
    html() {
      // Once the markup has become the page.
      queueMicrotask(refresh);
      return editorPage(working(), ctx.isOpen(), ctx.kar());
    },
    /** Answers whether the action was one of this tab's. */
    act(d: DOMStringMap, _el: HTMLElement) {
      const action = actions[d.act ?? ''];
      action?.(working(), d);
      return action !== undefined;
    },
    input(d: DOMStringMap, el: HTMLElement) {
      const edit = edits[d.act ?? ''];
      if (!edit) return false;
      Object.assign(working(), edit(d, el as HTMLInputElement));
      preview();
      return true;
    },
    /** Another game has begun: the design in work belonged to the last one. */
    reset,
  };
}

const fieldOf = (cfg: SignConfig, key: string) => String(cfg[key as keyof SignConfig]);

const canvas = (id: string) => document.getElementById(id) as HTMLCanvasElement | null;

function showValue(key: string, value: string, unit: string) {
  const shown = document.getElementById(`bnv-${key}`);
  if (shown) shown.textContent = value + unit;
}
