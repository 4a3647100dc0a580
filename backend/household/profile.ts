/*
 * Keeps a member's flags and answers as one JSON text in the user's row. Reading lays the stored
 * values over the defaults; writing merges the changes into what is stored and replaces the whole
 * text. `applyProfileInput` turns the API's input into such changes, and sends the birthday
 * through `updateMe`, since it has a column of its own.
 */
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { UpdateUserProfileInput } from '../generated/resolvers.ts';
import { readMe, updateMe } from './members.ts';
import { mergeStored } from './preferences.ts';

/**
 * Counts the characters of the whole JSON text, not of a single answer.
 */
const MAX_STORED_LENGTH = 20_000;

/**
 * The cast widens the type. A bare null would make the fields' type null alone, and no time could
 * be assigned to them.
 */
const NOT_YET = null as string | null;

/**
 * Defaults are added on reading and not stored by an update, so a new default reaches every member
 * who hasn't set that field. A field needs an entry here to be part of `ProfileChanges`.
 */
const DEFAULTS = {
  aiAssistantOptedInAt: NOT_YET,
  businessEntitiesBannerCount: 0,
  businessSetupPriorTracking: null as boolean | null,
  collaboratesOnFinancesDetailed: NOT_YET,
  completedForecastOnboardingAt: NOT_YET,
  dismissedBusinessEntitiesBannerAt: NOT_YET,
  dismissedFinancialProfileBannerForMemberIds: null as string[] | null,
  dismissedFundAnalysisDisclosureAt: NOT_YET,
  dismissedInvestmentsAdvancedWalkthroughAt: NOT_YET,
  dismissedOwnershipWalkthroughAt: NOT_YET,
  dismissedPaychecksWalkthroughAt: NOT_YET,
  dismissedReceiptScanningLaunchBannerAt: NOT_YET,
  dismissedRetailSyncBanner: false,
  dismissedRetailSyncTargetBannerAt: NOT_YET,
  dismissedTaxLotsWalkthroughAt: NOT_YET,
  dismissedTransactionsListUpdatesTourAt: NOT_YET,
  dismissedTransferAccountDataWalkthroughAt: NOT_YET,
  dismissedYearlyReviewAt: NOT_YET,
  displayOwnershipOnTransactionsList: true,
  finishedOwnershipSetupAt: NOT_YET,
  hasDismissedWhatsNewAt: NOT_YET,
  hasReviewedSpending: false,
  hasSeenCategoriesManagementTour: false,
  hasSeenWeeklyReviewTour: false,
  hasSideIncomeOrBusiness: null as boolean | null,
  requestedAppStoreReviewAt: NOT_YET,
  userReportedAttributionChannels: null as string[] | null,
  viewedMarkAsReviewedUpdatesCalloutAt: NOT_YET,
};

type ProfileChanges = { [Name in keyof typeof DEFAULTS]?: (typeof DEFAULTS)[Name] | null };

/** A member's `UserProfile`. It takes the member's id, so it is one record to the app wherever it appears. */
export const toProfile = ({ id, birthday, profile }: Row<'user'>) => ({ ...DEFAULTS, ...profile, id, birthday });

export type Profile = ReturnType<typeof toProfile>;

export const readProfile = async (scope: Scope) => toProfile(await readMe(scope));

/** Stores the given fields of the member's own profile; null takes one back to its default. */
export async function updateProfile(scope: Scope, changes: ProfileChanges) {
  const profile = mergeStored((await readMe(scope)).profile, changes);
  // Checked after the merge, so many short answers can exceed the limit together, and before the
  // write, so the stored profile stays as it was.
  if (profile.length > MAX_STORED_LENGTH) throw new Refusal('This answer is too long.');
  await scope.db.updateTable('user').set({ profile }).where('id', '=', scope.userId).execute();
  return readProfile(scope);
}

export async function applyProfileInput(scope: Scope, input: UpdateUserProfileInput) {
  const { birthday, aiAssistantOptedIn, dismissedYearlyReview, userReportedAttributionChannels, ...fields } = input;
  // True gives the current time, undefined stays undefined and so keeps the stored time, and false
  // or null gives null, which clears it.
  const stampIf = (isSet?: boolean | null) => (isSet ? scope.now().toISOString() : isSet === undefined ? isSet : null);

  // Comes first, so that a refused birthday stops the call before the profile is written.
  await updateMe(scope, { birthday });
  // Null or undefined channels are passed on as they are. In a list, empty entries are dropped:
  // ['radio', null] becomes ['radio'].
  return updateProfile(scope, {
    aiAssistantOptedInAt: stampIf(aiAssistantOptedIn),
    dismissedYearlyReviewAt: stampIf(dismissedYearlyReview),
    userReportedAttributionChannels:
      userReportedAttributionChannels && userReportedAttributionChannels.flatMap((channel) => channel || []),
    ...fields,
  });
}
