import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ color }) => ({
  backgroundStyle: { backgroundColor: color.white, borderColor: color.grayLight },
  backgroundStylePressed: { backgroundColor: color.redBackground, borderColor: color.redFocus },
  backgroundStyleDisabled: { backgroundColor: color.grayBackground },
  textStyle: { color: color.redText },
  textStyleDisabled: { color: color.textLight },
}));

export function DangerButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} />;
}
