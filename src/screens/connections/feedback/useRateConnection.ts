/*
 * Turns a rating into feedback for `useFeedback`, adding the institution and data provider as
 * metadata. Success is tracked and resolves to true. Failure resolves to false, after being
 * reported and shown in a toast unless the app has already told of it.
 */
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite, isToldAppWide } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { FeedbackEventNames } from '@common/constants/analytics';
import type { Maybe } from '@common/lib/guards';
import { useFeedback } from './useFeedback';

export interface RatedAccount {
  id: string;
  dataProvider?: Maybe<string>;
  institution?: Maybe<{ name?: Maybe<string> }>;
  credential?: Maybe<{ institution?: Maybe<{ name?: Maybe<string> }> }>;
}

interface Rating {
  rating: 'positive' | 'negative';
  issues?: string[];
  comment?: string;
}

const FORM = { formName: 'account_details', formVersion: 'v1' };

/** Sends what a member thinks of an account's connection. Resolves to whether it has arrived; a failure is told. */
export function useRateConnection(account: RatedAccount) {
  const submit = useFeedback();
  const toast = useToast(QelToast);
  // The credential's institution steps in when the account has none of its own.
  const institutionName = (account.institution ?? account.credential?.institution)?.name || 'Unknown';
  const dataProvider = account.dataProvider || 'unknown';

  return async ({ rating, issues, comment }: Rating) => {
    // Empty parts are left out altogether: a thumbs up sends just `{ rating: 'positive' }`, and an
    // empty issue list adds no key.
    const answers = { rating, ...(issues?.length && { issues }), ...(comment && { comment }) };
    const metadata = { institutionName, dataProvider };
    // Clears the message of an earlier failure before trying again.
    toast.close();
    const result = await submit({ ...FORM, accountId: account.id, answers, metadata });
    if (result.success) {
      track(FeedbackEventNames.ConnectionStatusFeedbackSubmitted, { rating, issues, comment });
      return true;
    }
    if (isToldAppWide(result.cause)) return false;
    // The fixed fingerprint groups these failures together whatever their message; the tags tell
    // them apart.
    captureException(new Error(result.error, { cause: result.cause }), {
      fingerprint: ['connection-feedback-submission-failed'],
      tags: { formName: FORM.formName, accountId: account.id, institutionName, dataProvider, rating },
    });
    alertFailedWrite(result.cause, { toast, title: 'Failed to submit feedback', text: result.error });
    return false;
  };
}
