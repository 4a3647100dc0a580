/*
 * Runs the search for recurring merchants from the menu and tells the user how it goes. One toast
 * shows progress while the search runs, and a second one shows the result, with a button to review
 * what was found. The hook also returns the text about the wait before the next search, which it
 * keeps current with a timer as long as there is one.
 */
import { useEffect, useReducer } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { MS_PER_MINUTE, MS_PER_SECOND } from '@common/constants/time';
import { RECURRING } from '@common/copy/recurring';
import { pluralize } from '@common/lib/pluralize';
import { getSearchDisabledTooltipText } from '@common/lib/recurring/dateTexts';
import { useRecurringSearch } from '../add/useRecurringSearch';
import { RecurringReviewScreenRoute } from '../routes';

const RECURRING_SEARCH_TOAST_TIMEOUT_MS = 30 * MS_PER_SECOND;

/** The search for recurring merchants, with its toasts, and for how long the next one has to wait. */
export function useSearchMenu() {
  const { push } = useNavigation();
  // Two separate toasts, so that the result can have its own duration: progress stays for up to 30
  // seconds, the outcome for 10.
  const progress = useToast(QelToast, { timeout: RECURRING_SEARCH_TOAST_TIMEOUT_MS });
  const outcome = useToast(QelToast, { timeout: 10 * MS_PER_SECOND });

  const [search, { isInProgress, currentSearch }] = useRecurringSearch({
    onDidStartSearch: () =>
      progress.open({
        variant: 'loading',
        title: RECURRING.SEARCH.TOAST_TITLE,
        description: RECURRING.SEARCH.TOAST_SUBTITLE,
      }),
    onDidFinishSearch(count) {
      // Progress goes first, so that the loading toast does not remain beside the result. A count
      // of 0 gets a neutral toast without a review button, as there would be nothing to review.
      progress.close();
      if (count === 0) {
        outcome.open({ title: RECURRING.SEARCH.EMPTY_TITLE, description: RECURRING.SEARCH.EMPTY_SUBTITLE });
        return;
      }
      outcome.open({
        variant: 'success',
        title: `${pluralize('recurring merchant', count, { inclusive: true })} found`,
        description: 'Review them to add them to your list and calendar.',
        actions: [
          {
            text: 'Review',
            onPress() {
              // Closed by hand, or the toast could stay over the review screen for the rest of its
              // 10 seconds.
              outcome.close();
              push(RecurringReviewScreenRoute);
            },
          },
        ],
      });
    },
    onTimeoutReached: progress.close,
    onError: alertFailedWrite,
  });

  // Computed anew on each render, and nothing else here renders as time passes. That is what the
  // timer below is for.
  const waitText = getSearchDisabledTooltipText(currentSearch?.searchStartedAt, currentSearch?.searchNextAt);
  const isWaiting = !!waitText;
  // The number itself is never read. Raising it forces a render, which brings the wait text up to
  // date.
  const [, countDown] = useReducer((minutes: number) => minutes + 1, 0);
  // Depends on whether there is a wait and not on its text, so a change of wording does not
  // restart the minute. Once the text is gone, the cleanup stops the timer. The end of a wait may
  // show up to a minute late.
  useEffect(() => {
    if (!isWaiting) return undefined;
    const timer = setInterval(countDown, MS_PER_MINUTE);
    return () => clearInterval(timer);
  }, [isWaiting]);

  return { search, isSearching: isInProgress, waitText };
}
