/*
 * Lays out a header, a body and a button in one rounded box. The card uses the props that concern
 * the body, the button and the press, and passes the others to the header, which decides for
 * itself whether to appear. With `onPress`, header and body are wrapped in one pressable, and the
 * button stays outside it. The header's info icon opens the tooltip as a modal.
 */
import type { ComponentRef, ReactNode, Ref } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { Touchable } from '../buttons/Touchable';
import { Icon } from '../media/Icon';
import { DisabledOverlay } from '../overlays/DisabledOverlay';
import type { TooltipModalProps } from '../overlays/TooltipModal';

export type CardProps = {
  title?: string;
  subtitle?: string;
  largeTitleStyle?: boolean;
  /** On the header's right, after the subtitle. */
  controls?: ReactNode;
  showDisclosureIndicator?: boolean;
  /**
   * Its icon follows the title, so it needs a `title` to appear.
   */
  tooltip?: TooltipModalProps;
  padding?: boolean;
  children?: ReactNode;
  /**
   * Without it, or when it is empty, there is no button and `onButtonPress` goes unused.
   */
  buttonTitle?: string;
  onButtonPress?: () => void;
  /** Makes the header and the body one button, so they can't hold another. */
  onPress?: () => void;
  useOverlay?: boolean;
  style?: StyleProp<ViewStyle>;
  headerStyle?: StyleProp<ViewStyle>;
  ref?: Ref<ComponentRef<typeof View>>;
};

const LARGE_TEXT = { weight: 'medium' } as const;
const SMALL_TEXT = { size: 'xs', weight: 'bold', color: 'secondary', className: 'tracking-wider uppercase' } as const;

/**
 * The icon has no text, so a label built from the card's title names it for screen readers: "About
 * Fees" for "Fees".
 */
function TooltipButton({ title, tooltip }: { title: string; tooltip: TooltipModalProps }) {
  const { showModal } = useNavigation();
  return (
    <Touchable useMinimumArea aria-label={`About ${title}`} onPress={() => showModal(TooltipModalRoute, tooltip)}>
      <Icon name="info" size={14} color="content.secondary" />
    </Touchable>
  );
}

function Header({ title, subtitle, largeTitleStyle, controls, showDisclosureIndicator, tooltip, ...props }: CardProps) {
  // `controls` or `tooltip` alone don't bring up a header. An empty title or subtitle counts as
  // absent here and below, where `!!` keeps the empty string itself from being rendered outside a
  // text element.
  if (!title && !subtitle && !showDisclosureIndicator) return null;
  const text = largeTitleStyle ? LARGE_TEXT : SMALL_TEXT;
  return (
    <View
      className={cn(
        'flex-row items-center gap-xs border-b border-divider-primary px-default',
        largeTitleStyle ? 'min-h-14' : 'min-h-10',
      )}
      style={props.headerStyle}
    >
      {!!title && (
        <QelText role="heading" aria-level={2} numberOfLines={1} {...text} style={{ flexShrink: 1 }}>
          {title}
        </QelText>
      )}
      {!!title && tooltip && <TooltipButton title={title} tooltip={tooltip} />}
      <View className={cn('flex-row items-center gap-xs', !tooltip && 'ml-auto')}>
        {!!subtitle && <QelText {...text}>{subtitle}</QelText>}
        {controls}
        {showDisclosureIndicator && <Icon name="chevron-right" size={14} color="content.secondary" />}
      </View>
    </View>
  );
}

/** A white card with an optional header, and an optional button under its body. */
export function Card({ ref, children, padding, buttonTitle, onButtonPress, onPress, ...props }: CardProps) {
  // Kept apart because it is drawn either inside the pressable or bare.
  const content = (
    <>
      <Header {...props} />
      <View className={cn(padding && 'p-default')}>{children}</View>
    </>
  );

  // Hidden overflow cuts the pressed colour to the rounded corners. The overlay comes last, so
  // that it is drawn after header, body and button.
  return (
    <View ref={ref} className="overflow-hidden rounded-lg bg-background-primary shadow-sm" style={props.style}>
      {onPress ? (
        <QelPressable onPress={onPress} className="active:bg-background-primary-hover">
          {content}
        </QelPressable>
      ) : (
        content
      )}
      {!!buttonTitle && (
        <View className="px-default pt-2xs pb-default">
          <QelButton variant="default" size="sm" className="self-stretch" onPress={onButtonPress}>
            {buttonTitle}
          </QelButton>
        </View>
      )}
      <DisabledOverlay show={props.useOverlay} />
    </View>
  );
}
