import { type Palette, within } from '../model';

/** `rooms` is a picture of the rooms behind the windows; the game lights them in the evening. */
export const cityPalette = (rooms: Uint8Array): Palette => ({
  Facade: { colour: '#ffffff', rough: 0.9, swatches: true },
  Interior: { colour: '#ffffff', rough: 0.2, picture: rooms },
  ...within('Facade', {
    Walls: '#e6e1d5',
    Concrete: '#d3cdc0',
    Bronze: '#71503a',
    Slate: '#3d434a',
    Brick: '#96593f',
    Timber: '#a9754a',
    Rail: '#5b656b',
    Green: '#5d7f45',
  }),
});
