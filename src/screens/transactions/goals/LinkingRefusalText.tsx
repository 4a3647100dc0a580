/*
 * Writes out the message of a refused link in small text. A positive transaction that isn't
 * supported also gets a link to the help page on refunds.
 */
import { InlineLink } from '@/components/kit/text/InlineLink';
import { Text } from '@/components/kit/text/Text';
import { openURL } from '@/lib/links/openURL';
import { HELP_CENTER_GOALS_V3_REFUNDS_URL } from '@common/constants/urls';
import { GoalLinkingSelectErrorType } from '@common/rules/savingsGoals';
import type { LinkingRefusal } from './useTransactionGoal';

/** Why a transaction can't have a goal. For a refund there is more to read. */
export function LinkingRefusalText({ refusal }: { refusal: LinkingRefusal }) {
  // The link's handler discards the promise of opening the page with void, so nothing here waits
  // for it or handles its failure.
  return (
    <Text size="xsmall" color="content.secondary">
      {refusal.errorMessage}
      {refusal.errorType === GoalLinkingSelectErrorType.POSITIVE_TRANSACTION_NOT_SUPPORTED && (
        <>
          {' '}
          <InlineLink size="xsmall" color="content.link" onPress={() => void openURL(HELP_CENTER_GOALS_V3_REFUNDS_URL)}>
            Learn more about how to handle refunds in goals.
          </InlineLink>
        </>
      )}
    </Text>
  );
}
