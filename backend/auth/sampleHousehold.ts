/*
 * Builds a household that is ready for use and can fill it with generated history. The household
 * and its owner come first, then the owner's sign-in, and without `sample` it ends there.
 * Otherwise a partner with the same password hash is added, and the features write their data in
 * two passes. The caller gets the owner's scope either way.
 */
import type { Visit } from '../frame/context.ts';
import { refreshStatistics } from '../frame/database.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { createRandom } from '../frame/random.ts';
import { addMember, createHousehold, type HouseholdIds } from '../household/createHousehold.ts';
import { addSignIn } from './signIns.ts';

export interface SampleSize extends Pick<Sample, 'transactions' | 'accounts' | 'earlierGoals'> {
  seed?: number;
  /**
   * Counted as 365 days each: 1 gives 365 days of history, and the default of 2 gives 730.
   */
  years?: number;
}

/** First and last names, without which the household is the Morgans'. */
export interface SampleNames {
  owner: string;
  partner: string;
  family: string;
}

const MORGANS: SampleNames = { owner: 'Alex', partner: 'Sam', family: 'Morgan' };

interface ReadyHousehold {
  email: string;
  passwordHash: string;
  timezone?: string;
  isDemo?: boolean;
  /** Absent for a household of one, with nothing but the defaults. */
  sample?: SampleSize & { partnerEmail: string };
  names?: SampleNames;
  ids?: HouseholdIds;
}

/** Makes a household that is past its sign-up, and whose members are never asked for a mailed code. */
export async function createReadyHousehold(visit: Visit, options: ReadyHousehold) {
  const { email, passwordHash, timezone, isDemo, names = MORGANS } = options;
  const scope = await createHousehold(
    visit,
    { email, name: `${names.owner} ${names.family}`, timezone },
    {
      name: `The ${names.family}s`,
      country: 'US',
      hasCompletedOnboarding: true,
      isDemo,
      isSample: options.sample !== undefined,
    },
    options.ids,
  );
  await addSignIn(scope, scope.userId, { passwordHash, asksForMailedCode: false });
  if (!options.sample) return scope;

  const { partnerEmail, seed = 1, years = 2, ...size } = options.sample;
  const partnerId = await addMember(scope, { email: partnerEmail, name: `${names.partner} ${names.family}`, timezone });
  await addSignIn(scope, partnerId, { passwordHash, asksForMailedCode: false });

  const today = scope.today();
  const from = shiftDay(today, { days: -Math.round(years * 365) });
  // Lets features write their texts for the Morgans: with Robin, Kim and Ellis, "Sam Morgan"
  // becomes "Kim Ellis".
  const named = (text: string) =>
    text.replaceAll('Alex', names.owner).replaceAll('Sam', names.partner).replaceAll('Morgan', names.family);
  const sample = { ...size, from, today, named, ownerId: scope.userId, partnerId };
  // The first pass is over for all features before the second starts, so `finishSample` can build
  // on what other features added.
  for (const step of ['addSample', 'finishSample'] as const) {
    for (const feature of visit.services.features) {
      // The seed text differs by feature and pass, so that one feature drawing more numbers
      // doesn't shift what another gets.
      await feature[step]?.(scope, { ...sample, random: createRandom(`${seed} ${feature.name} ${step}`) });
    }
    await refreshStatistics(visit.unscopedDb);
  }
  return scope;
}
