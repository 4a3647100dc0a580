/*
 * Draws a card with a title and subtitle on the left and an optional button on the right. The two
 * sides are separate touch targets, so pressing the button doesn't also run the card's own
 * handler. Nothing here shows, times or hides the toast; that is up to the caller.
 */
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { transparentize } from '@/theme/colors';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';
import { Text } from '../text/Text';

export type ToastProps = {
  /**
   * Only null and undefined leave the title or the subtitle out; an empty string still draws an
   * empty text.
   */
  title?: string;
  subtitle?: string;
  button?: { text: string; onPress: () => void };
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  subtitleStyle?: StyleProp<TextStyle>;
};

/** The older kit's toast card; new code uses `QelToast`. */
export function Toast({ title, subtitle, button, onPress, style, titleStyle, subtitleStyle }: ToastProps) {
  const { color, uiTheme, variables } = useTheme();
  // The texts are white in both themes, so the ground has to stay dark: the dark theme takes its
  // true black and other themes the black content colour.
  const backgroundColor = uiTheme === 'dark' ? transparentize(color.trueBlack, 0.1) : variables.color.content.black;
  // Without a handler the texts sit in a plain view, so that they are not offered as something to
  // press. The handler is spread in only when there is one, as a View has no such prop.
  const Texts = onPress ? Touchable : View;

  return (
    <View style={[styles.card, { backgroundColor }, style]}>
      <Texts style={styles.texts} {...(onPress && { onPress })}>
        {title != null && (
          <Text size="small" fontStyle="medium" color="content.white" style={titleStyle}>
            {title}
          </Text>
        )}
        {subtitle != null && (
          <Text size="xsmall" color="content.white" style={subtitleStyle}>
            {subtitle}
          </Text>
        )}
      </Texts>
      {button && (
        <Touchable
          onPress={button.onPress}
          style={[styles.button, { borderLeftColor: transparentize(color.gray10, 0.75) }]}
        >
          <Text size="xsmall" fontStyle="bold" color="content.white" style={styles.buttonText}>
            {button.text}
          </Text>
        </Touchable>
      )}
    </View>
  );
}

/**
 * The texts take up the free width, which pushes the button to the right edge, where its left
 * border divides the two. Capitals are a matter of style only; the caller passes the button's text
 * in normal case.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', borderRadius: 12 },
  texts: { flex: 1, gap: spacePx['2xs'], padding: spacePx.default },
  button: { justifyContent: 'center', padding: spacePx.default, borderLeftWidth: 1 },
  buttonText: { textTransform: 'uppercase' },
});
