// npm test: installs what is missing, checks types and style, runs all tests, builds, and counts what passed.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findChromium } from './chromium.mjs';
import { ready, run, stop } from './ready.mjs';

/** Tests draw with a real browser: the one on the PATH, else Debian's package where we may install it. */
function needChromium() {
  if (findChromium()) return;
  // Reached only when no browser was found, so a CHROMIUM setting stops the run here with its own
  // message before any install is tried.
  if (process.env.CHROMIUM)
    stop(`CHROMIUM names "${process.env.CHROMIUM}", which is no program that can be run.`);
  // Windows has no process.getuid, so the optional call gives undefined there and the install is
  // passed over. Running apt-get with --version only asks whether the program exists.
  if (process.getuid?.() === 0 && run('apt-get', ['--version'], { stdio: 'ignore' }) === 0) {
    console.log('Installing Chromium …');
    const quiet = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    };
    run('apt-get', ['update', '-qq'], quiet);
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium'], quiet);
  }
  // Looks again instead of reading the exit codes of the two apt-get calls, so a failed update
  // does no harm if a browser is there afterwards.
  if (!findChromium())
    stop('The tests need Chromium or Chrome: install one, or name its program in the setting CHROMIUM.');
}

ready();
needChromium();

const folder = mkdtempSync(join(tmpdir(), 'valtrop-'));
const report = join(folder, 'tests.json');
process.env.TEST_COUNT = report;
const node = (file, ...words) => run(process.execPath, [join('node_modules', file), ...words]);
const steps = [
  ['types', () => node('typescript/bin/tsc', '--noEmit')],
  ['style', () => node('@biomejs/biome/bin/biome', 'check')],
  ['tests', () => node('vitest/vitest.mjs', 'run', '--reporter=default', '--reporter=./scripts/count.mjs')],
  ['build', () => node('vite/bin/vite.js', 'build', '--logLevel=warn')],
];

let passed = 0;
let failed = 0;
// A failed step does not end the loop, so one run shows the state of all four. Each step counts as
// one check: four good steps and 100 passed tests give 104 passed.
for (const [name, check] of steps) {
  console.log(`\n— ${name}`);
  const ok = check() === 0;
  if (ok) passed++;
  else {
    failed++;
    console.log(`${name}: failed`);
  }
}
try {
  const tests = JSON.parse(readFileSync(report, 'utf8'));
  passed += tests.passed;
  failed += tests.failed;
  if (tests.again.length) console.log(`\nNeeded another try:\n  ${tests.again.join('\n  ')}`);
} catch {
  failed++;
  console.log('The tests left no report.');
}
rmSync(folder, { recursive: true, force: true });
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
