/*
 * Sends the linking and unlinking of accounts as one goal update, and adjusts the cached accounts
 * along with it. Failures are caught and shown here, so callers need not await or catch.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Common_UpdateSavingsGoalAccountLinkDocument as UPDATE_SAVINGS_GOAL_ACCOUNT_LINK_MUTATION,
  type UpdateSavingsGoalInput,
} from '@common/generated/graphql';

type Links = Pick<UpdateSavingsGoalInput, 'returnsLinkedMoney'> & {
  accountIdsToLink?: string[];
  accountIdsToUnlink?: string[];
};

/** Dedicates accounts to a goal whole, or ends that. It shows at once, and is withdrawn with an alert if it fails. */
export function useUpdateSavingsGoalAccountLink() {
  const updateLink = useWrite(UPDATE_SAVINGS_GOAL_ACCOUNT_LINK_MUTATION);

  return useStableCallback(async (goalId: string, links: Links) => {
    // Absent lists become empty ones, which the input below leaves out. The money flag is sent
    // only when true.
    const { accountIdsToLink = [], accountIdsToUnlink = [], returnsLinkedMoney } = links;
    const linkedGoal = { __typename: 'SavingsGoal' as const, id: goalId };
    try {
      await updateLink(
        {
          input: {
            id: goalId,
            ...(accountIdsToLink.length > 0 && { accountIdsToLink }),
            ...(accountIdsToUnlink.length > 0 && { accountIdsToUnlink }),
            ...(returnsLinkedMoney && { returnsLinkedMoney }),
          },
        },
        {
          optimisticResponse: {
            updateSavingsGoal: {
              __typename: 'UpdateSavingsGoal',
              savingsGoal: {
                ...linkedGoal,
                linkedAccounts: accountIdsToLink.map((id) => ({ __typename: 'Account', id })),
              },
              errors: null,
            },
          },
          // The goal is what the mutation returns, but the checkbox reads linkedGoal on the
          // account, so that side is changed by hand. Apollo also runs this for the optimistic
          // response, and drops that layer on failure.
          update(cache) {
            const setLinkedGoal = (accountId: string, goal: object | null) =>
              cache.modify({
                id: cache.identify({ __typename: 'Account', id: accountId }),
                fields: { linkedGoal: () => goal },
              });
            // A reference, not a copy, so the account reads the goal's own cached fields.
            for (const id of accountIdsToLink) setLinkedGoal(id, { __ref: cache.identify(linkedGoal) });
            for (const id of accountIdsToUnlink) setLinkedGoal(id, null);
          },
        },
      );
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });
}
