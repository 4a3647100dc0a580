/*
 * Draws the transactions widget: a header with the filter's name and a settings button, and below
 * it a skeleton, an empty message or the scrolling list. One flag, worked out at the start of each
 * draw, decides whether real data may appear, and the header, the taps and the body all follow it.
 * The login state is read straight from the store rather than through a hook, so a sign-in or
 * sign-out shows up only when the widget is drawn again.
 */
import { FlexWidget, ListWidget, TextWidget } from '@/platform/homeScreenWidgets';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { getConditionalClickAction } from '../clickActions';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { SettingsButton } from '../kit/SettingsButton';
import { SvgIcon, type WidgetIconProps } from '../kit/SvgIcon';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';
import { WidgetCard } from '../kit/WidgetCard';
import {
  TransactionListItem,
  TRANSACTIONS_WIDGET_CLICK_ACTIONS,
  TransactionsListSkeleton,
} from './TransactionListItem';
import { FILTER_NAMES, type TransactionsFilter, type TransactionsWidgetData } from './transactionsData';

const { fontSize, fontWeight, radius, spacing, variables } = AndroidWidgetTheme;
const { background, content } = variables.color;

/**
 * The Record type makes the compiler ask for a text here whenever a filter is added.
 */
const EMPTY_TEXTS: Record<TransactionsFilter, string> = {
  mostRecent: 'No transactions yet',
  needsReview: 'Nothing to review',
  uncategorized: 'Everything has a category',
};

const CheckIcon = (props: WidgetIconProps) => (
  <SvgIcon
    {...props}
    viewBox="0 0 32 32"
    paths='<path fill-rule="evenodd" clip-rule="evenodd" d="M27.1 7.9a1.8 1.8 0 0 1 0 2.5L13.6 23.9a1.8 1.8 0 0 1-2.5 0l-6.2-6.2a1.8 1.8 0 0 1 2.5-2.5l5 4.9L24.6 7.9a1.8 1.8 0 0 1 2.5 0Z"/>'
  />
);

/**
 * The data fields are spread in beside the filter, so a fetched result can be passed on as it is.
 */
type TransactionsWidgetProps = TransactionsWidgetData & {
  filter: TransactionsFilter;
  width: number;
  height: number;
  /**
   * Forces the skeleton even when the data passed in is complete.
   */
  isLoading?: boolean;
};

/**
 * Shown only after a real answer with no rows; the text depends on the filter, since an empty
 * review list is good news and an empty history is not.
 */
const EmptyList = ({ filter }: { filter: TransactionsFilter }) => (
  <WidgetCard
    style={{
      justifyContent: 'center',
      alignItems: 'center',
      flexGap: spacing.xsmall,
      paddingHorizontal: spacing.default,
      paddingBottom: spacing.xlarge,
    }}
  >
    <CheckIcon size={fontSize.xxlarge} color={content.success} />
    <TextWidget
      text={EMPTY_TEXTS[filter]}
      style={{ fontSize: fontSize.small, color: content.secondary, textAlign: 'center' }}
    />
  </WidgetCard>
);

/** The newest transactions under a filter, in a list that scrolls. */
export function TransactionsWidget({
  transactions,
  uncategorizedCategoryId,
  filter,
  isLoading = false,
}: TransactionsWidgetProps) {
  // Without the category's id there was no answer, and that must not read as "nothing to review".
  const showPlaceholder = isLoading || !uncategorizedCategoryId || !getUserIsLoggedIn(getStore().getState());
  // Without data the tap must not lead to the filtered list, so the flag picks the action here
  // too.
  const openList = getConditionalClickAction(showPlaceholder, TRANSACTIONS_WIDGET_CLICK_ACTIONS.OPEN_TRANSACTIONS);

  const renderList = () => {
    // This check has to come before the one for an empty list: the default data also has no
    // transactions, and would otherwise claim "No transactions yet" after a failed fetch.
    if (showPlaceholder) return <TransactionsListSkeleton />;
    if (transactions.length === 0) return <EmptyList filter={filter} />;
    // Real rows carry their own tap action with an id, while the header and the outer box open the
    // whole list.
    return (
      <ListWidget style={{ width: 'match_parent', height: 'match_parent' }}>
        {transactions.map((transaction) => (
          <TransactionListItem key={transaction.id} transaction={transaction} />
        ))}
      </ListWidget>
    );
  };

  return (
    <FlexWidget
      style={{
        width: 'match_parent',
        height: 'match_parent',
        backgroundColor: background.primary,
        borderRadius: radius.large,
        overflow: 'hidden',
      }}
      clickAction={openList}
      accessibilityLabel={`Transactions: ${FILTER_NAMES[filter]}`}
    >
      <FlexWidget style={{ width: 'match_parent', flexDirection: 'row', alignItems: 'center' }}>
        <FlexWidget
          style={{ flex: 1, width: 0, paddingLeft: spacing.default, paddingVertical: spacing.xsmall }}
          clickAction={openList}
        >
          <TextWidgetWithPlaceholder
            text={FILTER_NAMES[filter]}
            maxLines={1}
            style={{ fontSize: fontSize.large, fontWeight: fontWeight.medium, color: content.primary }}
            showPlaceholder={showPlaceholder}
            placeholderHeight={fontSize.large}
          />
        </FlexWidget>
        <SettingsButton showPlaceholder={showPlaceholder} />
      </FlexWidget>
      {renderList()}
    </FlexWidget>
  );
}
