import type { Feature } from '../frame/feature.ts';
import type { SentMail } from '../frame/mailbox.ts';
import { keepMachineKey } from '../frame/origins.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute } from '../frame/rest.ts';

const PATH = '/mailbox';
const TIME_FORMAT = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
});

const showMail = ({ to, subject, text, code, link, sentAt }: SentMail) => markup`
  <article aria-label="${subject}">
    <h2>${subject}</h2>
    <p class="small">To ${to} · ${TIME_FORMAT.format(new Date(sentAt))}</p>
    <p>${text}</p>
    ${code && markup`<p class="code">${code}</p>`}
    ${link && markup`<a class="button" href="${link}">Open link</a><p class="small">${link}</p>`}
  </article>`;

const INTRODUCTION = markup`<p>No mail leaves this machine: it stays here until the server stops.</p>`;

const elsewherePage = () =>
  page(
    "The mailbox can't be opened here",
    markup`<p>This server's mails stay on the machine that runs it. Read them there, at the address that it printed when
      it started.</p>`,
    { status: 404 },
  );

/** The page on which a person reads the mails that the server "sends". */
export const mailbox: Feature = {
  name: 'mailbox',
  routes: [
    // Tells the app that mails stay on the server, and where a person reads them.
    publicRoute('GET', '/mail-service/', () => ({ mailbox: PATH })),
    publicRoute(
      'GET',
      PATH,
      ({ services }, { query }) => {
        const mails = services.mailbox.list(query.get('to'));
        const list =
          mails.length > 0
            ? mails.map(showMail)
            : markup`<article>No mail yet. Reload this page to look again.</article>`;
        const answer = page('Mailbox', [INTRODUCTION, list], { layout: 'cards' });
        if (services.machineKey) answer.headers.set('set-cookie', keepMachineKey(services.machineKey, PATH));
        return answer;
      },
      { thisMachineOnly: true, answerElsewhere: elsewherePage },
    ),
  ],
};
