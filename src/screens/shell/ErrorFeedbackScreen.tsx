/*
 * Asks the person what happened before a crash, sends the answer and then offers to restart the
 * app. The text and the fact of a first attempt are kept in local state, and the error display is
 * derived from the two. Submitting with text leads to the restart alert whether or not the report
 * gets through.
 */
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { ScrollView, TextInput } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { sendUserFeedback } from '@/lib/errors/sendUserFeedback';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { restartApp } from '@/platform/restart';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

/**
 * Used both as the visible label and as the field's accessible name, so the two cannot drift
 * apart.
 */
const LABEL = 'What happened?';

/** Made of plain parts rather than the form system: it runs after a crash, whose cause may lie anywhere. */
export function ErrorFeedbackScreen() {
  const { color } = useTheme().variables;
  const [comments, setComments] = useState('');
  // Holds the error back until the first press of Submit. It is never reset, so clearing the field
  // later brings the error back at once.
  const [hasTried, setHasTried] = useState(false);
  // Spaces and line breaks alone count as empty, though the text is sent untrimmed.
  const isEmpty = comments.trim() === '';

  // The loading flag disables the button while a report is on its way, so a second press does not
  // send it again.
  const [isSending, submit] = useLoading(async () => {
    setHasTried(true);
    // Comes after the attempt is recorded, as otherwise an empty submission would end without
    // showing why.
    if (isEmpty) return;
    // The restart matters more than the report.
    await sendUserFeedback(comments).catch(noop);
    // A rejected send arrives here too, since the rejection is swallowed above. The app restarts
    // when the alert's button is pressed, not by itself.
    showAlert(
      'Thank You',
      'We have received your feedback and will use it to improve your experience. The app will now restart.',
      [{ text: 'Restart App', onPress: restartApp }],
    );
  });

  return (
    <Screen safeArea hideFloatingDemoButton>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerClassName="gap-xs p-xl">
        <QelText size="sm" weight="medium">
          {LABEL}
        </QelText>
        <TextInput
          autoFocus
          multiline
          aria-label={LABEL}
          value={comments}
          onChangeText={setComments}
          placeholder="I entered my password, pressed the login button and the app crashed."
          placeholderTextColor={color.content.secondary}
          textAlignVertical="top"
          className={cn(
            'min-h-36 rounded-md border bg-background-primary p-sm font-primary-book text-base text-content-primary',
            hasTried && isEmpty ? 'border-input-error-border' : 'border-input-default-border',
          )}
        />
        {hasTried && isEmpty && (
          <QelText role="alert" size="sm" color="danger">
            {DEFAULT_REQUIRED_MESSAGE}
          </QelText>
        )}
        <QelButton
          variant="primary"
          size="lg"
          className="mt-default w-full"
          isLoading={isSending}
          disabled={isSending}
          onPress={() => void submit()}
        >
          Submit Crash Report
        </QelButton>
      </ScrollView>
    </Screen>
  );
}
