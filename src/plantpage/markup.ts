export { esc } from '../core/escape';

/**
 * Labels and values go in as markup, so the caller must put free text through `esc` first.
 */
export function figures(rows: [label: string, value: string][]): string {
  return `<dl class="figures">${rows.map(([label, value]) => `<div><dt>${label}</dt><dd>${value}</dd></div>`).join('')}</dl>`;
}

/** A share in whole per cent. */
export function percent(share: number): string {
  return `${Math.round(100 * share)}%`;
}
