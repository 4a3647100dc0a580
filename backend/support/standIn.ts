import type { Settings } from '../settings.ts';

/** Where a message to support ends up, for the form and the chat to say. */
export const describeSupport = ({ supportEmail }: Settings) =>
  supportEmail
    ? 'There is no support team behind this. Your message goes to the person who runs this server.'
    : 'There is no support team behind this. Your message waits on this server’s mailbox page for the person who runs it.';
