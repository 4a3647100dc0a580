import { sendAhead } from '@/lib/graphQl/sendAhead';
import { getHasAddedAccounts } from '@/state/accounts/selectors';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import type { RootState } from '@/state/types';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import {
  Common_GetAggregateSnapshotsDocument,
  Common_OnboardingChecklistDocument,
  GetDashboardConfigDocument,
  Mobile_GetAccountsDocument,
  Mobile_GetHasAccountsDocument,
} from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { getDateRanges } from '@common/lib/accounts/dateRanges';
import { getSnapshotsVariables } from './netWorth/snapshotsVariables';

/** Sends what the first cards wait for, while the app draws its frame and their code loads. */
export function askAhead(state: RootState) {
  if (!getUserIsLoggedIn(state) || getShouldPromptLocalAuth(state) || getDeepLinkToOpen(state)) return;

  sendAhead(GetDashboardConfigDocument);
  sendAhead(Common_OnboardingChecklistDocument);
  // Without accounts, the cards show samples and ask for nothing.
  if (!getHasAddedAccounts(state)) return sendAhead(Mobile_GetHasAccountsDocument);
  sendAhead(Common_GetAggregateSnapshotsDocument, getSnapshotsVariables(getDateRanges()[0]));
  sendAhead(Mobile_GetAccountsDocument, { filters: getAccountFilters() });
}
