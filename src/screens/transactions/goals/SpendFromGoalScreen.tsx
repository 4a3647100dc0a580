/*
 * Lets the user pick a goal for a transaction and, where the spending needs it, the account to
 * reconcile it with. The actions hook holds the selection and the options, while this screen
 * checks the account, stores the link and reports the choice. Save runs in that order and goes
 * back at the end, so a missing account or a failed write leaves the screen open.
 */
import { useLayoutEffect, useRef, useState, type ComponentRef } from 'react';
import { View, type ScrollView as NativeScrollView } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { ListSelectionScreen } from '@/components/routes';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { logAPIError } from '@/lib/errors/reporting';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { layer } from '@/navigation/layer/commands';
import { useNavigation } from '@/navigation/useNavigation';
import { TRY_LATER } from '@common/copy/general';
import { CategoryGroupType } from '@common/generated/graphql';
import { DEFAULT_NO_GOAL_LABEL, SPENDING_COUNTS_TWICE } from '@common/lib/savingsGoals/linking';
import { ChoiceGroup } from '../components/ChoiceGroup';
import { ChoiceIcon } from '../components/GoalPicture';
import { AccountSelectionField } from './AccountSelectionField';
import { useLinkTransactionToGoal } from './useLinkTransactionToGoal';
import type { GoalChoice } from './useSpendFromGoalField';
import { useSpendFromGoalActions, type SpendFromGoalOptions } from './useSpendFromGoalActions';

/**
 * The value of the "no goal" row, because a row needs a text where the selection holds null.
 * chooseGoal turns it back into null, so it isn't stored.
 */
const NO_GOAL_VALUE = 'no-goal';
const ACCOUNT_REQUIRED = 'An account to reconcile external goal spending is required.';

type Props = SpendFromGoalOptions & {
  /** The screen's title, unless the transaction is spending. */
  label?: string;
  /** Told after a save, with an empty text for none. */
  onSave?: (choice: GoalChoice) => void;
  /** Stores nothing, and only reports the choice. */
  skipLinking?: boolean;
};

/** Chooses the goal that a transaction belongs to. */
export function SpendFromGoalScreen({ label, onSave, skipLinking = false, ...transaction }: Props) {
  const { goBack, showModal, componentId } = useNavigation();
  // Without a label the title is left as it is.
  useLayoutEffect(() => {
    if (label) layer.mergeOptions(componentId, { topBar: { title: { text: label } } });
  }, [componentId, label]);
  const scrollView = useRef<ComponentRef<typeof NativeScrollView>>(null);
  const [accountError, setAccountError] = useState<string>();
  const actions = useSpendFromGoalActions(transaction);
  const linkTransaction = useLinkTransactionToGoal(transaction);
  const { screenError } = useScreenRetry({ error: actions.error, retryFn: actions.refetch });
  const { selectedGoalId, selectedAccountId, shouldShowReconciliationField: isAccountNeeded } = actions;
  const { initialSavingsGoalId } = transaction;
  // Kept from the first render, so new props during the visit don't change the values that the
  // submission starts from.
  const [opened] = useState({ goalId: initialSavingsGoalId ?? null, accountId: transaction.initialAccountId });
  const submission = useSubmission(opened);

  // An account belongs to the choice of one goal, so each press clears it first. Pressing the
  // selected goal again deselects it: with "car" selected, pressing "car" gives null.
  function chooseGoal(value: string) {
    actions.setSelectedAccountId(undefined);
    actions.setSelectedGoalId(value === NO_GOAL_VALUE || value === selectedGoalId ? null : value);
  }

  const openAccounts = () =>
    showModal(ListSelectionScreen, {
      title: 'Select account',
      sections: [{ title: 'Accounts', data: actions.accountOptions }],
      selectedValue: selectedAccountId,
      // Clears the message at once, without waiting for the next save.
      onSelect({ value }) {
        setAccountError(undefined);
        actions.setSelectedAccountId(value);
      },
    });

  const [isSaving, save] = useLoading(async () => {
    setAccountError(undefined);
    // The account field is the last one in the scroll view, so scrolling to the end brings its
    // error into sight. Returning here means nothing is stored or reported.
    if (isAccountNeeded && !selectedAccountId) {
      scrollView.current?.scrollToEnd({ animated: true });
      setAccountError(ACCOUNT_REQUIRED);
      return;
    }
    const goalId = selectedGoalId ?? null;
    // An account that is left over but no longer asked for isn't sent.
    const accountId = isAccountNeeded ? selectedAccountId : undefined;
    try {
      await submission.run({ goalId, accountId }, async (stored) => {
        // Without an account, the same goal is enough to count as unchanged. If "car" is stored
        // with "savings", then "car" without an account sends nothing, while "car" with "card"
        // links again.
        const isUnchanged = goalId === stored.goalId && (!accountId || accountId === stored.accountId);
        if (!skipLinking && !isUnchanged) await linkTransaction(goalId, accountId);
      });
      // Reached when the submission went through, also when nothing had to be sent. The caller
      // gets empty texts where the values here are null or undefined.
      onSave?.({ goalId: goalId ?? '', accountId: accountId ?? '' });
      goBack();
    } catch (failure) {
      // A failure skips both the report and going back, so the user can try again with the same
      // selection.
      logAPIError(failure);
      alertFailedWrite(failure, TRY_LATER);
    }
  });

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      <ScrollView ref={scrollView} className="flex-1">
        <View className="w-full max-w-form gap-default self-center p-gutter pb-3xl">
          {actions.isLoading && <LoadingArea />}
          {!!initialSavingsGoalId && (
            <ChoiceGroup
              options={[
                { value: NO_GOAL_VALUE, title: DEFAULT_NO_GOAL_LABEL, icon: <ChoiceIcon name="minus-circle" /> },
              ]}
              selectedValue={selectedGoalId ?? NO_GOAL_VALUE}
              onPress={chooseGoal}
            />
          )}
          {actions.goalOptions.length > 0 && (
            <ChoiceGroup
              title="Goals"
              options={actions.goalOptions}
              selectedValue={selectedGoalId}
              onPress={chooseGoal}
            />
          )}
          {actions.goalOptions.length > 0 && transaction.categoryGroupType === CategoryGroupType.EXPENSE && (
            <QelText size="sm" color="secondary" className="px-default">
              {SPENDING_COUNTS_TWICE}
            </QelText>
          )}
          {!actions.isLoading && actions.goalOptions.length === 0 && (
            <Empty icon="target" title="No goals yet" subtitle="Your savings goals will show up here." />
          )}
          {isAccountNeeded && (
            <AccountSelectionField
              account={actions.selectedAccountOption}
              error={accountError}
              onPress={openAccounts}
            />
          )}
        </View>
      </ScrollView>
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSaving}
          disabled={isSaving || actions.isLoading}
          onPress={save}
        >
          Save
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
