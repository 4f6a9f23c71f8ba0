// The markup of what shows under the crosshair. The touch controls make buttons of its keys.

/** Title and lines are markup themselves. */
export const hintText = (title: string, ...lines: string[]) =>
  `<b>${title}</b>${lines.map((line) => `<span>${line}</span>`).join('')}`;

export const keyText = (label: string, text: string) => `<kbd>${label}</kbd> ${text}`;

/** Several keys, each with what it does. */
export const keyLine = (offers: readonly (readonly [key: string, text: string, ...more: unknown[]])[]) =>
  offers.map(([key, text]) => keyText(key, text)).join(' · ');
