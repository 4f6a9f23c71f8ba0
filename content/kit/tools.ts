import { spawnSync } from 'node:child_process';

/** Debian's own Python: it sees Debian's packages, also where another Python comes first. */
export function python(script: string, words: string[]) {
  const packages = ['numpy', 'scipy', 'PIL'];
  const found = spawnSync('/usr/bin/python3', ['-c', `import ${packages.join()}`], { stdio: 'ignore' });
  if (found.status !== 0) {
    throw new Error(
      'This needs numpy, scipy and Pillow: apt-get install python3-numpy python3-scipy python3-pil',
    );
  }
  run('/usr/bin/python3', [script, ...words], 'inherit');
}

/** Runs a script in Blender, without a window. */
export function blender(script: string, words: string[]) {
  const found = spawnSync('blender', ['--version'], { stdio: 'ignore' });
  if (found.error) throw new Error('This needs Blender 3.4: apt-get install blender python3-numpy');
  run('blender', ['-b', '--python-exit-code', '1', '-P', script, '--', ...words], 'ignore');
}

function run(program: string, words: string[], output: 'inherit' | 'ignore') {
  const { status } = spawnSync(program, words, { stdio: ['ignore', output, 'inherit'] });
  if (status !== 0) throw new Error(`${words.find((word) => word.endsWith('.py'))} failed.`);
}

/** The wanted names in their order; without any, all there are. */
export function choose(names: string[], all: string[]) {
  const unknown = names.find((name) => !all.includes(name));
  if (unknown) throw new Error(`There is no "${unknown}". There are: ${all.join(', ')}`);
  return names.length ? names : all;
}
