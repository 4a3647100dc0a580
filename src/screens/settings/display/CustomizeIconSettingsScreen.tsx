/*
 * Shows the app icons as a grid of radio buttons and lets the person pick one. The choice is read
 * from the store, and a press dispatches `changeAppIcon`, which updates the store and asks the
 * system to switch. The screen keeps no state of its own, so the mark moves when the store does.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Image } from '@/components/kit/media/Image';
import { useSafeAreaDimensions } from '@/lib/hooks/useSafeAreaDimensions';
import { NavBar } from '@/navigation/bars/NavBar';
import { useDispatch, useSelector } from '@/state/hooks';
import { getAlternateAppIconName } from '@/state/persistentUi/selectors';
import { APP_ICONS, DEFAULT_APP_ICON } from './appIcons';
import { changeAppIcon } from './changeAppIcon';

/**
 * Has to agree with the `size-24` class of the tiles, as the gap and the grid's width are worked
 * out from it.
 */
const TILE = 96;
const COLUMNS = 3;
const WIDEST_GRID = 400;

export function CustomizeIconSettingsScreen() {
  const dispatch = useDispatch();
  const { width } = useSafeAreaDimensions();
  const stored = useSelector(getAlternateAppIconName);
  // Nothing stored counts as the default icon. The reset button goes by `stored` instead, so it
  // also shows once the default has been picked by hand.
  const chosen = stored ?? DEFAULT_APP_ICON;
  // Shares out the width that three tiles leave over: at 390 it is (390 - 288) / 4 = 25.5, and
  // from 400 upwards it stays at 28. Each tile takes half a gap on either side, and the centred
  // grid leaves another half at its edges.
  const gap = (Math.min(WIDEST_GRID, width) - COLUMNS * TILE) / (COLUMNS + 1);

  return (
    <Screen>
      <NavBar
        title="Customize app icon"
        right={
          !!stored && {
            icon: 'rotate-ccw',
            accessibilityLabel: 'Reset to the default icon',
            onPress: () => void dispatch(changeAppIcon()),
          }
        }
      />
      <ScrollView className="flex-1">
        <View
          role="radiogroup"
          aria-label="App icon"
          className="mb-xl mt-xl flex-row flex-wrap self-center"
          style={{ width: COLUMNS * (TILE + gap) }}
        >
          {APP_ICONS.map(({ name, label, picture }) => (
            <Touchable
              key={name}
              role="radio"
              aria-label={label}
              aria-checked={name === chosen}
              className="size-24 items-center justify-center"
              style={{ margin: gap / 2 }}
              onPress={() => void dispatch(changeAppIcon(name))}
            >
              <Image source={picture} width={80} height={80} className="rounded-[20px] border border-divider-primary" />
              {name === chosen && (
                <View className="pointer-events-none absolute inset-0 rounded-[28px] border-4 border-content-primary" />
              )}
            </Touchable>
          ))}
        </View>
      </ScrollView>
    </Screen>
  );
}
