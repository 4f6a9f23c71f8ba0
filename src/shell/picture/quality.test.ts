import { expect, test, vi } from 'vitest';
import { type Parts, parts } from '../parts';
import { keepSharp, resize } from './quality';

test('the picture follows a sharper screen, and is not touched while nothing changes', () => {
  vi.stubGlobal('document', { getElementById: () => ({ clientWidth: 300, clientHeight: 200 }) });
  const renderer = { setPixelRatio: vi.fn(), setSize: vi.fn() };
  const fx = { setSize: vi.fn() };
  Object.assign(parts, { W: { renderer } as unknown as Parts['W'], fx });
  vi.stubGlobal('devicePixelRatio', 1);
  resize();
  vi.clearAllMocks();
  keepSharp();
  resize();
  expect(renderer.setSize).not.toHaveBeenCalled();

  vi.stubGlobal('devicePixelRatio', 1.25);
  keepSharp();
  expect(renderer.setPixelRatio).toHaveBeenLastCalledWith(1.25);
  expect(fx.setSize).toHaveBeenLastCalledWith(300, 200);
  // The quality's limit
  vi.stubGlobal('devicePixelRatio', 3);
  keepSharp();
  expect(renderer.setPixelRatio).toHaveBeenLastCalledWith(1.5);
});
