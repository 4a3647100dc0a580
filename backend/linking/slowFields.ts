/*
 * Answers the GraphQL fields that have to wait for Plaid, in two phases. Each field first does its
 * asking with nothing but an `Outset`, then returns a function that takes a context and completes
 * the answer there. What the first phase learned reaches the second through a closure, mostly as a
 * `finish` function from the Plaid side. Fields that begin something new go through `sideForNew`,
 * and those that go on with a credential through `sideOf`.
 */
import { Refusal } from '../frame/refusal.ts';
import type { Outset, SlowFields } from '../frame/slowFields.ts';
import type {
  MutationCreateAccountsFromPlaidTokenArgs,
  MutationCreatePlaidLinkTokenArgs,
  MutationSyncCredentialAfterReconnectArgs,
  QueryAllInstitutionsArgs,
  QueryCredentialsArgs,
} from '../generated/resolvers.ts';
import {
  findByProviderId,
  isOffered,
  isWorking,
  listConnections,
  listServed,
  readInstitution,
} from '../institutions/institutions.ts';
import { loadLinkedAccounts } from './linkedAccounts.ts';
import { sideForNew, sideOf } from './plaidSide.ts';

/** What may take a while, because Plaid is asked. */
export const slowFields = {
  Query: {
    /**
     * Who has connected an institution at Plaid asks which connections would be doubled: not those whose accounts go on with the
     * new one, since they bring nothing more. It is known by its name, for which Plaid may have to be asked.
     */
    async credentials(outset: Outset, { filters }: QueryCredentialsArgs) {
      const { institutionId, plaidInstitutionId: plaidId } = filters ?? {};
      // The result of `meet` is not kept: the second phase looks the institution up again by the
      // same id.
      if (plaidId) await sideForNew(outset).meet(outset, plaidId);
      return async (context) => {
        const atPlaid = (await readInstitution(context, plaidId)) ?? findByProviderId('PLAID', plaidId);
        // `institutionId` counts only when no Plaid id was given. A Plaid id that matches no
        // institution is passed on as it stands, so it does not fall back to the other filter.
        const connections = await listConnections(context, atPlaid?.id ?? plaidId ?? institutionId);
        return typeof plaidId === 'string' ? connections.filter(isWorking) : connections;
      };
    },
    async allInstitutions(outset: Outset, { dataProviders, search }: QueryAllInstitutionsArgs) {
      const finish = await sideForNew(outset).search(outset, search ?? '');
      return async (context) => {
        const served = listServed(await finish(context), dataProviders);
        return served.filter((institution) => isOffered(context.services.settings, institution));
      };
    },
  },

  Mutation: {
    /** Its payload has one text for what went wrong. */
    async createPlaidLinkToken(outset: Outset, args: MutationCreatePlaidLinkTokenArgs) {
      const side = args.credentialId ? await sideOf(outset, args.credentialId) : sideForNew(outset);
      const tellRefusal = (error: unknown) => {
        // Only a `Refusal` becomes text in the payload; other errors go on and fail the field.
        if (!(error instanceof Refusal)) throw error;
        return { linkToken: null, error: error.message };
      };
      const answered = await side.createLinkToken(outset, args).then(
        (finish) => ({ finish }),
        (error: unknown) => ({ refused: tellRefusal(error) }),
      );
      // A refusal from the first phase still has to come back as a function, since callers expect
      // one.
      if ('refused' in answered) return () => answered.refused;
      return async (context) => {
        try {
          // The `await` has to stand inside the `try`, or a refusal from the second phase would
          // miss the `catch`.
          return { linkToken: await answered.finish(context), error: null };
        } catch (error) {
          return tellRefusal(error);
        }
      };
    },
    async createAccountsFromPlaidToken(outset: Outset, args: MutationCreateAccountsFromPlaidTokenArgs) {
      const finish = await sideForNew(outset).exchange(outset, args);
      return async (context) => ({ accounts: await loadLinkedAccounts(context, await finish(context)) });
    },
    async syncCredentialAfterReconnect(outset: Outset, { input }: MutationSyncCredentialAfterReconnectArgs) {
      const id = input.id ?? '';
      const finish = await (await sideOf(outset, id)).resume(outset, id);
      return async (context) => ({ success: true, credential: await finish(context) });
    },
  },
} satisfies SlowFields;
