import type { ReactElement, ReactNode, Ref } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { DatePickerProps } from '@/components/kit/inputs/DatePicker';
import type { IconName } from '@/components/kit/media/Icon';
import type { TextProps } from '@/components/kit/text/Text';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import type { ColorName } from '@/theme/colors';
import type { CurrencyInputProps } from '../CurrencyInput';
import type { PickerOption } from '@/components/kit/inputs/Picker';
import type { TextInputBaseProps } from '../TextInput';

export const InputType = {
  Text: 'text',
  Currency: 'currency',
  Switch: 'switch',
  Date: 'date',
  Button: 'button',
  Picker: 'picker',
  Color: 'color',
  Emoji: 'emoji',
} as const;

export type InputType = (typeof InputType)[keyof typeof InputType];

/** What each kind of row reports. */
export type InputValues = {
  text: string;
  currency: number | null;
  switch: boolean;
  date: string;
  button: string;
  picker: unknown;
  color: string;
  emoji: string;
};

export type InputRowHandle = { focus: () => void; blur: () => void };

export type RowIconSource = IconName | ReactElement;

/** Handed on to the input of a text or currency row. */
export type RowInputProps = Omit<TextInputBaseProps, 'ref' | 'style' | 'children' | 'onFocus' | 'onBlur' | 'onPress'> &
  Pick<CurrencyInputProps, 'allowCents' | 'allowNegativeValues' | 'allowNullableValues' | 'prefix'>;

/** What a row of any kind may be given. */
export type RowProps<Value = unknown> = RowInputProps &
  Pick<DatePickerProps, 'minDate' | 'maxDate'> & {
    ref?: Ref<InputRowHandle>;
    title?: ReactNode;
    titleStyle?: StyleProp<TextStyle>;
    titleLines?: number;
    required?: boolean;
    hideRequiredIndicator?: boolean;
    tooltip?: TooltipModalProps;
    /** The title, its "*" and the help icon flow as one text. */
    labelWrap?: boolean;
    labelAreaStyle?: StyleProp<ViewStyle>;
    value?: unknown;
    placeholder?: string;
    placeholderIcon?: RowIconSource;
    placeholderStyle?: StyleProp<TextStyle>;
    /** For a placeholder that is a choice in itself, such as "Any account". */
    showPlaceholderAsValue?: boolean;
    icon?: RowIconSource | null | false;
    valueStyle?: StyleProp<TextStyle>;
    primitiveValueProps?: TextProps;
    options?: readonly PickerOption<unknown>[];
    /** A Luxon pattern. */
    dateFormat?: string;
    hideLabel?: boolean;
    labelOnTop?: boolean;
    disabled?: boolean;
    loading?: boolean;
    colors?: readonly ColorName[];
    hideChevron?: boolean;
    alwaysShowChevron?: boolean;
    chevronPlacement?: 'inline' | 'right';
    chevronSize?: number;
    chevronStyle?: StyleProp<TextStyle>;
    showDivider?: boolean;
    error?: string;
    description?: ReactNode;
    children?: ReactNode;
    style?: StyleProp<ViewStyle>;
    touchableStyle?: StyleProp<ViewStyle>;
    editableAreaStyle?: StyleProp<ViewStyle>;
    // A method, so that a picker's handler may name the type of its own options.
    onChange?(value: Value): void;
    onFocus?: () => void;
    onBlur?: () => void;
    onPress?: () => void;
    onSubmit?: () => void;
  };

export type InputRowProps<Value = unknown> = RowProps<Value> & { type: InputType };
