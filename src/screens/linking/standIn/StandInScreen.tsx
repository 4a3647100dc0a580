import { useRef } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { useModalTopInset } from '@/navigation/useModalTopInset';
import { useNavigation } from '@/navigation/useNavigation';
import { StandInPage, type StandInMessage, type StandInPageProps } from './StandInPage';

interface Props extends Omit<StandInPageProps, 'onCancel'> {
  /** The events after which the screen closes by itself, before it passes them on. */
  endsWith: readonly string[];
  /** The person left without any of those. */
  onLeave: () => void;
}

/** The stand-in for a provider that brings a screen of its own. */
export function StandInScreen({ url, provider, endsWith, onMessage, onLeave }: Props) {
  const { dismissModal } = useNavigation();
  const paddingTop = useModalTopInset();
  const isOver = useRef(false);
  useUnmount(() => {
    if (!isOver.current) onLeave();
  });

  function receive(message: StandInMessage) {
    if (isOver.current) return;
    if (endsWith.includes(message.type)) {
      isOver.current = true;
      dismissModal();
    }
    onMessage(message);
  }

  return (
    <Screen style={{ paddingTop }}>
      <StandInPage url={url} provider={provider} onMessage={receive} onCancel={dismissModal} />
    </Screen>
  );
}
