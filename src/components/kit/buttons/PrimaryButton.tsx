import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ variables: { color } }) => ({
  backgroundStyle: { backgroundColor: color.background.brand, borderColor: color.background.brand },
  backgroundStylePressed: { backgroundColor: color.background.brandHover },
  textStyle: { color: color.content.white },
}));

export function PrimaryButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} />;
}
