import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { AbstractButton, type AbstractButtonProps } from './AbstractButton';

const skinSheet = createLegacyStyleSheet(({ color, variables }) => ({
  backgroundStyle: {
    backgroundColor: variables.color.background.primary,
    borderColor: variables.color.divider.tertiary,
  },
  backgroundStylePressed: { backgroundColor: color.red3, borderColor: color.red4 },
  backgroundStyleDisabled: { backgroundColor: variables.color.background.page },
  textStyle: { color: variables.color.content.danger },
  textStyleDisabled: { color: variables.color.content.secondary },
}));

export function DangerButton(props: AbstractButtonProps) {
  const skin = useLegacyStyleSheet(skinSheet);
  return <AbstractButton {...skin} {...props} />;
}
