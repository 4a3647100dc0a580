import { View } from 'react-native';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { openURL } from '@/lib/links/openURL';
import { api } from '@/lib/rest/api';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { getMailServiceApi } from '@/lib/rest/signedOutApi';
import { QelText } from '../qel/QelText';
import { LinkButton } from './LinkButton';

/** Opens the mails of a server that sends none. There is nothing to open where mails are sent. */
export function useOpenMailbox() {
  const mailbox = useMemoAsync(getMailServiceApi(api).getMailService, [])?.mailbox;
  return mailbox ? () => void openURL(resolveUrl(getSession().apiUrl, mailbox)) : undefined;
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
