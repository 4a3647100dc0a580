/*
 * Shows a planned amount in a bordered box, in one of two forms. With a press handler the box is a
 * button that opens an editor elsewhere; without one it is a money field edited in place. In the
 * field, typing changes a draft, and leaving the field finishes it, which is when an amount can
 * reach the save callback. Both forms take their box and their whole-number format from the same
 * two constants.
 */
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { TextInput } from '@/components/forms/TextInput';
import { useDraft } from '@/components/forms/useDraft';
import { QelPressable } from '@/components/qel/QelPressable';
import { Text } from '@/components/kit/text/Text';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { useSelectAllOnFocus } from './useSelectAllOnFocus';

type Props = {
  /** The row's title, which names the field. */
  title: string;
  budgetAmount: Maybe<number>;
  bold?: boolean;
  /** Opens an editor. Without it the amount is edited in place. */
  onPressAmountInput?: () => void;
  /** Saves an amount that was edited in place, and tells of a failure by itself. */
  onChangeBudgetAmount?: (amount: number) => Promise<unknown>;
  setSavingEditedAmount?: (isSaving: boolean) => void;
};

const BOX = 'min-h-8 min-w-10 justify-center rounded-sm border border-border-primary px-2xs';

/**
 * A missing amount becomes an empty string, while 0 is still formatted as a figure, so "nothing
 * planned yet" and "zero planned" look different.
 */
const format = (amount: Maybe<number>) => (isNotNil(amount) ? formatMoney(amount, { decimalCount: 0 }) : '');

/** The planned amount of a budget's row. */
export function BudgetAmountInput({ onPressAmountInput, ...props }: Props) {
  // The press handler alone decides the form. If a caller passes it together with
  // onChangeBudgetAmount, the button wins and the save callback is never used.
  if (!onPressAmountInput) return <EditableAmount {...props} />;
  const { title, budgetAmount, bold } = props;
  return (
    <QelPressable
      useMinimumArea
      aria-label={`${title}, planned ${format(budgetAmount)}`.trim()}
      onPress={onPressAmountInput}
      className={`${BOX} active:bg-background-primary-hover web:hover:bg-background-primary-hover`}
    >
      <Text size="small" fontStyle={bold ? 'medium' : 'book'} lines={1} style={[Font.tabular, { textAlign: 'right' }]}>
        {format(budgetAmount)}
      </Text>
    </QelPressable>
  );
}

function EditableAmount({
  title,
  budgetAmount,
  bold,
  onChangeBudgetAmount,
  setSavingEditedAmount,
}: Omit<Props, 'onPressAmountInput'>) {
  const { variables } = useTheme();
  const draft = useDraft(budgetAmount ?? undefined, async (amount) => {
    // An undefined amount ends here, before the saving flag is raised, so it is neither stored nor
    // turned into a zero.
    if (amount === undefined) return;
    setSavingEditedAmount?.(true);
    try {
      await onChangeBudgetAmount?.(amount);
    } finally {
      // Lowered in a finally block so that a rejected save can't leave the row marked as saving.
      // The rejection itself still travels on to useDraft.
      setSavingEditedAmount?.(false);
    }
  });
  // Typed text reaches the draft through this hook's onChangeText, not directly. The hook is given
  // the formatted draft, not the stored amount, so it follows what is being typed.
  const { selection, onFocus, onChangeText, clearSelection } = useSelectAllOnFocus(draft.change, format(draft.value));

  return (
    <TextInput
      isMoneyInput
      aria-label={`${title}, planned`}
      value={draft.value}
      onChangeText={onChangeText}
      onFocus={onFocus}
      onBlur={() => {
        clearSelection();
        draft.finish();
      }}
      selection={selection}
      selectTextOnFocus
      contextMenuHidden
      selectionColor={variables.color.background.brand}
      accessoryView={<KeyboardAccessoryView />}
      accessoryViewIdSuffix={title}
      // A browser would make it as wide as twenty letters, and leave the row's name no room.
      className={`${BOX} w-20`}
      style={[Font.small, bold ? Font.medium : Font.book, Font.tabular, { textAlign: 'right' }]}
    />
  );
}
