// The people of the street. The game gives them new colours: each has two or three pieces in named ones.
import { beard, moustache } from '../hair/beards';
import { bun, cropped, curls, looseHair, mohawk, ponytail, ring, shortHair } from '../hair/styles';
import type { Person } from '../person';
import { backpack, shoulderBag } from '../wardrobe/bags';
import { tie } from '../wardrobe/collars';
import { band, drawn, stripes } from '../wardrobe/details';
import { glasses } from '../wardrobe/glasses';
import { beanie, brimmedHat, cap, hardHat } from '../wardrobe/hats';
import { blazer, hoodie, quiltedVest, safetyVest, vest, zipJacket } from '../wardrobe/jackets';
import { jumper, shirt, tankTop, tee } from '../wardrobe/shirts';
import { boots, sandals, shoes, sneakers } from '../wardrobe/shoes';
import { dress, skirt } from '../wardrobe/skirts';
import { cargos, dungarees, jeans, leggings, shorts, trousers } from '../wardrobe/trousers';

const LEATHER = '#6b4226';
const BLACK = '#26262b';
const WHITE = '#ece8df';

const TORN = [
  [0.05, 0.52],
  [0.075, 0.533],
  [0.112, 0.526],
  [0.128, 0.512],
  [0.108, 0.492],
  [0.08, 0.487],
  [0.058, 0.498],
] as const;
const BOLT = [
  [0.018, 1.3],
  [-0.03, 1.215],
  [-0.004, 1.222],
  [-0.02, 1.14],
  [0.034, 1.238],
  [0.006, 1.23],
] as const;

