import { errorAlert } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { BotCheck } from './BotCheck';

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

  return <BotCheck onPass={pass} onFail={fail} />;
}
