import { turnsTo } from '../../src/district/trees/seasons';
import { type Dice, dice } from '../kit/random';
import { add, scale, UP, unit, type Vec3 } from '../kit/vector';
import type { Design } from './design';
import { branches } from './grow/branches';
import { goals, pads } from './grow/crown';
import { grow } from './grow/grow';
import { type Spray, sprays } from './grow/sprays';
import { type Detail, leaves, timber, twigs } from './grow/timber';
import { limb, type Tile } from './shape/limb';
import { join, type Mesh } from './shape/mesh';
import { sky } from './shape/shade';

/** A card full of leaves. */
export interface Card extends Spray {
  /** What its picture is multiplied by: the share of the sky's light that gets here. */
  light: number;
  /** From 0 for the first leaves to fall to 1 for the last. It also says which colour they turn to. */
  stay: number;
}

export interface Level {
  wood: Mesh;
  cards: Card[];
}

interface Amount extends Detail {
  twigs: number;
  leaves: number;
  /** How much larger than nearby sprays are. */
  size: number;
}

const NEAR: Amount = { triangles: 1350, stray: 0.03, round: 1, twigs: 210, leaves: 850, size: 1 };
const FAR: Amount = { triangles: 200, stray: 0.12, round: 0.5, twigs: 45, leaves: 185, size: 1.9 };

/** Metres that twigs reach beyond the ends of all branches: leaves hide them as long as there are any. */
const TIP = 0.6;
/** The part of a spray that reaches beyond the shoot that bears it. */
const BEYOND = 0.8;
/** Leaves are painted lighter than they are, and darkened by this: their autumn colours then keep their contrast. */
const PAINTED = 0.58;

/** Where a tree's bark and twigs lie in the picture of wood; twigs as left, top, width and height. */
interface WoodPlaces {
  bark: Tile;
  twigs: Record<'near' | 'far', readonly number[]>;
}

export function tree(design: Design, places: WoodPlaces): Record<'near' | 'far', Level> {
  const chance = dice(design.seed);
  const crown = pads(design.crown, chance);
  const shoots = grow(design.trunk, goals(crown, design.crown.goals, chance), design.habit);
  const all = branches(shoots, design.girth);
  const { length, droop } = design.foliage;

  const level = (amount: Amount, twigPlace: readonly number[]): Level => {
    const boughs = timber(all, amount);
    const long = length * amount.size;
    const size = { length: long, beyond: length * BEYOND, droop, clear: design.clear };
    const green = sprays(leaves(all), amount.leaves, size, crown, chance);
    const bare = { ...size, beyond: Number.POSITIVE_INFINITY, droop: 0 };
    const brown = sprays(twigs(all, boughs, TIP * Math.sqrt(amount.size)), amount.twigs, bare, crown, chance);
    const light = sky(green);
    const wood = join([
      ...boughs.map(({ shape, sides }) => limb(shape, sides, places.bark)),
      ...brown.map((twig) => card(twig, twigPlace, design.twigs)),
    ]);
    for (const vertex of wood.vertices) {
      // Not as dark as leaves, for there is more light when these have fallen.
      vertex.tint = scale(vertex.tint, light(vertex.at) ** 0.35);
    }
    const cards = green.map((leaf) => ({
      ...leaf,
      light: light(leaf.at) * PAINTED,
      stay: stays(design, chance),
    }));
    return { wood, cards };
  };
  return { near: level(NEAR, places.twigs.near), far: level(FAR, places.twigs.far) };
}

/** A twig as a rectangle with its picture, lit from above. */
function card({ at, along, across, normal }: Spray, place: readonly number[], tint: Vec3): Mesh {
  const [left, top, width, height] = place;
  const corner = (side: number, end: number) => ({
    at: add(at, add(scale(along, end), scale(across, side))),
    normal: unit(add(normal, UP)),
    uv: [left + (width * (side + 1)) / 2, 1 - top - height * (1 - end)] as const,
    tint,
  });
  return {
    vertices: [corner(-1, 0), corner(1, 0), corner(1, 1), corner(-1, 1)],
    triangles: [
      [0, 1, 2],
      [0, 2, 3],
    ],
  };
}

/** A number for a card, with which it turns to a colour of its tree. */
function stays({ autumn }: Design, chance: Dice): number {
  for (;;) {
    // As it comes out of the file.
    const stay = Math.round(chance() * 255) / 255;
    if (autumn.includes(turnsTo(stay))) return stay;
  }
}
