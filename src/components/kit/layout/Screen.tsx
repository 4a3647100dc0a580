/*
 * Builds the frame that a screen's content stands in: it picks the background, sets the status bar
 * and draws either the content or an error. Two contexts reach down from it. One lends descendants
 * a ref to the outer view, the other lets a footer report that it is mounted, which comes back as
 * state held here. The demo household overrides the status bar's colours, and the floating demo
 * button is drawn last, beside the content and not inside it.
 */
import { useMemo, useRef, useState, type ComponentRef, type PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { DEMO_BANNER_BACKGROUND_COLOR } from '@/components/privacy/DemoBanner';
import { FloatingDemoModeButton } from '@/components/privacy/FloatingDemoModeButton';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { useBackHandler } from '@/navigation/layer/back';
import { CommandName } from '@/navigation/layer/types';
import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { FooterBelow } from '@/navigation/useBottomInset';
import { resolveColor, type ColorName, type LiteralColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { ErrorScreen, type ScreenError } from '../feedback/ErrorScreen';
import { ScreenArea } from './ScreenArea';
import { StatusBar } from './StatusBar';

export type ScreenProps = PropsWithChildren<{
  /** Wins over the route's background. */
  backgroundColor?: ColorName;
  statusBarDark?: boolean;
  statusBarBackgroundColor?: LiteralColor;
  safeArea?: boolean;
  /** Shown in place of the children. */
  screenError?: ScreenError | null | false;
  disableHardwareBackButton?: boolean;
  hideFloatingDemoButton?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}>;

/**
 * Does nothing, and lives outside the component so that `useBackHandler` gets the same function on
 * every render.
 */
const stay = () => {};

/** The outermost element of a screen. */
export function Screen({ statusBarDark = true, screenError, children, ...props }: ScreenProps) {
  const theme = useTheme();
  const route = useNavigationContextSafe();
  const { shouldShowBanner } = useDemoHousehold();
  const area = useRef<ComponentRef<typeof View>>(null);
  const [isBelow, setIsBelow] = useState(false);
  // Memoized so that readers of the context see a new value only when `isBelow` changes, not on
  // every render of the screen.
  const footer = useMemo(() => ({ isBelow, setIsBelow }), [isBelow]);
  useBackHandler(Boolean(props.disableHardwareBackButton), stay);

  const isModal = route?.commandUsedToShowScreen === CommandName.ShowModal;
  // A route may give its background as a value or as a function of the theme; without a route this
  // is undefined.
  const routeBackground =
    typeof route?.backgroundColor === 'function' ? route.backgroundColor(theme) : route?.backgroundColor;
  // The first one that is set wins: the prop, then the route, then a default. A modal route with
  // neither gets 'background.page', any other screen 'background.primary'.
  const background = props.backgroundColor ?? routeBackground ?? (isModal ? 'background.page' : 'background.primary');
  const Container = props.safeArea ? SafeAreaView : View;

  return (
    <Container
      ref={area}
      testID={props.testID}
      style={[{ flex: 1, backgroundColor: resolveColor(background, theme) }, props.style]}
    >
      <StatusBar
        backgroundColor={shouldShowBanner ? DEMO_BANNER_BACKGROUND_COLOR : props.statusBarBackgroundColor}
        darkContent={shouldShowBanner || statusBarDark}
      />
      <FooterBelow value={footer}>
        <ScreenArea value={area}>{screenError ? <ErrorScreen screenError={screenError} /> : children}</ScreenArea>
      </FooterBelow>
      {!props.hideFloatingDemoButton && <FloatingDemoModeButton />}
    </Container>
  );
}
