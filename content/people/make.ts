// The people of the street: public/models/list-p.json with its characters, and the packs in public/models/mhp/.
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { publishModel } from '../kit/gltf';
import { publish } from '../kit/publish';
import makeMotion from '../motion/make';
import { PACKS, STREET } from './cast/index';
import { asBinary, documentOf, type Figure } from './gltf';

const PACK_NAMES = Object.keys(PACKS);

/** Everybody and the clips that move them; or only the characters and packs with these names. */
export default async function makePeople(names: string[] = []) {
  const known = [...STREET.map(({ name }) => name), ...PACK_NAMES];
  const stranger = names.find((name) => !known.includes(name));
  if (stranger) throw new Error(`Nobody is called ${stranger}. There are: ${known.join(', ')}`);
  const isWanted = (name: string) => names.length === 0 || names.includes(name);

  if (names.length === 0) await makeMotion();
  const singles = STREET.map(({ name }) => name).filter(isWanted);
  const packs = PACK_NAMES.filter(isWanted).map((name) => ({ name, people: PACKS[name].map((p) => p.name) }));
  const figures = await figuresOf([...singles, ...packs.flatMap(({ people }) => people)]);
  for (const [i, name] of singles.entries()) {
    await publishModel(name, documentOf([figures[i]]));
  }
  for (const { name, people } of packs) {
    const scenes = figures.filter((figure) => people.includes(figure.name));
    await publish(`models/mhp/${name}.wasm`, await asBinary(documentOf(scenes)));
  }
  await publish('models/list-p.json', JSON.stringify(STREET.map(({ name }) => `${name}.json`)));
}

/** Every core makes one person after the other. Answers in the order of the names. */
async function figuresOf(names: string[]): Promise<Figure[]> {
  const made = new Map<string, Figure>();
  const queue = [...names];
  const work = () =>
    new Promise<void>((resolve, reject) => {
      const worker = fork(new URL('./worker.ts', import.meta.url));
      const next = () => {
        const name = queue.shift();
        if (name) worker.send(name);
        else worker.disconnect();
      };
      worker.on('exit', (code) => (code === 0 ? resolve() : reject(new Error('A worker failed'))));
      worker.on('message', (figure: Figure) => {
        made.set(figure.name, figure);
        const triangles = figure.skins.reduce((sum, { corners }) => sum + corners.length / 3, 0);
        console.log(`${figure.name}: ${triangles} triangles, ${figure.skins.length} materials`);
        next();
      });
      next();
    });
  await Promise.all(Array.from({ length: Math.min(availableParallelism(), names.length) }, work));
  return names.flatMap((name) => made.get(name) ?? []);
}
