// A catalogue picture that does not load gives way to an emoji of its category.
import { IMG } from '../../core/items';
import { emojiImg } from './markup';

/** By file name, the first that fits. */
const EMOJI: [file: RegExp, emoji: string][] = [
  [/^pot-/, '🪴'],
  [/^i-seeds/, '🌰'],
  [/^i-soil/, '🪨'],
  [/^it-lamp/, '💡'],
  [/^deco-/, '🖼️'],
  [/^it-(neem|soap|bt|sticky|sulfur)/, '🧴'],
  [/^(it-(grow|bloom|calmag|pk)|i-ph)/, '🧪'],
  [/^it-/, '🧰'],
];

export function installPictures() {
  // Errors of pictures do not bubble.
  document.addEventListener('error', replace, true);
}

function replace({ target }: Event) {
  if (!(target instanceof HTMLImageElement)) return;
  const [, file] = target.getAttribute('src')?.split(IMG) ?? [];
  const found = EMOJI.find(([name]) => file && name.test(file));
  if (found) target.src = emojiImg(found[1]);
}
