/*
 * Draws a grid of microscope pictures on one canvas, with a row for each flowering day and a
 * column for each sample. One plant is grown per row, and its samples are built one after another
 * into the scene that `ms` holds. Each picture is copied before the next build, and its label
 * takes the counts from that same build.
 */
import type { Texture } from 'three';
import { buildMicro, ms } from '../../../src/room/micro';
import type { SampleKind } from '../../../src/room/micro/epidermis';
import { grow } from '../garden';
import type { Studio } from '../studio';

/** The three samples of one plant under the microscope while it ripens: clear, cloudy, amber heads. */
export default async function micro(studio: Studio) {
  const size = Number(studio.args.cell ?? 380);
  const days = (studio.args.flower ?? '24,54,76').split(',').map(Number);
  const samples = (studio.args.sample ?? 'kielich,cukrowy,wachlarz').split(',') as SampleKind[];
  const page = document.createElement('canvas');
  page.width = size * samples.length;
  page.height = size * days.length;
  const g = page.getContext('2d');
  if (!g) throw new Error('no 2D canvas');
  studio.renderer.setSize(size, size);
  ms.scene.environment = studio.environment as Texture;
  ms.cam.lookAt(0, 0.8, 0);
  g.font = '13px sans-serif';
  for (const [row, flower] of days.entries()) {
    const plant = grow({ strain: Number(studio.args.strain ?? 1), veg: 34, flower });
    for (const [column, sample] of samples.entries()) {
      // `buildMicro` is not handed the sample, so it has to be set on the shared `ms` beforehand.
      ms.sample = sample;
      buildMicro(plant, 0);
      studio.renderer.render(ms.scene, ms.cam);
      // Copied straight after the render, while the WebGL canvas is sure to hold the picture.
      g.drawImage(studio.renderer.domElement, column * size, row * size);
      const { clear, cloudy, amber } = ms.counts;
      g.fillStyle = '#fff';
      g.fillText(
        `${sample}, R ${plant.R.toFixed(2)}: ${clear} clear, ${cloudy} cloudy, ${amber} amber`,
        column * size + 8,
        row * size + 18,
      );
    }
  }
  await studio.save('micro', page);
}
