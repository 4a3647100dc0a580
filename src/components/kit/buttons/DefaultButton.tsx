import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ color }) => ({
  backgroundStyle: { backgroundColor: color.white, borderColor: color.grayLight },
  backgroundStylePressed: { backgroundColor: color.grayBackground, borderColor: color.gray },
  backgroundStyleDisabled: { backgroundColor: color.grayBackground },
  textStyle: { color: color.text },
  textStyleDisabled: { color: color.textLight },
}));

export function DefaultButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} backgroundStyle={[props.backgroundStyle, skin.backgroundStyle]} />;
}
