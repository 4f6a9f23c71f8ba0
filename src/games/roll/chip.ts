// A line on the screen: how many joints the player carries, and how many the machine still has to make.
import { counted } from '../../core/decimals';
import type { GameState } from '../../core/types';

/**
 * Two conditions must meet before it shows: the body is in the fps state without plantui or
 * closeup, and update has set `on`.
 */
const STYLE = /* css */ `
#jChip {
  position: absolute;
  z-index: 2;
  bottom: 22px;
  left: calc(50% + 205px);
  display: none;
  padding: 5px 11px;
  border: 1px solid var(--line);
  border-radius: 9px;
  background: var(--glass);
  color: var(--ink);
  font-size: 13px;
  white-space: nowrap;
  pointer-events: none;
}
body.fps:not(.plantui, .closeup) #jChip.on {
  display: block;
}
body.touch #jChip {
  top: 62px;
  right: calc(120px + var(--sar));
  bottom: auto;
  left: auto;
  padding-block: 3px;
  line-height: 1.2;
}
`;

/**
 * To be called once: it adds a style and an element to the page and never removes them.
 */
export function createChip() {
  const chip = document.createElement('div');
  chip.id = 'jChip';
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);
  (document.querySelector('.stage') ?? document.body).append(chip);
  // No real count is -1, so the first update always writes the text.
  let carried = -1;
  let toMake: number | undefined;

  /** Every frame. */
  return function update({ inv, rollJob }: GameState) {
    const n = inv.joints?.length ?? 0;
    const left = rollJob?.left;
    // Called each frame, it touches the page only when one of the two numbers has changed.
    if (n === carried && left === toMake) return;
    carried = n;
    toMake = left;
    // A running batch keeps the line up even when the player carries nothing.
    chip.classList.toggle('on', n > 0 || !!rollJob);
    const machine = rollJob ? ` · ⚙️ automat: ${left}` : '';
    chip.textContent = `🚬 ${n} ${counted(n, 'joint', 'jointy', 'jointów')} przy sobie${machine}`;
  };
}
