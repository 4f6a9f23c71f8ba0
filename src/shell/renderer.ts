// Changes to the 3D library that have to come before anything is made with it.
import { thinHaze } from '../district/sky/haze-shader';
import { shareLights } from '../room/lightblock';
import { shortenLightLoops } from './picture/lightloops';
import { plainShaders } from './picture/plainshaders';
import { installAutoStyle } from './picture/style';

export function prepareRenderer() {
  shortenLightLoops();
  shareLights();
  plainShaders();
  thinHaze();
  // It has to see every material when it enters the scene.
  installAutoStyle();
}
