/*
 * Lets the user pick one savings goal, no goal or no change for many transactions at once. The
 * choice stays local until Save hands it to the caller in the form's own terms and closes the
 * modal, so closing it in another way reports nothing.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { ChoiceGroup } from '../components/ChoiceGroup';
import { ChoiceIcon, GoalPicture } from '../components/GoalPicture';
import { buildBulkGoalSections, fromSavingsGoalIdValue, toSavingsGoalIdValue, type BulkGoalItem } from './bulkGoal';
import type { Goal } from './goalChoices';

type Props = {
  title?: string;
  /** The form's value; unset for no change. */
  currentValue?: string;
  /**
   * Gets undefined for no change. For no goal it gets the label that stands for it, not an empty
   * value.
   */
  onSelect: (savingsGoalId?: string) => void;
};

/**
 * The icon kind matters for the two choices without a goal.
 */
const renderIcon = ({ goal, iconKind }: Pick<BulkGoalItem<Goal>, 'goal' | 'iconKind'>) =>
  goal ? <GoalPicture {...goal} /> : <ChoiceIcon name={iconKind === 'no-change' ? 'x-circle' : 'minus-circle'} />;

export function SelectBulkSavingsGoalScreen({ title = 'Select save up goal', currentValue, onSelect }: Props) {
  const { dismissModal } = useNavigation();
  const { data } = useQuery(GET_SAVINGS_GOALS, { fetchPolicy: 'cache-first' });
  // The form's value is read once, when the screen opens. The list needs a real value for every
  // row, so an unset one becomes the "No change" value here and is turned back in save.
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
          <ChoiceGroup
            key={section.title}
            title={section.title}
            options={section.data.map(({ goal, iconKind, ...option }) => ({
              ...option,
              icon: renderIcon({ goal, iconKind }),
            }))}
            selectedValue={chosen}
            onPress={setChosen}
          />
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
