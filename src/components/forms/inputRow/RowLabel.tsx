/*
 * Draws a row's label: the title, a mark for a required row and, where there is a tooltip, a help
 * icon in a label that can be pressed as a whole. RowLabel builds the content once and wraps it in
 * either a plain View or TooltipLabel, with the same layout props. getRowName gives the title, or
 * an explicit name, as plain text for the controls that need one.
 */
import { View } from 'react-native';
import { Touchable, type TouchableProps } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { Text } from '@/components/kit/text/Text';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { TooltipModalRoute } from '../../routes';
import type { RowProps } from './types';

/**
 * The props are spread last, so a caller's onPress would replace the one that opens the tooltip.
 */
function TooltipLabel({ tooltip, children, ...props }: TouchableProps & { tooltip: TooltipModalProps }) {
  const { showModal } = useNavigation();
  return (
    <Touchable useMinimumArea onPress={() => showModal(TooltipModalRoute, tooltip)} {...props}>
      {children}
      <Icon name="help-circle" color="content.secondary" className="ml-2xs" />
    </Touchable>
  );
}

/** The label as a screen reader says it. */
export const getRowName = (row: RowProps) =>
  row['aria-label'] ?? row.accessibilityLabel ?? (typeof row.title === 'string' ? row.title : undefined);

export function RowLabel({ row, isFocused }: { row: RowProps; isFocused: boolean }) {
  const { title, tooltip, labelWrap } = row;
  // Hidden from screen readers, which in text and currency rows get the same fact from
  // aria-required on the input.
  const marker = row.required && !row.hideRequiredIndicator && (
    <Text aria-hidden size="small" color="content.brand">
      {'\u2009*'}
    </Text>
  );
  // Only a string can take the label's text style, hold the marker inline or be named as in "About
  // Amount". An element is drawn as it is, with the marker after it.
  const isText = typeof title === 'string';
  const content = (
    <>
      {isText ? (
        <Text
          size="small"
          fontStyle="medium"
          color={isFocused ? 'content.primary' : 'content.secondary'}
          lines={row.titleLines}
          style={[{ flexShrink: 1, minWidth: 0 }, row.titleStyle]}
        >
          {title}
          {labelWrap && marker}
        </Text>
      ) : (
        title
      )}
      {!(labelWrap && isText) && marker}
    </>
  );
  const area = {
    className: cn('shrink flex-row items-center', row.labelOnTop && 'self-start'),
    style: row.labelAreaStyle,
  };

  if (!tooltip) return <View {...area}>{content}</View>;
  return (
    <TooltipLabel tooltip={tooltip} aria-label={isText ? `About ${title}` : undefined} {...area}>
      {content}
    </TooltipLabel>
  );
}
