// A person is a table entry; makePerson turns it into a figure.
import { makeBody } from './body/body';
import type { Build } from './body/measures';
import { skinOf } from './body/skin';
import { type Face, faceOf } from './face/face';
import { features } from './face/features';
import type { Figure } from './gltf';
import { beyondEnds } from './sewing/cloth';
import type { Garment } from './sewing/garment';
import { type Colours, changeable, fixed } from './sewing/paint';
import { sew } from './sewing/sew';
import { type Item, isSheet, type Sheet } from './sewing/sheet';
import { type Field, remembered } from './shape/field';

export interface Person {
  name: string;
  build: Build;
  face?: Partial<Face>;
  /** '#rrggbb', like all colours. */
  iris: string;
  /** In the order of dressing: what comes later lies on top. Hair comes first. */
  wears: readonly Garment[];
  /** The game may recolour these, but for Skin and Hair with any colour. */
  colours: Colours;
}

export function makePerson(
  { name, build, face = {}, iris, wears, colours }: Person,
  recoloured: boolean,
): Figure {
  const look = faceOf(build.sex, face);
  const body = makeBody(build, look);
  const items: Item[] = [skinOf(body, look), ...features(body, look, iris)];
  let worn: Field = body.trunk;
  for (const garment of wears) {
    const made = garment({ body, worn });
    items.push(...made);
    const cloth = made.filter((item): item is Sheet => isSheet(item) && !item.flat && !item.loose);
    if (cloth.length) worn = around(worn, cloth);
  }
  const skins = sew(body, items, (recoloured ? changeable : fixed)(colours));
  return { name, bones: body.bones, scale: body.scale, skins, colours };
}

/** Beyond its ends cloth takes up less and less room. */
const around = (worn: Field, cloth: readonly Sheet[]): Field =>
  remembered((x, y, z) =>
    cloth.reduce(
      (least, sheet) =>
        Math.min(least, sheet.volume(x, y, z) + Math.max(0, beyondEnds(sheet, x, y, z)) * 0.6),
      worn(x, y, z),
    ),
  );
