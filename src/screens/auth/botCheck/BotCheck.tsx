/*
 * Picks one of two bot checks by usesRecaptcha and hands the resulting token to onPass.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { settings } from '@/lib/settings';
import { Recaptcha } from '@/platform/Recaptcha';
import { BotQuestion } from './BotQuestion';
import { usesRecaptcha } from './usesRecaptcha';

type Props = { onPass: (captchaToken: string) => void; onFail: () => void };

/** Fills a screen until the person has passed. */
export function BotCheck({ onPass, onFail }: Props) {
  // This branch never calls onFail; only the Recaptcha below can report an error.
  if (!usesRecaptcha) return <BotQuestion onPass={onPass} />;
  return (
    <Screen>
      <Recaptcha {...settings.recaptcha} onToken={onPass} onError={onFail} />
    </Screen>
  );
}
