/*
 * Joins the household's tables, topics and resolvers into one feature, and gives sample data to an
 * owner and a partner. It also adds a hook to the shared `Feature` interface, which the
 * preferences mutation calls on every feature after saving.
 */
import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { updateFinancialProfile } from './financialProfile.ts';
import { updateHousehold } from './members.ts';
import { updateProfile } from './profile.ts';
import type { Preferences } from './preferences.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** The household may prefer something else now. */
    onPreferencesUpdated?: (scope: Scope, before: Preferences) => Promise<void>;
  }
}

export const household: Feature = {
  name: 'household',
  migrations,
  topics: {
    household: ['household'],
    householdInvite: ['household'],
    user: ['household'],
  },
  resolvers,
  async addSample(scope, { from, ownerId, partnerId }) {
    // Noon in UTC on the given day: "2026-01-01" becomes "2026-01-01T12:00:00.000Z".
    const settledIn = `${from}T12:00:00.000Z`;
    // `updateProfile` writes to the scope's own user, so each member needs a scope with their id
    // in it.
    for (const userId of [ownerId, partnerId]) {
      await updateProfile(
        { ...scope, userId },
        { dismissedOwnershipWalkthroughAt: settledIn, finishedOwnershipSetupAt: settledIn },
      );
    }
    await updateHousehold(scope, { address: '418 Alder Street', city: 'Portland', state: 'OR', zipCode: '97205' });
    await updateFinancialProfile(scope, {
      userId: ownerId,
      birthday: '1987-04-12',
      grossAnnualIncome: 118_000,
      employmentStatus: 'employed_full_time',
      taxFilingStatus: 'married_filing_jointly',
      numberOfDependents: 0,
    });
    // This passes only while `scope` belongs to the owner, as it fills in somebody else's profile.
    await updateFinancialProfile(scope, { userId: partnerId, birthday: '1989-09-30', relationshipToOwner: 'partner' });
  },
};
