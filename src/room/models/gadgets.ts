/*
 * Finds the builder for a gadget's id and hands out copies of what it builds. The builders are
 * functions, so importing this makes no model; one runs when its id is first asked for.
 */
import type { Group } from 'three';
import { type BoxLook, productBox, tentPic } from './boxes';
import { copyOf } from './copies';
import { carbonFilter, dehumidifier, doser, dripKit } from './machines';
import { incubator, loupe, lstHooks, meter, scrogNet } from './tools';

/**
 * What both tent boxes share; each adds the title and sub that a `BoxLook` needs.
 */
const TENT = { bg: '#1c1d1f', ink: '#f1f1f1', pic: tentPic };

const BIG_TENT: BoxLook = {
  ...TENT,
  title: 'NAMIOT 120×120×200',
  sub: 'mylar 600D · 2 okna wentylacyjne · stelaż Ø19',
};
const SMALL_TENT: BoxLook = { ...TENT, title: 'NAMIOT 60×60×140', sub: 'dla roślin matek · mylar 600D' };

const BUILDERS = new Map<string, () => Group>([
  ['tent', () => productBox('tent', 0.44, 0.15, 0.19, BIG_TENT)],
  ['mtent', () => productBox('mtent', 0.4, 0.12, 0.15, SMALL_TENT)],
  ['drip', dripKit],
  ['doser', doser],
  ['carbon', carbonFilter],
  ['dehum', dehumidifier],
  ['scrog', scrogNet],
  ['hooks', lstHooks],
  ['loupe', loupe],
  ['meter', meter],
  ['incub', incubator],
]);

/** The model of a row of `GADGETS`, or a plain retail box with the id on it. */
export function gadgetModel(id: string): Group {
  return copyOf(`gadget:${id}`, BUILDERS.get(id) ?? (() => plainBox(id)));
}

/**
 * The id also keys the print. It cannot clash with the tents' keys, as those ids have builders.
 */
function plainBox(id: string) {
  return productBox(id, 0.22, 0.16, 0.14, { bg: '#d8d2c4', ink: '#fff', title: id, sub: '' });
}
