/*
 * Joins an icon button for the top bar with a menu of actions, and registers the pair as a
 * component under a fixed name.
 */
import type { IconName } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import type { ColorName } from '@/theme/colors';
import { registerComponent } from '../registerComponent';
import { BarIconButton } from './BarIconButton';

interface Props {
  actions: readonly ContextMenuAction[];
  /** The menu's title. */
  title?: string;
  icon?: IconName;
  color?: ColorName;
  /**
   * Without one, the button takes the label of its icon.
   */
  accessibilityLabel?: string;
}

function MenuButton({ actions, title, icon = 'more-horizontal', color, accessibilityLabel }: Props) {
  return (
    <ContextMenu actions={actions} title={title}>
      <BarIconButton icon={icon} color={color} aria-label={accessibilityLabel} activeOpacity={0.7} />
    </ContextMenu>
  );
}
// Set ahead of the registration below, which gets the component with its name already on it.
MenuButton.componentName = 'ContextMenuNavButton';

export const ContextMenuNavButton = registerComponent(MenuButton);
