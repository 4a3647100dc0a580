/*
 * Offers the business set-up in a banner, which opens the flow as a modal. The feature's switch
 * and the banner's own hook must both agree before anything is drawn or counted; dismissal is
 * handed to that hook.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { InvitationBanner } from '@/components/kit/feedback/InvitationBanner';
import { useNavigation } from '@/navigation/useNavigation';
import { AppScreenSource } from '@common/constants/analytics';
import { BusinessEntitySetupFlowRoute } from './routes';
import { useAreBusinessesOn } from './shared/useAreBusinessesOn';
import { useBusinessEntitiesBanner } from './useBusinessEntitiesBanner';

/** The banner, where a household without a business hasn't seen it often yet. */
export function BusinessInvitation() {
  const { showModal } = useNavigation();
  const areBusinessesOn = useAreBusinessesOn();
  const { shouldShow, recordImpression, dismiss } = useBusinessEntitiesBanner();
  const isShown = areBusinessesOn && shouldShow;

  // Counts after the render that shows the banner, so a hidden one adds nothing. A new
  // `recordImpression` runs this again, so sending once is up to the hook.
  useEffect(() => {
    if (isShown) recordImpression();
  }, [isShown, recordImpression]);

  if (!isShown) return null;
  return (
    <View className="mx-gutter mb-default">
      <InvitationBanner
        icon="briefcase"
        title="Do you run a small business?"
        subtitle="Keep its accounts apart, and see what it earns by itself."
        buttonTitle="Set up business tracking"
        onPress={() => showModal(BusinessEntitySetupFlowRoute, { source: AppScreenSource.AccountsScreen })}
        onDismiss={dismiss}
      />
    </View>
  );
}
