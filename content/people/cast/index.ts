export { PACKS } from './packs';
export { STREET } from './street';
