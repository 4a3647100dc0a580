import { Touchable } from '@/components/kit/buttons/Touchable';
import { Banner } from '@/components/kit/feedback/Banner';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { MEMBERS } from '@common/copy/members';
import { hasUnfilledFinancialProfileFields } from '../shared/financialProfile';
import type { MemberWithProfile } from '../shared/memberSettings';
import { useProfileFlag } from '../shared/useProfileFlag';

type Props = { member: MemberWithProfile; currentUserId: string };

/** Asks for what a member's profile still lacks. Each can be put away, on every device of whoever does. */
export function MemberDetailsBanner({ member, currentUserId }: Props) {
  const [dismissedIds, setDismissedIds] = useProfileFlag('dismissedFinancialProfileBannerForMemberIds');
  // Before the list is known, a banner that was put away would flash up, and closing another would forget it.
  if (dismissedIds === undefined) return null;
  if (!hasUnfilledFinancialProfileFields(member) || dismissedIds?.includes(member.id)) return null;

  const dismiss = () => void setDismissedIds([...(dismissedIds ?? []), member.id]).catch(alertFailedWrite);
  return (
    <Banner type="info">
      <QelText size="sm" color="info" className="flex-1">
        {MEMBERS.PROFILE_BANNER.MESSAGE(member.id === currentUserId)}
      </QelText>
      <Touchable aria-label="Dismiss" useMinimumArea onPress={dismiss}>
        <Icon name="x" size={16} color="content.info" />
      </Touchable>
    </Banner>
  );
}
