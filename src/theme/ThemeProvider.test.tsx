/*
 * Renders the older `Text` and the class-based `QelText` side by side to check that they take the
 * same colours. The store drives the first and third tests: an action changes a setting, and the
 * drawn style must follow without a new render call. The other two render without a provider.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { createTestStore } from '@test/createTestStore';
import { Text } from '@/components/kit/text/Text';
import { QelText } from '@/components/qel/QelText';
import { setShowQelOutlines } from '@/state/employee/slice';
import { setSystemUiTheme } from '@/state/nonPersistentUi/slice';
import type { ColorName } from './colors';
import { darkTheme, lightTheme, type Theme } from './Theme';
import { DarkThemeProvider, ThemeProvider } from './ThemeProvider';
import { twx } from './twx';

/**
 * The scope is part of the text, so `expectDrawnIn` can find the samples of one provider by what
 * they say.
 */
const Samples = ({ scope }: { scope: string }) => (
  <>
    <Text>{scope} older</Text>
    <QelText>{scope} classes</QelText>
  </>
);

function expectDrawnIn(scope: string, theme: Theme) {
  for (const kit of ['older', 'classes']) {
    expect(screen.getByText(`${scope} ${kit}`)).toHaveStyle({ color: theme.variables.color.content.primary });
  }
}

async function renderSamples() {
  // Under any other preference the system's appearance, which the first test changes, would have
  // no effect.
  const store = createTestStore({ persistentUi: { uiThemePreference: 'system' } });
  await render(
    <Provider store={store}>
      <ThemeProvider>
        <Samples scope="app" />
        <DarkThemeProvider>
          <Samples scope="toast" />
        </DarkThemeProvider>
      </ThemeProvider>
    </Provider>,
  );
  return store;
}

test('both kits follow the appearance together, and a dark scope stays dark', async () => {
  const store = await renderSamples();
  // No system appearance has been dispatched yet, so the app starts out light while the toast is
  // dark already.
  expectDrawnIn('app', lightTheme);
  expectDrawnIn('toast', darkTheme);

  // `act` waits until the components have rendered again, so the next check sees the new colours.
  await act(() => store.dispatch(setSystemUiTheme('dark')));
  expectDrawnIn('app', darkTheme);
});

test('the older text takes a colour by any of its names', async () => {
  // A dotted path, an older palette key and a class token, all for one colour.
  const names = ['content.secondary', 'textLight', 'content-secondary'] as ColorName[];
  await render(
    <>
      {names.map((name) => (
        <Text key={name} color={name}>
          {name}
        </Text>
      ))}
    </>,
  );
  const { secondary } = lightTheme.variables.color.content;
  for (const name of names) expect(screen.getByText(name)).toHaveStyle({ color: secondary });
});

test('the outline setting takes effect at once', async () => {
  const store = await renderSamples();
  // Dispatched after the first render, so the text must react to the change and not just read the
  // setting when it mounts.
  await act(() => store.dispatch(setShowQelOutlines(true)));
  expect(screen.getByText('app classes')).toHaveStyle({ borderStyle: 'dashed' });
});

test('a caller’s classes win over properties and over twx, whose transient properties stay behind', async () => {
  // A property with a leading $ only feeds the class function and must not reach the `QelText`
  // underneath.
  const Caption = twx(QelText).attrs({ size: 'xs' })<{ $roomy: boolean }>(({ $roomy }) => [
    'p-xs opacity-50',
    $roomy && 'p-xl',
  ]);
  await render(
    <>
      <Caption $roomy className="opacity-25">
        made
      </Caption>
      <Text size="jumbo" className="text-xs">
        older
      </Text>
    </>,
  );
  // "p-xl" comes after "p-xs" and gives 24, and the caller's "opacity-25" beats "opacity-50". In
  // the older kit "text-xs" beats the size "jumbo" in the same way.
  expect(screen.getByText('made')).toHaveStyle({ fontSize: 12, padding: 24, opacity: 0.25 });
  expect(screen.getByText('made')).not.toHaveProp('$roomy');
  expect(screen.getByText('older')).toHaveStyle({ fontSize: 12 });
});
