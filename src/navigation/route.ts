import type { ReactNode } from 'react';
import type { ColorName } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';
import type { Options } from './layer/types';

export type NavBarStyle = 'primary' | 'white' | 'trueBlack' | 'secondary';

/** A colour, or a function of the theme that gives one. */
export type RouteBackgroundColor = ColorName | ((theme: BaseTheme) => ColorName);

/** What the navigation adds to a screen's props. */
export interface ScreenProps {
  componentId: string;
  /** Set when a screen that can be a tab was pushed instead. */
  backButton?: boolean;
}

export interface RouteFields<Props, Name extends string = string> {
  routeName: Name;
  /** The path that links open, such as "goals/:activeTab?"; its parameters become props. */
  path?: string;
  /** In the top bar. It also names a modal for screen readers, even one whose bar is hidden. */
  title?: string;
  options?: Options | ((props: Props & ScreenProps) => Options);
  backgroundColor?: RouteBackgroundColor;
  navBarStyle?: NavBarStyle | ((theme: BaseTheme) => NavBarStyle);
  /** As a modal on a tablet, "small" is a form sheet and the others are page sheets. */
  ipadModalSize?: 'small' | 'medium' | 'large';
}

/** A route whose props aren't known, as when it was looked up by name. */
export interface AnyRoute extends RouteFields<never> {
  /** Fetches the body of a screen that loads on demand. */
  preload?: () => Promise<unknown>;
}

export type Route<Props, Name extends string = string> = ((props: Props) => ReactNode) &
  RouteFields<Props, Name> &
  Pick<AnyRoute, 'preload'>;

/** What any screen may be given. */
interface CommonPassProps extends Pick<ScreenProps, 'backButton'> {
  /** Where the person came from, for analytics. */
  source?: string;
}

/** The props that whoever opens a screen gives it. */
export type PassProps<Props> = Props extends unknown ? CommonPassProps & Omit<Props, 'componentId'> : never;

/** The props as an argument, which may be left out only when the screen needs none. */
export type PassPropsArgument<Props> =
  Partial<PassProps<Props>> extends PassProps<Props> ? [passProps?: PassProps<Props>] : [passProps: PassProps<Props>];
