/*
 * Takes in files and serves them again under a random public id. A client first asks the mutation
 * for a grant, then posts the file to an address that holds the hash of the signature, with the
 * signature itself in the form. The grant is checked twice: from the head of the request alone, to
 * admit it, and again when the file is stored, which uses the grant up. A stored file starts out
 * as unused, and the job deletes it unless a record claims it in time.
 */
import type { Context, Transact, Visit } from '../frame/context.ts';
import { stampAfter } from '../frame/dates.ts';
import type { Feature } from '../frame/feature.ts';
import type { FormFile } from '../frame/form.ts';
import { Refusal } from '../frame/refusal.ts';
import {
  json,
  publicRoute,
  readForm,
  slowRoute,
  type Admit,
  type RequestHead,
  type RestRequest,
} from '../frame/rest.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import {
  ATTACHMENTS_FOLDER,
  forgetUnusedImages,
  imageUrl,
  requireRoomForUpload,
  signUpload,
  UNUSED_LIFE_MS,
  UPLOAD_ROUTE,
} from './images.ts';
import { migrations } from './tables.ts';

const MAX_UPLOAD_BYTES = 10 * 1024 * 1024;
/**
 * Room for the form around the file, since the limit is set for the whole body: 10,485,760 +
 * 10,000 = 10,495,760 bytes.
 */
const FORM_OVERHEAD_BYTES = 10_000;
/**
 * The chosen type becomes the folder of the grant. The attachments folder isn't among them, so no
 * grant from this mutation takes a PDF.
 */
const LOGO_OWNERS = ['account', 'merchant', 'businessEntity', 'user'];

/**
 * An unknown, an expired and a mismatched signature get the same words, so the answer doesn't tell
 * which it was.
 */
const invalidSignature = () => new Refusal('The signature of this upload is not valid.');

/** A file is what its first bytes say, whatever its name claims. SVG is missing because it can carry scripts. */
const FORMATS = [
  { extension: 'png', contentType: 'image/png', start: /^\x89PNG/ },
  { extension: 'jpg', contentType: 'image/jpeg', start: /^\xff\xd8\xff/ },
  { extension: 'gif', contentType: 'image/gif', start: /^GIF8/ },
  { extension: 'webp', contentType: 'image/webp', start: /^RIFF.{4}WEBP/s },
  { extension: 'heic', contentType: 'image/heic', start: /^.{4}ftyp(hei[cx]|mif1)/s },
  { extension: 'pdf', contentType: 'application/pdf', start: /^%PDF-/ },
];

/** The grant that an upload's address names. */
async function requireGrant(visit: Visit, { params }: RequestHead) {
  // The household is known only from the grant, so the search for it can't be limited to a
  // household.
  const { unscopedDb, services } = visit;
  const grant = await unscopedDb
    .selectFrom('uploadGrant')
    .selectAll()
    .where('signatureHash', '=', params.signatureHash ?? '')
    .executeTakeFirst();
  // The clock is asked for the time of the grant's household, so the grant has to be read first.
  const now = services.controls.now({ householdId: grant?.householdId });
  // Compares the stamps as text, which needs both in the same ISO form. A grant still holds at the
  // very moment it expires.
  if (!grant || grant.expiresAt < now.toISOString()) throw invalidSignature();
  await requireRoomForUpload(visit, grant.householdId, now);
  return { ...grant, now };
}

/**
 * All uploads of a household give the same text here, whichever grant they use.
 */
const admitUpload: Admit = (transact, head) =>
  transact(async (visit) => `uploads of ${(await requireGrant(visit, head)).householdId}`);

async function upload(transact: Transact<Visit>, request: RestRequest) {
  const form = readForm(request);
  const [file] = form.files('file');
  const signature = form.text('signature');
  if (!file || !signature) throw new Refusal('An upload is a form with a file and its signature.');
  // The address holds only the hash, so knowing the address isn't enough to upload.
  if (hashToken(signature) !== request.params.signatureHash) throw invalidSignature();
  return transact((visit) => store(visit, request, file));
}

async function store(visit: Visit, request: RestRequest, { name, content }: FormFile) {
  // Checks again, because the grant may have been used or the room filled since the request was
  // admitted.
  const { now, ...grant } = await requireGrant(visit, request);
  // Latin-1 turns each byte into one character, so the patterns can match raw bytes. The longest
  // patterns need 12, as in RIFF, four bytes of size and WEBP.
  const format = FORMATS.find(({ start }) => start.test(content.toString('latin1', 0, 16)));
  if (!format || (format.extension === 'pdf' && grant.folder !== ATTACHMENTS_FOLDER)) {
    throw new Refusal("This kind of file can't be uploaded.");
  }
  // Makes the grant good for one file: a second upload with the same signature finds no row.
  await visit.unscopedDb.deleteFrom('uploadGrant').where('signatureHash', '=', grant.signatureHash).execute();
  const { extension, contentType } = format;
  const id = newToken();
  await visit.unscopedDb
    .insertInto('image')
    .values({
      id,
      householdId: grant.householdId,
      extension,
      contentType,
      sizeBytes: content.length,
      content,
      expiresAt: stampAfter(now, UNUSED_LIFE_MS),
    })
    .execute();
  // `public_id` is what a record later hands to `claimImage`. The format comes from the content,
  // not the name, and the name loses only its last ending: "receipt.june.pdf" becomes
  // "receipt.june".
  return {
    public_id: id,
    secure_url: imageUrl(visit, id),
    format: extension,
    bytes: content.length,
    original_filename: name.replace(/\.\w+$/, ''),
  };
}

async function download({ unscopedDb }: Visit, { params }: RestRequest) {
  const image = await unscopedDb
    .selectFrom('image')
    .select(['content', 'contentType'])
    .where('id', '=', params.publicId ?? '')
    .executeTakeFirst();
  if (!image) return json({ detail: 'This file could not be found.' }, 404);
  // Browsers may keep the file for a year without asking again, which holds as long as the content
  // under an id never changes. A copy they kept can outlive the file here.
  return new Response(Buffer.from(image.content), {
    headers: { 'content-type': image.contentType, 'cache-control': 'private, max-age=31536000, immutable' },
  });
}

/** Stands in for the image host. */
export const images: Feature = {
  name: 'images',
  migrations,
  jobs: [forgetUnusedImages],
  routes: [
    slowRoute('POST', UPLOAD_ROUTE, upload, {
      admit: admitUpload,
      maxBodyBytes: MAX_UPLOAD_BYTES + FORM_OVERHEAD_BYTES,
    }),
    publicRoute('GET', '/images/:publicId', download),
  ],
  resolvers: {
    Mutation: {
      async getCloudinaryUploadInfo(_: unknown, { input }: { input: { entityType: string } }, context: Context) {
        if (!LOGO_OWNERS.includes(input.entityType)) throw new Refusal("This can't have a picture.");
        return { info: await signUpload(context, input.entityType) };
      },
    },
  },
};
