/*
 * Tells the user that signing up is not possible at the moment, in words fetched from the server
 * or, failing those, in built-in ones. A button below opens the link that comes with the message.
 */
import { View } from 'react-native';
import { MarkCircle } from '@/components/kit/feedback/MarkCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { linkingOpenUrl } from '@/lib/links/openURL';
import { api } from '@/lib/rest/api';
import { getSignupBlockingMessageApi, type SignupBlockingMessage } from '@/lib/rest/signedOutApi';
import { HELP_CENTER_URL } from '@common/constants/urls';
import { SignupButton } from '../components/SignupButton';

const DEFAULT_MESSAGE: SignupBlockingMessage = {
  title: 'App Unavailable',
  message:
    'We apologize, but the app is temporarily unavailable. Our team is addressing the issue. Please check back soon.',
  callToAction: 'Visit our help center',
  link: HELP_CENTER_URL,
};

export function BlockSignupScreen() {
  // The empty dependency list asks for the message once per mount, not on each render.
  const answer = useMemoAsync(getSignupBlockingMessageApi(api).getSignupBlockingMessage, []);
  // The default replaces a missing answer as a whole and never fills gaps in one. An answer
  // without `link` or `callToAction` therefore shows no button, and one without a title shows an
  // empty heading.
  const { title = '', message, callToAction, link } = answer || DEFAULT_MESSAGE;

  return (
    <Screen>
      <View className="w-full max-w-prompt-padded flex-1 items-center justify-center gap-xl self-center p-xl">
        <MarkCircle />
        <OnboardingHeader centered title={title} subtitle={message} />
      </View>
      {!!callToAction && !!link && (
        <ScreenFooter innerClassName="w-full max-w-prompt-padded self-center">
          <SignupButton onPress={() => void linkingOpenUrl(link)}>{callToAction}</SignupButton>
        </ScreenFooter>
      )}
    </Screen>
  );
}
