import { storage } from '@/platform/storage';
import type { Emoji } from './emoji';

const HISTORY_KEY = 'emojiSelector:HISTORY';

/** Puts an emoji at the front of the stored history, unless it is there already. Never fails. */
export async function addToEmojiHistory(emoji: Emoji) {
  try {
    const history = JSON.parse((await storage.getItem(HISTORY_KEY)) ?? '[]') as Emoji[];
    if (history.some(({ unified }) => unified === emoji.unified)) return;
    await storage.setItem(HISTORY_KEY, JSON.stringify([{ ...emoji, count: 1 }, ...history]));
  } catch {
    // The history is a convenience; the choice itself has reached the caller.
  }
}
