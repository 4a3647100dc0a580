import { object } from 'yup';
import type { Context, Scope, Visit } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import type { Feature, References } from '../frame/feature.ts';
import { defineSharedLoader } from '../frame/loaders.ts';
import { memberRoute, publicRoute, readBody, slowRoute, type RestRequest } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationDeleteHouseholdArgs,
  MutationDeleteUserFromHouseholdArgs,
  MutationInviteUserToHouseholdArgs,
  MutationResendInviteToHouseholdArgs,
  MutationRevokeInviteToHouseholdArgs,
  MutationToggleSupportAccountAccessArgs,
  QueryHouseholdInvitesArgs,
} from '../generated/resolvers.ts';
import { updateMe } from '../household/members.ts';
import { sealPlainSecrets } from './authenticator.ts';
import { authenticatorPageRoutes } from './authenticatorPage.ts';
import { botCheckRoutes } from './botCheck.ts';
import { desktopLinkRoutes } from './desktopLink.ts';
import { emailChangeRoutes, newEmailCodeOf } from './emailChange.ts';
import { nameField, timezoneField } from './fields.ts';
import {
  addSampleInvitation,
  invitationRoutes,
  invite,
  listInvitations,
  resendInvitation,
  revokeInvitation,
} from './invitations.ts';
import { logIn } from './logIn.ts';
import { findCode } from './mailedCodes.ts';
import { createPortalToken } from './featurePortal.ts';
import { passwordRoutes } from './passwordRoutes.ts';
import { providerRoutes } from './providerSignIn.ts';
import { deleteHousehold, removeMember } from './removal.ts';
import { closePublishedSignIns } from './sampleSignIns.ts';
import { endSession, extendSession, sessionRoutes } from './sessions.ts';
import { findSignIn, listProviders } from './signIns.ts';
import { BLOCK_SIGN_UPS_FLAG, LIMIT_SIGN_UPS_FLAG, limitSignUps, signUpRoutes } from './signUp.ts';
import { findSupportAccess, grantSupportAccess, withdrawSupportAccess } from './supportAccess.ts';
import { migrations } from './tables.ts';
import { readUserRecord } from './userRecord.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    user?: References;
  }
  interface Feature {
    /** Ends what a member has opened to others, since whoever knew the old password may have opened it. */
    onAccessEnded?: (visit: Visit, userId: string) => Promise<void>;
    /** Ends what came with a member who is about to be gone. Gives what those who stay should know of it. */
    onMemberLeaving?: (scope: Scope, userId: string) => Promise<string[]>;
    /** Deletes what there may be much of, in steps: all that is left then goes with the household at one stroke. */
    beforeHouseholdDeleted?: (context: Context) => Promise<void>;
  }
}

const SHARED_TABLES = ['mailedCode', 'pendingProviderName', 'botCheck', 'attemptCount', 'endedSession'] as const;

/** At each start of the app: its session runs on, and what has long expired is thrown away. */
async function noteAppLoaded(visit: Visit, { caller }: RestRequest) {
  if (caller) await extendSession(visit, caller.sessionId);
  const longAgo = stampAfter(new Date(), -DAY_MS);
  for (const table of [...SHARED_TABLES, 'session', 'oneTimeLink', 'usedProof'] as const) {
    await visit.unscopedDb.deleteFrom(table).where('expiresAt', '<', longAgo).execute();
  }
}

async function updateUser(context: Context, request: RestRequest) {
  await updateMe(context, readBody(request, object({ name: nameField(), timezone: timezoneField() })));
  return readUserRecord(context, context.caller);
}

const loadSignIn = defineSharedLoader(({ db }, userId) => findSignIn(db, { userId }));
const loadProviders = defineSharedLoader(({ db }, userId) => listProviders(db, userId));

