/*
 * Serves a page that lists the mails kept in the server's mailbox, and tells the app whether there
 * is such a page to visit. The page puts together a notice, the forms that other features
 * contribute and one card per mail. Where the server has a machine key, the answer also stores it
 * in a cookie, so that later visits work without the key in the address. Requests from elsewhere
 * get a page of their own instead of the mails.
 */
import type { Services } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type { KeptMail } from '../frame/mailbox.ts';
import { keepMachineKey } from '../frame/origins.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute } from '../frame/rest.ts';

declare module '../frame/feature.ts' {
  // Merges into the `Feature` interface, so any feature can add a form without this one importing
  // it. The field is optional, and the page copes with features that lack it.
  interface Feature {
    /** A form on the mailbox page, for mails that would come in from outside. */
    mailboxForm?: (services: Services) => ReturnType<typeof markup>;
  }
}

/**
 * The route, the answer to the app and the cookie's path share this value. If they differed, the
 * browser wouldn't send the cookie back to the page.
 */
const PATH = '/mailbox';
/**
 * No time zone is given, so times appear in that of the server's process.
 */
const TIME_FORMAT = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
});

/**
 * Code, link and the warning appear only where the mail has them. A `phone` marks a push
 * notification and changes the line under the heading from "To" to "Push to the … of".
 */
const showMail = ({ to, subject, text, code, link, phone, sentAt, isUndelivered }: KeptMail) => markup`
  <article aria-label="${subject}">
    <h2>${subject}</h2>
    <p class="small">${phone ? `Push to the ${phone} of` : 'To'} ${to} · ${TIME_FORMAT.format(new Date(sentAt))}</p>
    ${isUndelivered ? markup`<p role="alert">The mail server didn't take this mail.</p>` : undefined}
    <p style="white-space: pre-line">${text}</p>
    ${code && markup`<p class="code">${code}</p>`}
    ${link && markup`<a class="button" href="${link}">Open link</a><p class="small">${link}</p>`}
  </article>`;

const STAND_IN = markup`<p>No mail or push notification leaves this machine: it stays here until the server stops.</p>`;
/**
 * Shown where mails are sent out. The list then holds only what couldn't leave, so an empty page
 * is the normal case.
 */
const UNDELIVERED = markup`<p>Mails go out through your mail server. Those that it didn't take stay here until this server
  stops, and so do push notifications, and messages to support while nobody is set to answer them.</p>`;

/**
 * Answers with 404 and names no mail, but tells the owner which address to use.
 */
const elsewherePage = () =>
  page(
    "The mailbox can't be opened here",
    markup`<p>It stays on the machine that runs this server. Open it there, at the whole address that the server printed
      when it started.</p>`,
    { status: 404 },
  );

/** The page on which a person reads the mails that the server "sends". */
export const mailbox: Feature = {
  name: 'mailbox',
  routes: [
    // Tells the app whether mails stay on the server, and where a person reads them then.
    publicRoute('GET', '/mail-service/', ({ services }) => (services.mailbox.sendsMail ? {} : { mailbox: PATH })),
    publicRoute(
      'GET',
      PATH,
      ({ services }, { query }) => {
        // Without `to` in the address, the mailbox is asked with null.
        const mails = services.mailbox.list(query.get('to'));
        const list =
          mails.length > 0
            ? mails.map(showMail)
            : markup`<article>No mail yet. Reload this page to look again.</article>`;
        // Features without a form leave `undefined` in this list.
        const forms = services.features.map(({ mailboxForm }) => mailboxForm?.(services));
        const answer = page('Mailbox', [services.mailbox.sendsMail ? UNDELIVERED : STAND_IN, forms, list], {
          layout: 'cards',
        });
        // Without a machine key there is nothing to keep, and the page sets no cookie.
        if (services.machineKey) answer.headers.set('set-cookie', keepMachineKey(services.machineKey, PATH));
        return answer;
      },
      { thisMachineOnly: true, answerElsewhere: elsewherePage },
    ),
  ],
};
