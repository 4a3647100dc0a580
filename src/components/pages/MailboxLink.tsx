import { View } from 'react-native';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { openURL } from '@/lib/links/openURL';
import { api } from '@/lib/rest/api';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { getMailServiceApi } from '@/lib/rest/signedOutApi';
import { QelText } from '../qel/QelText';
import { LinkButton } from './LinkButton';

/** Leads to the mails of a server that sends none. The note is read only where there is such a place. */
export function MailboxLink({ note }: { note?: string }) {
  const mailbox = useMemoAsync(getMailServiceApi(api).getMailService, [])?.mailbox;
  if (!mailbox) return null;
  return (
    <View>
      {!!note && (
        <QelText color="secondary" className="text-center">
          {note}
        </QelText>
      )}
      <LinkButton onPress={() => void openURL(resolveUrl(getSession().apiUrl, mailbox))}>Open the mailbox</LinkButton>
    </View>
  );
}
