// The whole city as it blocks walking, built without a page.
import { vi } from 'vitest';
import { createShutBays } from './bays';
import { createBikes } from './bikes';
import { createBuilding } from './building';
import { createCanal } from './canal';
import { loadTamrel } from './cityprops';
import { createFrontages } from './frontages';
import { createInterior } from './interior';
import { createKit } from './kit';
import { paper } from './life.fixture';
import { createMetro } from './metro';
import { createPark, plantPark } from './park';
import { car } from './parkedcars';
import { emptySite, serveFiles } from './people.fixture';
import { createTramStops } from './tramstops';
import { createTunnels } from './tunnels';
import { createYard, plantYard } from './yard';

export async function wholeCity() {
  paper();
  serveFiles();
  vi.stubGlobal('createImageBitmap', async () => ({ width: 1, height: 1 }));
  const { site } = emptySite();
  const kit = createKit(site);
  const { chairSlots } = createInterior(site, kit, createBuilding(site, kit, createShutBays(kit)));
  createTunnels(site, kit);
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
