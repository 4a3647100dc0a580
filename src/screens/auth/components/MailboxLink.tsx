/*
 * Shows a link to the server's mailbox once the server has named one.
 */
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { openURL } from '@/lib/links/openURL';
import { api } from '@/lib/rest/api';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { getMailServiceApi } from '@/lib/rest/signedOutApi';
import { LinkButton } from './LinkButton';

/** Leads to the mails of a server that sends none. */
export function MailboxLink() {
  const mailbox = useMemoAsync(getMailServiceApi(api).getMailService, [])?.mailbox;
  // Covers both the wait for the reply and a server without a mailbox. The address is resolved
  // against the session's API URL only on press.
  if (!mailbox) return null;
  return (
    <LinkButton onPress={() => void openURL(resolveUrl(getSession().apiUrl, mailbox))}>Open the mailbox</LinkButton>
  );
}
