import { renderSVG } from 'uqr';
import type { Transact, Visit } from '../frame/context.ts';
import { tellOfChange } from '../frame/householdChanges.ts';
import { markup, page } from '../frame/page.ts';
import { blockedHouseholdRefusal, demoHouseholdRefusal, Refusal } from '../frame/refusal.ts';
import { publicRoute, slowRoute, type RestRequest } from '../frame/rest.ts';
import {
  confirmAuthenticator,
  describeNewAuthenticator,
  prepareAuthenticator,
  removeAuthenticator,
  toProof,
} from './authenticator.ts';
import { checkAuthenticator, checkMailedCode, withCredentials } from './logIn.ts';
import { createLinkToken, redeemLinkToken } from './oneTimeLinks.ts';
import { beginRemoval, finishRemoval } from './providerRemoval.ts';
import { findSignIn, updateSignIn, type SignIn } from './signIns.ts';

/** The app sends people here under this address. */
const PATH = '/settings/security';

const problemText = (problem?: string) => problem && markup`<p role="alert">${problem}</p>`;
const statusOf = (problem?: string) => ({ status: problem ? 400 : 200 });

const TASKS = {
  authenticator: {
    title: 'Multi-factor authentication',
    text: 'Sign in to turn the codes of an authenticator app on or off.',
    other: markup`<a href="?task=disconnect">Disconnect Apple or Google</a>`,
  },
  disconnect: {
    title: 'Disconnect Apple or Google',
    text: 'Sign in with your password. We ask once more before anything is disconnected.',
    other: markup`<a href="?">Multi-factor authentication</a>`,
  },
};

type Task = keyof typeof TASKS;
const toTask = (name: string | null): Task => (name === 'disconnect' ? name : 'authenticator');

const startPage = (task: Task, email = '', problem?: string) =>
  page(
    TASKS[task].title,
    markup`<p>${TASKS[task].text}</p>
      ${problemText(problem)}
      <form method="post">
        <input type="hidden" name="task" value="${task}">
        <fieldset>
          <label>Email <input type="email" name="email" autocomplete="username" value="${email}" required></label>
          <label>Password <input type="password" name="password" autocomplete="current-password" required></label>
        </fieldset>
        <button>Continue</button>
      </form>
      <p class="small">${TASKS[task].other}</p>`,
    statusOf(problem),
  );

const codeForm = (token: string, label: string, button: string) =>
  markup`<form method="post">
      <input type="hidden" name="token" value="${token}">
      <fieldset><label>${label} <input name="code" autocomplete="one-time-code" required autofocus></label></fieldset>
      <button>${button}</button>
    </form>`;

/** The page on which the member goes on, with a token that stands for the password and works once. */
async function nextPage(visit: Visit, signIn: SignIn, problem?: string) {
  const token = await createLinkToken(visit, signIn, 'authenticator');
  if (signIn.totpSecret) {
    return page(
      'Turn off your authenticator app',
      markup`<p>Enter its code, or one of your recovery codes.</p>
        ${problemText(problem)}${codeForm(token, 'Code', 'Turn off')}`,
      statusOf(problem),
    );
  }
  const authenticator = describeNewAuthenticator(visit, signIn);
  if (!authenticator) {
    return page(
      'Check your email',
      markup`<p>Enter the code that we sent to <strong>${signIn.email}</strong>.</p>
        ${problemText(problem)}${codeForm(token, 'Code', 'Continue')}`,
      statusOf(problem),
    );
  }
  const { address, secret } = authenticator;
  return page(
    'Set up your authenticator app',
    markup`<p>Scan this with your authenticator app, then enter the code that it shows.</p>
      <p><img class="qr" width="200" height="200" alt="QR code for your authenticator app" src="data:image/svg+xml,${encodeURIComponent(renderSVG(address, { border: 2 }))}"></p>
      <p class="small">Can't scan it? <a href="${address}">Open your authenticator app</a>, or enter this key there:
        <strong>${secret.replace(/.{4}(?!$)/g, '$& ')}</strong></p>
      ${problemText(problem)}${codeForm(token, 'Code', 'Turn on')}`,
    statusOf(problem),
  );
}