export const STREET: Person[] = [
  {
    name: 'p_w_adventurer',
    build: { sex: 'woman', height: 1.7, strong: 0.4 },
    face: { cheekbones: 0.5, smile: 0.5 },
    iris: '#4f7d4a',
    wears: [
      shorts({ colour: 'Shorts' }),
      shirt({ colour: 'Shirt', sleeves: 0.4, hem: 0.93 }),
      boots({ colour: LEATHER, shaft: 0.15 }),
      ponytail({ high: 0, length: 0.17 }),
      backpack({ colour: 'Pack', size: [0.12, 0.17, 0.07], roll: '#d9b25a' }),
      brimmedHat({ colour: '#d8c08c', band: LEATHER, brim: 0.055, crown: 0.085 }),
    ],
    colours: { Skin: '#e8b48f', Hair: '#8a3b22', Shirt: '#b8493a', Shorts: '#7d7350', Pack: '#2f7f74' },
  },
  {
    name: 'p_m_adventurer',
    build: { sex: 'man', height: 1.8, strong: 0.8, heavy: 0.2 },
    face: { jaw: 0.6, nose: 0.5, brows: 0.5 },
    iris: '#4a6f8c',
    wears: [
      boots({ colour: LEATHER }),
      cargos({ colour: 'Trousers' }),
      jumper({ colour: 'Jumper', hem: 0.92 }),
      quiltedVest({ colour: 'Vest' }),
      shortHair({ up: 0 }),
      beard(),
      beanie({ colour: '#7a2f2a' }),
    ],
    colours: { Skin: '#f0c39c', Hair: '#6b4325', Vest: '#c87a3a', Jumper: '#d9d2c0', Trousers: '#55603f' },
  },
  {
    name: 'p_w_casual',
    build: { sex: 'woman', height: 1.64, hips: 0.4 },
    face: { lips: 0.8, noseWidth: 0.8, cheeks: 0.4 },
    iris: '#4a2f1c',
    wears: [
      jeans({ colour: 'Jeans', cuff: 0.035 }),
      tee({
        colour: 'Top',
        sleeves: 0.55,
        hem: 1,
        patches: stripes(1, 1.36, 5, 0.45, { colour: '#2c3440' }),
      }),
      sneakers({ colour: WHITE, accent: '#d8a23a' }),
      curls({ size: 0.05 }),
      shoulderBag({ colour: '#c9853c', strap: LEATHER }),
    ],
    colours: { Skin: '#9c6644', Hair: '#1c140f', Top: '#efe8da', Jeans: '#3f6f9f' },
  },
  {
    name: 'p_m_beach',
    build: { sex: 'man', height: 1.74, heavy: 0.9, legs: -0.4 },
    face: { cheeks: 1, smile: 0.8, noseWidth: 0.6 },
    iris: '#5b3a22',
    wears: [
      shorts({ colour: 'Shorts', hem: 0.5, waist: 1.0 }),
      shirt({
        colour: 'Shirt',
        sleeves: 0.36,
        hem: 0.88,
        ease: 0.014,
        gap: 0.055,
        open: (y) => 0.035 + Math.max(0, y - 1.2) * 0.1,
      }),
      sandals({ colour: BLACK }),
      ring(),
      glasses({ colour: BLACK, lens: '#17181c', high: 0.015 }),
      brimmedHat({ colour: '#e2c88e', band: '#b8493a', brim: 0.05, crown: 0.07, dent: 0.012 }),
    ],
    colours: { Skin: '#c98d63', Hair: '#3b2416', Shirt: '#2f9a94', Shorts: '#d8b04a' },
  },
  {
    name: 'p_w_formal',
    build: { sex: 'woman', height: 1.72, heavy: -0.5 },
    face: { cheekbones: 0.8, slant: 0.4, lips: 0.4 },
    iris: '#3f6f8f',
    wears: [
      dress({ colour: 'Dress', hem: 0.5, flare: 0.1, sleeves: 0, neck: { free: 0.02, drop: 0.05 } }),
      blazer({ colour: '#e4dccd', button: 1.14, hem: 0.98, flare: 0, buttonColour: '#c9a35b' }),
      shoes({ colour: BLACK, heel: 0.02, shaft: 0.062, toe: 0.012 }),
      bun({ high: 1, size: 0.04 }),
    ],
    colours: { Skin: '#f3d2b3', Hair: '#3b2416', Dress: '#7a2f45' },
  },
  {
    name: 'p_m_casual_2',
    build: { sex: 'man', height: 1.78, heavy: -0.6, strong: 0.3 },
    face: { cheekbones: 0.6, lips: 0.8, noseWidth: 0.8 },
    iris: '#3a2416',
    wears: [
      leggings({ colour: BLACK, hem: 0.2 }),
      shorts({ colour: 'Shorts', hem: 0.62 }),
      tankTop({ colour: 'Top', patches: [band(1.12, 1.2, { colour: WHITE })] }),
      sneakers({ colour: 'Shoes', accent: BLACK }),
      cropped(),
    ],
    colours: { Skin: '#6b4430', Hair: '#151515', Top: '#d8503a', Shorts: '#2c3440', Shoes: '#d8e04a' },
  },
  {
    name: 'p_w_punk',
    build: { sex: 'woman', height: 1.66, heavy: -0.3 },
    face: { chin: -0.5, chinTip: 1, lips: -0.6, lashes: 1, frown: 0.6, smile: -0.2 },
    iris: '#4f7d4a',
    wears: [
      leggings({ colour: BLACK, hem: 0.18 }),
      skirt({ colour: 'Skirt', hem: 0.64, flare: 0.16 }),
      tankTop({ colour: 'Top', hem: 1.0 }),
      zipJacket({ colour: BLACK, zipped: 0.5, hem: 1.0 }),
      boots({ colour: BLACK, shaft: 0.26, thick: 0.038 }),
      looseHair({ length: 0.085, fringe: true }),
    ],
    colours: { Skin: '#f3d2b3', Hair: '#c23a86', Skirt: '#a8323a', Top: '#d9d2c0' },
  },
  {
    name: 'p_m_casual_hoodie',
    build: { sex: 'man', height: 1.75, heavy: 0.1 },
    face: { jaw: -0.5, chin: -0.3, cheeks: 0.4 },
    iris: '#5b3a22',
    wears: [
      jeans({ colour: 'Jeans', ease: 0.014, knee: 0.078, ankle: 0.07 }),
      hoodie({ colour: 'Hoodie' }),
      sneakers({ colour: WHITE, accent: '#c2493a' }),
      shortHair({ up: 0.3 }),
      cap({ colour: 'Cap', backwards: true }),
    ],
    colours: { Skin: '#e8b48f', Hair: '#3b2416', Hoodie: '#6f8f4e', Jeans: '#3c4a6a', Cap: '#c2493a' },
  },
  {
    name: 'p_w_suit',
    build: { sex: 'woman', height: 1.7 },
    face: { jaw: 0.4, noseLength: 0.6, smile: 0.1 },
    iris: '#4a6f8c',
    wears: [
      trousers({ colour: 'Suit', ankle: 0.066, knee: 0.064, hem: 0.045 }),
      tankTop({ colour: WHITE, neck: { free: 0.016, drop: 0.05, pointed: true } }),
      blazer({ colour: 'Suit', button: 1.1, hem: 0.84 }),
      shoes({ colour: BLACK, heel: 0.02, shaft: 0.07, toe: 0.012 }),
      looseHair({ length: 0.09 }),
      glasses({ colour: BLACK }),
    ],
    colours: { Skin: '#e8b48f', Hair: '#b98b4e', Suit: '#4a90a0' },
  },
  {
    name: 'p_m_farmer',
    build: { sex: 'man', height: 1.74, heavy: 0.8, strong: 0.3 },
    face: { cheeks: 0.8, nose: 0.8, noseWidth: 1, ears: 1, brows: 0.8, age: 1 },
    iris: '#4a6f8c',
    wears: [
      shirt({ colour: 'Shirt', sleeves: 0.5, sleeveEase: 0.012 }),
      boots({ colour: '#4a5a3a' }),
      dungarees({ colour: 'Dungarees' }),
      ring(),
      moustache(),
      brimmedHat({ colour: '#dcbf7c', band: '#8a5a30', brim: 0.085, crown: 0.09, dent: 0.015, droop: 0.15 }),
    ],
    colours: { Skin: '#f0c39c', Hair: '#b9b4ab', Shirt: '#b3492f', Dungarees: '#3f6079' },
  },
  {
    name: 'p_w_worker',
    build: { sex: 'woman', height: 1.68, strong: 0.8, heavy: 0.2 },
    face: { jaw: 0.5, cheeks: 0.3 },
    iris: '#5b3a22',
    wears: [
      boots({ colour: LEATHER }),
      cargos({ colour: 'Trousers' }),
      tee({ colour: 'Top', sleeves: 0.97, hem: 0.93 }),
      safetyVest({ colour: '#e8d21f' }),
      ponytail({ high: -0.3, length: 0.14 }),
      hardHat({ colour: WHITE }),
    ],
    colours: { Skin: '#c98d63', Hair: '#1c140f', Trousers: '#3c4a5a', Top: '#a8423a' },
  },
  {
    name: 'p_m_punk',
    build: { sex: 'man', height: 1.8, heavy: -0.9 },
    face: { cheekbones: 0.8, frown: 0.5, nose: 0.5, smile: 0 },
    iris: '#3f6f8f',
    wears: [
      jeans({
        colour: 'Trousers',
        ease: 0.004,
        knee: 0.05,
        ankle: 0.042,
        hem: 0.18,
        patches: [{ within: drawn(TORN), colour: 'Skin', tint: 0.85 }],
      }),
      tee({ colour: 'Top', patches: [{ within: drawn(BOLT, { lopsided: true }), colour: BLACK }] }),
      vest({ colour: BLACK, hem: 1 }),
      boots({ colour: BLACK, shaft: 0.25, thick: 0.036 }),
      mohawk(),
    ],
    colours: { Skin: '#f3d2b3', Hair: '#d8e04a', Top: '#d9d2c0', Trousers: '#9c2b34' },
  },
  {
    name: 'p_m_suit',
    build: { sex: 'man', height: 1.84, heavy: -0.3 },
    face: { chin: 0.6, jaw: 0.3 },
    iris: '#5b3a22',
    wears: [
      trousers({ colour: 'Suit', knee: 0.068, ankle: 0.062, hem: 0.05 }),
      shirt({ colour: WHITE, gap: 0.004, sleeves: 1 }),
      tie({ colour: 'Tie' }),
      blazer({ colour: 'Suit' }),
      shoes({ colour: '#3a2218', heel: 0.01, toe: 0.012 }),
      shortHair(),
    ],
    colours: { Skin: '#c98d63', Hair: '#1c140f', Suit: '#33415c', Tie: '#a8323a' },
  },
  {
    name: 'p_m_worker',
    build: { sex: 'man', height: 1.8, strong: 1, heavy: 0.5 },
    face: { jaw: 0.8, brow: 0.5, nose: 0.5, brows: 0.5 },
    iris: '#4f7d4a',
    wears: [
      boots({ colour: LEATHER }),
      cargos({ colour: 'Trousers', patches: [band(0.3, 0.34, { colour: WHITE })] }),
      tankTop({ colour: 'Top' }),
      zipJacket({
        colour: '#e0651f',
        zipped: 1.34,
        patches: [band(1.06, 1.11, { colour: WHITE }), band(0.95, 1.0, { colour: WHITE })],
      }),
      cropped(),
      beard({ full: 0.1 }),
      hardHat({ colour: '#e8c21f' }),
    ],
    colours: { Skin: '#e8b48f', Hair: '#3b2416', Trousers: '#3c4a5a', Top: '#8a8f94' },
  },
];
