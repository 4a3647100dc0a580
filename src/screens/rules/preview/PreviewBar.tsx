/*
 * Sums up the state of a rule's preview in one line. A finished result that can be acted on comes
 * first, as a pressable: a failure retries the query and a positive count opens the list. After
 * that comes the message about what is missing, and last the passive status text.
 */
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { countTransactions } from '@common/copy/transactions';
import { RulePreviewScreenRoute } from '../routes';
import type { RulePreview } from './useEditingRulePreview';

/** How many existing transactions the rule would change. A press lists them. */
export function PreviewBar({ preview, missing }: { preview: RulePreview; missing?: string }) {
  const { push } = useNavigation();
  const { isComplete, loading, error, totalCount = 0, refetch } = preview;

  // Waiting for `loading` to end keeps a count or an error from an earlier request from being
  // offered during a new one. A count of 0 falls through, since there would be nothing to list.
  if (isComplete && !loading && (error || totalCount > 0)) {
    return (
      <QelPressable
        aria-live="polite"
        onPress={() => (error ? void refetch() : push(RulePreviewScreenRoute))}
        className="-my-xs h-11 flex-row items-center justify-center gap-2xs active:opacity-60"
      >
        {error ? (
          <>
            <Icon name="alert-triangle" size={14} color="content.danger" />
            <QelText size="sm">Couldn't load the preview.</QelText>
            <QelText size="sm" weight="medium" color="link">
              Try again
            </QelText>
          </>
        ) : (
          <>
            <QelText size="sm" weight="medium" color="link">
              {`Would change ${countTransactions(totalCount)}`}
            </QelText>
            <Icon name="chevron-right" size={16} color="content.link" />
          </>
        )}
      </QelPressable>
    );
  }

  // Ranks above the status below, so while `missing` is set neither the spinner nor the hint to
  // complete the rule appears.
  if (missing) {
    return (
      <QelText role="alert" size="sm" color="danger" className="py-1 text-center">
        {missing}
      </QelText>
    );
  }

  // For a complete rule that isn't loading, this point is reached only without an error and with a
  // count of 0, which is what the first text says. While loading, the text isn't used.
  const text = isComplete ? 'No existing transaction would change' : 'Complete the rule to see what it would change';
  return (
    <QelView role="status" className="-my-xs h-11 flex-row items-center justify-center gap-xs">
      {loading && <QelSpinner size="xs" />}
      <QelText size="sm" color="secondary">
        {loading ? 'Looking for transactions...' : text}
      </QelText>
    </QelView>
  );
}
