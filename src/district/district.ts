// The city around the grow room: makes its pieces in order, loads what they show, and drives them every frame.
import { Group, type Object3D, type Vector3 } from 'three';
import { breath } from '../room/breath';
import { LITE } from '../room/levels';
import { createBuilding } from './building';
import { createShutBays } from './building/bays';
import { createCanal } from './canal';
import { createDetails } from './details';
import { loadModels } from './figures/characters';
import { createFootShades } from './figures/footshades';
import { inR, OFF, params, SHOPG } from './frame';
import { createFrontages } from './frontages';
import { groundL, groundY, hiddenAt, inSala, inShop, onLada, worldColliders } from './ground';
import { createHall, zoneName } from './hall';
import { createInterior } from './interior';
import { createKit, type Kit } from './kit';
import { tunnelLane } from './layout';
import { expectModels } from './models';
import { createPark, plantPark } from './park';
import { createPeople } from './people';
import { createCoworkers } from './people/coworkers';
import { type Area, areaAround, areaOf, HALL } from './sight';
import { createSigns } from './signs';
import { createSite, type DistrictContext, type Site } from './site';
import { createSky } from './sky';
import { loadCity, MODELS as SKYLINE } from './sky/backdrop';
import { createDaylight } from './sky/daylight';
import { createStreets } from './streets';
import { createBikes } from './streets/bikes';
import { createMetro } from './streets/metro';
import { MODELS as CARS, car, loadProps } from './streets/parkedcars';
import { loadTamrel, MODELS as STREET_THINGS } from './streets/props';
import { createTunnels } from './streets/tunnels';
import { createTram } from './tram';
import { tramDist } from './tram/line';
import { createTramMotion } from './tram/motion';
import { createTramStops } from './tram/stops';
import { plantTrees } from './trees';
import { createYard, DUMPSTERS, plantYard } from './yard';

export type { DistrictContext } from './site';

/** Shares of daylight, and of what the grow room's walls let through. */
interface Light {
  dayF?: number;
  inside?: number;
}

/** Metres over the ground. */
const EYES = 1.62;
/** Metres that a car takes up around its middle, whichever way it stands. */
const CAR = 2.6;

export type DistrictApi = Awaited<ReturnType<typeof createDistrict>>;

