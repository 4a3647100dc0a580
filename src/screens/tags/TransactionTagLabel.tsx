/*
 * Draws a tag as a pill with a coloured dot and its name, as a button when there is something to
 * press and as a plain view otherwise.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Dot } from '@/components/kit/feedback/Dot';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

type Props = {
  name: string;
  color: string;
  small?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

export function TransactionTagLabel({ name, color, small = false, disabled, style, onPress }: Props) {
  // Shared by both branches below, so that a tag looks the same whether or not it can be pressed.
  const look = {
    style,
    className: cn(
      'max-w-full flex-row items-center gap-1.5 rounded-pill border border-border-primary bg-background-primary pl-xs pr-2.5',
      !small && 'py-2xs',
      disabled && 'opacity-60',
    ),
  };
  const content = (
    <>
      <Dot size={12} color={color} />
      <QelText size={small ? 'xs' : 'sm'} weight="medium" className="shrink">
        {name}
      </QelText>
    </>
  );

  // Without a handler, `disabled` just fades the label; there is no press to block.
  if (!onPress) return <View {...look}>{content}</View>;
  return (
    <Touchable {...look} disabled={disabled} onPress={onPress}>
      {content}
    </Touchable>
  );
}
