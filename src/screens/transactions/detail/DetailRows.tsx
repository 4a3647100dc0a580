/*
 * Draws the rows below a transaction's head in three groups: what it is, what the household adds
 * to it, and its status. Each group is exported through `redrawnFor` with a list of transaction
 * fields, and the same list goes into the type of its props, so the list and what the group reads
 * have to be kept in step. Changes go out through the shared `edits`, except for merchant and
 * category, which are chosen on modals that get the transaction's id.
 */
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import { spacePx } from '@/theme/tokens';
import { Font } from '@/theme/typography';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { isDebtPayment } from '@common/rules/accountTypes';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { formatCategory } from '@common/lib/strings';
import { BusinessRow } from '../fields/BusinessRow';
import { OwnerRow } from '../fields/OwnerRow';
import { ReviewerRow } from '../fields/ReviewerRow';
import { LinkTransactionToSavingsGoalField } from '../goals/LinkTransactionToSavingsGoalField';
import { TransactionGoalInput } from '../goals/TransactionGoalInput';
import { useOpenFigure } from '../useOpenFigure';
import { SelectCategoryScreenRoute, SelectMerchantScreenRoute, TransactionExplainScreenRoute } from '../routes';
import { WITH_HIDDEN } from '../waitingFilters';
import { NotesRow } from './NotesRow';
import { redrawnFor, type RowsProps } from './redrawnFor';

/**
 * `as const` keeps the literal field names, which `RowsProps<typeof FACTS>` needs; a plain array
 * would be just `string[]`. `splitTransactions` is here though no row shows it, because it decides
 * whether there is a category row.
 */
const FACTS = [
  'id',
  'merchant',
  'category',
  'account',
  'date',
  'dataProviderDescription',
  'splitTransactions',
] as const;
/**
 * `GoalRow` and `PaydownRow` get the same transaction as the group, so what they read belongs here
 * too. `amount` and `account`, for one, decide whether there is a paydown row at all.
 */
const ANNOTATIONS = [
  'ownedByUser',
  'businessEntity',
  'tags',
  'notes',
  'splitTransactions',
  // What a goal can be, and is.
  'savingsGoalEvent',
  'goal',
  'isLinkedToPaydownBudget',
  'id',
  'account',
  'category',
  'amount',
] as const;
/**
 * `splitTransactions` serves only to leave out the reviewer of a transaction that has parts.
 */
const STATUS = ['hideFromReports', 'hiddenByAccount', 'needsReview', 'needsReviewByUser', 'splitTransactions'] as const;

/**
 * The wrapped components are function declarations, which are hoisted, so they can be used above
 * their own text. As `const` arrow functions they would not be initialised yet, and loading the
 * module would throw. The style constants at the end can be `const`, since they are read only when
 * a row is drawn.
 */
export const FactRows = redrawnFor(FACTS, Facts);
export const AnnotationRows = redrawnFor(ANNOTATIONS, Annotations);
export const StatusRows = redrawnFor(STATUS, Status);

/** What the transaction is. Of one that was split, only the parts have a category that counts. */
function Facts({ transaction, edits, isLocked }: RowsProps<typeof FACTS> & { isLocked: boolean }) {
  // Choices for this transaction open as modals; the account and the explanation are pushed as
  // screens.
  const { showModal, push } = useNavigation();
  const openFigure = useOpenFigure();
  // A missing or empty statement leaves its row out.
  const { id: transactionId, merchant, category, account, date, dataProviderDescription: statement } = transaction;

  return (
    <RowGroup>
      <InputRow.Button
        title="Merchant"
        value={merchant.name}
        icon={!!merchant.logoUrl && <MerchantLogo url={merchant.logoUrl} size={20} />}
        disabled={isLocked}
        showDivider
        onPress={() => showModal(SelectMerchantScreenRoute, { transactionId })}
      />
      <InputRow.Button
        title={`View ${pluralize('transaction', merchant.transactionsCount, { inclusive: true })}`}
        alwaysShowChevron
        chevronStyle={LEADS_ON}
        showDivider
        onPress={() => openFigure({ title: merchant.name, filters: { ...WITH_HIDDEN, merchants: [merchant.id] } })}
      />
      {transaction.splitTransactions.length === 0 && (
        <InputRow.Button
          title="Category"
          value={formatCategory(category)}
          disabled={isLocked}
          showDivider
          onPress={() => showModal(SelectCategoryScreenRoute, { transactionId })}
        />
      )}
      <InputRow.Date
        title="Date"
        value={date}
        disabled={isLocked}
        showDivider
        onChange={(newDate) => {
          // Confirming the day it already has sends no update.
          if (newDate !== date) void edits.attemptUpdateTransaction({ date: newDate });
        }}
      />
      <InputRow.Button
        title="Account"
        value={account.displayName}
        primitiveValueProps={{ lines: 1 }}
        editableAreaStyle={NEXT_TO_TITLE}
        icon={<AccountLogo account={account} />}
        chevronStyle={LEADS_ON}
        showDivider
        onPress={() => push(AccountDetailScreenRoute, { accountId: account.id })}
      />
      {!!statement && (
        <InputRow.Button
          title="Original statement"
          value={statement}
          primitiveValueProps={{ selectable: true }}
          valueStyle={Font.small}
          labelOnTop
          chevronPlacement="right"
          chevronStyle={LEADS_ON}
          accessibilityHint="Explains this transaction"
          showDivider
          onPress={() => push(TransactionExplainScreenRoute, { transactionId, description: statement })}
        />
      )}
    </RowGroup>
  );
}

