import { View } from 'react-native';
import { Touchable, type TouchableProps } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { Text } from '@/components/kit/text/Text';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { TooltipModalRoute } from '../../routes';
import type { RowLabelProps } from './types';

function TooltipLabel({ tooltip, children, ...props }: TouchableProps & { tooltip: TooltipModalProps }) {
  const { showModal } = useNavigation();
  return (
    <Touchable useMinimumArea onPress={() => showModal(TooltipModalRoute, tooltip)} {...props}>
      {children}
      <Icon name="help-circle" color="textLight" className="ml-2xs" />
    </Touchable>
  );
}

type Props = RowLabelProps & { isFocused: boolean; className?: string };

export function RowLabel({ title, tooltip, labelWrap, isFocused, className, ...props }: Props) {
  const marker = props.required && !props.hideRequiredIndicator && (
    <Text aria-hidden size="small" color="content.brand">
      {'\u2009*'}
    </Text>
  );
  const isText = typeof title === 'string';
  const content = (
    <>
      {isText ? (
        <Text
          size="small"
          fontStyle="medium"
          color={isFocused ? 'text' : 'textLight'}
          lines={props.titleLines}
          style={[{ flexShrink: 1 }, props.titleStyle]}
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
  const area = { className: cn('shrink flex-row items-center', className), style: props.labelAreaStyle };

  if (!tooltip) return <View {...area}>{content}</View>;
  return (
    <TooltipLabel tooltip={tooltip} aria-label={isText ? `About ${title}` : undefined} {...area}>
      {content}
    </TooltipLabel>
  );
}
