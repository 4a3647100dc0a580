import { isValidElement } from 'react';
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { formatISODate } from '@common/lib/dates';
import { InputType, type RowIconSource, type RowValueProps } from './types';

/** The kinds of row that open something to choose from, and so have a placeholder and a chevron. */
export const isChooser = (type?: InputType) =>
  type === InputType.Date || type === InputType.Button || type === InputType.Picker;

export const toText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export function getValueText(type: InputType | undefined, { value, options, dateFormat = 'DD' }: RowValueProps) {
  if (type === InputType.Picker) return options?.find((option) => option.value === value)?.label ?? '';
  return type === InputType.Date ? formatISODate(toText(value), dateFormat) : toText(value);
}

export function RowIcon({ icon, color = 'text' }: { icon?: RowIconSource | null | false; color?: ColorName }) {
  if (!icon) return null;
  return (
    <View aria-hidden className="mr-xs">
      {typeof icon === 'string' ? <Icon name={icon} size={12} color={color} /> : icon}
    </View>
  );
}

/** The value of a row that has no input, or its placeholder. */
export function RowValue({ type, align, ...props }: RowValueProps & { type?: InputType; align: 'left' | 'right' }) {
  const theme = useTheme();
  const { value, placeholder } = props;
  if (type === InputType.Color) return <Dot color={value ? resolveColor(toText(value), theme) : 'transparent'} />;

  const text = getValueText(type, props);
  const layout = { flexShrink: 1, textAlign: align };
  if (text || isValidElement(value)) {
    return (
      <>
        <RowIcon icon={props.icon} />
        {isValidElement(value) ? (
          value
        ) : (
          <Text {...props.primitiveValueProps} style={[layout, props.valueStyle]}>
            {text}
          </Text>
        )}
      </>
    );
  }

  if (value || !placeholder || !isChooser(type)) return null;
  const color = props.showPlaceholderAsValue ? 'text' : 'textLight';
  return (
    <>
      <RowIcon icon={props.placeholderIcon} color={color} />
      <Text color={color} style={[layout, props.showPlaceholderAsValue ? props.valueStyle : props.placeholderStyle]}>
        {placeholder}
      </Text>
    </>
  );
}
