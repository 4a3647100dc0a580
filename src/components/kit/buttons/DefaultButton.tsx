import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ color, variables }) => ({
  backgroundStyle: {
    backgroundColor: variables.color.background.primary,
    borderColor: variables.color.divider.tertiary,
  },
  backgroundStylePressed: { backgroundColor: variables.color.background.page, borderColor: color.gray9 },
  backgroundStyleDisabled: { backgroundColor: variables.color.background.page },
  textStyle: { color: variables.color.content.primary },
  textStyleDisabled: { color: variables.color.content.secondary },
}));

export function DefaultButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} backgroundStyle={[props.backgroundStyle, skin.backgroundStyle]} />;
}
