import { delay, difference } from 'es-toolkit';
import { sendAhead } from '@/lib/graphQl/sendAhead';
import { createLoader } from '@/lib/loader';
import { getWaitingFilters } from '@/screens/transactions/waitingFilters';
import { getHasAddedAccounts } from '@/state/accounts/selectors';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { getReviewTransactionsDashboardButtonEnabled } from '@/state/persistentUi/selectors';
import { getForceShowLoggedOutNavigator } from '@/state/register/selectors';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import {
  Common_LegacyGoalsMigrationQueryDocument,
  GetDashboardConfigDocument,
  Mobile_GetHasAccountsDocument,
  Mobile_ReviewTransactionsDashboardButtonDocument,
} from '@common/generated/graphql';
import { getFirstCards } from './firstCards';

/** After this long, the cards had better show that they are loading. */
const LONGEST_WAIT_MS = 800;

/** While it is unknown, the figures are asked for all the same. Without accounts, samples stand in for them. */
async function hasAccounts() {
  if (getHasAddedAccounts(getStore().getState())) return true;
  const answer = await sendAhead(Mobile_GetHasAccountsDocument, undefined, { isFact: true });
  return answer?.hasAccounts !== false;
}

async function ask() {
  const state = getStore().getState();
  const areFiguresOfUse = hasAccounts();
  const cards = getFirstCards({ areWhole: true });
  const askForCards = (list: typeof cards) => list.flatMap(({ askAhead }) => askAhead?.(areFiguresOfUse) ?? []);
  const firstFigures = [
    ...askForCards(cards),
    // What the screen itself shows, and what tells which cards a household may have.
    sendAhead(GetDashboardConfigDocument),
    ...(getReviewTransactionsDashboardButtonEnabled(state)
      ? [sendAhead(Mobile_ReviewTransactionsDashboardButtonDocument, { filters: getWaitingFilters() })]
      : []),
    sendAhead(Common_LegacyGoalsMigrationQueryDocument, undefined, { isFact: true }),
  ];
  // A card that the fold cuts is drawn right after the others, and keeps none of them waiting.
  void Promise.all(askForCards(difference(getFirstCards(), cards)));
  await Promise.all(firstFigures);
}

/**
 * Loaded when the cards have had their wait. What the first of them show is asked for while their code loads, so that they
 * are drawn once, and not first without it.
 */
export const firstAnswers = createLoader(() => Promise.race([ask(), delay(LONGEST_WAIT_MS)]).then(() => true));

/** Asks at a start and with a sign-in, unless the dashboard has to wait for something else. */
export function askFirst() {
  const state = getStore().getState();
  const isSignedIn = getUserIsLoggedIn(state) && !getForceShowLoggedOutNavigator(state);
  if (isSignedIn && !getShouldPromptLocalAuth(state) && !getDeepLinkToOpen(state)) void firstAnswers.load();
}
