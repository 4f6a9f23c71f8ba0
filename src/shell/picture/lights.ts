// Lamps that follow their zones, the light with shadows over the selected plant, and the room's own light. None is ever
// hidden: only its intensity changes.
import { Color } from 'three';
import { lampPPF, lightsOn, tentOn } from '../../core/env';
import { G } from '../../core/state';
import type { LampSlot } from '../../room/types';
import { parts } from '../parts';
import { view } from '../view';
import { doors } from './doors';
import { castShadows } from './hider';
import { quality } from './quality';

/** Lamps of a flowering zone are warm: lit for at most this many hours a day. */
const FLOWERING_HOURS = 12.5;
const WARM = new Color('#ffb978');
const WHITE = new Color('#fff0dc');
const OFF_PANEL = new Color('#2a2622');
/** Lit panels are this much brighter than their colour, so that they glow. */
const PANEL_GLOW = 6;

/** What a tent's walls throw back of its lamp's light. */
const FILM_GLOW = 0.28;
const PALE = new Color('#fff6ea');

/** Lamp models and heights from the zones. */
export function applyLamps() {
  for (const slot of parts.W.lampSlots) {
    const { lamps, lampY } = G.zones[slot.zone];
    parts.W.setLampModel(slot, lamps[slot.k] ?? null);
    parts.W.setLampHeight(slot, lampY);
  }
}

/** Light of each zone's lamps in µmol/s. */
const zoneLight = [0, 0, 0, 0];

/** Every frame. */
export function updateLights() {
  const { W } = parts;
  zoneLight.fill(0);
  let lit = 0;
  for (const { type, zone, panelM } of W.lampSlots) {
    const { photo, dim } = G.zones[zone];
    if (type && lightsOn(G.zones[zone])) {
      lit++;
      zoneLight[zone] += lampPPF(type, dim);
      panelM.color.copy(colourOf(photo)).multiplyScalar(PANEL_GLOW);
    } else panelM.color.copy(OFF_PANEL);
  }
  for (const { zone, spot } of W.lampSlots) {
    spot.color.copy(colourOf(G.zones[zone].photo));
    spot.intensity = zoneLight[zone] ? 1 + zoneLight[zone] / 260 : 0;
    W.tents[zone - 1].film.emissive
      .lerpColors(spot.color, PALE, 0.3)
      .multiplyScalar(FILM_GLOW * spot.intensity);
  }
  shadeSelected();
  castShadows(W.shadowSpot, W.shadowSpot.intensity > 0);
  const fill = view.walk ? Math.max(doors.inside, 0.3 * doors.a, 0.3 * doors.b) : 1;
  W.hemi.intensity = (0.35 + 0.1 * Math.min(lit, 3)) * fill;
  W.roomLight.intensity = 4 * fill;
}

const colourOf = (photo: number) => (photo <= FLOWERING_HOURS ? WARM : WHITE);

/** The lit lamp over a pot place. */
function lampOver(spot: number): LampSlot | null {
  const { lampSlots, spots } = parts.W;
  const { zone, lamp } = spots[spot];
  const k = tentOn(zone) ? 0 : lamp;
  for (const slot of lampSlots)
    if (slot.zone === zone && slot.k === k && slot.type && slot.spot.intensity > 0) return slot;
  return null;
}

function shadeSelected() {
  const { shadowSpot } = parts.W;
  const slot = view.sel !== null && quality.Q.shadow ? lampOver(view.sel) : null;
  if (!slot) {
    shadowSpot.intensity = 0;
    return;
  }
  const { x, y, z } = slot.g.position;
  shadowSpot.position.set(x, y - 0.03, z);
  shadowSpot.target.position.set(x, 0, z);
  shadowSpot.color.copy(slot.spot.color);
  if (tentOn(slot.zone)) {
    // The two share the light.
    slot.spot.intensity /= 2;
    shadowSpot.intensity = slot.spot.intensity;
  } else shadowSpot.intensity = 1 + lampPPF(slot.type, G.zones[slot.zone].dim) / 300;
}
