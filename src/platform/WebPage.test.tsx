/*
 * Checks where a `WebPage` without `onMessage` may navigate, by asking the props it hands to a
 * mocked web view.
 */
import { render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';
import { WebPage } from './WebPage';

/**
 * The name has to start with `mock`: Jest hoists `jest.mock` and rejects other outer variables in
 * its factory.
 */
const mockView = jest.fn<null, [WebViewProps]>(() => null);
jest.mock('react-native-webview', () => ({ WebView: (props: WebViewProps) => mockView(props) }));

test.each([
  ['https://elsewhere.example', true],
  ['tel:911', false],
  ['intent://pay#Intent;scheme=bank;end', false],
])('a page that posts nothing may lead to %s: %s', async (url, isAllowed) => {
  await render(<WebPage url="https://feedback.example" title="Feedback" />);
  const [view] = mockView.mock.lastCall!;
  // By itself, the library hands other schemes to the system.
  expect(view.originWhitelist).toEqual(['*']);
  expect(view.onShouldStartLoadWithRequest?.({ url } as never)).toBe(isAllowed);
});
