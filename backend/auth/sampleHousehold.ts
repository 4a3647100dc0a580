import type { Visit } from '../frame/context.ts';
import { refreshStatistics } from '../frame/database.ts';
import { shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { addMember, createHousehold } from '../household/createHousehold.ts';
import { addSignIn } from './signIns.ts';

export interface SampleSize {
  seed?: number;
  years?: number;
  transactions?: number;
  accounts?: number;
}

interface ReadyHousehold {
  email: string;
  passwordHash: string;
  timezone?: string;
  isDemo?: boolean;
  /** Absent for a household of one, with nothing but the defaults. */
  sample?: SampleSize & { partnerEmail: string };
}

/** Makes a household that is past its sign-up, and whose members are never asked for a mailed code. */
export async function createReadyHousehold(visit: Visit, options: ReadyHousehold) {
  const { email, passwordHash, timezone, isDemo } = options;
  const scope = await createHousehold(
    visit,
    { email, name: 'Alex Morgan', timezone },
    { name: 'The Morgans', country: 'US', hasCompletedOnboarding: true, isDemo },
  );
  await addSignIn(scope, scope.userId, { passwordHash, asksForMailedCode: false });
  if (!options.sample) return scope;

  const { partnerEmail, seed = 1, years = 2, transactions, accounts } = options.sample;
  const partnerId = await addMember(scope, { email: partnerEmail, name: 'Sam Morgan', timezone });
  await addSignIn(scope, partnerId, { passwordHash, asksForMailedCode: false });

  const today = scope.today();
  const from = shiftDay(today, { days: -Math.round(years * 365) });
  const sample = { seed, years, from, today, transactions, accounts, ownerId: scope.userId, partnerId };
  for (const step of ['addSample', 'finishSample'] as const) {
    for (const feature of visit.services.features) {
      await feature[step]?.(scope, { ...sample, random: createRandom(`${seed} ${feature.name} ${step}`) });
    }
    await refreshStatistics(visit.unscopedDb);
  }
  return scope;
}
