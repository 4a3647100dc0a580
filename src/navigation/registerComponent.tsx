import type { ComponentType } from 'react';
import { CrashBoundary } from './CrashBoundary';
import { registerLayerComponent } from './layer/items';
import type { Options } from './layer/types';

export type RegisteredComponent<Props> = ComponentType<Props> & { componentName: string; options?: Options };

/** Lets the layer draw something that is not a screen (a top-bar element, an overlay) by its `componentName`. */
export function registerComponent<Props extends object>(component: RegisteredComponent<Props>) {
  const Component: ComponentType<Props> = component;
  const Guarded = (props: Props) => (
    <CrashBoundary>
      <Component {...props} />
    </CrashBoundary>
  );
  registerLayerComponent(component.componentName, Guarded, component.options);
  return component;
}
