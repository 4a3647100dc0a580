/*
 * Lets the user say how much of the new goal is already sitting in which accounts, and sends what
 * changed. The accounts are queried apart from the goal, and the form mounts once both are there,
 * because it takes its starting state from them. From then on edits live in local state, while the
 * loaded entries keep deciding what is available and which accounts can be added. On Continue the
 * edits become one share per account, are compared with the stored shares, and the differences are
 * sent in order.
 */
import { useState } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelPlusIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { QelView } from '@/components/qel/QelView';
import { useToast } from '@/components/qel/useToast';
import { ListSelectionScreen } from '@/components/routes';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import {
  CREATE_INITIAL_CONTRIBUTIONS_MUTATION,
  SAVINGS_GOAL_ACCOUNT_INITIAL_CONTRIBUTIONS_QUERY,
} from '../shared/documents';
import { TRY_LATER } from '@common/copy/general';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { getGoalAccountSections } from '@common/lib/savingsGoals/goalAccounts';
import { SavingsGoalPreviewCard } from '../components/SavingsGoalPreviewCard';
import { AddSavingsGoalBudgetScreenRoute } from '../routes';
import { AddGoalStep, GOAL_CARD_SKELETON } from './AddGoalStep';
import { ContributionAccountCard } from './ContributionAccountCard';
import {
  canFund,
  getAvailable,
  getChangedContributions,
  getSavedContributions,
  getShares,
  type FundingAccount,
  type InitialContribution,
} from './initialContributions';

/**
 * The grouping works on bare accounts, so the entries are unwrapped first. The account's id is the
 * value of a row, which is what comes back on selection.
 */
const getAccountSelectionSections = (entries: readonly FundingAccount[]) =>
  getGoalAccountSections(entries.map(({ account }) => account)).map(({ title, accounts }) => ({
    title,
    data: accounts.map((account) => ({
      title: account.displayName,
      subtitle: `Current balance: ${formatCurrency(account.displayBalance)}`,
      value: account.id,
      icon: <BorderedAccountLogo account={account} size={40} />,
    })),
  }));

/**
 * Keeps an ordered list of contributions for the chosen accounts and offers the remaining ones
 * that can fund the goal.
 */
