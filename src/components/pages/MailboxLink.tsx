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
  const known = mailboxes.get(apiUrl);
  if (known !== undefined) return known;
  const { mailbox = null } = await getMailServiceApi(api).getMailService();
  mailboxes.set(apiUrl, mailbox);
  return mailbox;
}

/** Opens the mails of a server that sends none. It is null where mails are sent, and undefined until that is known. */
export function useOpenMailbox() {
  const { apiUrl } = getSession();
  const found = useMemoAsync(() => findMailbox(apiUrl).catch(() => null), [apiUrl]);
  const mailbox = mailboxes.get(apiUrl) ?? found;
  return mailbox ? () => void openURL(resolveUrl(apiUrl, mailbox)) : mailbox === undefined ? undefined : null;
}

/** Leads to those mails. The note is read only where there is such a place. */
export function MailboxLink({ note }: { note?: string }) {
  const openMailbox = useOpenMailbox();
  if (!openMailbox) return null;
  return (
    <View>
      {!!note && (
        <QelText color="secondary" className="text-center">
          {note}
        </QelText>
      )}
      <LinkButton onPress={openMailbox}>Open the mailbox</LinkButton>
    </View>
  );
}
