// Takes one of the measurements in ./bench and prints its figures; in a process of its own, so that none slows another.
const [name] = process.argv.slice(2);
const { default: measure } = await import(`./bench/${name}.ts`);
process.stdout.write(`\n${JSON.stringify(await measure())}`);
process.exit(0);

export {};
