// npm run content [GROUP [NAME...]]: makes what stands in public/. Every folder here with a make.ts is a group.
import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

interface Group {
  /** Makes the named things, or all of them. */
  default(names: string[]): Promise<void>;
}

const scriptOf = (name: string) => join(import.meta.dirname, name, 'make.ts');
const groups = readdirSync(import.meta.dirname).filter((name) => existsSync(scriptOf(name)));
const [group, ...names] = process.argv.slice(2);

if (!group) {
  console.log(`npm run content GROUP [NAME...]\nGroups: ${groups.join(', ')}`);
} else if (!groups.includes(group)) {
  fail(`There is no group "${group}". There are: ${groups.join(', ')}`);
} else {
  const { default: make }: Group = await import(pathToFileURL(scriptOf(group)).href);
  await make(names).catch((error: Error) => fail(process.env.DEBUG ? `${error.stack}` : error.message));
}

function fail(message: string) {
  console.error(message);
  process.exit(1);
}
