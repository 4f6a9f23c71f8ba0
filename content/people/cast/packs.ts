// People with a story. The game leaves their colours alone.
import { beard, moustache } from '../hair/beards';
import { braids, bun, curls, looseHair, ring, shortHair } from '../hair/styles';
import type { Person } from '../person';
import { backpack, camera, guitarCase, shoulderBag } from '../wardrobe/bags';
import { scarf } from '../wardrobe/collars';
import { band, stripes } from '../wardrobe/details';
import { glasses } from '../wardrobe/glasses';
import {
  bandana,
  bikeHelmet,
  brimmedHat,
  cap,
  flatCap,
  headphones,
  headscarf,
  peakedCap,
  toque,
} from '../wardrobe/hats';
import { blazer, cape, cardigan, coat, vest, zipJacket } from '../wardrobe/jackets';
import { blouse, jumper, shirt, tankTop, tee, turtleneck } from '../wardrobe/shirts';
import { boots, sandals, shoes, sneakers } from '../wardrobe/shoes';
import { apron, skirt } from '../wardrobe/skirts';
import { jeans, leggings, shorts, trousers } from '../wardrobe/trousers';

const LEATHER = '#6b4226';
const BLACK = '#26262b';
const WHITE = '#ece8df';

export const PACKS: Record<string, Person[]> = {
  p1: [
    {
      name: 'market_woman',
      build: { sex: 'woman', height: 1.63, heavy: 0.9, strong: 0.4, belly: -0.5, bust: 0.7 },
      face: { cheeks: 1, smile: 0.9, nose: 0.4, age: 0.5 },
      iris: '#4a6f8c',
      wears: [
        boots({ colour: LEATHER }),
        blouse({ colour: '#e9dfc8', sleeves: 0.5 }),
        skirt({ colour: '#7a3b52', hem: 0.26, flare: 0.13 }),
        apron({ colour: '#4f8a55', hem: 0.42, over: 'skirt' }),
        bun({ high: 0, size: 0.034 }),
        bandana({ colour: '#d8503a' }),
      ],
      colours: { Skin: '#f0c39c', Hair: '#6b4325' },
    },
    {
      name: 'cyclist',
      build: { sex: 'man', height: 1.79, heavy: -0.4 },
      face: { nose: 0.5, cheekbones: 0.4 },
      iris: '#3f6f8f',
      wears: [
        leggings({ colour: BLACK }),
        sneakers({ colour: '#3f6f9f', accent: WHITE }),
        cape({ colour: '#f0c21f', bands: '#e9ecdf' }),
        shortHair({ up: 0 }),
        beard({ full: 0.1 }),
        bikeHelmet({ colour: WHITE }),
      ],
      colours: { Skin: '#f3d2b3', Hair: '#b98b4e' },
    },
    {
      name: 'student',
      build: { sex: 'woman', height: 1.67, heavy: -0.2 },
      face: { slant: 1, noseWidth: 0.5, nose: -0.6, cheekbones: 0.5 },
      iris: '#2f1d12',
      wears: [
        jeans({ colour: '#2c3440', knee: 0.062, ankle: 0.066, hem: 0.12 }),
        jumper({ colour: '#e0a83a', hem: 0.93 }),
        sneakers({ colour: WHITE, accent: '#c2493a' }),
        looseHair({ length: 0.2, fringe: true }),
        backpack({ colour: '#3c4a7a', size: [0.12, 0.16, 0.06] }),
        headphones({ colour: '#c2493a' }),
      ],
      colours: { Skin: '#f0c39c', Hair: '#151515' },
    },
    {
      name: 'gallery_owner',
      build: { sex: 'woman', height: 1.76, heavy: -0.8 },
      face: { cheekbones: 1, noseLength: 0.8, jaw: 0.4, smile: 0.1, age: 0.6 },
      iris: '#6f8f9f',
      wears: [
        trousers({ colour: BLACK, knee: 0.075, ankle: 0.085, hem: 0.05 }),
        turtleneck({ colour: BLACK }),
        shoes({ colour: '#a8323a', toe: 0.012 }),
        coat({ colour: '#d8d2c6', button: 1.0, hem: 0.46, buttonColour: BLACK }),
        looseHair({ length: 0.075, fringe: true }),
        glasses({ colour: '#c2302a', high: 0.02, round: 1 }),
      ],
      colours: { Skin: '#f3d2b3', Hair: '#c9c6c0' },
    },
    {
      name: 'skipper',
      build: { sex: 'man', height: 1.77, heavy: 0.6, strong: 0.5 },
      face: { nose: 0.8, noseWidth: 0.8, cheeks: 0.6, brows: 1, age: 0.8 },
      iris: '#4a6f8c',
      wears: [
        boots({ colour: '#d8b04a', shaft: 0.16 }),
        trousers({ colour: '#5a5346', knee: 0.07, ankle: 0.068 }),
        tee({ colour: WHITE, sleeves: 0, patches: stripes(0.95, 1.44, 8, 0.45, { colour: '#2c3a5a' }) }),
        blazer({ colour: '#27304a', button: 1.16, buttonColour: '#d8b04a' }),
        ring(),
        beard({ long: 0.025 }),
        peakedCap({ colour: WHITE }),
      ],
      colours: { Skin: '#e0a888', Hair: '#e6e2da' },
    },
  ],
  p2: [
    {
      name: 'pensioner_woman',
      build: { sex: 'woman', height: 1.56, heavy: 0.5, bust: 0.6 },
      face: { cheeks: 0.8, smile: 0.8, noseLength: 0.8, age: 1 },
      iris: '#4a6f8c',
      wears: [
        blouse({ colour: '#f0e6da', sleeves: 0 }),
        skirt({ colour: '#7d6f8c', hem: 0.38, flare: 0.08 }),
        cardigan({ colour: '#c98ba0' }),
        shoes({ colour: LEATHER, shaft: 0.075 }),
        curls({ size: 0.026, low: -0.04 }),
        shoulderBag({ colour: LEATHER, size: [0.035, 0.08, 0.11], at: 0.93 }),
        glasses({ colour: '#8a6040', high: 0.018 }),
      ],
      colours: { Skin: '#f3d2b3', Hair: '#dcd8d4' },
    },
    {
      name: 'pensioner_man',
      build: { sex: 'man', height: 1.69, heavy: 0.4, belly: 0.4 },
      face: { nose: 1, noseLength: 0.8, ears: 1.5, brows: 1, smile: 0.4, age: 1 },
      iris: '#5b3a22',
      wears: [
        shoes({ colour: '#4a2f1e' }),
        trousers({ colour: '#6f6450', knee: 0.074, ankle: 0.07, waist: 1.08 }),
        shirt({ colour: '#dfe3e8', gap: 0.004, hem: 1, sleeves: 0.96 }),
        vest({ colour: '#8a4a35', hem: 1, gap: -0.02, neck: { free: 0.02, drop: 0.1, pointed: true } }),
        ring(),
        moustache(),
        flatCap({ colour: '#7a7468' }),
      ],
      colours: { Skin: '#f0c39c', Hair: '#b9b4ad' },
    },
    {
      name: 'tourist',
      build: { sex: 'man', height: 1.86, heavy: 0.1, legs: -0.3 },
      face: { chin: 0.6, noseLength: 0.6, smile: 0.9 },
      iris: '#3f6f8f',
      wears: [
        shorts({ colour: '#c8b58c', hem: 0.54 }),
        shirt({ colour: '#7fb0d0', sleeves: 0.32, hem: 0.93 }),
        sneakers({ colour: WHITE, accent: '#3f6f9f' }),
        shortHair({ up: 0 }),
        camera({ colour: BLACK }),
        backpack({ colour: '#c2493a', size: [0.11, 0.15, 0.055] }),
        brimmedHat({ colour: '#e9e0c8', brim: 0.045, droop: 0.6, crown: 0.08 }),
      ],
      colours: { Skin: '#eaa585', Hair: '#d9c08a' },
    },
    {
      name: 'nurse',
      build: { sex: 'woman', height: 1.69, hips: 0.5, heavy: 0.1 },
      face: { lips: 1, noseWidth: 1, cheeks: 0.3, smile: 0.5 },
      iris: '#2f1d12',
      wears: [
        trousers({ colour: '#4a9a94', knee: 0.066, ankle: 0.062 }),
        tee({
          colour: '#4a9a94',
          sleeves: 0,
          hem: 0.88,
          drape: 0.4,
          neck: { free: 0.012, drop: 0.06, pointed: true },
        }),
        cardigan({ colour: '#2f3f66' }),
        shoes({ colour: WHITE, sole: WHITE, thick: 0.03, bulk: 0.003 }),
        braids({ length: 0.24 }),
      ],
      colours: { Skin: '#6b4430', Hair: '#1c140f' },
    },
    {
      name: 'musician',
      build: { sex: 'man', height: 1.82, heavy: -0.7 },
      face: { cheekbones: 0.8, nose: 0.6, frown: -0.4 },
      iris: '#4f7d4a',
      wears: [
        boots({ colour: LEATHER, toe: 0.015, bulk: 0 }),
        jeans({ colour: '#3a3f4a', ease: 0.004, knee: 0.05, ankle: 0.046 }),
        shirt({ colour: '#b8493a', sleeves: 0.6, gap: 0.03 }),
        vest({ colour: '#3b2f28' }),
        looseHair({ length: 0.19, wavy: 0.7 }),
        beard({ full: 0.5 }),
        guitarCase({ colour: '#2a2320' }),
        brimmedHat({ colour: '#4a3a30', band: '#c9a35b', brim: 0.06, crown: 0.1, dent: 0.018, droop: 0.12 }),
      ],
      colours: { Skin: '#c98d63', Hair: '#3b2416' },
    },
  ],
  p3: [
    {
      name: 'courier',
      build: { sex: 'woman', height: 1.72, strong: 0.8 },
      face: { cheekbones: 0.4, smile: 0.4 },
      iris: '#5b3a22',
      wears: [
        leggings({ colour: BLACK }),
        shorts({ colour: '#3a4048', hem: 0.64 }),
        zipJacket({ colour: '#2fa39a', patches: [band(1.14, 1.2, { colour: WHITE })] }),
        sneakers({ colour: '#f07a3a', accent: BLACK }),
        braids({ length: 0.2 }),
        backpack({ colour: '#2fa39a', strap: BLACK, size: [0.2, 0.21, 0.17], square: true }),
        cap({ colour: BLACK, band: '#2fa39a' }),
      ],
      colours: { Skin: '#9c6644', Hair: '#1c140f' },
    },
    {
      name: 'chef',
      build: { sex: 'man', height: 1.72, heavy: 1 },
      face: { cheeks: 1, jaw: 0.6, smile: 0.8, nose: 0.6, brows: 1 },
      iris: '#3a2416',
      wears: [
        shoes({ colour: BLACK, thick: 0.028 }),
        trousers({ colour: '#5a6068', knee: 0.076, ankle: 0.074 }),
        shirt({ colour: '#f2f0ea', button: BLACK, sleeves: 0.9, hem: 0.88, gap: 0.004 }),
        apron({ colour: '#2f3a4a', hem: 0.5, bib: false }),
        scarf({ colour: '#c2302a', long: 0.06 }),
        shortHair({ up: -0.5 }),
        moustache(),
        toque({ colour: '#f4f2ec' }),
      ],
      colours: { Skin: '#e8b48f', Hair: '#1c140f' },
    },
    {
      name: 'teacher',
      build: { sex: 'woman', height: 1.65, heavy: 0.2 },
      face: { lashes: 0.6, cheeks: 0.4, smile: 0.6, brows: 0.4 },
      iris: '#3a2416',
      wears: [
        trousers({ colour: '#3c4658', knee: 0.07, ankle: 0.07 }),
        tankTop({ colour: '#e9dfc8' }),
        shoes({ colour: '#8a5a40' }),
        coat({ colour: '#b98a6a', button: 1.2, hem: 0.4 }),
        shoulderBag({ colour: '#e0c9a0', strap: LEATHER, size: [0.035, 0.13, 0.15], at: 0.86 }),
        headscarf({ colour: '#3f7f8a' }),
      ],
      colours: { Skin: '#c98d63', Hair: '#1c140f' },
    },
    {
      name: 'hippie',
      build: { sex: 'man', height: 1.78, heavy: 0.1 },
      face: { smile: 1, nose: 0.5, noseLength: 0.5, frown: -0.5, age: 0.9 },
      iris: '#4f7d4a',
      wears: [
        jeans({ colour: '#5f86b0', knee: 0.058, ankle: 0.088, hem: 0.04 }),
        tankTop({ colour: '#e0b23a', patches: stripes(0.98, 1.42, 4, 0.5, { colour: '#a8503a' }) }),
        vest({ colour: '#8a5a3a', hem: 0.9 }),
        sandals({ colour: LEATHER }),
        looseHair({ length: 0.25, wavy: 1 }),
        beard({ long: 0.05 }),
        glasses({ colour: '#c9a35b', lens: '#3f6f8f', high: 0.016, round: 1 }),
      ],
      colours: { Skin: '#e8b48f', Hair: '#c9c2b6' },
    },
  ],
};
