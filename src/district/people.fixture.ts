// A city without houses, for tests of those who walk in it.
import { readFile } from 'node:fs/promises';
import { Object3D, PerspectiveCamera, Scene } from 'three';
import { vi } from 'vitest';
import type { Collider, Movable } from '../player/types';
import { loadModels } from './figures/characters';
import { createSite, type DistrictContext } from './site';
import type { PedRecord } from './types';

export function emptySite() {
  const movables = new Map<string, Movable>();
  const carry = { movables, colliders: [] as Collider[], held: null as Movable | null };
  const ctx = { scene: new Scene(), camera: new PerspectiveCamera(), carry };
  return { site: createSite(ctx as unknown as DistrictContext), ...ctx };
}

/** Somebody without a body, standing at a place. */
export function somebody(x: number, z: number, more: Partial<PedRecord> = {}): PedRecord {
  const o = new Object3D() as PedRecord['o'];
  const body = new Object3D() as PedRecord['body'];
  o.add(body);
  o.position.set(x, 0, z);
  const still = { gait: 0, walkW: 0, sitW: 0, path: [], wait: 0, mv: 0, stop: 0, idle: 'Idle_Loop' };
  return { o, body, speed: 1, phase: 'walk', ...still, ...more };
}

/** A city with the game's own characters, read from the disk. */
export async function withCharacters() {
  serveFiles();
  const { site } = emptySite();
  await loadModels(site, new URLSearchParams('bezmh'));
  vi.unstubAllGlobals();
  return site;
}

/** Answers requests for the game's files from the disk; those that match `missing` do not exist. */
export function serveFiles(missing = /^$/) {
  const asked: string[] = [];
  const answer = async (request: string | { url: string }) => {
    const file = typeof request === 'string' ? request : request.url;
    asked.push(file);
    if (missing.test(file)) return new Response('', { status: 404, statusText: 'Not Found' });
    return new Response(await readFile(`public/${file}`));
  };
  vi.stubGlobal('fetch', answer);
  // The loader asks for an address relative to the page, and reports its progress to it.
  vi.stubGlobal(
    'Request',
    class {
      constructor(readonly url: string) {}
    },
  );
  vi.stubGlobal('ProgressEvent', class {});
  return asked;
}
