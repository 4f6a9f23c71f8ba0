// What time has done to many plants at once, told in as few messages as possible: only a few fit on the page, and the
// same words for every pot would push out what matters.

/** Tells that `text` happened to whoever has this name. */
export type Tell = (name: string, text: string, ok: boolean) => void;

/** Collects what `happen` tells, and passes it on with the names of all whom the same happened to, at most `most`. */
export function gather(tell: Tell, most: number, happen: (tell: Tell) => void) {
  const news = new Map<string, { names: string[]; ok: boolean }>();
  happen((name, text, ok) => {
    const told = news.get(text);
    if (told) told.names.push(name);
    else news.set(text, { names: [name], ok });
  });
  for (const [text, { names, ok }] of news) tell(together(names, most), text, ok);
}

function together(all: string[], most: number) {
  const names = [...new Set(all)];
  const rest = names.length - most;
  return [...names.slice(0, most), ...(rest > 0 ? [`+${rest}`] : [])].join(' · ');
}
