/*
 * Confirms the deletion of a category and, where needed, asks which one takes its place. One query
 * counts the transactions and rules, and a second tells what happens to the budget; it runs again
 * with each successor that is chosen. Together they decide whether a successor is required, merely
 * possible or not offered, and when the button can be pressed. After the write, the caller is told
 * first and the sheet closes last. A failed write keeps the sheet open.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { evictCategoryLists } from '../shared/evictCategoryLists';
import { SelectBudgetCategoryScreenRoute } from '../routes';
import { useCategories } from '../shared/useCategories';
import { cn } from '@/theme/classNames';
import { TRY_LATER } from '@common/copy/general';
import {
  Mobile_DeleteCategoryMutationDocument,
  Mobile_GetCategoryDeletionInfoDocument,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import { formatCategory } from '@common/lib/strings';
import { DeletionSheet } from './DeletionSheet';

/** The budget that the category's money goes to, and how much more it has by that. Without a name, what is lost. */
const GET_BUDGET_TAKEOVER = gql(`
  query Mobile_GetBudgetTakeover($id: UUID!, $moveToCategoryId: UUID) {
    categoryDeletionInfo(id: $id) {
      budgetTakeover(moveToCategoryId: $moveToCategoryId) {
        name
        amount
        endingAmount
      }
    }
  }
`);

interface Props {
  categoryId: string;
  /** Called before the sheet closes. */
  afterDelete?: () => void;
}

interface Takeover {
  name?: Maybe<string>;
  amount: number;
  endingAmount: number;
}

/**
 * Builds the sentence on the budget. Amounts are rounded to whole units before they are judged, so
 * the text never speaks of a difference of 0. With a name, -30.6 gives "31 less" and 0.4 no effect
 * at all. Without a name, the same -30.6 gives "overspent by 31".
 */
function describeTakeover({ name, amount, endingAmount }: Takeover, hasChosen: boolean) {
  const difference = Math.round(Math.abs(amount));
  const text = formatCurrencyNoCents(difference);
  if (!name) {
    const state = difference === 0 ? '' : amount > 0 ? `, with ${text} left` : `, overspent by ${text}`;
    return `${hasChosen ? 'Its' : 'Otherwise its'} budget is removed${state}. It leaves past months, too.`;
  }
  const effect = difference > 0 ? `, so it has ${text} ${amount > 0 ? 'more' : 'less'}` : '';
  // Only a positive rest is mentioned. Anything that rounds to 0 or is below it adds no sentence.
  const end =
    Math.round(endingAmount) > 0
      ? ` The ${formatCurrencyNoCents(endingAmount)} from earlier months end with this month, as ${name} doesn't roll over.`
      : '';
  return `${name} takes over the plan and balance${effect}.${end}`;
}

/** Deletes a category, or disables one of the system's. What uses it goes to another category. */
export function CategoryDeleteModalScreen({ categoryId, afterDelete }: Props) {
  const { dismissModal, showModal } = useNavigation();
  // Counted anew each time: a category that only seemed unused would leave its transactions without one.
  const { data, error, refetch } = useQuery(Mobile_GetCategoryDeletionInfoDocument, {
    variables: { id: categoryId },
    fetchPolicy: 'network-only',
  });
  const { getCategory } = useCategories();
  const [successorId, setSuccessorId] = useState<string>();
  const successor = getCategory(successorId);

  // The chosen id is part of the variables, so another choice asks again. Before a choice it is
  // undefined, and the answer tells what happens without a successor.
  const budget = useQuery(GET_BUDGET_TAKEOVER, {
    variables: { id: categoryId, moveToCategoryId: successorId },
    fetchPolicy: 'network-only',
  });
  // Undefined until the answer for the current variables is available, so the text can't describe
  // the budget of an earlier choice.
  const takeover = budget.isDataAvailable ? budget.data?.categoryDeletionInfo?.budgetTakeover : undefined;

  const info = data?.categoryDeletionInfo;
  const category = info?.category;
  // Missing counts become 0, which looks like an unused category. That does no harm during
  // loading, because the sheet shows neither its content nor the confirm button before `category`
  // is there.
  const transactionsCount = info?.transactionsCount ?? 0;
  const rulesCount = info?.rulesCount ?? 0;
  const isInUse = transactionsCount > 0 || rulesCount > 0;
  // A category in use must have a successor, while an unused one may have one if there is a budget
  // to move. A successor that is already chosen keeps the row in place while the takeover is being
  // loaded again.
  const canHaveSuccessor = isInUse || !!takeover || !!successor;

  const deleteCategory = useWrite(Mobile_DeleteCategoryMutationDocument, { update: evictCategoryLists });
  const [isDeleting, confirm] = useLoading(async () => {
    try {
      // Takes the id from the category that was found, not from `successorId`. The button and the
      // text depend on the same object, so what is sent matches what the sheet shows.
      await deleteCategory({ id: categoryId, moveToCategoryId: successor?.id });
      afterDelete?.();
      dismissModal();
    } catch (failure) {
      alertFailedWrite(failure, TRY_LATER);
    }
  });

  // Leaves out the category itself, as it can't take over from itself. The picked id lands in
  // `successorId`, which also restarts the takeover query.
  const chooseSuccessor = () =>
    showModal(SelectBudgetCategoryScreenRoute, {
      title: isInUse ? 'Recategorize transactions' : 'Move budget',
      filters: { excludeIds: { [categoryId]: true } },
      onSelectCategory: setSuccessorId,
    });

  const name = formatCategory(category);
  const transactions = pluralize('transaction', transactionsCount, { inclusive: true });
  const rules = pluralize('rule', rulesCount, { inclusive: true });
  // If the category is in use, a successor is enough to go on. Otherwise the button waits for the
  // takeover request to end, so that the effect on the budget can be read first. Retry is offered
  // after an error and also for an answer that holds no category.
  return (
    <DeletionSheet
      what="category"
      action={category ? (category.isSystemCategory ? 'Disable' : 'Delete') : undefined}
      isReady={isInUse ? !!successor : !budget.isNetworkRequestInFlight}
      isDeleting={isDeleting}
      onConfirm={confirm}
      onRetry={!category && (error || data) ? refetch : undefined}
    >
      <QelView className={cn('gap-sm p-xl', canHaveSuccessor && 'border-b border-divider-primary')}>
        <QelText>
          {`You will no longer see ${name} as a category anywhere in our app, including budgets, cash flow, or transactions.`}
        </QelText>
        {isInUse && (
          <>
            <QelText>
              {`You have ${transactions} and ${rules} for ${name}. Existing transactions and rules will be assigned to the category you select below.`}
            </QelText>
            <QelText weight="medium">Where should we reassign these transactions and rules?</QelText>
          </>
        )}
      </QelView>
      {canHaveSuccessor && (
        <InputRow.Button
          title={isInUse ? 'Recategorize as' : 'Move its budget to'}
          placeholder="Select a category..."
          value={successor ? formatCategory(successor) : ''}
          alwaysShowChevron
          disabled={isDeleting}
          onPress={chooseSuccessor}
        />
      )}
      {takeover && (successor || !isInUse) && (
        <QelText size="sm" color="secondary" className="px-xl pb-xl pt-md">
          {describeTakeover(takeover, !!successor)}
        </QelText>
      )}
    </DeletionSheet>
  );
}
