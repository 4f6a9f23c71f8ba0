// npm run bench [NAME …]: measures the budgets and prints them as a table.
import { spawnSync } from 'node:child_process';
import { readdir } from 'node:fs/promises';

export interface Figure {
  what: string;
  value: number;
  unit: string;
  /** At most this much. */
  limit: number;
}

const chosen = process.argv.slice(2);
const names = (await readdir('scripts/bench'))
  .filter((f) => f.endsWith('.ts'))
  .map((f) => f.slice(0, -3))
  .filter((n) => !chosen.length || chosen.includes(n));

const rows = [];
let over = 0;
for (const name of names) {
  // The call blocks, so two benchmarks never run at once and skew each other's times.
  const { stdout, status } = spawnSync(process.execPath, ['--import', 'tsx', 'scripts/measure.ts', name], {
    encoding: 'utf8',
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  if (status !== 0) {
    // A failed benchmark counts like an exceeded limit: the rest still run, but the exit code
    // becomes 1.
    over++;
    rows.push({ what: name, measured: 'failed' });
    continue;
  }
  // The figures must be JSON on one line after the last line break, with no break following;
  // earlier output is ignored.
  for (const { what, value, unit, limit } of JSON.parse(stdout.slice(stdout.lastIndexOf('\n'))) as Figure[]) {
    if (value > limit) over++;
    // Rounds only for display: 3.001 against a limit of 3 shows as 3, yet counts as OVER.
    const round = (n: number) => `${Number(n.toPrecision(3))} ${unit}`;
    rows.push({ what, measured: round(value), 'at most': round(limit), '': value > limit ? 'OVER' : 'ok' });
  }
}
console.table(rows);
process.exit(over ? 1 : 0);
