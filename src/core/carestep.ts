import { newIssue, pestTick } from './care';
import { zoneOf } from './env';
import { LAYOUT } from './layout';
import { RNG } from './rng';
import { sexStep } from './sex';
import { G } from './state';

/** What comes over the plant of one pot in `dt` days: pests, and what its sex brings. */
export function careStep(spot: number, dt: number): void {
  const record = G.spots[spot];
  const { plant } = record;
  if (!plant) return;
  pestTick(record, zoneOf(spot), plant.env, dt);
  sexStep(spot, plant, dt);
  spread(spot, dt);
}

/** Strong untreated pests reach the other plants of the zone. */
function spread(spot: number, dt: number): void {
  const { zone } = LAYOUT.spots[spot];
  for (const issue of G.spots[spot].issues ?? []) {
    if (issue.sev <= 0.55 || issue.treated > 0) continue;
    G.spots.forEach((other, i) => {
      if (i === spot || !other.plant || LAYOUT.spots[i].zone !== zone) return;
      other.issues ??= [];
      if (other.issues.some(({ t }) => t === issue.t) || RNG() >= dt * 0.04) return;
      other.issues.push(newIssue(issue.t));
    });
  }
}
