// The plant page's pots and its microscope.
import type { Studio } from '../studio';

export default async function (studio: Studio) {
  const frame = document.createElement('iframe');
  frame.src = '/zrodlo-ostrel.html';
  // Wide enough for the panels beside a stage of the asked size.
  frame.style.cssText = `border:0;width:${studio.width + 628}px;height:${studio.height + 66}px`;
  document.body.replaceChildren(frame);
  const inside = () => frame.contentWindow as (Window & typeof globalThis) | null;
  // The page sets this global from its own script, so it is polled every 200 ms, and the window is
  // looked up afresh each round.
  while (!inside()?.ostrel) await new Promise((done) => setTimeout(done, 200));
  const page = inside()?.ostrel;
  const canvas = frame.contentDocument?.querySelector('canvas');
  if (!page || !canvas) throw new Error('The plant page has not come up.');
  page.setPlaying(false);

  for (const i of [0, 1, 2]) {
    page.select(i);
    // Target and camera both shift with the pot's x, so each pot is seen from the same offset: 0.8
    // to the side, 0.4 above the target and 1.5 in front.
    const { x } = page.pots[i].g.position;
    page.controls.target.set(x, 0.6, 0);
    page.camera.position.set(x + 0.8, 1, 1.5);
    page.controls.update();
    page.snap();
    await studio.save(`pot-${i + 1}`, canvas);
  }
  page.mode('micro');
  page.snap();
  await studio.save('microscope', canvas);
}
