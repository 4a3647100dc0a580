/*
 * Maps the schema's credit report fields onto the links, scores, liabilities and statements
 * modules, and keeps no state of its own. A query or mutation hands the context to one of their
 * functions, and the row it gives back becomes the parent from which the type resolvers further
 * down read. Amounts travel as cents and turn into schema amounts only here, through `fromCents`.
 * What a liability tells about its card is loaded field by field through `cardOf`, while links,
 * users and accounts hang on by id through `related`.
 */
import { accountFields } from '../accounts/accountFields.ts';
import { loadAccount } from '../accounts/accounts.ts';
import { readDisplayCents } from '../accounts/netWorth.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import { found } from '../frame/refusal.ts';
import { newToken } from '../frame/secrets.ts';
import type {
  MutationCreateSpinwheelTokenArgs,
  MutationToggleBillSyncTrackingArgs,
  MutationToggleCreditScoreTrackingArgs,
  MutationUpdateBillAmountArgs,
  MutationUpdateBillPaidArgs,
  QueryCreditReportLiabilityStatementsArgs,
} from '../generated/resolvers.ts';
import { loadUser, readHousehold } from '../household/members.ts';
import { loadInstitution } from '../institutions/institutions.ts';
import { listLiabilities, loadLiability, loadLiabilityOfAccount, type Liability } from './liabilities.ts';
import {
  disconnect,
  findOwnLink,
  loadLink,
  requestReport,
  toggleBillSync,
  toggleScoreTracking,
  type Link,
} from './links.ts';
import { listScores, type Score } from './scores.ts';
import { changeBillAmount, listStatements, loadLastStatement, markStatement, type Statement } from './statements.ts';

/**
 * Goes by `cardId`, the card that the bills belong to, and not by `accountId`, which is the
 * account they are linked to and may be another one or null. `found` rules out a missing account,
 * so the fields below read the card without checking.
 */
const cardOf = async (context: Context, { cardId }: Liability) => found(await loadAccount(context, cardId), 'account');

