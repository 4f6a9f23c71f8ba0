// Posters, packs, the logo, graffiti and the photographs of the rolling table, all in public/img/.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Canvas } from '@napi-rs/canvas';
import sharp from 'sharp';
import { publish } from '../kit/publish';
import { blender, choose } from '../kit/tools';
import { graffiti } from './graffiti/graffiti';
import { logoIcon } from './logo-icon';
import { cbsDisplay } from './packs/cbs-display';
import { cbsPaczka } from './packs/cbs-paczka';
import { pBob } from './posters/pBob';
import { pCalm } from './posters/pCalm';
import { pCat } from './posters/pCat';
import { pChill } from './posters/pChill';
import { pRasta } from './posters/pRasta';
import { pSun } from './posters/pSun';
import { pWanted } from './posters/pWanted';

const PAINTED: Record<string, () => Canvas> = {
  'deco-pBob': pBob,
  'deco-pCalm': pCalm,
  'deco-pWanted': pWanted,
  'deco-pCat': pCat,
  'deco-pRasta': pRasta,
  'deco-pChill': pChill,
  'deco-pSun': pSun,
  'logo-icon': logoIcon,
  graffiti,
  'cbs-paczka': cbsPaczka,
  'cbs-display': cbsDisplay,
};

/** Each photograph with the scene in photos/ that it is taken of. */
const PHOTOGRAPHED: Record<string, string> = {
  'mlynek-a': 'mlynek',
  'mlynek-b': 'mlynek',
  bletka: 'bletka',
  susz: 'susz',
};

/** Fine grain costs bytes and forgives a lower quality; flat colour doesn't. */
const QUALITY: Record<string, number> = {
  'logo-icon': 92,
  'cbs-paczka': 90,
  'cbs-display': 90,
  bletka: 94,
  susz: 74,
};

export default async function makePictures(names: string[]) {
  const wanted = choose(names, [...Object.keys(PAINTED), ...Object.keys(PHOTOGRAPHED)]);
  for (const name of wanted) if (name in PAINTED) await save(name, PAINTED[name]().toBuffer('image/png'));

  const photographs = wanted.filter((name) => name in PHOTOGRAPHED);
  for (const scene of new Set(photographs.map((name) => PHOTOGRAPHED[name]))) {
    const raw = mkdtempSync(join(tmpdir(), 'photos-'));
    try {
      blender(join(import.meta.dirname, 'photos', `${scene}.py`), [raw]);
      for (const name of photographs) {
        if (PHOTOGRAPHED[name] === scene) await save(name, readFileSync(join(raw, `${name}.png`)));
      }
    } finally {
      rmSync(raw, { recursive: true });
    }
  }
}

async function save(name: string, picture: Buffer) {
  const file = await sharp(picture)
    .webp({
      quality: QUALITY[name] ?? 84,
      alphaQuality: name === 'graffiti' ? 60 : 90,
      smartSubsample: true,
      effort: 6,
    })
    .toBuffer();
  await publish(`img/${name}.webp`, file);
  console.log(`${name}.webp  ${Math.round(file.length / 1024)} KB`);
}
