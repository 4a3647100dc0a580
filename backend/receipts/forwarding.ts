/*
 * Offers a form for forwarding a receipt and takes what it posts. The sender's address decides
 * which household the receipt goes to, and an unknown sender is refused before any picture is
 * processed. The work is in two transactions with the picture prepared between them, and the
 * second looks the household up again before it stores the receipt and starts its reading. A
 * Refusal thrown anywhere on the way becomes a page with status 400.
 */
import { createScope, type Services, type Transact, type Visit } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { markup, page } from '../frame/page.ts';
import { demoHouseholdRefusal, Refusal } from '../frame/refusal.ts';
import { readForm, slowRoute, type RestRequest } from '../frame/rest.ts';
import { storePicture } from './pictures.ts';
import { prepareReceiptPicture } from './reading/receiptPicture.ts';
import { startReceipt } from './scanning.ts';
import { findHouseholdOf, toSenderKey } from './senders.ts';
import { MAX_FORM_BYTES } from './upload.ts';

const PATH = '/mailbox/receipts';
/**
 * Used twice: the form's maxlength stops typing in a browser, and receive checks again because a
 * request needn't come from that form.
 */
const MAX_TEXT_LENGTH = 50_000;

/** Stands in for the mails that would arrive at the forwarding address. */
export const forwardingForm = ({ settings }: Services) => markup`
  <article aria-label="Forward a receipt">
    <details>
      <summary><strong>Forward a receipt</strong></summary>
      <p class="small">${
        settings.receivesReceipts
          ? `What you enter here is read as if it had been mailed to ${settings.receiptAddress}.`
          : 'This server receives no mail. What you enter here is read as if it had been forwarded by mail.'
      }</p>
      <form method="post" action="${PATH}" enctype="multipart/form-data">
        <fieldset>
          <label>From <input name="sender" type="email" required autocomplete="off" placeholder="you@example.com"></label>
          <label>Text <textarea name="text" maxlength="${String(MAX_TEXT_LENGTH)}"></textarea></label>
          <label>Picture <input name="picture" type="file" accept="image/jpeg,image/png,image/webp"></label>
        </fieldset>
        <button>Forward</button>
      </form>
    </details>
  </article>`;

const answerPage = (title: string, text: string, status = 200) =>
  page(title, markup`<p>${text}</p><a class="button" href="/mailbox">Back to the mailbox</a>`, { status });

/** Lets the household see only receipts of people it trusts. */
async function requireHousehold(visit: Visit, sender: string) {
  const householdId = await findHouseholdOf(visit, toSenderKey(sender));
  // Joins the household's owner, so the scope acts as the owner whichever member or verified
  // address sent the mail.
  const household = await visit.unscopedDb
    .selectFrom('household')
    .innerJoin('user', 'user.householdId', 'household.id')
    .select(['household.id', 'isDemo', 'user.id as userId', 'timezone'])
    .where('household.id', '=', householdId ?? '')
    .where('householdRole', '=', 'owner')
    .executeTakeFirst();
  if (!household) throw new Refusal('Receipts are taken from members and from verified addresses only.');
  if (household.isDemo) throw demoHouseholdRefusal();
  return createScope(visit, { ...household, householdId: household.id });
}

async function receive(transact: Transact<Visit>, request: RestRequest) {
  const form = readForm(request);
  // Only the first picture is taken; further ones are ignored.
  const [sender, text, [file]] = [form.text('sender'), form.text('text'), form.files('picture')];
  if (sender === undefined || text === undefined) throw new Refusal('This mail could not be read.');
  if (text.length > MAX_TEXT_LENGTH) throw new Refusal('This text is too long.');
  // This first transaction only finds the household. It turns strangers away early and is over
  // before the picture is prepared, so that slow work holds no transaction open.
  const { householdId } = await transact((visit) => requireHousehold(visit, sender));
  // Without a picture, a browser sends an empty one.
  const picture = file?.content.length ? file.content : undefined;
  if (!picture && !text.trim()) throw new Refusal('A receipt needs a text or a picture.');
  const pictures = picture && (await prepareReceiptPicture(picture, householdId));

  await transact(async (visit) => {
    // Asked again, because the sender may have left the household or lost the address while the
    // picture was being prepared.
    const scope = await requireHousehold(visit, sender);
    const createdAt = scope.now().toISOString();
    // Made here rather than by the insert, since startReceipt needs it afterwards.
    const id = newId();
    await scope.db
      .insertInto('receipt')
      .values({
        id,
        vendor: 'email_import',
        createdAt,
        updatedAt: createdAt,
        mailText: text.trim() || null,
        pictureId: pictures && (await storePicture(scope, pictures.picture)),
        thumbnailId: pictures && (await storePicture(scope, pictures.thumbnail)),
        filename: pictures && 'Forwarded receipt',
      })
      .execute();
    // Comes after the insert, as it is handed only the id of the row, and in the same transaction,
    // so that a receipt isn't stored without being started.
    await startReceipt(scope, id);
  });
}

export const forwardingRoute = slowRoute(
  'POST',
  PATH,
  async (transact, request) => {
    try {
      await receive(transact, request);
      return answerPage('Receipt forwarded', 'It is being read now, and shows among your receipts.');
    } catch (error) {
      // Only refusals carry a message meant for the sender. Other errors go on to the caller, so a
      // real failure isn't shown as a rejected receipt.
      if (error instanceof Refusal) return answerPage("This receipt wasn't taken", error.message, 400);
      throw error;
    }
  },
  { thisMachineOnly: true, maxBodyBytes: MAX_FORM_BYTES },
);
