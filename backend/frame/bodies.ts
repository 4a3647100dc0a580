import type { IncomingMessage } from 'node:http';
import { Refusal, tookTooLong } from './refusal.ts';

/** Of a route that doesn't say otherwise. */
export const MAX_BODY_BYTES = 64_000;
export const MAX_OPERATION_BYTES = 1_000_000;

/** Six full pictures: a browser sends no more at once. */
const MAX_BYTES_OF_SENDER = 64_000_000;
const MAX_BYTES = 200_000_000;
const MAX_PAUSE_MS = 20_000;

interface Body {
  sender: string;
  bytes: number;
  /** Ends it, while it is still arriving. */
  giveUp?: () => void;
}

interface Expected {
  /** Whoever counts as one: a member, or an address for strangers. */
  sender: string;
  maxBytes: number;
}

/**
 * Receives the bodies of requests, and bounds what all of them take up until they have been dealt with. Where there is no
 * room for more, the one that has been arriving for longest gives way: of its own sender, or of whoever has the most. So
 * nobody is shut out by bodies that somebody else holds back.
 */
export function createReceiver() {
  /** In the order in which they began. */
  const bodies = new Set<Body>();
  const bytesOf = new Map<string, number>();
  let total = 0;

  function count(body: Body, bytes: number) {
    body.bytes += bytes;
    total += bytes;
    const ofSender = (bytesOf.get(body.sender) ?? 0) + bytes;
    if (ofSender > 0) bytesOf.set(body.sender, ofSender);
    else bytesOf.delete(body.sender);
  }

  function giveUpOldest(isOf: (body: Body) => boolean) {
    for (const body of bodies) {
      if (!body.giveUp || !isOf(body)) continue;
      body.giveUp();
      return true;
    }
    return false;
  }

  function makeRoom({ sender }: Body) {
    while ((bytesOf.get(sender) ?? 0) > MAX_BYTES_OF_SENDER && giveUpOldest((body) => body.sender === sender));
    while (total > MAX_BYTES) {
      const most = Math.max(...bytesOf.values());
      if (!giveUpOldest((body) => bytesOf.get(body.sender) === most) && !giveUpOldest(() => true)) return;
    }
  }

  const collect = (request: IncomingMessage, maxBytes: number, body: Body) =>
    new Promise<Buffer<ArrayBuffer>>((resolve, reject) => {
      const chunks: Buffer[] = [];
      const end = (refusal?: Refusal) => {
        clearTimeout(timer);
        request.off('data', add).off('end', finish).off('close', breakOff);
        body.giveUp = undefined;
        if (!refusal) return resolve(Buffer.concat(chunks));
        count(body, -body.bytes);
        reject(refusal);
      };
      const finish = () => end();
      const breakOff = () => end(new Refusal('The request broke off.'));
      const giveUp = () => end(tookTooLong());
      const add = (chunk: Buffer) => {
        timer.refresh();
        // One piece a turn: those of many large bodies would otherwise arrive in one go.
        request.pause();
        setImmediate(() => request.resume());
        chunks.push(chunk);
        count(body, chunk.length);
        if (body.bytes > maxBytes) end(tooLarge());
        else makeRoom(body);
      };
      const timer = setTimeout(giveUp, MAX_PAUSE_MS);
      body.giveUp = giveUp;
      request.on('data', add).on('end', finish).on('close', breakOff);
    });

  return async function receive<T>(
    request: IncomingMessage,
    { sender, maxBytes }: Expected,
    work: (body: Buffer<ArrayBuffer>) => Promise<T>,
  ): Promise<T> {
    if (Number(request.headers['content-length'] ?? 0) > maxBytes) throw tooLarge();
    const body: Body = { sender, bytes: 0 };
    bodies.add(body);
    try {
      return await work(await collect(request, maxBytes, body));
    } finally {
      count(body, -body.bytes);
      bodies.delete(body);
    }
  };
}

const tooLarge = () => new Refusal('The request is too large.', { status: 413 });
