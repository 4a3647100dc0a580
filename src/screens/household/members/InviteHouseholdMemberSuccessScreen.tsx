/*
 * Confirms that an invitation went out and explains what happens next. It sends nothing and keeps
 * no state: the address comes in as a parameter from the form that pushed it, and the explanations
 * are mostly shared copy. The one step it offers besides closing is the mailbox link.
 */
import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { CloseBar } from '@/components/pages/CloseBar';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { QelText } from '@/components/qel/QelText';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { MEMBERS } from '@common/copy/members';
import { SHARED_VIEWS } from '@common/copy/sharedViews';

export function InviteHouseholdMemberSuccessScreen({ invitedEmail }: { invitedEmail: string }) {
  // Given to the close bar so that closing ends the whole modal. Going back a single step would
  // return to the form that has just been submitted.
  const { dismissModal } = useNavigation();
  useModalLabel('Invite sent');
  // The inner QelText sits within the sentence because nested text flows inline in React Native,
  // so the menu path can be heavier without breaking the line. The explicit {' '} keeps the space
  // before it, which JSX would otherwise drop at the line end.
  return (
    <Screen>
      <CloseBar onClose={dismissModal} />
      <ScrollView contentContainerClassName="w-full max-w-form items-center gap-xl self-center p-xl">
        <CheckAnimation size={100} />
        <View className="items-center gap-xs">
          <QelText role="heading" aria-level={1} size="lg" weight="medium">
            Invite sent
          </QelText>
          <QelText weight="medium" color="secondary">
            {invitedEmail}
          </QelText>
          <QelText color="secondary" className="text-center">
            {SHARED_VIEWS.MEMBER_SETTINGS.INVITE_MEMBER.POST_ACCEPTANCE_DESCRIPTION}
          </QelText>
          <MailboxLink note={MEMBERS.MAIL_WAITS} />
        </View>
        <Banner type="info" icon="info">
          <QelText size="sm" color="info" className="flex-1">
            Once they accept, they will have full access to your household&apos;s data. Manage access in{' '}
            <QelText size="sm" weight="medium" color="info">
              Settings &gt; Members
            </QelText>
            .
          </QelText>
        </Banner>
      </ScrollView>
    </Screen>
  );
}
