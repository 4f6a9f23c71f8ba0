/*
 * Builds a tiny project in a temporary folder with the manifest plugin and checks the list that
 * the plugin leaves in dist. The project has no Vite configuration of its own, so only the plugin
 * under test is at work.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { afterEach, expect, test } from 'vitest';
import { manifest } from './manifest';

/**
 * Made once, when the module loads, but removed after each test: a second test here would need a
 * folder of its own.
 */
const root = mkdtempSync(join(tmpdir(), 'manifest-'));
afterEach(() => rmSync(root, { recursive: true }));

test('a build lists whatever it ships, but not the list', async () => {
  mkdirSync(join(root, 'public/data'), { recursive: true });
  writeFileSync(join(root, 'package.json'), '{ "version": "3.2.1" }');
  writeFileSync(join(root, 'index.html'), '<p>game</p>');
  // The letter outside ASCII checks that names reach the list unchanged.
  writeFileSync(join(root, 'public/data/ż.txt'), 'abc');
  await build({ root, configFile: false, logLevel: 'silent', plugins: [manifest()] });
  const list = JSON.parse(readFileSync(join(root, 'dist/app-manifest.json'), 'utf8'));
  const { build: time, files, ...about } = list;
  expect(about).toEqual({ format: 1, game: '3.2.1', minApk: 1 });
  expect(Date.parse(time)).toBeGreaterThan(Date.now() - 60_000);
  expect(Object.keys(files)).toEqual(['data/ż.txt', 'index.html']);
  // The SHA-256 of the three bytes 'abc' written above.
  const h = 'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad';
  expect(files['data/ż.txt']).toEqual({ h, s: 3 });
});
