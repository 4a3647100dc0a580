import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { QelChevronRightIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useDispatch } from '@/state/hooks';
import { logoutAction } from '@/state/user/thunks';
import { Color } from '@/theme/styleHelpers';
import { spacePx } from '@/theme/tokens';

/** The same in light and dark; the status bar takes it too, so that the two read as one band. */
export const DEMO_BANNER_BACKGROUND_COLOR = Color.yellow9;

/** The band at the top of a temporary demo household's app, with the way to a real account. */
export function DemoBanner() {
  const dispatch = useDispatch();
  const { top } = useSafeAreaInsets();

  return (
    <QelView
      className="flex-row items-center justify-between gap-sm px-gutter pb-sm"
      style={{ backgroundColor: DEMO_BANNER_BACKGROUND_COLOR, paddingTop: top + spacePx.sm }}
    >
      <QelText size="sm" weight="medium" color="black" className="shrink">
        Currently in demo mode
      </QelText>
      <QelPressable
        useHapticFeedback
        useMinimumArea
        onPress={() => void dispatch(logoutAction())}
        className="focus-ring-outside flex-row items-center gap-2xs rounded-xs active:opacity-60 web:hover:opacity-80"
      >
        <QelText size="sm" weight="medium" color="black">
          Sign up
        </QelText>
        <QelChevronRightIcon color="content.black" />
      </QelPressable>
    </QelView>
  );
}
