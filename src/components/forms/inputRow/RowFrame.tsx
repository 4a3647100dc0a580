import type { ComponentRef, ReactNode, Ref } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { fieldProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { QelPressable } from '../../qel/QelPressable';
import { QelSpinner } from '../../qel/QelSpinner';
import { FormFieldDescription } from '../FormFieldDescription';
import { InputPressArea } from '../InputPressArea';
import { RowLabel } from './RowLabel';
import type { RowProps } from './types';

type RowButton = {
  ref: Ref<ComponentRef<typeof View>>;
  /** Its label and value, for where they can't be read from the row. */
  name: string;
  /** The row shows its value, but not in words. */
  isWordless?: boolean;
};

type Props = {
  row: RowProps;
  /** The value, or the control that changes it. */
  children: ReactNode;
  /** What a press anywhere on the row does. */
  onPress: () => void;
  /** For a row that is a button. Any other only widens the target of its control. */
  button?: RowButton;
  /** What the row opens, which draws nothing until then. */
  chooser?: ReactNode;
  hasChevron?: boolean;
  /** For a control that takes no more room than it needs. */
  isControlSmall?: boolean;
  isFocused?: boolean;
  errorId?: string;
};

// Buttons can't be nested: beside another control, the value is the button and the row merely widens it.
const holdsControls = ({ tooltip, children, description }: RowProps) =>
  Boolean(tooltip || children || (description && typeof description !== 'string'));

function PressArea({ row, button, onPress, children }: Pick<Props, 'row' | 'button' | 'onPress' | 'children'>) {
  const { disabled } = row;
  const area = { className: 'flex-row items-center px-xl py-lg', style: row.touchableStyle, testID: row.testID };
  const pressedClasses = 'active:bg-background-primary-hover web:hover:bg-background-primary-hover';

  if (button && !holdsControls(row)) {
    return (
      <QelPressable
        {...fieldProps}
        ref={button.ref}
        {...area}
        aria-label={row.hideLabel || button.isWordless ? button.name : undefined}
        accessible={row.accessible}
        // Safari selects no text inside a button.
        {...(row.primitiveValueProps?.selectable && { role: 'link' })}
        disabled={disabled}
        onPress={onPress}
        className={cn(area.className, !disabled && pressedClasses)}
      >
        {children}
      </QelPressable>
    );
  }
  if (disabled) return <View {...area}>{children}</View>;
  return (
    <InputPressArea {...area} onPress={onPress} className={cn(area.className, button && pressedClasses)}>
      {children}
    </InputPressArea>
  );
}

/** What rows of every kind have: the label, the place of the value, the notes below, and an area to press. */
export function RowFrame({
  row,
  children,
  onPress,
  button,
  chooser,
  hasChevron,
  isControlSmall,
  isFocused = false,
  errorId,
}: Props) {
  const { disabled, error, hideLabel, labelOnTop, chevronPlacement = 'inline' } = row;
  const chevron = (row.alwaysShowChevron || hasChevron) && (
    <Icon name="chevron-down" size={row.chevronSize} className="ml-xs" style={row.chevronStyle} />
  );
  const valueArea = {
    className: cn(
      'min-h-6 flex-row items-center',
      labelOnTop ? !hideLabel && 'mt-xs' : ['grow justify-end', !hideLabel && 'ml-default'],
      !labelOnTop && !isControlSmall && 'min-w-[45%] basis-0',
    ),
    style: row.editableAreaStyle,
    children: (
      <>
        {row.loading && <QelSpinner size="sm" className="-my-2xs mr-xs" />}
        {children}
        {chevronPlacement === 'inline' && chevron}
      </>
    ),
  };

  return (
    <View
      className={cn('bg-background-primary', row.showDivider && 'border-b border-divider-primary')}
      style={row.style}
    >
      <PressArea row={row} button={button} onPress={onPress}>
        <View className="flex-1">
          <View className={cn(!labelOnTop && ['flex-row', row.multiline ? 'items-start' : 'items-center'])}>
            {!hideLabel && <RowLabel row={row} isFocused={isFocused} />}
            {button && holdsControls(row) ? (
              <Touchable
                {...fieldProps}
                ref={button.ref}
                aria-label={button.name}
                disabled={disabled}
                onPress={onPress}
                {...valueArea}
              />
            ) : (
              <View {...valueArea} />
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
      </PressArea>
      {chooser}
    </View>
  );
}
