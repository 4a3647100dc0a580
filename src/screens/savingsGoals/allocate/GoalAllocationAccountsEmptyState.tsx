/*
 * Renders a card shown where a list of accounts would be empty: a sentence with a link in its
 * middle, then a secondary note. The link does not navigate itself but calls back to the parent.
 */
import { View } from 'react-native';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { Text } from '@/components/kit/text/Text';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';

/**
 * The sentence below puts a full stop straight after TITLE, so this copy must not end in one.
 */
const { TITLE, NOTE } = SAVINGS_GOALS.GOAL_ALLOCATION.EMPTY;

export function GoalAllocationAccountsEmptyState({ onOpenEditAccounts }: { onOpenEditAccounts: () => void }) {
  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default">
      <Text size="small">
        {`${TITLE}. Check your `}
        <InlineLink
          size="small"
          color="content.link"
          style={{ textDecorationLine: 'underline' }}
          onPress={onOpenEditAccounts}
        >
          goal accounts
        </InlineLink>
        {" and turn on the account(s) you'd like to use."}
      </Text>
      <Text size="small" color="content.secondary">
        {NOTE}
      </Text>
    </View>
  );
}
