import { expect, test } from 'vitest';
import { installCmdKey } from './cmdkey';

test('with Cmd all keys are let go that were down, once', () => {
  installCmdKey();
  const up: string[] = [];
  addEventListener('keyup', ({ code, key }) => up.push(`${code} ${key}`));
  const send = (type: string, code: string, key: string) =>
    document.body.dispatchEvent(new KeyboardEvent(type, { code, key, bubbles: true }));
  send('keydown', 'KeyW', 'w');
  send('keydown', 'KeyD', 'd');
  send('keydown', 'MetaRight', 'Meta');
  send('keyup', 'KeyD', 'd');
  send('keydown', 'MetaLeft', 'Meta');
  for (const code of ['MetaLeft', 'MetaRight']) send('keyup', code, 'Meta');
  expect(up.sort()).toEqual(['KeyD d', 'KeyW w', 'MetaLeft Meta', 'MetaRight Meta', 'MetaRight Meta']);
});
