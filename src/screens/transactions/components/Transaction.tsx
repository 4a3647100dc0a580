/*
 * Draws a transaction as one row: icon, name, marks and amount, with optional selection, owner,
 * chevron and details. The props flow down unchanged to the parts that draw the line and the
 * amount, and `describe` turns the same props into one spoken label. The whole row is one button,
 * and the icon's button is laid over it as a sibling. Selection is held by the caller, which
 * passes `isChecked` and reacts to the press.
 */
import { compact } from 'es-toolkit';
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { Checkbox } from '@/components/forms/Checkbox';
import { Radio } from '@/components/forms/Radio';
import { Pill } from '@/components/kit/feedback/Pill';
import { Icon } from '@/components/kit/media/Icon';
import { MoneyText } from '@/components/kit/text/MoneyText';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { TransactionTagDots } from '@/screens/tags/TransactionTagDots';
import { cn } from '@/theme/classNames';
import type { BaseTheme } from '@/theme/Theme';
import { spacePx } from '@/theme/tokens';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { DEFAULT_MERCHANT_NAME } from '@common/constants/transactions';
import type { Maybe } from '@common/lib/guards';

const HEIGHT = 56;
const ICON_WIDTH = 32;
const SELECTION_WIDTH = 32;

/**
 * One table for the props, the icons and the spoken words: a new entry adds a boolean prop of that
 * name, its icon and its label. The order here is the order on screen and in speech. `as const`
 * keeps the flags literal, which the prop type is built from.
 */
const MARKS = [
  { flag: 'hasGoal', icon: 'target', label: 'linked to a goal', size: 16 },
  { flag: 'hasNotes', icon: 'file', label: 'has notes', size: 16 },
  { flag: 'isRecurring', icon: 'calendar', label: 'recurring', size: 16 },
  { flag: 'isSplitTransaction', icon: 'split', label: 'split', size: 16 },
  { flag: 'hasAttachments', icon: 'paperclip', label: 'has attachments', size: 16 },
  { flag: 'showHiddenIcon', icon: 'eye-off', label: 'hidden', size: 14 },
] as const;

const SELECTION_ROLES = { multiple: 'checkbox', single: 'radio' } as const;

export type TransactionSelectionMode = keyof typeof SELECTION_ROLES;

export type TransactionProps = Partial<Record<(typeof MARKS)[number]['flag'], boolean>> & {
  /**
   * Null, undefined and an empty string all show the default name.
   */
  name?: Maybe<string>;
  /** Positive for money coming in. With `isPercentage`, a fraction of 1. */
  amount: number;
  /** A category's emoji, or an element such as a logo. */
  icon?: ReactNode;
  /** What a screen reader calls the icon's button. */
  iconLabel?: string;
  /**
   * Without it the row can't be pressed, has no spoken label and, outside selection, no role.
   */
  onPress?: () => void;
  /**
   * Takes effect only together with `onPress`.
   */
  onLongPress?: () => void;
  onPressIcon?: () => void;
  showDivider?: boolean;
  isPercentage?: boolean;
  /**
   * Whether money coming in gets a plus sign. Left out, it counts as true in the spoken label.
   */
  enableCreditFormatting?: boolean;
  /**
   * Lets the icon be pressed on a pending row too.
   */
  pendingTransactionsCanBeEdited?: boolean;
  isPending?: boolean;
  /**
   * Colours the notes mark yellow; it doesn't bring out the mark without `hasNotes`.
   */
  highlightNotesIcon?: boolean;
  tags?: Maybe<readonly { name: string; color: string }[]>;
  selectionMode?: TransactionSelectionMode;
  isChecked?: boolean;
  /**
   * With `showOwner`, no owner is read out as "shared".
   */
  ownedByUser?: Maybe<{ id: string; displayName?: Maybe<string>; profilePictureUrl?: Maybe<string> }>;
  /**
   * The avatar gives way to the selection control, but the spoken label still names the owner.
   */
  showOwner?: boolean;
  showChevron?: boolean;
  /** A second line, which makes the row grow. */
  transactionDetails?: ReactNode;
  /**
   * Applied last, so it can override the row's own height and padding.
   */
  style?: StyleProp<ViewStyle>;
};

