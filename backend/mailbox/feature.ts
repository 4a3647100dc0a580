import type { Feature } from '../frame/feature.ts';
import type { SentMail } from '../frame/mailbox.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute } from '../frame/rest.ts';

const TIME_FORMAT = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium', timeStyle: 'short' });

const showMail = ({ to, subject, text, code, link, sentAt }: SentMail) => markup`
  <article aria-label="${subject}">
    <h2>${subject}</h2>
    <p class="quiet">To ${to} · ${TIME_FORMAT.format(new Date(sentAt))}</p>
    <p>${text}</p>
    ${code && markup`<p class="code">${code}</p>`}
    ${link && markup`<p><a href="${link}">${link}</a></p>`}
  </article>`;

/** The page on which a person reads the mails that the server "sends". */
export const mailbox: Feature = {
  name: 'mailbox',
  routes: [
    publicRoute(
      'GET',
      '/mailbox',
      ({ services }, { query }) => {
        const mails = services.mailbox.list(query.get('to'));
        return page('Mailbox', [
          markup`<p class="quiet">No mail leaves this machine: it arrives here, and stays until the server stops.</p>`,
          mails.length > 0
            ? mails.map(showMail)
            : markup`<article>No mail yet. Reload this page to look again.</article>`,
        ]);
      },
      { thisMachineOnly: true },
    ),
  ],
};
