import type { Thing } from './things';

export interface Room {
  wall: string;
  /** 0 is a dark room, 1 a brightly lit one. */
  light: number;
  things: readonly Thing[];
  curtain?: string;
  /** How far the blind is down. */
  blind?: number;
}

export const homes: Room[] = [
  { wall: '#e0b98a', light: 0.95, things: ['picture', 'sofa', 'lamp'] },
  { wall: '#8f9aa0', light: 0.1, things: ['shelf'], curtain: '#9aa3a6' },
  { wall: '#9aa08f', light: 0.06, things: ['plant', 'picture'] },
  { wall: '#a58f80', light: 0.12, things: ['sofa'], blind: 0.35 },
  { wall: '#7f8b92', light: 0.08, things: ['plant'] },
  { wall: '#e9d3a2', light: 1, things: ['kitchen', 'pendant', 'person'] },
  { wall: '#8c8f98', light: 0.05, things: ['shelf'], blind: 0.6 },
  { wall: '#a09084', light: 0.1, things: ['sofa', 'plant'], curtain: '#b3a48f' },
  { wall: '#94a09a', light: 0.08, things: ['picture'], curtain: '#8fa3a0' },
  { wall: '#8a8f99', light: 0.06, things: ['desk'] },
  { wall: '#d99f74', light: 0.8, things: ['shelf', 'lamp', 'plant'], curtain: '#e8c9a0' },
  { wall: '#7f8990', light: 0.1, things: ['kitchen'] },
  { wall: '#9a8f8a', light: 0.07, things: ['sofa'], blind: 0.2 },
  { wall: '#cfd3b4', light: 0.9, things: ['picture', 'sofa', 'pendant', 'person'], curtain: '#d8cdb2' },
  { wall: '#8e979c', light: 0.05, things: ['plant', 'shelf'] },
  { wall: '#958b93', light: 0.1, things: ['picture'], curtain: '#a58f96' },
];

export const offices: Room[] = [
  { wall: '#e4e6dc', light: 0.9, things: ['tube', 'desk', 'plant'] },
  { wall: '#8d969d', light: 0.08, things: ['desk'] },
  { wall: '#8a939a', light: 0.05, things: ['shelf'], blind: 0.45 },
  { wall: '#8f989c', light: 0.1, things: ['desk'] },
  { wall: '#8a939a', light: 0.06, things: ['shelf', 'desk'] },
  { wall: '#90999d', light: 0.09, things: ['plant'] },
  { wall: '#dfe5e6', light: 0.85, things: ['tube', 'shelf', 'person'] },
  { wall: '#868f96', light: 0.05, things: ['desk'] },
  { wall: '#8d969d', light: 0.07, things: ['desk'], blind: 0.7 },
  { wall: '#e9e2cf', light: 0.95, things: ['tube', 'desk'], blind: 0.25 },
  { wall: '#89929a', light: 0.06, things: ['shelf'] },
  { wall: '#8f989f', light: 0.1, things: ['desk', 'plant'] },
  { wall: '#8b949b', light: 0.08, things: ['shelf'] },
  { wall: '#868f97', light: 0.05, things: ['desk'] },
  { wall: '#8e979e', light: 0.09, things: ['plant'], blind: 0.3 },
  { wall: '#dbe3e4', light: 0.8, things: ['tube', 'desk', 'person'] },
];
