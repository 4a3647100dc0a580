import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { RECURRING } from '@common/copy/recurring';
import {
  Common_MarkAsNotRecurringDocument as MARK_STREAM_AS_NOT_RECURRING,
  Common_ReviewStreamDocument as REVIEW_STREAM,
  RecurringStreamReviewStatus,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

/** Longer than other toasts, since it is the way back to years of history. */
const TIMEOUT_MS = 10_000;

const MERCHANT_WORDS = {
  title: RECURRING.MARK_NOT_RECURRING_TOAST_TITLE,
  description: RECURRING.MARK_NOT_RECURRING_TOAST_SUBTITLE,
};
const CARD_WORDS = {
  title: 'Marked as not recurring',
  description: 'Its bills no longer show on your recurring calendar.',
};
const ONE_OF_SEVERAL_WORDS = {
  title: 'Marked as not recurring',
  description: 'What else is recurring at this merchant stays as it is.',
};

interface Ended {
  streamId: string;
  /** The synced bill of a card or loan. */
  isCard?: boolean;
  /** Its merchant has others. */
  isOneOfSeveral?: boolean;
  /** What it was before; approved unless it says otherwise. */
  reviewStatus?: Maybe<RecurringStreamReviewStatus>;
  onUndone?: () => void;
}

/** Tells that something isn't recurring any more. "Undo" brings it back with its whole past. */
export function useNotRecurringToast() {
  const review = useWrite(REVIEW_STREAM);
  const toast = useToast(QelToast, { timeout: TIMEOUT_MS });

  return ({ streamId, isCard, isOneOfSeveral, reviewStatus, onUndone }: Ended) => {
    async function undo() {
      toast.close();
      const input = { streamId, reviewStatus: reviewStatus ?? RecurringStreamReviewStatus.APPROVED };
      try {
        await review({ input });
      } catch (error) {
        return alertFailedWrite(error);
      }
      onUndone?.();
    }
    toast.open({
      variant: 'success',
      ...(isCard ? CARD_WORDS : isOneOfSeveral ? ONE_OF_SEVERAL_WORDS : MERCHANT_WORDS),
      actions: [{ text: 'Undo', onPress: () => void undo() }],
    });
  };
}

/** Ends a stream and says so. Later searches won't find it again. Resolves to whether it was done. */
export function useMarkAsNotRecurring() {
  const mark = useWrite(MARK_STREAM_AS_NOT_RECURRING);
  const tell = useNotRecurringToast();

  return async (ended: Ended) => {
    try {
      await mark({ streamId: ended.streamId });
    } catch (error) {
      alertFailedWrite(error);
      return false;
    }
    tell(ended);
    return true;
  };
}
