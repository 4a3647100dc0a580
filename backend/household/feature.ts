import type { Feature } from '../frame/feature.ts';
import { updateProfile } from './profile.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const household: Feature = {
  name: 'household',
  migrations,
  resolvers,
  async addSample(scope, { from, ownerId, partnerId }) {
    const settledIn = `${from}T12:00:00.000Z`;
    for (const userId of [ownerId, partnerId]) {
      await updateProfile(
        { ...scope, userId },
        { dismissedOwnershipWalkthroughAt: settledIn, finishedOwnershipSetupAt: settledIn },
      );
    }
  },
};
