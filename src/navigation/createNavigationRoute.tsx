import { useEffect, useMemo, useState, type ComponentType, type PropsWithChildren } from 'react';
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

function registerRoute<Props extends object>(route: Route<Props>) {
  const { routeName, backgroundColor } = route;
  const Screen: ComponentType<Props> = route;

  function RegisteredScreen(all: Props & ScreenProps & { commandUsedToShowScreen?: CommandName }) {
    const { commandUsedToShowScreen, ...props } = all;
    const { componentId } = all;
    return (
      <ScreenContext {...{ componentId, routeName, backgroundColor, commandUsedToShowScreen }}>
        <CrashBoundary>
          <OverlayProvider>
            <Screen {...(props as Props)} />
          </OverlayProvider>
        </CrashBoundary>
      </ScreenContext>
    );
  }

  registerLayerComponent(routeName, RegisteredScreen, route.options);
  register(route);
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

/** Makes a screen known by its name, and gives the route with which others open it. */
export function createNavigationRoute<Props extends object>(
  Screen: ComponentType<Props>,
  fields: RouteFields<NoInfer<Props>>,
): Route<Props> {
  const route = Object.assign((props: Props) => <Screen {...props} />, fields, { displayName: fields.routeName });
  registerRoute<Props>(copyStatics(route, Screen));
  return route;
}
