/*
 * Renders one EducationContent as a closable page: a bar with the title, then a scrolling column
 * of picture, heading, paragraphs, children and a button. The content decides the layout, as a
 * field that is left out drops its part, so new explanations need data and no new component.
 * Navigation is touched in two places, the close button and the button that leads on to bill sync.
 */
import type { PropsWithChildren } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { BillSyncScreenRoute } from '../routes';
import type { EducationContent } from './contents';
import { EducationPicture } from './EducationPicture';

/** Explains a figure or a feature of the recurring screen in a few sentences. */
export function EducationModal(props: PropsWithChildren<EducationContent>) {
  // Title and headerTitle are tested with !! because an empty string would otherwise be rendered
  // itself, and React Native throws on text outside a Text element. Picture is a key of a fixed
  // set and needs no such care.
  const { title, picture, headerTitle, description, callToAction, leadsToBillSync, children } = props;
  const { goBack, push } = useNavigation();

  // The close button is positioned absolutely, so it takes no room in the row and the title stays
  // centred. Paragraphs serve as their own keys, so the texts within one list must differ from
  // each other.
  return (
    <Screen backgroundColor="background.page">
      <SafeAreaView style={{ flex: 1 }}>
        <QelView className="h-14 flex-row items-center justify-center px-3xl">
          {!!title && (
            <QelText role="heading" size="lg" weight="medium" numberOfLines={1}>
              {title}
            </QelText>
          )}
          <QelView className="absolute left-default">
            <NavButton icon="x" size={24} aria-label="Close" color="content.primary" onPress={goBack} />
          </QelView>
        </QelView>
        <ScrollView alwaysBounceVertical={false}>
          <QelView className="w-full max-w-prompt gap-xl self-center px-xl pb-3xl pt-xs">
            {picture && <EducationPicture name={picture} />}
            {!!headerTitle && (
              <QelText role="heading" size="lg" weight="medium">
                {headerTitle}
              </QelText>
            )}
            {description?.map((paragraph) => (
              <QelText key={paragraph}>{paragraph}</QelText>
            ))}
            {callToAction?.map((paragraph) => (
              <QelText key={paragraph} className="italic">
                {paragraph}
              </QelText>
            ))}
            {children}
            {leadsToBillSync && (
              <QelButton variant="primary" size="lg" onPress={() => push(BillSyncScreenRoute)}>
                Go to bill sync
              </QelButton>
            )}
          </QelView>
        </ScrollView>
      </SafeAreaView>
    </Screen>
  );
}
