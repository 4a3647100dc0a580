import { boolean, object } from 'yup';
import type { Context, Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { markup, page } from '../frame/page.ts';
import { memberRoute, publicRoute, readBody, type RestRequest } from '../frame/rest.ts';
import { attempts, tooManyTries } from './attempts.ts';
import { createLinkToken, redeemLinkToken } from './oneTimeLinks.ts';
import { requireSelf } from './sessions.ts';

const PAGE_PATH = '/magic-link-login';
const MAX_LINKS_PER_HOUR = 10;

async function createLink(context: Context, request: RestRequest) {
  const { sendEmail } = readBody(request, object({ sendEmail: boolean() }));
  const signIn = await requireSelf(context);
  if ((await attempts(context, `desktop links ${signIn.userId}`, HOUR_MS).add()) > MAX_LINKS_PER_HOUR) {
    throw tooManyTries();
  }
  const token = await createLinkToken(context, signIn, 'desktop');
  if (sendEmail) {
    context.sendMail({
      to: signIn.email,
      subject: 'Your link to Quorvan on desktop',
      text: 'Open this link on your computer. It works once, within an hour.',
      link: `${context.services.publicUrl()}${PAGE_PATH}?token=${token}`,
    });
  }
  return { token };
}

/** Notes that the member has reached a computer. It signs nobody in. */
async function openLink(visit: Visit, { query }: RestRequest) {
  const member = await redeemLinkToken(visit, query.get('token') ?? '', 'desktop');
  if (!member) {
    return page(
      'This link no longer works',
      markup`<p>It has expired or was already used. Ask for a new one in the app.</p>`,
      { status: 410 },
    );
  }
  await visit.unscopedDb
    .updateTable('user')
    .set({ hasLoggedInOnDesktop: true })
    .where('id', '=', member.userId)
    .execute();
  return page(
    "You're on desktop",
    markup`<p>Your one-time link worked, and this step of your checklist is done. Sign in to carry on here.</p>
      <a class="button" href="/">Open Quorvan</a>`,
  );
}

export const desktopLinkRoutes = [
  memberRoute('POST', '/auth/magic-link/', createLink),
  publicRoute('GET', PAGE_PATH, openLink),
];
