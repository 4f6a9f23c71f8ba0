// The city's lights are in the scene from its first frame on, and hiding the city hides none of them.
import { AmbientLight, DirectionalLight, Group, HemisphereLight, Light, PointLight } from 'three';
import { parts } from '../parts';

/** As many lights of each kind as the city brings, all dark. */
export function standIns(): Light[] {
  const sun = new DirectionalLight('#000');
  sun.castShadow = true;
  sun.shadow.mapSize.set(16, 16);
  // Nothing is down there that could throw one.
  sun.position.y = -1000;
  sun.target.position.y = -1001;
  sun.target.updateMatrixWorld();
  const lamps = Array.from({ length: 6 }, () => new PointLight('#000'));
  return [sun, new HemisphereLight('#000', '#000'), new AmbientLight('#000'), ...lamps];
}

let expected: Group | null = null;

/** Before the first frames without a city: when its lights came, every shader would have to be compiled anew. */
export function expectLights() {
  expected = new Group().add(...standIns());
  parts.W.scene.add(expected);
}

let adopted = -1;

/** Moves the city's lights to a group of their own, so that hiding the city hides none; some come with later models. */
export function adoptLights() {
  const { D, W } = parts;
  if (!D || D.world.children.length === adopted) return;
  if (!parts.distLights) {
    parts.distLights = new Group();
    parts.distLights.position.copy(D.world.position);
    W.scene.add(parts.distLights);
    for (const light of expected?.children ?? []) (light as Light).dispose();
    expected?.removeFromParent();
  }
  for (const light of D.world.children.filter((o) => o instanceof Light)) parts.distLights.add(light);
  adopted = D.world.children.length;
}
