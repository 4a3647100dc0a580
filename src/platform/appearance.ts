import { Appearance } from 'react-native';

export type ColorScheme = 'light' | 'dark';

const known = (scheme: unknown) => (scheme === 'light' || scheme === 'dark' ? scheme : undefined);

/** While the app forces a scheme, phones report that one; the system's own follows once it is lifted. */
export function getSystemAppearance(): ColorScheme | undefined {
  return known(Appearance.getColorScheme());
}

export function onSystemAppearanceChange(listener: (scheme: ColorScheme | undefined) => void): () => void {
  const subscription = Appearance.addChangeListener(({ colorScheme }) => listener(known(colorScheme)));
  return () => subscription.remove();
}
