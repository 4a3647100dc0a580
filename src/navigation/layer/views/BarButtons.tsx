/*
 * Turns a screen's list of bar buttons into a row of views. Each entry becomes a registered
 * component, an icon button or a text button, and a press sends out an event with the ids of the
 * button and its screen instead of calling a handler.
 */
import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { BarIconButton, BarTouchable } from '../../bars/BarIconButton';
import { emit } from '../events';
import type { LayerColor, TopBarButton } from '../types';
import { BarElement } from './Host';
import { useLayerColor } from './useLayerColor';

interface Props {
  screenId: string;
  /** For the buttons that have no colour of their own. */
  tint?: LayerColor;
}

function BarButton({ button, screenId, tint }: Props & { button: TopBarButton }) {
  const color = useLayerColor()(button.color ?? tint);
  const { id, icon, text, component, fontFamily, fontSize, iconInsets } = button;
  // A component wins over an icon, and an icon over text. The component gets none of the press
  // handling, disabled state or test id below.
  if (component) return <BarElement layout={component} />;

  const props = {
    testID: button.testID,
    disabled: button.enabled === false,
    onPress: () => emit('buttonPressed', { buttonId: id, componentId: screenId }),
  };
  // The text of an icon button isn't drawn, but names it for screen readers when it has no label.
  if (icon) {
    const label = button.accessibilityLabel ?? text;
    return <BarIconButton {...props} icon={icon} color={color} aria-label={label} isNarrow={iconInsets?.left === 0} />;
  }
  return (
    <BarTouchable {...props} aria-label={button.accessibilityLabel} className="px-sm">
      <Text
        lines={1}
        color={color}
        size="small"
        fontStyle="bold"
        style={fontFamily ? { fontFamily, fontSize } : undefined}
      >
        {text}
      </Text>
    </BarTouchable>
  );
}

export function BarButtons({ buttons = [], ...props }: Props & { buttons?: TopBarButton[] }) {
  return (
    <View className="flex-row items-center">
      {buttons.map((button) => (
        <BarButton key={button.id} button={button} {...props} />
      ))}
    </View>
  );
}
