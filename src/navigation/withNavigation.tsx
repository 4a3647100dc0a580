import type { ComponentType } from 'react';
import { copyStatics } from './copyStatics';
import { useNavigation, type Navigation } from './useNavigation';

/** Hands a component `useNavigation()` as its `navigation` prop, unless the caller gives one. */
export function withNavigation<Props extends { navigation: Navigation }>(Component: ComponentType<Props>) {
  function WithNavigation(props: Omit<Props, 'navigation'> & { navigation?: Navigation }) {
    const own = useNavigation();
    return <Component {...(props as Props)} navigation={props.navigation ?? own} />;
  }
  return copyStatics(WithNavigation, Component);
}
