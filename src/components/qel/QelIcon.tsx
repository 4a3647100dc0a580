/*
 * Turns the drawings into icon components that take a named size and a colour token. The named
 * exports all go through one dynamic icon, which fills in a missing size or colour from the
 * nearest context provider, resolves the token to a colour and hands both to the element that
 * draws. A control can therefore restyle the icons inside it without touching their props.
 */
import { createContext, use } from 'react';
import type { ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import type { IconName } from '../icons/drawings';
import { IconElement, type IconElementProps } from '../icons/IconElement';

export {
  ICON_NAMES as QEL_ICON_NAMES,
  iconExists as qelIconExists,
  type IconName as QelIconName,
} from '../icons/drawings';

/**
 * Sizes in points. A number given as `size` skips this table.
 */
export const ICON_SIZES = { '2xs': 10, xs: 12, sm: 14, md: 16, lg: 20, xl: 24, '2xl': 32 };

export type QelIconSize = keyof typeof ICON_SIZES;
export type QelIconProps = Pick<IconElementProps, 'className' | 'style' | 'testID'> & {
  size?: QelIconSize | number;
  color?: ColorName;
};

/** Lets a control choose the size and colour of the icons inside it that name none of their own. */
export const QelIconDefaults = createContext<Required<Pick<QelIconProps, 'size' | 'color'>>>({
  size: 'md',
  color: 'content.primary',
});

/**
 * An icon's own props win over the context, and the context over nothing else. With no provider
 * and no props the size is `md`, so 16 points; `size={18}` is passed on as 18.
 */
export function QelDynamicIcon({ size, color, ...props }: QelIconProps & { name: IconName }) {
  const defaults = use(QelIconDefaults);
  // The hook runs on every render, whichever source the colour comes from, which keeps the order
  // of hooks stable.
  const ink = useCSSColorVariable(color ?? defaults.color);
  const chosenSize = size ?? defaults.size;
  return (
    <IconElement {...props} color={ink} size={typeof chosenSize === 'number' ? chosenSize : ICON_SIZES[chosenSize]} />
  );
}

/**
 * Builds a component bound to one drawing. Call it at module level only: a call during a render
 * would make a new component type each time, and React would remount the icon.
 */
const named = (name: IconName) =>
  function QelNamedIcon(props: QelIconProps) {
    // `name` comes after the spread so that props cannot replace the bound drawing.
    return <QelDynamicIcon {...props} name={name} />;
  };

/**
 * The argument is checked against `IconName`, so a drawing has to exist before it can get a
 * constant here.
 */
export const QelAlertCircleIcon = named('alert-circle');
export const QelAlertTriangleIcon = named('alert-triangle');
export const QelArrowDownIcon = named('arrow-down');
export const QelArrowUpIcon = named('arrow-up');
export const QelBellIcon = named('bell');
export const QelBookmarkIcon = named('bookmark');
export const QelCalendarIcon = named('calendar');
export const QelCheckIcon = named('check');
export const QelCheckCircleIcon = named('check-circle');
export const QelChevronDownIcon = named('chevron-down');
export const QelChevronRightIcon = named('chevron-right');
export const QelChevronUpIcon = named('chevron-up');
export const QelColumnsIcon = named('columns');
export const QelCrosshairIcon = named('crosshair');
export const QelEditIcon = named('edit');
export const QelExpandIcon = named('expand');
export const QelExternalLinkIcon = named('external-link');
export const QelGridIcon = named('grid');
export const QelHomeIcon = named('home');
export const QelInboxIcon = named('inbox');
export const QelInfoIcon = named('info');
export const QelListIcon = named('list');
export const QelMailIcon = named('mail');
export const QelMinusCircleIcon = named('minus-circle');
export const QelPlusIcon = named('plus');
export const QelPlusCircleIcon = named('plus-circle');
export const QelQuorvanIcon = named('quorvan');
export const QelScanReceiptIcon = named('scan-receipt');
export const QelSettingsIcon = named('settings');
export const QelShareIcon = named('share');
export const QelSharedIcon = named('shared');
export const QelShieldIcon = named('shield');
export const QelSparkleIcon = named('sparkle');
export const QelSparklesIcon = named('sparkles');
export const QelStarIcon = named('star');
export const QelXIcon = named('x');
