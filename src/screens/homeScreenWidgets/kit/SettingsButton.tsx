/*
 * Draws the gear that opens a widget's settings, or an empty box of the same size while the widget
 * shows placeholders. As both take the same room, the elements beside it don't move when data
 * arrives. The accessibility label is left out along with the icon.
 */
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { COMMON_WIDGET_CLICK_ACTIONS, getConditionalClickAction } from '../clickActions';
import { AndroidWidgetTheme } from './AndroidWidgetTheme';
import { SettingsIcon } from './icons';

const { fontSize, spacing, variables } = AndroidWidgetTheme;

/** The gear in a widget's corner, whose place stays free while there is no data. */
export const SettingsButton = ({ showPlaceholder }: { showPlaceholder: boolean }) => (
  <FlexWidget
    style={{ padding: spacing.small }}
    clickAction={getConditionalClickAction(showPlaceholder, COMMON_WIDGET_CLICK_ACTIONS.OPEN_SETTINGS)}
    accessibilityLabel={showPlaceholder ? undefined : 'Widget settings'}
  >
    {showPlaceholder ? (
      <FlexWidget style={{ width: fontSize.large, height: fontSize.large }} />
    ) : (
      <SettingsIcon size={fontSize.large} color={variables.color.content.primary} />
    )}
  </FlexWidget>
);
