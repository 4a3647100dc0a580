import { Refusal } from './refusal.ts';

const MAX_PARTS = 50;
const MAX_HEAD_BYTES = 4000;

export interface FormFile {
  name: string;
  contentType: string;
  content: Buffer;
}

/** The first value of each name, and all files. */
export interface Form {
  text: (name: string) => string | undefined;
  files: (name: string) => FormFile[];
}

const unreadable = () => new Refusal('The request could not be read.');

/** Phones encode the name of a file as in an address, browsers a few of its characters. */
function decode(name: string) {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/**
 * Reads a multipart form. Files stay where they are in the body, and each step is one search for bytes, so that a form of
 * any make takes a few milliseconds.
 */
export function parseForm(body: Buffer, contentType: string): Form {
  const [, quoted, plain] = /^multipart\/form-data;.*boundary=(?:"([^"]+)"|([^\s";]+))/i.exec(contentType) ?? [];
  const boundary = quoted ?? plain;
  if (!boundary) throw unreadable();
  const delimiter = Buffer.from(`\r\n--${boundary}`);
  const texts = new Map<string, string>();
  const files: (FormFile & { field: string })[] = [];

  let position = delimiter.length - 2;
  if (!body.subarray(0, position).equals(delimiter.subarray(2))) throw unreadable();
  for (let parts = 0; body.toString('latin1', position, position + 2) !== '--'; parts++) {
    const start = body.subarray(position, position + MAX_HEAD_BYTES).indexOf('\r\n\r\n');
    const end = start < 0 ? -1 : body.indexOf(delimiter, position + start + 4);
    if (end < 0 || parts >= MAX_PARTS) throw unreadable();
    const head = body.toString('utf8', position, position + start);
    const content = body.subarray(position + start + 4, end);
    const field = /[; ]name="([^"]*)"/i.exec(head)?.[1] ?? '';
    const fileName = /[; ]filename="([^"]*)"/i.exec(head)?.[1];
    if (fileName !== undefined) {
      const type = /^content-type: *(\S+)/im.exec(head)?.[1]?.toLowerCase() ?? '';
      files.push({ field, name: decode(fileName), contentType: type, content });
    } else if (!texts.has(field)) {
      texts.set(field, content.toString());
    }
    position = end + delimiter.length;
  }
  return { text: (name) => texts.get(name), files: (name) => files.filter(({ field }) => field === name) };
}
