import { type Palette, within } from '../model';

const PAINTS = {
  Teal: '#4d8f8a',
  Rust: '#8f4634',
  Yellow: '#eeb02c',
  Slate: '#3c4a5c',
  Red: '#b52a22',
};
export type Paint = keyof typeof PAINTS;

/** One for all cars: the game draws every car with the materials of the first. */
export const carPalette: Palette = {
  Body: { colour: '#ffffff', metal: 0.15, rough: 0.5, swatches: true },
  Lights: { colour: '#ffffff', rough: 0.2, swatches: true, lamp: true },
  Windows: { colour: '#18242b', rough: 0.06, metal: 0.1, alpha: 0.6 },
  ...within('Lights', { LampFront: '#e3e9ed', LampRear: '#b3121a', LampTurn: '#f08a1c', Sign: '#fff3c4' }),
  ...within('Body', {
    ...PAINTS,
    Plate: '#f3f1e6',
    Chrome: '#cfd2d6',
    Rim: '#bfc3c8',
    Trim: '#2a2c2f',
    Gap: '#0b0c0d',
    Lens: '#1d2024',
    Tyre: '#1c1d1f',
    Cabin: '#15171a',
    Seats: '#30343a',
  }),
};
