/*
 * Collects ticked issues and an optional comment about a connection and sends them as a negative
 * rating. A successful send swaps the form for a thank-you view in the same modal; a failed one
 * leaves the form with its entries for another try. Closing is noticed on unmount, where
 * `onAbandoned` is called unless an answer has been sent, so the opener can take back what it had
 * marked.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { FormHold } from '@/components/forms/FormHold';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { useRateConnection, type RatedAccount } from './useRateConnection';

/**
 * The keys are what gets sent and the labels are what is shown, so a label can be reworded freely,
 * while a new key changes the stored answers. The order here is the order of the checkboxes and of
 * the sent list.
 */
const CONNECTION_FEEDBACK_ISSUES = {
  frequentDisconnectErrors: 'Frequent disconnect errors',
  updatesInfrequently: 'Updates too infrequently',
  incorrectBalance: 'Incorrect balance',
  missingTransactions: 'Missing transactions',
  duplicateTransactions: 'Duplicate transactions',
  somethingElse: 'Something else',
};

const MAX_COMMENT_LENGTH = 1000;

interface Props {
  account: RatedAccount;
  /** The sheet was closed without an answer. */
  onAbandoned?: () => void;
}

/** Asks what is wrong with a connection. */
export function ConnectionFeedbackModal({ account, onAbandoned }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const rate = useRateConnection(account);
  // Holds keys of `CONNECTION_FEEDBACK_ISSUES`, not labels.
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const [comment, setComment] = useState('');
  const [isSent, setIsSent] = useState(false);

  const [isSending, submit] = useLoading(async () => {
    // Filtering the full key list gives a fixed order whatever the order of ticking: missing
    // transactions ticked before incorrect balance still sends `['incorrectBalance',
    // 'missingTransactions']`. A repeat with the same ticks therefore equals the first try, which
    // `useFeedback` relies on to recognise it.
    const issues = Object.keys(CONNECTION_FEEDBACK_ISSUES).filter((key) => ticked.has(key));
    // A comment of spaces trims to an empty one, which `useRateConnection` leaves out. Nothing has
    // to be ticked or written; then the rating goes alone.
    if (await rate({ rating: 'negative', issues, comment: comment.trim() })) setIsSent(true);
  });

  // Tells the cleanup below whether an answer went out, following `isSent` after each change.
  const hasAnswered = useRef(false);
  useEffect(() => {
    hasAnswered.current = isSent;
  }, [isSent]);
  const onClosed = useEffectEvent(() => hasAnswered.current || onAbandoned?.());
  // The empty dependency list ties the cleanup to unmounting, so Cancel, Done and other ways of
  // closing all pass through here. With `onClosed` as a dependency it would run between renders
  // too.
  useEffect(() => () => void onClosed(), []);

  const toggle = (key: string, isTicked: boolean) => {
    // Copied because React skips a state update that gets the same object back; changing the old
    // set in place would leave the checkbox as it was.
    const next = new Set(ticked);
    if (isTicked) next.add(key);
    else next.delete(key);
    setTicked(next);
  };

  // Shared by both views, so that the buttons keep clear of the bottom inset.
  const footer = { paddingBottom: bottom + spacePx.xl };
  if (isSent) {
    return (
      <SlideOverModal
        title="Connection feedback"
        containerStyle={{ borderTopLeftRadius: 30, borderTopRightRadius: 30 }}
      >
        <View className="items-center gap-default p-xl" style={footer}>
          <View className="size-12 items-center justify-center rounded-full bg-background-success">
            <Icon name="check" size={24} color="content.success" />
          </View>
          <QelText role="heading" size="lg" weight="medium">
            Thank you
          </QelText>
          <QelText color="secondary" className="text-center">
            Your feedback helps us to improve this connection.
          </QelText>
          <QelButton variant="primary" size="md" className="self-stretch" onPress={() => dismissModal()}>
            Done
          </QelButton>
        </View>
      </SlideOverModal>
    );
  }

  return (
    <SlideOverModal title="Connection feedback" containerStyle={{ borderTopLeftRadius: 30, borderTopRightRadius: 30 }}>
      <ScrollView
        alwaysBounceVertical={false}
        automaticallyAdjustKeyboardInsets
        keyboardShouldPersistTaps="handled"
        className="shrink grow-0"
        contentContainerClassName="gap-default p-xl"
      >
        <FormHold value={isSending}>
          <QelText>What isn’t working with this connection?</QelText>
          {Object.entries(CONNECTION_FEEDBACK_ISSUES).map(([key, label]) => (
            <CheckboxWithLabel
              key={key}
              text={label}
              value={ticked.has(key)}
              onChange={(isTicked) => toggle(key, isTicked)}
            />
          ))}
          <TextInputBordered
            multiline
            aria-label="Comment"
            placeholder="Anything else? (optional)"
            maxLength={MAX_COMMENT_LENGTH}
            value={comment}
            onChangeText={setComment}
            className="ml-7"
            style={{ minHeight: 80 }}
          />
        </FormHold>
      </ScrollView>
      <View className="flex-row gap-sm px-xl pt-default" style={footer}>
        <QelButton size="md" className="flex-1" onPress={() => dismissModal()}>
          Cancel
        </QelButton>
        <QelButton
          size="md"
          variant="primary"
          className="flex-1"
          isLoading={isSending}
          disabled={isSending}
          onPress={() => void submit()}
        >
          Submit
        </QelButton>
      </View>
    </SlideOverModal>
  );
}
