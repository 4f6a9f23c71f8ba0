// What must be there before anything else can run: the packages of the lock file.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';

const [major] = process.versions.node.split('.').map(Number);

/** Ends the program with one sentence instead of a stack trace. */
export function stop(sentence) {
  console.error(sentence);
  process.exit(1);
}

/** Runs a program in front of the user and gives its exit code. */
export function run(command, words, options = {}) {
  const { status, error } = spawnSync(command, words, { stdio: 'inherit', ...options });
  return error ? 127 : (status ?? 1);
}

function installed() {
  const mark = 'node_modules/.package-lock.json';
  if (!existsSync(mark)) return false;
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages;
  const there = JSON.parse(readFileSync(mark, 'utf8')).packages;
  if (statSync(mark).mtimeMs >= statSync('package-lock.json').mtimeMs) return true;
  return Object.entries(wanted).every(
    ([name, entry]) => name === '' || entry.optional || there[name]?.version === entry.version,
  );
}

/** Installs the packages when they are missing or older than the lock file. */
export function ready() {
  if (major < 20) stop(`This project needs Node.js 20 or later; this is ${process.version}.`);
  if (installed()) return;
  console.log('Installing packages …');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  if (run(npm, ['ci', '--no-fund', '--no-audit'], { shell: process.platform === 'win32' }) !== 0)
    stop('The packages could not be installed: the lines above say why. Is there a network?');
}
