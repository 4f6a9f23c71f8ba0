// Runs one of the project's TypeScript scripts: node scripts/run.mjs FILE [words].
import { spawnSync } from 'node:child_process';
import { ready } from './ready.mjs';

ready();
const [file, ...words] = process.argv.slice(2);
const { status } = spawnSync(process.execPath, ['--import', 'tsx', file, ...words], { stdio: 'inherit' });
process.exit(status ?? 1);
