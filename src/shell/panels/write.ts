// Markup into the page. Panels are written whole and often, up to twice a second, while the player has a finger on
// them. So only what differs from the last writing is touched: a button stays the same button between press and
// release, a list keeps its place and a field its focus.
import { el } from '../view';

interface Written {
  markup: string;
  /** What the markup says; the page itself may show it in another language. */
  tree: Node;
}

const written = new WeakMap<HTMLElement, Written>();

/** Writes markup into the page element with this id. */
export function write(id: string, markup: string) {
  const target = el(id);
  const last = written.get(target);
  if (last?.markup !== markup) {
    const template = document.createElement('template');
    template.innerHTML = markup;
    const tree = template.content;
    const keepChoices = choices(target);
    if (last) patch(last.tree, tree, target);
    else target.replaceChildren(document.importNode(tree, true));
    keepChoices();
    written.set(target, { markup, tree });
  }
  resetFields(target);
}

/** Notes what is chosen in the lists; it is chosen again afterwards where it is still offered, if at another place. */
function choices(target: HTMLElement) {
  const chosen = [...target.querySelectorAll('select')].map((list) => ({ list, value: list.value }));
  return () => {
    for (const { list, value } of chosen) {
      list.value = value;
      if (list.selectedIndex < 0) list.selectedIndex = 0;
    }
  };
}

/** Brings `live`, which was written as `old`, in line with `next`. */
function patch(old: Node, next: Node, live: Node) {
  const before = [...old.childNodes];
  const now = [...live.childNodes];
  if (now.length !== before.length) {
    // Somebody else has written here.
    (live as Element).replaceChildren(...[...next.childNodes].map(copy));
    return;
  }
  next.childNodes.forEach((node, i) => {
    const was = before[i];
    if (!was) live.appendChild(copy(node));
    else if (was.isEqualNode(node)) return;
    else if (was instanceof Text && node instanceof Text) (now[i] as Text).data = node.data;
    else if (isSame(was, node)) {
      copyAttributes(was, node, now[i] as Element);
      patch(was, node, now[i]);
    } else live.replaceChild(copy(node), now[i]);
  });
  for (const extra of now.slice(next.childNodes.length)) live.removeChild(extra);
}

const copy = (node: Node) => document.importNode(node, true);

/** The same kind of element with the same action: a pressed button must never become another one. */
function isSame(a: Node, b: Node): a is Element {
  if (!(a instanceof HTMLElement && b instanceof HTMLElement) || a.tagName !== b.tagName) return false;
  const keys = Object.keys(b.dataset);
  return keys.length === Object.keys(a.dataset).length && keys.every((k) => a.dataset[k] === b.dataset[k]);
}

function copyAttributes(old: Element, next: Node, live: Element) {
  const { attributes } = next as Element;
  for (const { name } of [...old.attributes]) if (!attributes.getNamedItem(name)) live.removeAttribute(name);
  for (const { name, value } of attributes) {
    if (old.getAttribute(name) === value) continue;
    live.setAttribute(name, value);
    // A field that was typed into ignores its attribute; the same text again would move the caret.
    if (name === 'value' && live instanceof HTMLInputElement && live.value !== value) live.value = value;
  }
}

/** Ticks, sliders and choices show what the markup says, whatever the player did to them since. */
function resetFields(target: HTMLElement) {
  for (const field of target.querySelectorAll('input')) {
    if (field.type === 'checkbox' || field.type === 'radio') field.checked = field.defaultChecked;
    const moved = field.type === 'range' && field.hasAttribute('value') && !field.matches(':active');
    if (moved && field.value !== field.defaultValue) field.value = field.defaultValue;
  }
  for (const option of target.querySelectorAll<HTMLOptionElement>('option[selected]')) option.selected = true;
}
