/*
 * Shows the choices for one side of an allocation, grouped under headings. The form that opens it
 * passes in the groups and a callback, and a press gives the option to that callback before the
 * modal closes. The form's values change solely through the callback.
 */
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { Maybe } from '@common/lib/guards';
import {
  getGoalIdOf,
  type AllocationListType,
  type GoalAllocationOption,
  type GoalAllocationOptionGroup,
} from '@common/lib/savingsGoals/allocationOptions';
import { EditGoalAccountsScreenRoute, GoalAllocationScreenRoute } from '../routes';
import { GoalAllocationAccountsEmptyState } from './GoalAllocationAccountsEmptyState';
import { GoalAllocationSelectList } from './GoalAllocationSelectList';

type Props = {
  selectListType?: AllocationListType;
  /**
   * Fixed by the caller when the modal opens, labels included.
   */
  groups?: readonly GoalAllocationOptionGroup[];
  /** Where the money comes from, while it is chosen where it goes. */
  fromValue?: Maybe<GoalAllocationOption>;
  selectedValue?: Maybe<string>;
  /**
   * Its absence also decides that the notice with a way to a new allocation is shown.
   */
  onPress?: (option: GoalAllocationOption) => void;
};

export function GoalAllocationSelectScreen(props: Props) {
  const { selectListType = 'from', groups = [], fromValue, selectedValue, onPress } = props;
  const { dismissModal, push, showModal } = useNavigation();

  // The callback runs before the modal closes, because the form looks at its values on return to
  // decide whether the amount should take the focus.
  function choose(option: GoalAllocationOption) {
    onPress?.(option);
    dismissModal();
  }

  // This list closes first, so leaving the account editor leads back to the allocation and not to
  // groups that were built before the accounts changed.
  function openAccounts() {
    dismissModal();
    showModal(EditGoalAccountsScreenRoute);
  }

  return (
    <Screen backgroundColor="background.page">
      <CloseBar title={`Goal allocation ${selectListType}`} />
      <PageBody>
        {/* The screen was opened by its address, and there is no allocation to choose for. */}
        {!onPress && (
          <Empty
            icon="target"
            title="Nothing to choose yet"
            subtitle="The accounts and goals to choose from are part of an allocation."
            buttonTitle={SAVINGS_GOALS.ALLOCATE_FUNDS}
            onPressButton={() => push(GoalAllocationScreenRoute)}
          />
        )}
        {groups.map(({ label, options }) => {
          // An empty group disappears, heading and all, unless its label is "accounts" in upper or
          // lower case. An empty "Goals" group renders nothing, while an empty "Accounts" group
          // keeps its heading and explains how to turn accounts on. The check reads the displayed
          // label, so rewording that label also switches off the explanation.
          const isEmpty = options.length === 0;
          if (isEmpty && label.toLowerCase() !== 'accounts') return null;
          return (
            <View key={label} className="gap-xs">
              <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
                {label}
              </QelText>
              {isEmpty ? (
                <GoalAllocationAccountsEmptyState onOpenEditAccounts={openAccounts} />
              ) : (
                <GoalAllocationSelectList
                  options={options}
                  selectListType={selectListType}
                  fromGoalId={getGoalIdOf(fromValue)}
                  selectedValue={selectedValue}
                  onPress={choose}
                />
              )}
            </View>
          );
        })}
      </PageBody>
    </Screen>
  );
}
