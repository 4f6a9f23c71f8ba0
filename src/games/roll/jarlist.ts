// The jars to choose from scroll by themselves, and the panel around them is written anew with every choice.

export function createJarList(panel: HTMLElement) {
  let list: HTMLElement | null = null;
  let top = 0;
  let chosen = '';

  return {
    /** The panel has come up: whatever was looked at before, the chosen jar is in sight. */
    open() {
      list = null;
      chosen = '';
    },
    /**
     * Every frame. A new list is where the player has left the last one, unless another jar is chosen by now, which has
     * to be in sight.
     */
    keep() {
      const now = panel.querySelector<HTMLElement>('.jars');
      if (now && now !== list) {
        now.scrollTop = top;
        const jar = now.querySelector<HTMLElement>('.on');
        if (jar && jar.dataset.v !== chosen) bringIntoSight(now, jar);
        chosen = jar?.dataset.v ?? '';
      }
      list = now;
      if (now) top = now.scrollTop;
    },
  };
}

function bringIntoSight(list: HTMLElement, jar: HTMLElement) {
  const above = jar.offsetTop - list.offsetTop - list.scrollTop;
  const room = list.clientHeight - jar.offsetHeight;
  if (above < 0 || above > room) list.scrollTop += above - room / 2;
}
