/*
 * Lays out a prompt of the onboarding chain: a close button at the top, the content in the middle
 * and the buttons in a footer. It holds no state; what a button does is up to the caller.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Close } from '@/components/kit/buttons/Close';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { useModalLabel } from '@/navigation/useModalLabel';

type Props = PropsWithChildren<{
  picture: ReactNode;
  title: string;
  text: string;
  /**
   * Rendered outside the scroll view, so they stay in reach when large text or a small screen
   * makes the content scroll.
   */
  buttons: ReactNode;
  /**
   * Run by the close button. The sheet doesn't dismiss itself, so the caller has to do that here.
   */
  onClose: () => void;
}>;

/** A modal that offers one thing: a picture and a few words in the middle, the buttons at the foot. */
export function PromptSheet({ picture, title, text, buttons, onClose, children }: Props) {
  // The visible title serves as the modal's label too, which keeps the two the same.
  useModalLabel(title);
  return (
    <Screen>
      <SafeAreaView edges={['top']}>
        <View className="h-14 flex-row items-center justify-end px-default">
          <Close color="content.secondary" onPress={onClose} />
        </View>
      </SafeAreaView>
      <ScrollView contentContainerClassName="grow justify-center px-xl pb-4xl">
        <View className="w-full max-w-prompt gap-xl self-center">
          <View className="items-center">{picture}</View>
          <OnboardingHeader centered title={title} subtitle={text} />
          {children}
        </View>
      </ScrollView>
      <ScreenFooter className="border-t-0" innerClassName="w-full max-w-prompt-padded gap-sm self-center">
        {buttons}
      </ScreenFooter>
    </Screen>
  );
}
