import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { createTestStore } from '@test/createTestStore';
import { Text } from '@/components/kit/text/Text';
import { QelText } from '@/components/qel/QelText';
import { setShowQelOutlines } from '@/state/employee/slice';
import { setSystemUiTheme } from '@/state/nonPersistentUi/slice';
import { color } from './dynamicTheme';
import { Shadow } from './shadows';
import { styled } from './styled';
import { darkTheme, lightTheme, type Theme } from './Theme';
import { DarkThemeProvider, ThemeProvider } from './ThemeProvider';
import { twx } from './twx';
import { FontMixin } from './typography';

const Templated = styled.Text`
  ${Shadow.small}
  ${FontMixin.bookItalic}
  color: ${color.text};
`;

const Samples = ({ scope }: { scope: string }) => (
  <>
    <Text>{scope} older</Text>
    <Templated>{scope} template</Templated>
    <QelText>{scope} classes</QelText>
  </>
);

function expectDrawnIn(scope: string, theme: Theme) {
  for (const kit of ['older', 'template', 'classes']) {
    expect(screen.getByText(`${scope} ${kit}`)).toHaveStyle({ color: theme.color.text });
  }
}

async function renderSamples() {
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
  expectDrawnIn('app', lightTheme);
  expectDrawnIn('toast', darkTheme);

  await act(() => store.dispatch(setSystemUiTheme('dark')));
  expectDrawnIn('app', darkTheme);
  expect(screen.getByText('app template')).toHaveStyle({
    fontFamily: 'QuorvanSans-Book',
    fontStyle: 'italic',
    shadowColor: darkTheme.variables.color.shadow.small,
  });
});

test('the outline setting takes effect at once', async () => {
  const store = await renderSamples();
  await act(() => store.dispatch(setShowQelOutlines(true)));
  expect(screen.getByText('app classes')).toHaveStyle({ borderStyle: 'dashed' });
});

test('a caller’s classes win over properties and over twx, whose transient properties stay behind', async () => {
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
  expect(screen.getByText('made')).toHaveStyle({ fontSize: 12, padding: 24, opacity: 0.25 });
  expect(screen.getByText('made')).not.toHaveProp('$roomy');
  expect(screen.getByText('older')).toHaveStyle({ fontSize: 12 });
});
