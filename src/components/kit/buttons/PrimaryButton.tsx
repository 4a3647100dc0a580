import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ color }) => ({
  backgroundStyle: { backgroundColor: color.orange, borderColor: color.orange },
  backgroundStylePressed: { backgroundColor: color.orangeDark },
  textStyle: { color: color.textWhite },
}));

export function PrimaryButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} />;
}
