const MAX_MAILS = 1000;

export interface Mail {
  to: string;
  subject: string;
  text: string;
  code?: string;
  link?: string;
  /** Where an answer goes, if not to the server's own address. */
  replyTo?: string;
  /** The kind of phone that would get it as a push notification; absent for a mail. */
  phone?: string;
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

  function keep(mail: Mail, isUndelivered: boolean, sentAt = new Date().toISOString()) {
    mails.unshift({ ...mail, isUndelivered, sentAt });
    mails.splice(MAX_MAILS);
  }

  return {
    sendsMail: send !== undefined,
    /** Puts a mail or push notification that has no recipient elsewhere on the mailbox page. */
    keep: (mail: Mail, sentAt?: string) => keep(mail, false, sentAt),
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
