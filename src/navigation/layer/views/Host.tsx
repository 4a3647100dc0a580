import { memo, useEffect, useLayoutEffect } from 'react';
import { Keyboard } from 'react-native';
import { addNode, forgetItems, getItem, getOptions, getRegistration, useLayerValue } from '../items';
import type { ComponentLayout } from '../types';

/** Draws the registered component of an id. It follows the props only: a screen that sets its options is not redrawn. */
export const Host = memo(function Host({ id }: { id: string }) {
  const name = useLayerValue(() => getItem(id)?.name);
  const passProps = useLayerValue(() => getItem(id)?.passProps);

  useEffect(() => {
    if (getOptions(id).blurOnUnmount) return () => Keyboard.dismiss();
  }, [id]);

  const Component = getRegistration(name ?? '')?.Component;
  return Component ? <Component {...passProps} componentId={id} /> : null;
});

/** A registered component in a top bar. Its props come from the bar's options, and later ones from `updateProps`. */
export function BarElement({ layout: { id = '', name, passProps } }: { layout: ComponentLayout }) {
  const updatedProps = useLayerValue(() => getItem(id)?.passProps);

  useLayoutEffect(() => {
    if (!id) return;
    addNode(id);
    return () => forgetItems([id]);
  }, [id]);

  const Component = getRegistration(name)?.Component;
  return Component ? <Component {...passProps} {...updatedProps} componentId={id} /> : null;
}
