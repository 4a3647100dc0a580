/*
 * A screen with a grid of colour swatches, of which one can be chosen. A press hands the colour to
 * the caller and closes the screen, so the choice isn't kept here and the tick follows `selected`
 * alone. "Done" closes the screen without reporting anything.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Icon } from '@/components/kit/media/Icon';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

/**
 * Colours are compared as plain strings and serve as React keys, so the list must not repeat one,
 * and a theme name doesn't match the hex code of the same colour. With null or undefined none is
 * ticked.
 */
type Props = { colors: readonly ColorName[]; selected?: string | null; onSelect: (color: string) => void };

export function ColorPicker({ colors, selected, onSelect }: Props) {
  const { goBack } = useNavigation();
  const theme = useTheme();

  // A colour that is a key of the theme is announced by that name, another by its place counted
  // from 1: at index 2 it is "Color 3".
  return (
    <Screen backgroundColor="background.page">
      <NavBar title="Select color" left={null} right={{ text: 'Done', color: 'content.link', onPress: goBack }} />
      <ScrollView>
        <View role="radiogroup" aria-label="Color" className="w-full max-w-form flex-row flex-wrap self-center p-xs">
          {colors.map((color, index) => (
            <View key={color} className="w-1/4 p-xs">
              <Touchable
                role="radio"
                aria-checked={color === selected}
                aria-label={color in theme.color ? color : `Color ${index + 1}`}
                hapticFeedback
                onPress={() => {
                  // The caller gets the colour before the screen starts to close.
                  onSelect(color);
                  goBack();
                }}
                className="focus-ring-outside aspect-square items-center justify-center rounded-full"
                style={{ backgroundColor: resolveColor(color, theme) }}
              >
                {color === selected && (
                  <View
                    className="size-8 items-center justify-center rounded-full"
                    style={{ backgroundColor: 'rgba(0, 0, 0, 0.2)' }}
                  >
                    <Icon name="check" size={20} color="content.white" />
                  </View>
                )}
              </Touchable>
            </View>
          ))}
        </View>
      </ScrollView>
    </Screen>
  );
}
