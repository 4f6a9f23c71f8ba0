// Makes the people whose names it is sent.
import { PACKS, STREET } from './cast/index';
import { makePerson } from './person';

process.on('message', (name: string) => {
  const street = STREET.find((person) => person.name === name);
  const person =
    street ??
    Object.values(PACKS)
      .flat()
      .find((other) => other.name === name);
  if (!person) throw new Error(`Nobody is called ${name}`);
  process.send?.(makePerson(person, street !== undefined));
});
