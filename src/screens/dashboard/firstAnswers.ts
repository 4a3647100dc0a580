import { delay } from 'es-toolkit';
import { sendAhead } from '@/lib/graphQl/sendAhead';
import { createLoader } from '@/lib/loader';
import { getWaitingFilters } from '@/screens/transactions/waitingFilters';
import { getHasAddedAccounts } from '@/state/accounts/selectors';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import {
  Common_GetAggregateSnapshotsDocument,
  Common_GetBusinessEntitiesDocument,
  Common_LegacyGoalsMigrationQueryDocument,
  Common_OnboardingChecklistDocument,
  Common_UserDevicesUsageDocument,
  GetDashboardConfigDocument,
  Mobile_GetAccountsDocument,
  Mobile_GetHasAccountsDocument,
  Mobile_ReviewTransactionsDashboardButtonDocument,
} from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { getDateRanges } from '@common/lib/accounts/dateRanges';
import { getSnapshotsVariables } from './netWorth/snapshotsVariables';

/** After this long, the cards had better show that they are loading. */
const LONGEST_WAIT_MS = 800;

/** While it is unknown, the figures are asked for all the same. Without accounts, samples stand in for them. */
async function hasAccounts() {
  if (getHasAddedAccounts(getStore().getState())) return true;
  const answer = await sendAhead(Mobile_GetHasAccountsDocument);
  return answer?.hasAccounts !== false;
}

async function ask() {
  const state = getStore().getState();
  if (!getUserIsLoggedIn(state) || getShouldPromptLocalAuth(state) || getDeepLinkToOpen(state)) return false;

  const areFiguresOfUse = hasAccounts();
  await Promise.all([
    sendAhead(Common_GetAggregateSnapshotsDocument, getSnapshotsVariables(getDateRanges()[0]), areFiguresOfUse),
    sendAhead(Mobile_GetAccountsDocument, { filters: getAccountFilters() }, areFiguresOfUse),
    sendAhead(GetDashboardConfigDocument),
    sendAhead(Mobile_ReviewTransactionsDashboardButtonDocument, { filters: getWaitingFilters() }),
    // All that the checklist's ticks depend on.
    sendAhead(Common_OnboardingChecklistDocument),
    sendAhead(Common_GetBusinessEntitiesDocument),
    sendAhead(Common_UserDevicesUsageDocument),
    sendAhead(Common_LegacyGoalsMigrationQueryDocument),
  ]);
  return true;
}

/**
 * Gives whether the cards have had their wait. What the first of them show is asked for while their code loads, so that
 * they are drawn once, and not first without it.
 */
export const firstAnswers = createLoader(() => Promise.race([ask(), delay(LONGEST_WAIT_MS).then(() => true)]));
