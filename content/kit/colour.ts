import type { Vec } from './numbers';

/** How much red, green and blue light a colour written as #rrggbb gives off, each from 0 to 1. */
export function linear(hex: string): Vec {
  const channel = (at: number) => {
    const value = Number.parseInt(hex.slice(at, at + 2), 16) / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  };
  return [channel(1), channel(3), channel(5)];
}
