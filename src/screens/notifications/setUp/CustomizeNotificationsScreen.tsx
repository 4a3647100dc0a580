/*
 * Opens the set-up of notifications with a sample message and two ways on: Skip closes the modal,
 * and the button pushes the screen where the types are chosen. Nothing is loaded or saved here, so
 * skipping leaves the preferences as they were and asks for no permission.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QuorvanLogoSquare } from '@/components/kit/media/QuorvanLogoSquare';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { CUSTOMIZE_NOTIFICATIONS_SUBTITLE, CUSTOMIZE_NOTIFICATIONS_TITLE } from '@common/copy/notificationSettings';
import { EnableNotificationsScreenRoute } from '../routes';

/**
 * A drawn example with fixed texts, which answers to no press. `flex-1` gives the text column the
 * width that the logo leaves, so the long line wraps inside the card.
 */
function SampleNotification() {
  return (
    <View className="w-[90%] flex-row items-center gap-sm rounded-lg border border-border-primary bg-background-primary px-sm py-sm shadow-md">
      <QuorvanLogoSquare width={32} />
      <View className="flex-1">
        <View className="flex-row justify-between gap-sm">
          <QelText size="sm" weight="medium">
            Large expense
          </QelText>
          <QelText size="xs" color="secondary">
            1m ago
          </QelText>
        </View>
        <QelText size="sm">$672.00 spent at Costco from Sapphire Preferred account.</QelText>
      </View>
    </View>
  );
}

export function CustomizeNotificationsScreen() {
  const { push, dismissModal } = useNavigation();
  // `grow` with `justify-center` centres the content while it is shorter than the space, and lets
  // it scroll once it is taller. The bar and the footer stand outside the scroll view, so Skip and
  // the button stay in reach.
  return (
    <Screen backgroundColor="background.primary">
      <NavBar right={{ text: 'Skip', color: 'content.link', onPress: dismissModal }} />
      <ScrollView className="flex-1" contentContainerClassName="grow items-center justify-center py-xl">
        <View className="w-full max-w-prompt items-center">
          <SampleNotification />
          <View className="gap-sm px-3xl pt-2xl">
            <QelText role="heading" size="2xl" weight="medium" className="text-center">
              {CUSTOMIZE_NOTIFICATIONS_TITLE}
            </QelText>
            <QelText className="text-center">{CUSTOMIZE_NOTIFICATIONS_SUBTITLE}</QelText>
          </View>
        </View>
      </ScrollView>
      <PageFooter>
        <QelButton size="lg" onPress={() => push(EnableNotificationsScreenRoute)}>
          Select notifications
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
