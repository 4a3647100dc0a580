import { delay } from 'es-toolkit';
import { forgetAhead } from '@/lib/graphQl/aheadLink';
import { client } from '@/lib/graphQl/client';
import { sendAhead } from '@/lib/graphQl/sendAhead';
import { createLoader } from '@/lib/loader';
import { getHasAddedAccounts } from '@/state/accounts/selectors';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { getStore } from '@/state/storeRef';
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

/** After this long, the cards had better show that they are loading. */
const LONGEST_WAIT_MS = 800;

async function askForFigures() {
  const figures = Promise.all([
    sendAhead(Common_GetAggregateSnapshotsDocument, getSnapshotsVariables(getDateRanges()[0])),
    sendAhead(Mobile_GetAccountsDocument, { filters: getAccountFilters() }),
  ]);
  if (getHasAddedAccounts(getStore().getState())) return figures;

  const answer = await sendAhead(Mobile_GetHasAccountsDocument);
  await figures;
  if (answer?.hasAccounts !== false) return;
  // Samples stand in, and the first account must not be met with these answers.
  forgetAhead();
  client.cache.evict({ fieldName: 'aggregateSnapshots' });
}

async function ask() {
  const state = getStore().getState();
  if (!getUserIsLoggedIn(state) || getShouldPromptLocalAuth(state) || getDeepLinkToOpen(state)) return false;
  await Promise.all([
    sendAhead(GetDashboardConfigDocument),
    sendAhead(Common_OnboardingChecklistDocument),
    askForFigures(),
  ]);
  return true;
}

/**
 * Gives whether the cards have had their wait. What the first of them show is asked for while their code loads, so that
 * they are drawn once, and not first without it.
 */
export const firstAnswers = createLoader(() => Promise.race([ask(), delay(LONGEST_WAIT_MS).then(() => true)]));
