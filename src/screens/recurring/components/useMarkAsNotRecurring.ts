/*
 * Runs the mutation that marks a stream as not recurring, then confirms it with a toast. A failed
 * write goes to the shared alert instead.
 */
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { RECURRING } from '@common/copy/recurring';
import { Common_MarkAsNotRecurringDocument } from '@common/generated/graphql';

/** Gives a function that ends a stream and says so. Later searches won't find it again. */
export function useMarkAsNotRecurring() {
  const mark = useWrite(Common_MarkAsNotRecurringDocument);
  const toast = useToast(QelToast);

  return async (streamId: string) => {
    try {
      await mark({ streamId });
    } catch (error) {
      // Returning here keeps the success toast from following a failure. The error is handled at
      // this point, so the caller can't tell the two outcomes apart by a rejection.
      return alertFailedWrite(error);
    }
    toast.open({
      variant: 'success',
      title: RECURRING.MARK_NOT_RECURRING_TOAST_TITLE,
      description: RECURRING.MARK_NOT_RECURRING_TOAST_SUBTITLE,
    });
  };
}
