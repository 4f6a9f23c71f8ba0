// The weapons' slots in the corner of the stage, with their keys; on a touch screen also the button that strikes.

const STYLE = /* css */ `
#weap {
  position: absolute;
  z-index: 4;
  right: calc(14px + var(--sar, 0px));
  bottom: calc(14px + var(--sab, 0px));
  display: none;
  gap: 6px;
  pointer-events: none;
}
body.fps:not(.plantui, .closeup) #weap {
  display: flex;
}
/* Beside the pocket there is no room. */
@media (max-width: 1060px) {
  #weap {
    bottom: calc(84px + var(--sab, 0px));
  }
}
#weap button {
  position: relative;
  width: 42px;
  height: 42px;
  padding: 0;
  border: 1px solid rgb(255 236 200 / 14%);
  border-radius: 10px;
  background: var(--glass);
  color: var(--ink);
  font-size: 20px;
  line-height: 40px;
  text-align: center;
  cursor: pointer;
  pointer-events: auto;
  touch-action: none;
  user-select: none;
}
#weap button.on {
  border-color: var(--ochre);
  box-shadow: 0 0 0 1px var(--ochre);
}
#weap :is(small, .am) {
  position: absolute;
  color: var(--muted);
  font-size: 10px;
  line-height: 1;
}
#weap small {
  top: 4px;
  left: 5px;
}
#weap .am {
  right: 4px;
  bottom: 3px;
  color: var(--ink);
}
#weap [data-w="fire"] {
  display: none;
  border-color: #d9694a;
  background: rgb(150 44 24 / 85%);
}
body.touch #weap [data-w="fire"].vis {
  display: block;
}
body.touch #weap {
  right: auto;
  bottom: calc(84px + var(--sab, 0px));
  left: 50%;
  transform: translateX(-50%);
}
`;

/** On the button that strikes. */
export const FIST = '👊';

/**
 * One weapon's place in the bar. `id` is handed back through `draw`, and must not be `fire`, which
 * marks the striking button.
 */
export interface Slot {
  id: string;
  name: string;
  emo: string;
  key: string;
}

export interface BarContext {
  slots: readonly Slot[];
  draw(id: string): void;
  attack(): void;
}

/**
 * Builds the bar and returns the function that redraws it. The bar doesn't remember what is drawn:
 * a press just calls `draw` or `attack`, and the caller has to refresh after each change of weapon
 * or cartridge.
 */
export function createBar({ slots, draw, attack }: BarContext) {
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);
  const bar = document.createElement('div');
  bar.id = 'weap';
  (document.getElementById('stage') ?? document.body).append(bar);

  function button(id: string, title: string, emo: string) {
    const b = document.createElement('button');
    b.type = 'button';
    // Kept out of the Tab order; the bar listens to pointers, not to keys.
    b.tabIndex = -1;
    b.dataset.w = id;
    b.title = title;
    b.append(emo);
    bar.append(b);
    return b;
  }

  // A single counter, hung on the taser's slot. Without such a slot it stays outside the page, and
  // refreshing it shows nothing.
  const count = document.createElement('span');
  count.className = 'am';
  const buttons = slots.map(({ id, name, emo, key }) => {
    const b = button(id, name, emo);
    const label = document.createElement('small');
    // `Digit7` becomes `7`; a code without `Digit` would appear whole.
    label.textContent = key.replace('Digit', '');
    b.append(label);
    if (id === 'taser') b.append(count);
    return b;
  });
  // Not among `buttons`, so `refresh` never lights it as a drawn weapon.
  const fire = button('fire', 'Atak', FIST);

  bar.addEventListener('pointerdown', (e) => {
    // A press may hit the small label or the counter, so the search climbs to the button around
    // it.
    const id = e.target instanceof Element && e.target.closest<HTMLElement>('[data-w]')?.dataset.w;
    if (!id) return;
    // Cancelling holds back the mouse events that would follow a touch, and stopping keeps
    // listeners further up from taking the press for one on the game.
    e.preventDefault();
    e.stopPropagation();
    if (id === 'fire') attack();
    else draw(id);
  });

  /** Shows which weapon is drawn, and the taser's cartridge while that is the one. */
  return function refresh(weapon: string | null, ammo: number) {
    // With null no slot matches, so all go dark.
    for (const b of buttons) b.classList.toggle('on', b.dataset.w === weapon);
    // The class alone doesn't show the button; the style also wants `touch` on the body.
    fire.classList.toggle('vis', weapon !== null);
    count.textContent = weapon === 'taser' ? `${ammo}/1` : '';
  };
}
