// The fonts in which a shop may write its name.

export interface SignFont {
  /** What the editor calls it. */
  n: string;
  /** Families as CSS lists them, the wanted one first. */
  fam: string;
  w: string;
  /** Stem of its two files; none for a font of the system. */
  file?: string;
  /** The name is written in capitals. */
  up?: boolean;
  /** Share of the usual size. */
  small: number;
  /** What it needs between words whose own blank is too narrow to tell them apart. */
  blank?: string;
}

export const FONTS: Record<string, SignFont> = {
  georgia: { n: 'Klasyczna', fam: 'Georgia, "Times New Roman", serif', w: 'bold', small: 1 },
  playfair: {
    n: 'Elegancka',
    fam: '"Playfair Display", Georgia, serif',
    w: '800',
    file: 'playfairdisplay',
    small: 1,
  },
  bebas: {
    n: 'Plakat',
    fam: '"Bebas Neue", Impact, sans-serif',
    w: '400',
    file: 'bebasneue',
    up: true,
    small: 1,
  },
  fredoka: { n: 'Okrągła', fam: 'Fredoka, "Trebuchet MS", sans-serif', w: '600', file: 'fredoka', small: 1 },
  pacifico: { n: 'Surf', fam: 'Pacifico, cursive', w: '400', file: 'pacifico', small: 1 },
  lobster: { n: 'Retro', fam: 'Lobster, cursive', w: '400', file: 'lobster', small: 1 },
  monoton: {
    n: 'Neon',
    fam: 'Monoton, sans-serif',
    w: '400',
    file: 'monoton',
    up: true,
    small: 0.78,
    blank: '   ',
  },
  elite: {
    n: 'Maszynopis',
    fam: '"Special Elite", "Courier New", monospace',
    w: '400',
    file: 'specialelite',
    small: 1,
  },
};

/** A name as this font writes it. */
export const written = (name: string, { up, blank = ' ' }: SignFont) =>
  (up ? name.toUpperCase() : name).replaceAll(' ', blank);

/** Each font comes in two files: western letters, and the rest of the Latin ones, most Polish letters among them. */
const LAT =
  'U+0000-00FF, U+0131, U+0152-0153, U+02BB-02BC, U+02C6, U+02DA, U+02DC, U+2000-206F, U+20AC, U+2122, U+2212';
const EXT =
  'U+0100-02BA, U+02BD-02C5, U+02C7-02CC, U+02CE-02D7, U+02DD-02FF, U+1E00-1E9F, U+20A0-20AB, U+20AD-20C4, U+2C60-2C7F, U+A720-A7FF';

/** Nobody waits longer than this for a slow file. */
const PATIENCE_MS = 4000;

let loading: Promise<void> | undefined;

/**
 * Completes, never with an error, once every font has arrived or failed, or has kept us waiting too long. Then whoever
 * has painted a sign paints it again. `base` is the folder of the files; the first call decides.
 */
export function loadFonts(base = 'fonts/'): Promise<void> {
  loading ??= load(base);
  return loading;
}

async function load(base: string) {
  if (typeof FontFace === 'undefined' || !globalThis.document?.fonts) return;
  const faces: Promise<unknown>[] = [];
  for (const { fam, w, file } of Object.values(FONTS)) {
    if (!file) continue;
    const family = fam.split(',')[0].replaceAll('"', '').trim();
    for (const [subset, unicodeRange] of [
      ['lat', LAT],
      ['ext', EXT],
    ]) {
      try {
        const source = `url("${base}${file}-${subset}.woff2") format("woff2")`;
        const face = new FontFace(family, source, { weight: w, unicodeRange });
        document.fonts.add(face);
        faces.push(face.load());
      } catch {
        // Texts in it are written in the next family.
      }
    }
  }
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
  await Promise.race([Promise.allSettled(faces), patience]);
}
