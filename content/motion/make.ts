// The library of clips that all people move by: public/models/anim-ual.json.
import { publish } from '../kit/publish';
import { bake, FPS } from './clip';
import { clips } from './clips/index';
import { BONES, REST } from './skeleton';

/** All clips share one file, so names make no difference. */
export default async function makeMotion(_names: string[] = []) {
  const rest = Object.fromEntries(BONES.map((bone) => [bone, [0, 0, 0, 1, ...REST[bone].map(tenths)]]));
  const baked = Object.fromEntries(Object.entries(clips).map(([name, clip]) => [name, bake(clip)]));
  const text = JSON.stringify({ fps: FPS, bones: BONES, rest, clips: baked });
  await publish('models/anim-ual.json', text);
  console.log(`${Object.keys(clips).length} clips, ${Math.round(text.length / 1000)} kB`);
}

/** Metres to a tenth of a millimetre. */
const tenths = (metres: number) => Math.round(metres * 1e4) / 1e4;
