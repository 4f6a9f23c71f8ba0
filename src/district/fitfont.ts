// Fonts differ from device to device: a text that just fits its sign on one is cut off on another.

/** The bold font at which the text's longest line stays on a sign 512 units wide; at most `size` units high. */
export function fitted(text: string, size: number): string {
  const font = (px: number) => `bold ${px}px sans-serif`;
  const g = document.createElement('canvas').getContext('2d');
  if (!g) return font(size);
  g.font = font(size);
  const widest = Math.max(...text.split('\n').map((line) => g.measureText(line).width));
  return font(Math.min(size, Math.floor((size * 488) / widest)));
}
