import { type Palette, within } from '../model';

export const cafePalette: Palette = {
  Glazed: { colour: '#ffffff', rough: 0.5 },
  ...within('Glazed', {
    Wood: '#74482c',
    Cushion: '#a9502f',
    Piping: '#e3d2b0',
    Porcelain: '#f4f0e8',
    Crema: '#b77b42',
    Milk: '#f3e3c8',
    Glaze: '#2f6f78',
    Clay: '#c9a27c',
    Steel: '#cfd2d6',
    Pastry: '#e6a556',
  }),
};
