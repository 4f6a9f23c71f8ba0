import { box } from '../shape/box';
import { type Mesh, move } from '../shape/mesh';

/** The left mirror on its stalk, which ends at x = 0. */
export const mirror = (): Mesh => [
  ...move(box('Paint', 0.17, 0.12, 0.09, 0.025), 0.13, 0, 0),
  ...move(box('Trim', 0.08, 0.035, 0.05), 0.02, 0.01, 0),
];
