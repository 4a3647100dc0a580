const MAX_MAILS = 1000;

export interface Mail {
  to: string;
  subject: string;
  text: string;
  code?: string;
  link?: string;
}

export type KeptMail = Mail & {
  sentAt: string;
  /** The mail server didn't take it. */
  isUndelivered: boolean;
};

/** Hands a mail to a mail server, and rejects unless that one took it. */
export type SendMail = (mail: Mail) => Promise<unknown>;

export type Mailbox = ReturnType<typeof createMailbox>;

/**
 * Sends the server's mails, or stands in for a mail service where there is none. Mails carry codes and links, so those
 * that stay here are kept in memory and never reach the disk.
 */
export function createMailbox(send?: SendMail) {
  const mails: KeptMail[] = [];

  function keep(mail: Mail, isUndelivered: boolean) {
    mails.unshift({ ...mail, isUndelivered, sentAt: new Date().toISOString() });
    mails.splice(MAX_MAILS);
  }

  return {
    sendsMail: send !== undefined,
    deliver(mail: Mail) {
      if (!send) return keep(mail, false);
      send(mail).catch((error: unknown) => {
        console.error('A mail could not be delivered:', error instanceof Error ? error.message : error);
        keep(mail, true);
      });
    },
    /** The newest first. */
    list: (to?: string | null) => mails.filter((mail) => !to || mail.to === to.toLowerCase()),
  };
}
