import type { Matrix4 } from 'three';
import type { Works } from './building/works';

/** Whatever `build` adds to the works stands in a frame of its own: at this place within the works' frame. */
export function within(works: Works, place: Matrix4, build: () => void) {
  const before = works.frame.clone();
  works.frame.multiply(place);
  build();
  works.frame.copy(before);
}
