/*
 * Checks the picker from the outside, by pressing what a screen reader would find, and then checks
 * the stored history on its own by reading the raw storage entry back.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { storage } from '@/platform/storage';
import { renderWithApp } from '@test/renderWithApp';
import { addToEmojiHistory } from './emoji/emojiHistory';
import { EmojiSelector } from './EmojiSelector';

// No native layout runs under Jest, so the children are given a fixed size of 390 by 600 straight
// away.
jest.mock('../layout/MeasureView', () => ({
  MeasureView: ({ children }: { children: (layout: object) => unknown }) => children({ width: 390, height: 600 }),
}));

test('searches every category whatever the case, and a tab ends the search', async () => {
  const onEmojiSelected = jest.fn();
  await renderWithApp(<EmojiSelector onEmojiSelected={onEmojiSelected} />);
  await screen.findByRole('button', { name: 'grinning' });

  await fireEvent.changeText(screen.getByPlaceholderText('Search...'), 'RAINBOW flag');
  await fireEvent.press(screen.getByRole('button', { name: 'rainbow-flag' }));
  expect(onEmojiSelected).toHaveBeenCalledWith('\u{1f3f3}\ufe0f\u200d\u{1f308}');

  // Grapes were no match for the search, so finding them shows that the query was cleared as well
  // as the category changed.
  await fireEvent.press(screen.getByRole('tab', { name: 'Food & Drink' }));
  expect(screen.getByRole('button', { name: 'grapes' })).toBeOnTheScreen();
});

test('the history holds each emoji once, newest first', async () => {
  for (const unified of ['1F34E', '1F350', '1F34E']) {
    await addToEmojiHistory({ unified, short_names: [], category: '', sort_order: 0 });
  }
  const history = JSON.parse((await storage.getItem('emojiSelector:HISTORY')) ?? '');
  // Adding 1F34E a second time makes no second entry and doesn't bring it to the front.
  expect(history).toMatchObject([{ unified: '1F350' }, { unified: '1F34E' }]);
});
