// The player's arms: public/models/player/arms.json with its arrays.
import { writeArms } from './file';
import { makeSkin } from './skin';
import { makeSleeve } from './sleeve';

/** There is one model, so names make no difference. */
export default async function makeArms(_names: string[] = []) {
  const skin = makeSkin();
  const sleeve = makeSleeve();
  const bytes = await writeArms({ skin, sleeve });
  const count = 2 * (skin.triangles.length + sleeve.triangles.length);
  console.log(`${count} triangles (${2 * sleeve.triangles.length} of them cloth), ${bytes} bytes`);
}
