import { Screen } from '@/components/kit/layout/Screen';
import { errorAlert } from '@/lib/errors/alerts';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';
import { Recaptcha } from '@/platform/Recaptcha';
import { BotQuestion } from './BotQuestion';
import { usesRecaptcha } from './usesRecaptcha';

/** Closes itself once the person has passed. Closing it earlier sends nothing. */
export function BotCheckScreen({ onPass }: { onPass: (captchaToken: string) => void }) {
  const { goBack } = useNavigation();

  function pass(captchaToken: string) {
    goBack();
    onPass(captchaToken);
  }
  function fail() {
    goBack();
    errorAlert();
  }

  if (!usesRecaptcha) return <BotQuestion onPass={pass} />;
  return (
    <Screen>
      <Recaptcha {...settings.recaptcha} onToken={pass} onError={fail} />
    </Screen>
  );
}
