/** Fills page elements by id and shows them. */
export function fill(parts: Record<string, string>) {
  for (const [id, html] of Object.entries(parts)) {
    const element = document.getElementById(id);
    // An id that index.html does not have stops the sample with an error, so a renamed element is
    // noticed and not silently left empty.
    if (!element) throw new Error(`The page has no element "${id}".`);
    // Replaces whatever the element held, so the last call for an id wins. The text goes in as
    // markup, without escaping.
    element.innerHTML = html;
    element.hidden = false;
  }
}

export const body = (...classes: string[]) => document.body.classList.add(...classes);

/**
 * The last argument lands inside the opening tag as it is, which is how callers pass attributes
 * such as disabled.
 */
export const btn = (text: string, classes = '', more = '') =>
  `<button class="btn ${classes}" ${more}>${text}</button>`;

/**
 * The button at index on is marked; an index outside the list marks none.
 */
export const seg = (names: string[], on = 0, classes = '') =>
  `<div class="seg ${classes}">${names.map((n, i) => `<button${i === on ? ' class="on"' : ''}>${n}</button>`).join('')}</div>`;

/**
 * The caption and the thumb are independent: value is text to show, at is the position on the
 * default range of 0 to 100.
 */
export const slider = (caption: string, value: string, at = 50, more = '') =>
  `<div class="ctl"><label>${caption} <b>${value}</b></label><input type="range" value="${at}" ${more}></div>`;

/**
 * One box for each key, in the order written. Two figures cannot share a label, as the later would
 * replace the earlier.
 */
export const stats = (figures: Record<string, string>, classes = '') =>
  `<div class="stats ${classes}">${Object.entries(figures)
    .map(([label, value]) => `<div class="stat"><small>${label}</small><b>${value}</b></div>`)
    .join('')}</div>`;

export const item = (emoji: string, name: string, note: string, right = '') =>
  `<div class="item"><span class="emo">${emoji}</span><div><b>${name}</b><small>${note}</small></div>${right}</div>`;

export const list = (...items: string[]) => `<div class="list">${items.join('')}</div>`;

export const notice = (level: string, title: string, text: string) =>
  `<div class="dg ${level}"><b>${title}</b><p>${text}</p></div>`;

export const tag = (text: string, kind = '') => `<span class="tag ${kind}">${text}</span>`;

export const cnt = (text: string) => `<span class="cnt">${text}</span>`;
