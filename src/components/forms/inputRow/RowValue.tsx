/*
 * Draws the icon, the fixed value and the placeholder of a row. RowValue and RowPlaceholder both
 * put RowIcon first and share getTextStyle, whose alignment the row's own style can override
 * because it comes later. toText is the common way from an unknown value to text, and the rows
 * with an input use it too.
 */
import { isValidElement } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import type { ColorName } from '@/theme/colors';
import type { RowIconSource, RowProps } from './types';

/**
 * 0 gives '0', while null, true, an object or an element gives '', which stands for no value.
 */
export const toText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export function RowIcon({
  icon,
  color = 'content.primary',
}: {
  icon?: RowIconSource | null | false;
  color?: ColorName;
}) {
  if (!icon) return null;
  return (
    <View aria-hidden className="mr-xs">
      {typeof icon === 'string' ? <Icon name={icon} size={12} color={color} /> : icon}
    </View>
  );
}

const getTextStyle = ({ labelOnTop }: RowProps) =>
  ({ flexShrink: 1, textAlign: labelOnTop ? 'left' : 'right' }) as const;

/** The value of a row that has no input: an element as it is, or the value in words. */
export function RowValue({ row, text }: { row: RowProps; text: string }) {
  const { value } = row;
  // The icon goes too when there is nothing to show, so that it doesn't stand alone.
  if (!text && !isValidElement(value)) return null;
  return (
    <>
      <RowIcon icon={row.icon} />
      {isValidElement(value) ? (
        value
      ) : (
        <Text {...row.primitiveValueProps} style={[getTextStyle(row), row.valueStyle]}>
          {text}
        </Text>
      )}
    </>
  );
}

/** Stands there while nothing is chosen. */
export function RowPlaceholder({ row }: { row: RowProps }) {
  const { value, placeholder, showPlaceholderAsValue } = row;
  if (value || !placeholder) return null;
  const color = showPlaceholderAsValue ? 'content.primary' : 'content.secondary';
  return (
    <>
      <RowIcon icon={row.placeholderIcon} color={color} />
      <Text color={color} style={[getTextStyle(row), showPlaceholderAsValue ? row.valueStyle : row.placeholderStyle]}>
        {placeholder}
      </Text>
    </>
  );
}
