/*
 * Lists tags as cards, each with a coloured dot and a name. A tag with an id and at least one
 * transaction becomes a button that opens the transactions screen filtered by that tag; others are
 * plain rows. The renderer translates the column names of the data, such as "Transaction Count",
 * into props.
 */
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { useNavigation } from '@/navigation/useNavigation';
import { TransactionsScreenRoute } from '@/screens/transactions/routes';
import { useTheme } from '@/theme/useTheme';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { TagsBlock } from './blockDefinitions';
import { MessageCard } from './MessageCard';

/**
 * All optional, as a row of the data may lack some of its columns.
 */
interface TagProps {
  id?: string;
  name?: string;
  color?: string;
  transactionCount?: number;
}

/** One tag. With transactions, it opens them. */
function TagMessageBlock({ id, name, color, transactionCount = 0 }: TagProps) {
  const { push } = useNavigation();
  const theme = useTheme();
  // A tag without a name is left out, whatever else is known about it.
  if (!name) return null;

  // The id is needed for the filter, and without transactions the filtered list would be empty. A
  // count that doesn't parse is NaN, which is not greater than 0, so such a tag can't be pressed
  // either.
  const canOpen = id !== undefined && transactionCount > 0;
  const row = 'min-h-12 flex-row items-center gap-xs px-default py-sm';
  // Shared by both variants, so that a tag looks the same whether or not it can be pressed.
  const label = (
    <>
      <Dot size={12} color={color ?? theme.color.gray7} />
      <QelText size="sm" weight="medium" numberOfLines={1} className="flex-1">
        {name}
      </QelText>
    </>
  );
  return (
    <MessageCard className="max-w-[450px]">
      {canOpen ? (
        <QelPressable
          onPress={() => push(TransactionsScreenRoute, { initialFilters: { tags: [{ value: id, title: name }] } })}
          className={`${row} active:bg-background-primary-hover web:hover:bg-background-primary-hover`}
        >
          {label}
          <QelText size="sm" color="secondary">
            {pluralize('transaction', transactionCount, { inclusive: true })}
          </QelText>
          <Icon name="chevron-right" size={16} color="content.secondary" />
        </QelPressable>
      ) : (
        <View className={row}>{label}</View>
      )}
    </MessageCard>
  );
}

/**
 * Counts arrive as text: "12" becomes 12, and a missing or empty one becomes undefined, which the
 * tag takes as 0.
 */
export const TagsBlockRenderer = makeBlockRenderer(TagsBlock)(function Tags({ data: { rows } }) {
  return (
    <View className="w-full gap-xs">
      {rows.map(({ ID: id, Name: name, Color: color, 'Transaction Count': count }, index) => (
        <TagMessageBlock
          key={id ?? index}
          id={id}
          name={name}
          color={color}
          transactionCount={count ? parseInt(count, 10) : undefined}
        />
      ))}
    </View>
  );
});
