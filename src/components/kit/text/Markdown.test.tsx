/*
 * Checks the Markdown view by the text that reaches the screen, and the plain-text copy by its
 * exact string.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { openURL } from '@/lib/links/openURL';
import { renderWithApp } from '@test/renderWithApp';
import { getPlainTextFromMarkdown } from './markdown/getPlainTextFromMarkdown';
import { Markdown } from './Markdown';
import { Text } from './Text';

jest.mock('@/lib/links/openURL');

// Entities are decoded in prose but not in inline code, and HTML tags are shown as they were
// typed. `&constructor;` is no entity and must stay, though a lookup in a plain object would find
// an inherited member of that name.
test.each([
  ['Food & **drink** < $5', 'Food & drink < $5'],
  ['AT&amp;T &#8211; &constructor;', 'AT&T – &constructor;'],
  ['2 \\* 3 `a &amp; b`', '2 * 3 a &amp; b'],
  ['<script>run()</script>', '<script>run()</script>'],
  ['![A chart](https://example.com/chart.png)', 'A chart'],
  ['- outer\n  - inner', 'inner'],
  ['| Name |\n| --- |\n| Rent |', 'Rent'],
])('%j reads %j', async (source, text) => {
  await renderWithApp(<Markdown>{source}</Markdown>);
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test('a numbered list counts from its first number', async () => {
  await renderWithApp(<Markdown>{'3. a\n3. b'}</Markdown>);
  // The second item is also marked 3 in the source, yet counts on to 4. The number is hidden from
  // screen readers, so the query has to include hidden elements.
  expect(screen.getByText('4.', { includeHiddenElements: true })).toBeOnTheScreen();
});

test('links open through the link opener, and only when they have an address', async () => {
  await renderWithApp(<Markdown>[Nowhere]() [Help](https://example.com/?a=1&b=2)</Markdown>);
  await fireEvent.press(screen.getByRole('link', { name: 'Nowhere' }));
  await fireEvent.press(screen.getByRole('link', { name: 'Help' }));
  // Both links were pressed, but the one with an empty address made no call.
  expect(jest.mocked(openURL).mock.calls).toEqual([['https://example.com/?a=1&b=2']]);
});

test("a caller's rule replaces one kind of node and leaves the others", async () => {
  await renderWithApp(<Markdown rules={{ strong: ({ key }) => <Text key={key}>hidden</Text> }}>a **b** *c*</Markdown>);
  expect(screen.getByText('a hidden c')).toBeOnTheScreen();
});

// Blocks are parted by an empty line, list items by a line break and cells by a tab. A nested item
// loses its indent, and a link keeps its words but not its address.
test.each([
  ['**Rent** is [due](/bills) &amp; *unpaid*', 'Rent is due & unpaid'],
  [
    '# May\n\nYou spent:\n\n- food\n- fuel\n  - petrol\n\n3. one\n4. two',
    'May\n\nYou spent:\n\n• food\n• fuel\n• petrol\n\n3. one\n4. two',
  ],
  ['> a\n>\n> b\n\n---\n\n| Name | Sum |\n| --- | --- |\n| Rent | $5 |', 'a\n\nb\n\nName\tSum\nRent\t$5'],
])('%j is copied as %j', (markdown, text) => {
  expect(getPlainTextFromMarkdown(markdown)).toBe(text);
});
