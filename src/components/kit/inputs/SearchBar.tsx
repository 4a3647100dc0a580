/*
 * Draws a search field whose text belongs to the caller, with a clear button that appears once
 * there is text. The only state kept here is the focus, which colours the border.
 * `useSearchBarColors` settles the colours from the theme and the two background props, and the
 * clear button works through the input's ref and the caller's callbacks.
 */
import { useEffect, useRef, useState, type ComponentRef, type ReactNode } from 'react';
import { StyleSheet, TextInput, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { Font, MAX_FONT_SIZE_MULTIPLIER } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { Icon } from '../media/Icon';
import { Touchable } from '../buttons/Touchable';

const SEARCH_BAR_ICON_SIZE_PT = 16;

type Props = {
  /**
   * The caller has to feed each `onChangeText` back in here, or the typed text won't stay.
   */
  value?: string;
  onChangeText?: (text: string) => void;
  /** Follows the `onChangeText('')` of a press on the clear button. */
  onClear?: () => void;
  placeholder?: string;
  /** "dark" needs a dark surface, since its placeholder is half-clear white; "light" follows the app's appearance. */
  theme?: 'dark' | 'light';
  /**
   * Counts only with the "light" theme, and only if `backgroundColor` is not set.
   */
  whiteBackground?: boolean;
  /**
   * Wins over both `theme` and `whiteBackground` for the field, but leaves the text and
   * placeholder colours to the theme.
   */
  backgroundColor?: ColorName;
  autoFocus?: boolean;
  /** The field loses the focus each time this turns true. */
  shouldBlur?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Shown at the right end while the field is empty. */
  rightContainer?: ReactNode;
  /**
   * Comes last, so a `borderColor` given here also replaces the focus colour.
   */
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  testID?: string;
};

function useSearchBarColors({ theme, whiteBackground, backgroundColor }: Props) {
  const { background, content } = useTheme().variables.color;
  // A hook can't be called conditionally, so a token is looked up even where the dark theme ends
  // up not using it.
  const tokenColor = useCSSColorVariable(backgroundColor ?? 'background.secondary');
  const colors =
    theme === 'light'
      ? { field: whiteBackground ? background.primary : tokenColor, hint: content.secondary, text: content.primary }
      : ({ field: 'rgba(0, 0, 0, 0.2)', hint: 'rgba(255, 255, 255, 0.5)', text: content.white } as const);
  // The last spread puts a given `backgroundColor` over the theme's choice. With "dark" and
  // 'background.primary' the field takes that token while the placeholder stays half-clear white.
  // Without one, nothing is spread and the theme's field colour stands.
  return { ...colors, accent: background.brand, ...(backgroundColor && { field: tokenColor }) };
}

export function SearchBar({
  value = '',
  onChangeText,
  onClear,
  placeholder = 'Search...',
  theme = 'dark',
  whiteBackground,
  backgroundColor,
  autoFocus,
  shouldBlur,
  onFocus,
  onBlur,
  rightContainer,
  style,
  inputStyle,
  testID,
}: Props) {
  const colors = useSearchBarColors({ theme, whiteBackground, backgroundColor });
  const input = useRef<ComponentRef<typeof TextInput>>(null);
  const [isFocused, setIsFocused] = useState(false);

  useEffect(() => {
    if (shouldBlur) input.current?.blur();
  }, [shouldBlur]);

  const clear = () => {
    // The press may have taken the focus from the field; giving it back lets the user type a new
    // query straight away.
    input.current?.focus();
    onChangeText?.('');
    onClear?.();
  };

  return (
    <View style={[styles.field, { backgroundColor: colors.field }, isFocused && { borderColor: colors.hint }, style]}>
      <Icon name="search" size={SEARCH_BAR_ICON_SIZE_PT} color={colors.hint} />
      <TextInput
        ref={input}
        role="searchbox"
        aria-label={placeholder}
        testID={testID}
        value={value}
        onChangeText={onChangeText}
        onFocus={() => {
          // Own state and the caller's handler both need the event, so neither prop can be passed
          // straight to the input.
          setIsFocused(true);
          onFocus?.();
        }}
        onBlur={() => {
          setIsFocused(false);
          onBlur?.();
        }}
        placeholder={placeholder}
        placeholderTextColor={colors.hint}
        selectionColor={colors.accent}
        autoFocus={autoFocus}
        autoCorrect={false}
        autoCapitalize="none"
        enterKeyHint="search"
        maxFontSizeMultiplier={MAX_FONT_SIZE_MULTIPLIER}
        style={[styles.input, { color: colors.text }, inputStyle]}
      />
      {value ? (
        <Touchable aria-label="Clear search" useMinimumArea onPress={clear}>
          <Icon name="x-circle" size={SEARCH_BAR_ICON_SIZE_PT} color={colors.text} />
        </Touchable>
      ) : (
        rightContainer
      )}
    </View>
  );
}

/**
 * The transparent border holds its width at all times, so the field doesn't shift when focus gives
 * it a colour. `minWidth: 0` lets the input shrink beside the icons instead of pushing them out.
 */
const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  input: {
    ...Font.book,
    ...Font.withSmallLineHeight(Font.base),
    flex: 1,
    minWidth: 0,
    minHeight: 40,
    padding: 0,
  },
});
