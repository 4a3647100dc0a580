/*
 * Disconnects Apple and Google from an account in two steps, each answered with an HTML page. The
 * first shows a form that carries a one-time token and, where the account needs it, asks for a
 * code. The second redeems the token, checks the code and deletes the links. A wrong code leads
 * back to the form with a new token.
 */
import type { Visit } from '../frame/context.ts';
import { markup, page } from '../frame/page.ts';
import type { ProviderName } from '../settings.ts';
import { toProof } from './authenticator.ts';
import { checkAuthenticator, checkMailedCode } from './logIn.ts';
import { createLinkToken, redeemLinkToken } from './oneTimeLinks.ts';
import { findSignIn, listProviders, type SignIn } from './signIns.ts';

const LABELS: Record<ProviderName, string> = { apple: 'Apple', google: 'Google' };

const backToApp = markup`<a class="button" href="/">Open Quorvan</a>`;

/** Asks whoever has given their password once more, with the code that a new device would need. */
async function askPage(visit: Visit, signIn: SignIn, problem?: string) {
  const providers = await listProviders(visit.unscopedDb, signIn.userId);
  // Returns before a token is made, as there is no form to carry it.
  if (providers.length === 0) {
    return page('Nothing to disconnect', markup`<p>You sign in with your email and password only.</p>${backToApp}`);
  }
  const names = providers.map((provider) => LABELS[provider]).join(' and ');
  // An authenticator goes before a mailed code. With neither, `code` is falsy and the form has
  // just its button.
  const code = signIn.totpSecret
    ? 'Code of your authenticator app, or a recovery code'
    : signIn.asksForMailedCode && `Code that we sent to ${signIn.email}`;
  // Each form gets its own token, and making it deletes the member's earlier one, so a page left
  // open in another tab stops working.
  return page(
    `Disconnect ${names}`,
    markup`<p>From then on you sign in with your email and password, and can change that email in the app.</p>
      ${problem ? markup`<p role="alert">${problem}</p>` : undefined}
      <form method="post">
        <input type="hidden" name="task" value="disconnect">
        <input type="hidden" name="token" value="${await createLinkToken(visit, signIn, 'disconnect')}">
        ${code ? markup`<fieldset><label>${code} <input name="code" autocomplete="one-time-code" required autofocus></label></fieldset>` : undefined}
        <button>Disconnect</button>
      </form>`,
    { status: problem ? 400 : 200 },
  );
}

/** For a member who has just given their password: the page on which they disconnect Apple and Google. */
export async function beginRemoval(visit: Visit, signIn: SignIn) {
  // Called without a code and its result ignored: it is here to get the code mailed that the form
  // asks for.
  if (!signIn.totpSecret && signIn.asksForMailedCode) await checkMailedCode(visit, signIn, {});
  return askPage(visit, signIn);
}

/** Gives nothing for a token that is over. */
export async function finishRemoval(visit: Visit, token: string, code: string) {
  // The token is used up even if the code proves wrong, which is why `askPage` has to make
  // another.
  const member = await redeemLinkToken(visit, token, 'disconnect');
  const signIn = member && (await findSignIn(visit.unscopedDb, member));
  // Without a password, removing the providers would leave the member no way to sign in.
  if (!signIn?.passwordHash) return undefined;

  // Both checks give something when the proof fails and nothing when it holds. An account that
  // needs no code comes out as false.
  const isUnproven = signIn.totpSecret
    ? await checkAuthenticator(visit, signIn, toProof(code))
    : signIn.asksForMailedCode && (await checkMailedCode(visit, signIn, { email_otp: code }));
  if (isUnproven) return askPage(visit, signIn, 'This code is incorrect or has expired.');

  await visit.unscopedDb.deleteFrom('providerIdentity').where('userId', '=', signIn.userId).execute();
  visit.sendMail({
    to: signIn.email,
    subject: 'You now sign in with your password only',
    text: "Apple and Google were disconnected from your account. If it wasn't you, change your password now.",
  });
  return page('Disconnected', markup`<p>You now sign in with your email and password.</p>${backToApp}`);
}