/** What the household adds to a transaction. A split hands that on to its parts, but earlier tags and notes stay. */
function Annotations({ transaction, edits }: RowsProps<typeof ANNOTATIONS>) {
  // A missing owner or business is shown as the "shared" or "none" value, so that both rows have a
  // choice selected.
  const { ownedByUser, businessEntity, tags, notes, splitTransactions } = transaction;
  // The ids from before the change go along with the new ones to `setTags`.
  const tagsRow = (
    <TransactionTagInput
      selectedIds={tags.map(({ id }) => id)}
      onChange={(tagIds, previousTagIds) => void edits.setTags(tagIds, previousTagIds)}
    />
  );
  // Unlike the handlers marked `void`, this one returns the promise of the update, so `NotesRow`
  // can follow how the save went.
  const notesRow = (
    <NotesRow
      notes={notes ?? ''}
      onSave={(newNotes, previousNotes) => edits.attemptUpdateTransaction({ notes: newNotes, previousNotes })}
    />
  );

  // With parts, owner, business and goal are left out, and tags and notes appear only if there are
  // some. Tags without notes give a group of one row; with neither, the result is `false` and no
  // empty group is drawn.
  if (splitTransactions.length > 0) {
    // A boolean, like `!!notes` below: `&&` on a bare length or string could put `0` or an empty
    // string among the views, and React Native takes text only inside `Text`.
    const hasTags = tags.length > 0;
    return (
      (hasTags || !!notes) && (
        <RowGroup>
          {hasTags && tagsRow}
          {!!notes && notesRow}
        </RowGroup>
      )
    );
  }
  // Here tags and notes are shown even when empty, since this is where they are first entered.
  return (
    <RowGroup>
      <OwnerRow value={ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE} onSelect={edits.onSelectOwner} />
      <BusinessRow value={businessEntity?.id ?? BUSINESS_ENTITY_NONE_VALUE} onSelect={edits.onSelectEntity} />
      <GoalRow transaction={transaction} edits={edits} />
      <PaydownRow transaction={transaction} edits={edits} />
      {tagsRow}
      {notesRow}
    </RowGroup>
  );
}

/**
 * Picks one of two goal fields, or none. Earlier goals come first: with them the older input is
 * drawn from `goal`, even if `isOn` is true as well. Otherwise the newer field is drawn from
 * `savingsGoalEvent`, whose ids are `undefined` while nothing is linked.
 */
function GoalRow({ transaction, edits }: RowsProps<typeof ANNOTATIONS>) {
  const { id, account, category, amount, savingsGoalEvent, goal } = transaction;
  const { isOn, hasEarlierGoals, isTransactionLinkingEnabled } = useSavingsGoalsFeatureStatus();
  if (hasEarlierGoals) {
    return (
      <TransactionGoalInput
        account={account}
        goalId={goal?.id}
        onChange={(goalId) => void edits.attemptUpdateTransaction({ goalId }, false)}
      />
    );
  }
  if (!isOn) return null;
  return (
    <LinkTransactionToSavingsGoalField
      transactionId={id}
      transactionAccount={account}
      categoryGroupType={category.group.type}
      amount={amount}
      isTransactionLinkingEnabled={isTransactionLinkingEnabled}
      savingsGoalId={savingsGoalEvent?.goal.id}
      savingsGoalAccountId={savingsGoalEvent?.account?.id}
    />
  );
}

/** A payment into a debt can count toward what the budget plans to pay. */
function PaydownRow({ transaction, edits }: RowsProps<typeof ANNOTATIONS>) {
  // Read before the early return, as hooks have to run in the same order on every render.
  const { isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  const { amount, account, isLinkedToPaydownBudget } = transaction;
  // The type of the account and the signed amount decide together, so editing the amount can make
  // this row come or go.
  if (!isDebtPaydownInBudgetEnabled || !isDebtPayment(account.type.name, amount)) return null;
  return (
    <InputRow.Switch
      title="Pay down debt"
      description="Counts this payment in your budget."
      value={isLinkedToPaydownBudget}
      showDivider
      onChange={(isLinked) => void edits.attemptUpdateTransaction({ isLinkedToPaydownBudget: isLinked })}
    />
  );
}

/**
 * Shows who is to review the transaction, and whether it is hidden. Two flags can hide it, but the
 * switch writes only `hideFromReports`. With that `false` and `hiddenByAccount` `true`, it stands
 * on and is disabled: switching it off could not bring the transaction back, as the account would
 * still hide it.
 */
function Status({ transaction, edits }: RowsProps<typeof STATUS>) {
  const { hideFromReports, hiddenByAccount, needsReview, needsReviewByUser } = transaction;
  return (
    <RowGroup>
      {needsReview && transaction.splitTransactions.length === 0 && (
        <ReviewerRow value={needsReviewByUser?.id} onChange={edits.requestReview} />
      )}
      <InputRow.Switch
        title="Hide transaction"
        description={
          hiddenByAccount
            ? 'All transactions of this account are hidden. You can change that in the account’s settings.'
            : 'Hidden transactions stay out of your lists, budget and reports.'
        }
        value={hideFromReports || hiddenByAccount}
        disabled={hiddenByAccount}
        showDivider
        onChange={(isHidden) => void edits.attemptUpdateTransaction({ hideFromReports: isHidden })}
      />
    </RowGroup>
  );
}

/** Turns a row's chevron to the right: the row opens a screen instead of offering a choice. */
const LEADS_ON = { transform: [{ rotate: '-90deg' }] };
/** Leaves the name of an account as much room as there is. */
const NEXT_TO_TITLE = { marginLeft: spacePx.sm };
