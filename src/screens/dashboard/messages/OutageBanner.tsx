/*
 * Shows the outage warning above other content, with a link to more if one is configured. What to
 * show, and whether to, is settled in useStatusBanner.
 */
import { StyleSheet, View } from 'react-native';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Banner } from '@/components/kit/feedback/Banner';
import { Text } from '@/components/kit/text/Text';
import { openURL } from '@/lib/links/openURL';
import { spacePx } from '@/theme/tokens';
import { useStatusBanner } from './useStatusBanner';

export function OutageBanner() {
  // An active banner has a message, since the hook counts an empty or missing one as inactive. The
  // link has no such promise and is checked on its own below.
  const { isActive, message, link } = useStatusBanner();
  // Returns nothing at all, so the banner's bottom margin leaves no gap on an ordinary day.
  if (!isActive) return null;

  return (
    <Banner type="warning" style={styles.banner}>
      <View role="status" className="flex-1 flex-row items-center gap-sm">
        <Text size="small" color="content.warning" className="flex-1">
          {message}
        </Text>
        {!!link && (
          <View>
            <TextButton color="content.warning" style={styles.link} onPress={() => void openURL(link)}>
              Learn more
            </TextButton>
          </View>
        )}
      </View>
    </Banner>
  );
}

/**
 * The underline marks the link, which otherwise has the same colour as the message beside it.
 */
const styles = StyleSheet.create({
  banner: { marginBottom: spacePx.sm },
  link: { textDecorationLine: 'underline' },
});
