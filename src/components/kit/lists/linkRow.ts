import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { ColorName } from '@/theme/colors';
import type { IconName } from '../media/Icon';

/** What `SegwayLink` and `SegwayLinkV2` have in common. */
export type LinkRowProps = {
  title?: string;
  titleNumberOfLines?: number;
  titleStyle?: StyleProp<TextStyle>;
  subtitle?: ReactNode;
  icon?: IconName;
  color?: ColorName;
  arrowColor?: ColorName;
  /** The row leaves the app. */
  external?: boolean;
  /** The row opens something on the same screen. */
  local?: boolean;
  showRightIcon?: boolean;
  right?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  testID?: string;
};

export function getTrailingIcon({ external, local }: Pick<LinkRowProps, 'external' | 'local'>): IconName {
  if (external) return 'external-link';
  return local ? 'chevron-down' : 'chevron-right';
}
