/*
 * Answers the calls of `PlaidSide` from the server's own institutions and sessions, without
 * calling Plaid. Apart from `meet`, each method gives a promise of a function, and the work
 * happens only when the caller runs that function. Link tokens, the exchange and the resumption
 * all receive the context at that moment, so their reads and writes belong to whoever runs them.
 */
import { PLAID_STAND_IN_PREFIX } from '../../common/rules/signals.ts';
import { INSTITUTIONS, searchByName } from '../institutions/institutions.ts';
import { exchangePlaidToken, resumeAfterRepair } from './exchange.ts';
import type { PlaidSide } from './plaidSide.ts';
import { openRepair, openVisit } from './sessions.ts';

/** The pages that stand in for Plaid. Nobody waits for them: all is done in the request's own transaction. */
export const standInPlaid: PlaidSide = {
  // The search covers the `INSTITUTIONS` list alone and needs no context.
  search: (_, name) => Promise.resolve(() => searchByName(INSTITUTIONS, name)),
  // Resolves to nothing, so here the caller has no second step to run.
  meet: () => Promise.resolve(),
  // A `credentialId` decides for a repair, and `plaidInstitutionId` is then ignored. Both kinds of
  // visit get the same prefix.
  createLinkToken: (_, { credentialId, plaidInstitutionId }) =>
    Promise.resolve((context) =>
      credentialId
        ? openRepair(context, 'PLAID', credentialId, PLAID_STAND_IN_PREFIX)
        : openVisit(context, 'PLAID', plaidInstitutionId, PLAID_STAND_IN_PREFIX),
    ),
  exchange: (_, args) => Promise.resolve((context) => exchangePlaidToken(context, args)),
  resume: (_, credentialId) => Promise.resolve((context) => resumeAfterRepair(context, credentialId)),
};