function Contributions({ goal, entries }: { goal: GoalSummaryFieldsFragment; entries: readonly FundingAccount[] }) {
  const { push, showModal } = useNavigation();
  const toast = useToast(QelToast);
  const saveContribution = useWrite(CREATE_INITIAL_CONTRIBUTIONS_MUTATION);
  // Computed once, on the first render. Entries that are reloaded later do not overwrite what the
  // user has entered meanwhile.
  const [saved] = useState(() => getSavedContributions(entries, goal.id));
  // Unlike the saved list, this has a share for every loaded account, with zero for those that
  // give nothing. It is what the submission starts from when it works out what is stored.
  const [opened] = useState(() => getShares(entries, saved));
  const [contributions, setContributions] = useState(saved);
  const submission = useSubmission(opened);

  // A contribution whose account is no longer among the entries drops out here and gets no card.
  // It is not sent either, since the shares are built from the entries.
  const chosen = contributions.flatMap((contribution) => {
    const entry = entries.find(({ account }) => account.id === contribution.accountId);
    return entry ? [{ entry, contribution }] : [];
  });
  // An account that is already chosen is left out, which keeps the account ids in the list unique.
  // Changing and removing rely on that, as they find a contribution by its account id.
  const candidates = entries.filter(
    (entry) => canFund(entry, goal.id) && !chosen.some(({ entry: { account } }) => account.id === entry.account.id),
  );
  // A whole balance cannot be too much, so its amount is not looked at. With 100 available, 100
  // passes and 100.01 blocks Continue.
  const isTooMuch = chosen.some(
    ({ entry, contribution }) => !contribution.useEntireBalance && contribution.amount > getAvailable(entry, goal.id),
  );

  const addAccount = () =>
    showModal(ListSelectionScreen, {
      title: 'Select an account',
      sections: getAccountSelectionSections(candidates),
      // A new account starts with the same share as one that was not chosen. If the amount stays
      // at 0, there is nothing to send for it.
      onSelect: ({ value }) =>
        setContributions((latest) => [...latest, { accountId: value, amount: 0, useEntireBalance: false }]),
    });
  // Replaces the contribution in its place, so the cards keep their order while the user types.
  const change = (changed: InitialContribution) =>
    setContributions((latest) => latest.map((old) => (old.accountId === changed.accountId ? changed : old)));
  // Nothing is written yet. On saving, the account still gets a zero share, and if 50 was stored
  // for it, that difference is what takes the money back.
  const remove = (accountId: string) =>
    setContributions((latest) => latest.filter((contribution) => contribution.accountId !== accountId));

  // Keeps the order it is given, in which accounts that give up their share come first. A write
  // that throws ends the loop, so the accounts after it are not sent.
  async function send(changed: readonly InitialContribution[]) {
    // One after another, since what one account brings in changes what the goal still needs.
    for (const { accountId, amount, useEntireBalance } of changed) {
      // The amount is null when the whole balance goes to the goal, so a figure typed before the
      // box was ticked is not sent along.
      const { userNotice } = await saveContribution({
        input: {
          accountId,
          contributedGoals: [
            {
              goalId: goal.id,
              contributionAmount: useEntireBalance ? null : amount,
              useEntireBalance,
              overrideInitialContribution: true,
            },
          ],
        },
      });
      // A notice is no failure: it is shown, and the next account follows.
      if (userNotice) toast.open({ title: userNotice });
    }
  }

  const [isSaving, save] = useLoading(async () => {
    const shares = getShares(entries, contributions);
    // The comparison is made inside the callback because it needs the stored shares that the
    // submission passes in. For an account stored with 50 and entered with 80, the 80 is sent as
    // the new amount, not the 30 between them.
    await submission.run(shares, (stored) => send(getChangedContributions(shares, stored)));
    // Runs also when nothing changed, so a user without any savings so far can simply continue.
    push(AddSavingsGoalBudgetScreenRoute, { goalId: goal.id });
  });

  return (
    <>
      <PageBody isHeld={isSaving}>
        <SavingsGoalPreviewCard showEditTargetButton goal={goal} />
        <QelView>
          <QelText role="heading" aria-level={1} size="lg" weight="medium">
            What have you saved so far?
          </QelText>
          <QelText size="sm" color="secondary">
            Choose the accounts that already hold money for this goal. You can also do this later.
          </QelText>
        </QelView>
        {chosen.map(({ entry, contribution }) => (
          <ContributionAccountCard
            key={entry.account.id}
            entry={entry}
            goalId={goal.id}
            contribution={contribution}
            onChange={change}
            onRemove={() => remove(entry.account.id)}
          />
        ))}
        {candidates.length > 0 && (
          <QelButton size="md" icon={<QelPlusIcon />} onPress={addAccount}>
            Add account
          </QelButton>
        )}
      </PageBody>
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSaving}
          disabled={isSaving || isTooMuch}
          onPress={() => save().catch((error: unknown) => alertFailedWrite(error, TRY_LATER))}
        >
          Continue
        </QelButton>
      </PageFooter>
    </>
  );
}

/** The third step of adding a goal: the money that is there already. */
export function AddSavingsGoalContributionsScreen({ goalId }: { goalId: string }) {
  const { data, error, refetch } = useQuery(SAVINGS_GOAL_ACCOUNT_INITIAL_CONTRIBUTIONS_QUERY);
  useReloadOn(['goals'], refetch);
  // As with the goal, a failed reload does not take away accounts that are already loaded.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: refetch,
    description: ERROR_MESSAGES.ACCOUNTS,
  });
  // Called by the goal step once it has a goal. Errors and loading of the accounts are therefore
  // shown below its bar, and Exit stays within reach.
  function renderContent(goal: GoalSummaryFieldsFragment) {
    if (screenError) return <ErrorScreen screenError={screenError} />;
    if (!data) return GOAL_CARD_SKELETON;
    // Must not be rendered before the data is there: the form reads its starting state from the
    // entries once, and an empty list at that moment would hide what is saved.
    return <Contributions goal={goal} entries={data.goalAccountsForInitialContribution} />;
  }
  return (
    <AddGoalStep goalId={goalId} skeleton={GOAL_CARD_SKELETON}>
      {renderContent}
    </AddGoalStep>
  );
}
