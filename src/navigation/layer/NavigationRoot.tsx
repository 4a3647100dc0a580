/*
 * Mounts the container that draws the navigation tree edited by the layer's commands. It starts on
 * a blank page; once ready, it takes back the last drawn tree, if there is one, and runs the
 * commands that waited. Later state changes go to handleTreeDrawn, which works out the events from
 * them. Overlays, the cover and the status bar sit beside the container, not in it.
 */
import { useEffect, useMemo } from 'react';
import { Platform, StatusBar, View } from 'react-native';
import { DefaultTheme, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { installPageManners } from '@/platform/pageManners';
import { useTheme } from '@/theme/useTheme';
import { installBack } from './back';
import { handleContainerReady, handleTreeDrawn } from './changes';
import { attachContainer, BLANK_PAGE_ID } from './container';
import { getFrontId } from './events';
import { getOptions, useLayerValue } from './items';
import { getCoverId, useCoverId } from './overlays';
import { Cover } from './views/Cover';
import { Overlays } from './views/Overlays';
import { getPageOptions, Page, type PageList } from './views/Page';
import { transitionListeners } from './views/StackView';

/**
 * Every root and modal is a route of this one name; pages are told apart by their key and params.
 */
const Pages = createNativeStackNavigator<PageList>();
/**
 * Gives the container something to hold before the first root is set. handleTreeDrawn returns
 * early while this key comes first, so the blank page causes no events.
 */
const BLANK_STATE = { routes: [{ name: 'page', key: BLANK_PAGE_ID, params: { id: BLANK_PAGE_ID, isRoot: true } }] };
const KEEP_DOCUMENT_TITLE = { enabled: false };

/** The status bar follows the screen in front. */
function SystemBars() {
  const isDark = useTheme().uiTheme === 'dark';
  // A cover's options go before those of the screen beneath it.
  const options = useLayerValue(() => getOptions(getCoverId() ?? getFrontId()).statusBar);
  // A dark theme gives light content whatever the screen asks; in a light theme, only the style
  // 'light' does. The bar hides only on an explicit false, so a screen without the option keeps
  // it.
  const barStyle = isDark || options?.style === 'light' ? 'light-content' : 'dark-content';
  return <StatusBar barStyle={barStyle} hidden={options?.visible === false} />;
}

/** The colours behind the screens, which show at the edges of a transition. */
function useContainerTheme() {
  const { uiTheme, variables } = useTheme();
  const { page, primary } = variables.color.background;
  return useMemo(
    () => ({
      ...DefaultTheme,
      dark: uiTheme === 'dark',
      colors: { ...DefaultTheme.colors, background: page, card: primary },
    }),
    [uiTheme, page, primary],
  );
}

/** Draws what the layer's commands have set up. Mount it once, inside the app's providers. */
export function NavigationRoot() {
  const theme = useContainerTheme();
  const isCovered = useCoverId() !== undefined;
  // installBack returns its remover, so unmounting takes the history and back listeners off again.
  useEffect(() => installBack(), []);
  useEffect(() => installPageManners(), []);
  return (
    <>
      {/* In a browser, the cover hides what is beneath by itself. */}
      <View className="flex-1" aria-hidden={Platform.OS !== 'web' && isCovered}>
        <NavigationContainer
          ref={attachContainer}
          theme={theme}
          initialState={BLANK_STATE}
          documentTitle={KEEP_DOCUMENT_TITLE}
          onReady={handleContainerReady}
          onStateChange={handleTreeDrawn}
        >
          <Pages.Navigator screenListeners={transitionListeners} screenOptions={getPageOptions}>
            <Pages.Screen name="page" component={Page} />
          </Pages.Navigator>
        </NavigationContainer>
      </View>
      <Overlays />
      <Cover />
      <SystemBars />
    </>
  );
}
