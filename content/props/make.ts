// Cars, the café's and the street's things, and the skyline: public/models/cars, tamrel, city and ekspres.json.
import { publishModel } from '../kit/gltf';
import { choose } from '../kit/tools';
import { catalogue } from './catalogue';
import { documentOf } from './file';
import { resize } from './shape/mesh';
import { shade } from './shape/shade';

export default async function makeProps(names: string[] = []) {
  for (const name of choose(names, Object.keys(catalogue))) {
    const { make, scale = 1, reach } = catalogue[name];
    const model = make();
    const mesh = resize(shade(model, reach), 1 / scale);
    const document = await documentOf({ ...model, mesh }, name.split('/').at(-1) ?? name);
    const bytes = await publishModel(name, document);
    const corners = document
      .getRoot()
      .listMeshes()[0]
      .listPrimitives()
      .map((part) => part.getIndices()?.getCount() ?? 0);
    console.log(`${name}: ${corners.reduce((a, b) => a + b) / 3} triangles, ${Math.round(bytes / 1000)} kB`);
  }
}
