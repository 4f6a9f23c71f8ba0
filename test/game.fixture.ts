// The whole game in the test's own page, standing still: frames are drawn and time passes when a test says so.
import { page } from 'vitest/browser';
import html from '../index.html?raw';
import '../src/shell/styles/page.css';
import type { Valtrop } from '../src/shell/handle';
import { drawNothing } from './frames';

/** `drawn` false: nobody looks at the picture, which spares the wait for every shader of the city. */
export async function openGame(width: number, height: number, drawn = true): Promise<Valtrop> {
  await page.viewport(width, height);
  indexedDB.deleteDatabase('valtrop3d');
  localStorage.setItem('vt3d-lang', 'pl');
  localStorage.setItem('vt3d-q', 'low');
  document.body.innerHTML = new DOMParser().parseFromString(html, 'text/html').body.innerHTML;
  if (!drawn) drawNothing();
  await import('../src/shell/main');
  if (!globalThis.valtrop) throw new Error('The game has not started.');
  globalThis.__freeze = true;
  globalThis.valtrop.W.renderer.setPixelRatio(0.25);
  return globalThis.valtrop;
}
