import { type Palette, within } from '../model';

export const streetPalette: Palette = {
  Coated: { colour: '#ffffff', rough: 0.6 },
  LightsAmber: { colour: '#ff9a1f', rough: 0.15, glow: '#5c2a00' },
  ...within('Coated', {
    White: '#f3f2ee',
    Red: '#bf2a20',
    Orange: '#ea561f',
    Yellow: '#eeb02c',
    Rubber: '#232427',
    Bin: '#3f5b47',
    Lid: '#2b3a30',
    Steel: '#9ea3a8',
  }),
};