export const resolvers = {
  Query: {
    // A member who has no link gets null, which is also what a disconnected one sees.
    spinwheelUser: async (_: unknown, __: unknown, context: Context) => (await findOwnLink(context)) ?? null,
    creditScoreSnapshots: (_: unknown, __: unknown, context: Context) => listScores(context),
    // A liability can be without a link, and such ones are left out until `receiveReport` gives
    // them the id of a link again.
    creditReportLiabilityAccounts: async (_: unknown, __: unknown, context: Context) =>
      (await listLiabilities(context)).filter(({ linkId }) => linkId !== null),
    // Filters that name neither a statement nor a liability give an empty list, not the statements
    // of the whole household.
    creditReportLiabilityStatements: (
      _: unknown,
      { filters, limit }: QueryCreditReportLiabilityStatementsArgs,
      context: Context,
    ) => listStatements(context, filters, limit),
  },

  Mutation: {
    /** The stand-in has no window of its own in which a member proves who they are, so nothing redeems the token. */
    async createSpinwheelToken(_: unknown, { input }: MutationCreateSpinwheelTokenArgs, context: Context) {
      // Bills are synced unless the caller says false: a missing input, a missing flag and null
      // all count as true.
      await requestReport(context, input?.isBillSyncTrackingEnabled ?? true);
      return { token: newToken() };
    },
    // Leaving out `shouldSyncData`, or sending null, means true, so a caller has to send false to
    // switch without syncing.
    toggleBillSyncTracking: async (
      _: unknown,
      { isEnabled, shouldSyncData }: MutationToggleBillSyncTrackingArgs,
      context: Context,
    ) => ({ spinwheelUser: await toggleBillSync(context, isEnabled, shouldSyncData ?? true) }),
    toggleCreditScoreTracking: async (
      _: unknown,
      { isEnabled }: MutationToggleCreditScoreTrackingArgs,
      context: Context,
    ) => ({ spinwheelUser: await toggleScoreTracking(context, isEnabled) }),
    async disconnectSpinwheel(_: unknown, __: unknown, context: Context) {
      await disconnect(context);
      return { isDisconnected: true };
    },
    // Reverting wins over an amount when both are sent, since `changeBillAmount` looks at
    // `revertToOriginal` first.
    updateBillAmount: async (_: unknown, args: MutationUpdateBillAmountArgs, context: Context) => ({
      creditReportLiabilityStatement: await changeBillAmount(context, args.creditReportLiabilityStatementId, {
        amount: args.userBillAmount,
        revertToOriginal: args.revertToOriginal,
      }),
    }),
    updateBillPaid: async (
      _: unknown,
      { creditReportLiabilityStatementId: id, isPaid }: MutationUpdateBillPaidArgs,
      context: Context,
    ) => ({ creditReportLiabilityStatement: await markStatement(context, id, isPaid) }),
  },

  SpinwheelUser: {
    spinwheelUserId: ({ id }: Link) => id,
    creditScoreRefreshSubscriptionId: () => null,
    // Any status but `enabled` reads as false, so a paused link still exists but counts as not
    // tracked.
    isCreditScoreTrackingEnabled: ({ creditScoreTrackingStatus }: Link) => creditScoreTrackingStatus === 'enabled',
    onboardingStatus: ({ status }: Link) => status,
    onboardingErrorMessage: ({ errorMessage }: Link) => errorMessage,
    household: (_: unknown, __: unknown, context: Context) => readHousehold(context),
    user: related('userId', loadUser),
  },

  CreditScoreSnapshot: {
    reportedDate: ({ reportedOn }: Score) => reportedOn,
    spinwheelUser: related('linkId', loadLink),
    user: related('userId', loadUser),
  },

  Account: {
    // Needs nothing but the id of its parent, and finds the liability by the account it is linked
    // to, not by its card.
    creditReportLiabilityAccount: ({ id }: { id: string }, _: unknown, context: Context) =>
      loadLiabilityOfAccount(context, id),
  },

  CreditReportLiabilityAccount: {
    account: related('accountId', loadAccount),
    // These three can be constants because `receiveReport` makes liabilities out of accounts with
    // the subtype `credit_card` only.
    accountType: () => 'revolving',
    liabilityType: () => 'credit_card',
    termsFrequency: () => 'MONTHLY',
    spinwheelLiabilityId: ({ id }: Liability) => id,
    spinwheelUser: related('linkId', loadLink),
    household: (_: unknown, __: unknown, context: Context) => readHousehold(context),
    // Goes through a loader that takes many liability ids at once, so a list of liabilities needs
    // no query for each of them.
    lastStatement: ({ id }: Liability, _: unknown, context: Context) => loadLastStatement(context, id),
    name: async (liability: Liability, _: unknown, context: Context) => (await cardOf(context, liability)).name,
    // Joins whichever parts there are: a card with the mask 1234 and no institution gives "ending
    // in 1234". With neither part the joined text is empty, and the field becomes null.
    async description(liability: Liability, _: unknown, context: Context) {
      const { credentialId, mask } = await cardOf(context, liability);
      const institution = await loadInstitution(context, credentialId);
      return [institution?.name, mask && `ending in ${mask}`].filter(Boolean).join(' ') || null;
    },
    // Borrows the resolver of the account's own field with the card as its parent, so both show
    // the same logo.
    logoUrl: async (liability: Liability, args: unknown, context: Context) =>
      accountFields.logoUrl(await cardOf(context, liability), args, context),
    currentTotalBalance: async (liability: Liability, _: unknown, context: Context) =>
      fromCents(await readDisplayCents(context, await cardOf(context, liability))),
    closedDate: async (liability: Liability, _: unknown, context: Context) =>
      (await cardOf(context, liability)).closedOn,
    isOpen: async (liability: Liability, _: unknown, context: Context) =>
      (await cardOf(context, liability)).closedOn === null,
    // Rests on `closedOn` just as `isOpen` does; the two have to change together or they
    // contradict each other.
    status: async (liability: Liability, _: unknown, context: Context) =>
      (await cardOf(context, liability)).closedOn === null ? 'open' : 'closed',
    // The day belongs to the link, not to the liability: `receiveReport` sets it on each run, even
    // when bills are not synced.
    reportedDate: async ({ linkId }: Liability, _: unknown, context: Context) =>
      (await loadLink(context, linkId))?.reportedOn ?? null,
  },

  LiabilityStatement: {
    creditReportLiabilityAccount: related('liabilityId', loadLiability),
    billAmount: ({ billCents }: Statement) => fromCents(billCents),
    // Compares with null and not by truthiness, since a bill that was changed to 0 is a changed
    // one too.
    isBillAmountChanged: ({ changedCents }: Statement) => changedCents !== null,
    minimumPaymentAmount: ({ minimumCents }: Statement) => fromCents(minimumCents),
    remainingBalance: ({ remainingCents }: Statement) => fromCents(remainingCents),
    paymentStatus: ({ status }: Statement) => status,
    paymentTransactions: ({ transactions }: Statement) => transactions,
    // A mark of `unpaid` has a `markedAt` as well, which must not pass for the time of a payment.
    userMarkedPaidAt: ({ mark, markedAt }: Statement) => (mark === 'paid' ? markedAt : null),
    // Hands the statement itself on as the parent of `LiabilityStatementPaymentsInformation`,
    // whose resolver reads the same `remainingCents`.
    paymentsInformation: (statement: Statement) => statement,
  },

  LiabilityStatementPaymentsInformation: {
    remainingBalance: ({ remainingCents }: Statement) => fromCents(remainingCents),
  },
} satisfies Resolvers;
