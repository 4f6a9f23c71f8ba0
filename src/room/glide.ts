// What goes a share of its way in every frame would need three times as long at a third of the frames. Shares are given
// for a frame of sixty a second.
import type { OrbitControls } from 'three/addons/controls/OrbitControls.js';

/** The share of its way that something goes in `dt` seconds. */
export const shareIn = (dt: number, share: number) => 1 - (1 - share) ** (60 * dt);

/** How soon a picture that was turned comes to rest. */
const DAMPING = 0.05;

/** Moves the camera on after the pointer; called every frame. */
export function glide(controls: OrbitControls, dt: number) {
  controls.dampingFactor = shareIn(dt, DAMPING);
  controls.update();
}
