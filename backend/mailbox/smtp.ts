import type { Transporter } from 'nodemailer';
import type { SendMail } from '../frame/mailbox.ts';
import type { MailSettings } from '../settings.ts';

/** Sends through an SMTP server. The library loads with the first mail. */
export function createSmtpSender({ url, from }: MailSettings): SendMail {
  let transport: Transporter | undefined;
  return async ({ to, subject, text, code, link, replyTo }) => {
    transport ??= (await import('nodemailer')).createTransport(url);
    // As a record, an address can't name a second recipient.
    const toRecipient = (address: string) => ({ name: '', address });
    await transport.sendMail({
      from,
      to: toRecipient(to),
      replyTo: replyTo && toRecipient(replyTo),
      subject,
      text: [text, code, link].filter(Boolean).join('\n\n'),
    });
  };
}
