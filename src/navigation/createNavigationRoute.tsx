import { useEffect, useMemo, useState, type ComponentType, type PropsWithChildren, type ReactNode } from 'react';
import { copyStatics } from './copyStatics';
import { CrashBoundary } from './CrashBoundary';
import { onLayerEvent } from './layer/events';
import { registerLayerComponent } from './layer/items';
import type { CommandName } from './layer/types';
import { NavigationContext, type NavigationContextValue } from './NavigationContext';
import { OverlayProvider } from './OverlayContext';
import type { Route, RouteFields, ScreenProps } from './route';
import { register } from './routeRegistry';

function useHasAppeared(componentId: string) {
  const [hasAppeared, setHasAppeared] = useState(false);
  useEffect(
    () =>
      onLayerEvent('didAppear', (event) => {
        if (event.componentId === componentId) setHasAppeared(true);
      }),
    [componentId],
  );
  return hasAppeared;
}

function ScreenContext(props: PropsWithChildren<NavigationContextValue>) {
  const { componentId, routeName, backgroundColor, commandUsedToShowScreen, children } = props;
  const hasAppeared = useHasAppeared(componentId);
  const value = useMemo(
    () => ({ componentId, routeName, backgroundColor, commandUsedToShowScreen, hasAppeared }),
    [componentId, routeName, backgroundColor, commandUsedToShowScreen, hasAppeared],
  );
  return <NavigationContext value={value}>{children}</NavigationContext>;
}

/**
 * Gives a screen the fields and the name by which others open it. Export it from the feature's `routes.ts`. Without a
 * `backgroundColor` it has the page's.
 */
export function createNavigationRoute<Props extends object, const Name extends string>(
  Screen: ComponentType<Props>,
  fields: RouteFields<NoInfer<Props>, Name>,
): Route<Props, Name> {
  const own = { backgroundColor: 'background.page', ...fields, displayName: fields.routeName } as const;
  const route = Object.assign((props: Props) => <Screen {...props} />, own);
  return copyStatics(route, Screen);
}

/** Makes a route's screen known to the layer, and to those that open it by its name or a link. */
export function registerRoute<Registered extends Route<never>>(route: Registered): Registered {
  const { routeName, backgroundColor } = route;
  // Whoever opened the screen has had its props checked.
  const Screen = route as unknown as (props: ScreenProps) => ReactNode;

  function RegisteredScreen(all: ScreenProps & { commandUsedToShowScreen?: CommandName }) {
    const { commandUsedToShowScreen, ...props } = all;
    const { componentId } = all;
    return (
      <ScreenContext {...{ componentId, routeName, backgroundColor, commandUsedToShowScreen }}>
        <CrashBoundary>
          <OverlayProvider>
            <Screen {...props} />
          </OverlayProvider>
        </CrashBoundary>
      </ScreenContext>
    );
  }

  registerLayerComponent(routeName, RegisteredScreen, route.options);
  register(route);
  return route;
}
