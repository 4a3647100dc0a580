import { FlexWidget } from '@/platform/homeScreenWidgets';
import type { BoxProps } from '@/platform/homeScreenWidgetTypes';
import { AndroidWidgetTheme } from './AndroidWidgetTheme';

const { radius, variables } = AndroidWidgetTheme;

/** The outermost element of a widget, which fills the place that the home screen gives it. */
export const WidgetCard = ({ style, ...props }: BoxProps) => (
  <FlexWidget
    {...props}
    style={{
      width: 'match_parent',
      height: 'match_parent',
      backgroundColor: variables.color.background.primary,
      borderRadius: radius.large,
      ...style,
    }}
  />
);
