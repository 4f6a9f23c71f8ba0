import { type Palette, within } from '../../model';

export const machinePalette: Palette = {
  Metal: { colour: '#ffffff', metal: 0.8, rough: 0.24 },
  Smooth: { colour: '#ffffff', rough: 0.32 },
  ...within('Metal', { Chrome: '#d8dadd', Steel: '#b9bcc0' }),
  ...within('Smooth', {
    Enamel: '#3f6b5a',
    Wood: '#7b4524',
    Dark: '#17181a',
    Porcelain: '#f5f1e9',
    Dial: '#f6f2e6',
    Needle: '#b3231b',
    Coffee: '#4a2712',
  }),
};
