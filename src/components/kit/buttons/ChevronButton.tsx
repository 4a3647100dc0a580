import { useTheme } from '@/theme/useTheme';
import { Icon } from '../media/Icon';
import { Touchable } from './Touchable';

export type ChevronButtonProps = {
  isGroupCollapsed: boolean;
  onCollapseToggle: () => void;
  withBorder?: boolean;
  size?: number;
  accessibilityLabel?: string;
};

/** The round toggle that collapses a group of rows. */
export function ChevronButton({
  isGroupCollapsed,
  onCollapseToggle,
  withBorder,
  size = 24,
  accessibilityLabel,
}: ChevronButtonProps) {
  const { color } = useTheme().variables;
  return (
    <Touchable
      useMinimumArea
      aria-label={accessibilityLabel ?? (isGroupCollapsed ? 'Expand' : 'Collapse')}
      aria-expanded={!isGroupCollapsed}
      onPress={() => onCollapseToggle()}
      className="mr-xs items-center justify-center rounded-pill border"
      style={{ width: size, height: size, borderColor: withBorder ? color.divider.tertiary : 'transparent' }}
    >
      <Icon name={isGroupCollapsed ? 'chevron-right' : 'chevron-down'} size={size / 2} color="content.primary" />
    </Touchable>
  );
}
