// The phone's layout: panels are sheets that slide over the stage, and tabs below it open them.
import { framePicture } from './framing';
import { el } from './view';

export const phoneLayout = () => document.body.classList.contains('m');

export function sheet(which: 'left' | 'side' | null) {
  document.querySelector('.panel.left')?.classList.toggle('open', which === 'left');
  document.querySelector('.panel.right')?.classList.toggle('open', which === 'side');
  for (const b of el('mtabs').querySelectorAll<HTMLElement>('[data-p]'))
    b.classList.toggle('on', b.dataset.p === which);
  framePicture();
}

/** Chooses the layout that suits the window. */
export function layoutMode() {
  const coarse = matchMedia('(pointer: coarse)').matches;
  const phone = innerWidth < 900 || (coarse && Math.min(innerWidth, innerHeight) < 900);
  document.body.classList.toggle('m', phone);
  if (!phone) sheet(null);
  framePicture(true);
}

export function installTabs() {
  el('mtabs').addEventListener('click', (e) => {
    const tab = e.target instanceof Element ? e.target.closest<HTMLElement>('[data-p]') : null;
    if (tab) sheet(tab.classList.contains('on') ? null : (tab.dataset.p as 'left' | 'side'));
  });
}
