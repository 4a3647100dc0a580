/*
 * Draws one choice of a list as a pressable line with an icon, a title, a spinner while it saves
 * and a count. The variant sets the background, the title's colour and the number of lines it may
 * take, and the same props are joined into one label for screen readers. The row holds no state:
 * what a press does is up to the caller.
 */
import type { ReactNode } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { cn } from '@/theme/classNames';
import { countTransactions } from '@common/copy/transactions';
import { QelPressable } from '../qel/QelPressable';
import { QelSpinner } from '../qel/QelSpinner';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

type Props = {
  title: string;
  /** An emoji or an element. */
  icon?: ReactNode;
  /** How many transactions already have this value. */
  transactionCount?: number;
  /** "current" is the value that the record has now; "action" makes something instead of choosing it. */
  variant?: 'default' | 'current' | 'action';
  /**
   * Adds the spinner and `aria-busy` but doesn't set `disabled`; a caller that wants both passes
   * both.
   */
  isSaving?: boolean;
  disabled?: boolean;
  className?: string;
  onPress: () => void;
};

/** Only a browser reads it, so React Native's types don't list it. */
const OPENS_DIALOG = { 'aria-haspopup': 'dialog' };

/**
 * A disabled row passes over these and is "secondary", whatever its variant.
 */
const TITLE_COLORS = { default: 'primary', current: 'info', action: 'link' } as const;

export function ChooserRow(props: Props) {
  const { title, icon, transactionCount, variant = 'default', isSaving, disabled, className, onPress } = props;
  // What doesn't apply is false here and is filtered out of the label. A current row "Groceries"
  // with 14 transactions reads "Groceries, current, " and then the text for 14; with 0
  // transactions it ends at "current".
  const details = [variant === 'current' && 'current', !!transactionCount && countTransactions(transactionCount)];

  // The `!!` before the count keeps a 0 from being drawn as bare text, which React Native refuses
  // outside a text element. An icon given as a string is wrapped in a text for the same reason.
  return (
    <QelPressable
      {...(variant === 'action' && OPENS_DIALOG)}
      aria-label={[title, ...details].filter(Boolean).join(', ')}
      aria-busy={isSaving}
      disabled={disabled}
      onPress={onPress}
      className={cn(
        'min-h-13 flex-row items-center gap-sm border-b border-divider-primary px-default',
        variant === 'current' ? 'bg-background-info' : 'bg-background-primary',
        !disabled && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        className,
      )}
    >
      {!!icon && (
        <QelView className="h-6 min-w-6 items-center justify-center">
          {typeof icon === 'string' ? <QelText>{icon}</QelText> : icon}
        </QelView>
      )}
      <QelText
        numberOfLines={variant === 'action' ? 2 : 1}
        color={disabled ? 'secondary' : TITLE_COLORS[variant]}
        className="min-w-0 flex-1 py-xs"
      >
        {title}
      </QelText>
      {isSaving && <QelSpinner size="xs" />}
      {!!transactionCount && (
        <QelView className="flex-row items-center gap-2xs">
          <Icon name="credit-card" size={12} color="content.secondary" />
          <QelText size="sm" color="secondary" className="tabular-nums">
            {transactionCount}
          </QelText>
        </QelView>
      )}
    </QelPressable>
  );
}
