// The watering can of the grow room, as the player and the gardener hold it.
import { Group, Mesh, MeshBasicMaterial, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp, sstep } from '../../core/rng';
import { lazy, once } from '../../room/lazy';
import { lathe, tube } from '../../room/models/shapes';
import { type Finish, Solid } from '../../room/solid';

const ENAMEL: Finish = { color: '#2c6a58', roughness: 0.35, metalness: 0.15 };
const BRASS: Finish = { color: '#b58a3f', roughness: 0.35, metalness: 0.8 };

/** Where the water leaves it. */
const ROSE = new Vector3(0, -0.012, -0.235);

/** The hand closes on its bail at the origin; it stands upright, with the spout towards -z and a handle behind. */
const can = once(() =>
  new Solid()
    .add(
      lathe([
        [0, -0.165],
        [0.062, -0.165],
        [0.064, -0.16],
        [0.058, -0.075],
        [0.045, -0.062],
        [0.04, -0.062],
        [0.04, -0.07],
        [0, -0.07],
      ]),
      ENAMEL,
    )
    .add(
      tube(
        [
          [-0.056, -0.08, 0],
          [-0.052, -0.02, 0],
          [-0.03, 0, 0],
          [0.03, 0, 0],
          [0.052, -0.02, 0],
          [0.056, -0.08, 0],
        ],
        0.0055,
        28,
      ),
      BRASS,
    )
    .add(
      tube(
        [
          [0, -0.075, 0.056],
          [0, -0.075, 0.096],
          [0, -0.1, 0.105],
          [0, -0.13, 0.098],
          [0, -0.15, 0.06],
        ],
        0.0065,
        20,
      ),
      BRASS,
    )
    .add(
      tube(
        [
          [0, -0.14, -0.055],
          [0, -0.125, -0.1],
          [0, -0.06, -0.17],
          [0, -0.012, -0.225],
        ],
        0.009,
        20,
      ),
      ENAMEL,
    )
    .add(
      lathe([
        [0, -0.014],
        [0.01, -0.014],
        [0.019, 0.014],
        [0, 0.014],
      ]),
      BRASS,
      0,
      ROSE.y,
      ROSE.z,
      -0.95,
    )
    .mesh(),
);

export const wateringCan = (): Mesh => can().clone();

const looks = lazy({
  water: () =>
    new MeshBasicMaterial({ color: '#cfe6f2', transparent: true, opacity: 0.5, depthWrite: false }),
});

/** Water that falls from the rose, its top at the origin. */
const drops = once(() =>
  mergeGeometries(
    [-0.012, -0.004, 0.005, 0.012].map((x, i) =>
      tube(
        [
          [x * 0.5, 0, 0],
          [x * 1.4, -0.05, -0.025],
          [x * 2, -0.18, -0.045 - 0.004 * i],
          [x * 2.3, -0.42, -0.06 - 0.006 * i],
        ],
        0.0013,
        10,
        5,
      ),
    ),
  ),
);

/** Seconds: when it tips, when it has tipped, when it comes up again, and when it is upright. */
const TIP = [0.12, 0.32, 0.78, 0.98];
const MOST = 0.8;

/** The spout points to the left as well, where the plant is. */
const ASIDE = 1.05;

const RIGHT = new Vector3(1, 0, 0);
const UP = new Vector3(0, 1, 0);
const DOWN = new Vector3(0, -1, 0);

/** The can in the player's hand while they water, from out of view and back. */
export function createPouring() {
  const group = new Group();
  group.name = 'watering';
  const stream = new Group();
  let clock = 0;

  return {
    group,
    make() {
      if (group.children.length) return;
      group.add(wateringCan(), stream);
      stream.add(new Mesh(drops(), looks.water));
      stream.position.copy(ROSE);
    },
    begin() {
      this.make();
      clock = 0;
    },
    /** `down` is the world's down in the frame that the group stands in. */
    update(dt: number, at: Vector3, down: Vector3) {
      clock += dt;
      const tipped = sstep(TIP[0], TIP[1], clock) * (1 - sstep(TIP[2], TIP[3], clock));
      group.position.copy(at);
      group.quaternion.setFromUnitVectors(DOWN, down);
      group.rotateOnAxis(UP, ASIDE);
      group.rotateOnAxis(RIGHT, -MOST * tipped);
      stream.visible = tipped > 0.6;
      // Water falls straight, however the can is held.
      stream.rotation.x = MOST * tipped;
      stream.scale.y = clamp((clock - TIP[0]) * 5 - 0.4, 0.05, 1);
    },
  };
}
