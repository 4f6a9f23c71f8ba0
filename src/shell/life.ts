// What goes on in a frame, whether or not anybody sees it. It needs neither the page nor a picture.
import { Vector3 } from 'three';
import { sleeping } from '../core/clock';
import { G } from '../core/state';
import { isKar } from '../core/time';
import { dayFactor } from './daytime';
import { parts } from './parts';
import { doors, moveDoors } from './picture/doors';
import { updateDoors } from './picture/seen';
import { paused, view } from './view';

/** Of the grow room, with both doors out of reach. */
const MIDDLE = new Vector3(0, 1.6, 0);
/** Where the player is taken to look from: around a plant the camera also flies behind the walls. */
export const eye = () => (view.closeUp ? MIDDLE : parts.W.camera.position);

/** What lies or flies about. */
export function moveThings(dt: number) {
  const { stuff, fixtures, phys, tags, wdeco } = parts;
  stuff.update();
  fixtures.tick();
  if (!paused()) phys.step(dt);
  tags.update(dt);
  wdeco.update();
}

const light = { dayF: 1, inside: 1 };

/**
 * Doors, people, traffic and the business. A garden's city lives only while the player walks; a career's also while its
 * owner looks at the plants from above or through the microscope, for rent and wages go on as well.
 */
export function live(now: number, dt: number) {
  const { D, fps, sales, staff } = parts;
  const stands = paused() || G.speed === 0 || sleeping() || parts.city === 'building';
  /** Everybody but the player moves by this. */
  const simDt = stands ? 0 : dt;
  const walks = view.walk && view.mode === 'room';
  if (D && walks) {
    updateDoors(eye(), dt);
    light.dayF = dayFactor();
    light.inside = doors.inside;
    // Also behind shut doors: people wait for cars, and customers come on foot.
    parts.traffic ??= parts.makeTraffic?.() ?? null;
    parts.traffic?.update(simDt);
    D.update(simDt, now, light);
  } else {
    moveDoors(null, dt);
    if (D && isKar()) {
      parts.traffic?.update(simDt);
      D.update(simDt, now, undefined, fps.player.pos);
    }
  }
  if (D && (walks || isKar())) sales?.tick(simDt);
  // The game behind the start screen is nobody's: no present is announced in it.
  if (D && walks && view.modal !== 'start' && !view.starting && !sleeping()) parts.street?.tick(simDt);
  if (!sleeping() && (view.mode === 'room' || isKar())) staff?.tick(dt, simDt);
}
