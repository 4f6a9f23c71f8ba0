// Presses whatever can be pressed.

const BUTTON = /<(?:button|input|label|a)\b[^>]*?\sdata-(?:act|a)="[^>]*>/g;
const DATA = /\sdata-([\w-]+)="([^"]*)"/g;

/**
 * Presses the buttons of a screen: always the one that was pressed the least, so that every tab comes
 * up again until all that it offers is done.
 */
export function pressAll(
  screen: () => string,
  press: (data: Record<string, string>) => unknown,
  times: number,
) {
  const done = new Map<string, number>();
  const pressed = (button: string) => done.get(button) ?? 0;
  for (let n = 0; n < times; n++) {
    const markup = screen();
    const buttons = (markup.match(BUTTON) ?? []).map((button) => (button.match(DATA) ?? []).join(''));
    if (!buttons.length) return;
    const next = buttons.reduce((best, button) => (pressed(button) < pressed(best) ? button : best));
    done.set(next, pressed(next) + 1);
    press(Object.fromEntries([...next.matchAll(DATA)].map(([, name, value]) => [name, value])));
  }
}
