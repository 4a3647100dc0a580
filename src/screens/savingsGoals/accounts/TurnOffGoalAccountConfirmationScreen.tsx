/*
 * Lists how much each goal would lose from an account and, on confirmation, withdraws all of that
 * money. The account comes in as a prop, while the amounts come from a summary query over
 * accounts, from which the matching entry is picked. Confirming runs a single write, after which
 * the modal closes; a failure raises an alert and leaves it open. Cancelling closes it without
 * writing.
 */
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { RowGroup } from '@/components/forms/RowGroup';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import {
  SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY,
  WITHDRAW_ALL_GOAL_CONTRIBUTIONS_FROM_ACCOUNT_MUTATION,
} from '../shared/documents';
import { GoalImage } from '../shared/GoalImage';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getNonZeroGoalBalances } from '@common/lib/savingsGoals/amounts';
import type { GoalAccount } from './useAccountUseFullBalance';

/**
 * PROMPT is a function that takes the account's name; the others are shown as they are.
 */
const { PROMPT, DESCRIPTION, LOSSES_TITLE, CONFIRM, CANCEL } = SAVINGS_GOALS.TURN_OFF_ACCOUNT_MODAL;

/** Says what each goal loses before an account that holds goal money is switched off. */
export function TurnOffGoalAccountConfirmationScreen({ account }: { account: GoalAccount }) {
  const { dismissModal } = useNavigation();
  const { data, error, refetch } = useQuery(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY);
  // A failed load replaces the screen only when no summary is there at all, so a failed refresh
  // does not take away amounts already shown.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const withdrawAll = useWrite(WITHDRAW_ALL_GOAL_CONTRIBUTIONS_FROM_ACCOUNT_MUTATION);
  // Undefined while loading, and also when the summary has no entry for this account. In both
  // cases the list of losses is left out, while the loading area depends on data alone and so does
  // not linger in the second case.
  const summary = data?.goalAccountsAllocationSummary.find((item) => item.account.id === account.id);

  // Only positive balances are losses. Amounts of 300, 0 and -20 leave just the 300, which the row
  // below negates and shows as a loss of 300.
  const losses = getNonZeroGoalBalances(summary?.balancesByGoal).filter(({ amount }) => amount > 0);

  // The loading flag disables both buttons, so the withdrawal can neither be sent twice nor be
  // cancelled halfway.
  const [isTurningOff, turnOff] = useLoading(async () => {
    try {
      // Names only the account, not goals or amounts, so the list above informs the user but does
      // not determine what is withdrawn.
      await withdrawAll({ input: { accountId: account.id, includeInBudget: false } });
      // Reached only when the write has succeeded. There is no optimistic response here, so the
      // modal stays up until the server has answered.
      dismissModal();
    } catch (failure) {
      // Caught here so that the modal remains open and the user can try again or cancel.
      alertFailedWrite(failure);
    }
  });

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      <PageBody>
        <RowGroup>
          <View className="flex-row items-center gap-sm p-default">
            <BorderedAccountLogo account={account} size={40} />
            <View className="flex-1">
              <QelText weight="medium">{PROMPT(account.displayName)}</QelText>
              <QelText size="sm" color="secondary">
                {DESCRIPTION}
              </QelText>
            </View>
          </View>
        </RowGroup>
        {!data && <LoadingArea />}
        {summary && (
          <RowGroup isList title={LOSSES_TITLE}>
            {losses.map(({ goal, amount }) => (
              <View
                key={goal.id}
                className="flex-row items-center gap-sm border-b border-divider-primary bg-background-primary p-default"
              >
                <GoalImage
                  imageStorageProvider={goal.imageStorageProvider}
                  imageStorageProviderId={goal.imageStorageProviderId}
                  showGradient={false}
                  className="size-10 rounded-xs bg-background-secondary"
                />
                <QelText numberOfLines={2} className="flex-1">
                  {goal.name}
                </QelText>
                <QelText weight="medium" color="danger" className="tabular-nums">
                  {formatCurrency(-amount)}
                </QelText>
              </View>
            ))}
          </RowGroup>
        )}
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" isLoading={isTurningOff} disabled={isTurningOff} onPress={turnOff}>
          {CONFIRM}
        </QelButton>
        <QelButton size="lg" disabled={isTurningOff} onPress={dismissModal}>
          {CANCEL}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