const onPage = (recoveryCodes: string[]) =>
  page(
    'Multi-factor authentication is on',
    markup`<p>From now on you sign in with a code of your authenticator app.</p>
      <article>
        <h2>Your recovery codes</h2>
        <p class="small">Each of them signs you in once if you lose your phone. Keep them in a safe place: they aren't shown again.</p>
        <ul class="codes">${recoveryCodes.map((code) => markup`<li>${code}</li>`)}</ul>
      </article>
      <a class="button" href="/">Open Quorvan</a>`,
  );

const offPage = () =>
  page(
    'Multi-factor authentication is off',
    markup`<p>You sign in with your email and password again.</p><a class="button" href="/">Open Quorvan</a>`,
  );

function notify(visit: Visit, { email, householdId }: SignIn, state: 'on' | 'off') {
  const { services, afterCommit, sendMail } = visit;
  afterCommit(() => tellOfChange(services, { householdId }, ['household']));
  sendMail({
    to: email,
    subject: `Multi-factor authentication was turned ${state}`,
    text: "If it wasn't you, change your password now.",
  });
}

/** A password alone opens no account on a new device, so it doesn't set up what replaces the mailed code either. */
async function begin(visit: Visit, signIn: SignIn, task: Task) {
  if (signIn.isBlocked) throw blockedHouseholdRefusal();
  if (signIn.isDemo) throw demoHouseholdRefusal();
  if (signIn.passwordNeedsReset) throw new Refusal('Please reset your password in the app first.');
  if (task === 'disconnect') return beginRemoval(visit, signIn);
  if (signIn.totpSecret) return nextPage(visit, signIn);
  if (!signIn.asksForMailedCode) return nextPage(visit, await prepareAuthenticator(visit, signIn));
  await updateSignIn(visit.unscopedDb, signIn.userId, { newTotpSecret: null });
  await checkMailedCode(visit, signIn, {});
  return nextPage(visit, { ...signIn, newTotpSecret: null });
}

async function proceed(visit: Visit, task: Task, token: string, code: string) {
  const tookTooLong = () => startPage(task, '', 'This took too long. Please sign in again.');
  if (task === 'disconnect') return (await finishRemoval(visit, token, code)) ?? tookTooLong();
  const member = await redeemLinkToken(visit, token, 'authenticator');
  const signIn = member && (await findSignIn(visit.unscopedDb, member));
  if (!signIn) return tookTooLong();

  const wrong = () => nextPage(visit, signIn, 'This code is incorrect or has expired.');
  if (signIn.totpSecret) {
    if (await checkAuthenticator(visit, signIn, toProof(code))) return wrong();
    await removeAuthenticator(visit, signIn);
    notify(visit, signIn, 'off');
    return offPage();
  }
  if (!signIn.newTotpSecret) {
    if (await checkMailedCode(visit, signIn, { email_otp: code })) return wrong();
    return nextPage(visit, await prepareAuthenticator(visit, signIn));
  }
  const recoveryCodes = await confirmAuthenticator(visit, signIn, code.replace(/\s/g, ''));
  if (!recoveryCodes) return wrong();
  notify(visit, signIn, 'on');
  return onPage(recoveryCodes);
}

async function submit(transact: Transact<Visit>, { body, peer }: RestRequest) {
  const form = new URLSearchParams(body.toString());
  const field = (name: string) => form.get(name)?.trim() ?? '';
  const email = field('email').toLowerCase();
  const task = toTask(field('task'));
  try {
    if (form.has('token')) return await transact((visit) => proceed(visit, task, field('token'), field('code')));
    const credentials = { username: email, password: form.get('password') ?? '' };
    const answer = await withCredentials(transact, credentials, peer, async (visit, signIn) => ({
      page: await begin(visit, signIn, task),
    }));
    if ('page' in answer) return answer.page;
    const { detail } = (await answer.json()) as { detail: string };
    const needsBotCheck = answer.status === 403;
    const problem = needsBotCheck ? 'Too many attempts. Sign in to the app, or try again in an hour.' : detail;
    return startPage(task, email, problem);
  } catch (error) {
    if (error instanceof Refusal) return startPage(task, email, error.message);
    throw error;
  }
}

export const authenticatorPageRoutes = [
  publicRoute('GET', PATH, (_, { query }) => startPage(toTask(query.get('task')))),
  slowRoute('POST', PATH, submit),
];
