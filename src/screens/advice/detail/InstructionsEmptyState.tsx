/*
 * Fills the instructions card with an icon, a title and a line of text in one of two looks. The
 * caller's isCompleted picks the three together: true gives the check with the completed copy,
 * false the warning triangle with the copy for missing instructions.
 */
import { View } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { QelText } from '@/components/qel/QelText';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { StateIconCircle } from '../components/StateIconCircle';

const COPY = FOUND_MONEY_ADVICE.DETAIL_PAGE;

export function InstructionsEmptyState({ isCompleted }: { isCompleted: boolean }) {
  return (
    <Card largeTitleStyle title={COPY.INSTRUCTIONS}>
      <View className="items-center gap-2xs px-xl py-2xl">
        {isCompleted ? (
          <StateIconCircle icon="check" variant="success" />
        ) : (
          <StateIconCircle icon="alert-triangle" variant="danger" />
        )}
        <QelText weight="medium" className="mt-xs text-center">
          {isCompleted ? COPY.COMPLETED_TITLE : COPY.NO_INSTRUCTIONS_TITLE}
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          {isCompleted ? COPY.COMPLETED_DESCRIPTION : COPY.NO_INSTRUCTIONS_DESCRIPTION}
        </QelText>
      </View>
    </Card>
  );
}
