/*
 * Lays a page's colour or gradient under its children, and switches them to the dark theme as soon
 * as the gradient has a colour. Without data, the theme's primary background is used and the
 * surrounding theme stays.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { gql } from '@/lib/graphQl/gql';
import { DarkThemeProvider } from '@/theme/ThemeScope';
import { useTheme } from '@/theme/useTheme';
import type { PageBackgroundFieldsFragment } from '@common/generated/graphql';

type Colors = readonly [string, string, ...string[]];

/**
 * LinearGradient needs at least two colours. A list of one becomes the plain fill through first,
 * unless data.color goes before it.
 */
const isGradient = (colors: readonly string[]): colors is Colors => colors.length > 1;

/** Fills the screen behind a page. Texts on a gradient are light, whatever the appearance. */
export function PageBackground({ data, children }: PropsWithChildren<{ data?: PageBackgroundFieldsFragment | null }>) {
  const theme = useTheme();
  const colors = data?.gradient?.colors ?? [];
  const [first] = colors;
  return (
    <View
      className="flex-1"
      style={{ backgroundColor: data?.color ?? first ?? theme.variables.color.background.primary }}
    >
      {isGradient(colors) && <LinearGradient colors={colors} style={StyleSheet.absoluteFill} />}
      {first ? <DarkThemeProvider>{children}</DarkThemeProvider> : children}
    </View>
  );
}
PageBackground.fragments = {
  PageBackgroundFields: gql(`
    fragment PageBackgroundFields on ReviewPageBackground {
      color
      gradient {
        colors
      }
    }
  `),
};
