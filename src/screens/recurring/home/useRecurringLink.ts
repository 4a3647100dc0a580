/*
 * Waits for a deep link to the recurring screen to turn up in the store, takes it out and does
 * what its query asks for. The effect does the taking and follow the acting. Marking a statement
 * goes through a question first, then through markStatement, which reports success or failure.
 * Links with another path stay in the store untouched.
 */
import { useEffect } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch, useSelector } from '@/state/hooks';
import { getOpenedDeepLink } from '@/state/linking/selectors';
import { setOpenedDeepLink, type DeepLink } from '@/state/linking/slice';
import { useStatementOperations } from '../billSync/useStatementOperations';
import { SET_UP_BILL_SYNC_EDUCATION } from '../education/contents';
import { EducationModalRoute, RecurringScreenRoute } from '../routes';

/** Short for "bill-tracking education". */
const BILL_TRACKING_EDUCATION_QUERY_PARAM = 'bte';

const isForRecurring = (link: DeepLink | null) => link?.path === RecurringScreenRoute.path;

/** Does what a link to the screen asks for, once: explain bill sync, or mark a statement as paid after a question. */
export function useRecurringLink() {
  const dispatch = useDispatch();
  const { showModal } = useNavigation();
  const { markPaid } = useStatementOperations();
  const toast = useToast(QelToast);
  const link = useSelector(getOpenedDeepLink);

  async function markStatement(statementId: string) {
    try {
      await markPaid(statementId, true);
    } catch (error) {
      // The return keeps a failed write from going on to the success toast. As the error ends
      // here, the caller can drop the promise.
      return alertFailedWrite(error);
    }
    // It may be one of another month than the shown one.
    toast.open({ variant: 'success', title: 'Statement marked as paid' });
  }

  // The two requests do not exclude each other: a query with both bte=true and markAsPaid opens
  // the explanation and then asks the question. Query values are text, hence the comparison with
  // 'true'. A missing or empty statement id ends it without a question.
  const follow = useStableCallback(({ query }: DeepLink) => {
    if (query[BILL_TRACKING_EDUCATION_QUERY_PARAM] === 'true') {
      showModal(EducationModalRoute, SET_UP_BILL_SYNC_EDUCATION);
    }
    const statementId = query.markAsPaid;
    if (!statementId) return;
    showAlert('Mark this statement as paid?', 'You can mark it as unpaid again at any time.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Mark as paid', onPress: () => void markStatement(statementId) },
    ]);
  });

  useEffect(() => {
    if (!link || !isForRecurring(link)) return;
    // Cleared before it is followed, so the next run of the effect finds null and stops. Left in
    // the store, the same link would be followed again when the screen is next mounted. The
    // callback is stable, so a plain render does not run the effect.
    dispatch(setOpenedDeepLink(null));
    follow(link);
  }, [link, dispatch, follow]);
}
