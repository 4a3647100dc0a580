/*
 * Connects advisor access to the server: the GraphQL query and mutations hand over to the grant
 * functions, and a public route shows the page. Whoever opens that route needs no session, as the
 * token in its path is what identifies the grant.
 */
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { publicRoute } from '../frame/rest.ts';
import type {
  MutationCreateHouseholdAccessGrantArgs,
  MutationRevokeHouseholdAccessGrantArgs,
} from '../generated/resolvers.ts';
import { showHousehold } from './advisorPage.ts';
import { grantAccess, listGrants, revokeAccess } from './grants.ts';
import { migrations } from './tables.ts';

/** Stands in for a programme of financial advisors: its addresses are a setting, and each sees one page. */
export const advisors: Feature = {
  name: 'advisors',
  migrations,
  topics: {
    accessGrant: ['household'],
  },
  takesBack: { createHouseholdAccessGrant: revokeAccess },
  // Deletes the grants this user gave in whichever household, because an advisor's page is read in
  // the name of the user who gave access.
  async onAccessEnded({ unscopedDb }, userId) {
    await unscopedDb.deleteFrom('accessGrant').where('userGivingAccessId', '=', userId).execute();
  },
  routes: [publicRoute('GET', '/advisor/:token', showHousehold)],
  resolvers: {
    Query: { householdAccessGrants: (_: unknown, _args: unknown, context: Context) => listGrants(context) },
    Mutation: {
      createHouseholdAccessGrant: async (
        _: unknown,
        { input }: MutationCreateHouseholdAccessGrantArgs,
        context: Context,
      ) => ({ accessGrant: await grantAccess(context, input.email) }),
      async revokeHouseholdAccessGrant(
        _: unknown,
        { input }: MutationRevokeHouseholdAccessGrantArgs,
        context: Context,
      ) {
        // Awaited before the answer, so a refusal thrown here keeps `deleted: true` from being
        // returned.
        await revokeAccess(context, input.id);
        return { deleted: true };
      },
    },
    // The stand-in knows advisors by their address alone.
    HouseholdAccessGrant: { toName: () => null },
  },
};
