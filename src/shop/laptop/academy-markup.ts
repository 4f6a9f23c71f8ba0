// Pieces that the pages of the knowledge base share.
import { esc } from '../../core/ledger';
import { act, button } from './markup';

/** An element with a text of the file, which is in the player's language already and must not be translated again. */
export const told = (tag: string, text: string, kind = '') =>
  `<${tag}${kind && ` class="${kind}"`} data-noi18n>${esc(text)}</${tag}>`;

export const picture = (file: string | undefined, kind = '') =>
  file ? `<img src="img/ak/${esc(file)}" alt="" loading="lazy"${kind && ` class="${kind}"`}>` : '';

export const homeButton = () => button('⟵ Akademia', act('lpAk', { k: '' }));
