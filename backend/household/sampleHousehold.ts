/*
 * Makes households that can be used at once, without a sign-up, and fills them with made-up data
 * when asked to. The household and its owner come first, then the owner's sign-in, then the
 * partner, and last the features, because their steps are given the ids of both members. At a
 * start, the fixed email address decides whether the sample household is there already, so a later
 * start makes no second one.
 */
import { addSignIn, findSignIn } from '../auth/signIns.ts';
import { hashPassword, verifyPassword } from '../auth/passwords.ts';
import { runVisit, type Services, type Visit } from '../frame/context.ts';
import { refreshStatistics } from '../frame/database.ts';
import { shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { addMember, createHousehold } from './createHousehold.ts';

const SAMPLE_EMAIL = 'alex@example.com';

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

  // The number of transactions and accounts has no default here: when absent, it reaches the
  // features as undefined.
  const { partnerEmail, seed = 1, years = 2, transactions, accounts } = options.sample;
  const partnerId = await addMember(scope, { email: partnerEmail, name: 'Sam Morgan', timezone });
  await addSignIn(scope, partnerId, { passwordHash, asksForMailedCode: false });

  const today = scope.today();
  // A year counts as 365 days and leap days are ignored: 2 years go back 730 days, and half a year
  // goes back 183.
  const from = shiftDay(today, { days: -Math.round(years * 365) });
  const sample = { seed, years, from, today, transactions, accounts, ownerId: scope.userId, partnerId };
  // Each feature has added its data before the first one finishes, so a finishing step can build
  // on what other features made, whatever their order.
  for (const step of ['addSample', 'finishSample'] as const) {
    for (const feature of visit.services.features) {
      // Each feature and step draws from a random source of its own, such as "1 images addSample".
      // One that draws more numbers than before doesn't change what the others make from the same
      // seed.
      await feature[step]?.(scope, { ...sample, random: createRandom(`${seed} ${feature.name} ${step}`) });
    }
    await refreshStatistics(visit.unscopedDb);
  }
  return scope;
}

/** Makes the sample household at the first start. Gives its sign-in, without a password that no longer opens it. */
export function ensureSampleHousehold(services: Services): Promise<{ email: string; password?: string }> {
  const password = services.settings.samplePassword;
  return runVisit(services, { baseUrl: services.publicUrl() }, async (visit) => {
    const existing = await findSignIn(visit.unscopedDb, { email: SAMPLE_EMAIL });
    if (existing) {
      // The stored hash dates from the start that made the household, while the password is read
      // from today's settings, so the two can differ.
      const stillOpens = await verifyPassword(password, existing.passwordHash);
      return { email: SAMPLE_EMAIL, password: stillOpens ? password : undefined };
    }
    await createReadyHousehold(visit, {
      email: SAMPLE_EMAIL,
      passwordHash: await hashPassword(password),
      isDemo: services.settings.sampleIsDemo,
      sample: { partnerEmail: 'sam@example.com' },
    });
    return { email: SAMPLE_EMAIL, password };
  });
}
