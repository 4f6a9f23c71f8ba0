// From sheets to one coarse mesh: each is meshed finely, cut to shape and freed of what others hide;
// then all are simplified together.
import { cut } from '../mesh/cut';
import { join, label, type Mesh, patchOf, sheetOf, withoutCrumbs } from '../mesh/mesh';
import { simplify } from '../mesh/simplify';
import { gridLines, halfLines, surface } from '../mesh/surface';
import type { Field } from '../shape/field';
import type { Sheet } from './sheet';

/** Cloth runs on under other cloth by this much, so that no gap opens when people move. */
const OVERLAP = 0.018;
const CRUMB = 24;
const LONGEST = 0.14;

/** How far a place lies beyond the ends of a sheet; negative within them. */
export function beyondEnds({ ends = [] }: Sheet, x: number, y: number, z: number) {
  let most = -1;
  for (const { at } of ends) most = Math.max(most, at(x, y, z));
  return most;
}

export function fineMesh(sheets: readonly Sheet[]): Mesh {
  return join(
    sheets.map((sheet, index) => {
      let mesh = uncut(sheet);
      mesh.labels.fill(label(index));
      const drop = () => null;
      const keep = (mark: number) => mark;
      for (const { at } of sheet.ends ?? []) mesh = cut(mesh, at, keep, drop);
      for (const outer of sheets.slice(index + 1)) {
        if (covers(outer)) mesh = cut(mesh, hiddenBy(outer, sheet), drop, keep);
      }
      sheet.patches?.forEach(({ within }, i) => {
        mesh = cut(mesh, within, (mark) => (patchOf(mark) ? mark : label(index, i + 1)), keep);
      });
      return withoutCrumbs(mesh, CRUMB);
    }),
  );
}

function uncut({ volume, box, cell, fine = {}, lopsided = false }: Sheet): Mesh {
  const [x0, x1, y0, y1, z0, z1] = box;
  return surface(volume, {
    xs: lopsided ? gridLines(x0, x1, cell, fine.x) : halfLines(x1, cell, fine.x),
    ys: gridLines(y0, y1, cell, fine.y),
    zs: gridLines(z0, z1, cell, fine.z),
    mirrored: !lopsided,
  });
}

export const covers = ({ flat, hides }: Sheet) => !flat && hides !== 'nothing';

/** Negative where the outer sheet covers a place, ends and overlap considered. */
function hiddenBy(outer: Sheet, inner: Sheet): Field {
  const { volume, hides, airy: overlap = OVERLAP } = outer;
  const hidden: Field = (x, y, z) => {
    const within = Math.max(volume(x, y, z) + 0.001, beyondEnds(outer, x, y, z) + overlap);
    return typeof hides === 'function' ? Math.min(within, hides(x, y, z)) : within;
  };
  // What goes from the left half goes from its mirror image too.
  const oneSided = outer.lopsided && !inner.lopsided;
  return oneSided ? (x, y, z) => Math.max(hidden(x, y, z), hidden(-x, y, z)) : hidden;
}

export function coarseMesh(mesh: Mesh, sheets: readonly Sheet[], triangles: number): Mesh {
  const ask = (answer: number | Field | undefined, usual: number, x: number, y: number, z: number) =>
    typeof answer === 'function' ? answer(x, y, z) : (answer ?? usual);
  return simplify(mesh, {
    triangles,
    weight: (x, y, z, mark) => ask(sheets[sheetOf(mark)].worth, 1, x, y, z),
    longest: (x, y, z, mark) => ask(sheets[sheetOf(mark)].longestEdge, LONGEST, x, y, z),
    mirrored: (mark) => !sheets[sheetOf(mark)].lopsided,
  });
}