const getMerchantNameNotProvidedStyle = (theme: BaseTheme): TextStyle => ({
  color: theme.variables.color.content.secondary,
  fontStyle: 'italic',
});

function TransactionPendingBadge() {
  return (
    <Pill size="small" fontSize={10}>
      P
    </Pill>
  );
}

/** The row in words, since its marks and colours mean nothing to a screen reader. */
function describe(props: TransactionProps) {
  const { amount, enableCreditFormatting = true } = props;
  // The sign is added by hand because the amount is formatted without its own: 5 gives "+$5.00",
  // while -5 and 5 without credit formatting both give "$5.00".
  const sign = enableCreditFormatting && amount > 0 ? '+' : '';
  // `compact` drops the false, empty and missing parts, so no stray commas remain. A pending 5
  // from "Bakery" reads "Bakery, +$5.00, pending".
  return compact([
    props.name || DEFAULT_MERCHANT_NAME,
    props.isPercentage ? formatPercentNoDecimals(amount) : sign + formatMoney(Math.abs(amount), { decimalCount: 2 }),
    props.isPending && 'pending',
    ...MARKS.map(({ flag, label }) => props[flag] && label),
    ...(props.tags ?? []).map(({ name }) => `tagged ${name}`),
    props.showOwner && (props.ownedByUser ? `owned by ${props.ownedByUser.displayName}` : 'shared'),
  ]).join(', ');
}

function Amount({ amount, isPending, isPercentage, enableCreditFormatting }: TransactionProps) {
  // A pending amount is slanted: bold for money coming in, book weight for 0 and below.
  const style = [Font.tabular, isPending && [styles.slanted, amount > 0 ? Font.boldItalic : Font.bookItalic]];
  // 0.43 reads 43%. Credit formatting has no part in this branch.
  if (isPercentage) return <Text style={style}>{formatPercentNoDecimals(amount)}</Text>;
  return <MoneyText amount={amount} enableCreditFormatting={enableCreditFormatting} style={style} />;
}

/**
 * `canPressIcon` is taken out of the props and only frames the icon's box, as a hint that it can
 * be pressed; the press itself is caught by the button that `Transaction` lays over it. React
 * Native draws a string only inside a text element, so an emoji is wrapped and an element is
 * placed as it is. A missing or empty icon becomes the card emoji.
 */
function MainLine({ canPressIcon, ...props }: TransactionProps & { canPressIcon: boolean }) {
  const { name, icon, isPending, tags, highlightNotesIcon } = props;
  const theme = useTheme();
  return (
    <View style={styles.line}>
      <View
        className={cn(canPressIcon && 'rounded-default border border-border-primary bg-background-secondary')}
        style={styles.icon}
      >
        {icon && typeof icon !== 'string' ? icon : <Text>{icon || '💳'}</Text>}
      </View>
      <Text
        lines={1}
        fontStyle={isPending ? 'bookItalic' : 'book'}
        style={[styles.name, !name && getMerchantNameNotProvidedStyle(theme)]}
      >
        {name || DEFAULT_MERCHANT_NAME}
      </Text>
      {isPending && <TransactionPendingBadge />}
      {MARKS.filter(({ flag }) => props[flag]).map(({ flag, icon: mark, size }) => (
        <Icon
          key={flag}
          name={mark}
          size={size}
          color={flag === 'hasNotes' && highlightNotesIcon ? 'yellow9' : 'content.secondary'}
        />
      ))}
      {!!tags?.length && <TransactionTagDots tags={tags} />}
    </View>
  );
}

