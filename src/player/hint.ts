// The markup of what shows under the crosshair. The touch controls make buttons of its keys.

/** Title and lines are markup themselves. */
export const hintText = (title: string, ...lines: string[]) =>
  `<b>${title}</b>${lines.map((line) => `<span>${line}</span>`).join('')}`;

export const keyText = (label: string, text: string) => `<kbd>${label}</kbd> ${text}`;
