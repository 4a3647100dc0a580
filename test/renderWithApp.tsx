import { ApolloLink } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { render } from '@testing-library/react-native';
import type { PropsWithChildren, ReactElement } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import type { AnswerOptions } from '@common/mocks/answerDocument';

import { FixedFlagsProvider } from '@/lib/flags/FixedFlagsProvider';
import { changesLink } from '@/lib/graphQl/changes';
import { createJoinLink } from '@/lib/graphQl/joinLink';
import { createRepeatLink } from '@/lib/graphQl/repeatLink';
import { client } from '@/lib/graphQl/client';
import { createWriteOrderLink } from '@/lib/graphQl/writes';
import { layer } from '@/navigation/layer/commands';
import { CommandName, type Layout } from '@/navigation/layer/types';
import { NavigationContext, type NavigationContextValue } from '@/navigation/NavigationContext';
import { OverlayProvider } from '@/navigation/OverlayContext';
import type { AppMiddleware } from '@/state/types';
import { ThemeProvider } from '@/theme/ThemeProvider';

import { createAnswerLink, type Answer } from './answerLink';
import { createTestStore, type TestState } from './createTestStore';

export { answer, never } from './answerLink';

export interface AppOptions extends AnswerOptions {
  /** Operations that have none are answered with sample values. */
  answers?: Answer[];
  /** Laid over a store in which `TEST_USER` is signed in. */
  state?: TestState;
  /** Treatments by flag name. */
  flags?: Record<string, string>;
  navigation?: Partial<NavigationContextValue>;
  middlewares?: AppMiddleware[];
}

const TEST_USER = { id: '1', external_id: 'ada', name: 'Ada Marsh', email: 'ada@example.com', token: 'token' };

const PHONE_METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
};

/** Takes the place of the navigation layer, and keeps what the screen asked of it. */
function recordNavigation() {
  const opened: { as: 'push' | 'modal'; routeName?: string; props?: object }[] = [];
  const record = (as: 'push' | 'modal', layout: Layout) => {
    const component = layout.component ?? layout.stack?.children[0]?.component;
    opened.push({ as, routeName: component?.name, props: component?.passProps });
  };
  const close = jest.fn();

  jest.spyOn(layer, 'push').mockImplementation((_id, layout) => record('push', layout));
  jest.spyOn(layer, 'showModal').mockImplementation((layout) => record('modal', layout));
  for (const command of ['pop', 'popToRoot', 'dismissModal'] as const) {
    jest.spyOn(layer, command).mockImplementation(() => void close(command));
  }
  return { opened, close };
}

/** The app around one screen, with a fresh store and an empty cache. For `renderHook(useThing, { wrapper })`. */
export async function createTestApp({
  answers = [],
  types,
  state,
  flags = {},
  navigation,
  middlewares,
}: AppOptions = {}) {
  const store = createTestStore({ ...state, user: { ...TEST_USER, ...state?.user } }, middlewares);

  // The app's own client, so that code which imports it sees the same answers as the hooks.
  const { link, setAnswer, requestsOf } = createAnswerLink(answers, { types });
  await client.clearStore();
  client.setLink(ApolloLink.from([createJoinLink(), changesLink, createWriteOrderLink(), createRepeatLink(), link]));

  const screenContext = {
    componentId: 'screen',
    routeName: 'Screen',
    commandUsedToShowScreen: CommandName.Push,
    hasAppeared: true,
    ...navigation,
  };

  function Wrapper({ children }: PropsWithChildren) {
    return (
      <GestureHandlerRootView>
        <SafeAreaProvider initialMetrics={PHONE_METRICS}>
          <Provider store={store}>
            <ApolloProvider client={client}>
              <FixedFlagsProvider flags={flags}>
                <ThemeProvider>
                  <NavigationContext value={screenContext}>
                    <OverlayProvider>{children}</OverlayProvider>
                  </NavigationContext>
                </ThemeProvider>
              </FixedFlagsProvider>
            </ApolloProvider>
          </Provider>
        </SafeAreaProvider>
      </GestureHandlerRootView>
    );
  }

  return { wrapper: Wrapper, store, client, setAnswer, requestsOf, ...recordNavigation() };
}

/**
 * Renders a screen or a component as the app would.
 *
 * `const { requestsOf, opened } = await renderWithApp(<Tags />, { answers: [answer(GetTagsDocument, { tags: [] })] })`
 */
export async function renderWithApp(element: ReactElement, options?: AppOptions) {
  const app = await createTestApp(options);
  return { ...(await render(element, { wrapper: app.wrapper })), ...app };
}
