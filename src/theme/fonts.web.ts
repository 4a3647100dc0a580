import { Asset } from 'expo-asset';
import { delay, once, uniq } from 'es-toolkit';
import sansBook from '../../assets/fonts/QuorvanSans-Book.woff2';
import sansMedium from '../../assets/fonts/QuorvanSans-Medium.woff2';
import sansBold from '../../assets/fonts/QuorvanSans-Bold.woff2';
import serifBook from '../../assets/fonts/QuorvanSerif-Book.woff2';
import serifMedium from '../../assets/fonts/QuorvanSerif-Medium.woff2';
import { fontFiles } from './fontFiles';
import { COMMON_CHARACTERS, fontFaces, RARE_CHARACTERS, type FontFaceName } from './tokens';

// Cut down by scripts/drawAssets.ts to a twentieth of the whole files.
const commonFiles: Record<FontFaceName, number> = {
  'QuorvanSans-Book': sansBook,
  'QuorvanSans-Medium': sansMedium,
  'QuorvanSans-Bold': sansBold,
  'QuorvanSerif-Book': serifBook,
  'QuorvanSerif-Medium': serifMedium,
};

const LONGEST_WAIT_MS = 2000;

function addFace(name: FontFaceName, file: number, ranges: readonly (readonly [number, number])[]) {
  const face = new FontFace(name, `url("${Asset.fromModule(file).uri}")`, {
    unicodeRange: ranges.map(([first, last]) => `U+${first.toString(16)}-${last.toString(16)}`).join(),
    // Claiming every weight keeps the browser from thickening a face by itself.
    weight: '100 900',
  });
  document.fonts.add(face);
  return face;
}

/** Loads the app's faces. It never fails, and a slow network holds the start up for two seconds at most. */
export const loadFonts = once(async (): Promise<void> => {
  const loads = uniq(Object.values(fontFaces)).flatMap((name) => {
    // The browser fetches the whole file only once a text needs one of its characters.
    addFace(name, fontFiles[name], RARE_CHARACTERS);
    const face = addFace(name, commonFiles[name], COMMON_CHARACTERS);
    // No first screen is set in the light serif.
    return name === fontFaces['secondary-book'] ? [] : [face.load()];
  });
  await Promise.race([Promise.allSettled(loads), delay(LONGEST_WAIT_MS)]);
});
