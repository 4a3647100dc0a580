import { useEffect, useEffectEvent, useId, useImperativeHandle, useRef, useState, type ComponentRef } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Switch } from '@/components/kit/inputs/Switch';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { isWeb } from '@/platform/device';
import { fieldProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { QelPressable } from '../qel/QelPressable';
import { QelSpinner } from '../qel/QelSpinner';
import { FormFieldDescription } from './FormFieldDescription';
import { InputPressArea } from './InputPressArea';
import { RowChooser } from './inputRow/RowChooser';
import { RowInput } from './inputRow/RowInput';
import { RowLabel } from './inputRow/RowLabel';
import { getValueText, isChooser, RowIcon, RowValue } from './inputRow/RowValue';
import { splitRowProps } from './inputRow/splitRowProps';
import { InputType, type InputRowHandle, type InputRowProps, type InputValues } from './inputRow/types';
import type { TextInputHandle } from './TextInput';

export { InputType, type InputRowProps };

function InputRowBase({ ref, ...props }: InputRowProps) {
  const { row, labelProps, valueProps, inputProps } = splitRowProps(props);
  const { type, title, value, disabled, error, hideLabel, labelOnTop, autoFocus, chevronPlacement = 'inline' } = props;
  const input = useRef<TextInputHandle>(null);
  const chooser = useRef<InputRowHandle>(null);
  const button = useRef<ComponentRef<typeof View>>(null);
  const errorId = useId();
  const [inputKey, setInputKey] = useState(0);
  const [isFocused, setIsFocused] = useState(false);

  const name = props['aria-label'] ?? props.accessibilityLabel ?? (typeof title === 'string' ? title : undefined);
  const hasInput = type === InputType.Currency || (type === InputType.Text && !disabled);
  const opensSomething = isChooser(type) || type === InputType.Color || type === InputType.Emoji;
  const isButton = opensSomething || (!type && Boolean(row.onPress));
  // Buttons can't be nested: beside another control, the value is the button and the row merely widens it.
  const holdsControls = Boolean(
    props.tooltip || row.children || (row.description && typeof row.description !== 'string'),
  );
  const hasValue = value !== undefined || valueProps.showPlaceholderAsValue;
  const hasChevron = row.alwaysShowChevron || (!row.hideChevron && !disabled && isChooser(type) && hasValue);
  const align = labelOnTop ? 'left' : 'right';

  function focus() {
    if (disabled) return;
    // So that a keyboard user who came by the return key carries on from this row.
    if (isWeb) button.current?.focus();
    (input.current ?? chooser.current)?.focus();
  }
  function handlePress() {
    focus();
    row.onPress?.();
  }
  function handleBlur() {
    setIsFocused(false);
    if (props.clearTextOnFocus) setInputKey((key) => key + 1);
    row.onBlur?.();
  }
  const handleChange = (newValue: unknown) => row.onChange?.(newValue);
  function toggle(isOn: boolean) {
    handleChange(isOn);
    handleBlur();
  }

  useImperativeHandle(ref, () => ({ focus, blur: () => (input.current ?? chooser.current)?.blur() }));
  const openOnMount = useEffectEvent(() => {
    if (autoFocus && opensSomething) focus();
  });
  useEffect(() => openOnMount(), []);

  function renderControl() {
    if (type === InputType.Switch) {
      return (
        <Switch
          ref={button}
          aria-label={name}
          value={Boolean(value)}
          disabled={disabled}
          onValueChange={toggle}
          style={SWITCH_STYLE}
        />
      );
    }
    if (!hasInput) return <RowValue {...valueProps} type={type} align={align} />;
    return (
      <>
        <RowIcon icon={props.icon} />
        <RowInput
          key={inputKey}
          {...inputProps}
          {...{ 'aria-invalid': Boolean(error), 'aria-required': props.required, 'aria-describedby': error && errorId }}
          ref={input}
          aria-label={name ?? props.placeholder}
          isCurrency={type === InputType.Currency}
          value={value}
          placeholder={props.placeholder}
          align={align}
          disabled={disabled}
          autoFocus={autoFocus && inputKey === 0}
          style={[!value && props.placeholderStyle, props.valueStyle]}
          onChange={handleChange}
          onFocus={() => {
            setIsFocused(true);
            row.onFocus?.();
          }}
          onBlur={handleBlur}
          onSubmitEditing={() => row.onSubmit?.()}
        />
      </>
    );
  }

  const chevron = hasChevron && (
    <Icon name="chevron-down" size={row.chevronSize} className="ml-xs" style={row.chevronStyle} />
  );
  const editableArea = {
    className: cn(
      'min-h-6 flex-row items-center',
      labelOnTop ? !hideLabel && 'mt-xs' : ['grow justify-end', !hideLabel && 'ml-lg'],
      !labelOnTop && type !== InputType.Switch && 'min-w-[35%] basis-0',
    ),
    style: row.editableAreaStyle,
    children: (
      <>
        {row.loading && <QelSpinner size="sm" className="-my-2xs mr-xs" />}
        {renderControl()}
        {chevronPlacement === 'inline' && chevron}
      </>
    ),
  };
  const buttonName = [name, getValueText(type, valueProps) || props.placeholder].filter(Boolean).join(' ');

  const content = (
    <>
      <View className="flex-1">
        <View className={cn(!labelOnTop && ['flex-row', props.multiline ? 'items-start' : 'items-center'])}>
          {!hideLabel && <RowLabel {...labelProps} isFocused={isFocused} className={cn(labelOnTop && 'self-start')} />}
          {isButton && holdsControls ? (
            <Touchable
              {...fieldProps}
              ref={button}
              aria-label={buttonName}
              disabled={disabled}
              onPress={handlePress}
              {...editableArea}
            />
          ) : (
            type && <View {...editableArea} />
          )}
        </View>
        {row.children}
        {!!error && (
          <Text id={errorId} role="alert" size="small" color="content.danger" style={{ marginTop: 8 }}>
            {error}
          </Text>
        )}
        <FormFieldDescription description={row.description} />
      </View>
      {chevronPlacement === 'right' && chevron}
    </>
  );

  const area = { className: 'flex-row items-center px-xl py-lg', style: row.touchableStyle, testID: row.testID };
  const pressedClasses = !disabled && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover';

  function renderArea() {
    if (isButton && !holdsControls) {
      return (
        <QelPressable
          {...fieldProps}
          ref={button}
          {...area}
          aria-label={hideLabel || type === InputType.Color ? buttonName : undefined}
          accessible={row.accessible}
          disabled={disabled}
          onPress={handlePress}
          className={cn(area.className, pressedClasses)}
        >
          {content}
        </QelPressable>
      );
    }
    const isSwitch = type === InputType.Switch;
    if (disabled || !(isButton || hasInput || isSwitch)) return <View {...area}>{content}</View>;
    return (
      <InputPressArea
        {...area}
        onPress={isSwitch ? () => toggle(!value) : handlePress}
        className={cn(area.className, isButton && pressedClasses)}
      >
        {content}
      </InputPressArea>
    );
  }

  return (
    <View
      className={cn('bg-background-primary', row.showDivider && 'border-b border-divider-primary')}
      style={row.style}
    >
      {renderArea()}
      <RowChooser
        ref={chooser}
        type={type}
        label={name}
        value={value}
        options={props.options}
        colors={row.colors}
        minDate={row.minDate}
        maxDate={row.maxDate}
        onChange={handleChange}
        onClose={handleBlur}
      />
    </View>
  );
}

// The switch is taller than a line of text, and must not make its row taller than the others.
const SWITCH_STYLE = { marginVertical: -7 };

function rowOfType<Type extends InputType>(type: Type) {
  return function TypedInputRow(props: Omit<InputRowProps<InputValues[Type]>, 'type'>) {
    return <InputRowBase {...props} type={type} />;
  };
}

/** A form row: a label, and a value that is edited in place or chosen from a sheet. */
export const InputRow = Object.assign(InputRowBase, {
  Text: rowOfType(InputType.Text),
  Currency: rowOfType(InputType.Currency),
  Switch: rowOfType(InputType.Switch),
  Date: rowOfType(InputType.Date),
  Button: rowOfType(InputType.Button),
  Picker: rowOfType(InputType.Picker),
});
