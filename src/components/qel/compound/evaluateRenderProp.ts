import { cloneElement, type ReactElement } from 'react';
import type { GestureResponderEvent } from 'react-native';

type PressProps = { onPress?: ((event: GestureResponderEvent) => void) | null };

export type RenderProp<Props, State> = ReactElement<PressProps> | ((props: Props, state: State) => ReactElement);

/** Draws a trigger in the shape that `render` gives. An element's own `onPress` runs before the trigger's. */
export function evaluateRenderProp<Props extends PressProps, State>(
  render: RenderProp<Props, State>,
  props: Props,
  state: State,
): ReactElement {
  if (typeof render === 'function') return render(props, state);

  return cloneElement(render, {
    ...props,
    onPress: (event) => {
      render.props.onPress?.(event);
      props.onPress?.(event);
    },
  });
}
