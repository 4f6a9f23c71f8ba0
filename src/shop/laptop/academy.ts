// The knowledge base: a file in the player's language, loaded when it is first wanted, and its pages.
import { articlePage } from './academy-article';
import { glossaryPage } from './academy-glossary';
import { homePage } from './academy-home';
import { actions } from './actions';
import { note } from './markup';
import type { Akademia, LaptopContext, LaptopScreenState } from './types';

const FILES: Record<string, string> = {
  pl: 'data/akademia.json',
  en: 'data/akademia-en.json',
  de: 'data/akademia-de.json',
};

export function createAcademy(ctx: LaptopContext, st: LaptopScreenState) {
  /** Once for the life of the page, whether it succeeds or not. */
  async function load() {
    if (st.data || st.loading) return;
    st.loading = true;
    st.data = await read(FILES[ctx.lang] ?? FILES.pl).catch(() => 'failed' as const);
    st.loading = false;
    ctx.rerender();
  }

  function search(field: HTMLInputElement) {
    const page = field.ownerDocument;
    const caret = field.selectionStart;
    st.akQ = field.value;
    ctx.rerender();
    // When the field was drawn anew, typing goes on in its successor. One that stayed is left alone, for a phone's
    // keyboard may be in the middle of a word.
    const next = page.querySelector<HTMLInputElement>('input[data-act="lpAkQ"]');
    if (!next || next === field) return;
    next.focus();
    next.setSelectionRange(caret, caret);
  }

  return {
    load,

    html() {
      if (!st.data) {
        void load();
        return note('Wczytywanie Akademii…');
      }
      if (st.data === 'failed') return note('Nie udało się wczytać Akademii.');
      if (st.ak === 'slownik') return glossaryPage(st.data.slownik, st.akQ, st.akKat);
      const article = st.data.arts.find(({ id }) => id === st.ak);
      return article ? articlePage(article, ctx) : homePage(st.data);
    },

    act: actions({
      lpAk({ k }) {
        st.ak = k || null;
      },
      lpAkKat({ k = 'all' }) {
        st.akKat = k;
      },
    }),

    input(d: DOMStringMap, field: HTMLElement) {
      if (d.act !== 'lpAkQ') return false;
      search(field as HTMLInputElement);
      return true;
    },
  };
}

async function read(file: string): Promise<Akademia> {
  const answer = await fetch(file);
  if (!answer.ok) throw new Error(`${file}: ${answer.status}`);
  const data: Akademia | null = await answer.json();
  if (!data?.arts || !data.slownik) throw new Error(`${file} is no knowledge base`);
  return data;
}
