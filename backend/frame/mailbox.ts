const MAX_MAILS = 1000;

export interface Mail {
  to: string;
  subject: string;
  text: string;
  code?: string;
  link?: string;
}

export type SentMail = Mail & { sentAt: string };

export type Mailbox = ReturnType<typeof createMailbox>;

/** Stands in for a mail service. Mails carry codes and links, so they stay in memory and never reach the disk. */
export function createMailbox() {
  const mails: SentMail[] = [];
  return {
    deliver(mail: Mail) {
      mails.unshift({ ...mail, sentAt: new Date().toISOString() });
      mails.splice(MAX_MAILS);
    },
    /** The newest first. */
    list: (to?: string | null) => mails.filter((mail) => !to || mail.to === to.toLowerCase()),
  };
}
