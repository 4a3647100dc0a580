import { useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { buildBulkGoalSections, fromSavingsGoalIdValue, toSavingsGoalIdValue, type BulkGoalItem } from './bulkGoal';
import type { Goal } from './goalChoices';
import { ChoiceIcon, GoalPicture } from './GoalPicture';

type Props = {
  title?: string;
  /** The form's value; unset for no change. */
  currentValue?: string;
  onSelect: (savingsGoalId?: string) => void;
};

const renderIcon = ({ goal, iconKind }: BulkGoalItem<Goal>) =>
  goal ? <GoalPicture {...goal} /> : <ChoiceIcon name={iconKind === 'no-change' ? 'x-circle' : 'minus-circle'} />;

export function SelectBulkSavingsGoalScreen({ title = 'Select save up goal', currentValue, onSelect }: Props) {
  const { dismissModal } = useNavigation();
  const { data } = useQuery(GET_SAVINGS_GOALS, { fetchPolicy: 'cache-first' });
  const [chosen, setChosen] = useState(fromSavingsGoalIdValue(currentValue));

  function save() {
    onSelect(toSavingsGoalIdValue(chosen));
    dismissModal();
  }

  return (
    <Screen backgroundColor="background.page">
      <CloseBar title={title} />
      <PageBody>
        {buildBulkGoalSections(data?.savingsGoals ?? []).map((section) => (
          <View key={section.title} className="gap-xs">
            {!!section.title && (
              <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
                {section.title}
              </QelText>
            )}
            <View role="radiogroup">
              {section.data.map((item, index) => (
                <SelectableListItem
                  key={item.value}
                  title={item.title}
                  subtitle={item.subtitle}
                  icon={renderIcon(item)}
                  isSelected={item.value === chosen}
                  isFirst={index === 0}
                  isLast={index === section.data.length - 1}
                  onPress={() => setChosen(item.value)}
                />
              ))}
            </View>
          </View>
        ))}
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" onPress={save}>
          Save
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