export const auth: Feature = {
  name: 'auth',
  takesBack: { inviteUserToHousehold: revokeInvitation },
  migrations,
  topics: {
    supportAccessGrant: ['household'],
  },
  sharedTables: [...SHARED_TABLES, 'madeSample'],
  async start(services) {
    await sealPlainSecrets(services);
    await closePublishedSignIns(services);
  },
  addSample: addSampleInvitation,
  flags: {
    [BLOCK_SIGN_UPS_FLAG]: { treatment: 'off' },
    [LIMIT_SIGN_UPS_FLAG]: { treatment: 'off' },
    'exp-security-biometric': { treatment: 'va' },
  },
  settledFlags: limitSignUps,
  routes: [
    slowRoute('POST', '/auth/login/', logIn),
    // Whoever has no session is already where a log-out leads.
    publicRoute('POST', '/auth/logout/', (visit, { caller }) => caller && endSession(visit, caller.sessionId)),
    memberRoute('GET', '/users/me/', (context) => readUserRecord(context, context.caller), {
      allowBlocked: true,
    }),
    memberRoute('PATCH', '/users/me/', updateUser),
    publicRoute('POST', '/users/me/app-loaded/', noteAppLoaded),
    publicRoute('GET', '/auth/stand-ins/', ({ services }) => ({ enabled: services.settings.standIns })),
    ...sessionRoutes,
    ...signUpRoutes,
    ...passwordRoutes,
    ...providerRoutes,
    ...botCheckRoutes,
    ...desktopLinkRoutes,
    ...emailChangeRoutes,
    ...authenticatorPageRoutes,
    ...invitationRoutes,
  ],
  resolvers: {
    Query: {
      householdInvites: (_: unknown, { includeInactive }: QueryHouseholdInvitesArgs, context: Context) =>
        listInvitations(context, includeInactive),
      productBoardToken: (_: unknown, _args: unknown, context: Context) => createPortalToken(context),
    },
    Mutation: {
      inviteUserToHousehold: async (_: unknown, { input }: MutationInviteUserToHouseholdArgs, context: Context) => ({
        invite: await invite(context, input),
      }),
      resendInviteToHousehold: async (
        _: unknown,
        { input }: MutationResendInviteToHouseholdArgs,
        context: Context,
      ) => ({ invite: await resendInvitation(context, input.inviteId) }),
      revokeInviteToHousehold: async (
        _: unknown,
        { input }: MutationRevokeInviteToHouseholdArgs,
        context: Context,
      ) => ({ invite: await revokeInvitation(context, input.inviteId) }),
      async deleteUserFromHousehold(_: unknown, { input }: MutationDeleteUserFromHouseholdArgs, context: Context) {
        await removeMember(context, input.userId);
        return { deleted: true };
      },
      async deleteHousehold(_: unknown, { input }: MutationDeleteHouseholdArgs, context: Context) {
        await deleteHousehold(context, input.householdId);
        return { deleted: true };
      },
      async toggleSupportAccountAccess(
        _: unknown,
        { isEnabled }: MutationToggleSupportAccountAccessArgs,
        context: Context,
      ) {
        if (isEnabled) return { grant: await grantSupportAccess(context) };
        await withdrawSupportAccess(context);
        return { grant: null };
      },
    },
    User: {
      hasPassword: async ({ id }: Row<'user'>, _: unknown, context: Context) =>
        Boolean((await loadSignIn(context, id))?.passwordHash),
      hasMfaOn: async ({ id }: Row<'user'>, _: unknown, context: Context) =>
        Boolean((await loadSignIn(context, id))?.totpSecret),
      activeSupportAccountAccessGrant: ({ id }: Row<'user'>, _: unknown, context: Context) =>
        findSupportAccess(context, id),
      externalAuthProviderNames: ({ id }: Row<'user'>, _: unknown, context: Context) => loadProviders(context, id),
      async pendingEmailUpdateVerification({ id }: Row<'user'>, _: unknown, context: Context) {
        const pending = id === context.userId ? await findCode(context, newEmailCodeOf(id)) : undefined;
        return pending ? { email: pending.email, expiresAt: pending.expiresAt } : null;
      },
    },
  },
};
