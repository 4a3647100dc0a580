/*
 * Wraps a date picker in a labelled field whose trailing icon turns into a clear button once there
 * is a date. The value stays with the parent: a picked date and a clearing both go through
 * onChange, and a clearing sends an empty string.
 */
import { useState } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { QelDate } from '@/components/qel/QelDate';
import { QelField } from '@/components/qel/QelField';

type Props = {
  label: string;
  placeholder: string;
  /** An ISO date, or empty. */
  value: string;
  onChange: (value: string) => void;
  /**
   * A text that is not empty also marks the field as invalid.
   */
  error?: string;
};

export function ClearableDate({ label, placeholder, value, onChange, error }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <QelField
      label={label}
      error={error}
      invalid={Boolean(error)}
      active={isOpen}
      trailing={
        <Icon
          name={value ? 'x' : 'calendar'}
          color="content.secondary"
          onPress={value ? () => onChange('') : undefined}
          touchableProps={{ 'aria-label': `Clear ${label.toLowerCase()}`, useMinimumArea: true }}
        />
      }
    >
      <QelDate hideIcon value={value} placeholder={placeholder} onValueChange={onChange} onOpenChange={setIsOpen} />
    </QelField>
  );
}
