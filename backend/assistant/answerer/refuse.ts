import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import { useTool } from '../tools/defineTool.ts';
import { DAYS } from '../tools/transactionFilters.ts';
import type { Answer, RunTool } from '../types.ts';
import { listPointed, takesPart } from './answerRequest.ts';
import { chooseExamples } from './examples.ts';
import type { Measure } from './measures/measure.ts';
import { readRequests } from './readRequest.ts';
import { listParts, type Part, type Request } from './request.ts';
import { findReason } from './words.ts';

const OFFER = 'What would you like to know instead?';

/** Whether an answer was none, so that the next question doesn't follow it. */
export const isRefusal = (answer: string | undefined) => answer?.includes(OFFER) ?? false;

const REASONS = {
  judgement: "That is for you to judge: I know your household's figures, but not what is right for you.",
  future: "I can't tell what is to come, only what your household's figures say.",
  command: "I can't change anything. I only answer questions about your household's figures.",
  unknown: undefined,
};

/** What can't be done with something, by the first word of the part that asks for it. */
const DEEDS: Record<string, (noun: string, value: string) => string> = {
  by: (noun, value) => (value === 'anything' ? `split up ${noun}` : `split ${noun} by ${value}`),
  order: (noun) => `put ${noun} in order`,
  place: (noun) => `put ${noun} in order`,
  count: (noun) => `choose some of ${noun}`,
  change: (noun) => `tell how ${noun} changed`,
  against: (noun) => `compare ${noun} with the usual`,
  than: (noun) => `compare ${noun}`,
  rival: (noun) => `compare ${noun}`,
  share: (noun) => `work out a share of ${noun}`,
  limits: (noun) => `hold ${noun} against an amount`,
  sumLimits: (noun) => `hold ${noun} against an amount`,
  period: (noun) => `tell ${noun} of another time`,
  later: (noun) => `tell what becomes of ${noun}`,
  except: (noun) => `leave anything out of ${noun}`,
  only: (noun, value) =>
    DAYS.some((days) => days === value) ? `tell ${noun} on ${value}` : `narrow ${noun} down to what is ${value}`,
};

const TOLD: Record<string, (noun: string) => string> = {
  average: (noun) => `tell an average of ${noun}`,
  often: (noun) => `tell how often there were ${noun}`,
  when: (noun) => `tell a day for ${noun}`,
  count: (noun) => `count ${noun}`,
};

function describeDeed(part: Part, { noun }: Measure) {
  const [field = '', value = ''] = part.split(' ');
  return field === 'tell' ? TOLD[value]?.(noun) : DEEDS[field]?.(noun, value);
}

const USUAL: Part[] = ['period', 'later', 'tell when', 'by payment', 'only covered'];

async function findUnknown({ of, except, than }: Request, runTool: RunTool) {
  for (const { text } of [...of, ...except, ...than.of]) {
    const { data } = await useTool(runTool, lookUpName, { name: text });
    if (data.count === 0) return text;
  }
  return undefined;
}

const refuseFor = (reason: string, near?: Measure[]): Answer => ({
  content: [reason, ...choiceBlock(OFFER, chooseExamples(near))].join('\n\n'),
});

/** Says why there is no answer, and offers questions that have one. */
export async function refuse(text: string, { runTool, today }: { runTool: RunTool; today: string }): Promise<Answer> {
  const read = readRequests(text, today);
  if ('unplaced' in read) {
    const reason = findReason(read.unplaced);
    return refuseFor(
      (reason && REASONS[reason]) ??
        `I can't take “${toMarkdown(read.unplaced)}” into account here, so I have no answer to that.`,
    );
  }
  const [request] = read.requests;
  if (!request) return refuseFor("I can't answer that.");
  const unknown = await findUnknown(request, runTool);
  const near = listPointed(request, today);
  if (unknown !== undefined)
    return refuseFor(
      `I found nothing called “${toMarkdown(unknown)}” in your household, so I can't answer that.`,
      near,
    );
  const [measure] = near;
  const parts = listParts(request, today);
  const missing = parts.filter((part) => measure && !takesPart(measure, part));
  // Where nothing by itself is too much, what was said last is, unless nearly everything can be asked of it.
  const last = parts.toReversed().filter((part) => !USUAL.includes(part));
  const [deed] = [...missing, ...last].flatMap((part) => (measure && describeDeed(part, measure)) ?? []);
  return refuseFor(deed ? `I can't ${deed}.` : "I can't answer that.", near);
}

/** For what a tool refuses. */
export const refuseBecause = (reason: string) => refuseFor(reason);
