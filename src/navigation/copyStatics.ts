import { omit } from 'es-toolkit';

const OWNED_BY_REACT = [
  '$$typeof',
  'compare',
  'contextType',
  'defaultProps',
  'displayName',
  'propTypes',
  'render',
  'type',
];

/** Gives a wrapper the static members of the component that it wraps, such as `componentName` or `preload`. */
export function copyStatics<Wrapper extends object>(wrapper: Wrapper, component: object): Wrapper {
  const statics: Record<string, unknown> = { ...component };
  return Object.assign(wrapper, omit(statics, OWNED_BY_REACT));
}
