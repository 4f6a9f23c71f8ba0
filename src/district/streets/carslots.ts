// The cars that are parked along the outer kerbs of the loop. The main street has no room for any.
const WEST = -24.05;
const EAST = 24.05;
const SOUTH = -42.05;

export type ParkCar = (x: number, z: number, color: string, kind: string, ry?: number) => void;

/** Those that drive are copies of some of these, chosen by their place in the list. */
const CARS: readonly Parameters<ParkCar>[] = [
  [WEST, -15, '#7d2f2a', 'normalcar1', 0],
  [EAST, 1.5, '#2f4f6b', 'taxi', Math.PI],
  [-15, SOUTH, '#b9b4a8', 'suv'],
  [16, SOUTH, '#2f5a44', 'normalcar2'],
  [WEST, 2.5, '#8a5a32', 'sportscar', 0],
  [WEST, -6, '#5b5f63', 'normalcar2', 0],
  [WEST, -27, '#8b8578', 'suv', 0],
  [EAST, -12, '#3a4a5c', 'normalcar1', Math.PI],
  [EAST, -31, '#c9c3b4', 'taxi', Math.PI],
  [-6, SOUTH, '#6e3a35', 'normalcar1'],
  [9, SOUTH, '#2c2f33', 'suv'],
];

export function parkCars(car: ParkCar) {
  for (const place of CARS) car(...place);
}
