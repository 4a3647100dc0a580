import { omitBy } from 'es-toolkit';
import type { ComponentType } from 'react';
import { cn, type ClassValue } from './classNames';

type Styleable = { className?: string };
type Classes<Props> = TemplateStringsArray | ((props: Props) => ClassValue);

interface ClassTag<Props> {
  <Extra extends object = object>(classes: Classes<Props & Extra>): ComponentType<Props & Extra>;
  /** Presets properties; the caller's own win. */
  attrs(fixed: Partial<Props>): ClassTag<Props>;
  /** Names properties that only the class function reads. Those that start with "$" need no naming. */
  transientProps(names: string[]): ClassTag<Props>;
}

function makeTag<Props extends Styleable>(
  Component: ComponentType<Props>,
  fixed: Partial<Props>,
  transient: string[],
): ClassTag<Props> {
  const isTransient = (_: unknown, name: PropertyKey) =>
    String(name).startsWith('$') || transient.includes(String(name));

  function tag<Extra extends object>(classes: Classes<Props & Extra>) {
    return function ClassStyled(ownProps: Props & Extra) {
      const props = { ...fixed, ...ownProps };
      const base = typeof classes === 'function' ? classes(props) : classes.join(' ');
      return <Component {...(omitBy<object>(props, isTransient) as Props)} className={cn(base, props.className)} />;
    };
  }

  return Object.assign(tag, {
    attrs: (more: Partial<Props>) => makeTag(Component, { ...fixed, ...more }, transient),
    transientProps: (names: string[]) => makeTag(Component, fixed, [...transient, ...names]),
  });
}

/** Makes a component with classes of its own, under the caller's: twx(QelView)`flex-row gap-xs`. */
export function twx<Props extends Styleable>(Component: ComponentType<Props>) {
  return makeTag(Component, {}, []);
}
