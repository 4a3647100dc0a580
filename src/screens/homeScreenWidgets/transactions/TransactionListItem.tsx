/*
 * Draws one transaction as a tappable row of icon, name and amount, and a loading skeleton built
 * from the same row. One flag switches the texts, the tap action and the accessibility label
 * together, so a row is either wholly real or wholly a placeholder. A tap carries just an action
 * name and, for a real row, the transaction's id; getLink in the widget kind turns these into a
 * link later.
 */
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { formatCurrencyWithPlusForIncome } from '@common/lib/money';
import { COMMON_WIDGET_CLICK_ACTIONS } from '../clickActions';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';
import type { WidgetTransaction } from './transactionsData';

/**
 * Taps come back as these strings and getLink compares against them, so the drawing and the link
 * code must both use this object.
 */
export const TRANSACTIONS_WIDGET_CLICK_ACTIONS = {
  OPEN_TRANSACTIONS: 'OPEN_TRANSACTIONS',
  OPEN_TRANSACTION_DETAILS: 'OPEN_TRANSACTION_DETAILS',
} as const;

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content } = variables.color;
/** Emoji differ in width, and names begin on one line. */
const ICON_WIDTH = 1.5 * fontSize.small;

type TransactionListItemProps = { transaction: WidgetTransaction; showPlaceholder?: boolean };

export function TransactionListItem({ transaction, showPlaceholder = false }: TransactionListItemProps) {
  const { id, amount, categoryIcon, merchantName } = transaction;
  // A skeleton row's id, such as "skeleton-0", belongs to no transaction, so its tap opens the app
  // instead of asking for details.
  const press = showPlaceholder
    ? { clickAction: COMMON_WIDGET_CLICK_ACTIONS.OPEN_QUORVAN_APP }
    : {
        clickAction: TRANSACTIONS_WIDGET_CLICK_ACTIONS.OPEN_TRANSACTION_DETAILS,
        clickActionData: { transactionId: id },
      };
  // The three texts share the bar height and differ in bar width: 1, 6 and 4 times the small font
  // size.
  const bar = { showPlaceholder, placeholderHeight: fontSize.small };
  return (
    <FlexWidget
      {...press}
      accessibilityLabel={showPlaceholder ? undefined : `${merchantName}, ${formatCurrencyWithPlusForIncome(amount)}`}
      style={{
        width: 'match_parent',
        flexDirection: 'row',
        alignItems: 'center',
        flexGap: spacing.xsmall,
        paddingVertical: spacing.xsmall,
        paddingHorizontal: spacing.default,
      }}
    >
      <TextWidgetWithPlaceholder
        {...bar}
        text={categoryIcon}
        maxLines={1}
        style={{ width: ICON_WIDTH, fontSize: fontSize.small, fontWeight: fontWeight.book }}
        placeholderWidth={fontSize.small}
      />
      <FlexWidget style={{ flex: 1, width: 0 }}>
        <TextWidgetWithPlaceholder
          {...bar}
          text={merchantName}
          maxLines={1}
          truncate="END"
          style={{ fontSize: fontSize.small, color: content.primary }}
          placeholderWidth={6 * fontSize.small}
        />
      </FlexWidget>
      <TextWidgetWithPlaceholder
        {...bar}
        text={formatCurrencyWithPlusForIncome(amount)}
        maxLines={1}
        style={{ fontSize: fontSize.small, color: amount > 0 ? content.success : content.primary, textAlign: 'right' }}
        placeholderWidth={4 * fontSize.small}
      />
    </FlexWidget>
  );
}

/**
 * The ids give React distinct keys. The amount must be a number even here, because the row formats
 * it whether or not a placeholder is shown.
 */
const SKELETON_ROWS = Array.from({ length: 5 }, (_, index) => ({
  id: `skeleton-${index}`,
  amount: 0,
  categoryIcon: '',
  merchantName: '',
}));

export const TransactionsListSkeleton = () => (
  <FlexWidget style={{ width: 'match_parent', height: 'match_parent' }}>
    {SKELETON_ROWS.map((transaction) => (
      <TransactionListItem key={transaction.id} transaction={transaction} showPlaceholder />
    ))}
  </FlexWidget>
);
