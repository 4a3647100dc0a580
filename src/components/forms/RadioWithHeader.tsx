/*
 * Draws a titled block of radio options: a heading row with room for one more element at its
 * right, and the list below it. No choice is kept here: `value` comes from the caller, and a new
 * one goes back through `onChange`.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { CapsHeading } from './CapsHeading';
import { RadioList, type RadioOption } from './RadioList';

type Props<Value> = {
  title: string;
  options: readonly RadioOption<Value>[];
  /**
   * `NoInfer` keeps this prop out of the inference of `Value`, so a value of another type is a
   * type error instead of widening what the options allow.
   */
  value?: NoInfer<Value> | null;
  onChange?: (value: Value) => void;
  headerRight?: ReactNode;
  hideBottomBorder?: boolean;
  headerContainerStyle?: StyleProp<ViewStyle>;
  optionContainerStyle?: StyleProp<ViewStyle>;
  optionLabelStyle?: StyleProp<TextStyle>;
  titleStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
};

/**
 * The title is used twice: as the visible heading, and as the label of the list.
 */
export function RadioWithHeader<Value>({ title, options, value, onChange, headerRight, ...look }: Props<Value>) {
  return (
    <View
      className={cn('bg-background-primary', !look.hideBottomBorder && 'border-b border-divider-primary')}
      style={look.style}
    >
      <View className="flex-row items-center justify-between px-xl pt-lg pb-xs" style={look.headerContainerStyle}>
        <CapsHeading style={look.titleStyle}>{title}</CapsHeading>
        {headerRight}
      </View>
      <View className="px-xl pb-xs" style={look.optionContainerStyle}>
        <RadioList
          aria-label={title}
          options={options}
          value={value}
          onChange={onChange}
          labelsStyle={look.optionLabelStyle}
        />
      </View>
    </View>
  );
}
