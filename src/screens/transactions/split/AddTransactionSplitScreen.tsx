/*
 * Lets one split be entered or changed in a form of its own, for a transaction or for a rule.
 * `getEditorValues` makes the starting values, the fields below read and write them through the
 * form's context, and a valid submit goes to `onSave` before the screen closes. `isRuleSplit`
 * loosens the schema, adds placeholders that speak of the original, and drops the notes.
 */
import { View } from 'react-native';
import { number, object, string } from 'yup';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { PercentageInput } from '@/components/forms/PercentageInput';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import type { SplitAmountType } from '@common/generated/graphql';
import { getIsSplitByPercentage } from '@common/lib/splitMath';
import { REVIEW_STATUS_OPTIONS, ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { AMOUNT_ENTRY_CLASSES, AmountEntry } from '../fields/AmountEntry';
import { BusinessRow } from '../fields/BusinessRow';
import { AmountError, CategoryField, MerchantField, NOTES_INPUT_PROPS } from '../fields/formFields';
import { OwnerRow } from '../fields/OwnerRow';
import { ReviewerRow } from '../fields/ReviewerRow';
import { SplitGoalField, type SplitOriginal } from '../goals/SplitGoalField';
import { formatSplitAmount } from './formatSplitAmount';
import { getEditorValues, type Split } from './splitValues';

/**
 * The caller owns the list of splits: this screen gets one of them, or none, and answers through
 * the callbacks.
 */
type Props = {
  /**
   * Decides whether `amount` is a percentage or a sum of money, and with it which input is drawn.
   */
  amountType: SplitAmountType;
  /** What is still free for this split. */
  amountLeftToSplit: number;
  /**
   * Without it the split is treated as one of a transaction, for which merchant and category are
   * required.
   */
  isRuleSplit?: boolean;
  /**
   * Goes into the starting values together with `editData`, and is an empty object when left out.
   */
  parentValues?: Split;
  /** The transaction that is split. A rule has none. */
  original?: SplitOriginal;
  /**
   * Its presence means editing: it changes the title and keeps the amount from taking the focus.
   */
  editData?: Split;
  onSave: (split: Split) => void;
  /**
   * The delete row appears when this is given, independently of `editData`.
   */
  onDelete?: () => void;
};

/**
 * Used for a missing amount and for zero alike, as neither makes a split.
 */
const AMOUNT_MISSING = 'Enter an amount for this split';

// A rule's split may leave the merchant and the category to the transactions that it meets.
const RULE_SCHEMA = object({ amount: number().required(AMOUNT_MISSING).notOneOf([0], AMOUNT_MISSING) });
/**
 * `shape` keeps the rule for the amount and adds two fields to it. The name is trimmed before the
 * check, so one made of spaces counts as missing.
 */
const SCHEMA = RULE_SCHEMA.shape({
  merchantName: string().trim().required().label('Merchant'),
  categoryId: string().required().label('Category'),
});

/**
 * The button puts the remainder in place of the amount and doesn't add to it: with 30 left, 12
 * typed by hand becomes 30. `amountLeftToSplit` therefore has to be in the unit of `amountType`.
 * It is a prop and stays the same while the user types; at zero or below there is no button.
 */
function SplitAmount({ amountType, amountLeftToSplit, editData }: Props) {
  const { values, handleChangeField, handleSubmitField } = useFormContext<Split>();
  const setAmount = handleChangeField('amount');
  // What both inputs share, so that percentage and money differ just in how they are entered. A
  // new split starts with the focus here, while one being edited opens without it.
  const input = {
    value: values.amount,
    onChange: setAmount,
    onSubmitEditing: handleSubmitField('amount'),
    autoFocus: !editData,
  };

  return (
    <View className="items-center gap-xs p-default pb-lg">
      {getIsSplitByPercentage(amountType) ? (
        <PercentageInput {...input} aria-label="Percentage" placeholder="0%" className={AMOUNT_ENTRY_CLASSES} />
      ) : (
        <AmountEntry {...input} placeholder="$0.00" allowNegativeValues />
      )}
      <AmountError />
      {amountLeftToSplit > 0 && (
        <QelButton variant="subtle" size="sm" onPress={() => setAmount(amountLeftToSplit)}>
          {`Use the remaining ${formatSplitAmount(amountLeftToSplit, amountType)}`}
        </QelButton>
      )}
    </View>
  );
}

/**
 * Everything but the amount. Owner, business, goal, tags and reviewer have no text input of their
 * own, so they read the form's values and write them back through `handleChangeField`. The
 * reviewer is offered just while the status asks for a review.
 */
function SplitFields({ isRuleSplit, original }: Pick<Props, 'isRuleSplit' | 'original'>) {
  const { values, handleChangeField } = useFormContext<Split>();
  // In a rule an empty field means that the transaction keeps its own value, which the placeholder
  // says: "Original merchant". A transaction's split has no such fallback and passes none.
  const placeholder = (subject: string) => (isRuleSplit ? `Original ${subject}` : undefined);

  return (
    <>
      <RowGroup>
        <MerchantField parentId="AddTransactionSplit" placeholder={placeholder('merchant')} />
        <CategoryField placeholder={placeholder('category')} />
        <OwnerRow
          value={values.ownerUserId ?? undefined}
          placeholder={placeholder('owner')}
          onSelect={({ value }) => handleChangeField('ownerUserId')(value)}
        />
        <BusinessRow
          value={values.businessEntityId ?? undefined}
          onSelect={({ value }) => handleChangeField('businessEntityId')(value)}
        />
        <SplitGoalField original={original} />
        <TransactionTagInput selectedIds={values.tags} onChange={handleChangeField('tags')} />
        {!isRuleSplit && <Field.Text {...NOTES_INPUT_PROPS} name="notes" label="Notes" />}
      </RowGroup>
      <RowGroup>
        <Field.Picker
          name="reviewStatus"
          label="Review status"
          placeholder="Not set"
          options={REVIEW_STATUS_OPTIONS}
          alwaysShowChevron
        />
        {values.reviewStatus === ReviewStatus.NeedsReview && (
          <ReviewerRow value={values.needsReviewByUserId} onChange={handleChangeField('needsReviewByUserId')} />
        )}
        <Field.Switch name="hideFromReports" label="Hide transaction" />
      </RowGroup>
    </>
  );
}

/** Edits one split and hands it back; it saves nothing itself. Values that it has no field for pass through. */
export function AddTransactionSplitScreen(props: Props) {
  const { isRuleSplit, original, parentValues = {}, editData, onSave, onDelete } = props;
  const { goBack } = useNavigation();

  // The split is handed over first, then the screen closes. It runs after validation, so the
  // caller doesn't receive an amount of zero.
  function save(split: Split) {
    onSave(split);
    goBack();
  }

  // Nothing is validated here: a split can be deleted whatever its fields hold.
  function remove() {
    onDelete?.();
    goBack();
  }

  // The schema is picked here by `isRuleSplit`, while the title follows from `editData`.
  return (
    <Screen backgroundColor="background.page">
      <EditorForm<Split>
        title={editData ? 'Edit Split' : 'Add Split'}
        submitTitle="Save"
        initialValues={getEditorValues(parentValues, editData)}
        overrideValidationSchema={isRuleSplit ? RULE_SCHEMA : SCHEMA}
        submitOnLastFieldReturn={false}
        onSubmit={save}
      >
        <RowGroup>
          <SplitAmount {...props} />
        </RowGroup>
        <SplitFields isRuleSplit={isRuleSplit} original={original} />
        {onDelete && <DeleteRow title="Delete Split" onPress={remove} />}
      </EditorForm>
    </Screen>
  );
}
