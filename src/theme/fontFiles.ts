import sansBook from '@expo-google-fonts/inter/400Regular/Inter_400Regular.ttf';
import sansMedium from '@expo-google-fonts/inter/500Medium/Inter_500Medium.ttf';
import sansBold from '@expo-google-fonts/inter/600SemiBold/Inter_600SemiBold.ttf';
import serifBook from '@expo-google-fonts/source-serif-4/400Regular/SourceSerif4_400Regular.ttf';
import serifMedium from '@expo-google-fonts/source-serif-4/500Medium/SourceSerif4_500Medium.ttf';
import type { FontFaceName } from './tokens';

// Asked for file by file: the packages' own entries would pull every weight into the app.
export const fontFiles: Record<FontFaceName, number> = {
  'QuorvanSans-Book': sansBook,
  'QuorvanSans-Medium': sansMedium,
  'QuorvanSans-Bold': sansBold,
  'QuorvanSerif-Book': serifBook,
  'QuorvanSerif-Medium': serifMedium,
};
