/*
 * Draws a small icon, a red triangle for a warning or else an info sign, that opens the given
 * tooltip in a modal when pressed.
 */
import { Icon } from '@/components/kit/media/Icon';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';

interface Props {
  isWarning: boolean;
  /**
   * The title is required here because the icon's accessibility label is made from it: "Last
   * update" becomes "About last update".
   */
  tooltip: TooltipModalProps & { title: string };
}

/** Behind a value of the status card: opens what there is to say of it. */
export function InfoIcon({ isWarning, tooltip }: Props) {
  const { showModal } = useNavigation();
  return (
    <Icon
      name={isWarning ? 'alert-triangle' : 'info'}
      size={14}
      color={isWarning ? 'content.danger' : 'content.primary'}
      onPress={() => showModal(TooltipModalRoute, tooltip)}
      touchableProps={{ useMinimumArea: true, accessibilityLabel: `About ${tooltip.title.toLowerCase()}` }}
    />
  );
}
