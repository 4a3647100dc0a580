/*
 * Tests which addresses `ConfinedPage` keeps and listens to, and how it passes messages on. The
 * web view is replaced by a mock that records its props and the injected scripts, so the tests
 * call the page's handlers directly and run the scripts themselves.
 */
import { runInNewContext } from 'node:vm';
import { render } from '@testing-library/react-native';
import { createRef } from 'react';
import type { WebViewProps } from 'react-native-webview';
import { ConfinedPage, type ConfinedPageHandle } from './ConfinedPage';

/**
 * Jest lifts `jest.mock` above these lines and lets its factory use outer variables only if their
 * names start with `mock`.
 */
const mockView = jest.fn<null, [WebViewProps]>(() => null);
const mockInject = jest.fn<void, [string]>();
jest.mock('react-native-webview', () => {
  const { useImperativeHandle } = jest.requireActual<typeof import('react')>('react');
  return {
    WebView: ({ ref, ...props }: WebViewProps & { ref: never }) => {
      useImperativeHandle(ref, () => ({ injectJavaScript: mockInject }));
      return mockView(props);
    },
  };
});

const HOME = 'https://chat.example/quorvan';

async function open() {
  const page = createRef<ConfinedPageHandle>();
  const heard = { onMessage: jest.fn(), onLeave: jest.fn() };
  await render(<ConfinedPage ref={page} url={HOME} title="Chat" {...heard} />);
  return { ...heard, page, view: mockView.mock.lastCall![0] };
}

// Origin and path must both match, while query, fragment and one closing slash are ignored. In the
// third case the home address stands only in the query, so the path compared is empty.
test.each([
  [`${HOME}?theme=dark#top`, true],
  [`${HOME}/`, true],
  [`https://elsewhere.example/?next=${HOME}`, false],
  ['https://chat.example/other', false],
  ['https://chat.example.elsewhere.example/quorvan', false],
  ['javascript:alert(1)', false],
])('%s stays in the page and is heard: %s', async (url, isHome) => {
  const { view, onMessage, onLeave } = await open();
  // No `isTopFrame` is given, which counts as the top frame; only an explicit `false` lets another
  // address load.
  expect(view.onShouldStartLoadWithRequest?.({ url } as never)).toBe(isHome);
  expect(onLeave.mock.calls).toEqual(isHome ? [] : [[url]]);
  view.onMessage?.({ nativeEvent: { url, data: 'hello' } } as never);
  expect(onMessage).toHaveBeenCalledTimes(isHome ? 1 : 0);
});

test('a message arrives as the text that it was, whatever it holds', async () => {
  const { page } = await open();
  // The quote and bracket would end a string that was pasted into the script unescaped.
  const message = { name: `Ada"); alert('1'); ("\u2028</script>` };
  page.current?.post(message);

  const window = { postMessage: jest.fn() };
  // Only `window` is defined here, so an `alert` that broke out of the text would throw.
  runInNewContext(mockInject.mock.lastCall![0], { window });
  expect(window.postMessage).toHaveBeenCalledWith(JSON.stringify(message), 'https://chat.example');
});
