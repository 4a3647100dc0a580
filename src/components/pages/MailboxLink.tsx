import { View } from 'react-native';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { openURL } from '@/lib/links/openURL';
import { api } from '@/lib/rest/api';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { getMailServiceApi } from '@/lib/rest/signedOutApi';
import { QelText } from '../qel/QelText';
import { LinkButton } from './LinkButton';

/** What each server has answered: a link that came after its screen would push down what is being read. */
const mailboxes = new Map<string, string | null>();

async function findMailbox(apiUrl: string) {
  const { mailbox = null } = await getMailServiceApi(api).getMailService();
  mailboxes.set(apiUrl, mailbox);
  return mailbox;
}

/** Where the mails of a server are that sends none: null where mails are sent, and undefined until that is known. */
export function useMailbox() {
  const { apiUrl } = getSession();
  const known = mailboxes.get(apiUrl);
  const found = useMemoAsync(
    async () => (known === undefined ? findMailbox(apiUrl).catch(() => null) : known),
    [apiUrl],
  );
  return known === undefined ? found : known;
}

/** Opens those mails. There is nothing to open where mails are sent. */
export function useOpenMailbox() {
  const mailbox = useMailbox();
  return mailbox ? () => void openURL(resolveUrl(getSession().apiUrl, mailbox)) : undefined;
}

/** Leads there. The note is read only where there is such a place. */
export function MailboxLink({ note }: { note?: string }) {
  const openMailbox = useOpenMailbox();
  if (!openMailbox) return null;
  return (
    <View className="gap-xs">
      {!!note && (
        <QelText size="sm" color="secondary" className="text-center">
          {note}
        </QelText>
      )}
      <LinkButton onPress={openMailbox}>Open the mailbox</LinkButton>
    </View>
  );
}
