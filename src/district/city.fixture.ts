// The whole city as it blocks walking, built without a page.
import { vi } from 'vitest';
import { createBuilding } from './building';
import { createShutBays } from './building/bays';
import { createCanal } from './canal';
import { createFrontages } from './frontages';
import { createInterior } from './interior';
import { createKit } from './kit';
import { paper } from './life.fixture';
import { createPark, plantPark } from './park';
import { emptySite, serveFiles } from './people.fixture';
import { createBikes } from './streets/bikes';
import { createMetro } from './streets/metro';
import { car } from './streets/parkedcars';
import { loadTamrel } from './streets/props';
import { createTunnels } from './streets/tunnels';
import { createTramStops } from './tram/stops';
import { createYard, plantYard } from './yard';

/**
 * The parts are built one after another onto one shared site, which is returned with all they put
 * there. The global stubbed here stays stubbed, so a caller has to undo it, as
 * vi.unstubAllGlobals() does.
 */
export async function wholeCity() {
  paper();
  serveFiles();
  vi.stubGlobal('createImageBitmap', async () => ({ width: 1, height: 1 }));
  const { site } = emptySite();
  const kit = createKit(site);
  // The calls run from the inside out: bays, then building, then interior. The chair slots are
  // kept for loadTamrel() at the very end.
  const { chairSlots } = createInterior(site, kit, createBuilding(site, kit, createShutBays(kit)));
  createTunnels(site, kit);
  // Awaited so that the frontages are finished before anything else is added.
  await createFrontages(site, kit, (...slot) => car(site, ...slot));
  plantPark(site);
  plantYard(site);
  createBikes(site);
  createCanal(site, kit);
  createMetro(site, kit);
  createTramStops(site, kit);
  createPark(site, kit);
  createYard(site, kit);
  await loadTamrel(site, chairSlots);
  return site;
}
