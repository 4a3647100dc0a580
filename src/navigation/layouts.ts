/*
 * Turns registered components and routes into the plain layout objects that the layer's commands
 * take. A route's own fields first become default options, the caller's options are combined over
 * these, and the resulting component can then be placed at the bottom of a stack. Nothing here
 * keeps state or shows a screen.
 */
import type { BaseTheme } from '@/theme/Theme';
import { getNavBarStyles, getStatusBarStyles, toColorPair } from './barStyles';
import { combineOptions } from './layer/options';
import type { ComponentLayout, Layout, Options, StackLayout } from './layer/types';
import type { RegisteredComponent } from './registerComponent';
import type { AnyRoute, PassProps } from './route';

/** The layout of a registered component, for a top bar or an overlay. */
export function makeLayoutComponent<Props>(
  component: RegisteredComponent<Props>,
  passProps?: PassProps<NoInfer<Props>>,
  options?: Options,
  id?: string,
): ComponentLayout {
  return { id, name: component.componentName, passProps, options: combineOptions(component.options, options) };
}

export const makeTitleLayoutComponent: typeof makeLayoutComponent = (...args) => ({
  ...makeLayoutComponent(...args),
  alignment: 'fill',
});

/** What a route's fields mean as options. Its own `options` win; as a function, the layer calls them itself. */
export function getRouteDefaultOptions(route: AnyRoute, theme: BaseTheme): Options {
  const { backgroundColor, title, ipadModalSize } = route;
  // A style given as a function is settled here, so the result holds for the theme passed in.
  const style = typeof route.navBarStyle === 'function' ? route.navBarStyle(theme) : route.navBarStyle;

  // Later entries win over earlier ones, and a field that the route leaves out adds nothing.
  return combineOptions(
    backgroundColor ? { layout: { componentBackgroundColor: toColorPair(backgroundColor) } } : undefined,
    style && { topBar: getNavBarStyles()[style], statusBar: getStatusBarStyles(theme)[style] },
    title ? { topBar: { title: { text: title } } } : undefined,
    ipadModalSize && { modalPresentationStyle: ipadModalSize === 'small' ? 'formSheet' : 'pageSheet' },
    typeof route.options === 'function' ? undefined : route.options,
  );
}

interface RouteLayoutArgs {
  theme: BaseTheme;
  id?: string;
  passProps?: object;
  options?: Options;
}

/**
 * The props are copied into a new object, so a route shown without props still gets `{}`.
 */
export function makeLayoutComponentFromRoute(route: AnyRoute, args: RouteLayoutArgs): ComponentLayout {
  const { theme, id, passProps, options } = args;
  return {
    id,
    name: route.routeName,
    passProps: { ...passProps },
    options: combineOptions(getRouteDefaultOptions(route, theme), options),
  };
}

/**
 * With `[b, c]` as `above`, the children are `component`, `b`, `c`, from the bottom up.
 */
export function makeStackLayout(component: ComponentLayout, options?: Options, above: Layout[] = []): StackLayout {
  return { children: [{ component }, ...above], options };
}
