import { lightTheme } from '@/theme/Theme';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';
import { SwipeActionRow, type SwipeActionRowProps } from './SwipeActionRow';

type Props = Omit<SwipeActionRowProps, 'rightButtons'> & {
  /** What is deleted, for those who hear one button after the other. */
  name: string;
  /** Shown in place of the word. */
  icon?: IconName;
  backgroundColor?: string;
  onDelete?: () => void;
};

export function SwipeToDeleteRow({ name, icon, backgroundColor, onDelete, ...props }: Props) {
  const button = {
    accessibilityLabel: `Delete ${name}`,
    width: icon ? 66 : 80,
    // The dark theme's red is too light to carry white.
    backgroundColor: backgroundColor ?? lightTheme.color.red9,
    onPress: onDelete,
    component: icon ? (
      <Icon name={icon} size={22} color="content.white" />
    ) : (
      <Text size="xsmall" fontStyle="bold" color="content.white" className="uppercase">
        Delete
      </Text>
    ),
  };
  return <SwipeActionRow rightButtons={[button]} {...props} />;
}
