import { chair } from './cafe/chair';
import { croissant } from './cafe/croissant';
import { mug, saucer } from './cafe/cup';
import { machine } from './cafe/ekspres/machine';
import { car } from './cars/car';
import { estate } from './cars/estate';
import { hatchback } from './cars/hatchback';
import { sportscar } from './cars/sportscar';
import { suv } from './cars/suv';
import { taxi } from './cars/taxi';
import { flats } from './city/flats';
import { tower } from './city/tower';
import { townhouse } from './city/townhouse';
import type { Model } from './model';
import { barrier } from './street/barrier';
import { cone } from './street/cone';
import { dumpster } from './street/dumpster';
import { warningLight } from './street/warningLight';

export interface Entry {
  make: () => Model;
  /** How many metres one unit of the file is in the game. */
  scale?: number;
  /** Metres within which things shade each other. */
  reach: number;
}

export const catalogue: Record<string, Entry> = {
  'cars/normalcar1': { make: () => car(hatchback), reach: 0.8 },
  'cars/normalcar2': { make: () => car(estate), reach: 0.8 },
  'cars/taxi': { make: () => car(taxi), reach: 0.8 },
  'cars/suv': { make: () => car(suv), reach: 0.8 },
  'cars/sportscar': { make: () => car(sportscar), reach: 0.8 },
  'tamrel/cup-saucer': { make: saucer, scale: 0.42, reach: 0.05 },
  'tamrel/cup-coffee': { make: mug, scale: 0.6, reach: 0.05 },
  'tamrel/croissant': { make: croissant, scale: 0.38, reach: 0.04 },
  'tamrel/chairCushion': { make: chair, scale: 1.95, reach: 0.3 },
  'tamrel/construction-cone': { make: cone, scale: 7.5, reach: 0.2 },
  'tamrel/construction-barrier': { make: barrier, scale: 7.5, reach: 0.3 },
  'tamrel/construction-light': { make: warningLight, scale: 7, reach: 0.25 },
  'tamrel/dumpster': { make: dumpster, scale: 7, reach: 0.6 },
  ekspres: { make: machine, reach: 0.12 },
  'city/Building_Large_2': { make: tower, reach: 4 },
  'city/Building_Medium_2_001': { make: flats, reach: 4 },
  'city/Building_Small_1': { make: townhouse, reach: 4 },
};
