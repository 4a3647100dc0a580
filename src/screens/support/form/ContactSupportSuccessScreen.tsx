/*
 * Confirms that a ticket was sent and offers two ways on. The screen holds no state and makes no
 * request of its own: the texts come from the shared copy, and what the buttons do is decided by
 * whoever opens it. SupportNotice adds who reads the messages where there is something to say.
 */
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { SUPPORT } from '@common/copy/support';
import { HelpCenterText } from './HelpCenterText';
import { SupportNotice } from './SupportNotice';

/**
 * The contact form passes these in: onClose dismisses the modal, and onCreateAnother empties the
 * form and returns to it.
 */
type Props = { onClose: () => void; onCreateAnother: () => void };

export function ContactSupportSuccessScreen({ onClose, onCreateAnother }: Props) {
  // The close bar and the "Ok" button do the same. The subtitle is a list of paragraphs, joined by
  // blank lines into one text.
  return (
    <Screen backgroundColor="background.primary">
      <CloseBar onClose={onClose} />
      <ScrollView contentContainerClassName="w-full max-w-form grow items-center justify-center gap-default self-center p-3xl">
        <CheckCircle size={45} iconSize={24} />
        <QelText role="heading" size="xl" weight="medium" className="text-center">
          {SUPPORT.FORM_SUCCESS_TITLE}
        </QelText>
        <QelText className="text-center">{SUPPORT.FORM_SUCCESS_SUBTITLE.join('\n\n')}</QelText>
        <HelpCenterText style={{ textAlign: 'center' }} />
        <SupportNotice />
      </ScrollView>
      <ScreenFooter className="border-t-0" innerClassName="w-full max-w-form gap-sm self-center p-gutter">
        <QelButton size="lg" onPress={onCreateAnother}>
          Create another
        </QelButton>
        <QelButton size="lg" variant="primary" onPress={onClose}>
          Ok
        </QelButton>
      </ScreenFooter>
    </Screen>
  );
}
