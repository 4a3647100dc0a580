/*
 * Tells that the planned contributions are custom and offers two ways on: opening the budget, with
 * a back button, to edit them there, or resetting the future ones. The reset is left entirely to
 * the caller's onReset, which runs on the press without a question from here.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetScreenRoute } from '@/screens/budget/routes';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';

const { TITLE, SUBTITLE } = SAVINGS_GOALS.CUSTOM_CONTRIBUTIONS;

/** In place of one monthly amount, where later months have amounts of their own. */
export function CustomContributionsCallout({ onReset }: { onReset: () => void }) {
  const { push } = useNavigation();
  return (
    <View className="gap-sm">
      <View>
        <QelText size="sm" weight="medium">
          {TITLE}
        </QelText>
        <QelText size="sm" color="secondary">
          {SUBTITLE}
        </QelText>
      </View>
      <QelButton onPress={() => push(BudgetScreenRoute, { backButton: true })}>Edit in budget</QelButton>
      <QelButton onPress={onReset}>Reset future planned contributions</QelButton>
    </View>
  );
}
