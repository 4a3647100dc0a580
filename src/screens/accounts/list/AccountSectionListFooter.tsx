/*
 * Draws the button at the foot of a group's card that shows or collapses its hidden accounts. It
 * keeps no state of its own: the parent owns isOpen, and a press gives haptic feedback and then
 * calls onPress.
 */
import { pluralize } from '@common/lib/pluralize';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { triggerHaptic } from '@/platform/haptics';

interface Props {
  /**
   * Must include the hidden accounts even while they are shown. If it fell to 0 on opening, the
   * button to collapse them again would vanish.
   */
  hiddenCount: number;
  isOpen: boolean;
  onPress: () => void;
}

/** Reveals or folds away a group's hidden and closed accounts. */
export function AccountSectionListFooter({ hiddenCount, isOpen, onPress }: Props) {
  if (hiddenCount === 0) return null;
  return (
    <QelPressable
      aria-expanded={isOpen}
      onPress={() => {
        triggerHaptic();
        onPress();
      }}
      className="min-h-12 flex-row items-center justify-center gap-xs border-t border-divider-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <Icon name={isOpen ? 'eye-off' : 'eye'} size={14} color="content.secondary" />
      <QelText size="sm" color="secondary">
        {isOpen ? 'Collapse' : 'Show'} {pluralize('account', hiddenCount, { inclusive: true, modifier: 'hidden' })}
      </QelText>
    </QelPressable>
  );
}