export async function createDistrict(ctx: DistrictContext) {
  const site = createSite(ctx);
  const { world, camL, tod } = site;
  // Frames may be drawn while it is being built.
  world.visible = false;
  const kit = createKit(site);
  await breath();

  // The longest to load: on its way while the rest is built.
  const models = loadModels(site);
  if (!params.has('proc')) {
    expectModels(['ekspres', 'trees', ...STREET_THINGS, ...CARS]);
    if (!params.has('nocity')) expectModels(SKYLINE);
  }
  const shut = createShutBays(kit);
  await breath();
  const building = createBuilding(site, kit, shut);
  await breath();
  const signs = createSigns(site, building);
  await breath();
  const interior = createInterior(site, kit, building);
  const house = new Set(world.children);
  await breath();
  createStreets(site, kit);
  await breath();
  createTunnels(site, kit);
  await breath();
  await createFrontages(site, kit, (...slot) => car(site, ...slot));
  await breath();
  plantPark(site);
  plantYard(site);
  const daylight = createDaylight(site);
  await breath();
  createBikes(site);
  const sky = createSky(site);
  const people = createPeople(site);
  ctx.scene.add(createFootShades(people.everybody));
  const hall = createHall(site, interior, people);
  const { updateKiez } = createTramMotion(site);
  await breath();

  ctx.progress?.('Ładowanie dzielnicy: kamienice, auta, postacie…');
  let trees: Awaited<ReturnType<typeof plantTrees>> | undefined;
  const plant = async () => {
    trees = await plantTrees(world, site.TREES, { lite: LITE });
  };
  await Promise.all([
    models,
    interior.loadEspresso(),
    optional('auta', loadProps(site)),
    optional('rekwizyty', loadTamrel(site, interior.chairSlots)),
    optional('panorama', loadCity(site)),
    // One is seen through the shop's open door.
    !params.has('proc') && optional('drzewa', plant()),
  ]);

  /** What is left out of a picture as a whole when nothing of it is in sight. */
  const places: { o: Group; area: Area }[] = [];
  const unseen: Object3D[] = [];
  let details: Awaited<ReturnType<typeof createDetails>> | null = null;
  let completed: Promise<void> | null = null;
  /** What is seen from nowhere in the shop: whoever is in there need not wait for it. */
  async function farParts(ready: () => unknown) {
    const part = new Group();
    part.visible = false;
    world.add(part);
    const far = { ...site, world: part };
    const there = kit.at(part);
    function place(build: (site: Site, kit: Kit) => void) {
      const o = new Group();
      part.add(o);
      build({ ...site, world: o }, kit.at(o));
      places.push({ o, area: areaOf(o) });
    }
    try {
      place((...there) => createCanal(...there, daylight));
      await breath();
      createTram(far);
      await breath();
      createMetro(far, there);
      createTramStops(far, there);
      await breath();
      place(createPark);
      await breath();
      place(createYard);
      await breath();
      const found = params.has('nodetails') ? null : await createDetails(far, LITE);
      for (const { m, x, z } of found?.grass ?? [])
        places.find(({ area: { x0, x1, z0, z1 } }) => inR([x0, x1, z0, z1], x, z))?.o.add(m);
      await ready();
      details = found;
    } finally {
      part.visible = true;
    }
  }

  await breath();
  people.populate();
  await breath();
  hall.furnish();
  sky.setTod(1, 0);
  world.visible = true;

  /**
   * Everything that moves or glows. `dt` is simulated seconds, 0 while the game stands still; `t` is the frame clock,
   * which runs on. `stood`: where the player stands while the camera is elsewhere.
   */
  function update(dt: number, t: number, { dayF, inside }: Light = {}, stood?: Vector3) {
    if (stood) camL.copy(stood).setY(EYES);
    else ctx.camera.getWorldPosition(camL);
    camL.sub(OFF);
    details?.update(dt, camL);
    people.updatePeds(dt, t);
    updateKiez(dt);
    hall.update(dt);
    sky.updateClouds(dt);
    people.updateCrew(dt);
    for (let i = 0; i < site.jets.length; i++) site.jets[i].scale.y = 0.92 + 0.08 * Math.sin(7 * t + i);
    for (const { mesh, on, off, phase } of site.blink)
      mesh.material.color.copy(Math.sin(6 * t + 2 * Math.PI * phase) > 0 ? on : off);
    signs.updateOpenSign(dt);
    signs.shine(t, tod.dayF);
    if (dayF !== undefined || inside !== undefined) sky.setTod(dayF ?? tod.dayF, inside ?? tod.inside);
  }

  /** Shows the shop of another game. */
  function reload() {
    signs.setBranding(ctx.state().banner);
    signs.drawOpen(signs.shopOpen());
    signs.editor.reset();
    hall.reload();
  }

  return {
    world,
    /** What of it is the shop's house; people and furniture in it come and go. */
    house,
    OFF,
    /** Builds the rest of the city, once. It shows when it is `ready`. */
    complete: (ready: () => unknown) => (completed ??= farParts(ready)),
    update,
    reload,
    /** What need not be drawn now; the same list each time. With `shadows`, trees stay: theirs reach far. */
    outOfSight(shadows: boolean) {
      const { sight, kiez } = site;
      unseen.length = 0;
      for (const { o, area } of places) if (sight.misses(area)) unseen.push(o);
      for (const { g } of kiez.traffic) if (sight.misses(areaAround(g.position, CAR))) unseen.push(g);
      if (!shadows) trees?.outOfSight(sight, unseen);
      return unseen;
    },
    /** Some of the hall may be seen through its front. */
    hallInSight: () => !site.sight.misses(HALL),
    colliders: worldColliders(site),
    groundL,
    groundY,
    inSala,
    inShop,
    hiddenAt,
    onLada,

    applySky: sky.applySky,
    sunFollow: sky.sunFollow,
    skyCol: sky.skyCol,
    fog: sky.fog,
    lamps: sky.lamps,
    daylight,
    trees: site.TREES,
    get details() {
      return details;
    },

    /** The laptop's tabs. */
    ext: [signs.editor, hall.lokal],
    onCarry: hall.onCarry,
    canTake: hall.canTake,
    nearest: hall.nearest,
    get level() {
      return hall.level;
    },
    get ladaVibe() {
      return hall.ladaVibe;
    },
    buyExp: hall.buyExp,
    geo: SHOPG,
    zoneName,
    setMenu: interior.setMenu,
    setBranding: signs.setBranding,
    setOpen: signs.setOpen,
    get open() {
      return signs.shopOpen();
    },

    peds: site.peds,
    HURT: site.HURT,
    waiting: people.waiting,
    serveAuto: people.serveAuto,
    tableServe: people.tableServe,
    queueLen: people.queueLen,
    dismissCustomers: people.dismissCustomers,
    pedRelease: people.pedRelease,
    pedFlee: people.pedFlee,
    bubble: people.bubble,
    goPark: people.goPark,
    goShop: people.goShop,
    snowed: people.snowed,
    makeNPC: people.makeNPC,
    coworkers: createCoworkers(site),

    // For those who drive in the streets
    tunnelLane,
    tramDist,
    carSlots: site.carSlots,
    get tramCars() {
      return site.kiez.tram?.cars;
    },
    set traffic(cars: typeof site.kiez.traffic) {
      site.kiez.traffic = cars;
    },
    dumpsters: DUMPSTERS,
  };
}

/** What the city can do without. */
const optional = (what: string, loading: Promise<unknown>) =>
  loading.catch((e) => console.warn(`dzielnica: ${what}`, e));
