import { Asset } from 'expo-asset';
import { delay, noop, once, uniq } from 'es-toolkit';
import sansBook from '../../assets/fonts/QuorvanSans-Book.woff2';
import sansMedium from '../../assets/fonts/QuorvanSans-Medium.woff2';
import sansBold from '../../assets/fonts/QuorvanSans-Bold.woff2';
import serifBook from '../../assets/fonts/QuorvanSerif-Book.woff2';
import serifMedium from '../../assets/fonts/QuorvanSerif-Medium.woff2';
import { addFontFace } from '@/platform/fontFaces.web';
import { storage } from '@/platform/storage';
import { fontFiles } from './fontFiles';
import { COMMON_CHARACTERS, EMOJI_FONT, fontFaces, RARE_CHARACTERS, type FontFaceName } from './tokens';

// Cut down by scripts/drawAssets.ts to a twentieth of the whole files.
const commonFiles: Record<FontFaceName, number> = {
  'QuorvanSans-Book': sansBook,
  'QuorvanSans-Medium': sansMedium,
  'QuorvanSans-Bold': sansBold,
  'QuorvanSerif-Book': serifBook,
  'QuorvanSerif-Medium': serifMedium,
};

const LONGEST_WAIT_MS = 2000;

const addFace = (name: string, file: number, unicodeRange: string) =>
  addFontFace(name, Asset.fromModule(file).uri, unicodeRange);

const toUnicodeRange = (ranges: readonly (readonly [number, number])[]) =>
  ranges.map(([first, last]) => `U+${first.toString(16)}-${last.toString(16)}`).join();

/** Set in a browser that has fetched some of our emoji, and so holds them. */
const HAS_EMOJI_KEY = 'fonts:hasEmoji';

function addEmojiFace([file, unicodeRange]: [file: number, unicodeRange: string]) {
  const { loaded } = addFace(EMOJI_FONT, file, unicodeRange);
  loaded.then(() => storage.setItem(HAS_EMOJI_KEY, 'true')).catch(noop);
}

/** Gives the page emoji for a system that has none, which fetches hundreds of kilobytes of them as soon as it can. */
export const addEmoji = once((): void => {
  import('@/generated/emojiFont').then(({ emojiFont }) => emojiFont.forEach(addEmojiFace), noop);
});

/** Until they are added, a browser without any draws boxes. */
async function addHeldEmoji() {
  if (await storage.getItem(HAS_EMOJI_KEY)) addEmoji();
}

/** Loads the app's faces. It never fails, and a slow network holds the start up for two seconds at most. */
export const loadFonts = once(async (): Promise<void> => {
  addHeldEmoji().catch(noop);
  const loads = uniq(Object.values(fontFaces)).flatMap((name) => {
    addFace(name, fontFiles[name], toUnicodeRange(RARE_CHARACTERS));
    const face = addFace(name, commonFiles[name], toUnicodeRange(COMMON_CHARACTERS));
    // No first screen is set in the light serif.
    return name === fontFaces['secondary-book'] ? [] : [face.load()];
  });
  await Promise.race([Promise.allSettled(loads), delay(LONGEST_WAIT_MS)]);
});
