/*
 * Draws a value as one pressable line with a pencil behind it, and a spinner in front while it is
 * saved. The editor itself belongs to the parent, which receives the press and may hold a ref to
 * the line.
 */
import type { ComponentProps } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable, type QelPressableProps } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';

type Props = Pick<QelPressableProps, 'ref' | 'onPress'> &
  Pick<ComponentProps<typeof QelText>, 'size'> & {
    /** What the value is, for a screen reader. */
    label: string;
    /**
     * Is also read out: a label of Total and a text of $12.50 give the name "Total: $12.50. Edit".
     */
    text: string;
    /**
     * Turns the text to the link colour, to set it apart from a real value.
     */
    isPlaceholder?: boolean;
    /**
     * Shows the spinner and marks the line as busy, but does not disable the press.
     */
    isSaving: boolean;
  };

/** A value that a press lets the person change. */
export function EditableValue({ ref, label, text, size = 'lg', isPlaceholder, isSaving, onPress }: Props) {
  return (
    <QelPressable
      ref={ref}
      useMinimumArea
      aria-label={`${label}: ${text}. Edit`}
      aria-busy={isSaving}
      onPress={onPress}
      className="max-w-full shrink flex-row items-center gap-xs rounded-xs active:opacity-60"
    >
      {isSaving && <QelSpinner size="xs" />}
      <QelText
        size={size}
        weight="medium"
        numberOfLines={1}
        color={isPlaceholder ? 'link' : 'primary'}
        className="shrink tabular-nums"
      >
        {text}
      </QelText>
      <Icon name="edit-2" size={12} color="content.secondary" />
    </QelPressable>
  );
}
