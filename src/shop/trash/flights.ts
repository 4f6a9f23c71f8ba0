// Bags on their way through the air into a container.
import type { Object3D, Scene, Vector3 } from 'three';
import type { Random } from '../../core/rng';

const TIME = 0.55;
/**
 * Metres above the straight line at mid-flight, where the sine is 1; it is 0 at both ends.
 */
const ARC = 0.55;
/** rad/s, to either side. */
const SPIN = 3;

interface Flight {
  bag: Object3D;
  from: Vector3;
  to: Vector3;
  t: number;
  spin: number;
}

export function createFlights(scene: Scene, random: Random, onLand: () => void) {
  const flights: Flight[] = [];

  return {
    launch(bag: Object3D, from: Vector3, to: Vector3) {
      bag.position.copy(from);
      bag.userData.noCollide = true;
      scene.add(bag);
      // From -3 to 3 rad/s: a draw of 0 gives -3, one of 0.5 no turn at all.
      flights.push({ bag, from, to, t: 0, spin: SPIN * (2 * random() - 1) });
    },

    /** Every frame. */
    update(dt: number) {
      // Backwards, because a landed bag is spliced out and would make a forward loop skip the next
      // one.
      for (let i = flights.length - 1; i >= 0; i--) {
        const flight = flights[i];
        const { bag, from, to, spin } = flight;
        flight.t += dt;
        const k = Math.min(1, flight.t / TIME);
        bag.position.lerpVectors(from, to, k);
        bag.position.y += ARC * Math.sin(Math.PI * k);
        bag.rotation.z += spin * dt;
        bag.rotation.x += 0.5 * spin * dt;
        if (k < 1) continue;
        flights.splice(i, 1);
        bag.removeFromParent();
        onLand();
      }
    },

    /** They belonged to another game. */
    clear() {
      // Without onLand, so that no landing is reported in a game where nobody threw the bag.
      for (const { bag } of flights) bag.removeFromParent();
      flights.length = 0;
    },
  };
}
