// Changes to the 3D library that have to come before anything is made with it.
import { thinHaze } from '../district/haze-shader';
import { shortenLightLoops } from './lightloops';
import { plainShaders } from './plainshaders';
import { installAutoStyle } from './style';

export function prepareRenderer() {
  shortenLightLoops();
  plainShaders();
  thinHaze();
  // It has to see every material when it enters the scene.
  installAutoStyle();
}
