// The plant panel's work on a plant's branches and flowers.
import { counted } from '../../core/decimals';
import { MUTS, mutOf } from '../../core/genetics';
import { esc, toast } from '../../core/ledger';
import { pollinate } from '../../core/sex';
import { flags, G } from '../../core/state';
import { parts } from '../parts';
import { canPollinate } from './plantpanel/genetics';
import { TRAIN } from './plantpanel/training';

/** Days that pollen lives in the fridge. */
export const POLLEN_DAYS = 60;

/**
 * The result is empty for a spot without a plant, so each caller has to allow for that.
 */
const plantAt = (spot: number) => G.spots[spot].plant;

/** A piece of tape for each broken branch, as long as there is some. */
export function mendBranches(spot: number) {
  const plant = plantAt(spot);
  const { items } = G.inv;
  let n = 0;
  for (const branch of plant?.branches ?? []) {
    // The order matters. Stock is tested before plant.tape, so nothing is mended without tape, and
    // the piece is taken only after plant.tape has accepted the branch, so a refusal costs
    // nothing. The negated comparison also catches a stock entry that does not exist yet.
    if (branch.cut || !(items.tape > 0) || !plant?.tape(branch)) continue;
    items.tape--;
    n++;
  }
  if (!n) return;
  // Reached only when tape was really used, so the shelves are not marked as changed for nothing.
  flags.shelvesDirty = true;
  const branches = counted(
    n,
    'gałąź. Za ok. dzień wróci do wzrostu.',
    'gałęzie. Za ok. dzień wrócą do wzrostu.',
    'gałęzi. Za ok. dzień wróci do wzrostu.',
  );
  toast(`Zaklejono ${n} ${branches}`);
}

export function untieBranches(spot: number) {
  const plant = plantAt(spot);
  if (!plant) return;
  for (const branch of plant.branches) plant.untie(branch);
  toast('Odwiązano gałęzie. Zdrewniałe pędy zostają w nowej pozycji.');
}

export function train(spot: number, technique: string) {
  const plant = plantAt(spot);
  // The technique arrives as a plain string. Looking it up in TRAIN narrows it to a known key, so
  // the call below can only reach a listed operation.
  const row = TRAIN.find(([key]) => key === technique);
  if (!plant || !row) return;
  const [ok, message] = plant[row[0]]();
  toast(message, ok);
  // The view is rebuilt even when the operation was refused.
  parts.views[spot].build(plant);
}

/** Pollinates the plant with what its panel has chosen as donor. */
export function crossPlants(spot: number) {
  const plant = plantAt(spot);
  const donor = document.querySelector<HTMLSelectElement>('#donor')?.value;
  // The panel may have been open for days.
  if (!plant || !donor || !canPollinate(plant)) return;
  // Reads the value made by donors: p12 is pollen 12 in the bank, s3 is the female in spot 3.
  // fromFemale already spends a dose of STS, so every check on the receiving plant has to come
  // before this line.
  const pollen = donor[0] === 'p' ? fromBank(Number(donor.slice(1))) : fromFemale(Number(donor.slice(1)));
  if (!pollen) return;
  const { g, name, fem } = pollen;
  pollinate(plant, g, name, fem, fem && name === plant.name);
  // Both parents are consulted, and one copy is enough. A gene that is hidden in either of them is
  // therefore named in the message.
  const carried = [mutOf(plant.g), mutOf(g)];
  const genes = MUTS.filter(({ key }) => carried.some((copies) => copies[key])).map(({ label }) => label);
  const carriers = genes.length ? ` Rodzice niosą geny: ${genes.join(', ')}.` : '';
  toast(
    `${esc(plant.name)}: zapylono pyłkiem ${esc(name)}. Nasiona (${fem ? 'feminizowane' : 'regularne'}) dojrzeją w szczytach w ok. 5 tygodni, wyjmiesz je przy zbiorze.${carriers}`,
  );
}

function fromBank(id: number) {
  const pollen = G.inv.pollen.find((p) => p.id === id);
  if (!pollen) return null;
  // Pollen exactly 60 days old still works; the bank is checked now because its age may have
  // changed since the panel was drawn.
  if (G.day - pollen.day > POLLEN_DAYS) {
    toast('Ten pyłek jest już za stary (ponad 60 dni). Nie zapyli kwiatów.', false);
    return null;
  }
  return { g: pollen.g, name: pollen.name, fem: false };
}

/** A female sprayed with colloidal silver gives pollen. */
function fromFemale(spot: number) {
  const plant = plantAt(spot);
  if (!plant) return null;
  if (!(G.inv.items.sts > 0)) {
    toast('Brakuje srebra koloidalnego (STS). Zamów je w laptopie.', false);
    return null;
  }
  // Spent only after the donor and the stock are confirmed, so a failed attempt uses nothing up.
  G.inv.items.sts--;
  flags.shelvesDirty = true;
  return { g: plant.g, name: plant.name, fem: true };
}
