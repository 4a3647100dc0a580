/*
 * Asks for confirmation before a goal is archived. The screen loads the goal by its id, then shows
 * its summary, what archiving does and the accounts that hold money for it. Goal and accounts are
 * drawn through the same `SummaryCard`, which knows nothing of either. The archiving itself is
 * left to `useArchiveGoalFlow`, whose result decides whether the screen goes back. As long as
 * there is no goal, a loading area takes the place of the content.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { InformationItem, InformationList } from '@/components/kit/lists/InformationList';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import { GoalImage } from '../shared/GoalImage';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';
import { useArchiveGoalFlow } from './useArchiveGoalFlow';

const { WHAT_HAPPENS_HEADING, WHAT_HAPPENS_POINTS, FUNDS_HEADING, EMPTY_ALLOCATIONS, CONFIRM } =
  SAVINGS_GOALS.ARCHIVE_CONFIRMATION;

interface CardProps {
  picture: ReactNode;
  title: string;
  amount: number;
  /** Under the title. */
  children: ReactNode;
  /** Under the amount. */
  caption: string;
}

/**
 * Two lines beside the picture: title against amount, then `children` against `caption`. The title
 * may shrink and is cut after two lines, while the amount may not shrink, so a long name cannot
 * squeeze the figure.
 */
const SummaryCard = ({ picture, title, amount, children, caption }: CardProps) => (
  <View className="flex-row items-center gap-sm border-b border-divider-primary bg-background-primary p-default">
    {picture}
    <View className="flex-1 gap-2xs">
      <View className="flex-row justify-between gap-sm">
        <QelText weight="medium" numberOfLines={2} className="shrink">
          {title}
        </QelText>
        <QelText className="tabular-nums">{formatCurrency(amount)}</QelText>
      </View>
      <View className="flex-row items-start justify-between gap-sm">
        <View className="shrink flex-row flex-wrap items-center gap-x-xs gap-y-2xs">{children}</View>
        <QelText size="sm" color="secondary" className="shrink text-right">
          {caption}
        </QelText>
      </View>
    </View>
  </View>
);

/**
 * The amount here is `currentBalance`. The settings form shows `netContribution` as the sum saved,
 * so the two screens need not show the same figure for one goal.
 */
const GoalSummaryCard = ({ goal }: { goal: GoalSummaryFieldsFragment }) => (
  <SummaryCard
    picture={
      <GoalImage {...goal} size="medium" showGradient={false} className="size-10 rounded-xs bg-background-secondary" />
    }
    title={goal.name}
    amount={goal.currentBalance}
    caption="Total allocated"
  >
    <SavingsGoalStatusPill goal={goal} />
    <QelText size="sm" color="secondary" numberOfLines={1} className="shrink">
      {goal.targetDate ? isoDateToAbbreviatedMonthAndFullYear(goal.targetDate) : 'No target date'}
    </QelText>
  </SummaryCard>
);

/**
 * Taken from the element type of the generated fragment, so the card's props follow the GraphQL
 * selection when that changes.
 */
type Allocation = GoalSummaryFieldsFragment['allocationAmountsByAccount'][number];

/**
 * The amount is this goal's part of the account's money, as listed on the goal, and not the
 * balance of the account.
 */
const AccountAllocationCard = ({ allocation: { account, totalAmount } }: { allocation: Allocation }) => (
  <SummaryCard
    picture={<BorderedAccountLogo account={account} size={40} />}
    title={account.displayName}
    amount={totalAmount}
    caption="Allocated"
  >
    <QelText size="sm" color="secondary" numberOfLines={1} className="shrink">
      {account.subtype.display}
    </QelText>
  </SummaryCard>
);

/** Says what archiving a goal does, and to which funds, before it is done. */
export function ArchiveGoalConfirmationScreen({ goalId }: { goalId: string }) {
  const { goBack } = useNavigation();
  // With `cache-first`, a goal that is already in the cache appears without a request; the network
  // is asked only if the cache cannot answer.
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, {
    variables: { id: goalId },
    fetchPolicy: 'cache-first',
  });
  const goal = data?.savingsGoal;
  // `error ?? data` covers two failures: a query that failed, and an answer whose `savingsGoal` is
  // null, where `data` itself is truthy. During loading both are undefined, so nothing is
  // reported. Once a goal is present, `!goal` is false and a later error does not replace the
  // content.
  const { screenError } = useScreenRetry({
    error: !goal && (error ?? data),
    retryFn: refetch,
    description: ERROR_MESSAGES.GOAL_DETAIL,
  });
  // `archiveSavingsGoal` resolves to a flag, and the button goes back only if it is truthy;
  // otherwise the screen stays open for another try. While `isArchiving` is set the button is
  // disabled, which keeps a second tap from starting the mutation again.
  const { isArchiving, archiveSavingsGoal } = useArchiveGoalFlow(goalId);
  // Accounts without money for this goal are left out: amounts of 200, 0 and 75 leave two cards.
  // The list is also empty before the goal has loaded, but the text for an empty list cannot show
  // then, because the whole body waits for the goal.
  const allocations = goal?.allocationAmountsByAccount.filter(({ totalAmount }) => totalAmount > 0) ?? [];

  return (
    <Screen screenError={screenError}>
      {goal ? (
        <>
          <PageBody>
            <RowGroup>
              <GoalSummaryCard goal={goal} />
            </RowGroup>
            <InformationList title={WHAT_HAPPENS_HEADING}>
              {WHAT_HAPPENS_POINTS.map(({ icon, text }) => (
                <InformationItem key={icon} iconName={icon}>
                  {text}
                </InformationItem>
              ))}
            </InformationList>
            <RowGroup isList title={FUNDS_HEADING}>
              {allocations.map((allocation) => (
                <AccountAllocationCard key={allocation.account.id} allocation={allocation} />
              ))}
              {allocations.length === 0 && (
                <QelText size="sm" color="secondary" className="bg-background-primary p-default">
                  {EMPTY_ALLOCATIONS}
                </QelText>
              )}
            </RowGroup>
          </PageBody>
          <PageFooter>
            <QelButton
              variant="primary"
              size="lg"
              isLoading={isArchiving}
              disabled={isArchiving}
              onPress={() => void archiveSavingsGoal().then((isDone) => isDone && goBack())}
            >
              {CONFIRM}
            </QelButton>
          </PageFooter>
        </>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
