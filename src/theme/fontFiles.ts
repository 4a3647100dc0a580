import type { FontFaceName } from './tokens';

// Asked for file by file: the packages' own entries would pull every weight into the app.
export const fontFiles: Record<FontFaceName, number> = {
  'QuorvanSans-Book': require('@expo-google-fonts/inter/400Regular/Inter_400Regular.ttf'),
  'QuorvanSans-Medium': require('@expo-google-fonts/inter/500Medium/Inter_500Medium.ttf'),
  'QuorvanSans-Bold': require('@expo-google-fonts/inter/600SemiBold/Inter_600SemiBold.ttf'),
  'QuorvanSerif-Book': require('@expo-google-fonts/source-serif-4/400Regular/SourceSerif4_400Regular.ttf'),
  'QuorvanSerif-Medium': require('@expo-google-fonts/source-serif-4/500Medium/SourceSerif4_500Medium.ttf'),
};