/** The one line that stands for a transaction. It draws what it is given and fetches nothing. */
export function Transaction(props: TransactionProps) {
  const { onPress, onPressIcon, selectionMode, isChecked = false, ownedByUser, transactionDetails } = props;
  // A pending row needs both the handler and the permission. The result decides the frame and the
  // button together, so neither appears without the other.
  const canPressIcon = !!onPressIcon && (!props.isPending || !!props.pendingTransactionsCanBeEdited);

  // A label replaces the text inside the row for a screen reader, so it is left off when there are
  // details, which `describe` knows nothing of. A selection role goes before "button", and the
  // checked state is given only in selection mode. The icon's button comes after the row, so it
  // lies on top and takes the presses there.
  return (
    <View>
      <QelPressable
        {...(onPress && { onPress, onLongPress: props.onLongPress })}
        aria-label={onPress && !transactionDetails ? describe(props) : undefined}
        role={selectionMode ? SELECTION_ROLES[selectionMode] : onPress && 'button'}
        aria-checked={selectionMode && isChecked}
        className={cn(
          'bg-background-primary',
          onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
          props.showDivider && 'border-t border-divider-primary',
        )}
        style={[styles.row, transactionDetails ? styles.tall : styles.single, props.style]}
      >
        {selectionMode && (
          <View style={styles.selection}>
            {selectionMode === 'multiple' ? <Checkbox checked={isChecked} /> : <Radio active={isChecked} />}
          </View>
        )}
        <View style={styles.grow}>
          <MainLine {...props} canPressIcon={canPressIcon} />
          {!!transactionDetails && <View style={styles.details}>{transactionDetails}</View>}
        </View>
        <Amount {...props} />
        {/* The checkbox takes as much room, and a name needs the rest. */}
        {props.showOwner && !selectionMode && (
          <OwnershipAvatar
            userId={ownedByUser?.id}
            userName={ownedByUser?.displayName}
            userProfilePictureUrl={ownedByUser?.profilePictureUrl}
            avatarSize={24}
            showLabel={false}
            style={styles.trailing}
          />
        )}
        {props.showChevron && <Icon name="chevron-right" color="content.secondary" style={styles.trailing} />}
      </QelPressable>
      {/* Over the icon and not around it: one button can't hold another. */}
      {canPressIcon && (
        <QelPressable
          aria-label={props.iconLabel ?? 'Change category'}
          onPress={onPressIcon}
          className="rounded-default active:bg-content-primary/10 web:hover:bg-content-primary/5"
          style={[styles.iconButton, selectionMode && { marginLeft: SELECTION_WIDTH }]}
        >
          {/* Without it, the emoji looks like a mere picture. */}
          <View className="rounded-round bg-background-primary" style={styles.choiceMark}>
            <Icon name="chevron-down" size={14} color="content.secondary" />
          </View>
        </QelPressable>
      )}
    </View>
  );
}
// Lets a list know the row's height without measuring it. It holds for rows without details, as
// the others may grow. `TransactionWithDetails` is the same function and so carries the same
// value.
Transaction.heightPx = HEIGHT;

/** The same row, for callers that give `transactionDetails`. */
export const TransactionWithDetails = Transaction;

/**
 * The icon's button is placed by numbers, not by layout, so it must be moved along with the row: 6
 * above, 44 high and 6 below make the 56 of a single row. In selection mode it shifts by the 32 of
 * the selection column. In such a row the 32 icon box ends at 44 from the top, and the chevron's
 * mark spans 33 to 47 (6 + 27, then 14 more), so it sits across the box's lower edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: spacePx.default },
  single: { height: HEIGHT },
  tall: { minHeight: HEIGHT, paddingVertical: spacePx.default },
  selection: { width: SELECTION_WIDTH },
  grow: { flex: 1, minWidth: 0 },
  // Where the room runs out, the last marks give way: not the name, and never the amount.
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, marginRight: spacePx.sm, overflow: 'hidden' },
  name: { flex: 1, minWidth: 56 },
  // An italic's last digit leans out of its box and would be cut.
  slanted: { paddingRight: 2, marginRight: -2 },
  details: { flexDirection: 'row', marginLeft: spacePx['3xl'], marginRight: spacePx.sm },
  icon: {
    width: ICON_WIDTH,
    height: ICON_WIDTH,
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: 2,
  },
  iconButton: { position: 'absolute', top: 6, left: 10, width: 44, height: 44 },
  // On the lower right corner of the icon's box.
  choiceMark: {
    position: 'absolute',
    top: 27,
    left: 27,
    width: 14,
    height: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
  trailing: { marginLeft: spacePx.xs, flexShrink: 0 },
});
