// The sign fonts in public/fonts/: western letters and the rest of the Latin ones in a file each, and their licences.
import { execFileSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { PUBLIC, publish } from '../kit/publish';
import { choose, python } from '../kit/tools';

interface Source {
  /** What the game calls its files. */
  file: string;
  version: string;
  weight: number;
  /** A script that changes the two copied files. */
  change?: string;
}

/** By the name of their registry package. */
const FONTS: Record<string, Source> = {
  'playfair-display': { file: 'playfairdisplay', version: '5.3.0', weight: 800 },
  'bebas-neue': { file: 'bebasneue', version: '5.3.0', weight: 400 },
  fredoka: { file: 'fredoka', version: '5.3.1', weight: 600, change: 'polish.py' },
  pacifico: { file: 'pacifico', version: '5.3.0', weight: 400 },
  lobster: { file: 'lobster', version: '5.3.0', weight: 400 },
  monoton: { file: 'monoton', version: '5.3.0', weight: 400 },
  'special-elite': { file: 'specialelite', version: '5.3.0', weight: 400, change: 'lighter.py' },
};

const CHANGES: Record<string, string> = {
  'polish.py': 'Changed: the Polish letters that it lacked are put together from its own.',
  'lighter.py': 'Changed: its outlines are simpler by less than anyone sees, and its hints are left out.',
};

export default async function makeFonts(names: string[]) {
  const folder = join(PUBLIC, 'fonts');
  mkdirSync(folder, { recursive: true });
  const all = Object.keys(FONTS);
  const wanted = choose(names, all);
  const licences = new Map<string, string[]>();
  const work = mkdtempSync(join(tmpdir(), 'fonts-'));
  try {
    for (const name of all) {
      const { file, version, weight, change } = FONTS[name];
      const source = unpack(work, `@fontsource/${name}@${version}`);
      const files = ['lat', 'ext'].map((subset) => join(folder, `${file}-${subset}.woff2`));
      if (wanted.includes(name)) {
        for (const [i, subset] of ['latin', 'latin-ext'].entries())
          cpSync(join(source, 'files', `${name}-${subset}-${weight}-normal.woff2`), files[i]);
        if (change) python(join(import.meta.dirname, change), files);
      }
      const [text, who] = licence(readFileSync(join(source, 'LICENSE'), 'utf8'), name);
      const entry = `- \`${file}\`: ${who}${change ? `. ${CHANGES[change]}` : ''}`;
      licences.set(text, [...(licences.get(text) ?? []), entry]);
    }
  } finally {
    rmSync(work, { recursive: true });
  }
  const parts = [...licences].map(([text, fonts]) => `${fonts.join('\n')}\n\n\`\`\`\n${text}\n\`\`\`\n`);
  await publish('fonts/LICENCJE.md', `# Licences of the sign fonts\n\n${parts.join('\n')}`);
}

/** Fetches a registry package and gives the folder of its files. */
function unpack(work: string, name: string) {
  const options = { cwd: work, encoding: 'utf8' } as const;
  const archive = execFileSync('npm', ['pack', '--silent', name], options).trim();
  const folder = archive.replace('.tgz', '');
  mkdirSync(join(work, folder));
  execFileSync('tar', ['xzf', archive, '-C', folder, '--strip-components=1'], options);
  return join(work, folder);
}

/** The licence's own text, and whose font it is: the line above the text, where there is one. */
function licence(text: string, name: string): [text: string, who: string] {
  const trimmed = text.trim();
  if (!trimmed.startsWith('Copyright')) return [trimmed, `${name}`];
  const [who, ...rest] = trimmed.split('\n');
  return [rest.join('\n').trim(), who];
}
