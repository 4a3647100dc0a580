import { object } from 'yup';
import { answerRequestOnce } from '../frame/answeredWrites.ts';
import type { Context, Transact } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { memberRoute, readBody, slowMemberRoute, type RestRequest } from '../frame/rest.ts';
import { emailField, secretField } from './fields.ts';
import { checkCode, discardCode, findCode, sendCode, wrongCode } from './mailedCodes.ts';
import { withCurrentPassword } from './passwordRoutes.ts';
import { findProven, noteProof, onDevice } from './repeats.ts';
import { requireSelf } from './sessions.ts';
import { requireFreeAddress } from './signUp.ts';

export const newEmailCodeOf = (userId: string) => ({ purpose: 'newEmail', owner: userId }) as const;

function start(transact: Transact<Context>, request: RestRequest) {
  const { new_email: newEmail, current_password } = readBody(
    request,
    object({ new_email: emailField(), current_password: secretField() }),
  );
  return withCurrentPassword(transact, current_password, async (context) => {
    await requireFreeAddress(context, newEmail, 'new_email');
    return answerRequestOnce(context, request, ['new email', newEmail], () =>
      sendCode(context, newEmailCodeOf(context.userId), newEmail),
    );
  });
}

async function resend(context: Context) {
  const key = newEmailCodeOf((await requireSelf(context)).userId);
  const pending = await findCode(context, key);
  if (!pending) throw new Refusal('No change of your email is under way.');
  await sendCode(context, key, pending.email);
}

async function finish(context: Context, request: RestRequest) {
  const { newEmail, code } = readBody(request, object({ newEmail: emailField(), code: secretField() }));
  const { userId, householdId, email: oldEmail } = await requireSelf(context);
  const proof = onDevice(context, 'new email', userId, newEmail, code.trim());
  if (oldEmail === newEmail && (await findProven(context, proof))) return undefined;

  const key = newEmailCodeOf(userId);
  const pending = await findCode(context, key);
  if (pending?.email !== newEmail || (await checkCode(context, key, code)) !== 'right') return wrongCode();
  await requireFreeAddress(context, newEmail);

  await context.db.updateTable('user').set({ email: newEmail }).where('id', '=', userId).execute();
  // What was mailed to the old address must not open the account any more.
  await context.db.deleteFrom('oneTimeLink').where('userId', '=', userId).execute();
  await discardCode(context, { purpose: 'logIn', owner: userId });
  await discardCode(context, key);
  await noteProof(context, { userId, householdId }, proof);
  context.sendMail({ to: oldEmail, subject: 'Your email was changed', text: `You now sign in with ${newEmail}.` });
  return undefined;
}

export const emailChangeRoutes = [
  slowMemberRoute('POST', '/users/me/email/', start),
  memberRoute('POST', '/users/me/email/resend/', resend),
  memberRoute('POST', '/users/me/email/verify/', finish),
];
