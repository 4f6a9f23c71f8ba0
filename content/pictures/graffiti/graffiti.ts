import { createCanvas } from '@napi-rs/canvas';
import { fourTwenty } from './four-twenty';
import { frogPiece } from './frog';
import { leafPiece } from './leaf';
import { skullPiece } from './skull';

/** All pieces on one sheet; the game cuts them out at exactly these places. */
export function graffiti() {
  const sheet = createCanvas(2048, 1024);
  const pen = sheet.getContext('2d');
  pen.drawImage(fourTwenty(), 0, 0);
  pen.drawImage(skullPiece(), 1028, 0);
  pen.drawImage(frogPiece(), 0, 516);
  pen.drawImage(leafPiece(), 1028, 525);
  return sheet;
}
