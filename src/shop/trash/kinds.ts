// What goes where: a bin of each kind has bags of its own and a container of its own in the yard.
import type { Dumpster } from '../../district/yard';

interface BinKind {
  /** What the container's plate says. */
  label: Dumpster['kind'];
  name: string;
  bag: string;
}

/** By furniture type. */
const KINDS: Record<string, BinKind> = {
  bin: { label: 'ODPADY', name: 'Kosz na śmieci', bag: 'czarny worek ze śmieciami' },
  papbin: { label: 'PAPIER', name: 'Kosz na makulaturę', bag: 'niebieski worek z makulaturą' },
};

/** Whatever is no paper counts as rubbish. */
export const kindOf = (type: string) => (type === 'papbin' ? KINDS.papbin : KINDS.bin);
