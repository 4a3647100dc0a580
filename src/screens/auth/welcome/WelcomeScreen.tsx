/*
 * Greets a signed-out user and offers the ways in: a provider, an email sign-up or a sign-in. If
 * the state holds a reason for the last sign-out, a banner explains it first. Two feature flags
 * shape the screen: the blocking one hides the providers and diverts the email button, and either
 * one changes the banner's advice.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Banner } from '@/components/kit/feedback/Banner';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelText } from '@/components/qel/QelText';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { NavBar } from '@/navigation/bars/NavBar';
import { LogoNavTitle } from '@/navigation/bars/titles';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector } from '@/state/hooks';
import { getSignedOutBecause } from '@/state/register/selectors';
import type { SignOutReason } from '@/state/register/slice';
import { spacePx } from '@/theme/tokens';
import { LinkButton } from '@/components/pages/LinkButton';
import { SignupButton } from '../components/SignupButton';
import { AuthProviderButtons } from '../providers/AuthProviderButtons';
import { BlockSignupScreenRoute, EmailRegisterScreenRoute, LoginScreenRoute } from '../routes';
import { TermsAndConditions } from './TermsAndConditions';
import { WelcomePicture } from './WelcomePicture';

/**
 * Made once at module level, so the bar gets the same component on each render and has no cause to
 * remount the title.
 */
const LOGO = makeLayoutComponent(LogoNavTitle);

/**
 * The `Record` type demands a sentence for each reason, so a new `SignOutReason` fails to compile
 * until it has one here. The table below spreads this one and replaces three entries;
 * `sessionEnded` reads the same in both, since signing in again needs no sign-up.
 */
const SIGN_OUT_REASONS: Record<SignOutReason, string> = {
  sessionEnded: 'Your session has ended. Sign in again.',
  left: 'You have left your household. To go on, sign up for one of your own or ask to be invited again.',
  removed: 'You were removed from your household. To go on, sign up for one of your own or ask to be invited again.',
  householdDeleted: 'Your household’s admin deleted it, with all of its data. To go on, sign up and start a new one.',
};

/** Where nobody can sign up, or only some. */
const REASONS_WITHOUT_SIGN_UP: typeof SIGN_OUT_REASONS = {
  ...SIGN_OUT_REASONS,
  left: 'You have left your household. To go on, ask to be invited again, or ask whoever runs this server for one of your own.',
  removed:
    'You were removed from your household. To go on, ask to be invited again, or ask whoever runs this server for one of your own.',
  householdDeleted:
    'Your household’s admin deleted it, with all of its data. To start a new one, ask whoever runs this server.',
};

/**
 * The content fills the viewport when there is room, and the picture takes up the slack between
 * its minimum and maximum height. On a short screen it shrinks to the minimum first, and then the
 * page scrolls.
 */
export function WelcomeScreen() {
  const { push } = useNavigation();
  // Added to the bottom padding inside the scrolled content, so the last lines can be scrolled
  // clear of the system's bottom edge.
  const { bottom } = useSafeAreaInsets();
  // Blocking leaves the email button in place, but it then opens the explanation instead of the
  // form.
  const isSignupBlocked = useIsFeatureFlagOn('block-signups-with-message', 'off');
  // Limiting changes only the banner here: with it on, `removed` advises asking for an invitation
  // or asking whoever runs the server, while both ways to sign up stay open.
  const isSignupLimited = useIsFeatureFlagOn('limit-signups', 'off');
  const signedOutBecause = useSelector(getSignedOutBecause);

  // Shared by the bar and the link at the bottom. No username is passed, as nothing has been typed
  // yet.
  const signIn = () => push(LoginScreenRoute);
  // The flag is read at render, so a press follows the value the screen currently shows.
  const signUp = () => (isSignupBlocked ? push(BlockSignupScreenRoute) : push(EmailRegisterScreenRoute));

  return (
    <Screen>
      <NavBar titleComponent={LOGO} right={{ text: 'Sign in', color: 'content.link', onPress: signIn }} />
      <ScrollView alwaysBounceVertical={false} contentContainerClassName="grow px-xl pt-default">
        <View
          className="w-full max-w-prompt grow justify-center gap-xl self-center"
          style={{ paddingBottom: bottom + spacePx.xl }}
        >
          {signedOutBecause && (
            <View role="status">
              <Banner type="info" icon="info">
                {(isSignupBlocked || isSignupLimited ? REASONS_WITHOUT_SIGN_UP : SIGN_OUT_REASONS)[signedOutBecause]}
              </Banner>
            </View>
          )}
          <View className="max-h-[340px] min-h-24 grow">
            <WelcomePicture />
          </View>
          <View className="items-center gap-xs">
            <QelText role="heading" size="2xl" className="text-center font-secondary-medium">
              {'All your money,\nin one calm place'}
            </QelText>
            <QelText color="secondary" className="max-w-[320px] text-center">
              Accounts, spending and goals for the whole household.
            </QelText>
          </View>
          <View>
            {!isSignupBlocked && (
              <AuthProviderButtons isSignup skipConfirmation dividerStyle={{ paddingVertical: spacePx.sm }} />
            )}
            <SignupButton onPress={signUp}>Sign up with email</SignupButton>
            <View className="my-default flex-row flex-wrap justify-center gap-x-2xs">
              <QelText size="sm">Already have an account?</QelText>
              <LinkButton size="sm" onPress={signIn}>
                Sign in
              </LinkButton>
            </View>
            <TermsAndConditions />
          </View>
        </View>
      </ScrollView>
    </Screen>
  );
}
