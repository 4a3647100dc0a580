import { useState } from 'react';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { TextInput } from '@/components/forms/TextInput';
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

const format = (amount: Maybe<number>) => (isNotNil(amount) ? formatMoney(amount, { decimalCount: 0 }) : '');

/** The planned amount of a budget's row. */
export function BudgetAmountInput({ onPressAmountInput, ...props }: Props) {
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
  const [editedAmount, setEditedAmount] = useState<number>();
  const shownAmount = editedAmount ?? budgetAmount ?? undefined;
  const { selection, onFocus, onChangeText, clearSelection } = useSelectAllOnFocus(
    setEditedAmount,
    format(shownAmount),
  );

  async function save() {
    clearSelection();
    try {
      if (editedAmount === undefined || editedAmount === budgetAmount || !onChangeBudgetAmount) return;
      setSavingEditedAmount?.(true);
      await onChangeBudgetAmount(editedAmount);
    } finally {
      // What was typed since then stays.
      setEditedAmount((current) => (current === editedAmount ? undefined : current));
      setSavingEditedAmount?.(false);
    }
  }

  return (
    <TextInput
      isMoneyInput
      aria-label={`${title}, planned`}
      value={shownAmount}
      onChangeText={onChangeText}
      onFocus={onFocus}
      onBlur={() => void save()}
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
