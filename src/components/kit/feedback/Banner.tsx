import { Children, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import type { Theme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

export type BannerType = 'info' | 'success' | 'warning' | 'error' | 'plain';

type Props = { type: BannerType; icon?: IconName; style?: StyleProp<ViewStyle>; children?: ReactNode };

function getColors(theme: Theme, type: BannerType) {
  const { background, content } = theme.variables.color;
  if (type === 'plain') return { background: background.primary, text: content.primary };
  const role = type === 'error' ? 'danger' : type;
  return { background: background[role], text: content[role] };
}

/** The colour for icons and texts that a caller lays out inside a `Banner` itself. */
export const getTextColorFromTheme = (theme: Theme, type: BannerType) => getColors(theme, type).text;

const doesChildrenContainString = (children: ReactNode) =>
  Children.toArray(children).some((child) => typeof child === 'string');

export function Banner({ type, icon, style, children }: Props) {
  const { background, text } = getColors(useTheme(), type);
  return (
    <View
      className={cn('flex-row items-start gap-sm', type !== 'plain' && 'p-default')}
      style={[styles.box, { backgroundColor: background }, style]}
    >
      {icon && <Icon name={icon} size={16} color={text} />}
      {doesChildrenContainString(children) ? (
        <Text size="small" color={text} style={styles.text}>
          {children}
        </Text>
      ) : (
        children
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderRadius: 8 },
  text: { flex: 1, marginVertical: -2 },
});
