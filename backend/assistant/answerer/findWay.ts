import { minBy } from 'es-toolkit';
import { linkBlock } from '../blocks/blocks.ts';
import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';

/**
 * The pages that something is done on: title, address, what it is for, and the things that people name when they look for
 * it, as `toWords` gives them. The first thing that a question names tells its page.
 */
const PAGES = `
  Rules | /settings/rules | Let transactions be changed as they arrive | rule, alway, automatically, every time
  Categories | /settings/categories | Add, rename and arrange categories | category, budget category
  Tags | /settings/tags | Add, rename and delete tags | tag
  Merchants | /settings/merchants | Rename and merge merchants | merchant, store, shop
  Members | /settings/members | See who is in your household, and invite others | member, access, share, partner, wife, husband, spouse
  Businesses | /settings/businesses | Keep what belongs to a business apart | business
  Institutions | /settings/institutions | Refresh or reconnect your banks | updating, syncing, refreshing, reconnect, institution
  Notifications | /settings/notifications | Choose what you hear of, and how | notification, alert, reminder, bill reminder, weekly email, weekly recap
  Support | /settings/contact-support | Ask those who make the app | support, help, human, person, report bug, report problem
  Reports | /reports | See spending, income and cash flow | report, spending, cash flow
  Goals | /goals | Set a target and put money toward it | goal
  Budget | /plan | Plan what each month may cost | budget, rollover
  Receipt Scanning | /scanned-receipts | Add receipts and see those that were read | receipt
  Recurring | /recurring | See and change what repeats | bill, subscription, recurring
  Transactions | /transactions | Open one to change, split or delete it | transaction, purchase, expense, payment, charge, cash, categorize, recategorize
  Accounts | /accounts | Link a bank, or enter a balance yourself | account, bank, card, loan, mortgage, house, car, vehicle, brokerage
  Dashboard | /dashboard | See all at a glance, and choose what it shows | dashboard, widget, home screen
  Data | /settings/data | Import and export transactions and balances | data, history, csv, file, statement, spreadsheet, excel
  Settings | /settings | Your profile, security and preferences | password, setting, profile, email, dark mode, currency, language, log out, sign out, log me out, sign me out, membership, name, face id, fingerprint, app, time zone`
  .trim()
  .split('\n')
  .map((line) => {
    const [title = '', path = '', description = '', things = ''] = line.trim().split(' | ');
    return { title, path, description, things: things.split(', ') };
  });

/** What the app doesn't do, which somebody may ask of it all the same. */
const ELSEWHERE = [
  {
    deed: /^(?:cancel|unsubscribe) (?!(?:that|it)\b)/,
    title: 'Recurring',
    told: "The app can't cancel anything: that is done where you signed up. Recurring shows what it costs, and when it is due next.",
  },
  {
    deed: /^(?:pay|move|send|transfer|deposit|withdraw)\b/,
    title: 'Accounts',
    told: "The app can't move money: your bank does that. Accounts shows what came of it.",
  },
];

const HOW = '(?:how (?:do|can|could|would|should) (?:i|we)|how to|is there a way to|is it possible to)';
/** Nobody does these to figures. */
const SURE_DEEDS =
  'turn (?:on|off)|switch (?:on|off|to)|link|connect|reconnect|rename|invite|export|import|download|upload|scan|merge|(?:log|sign) (?:me )?out|(?:talk|speak) to|contact|cancel|unsubscribe|recategorize|categorize(?= .* as )';
const IS_SURE = new RegExp(`^(?:${SURE_DEEDS})\\b`);
const DEEDS = `${SURE_DEEDS}|add|give|share|create|make|set|reset|start|stop (?:the|getting)|undo|ignore|exclude|get my data|change|edit|update|delete|remove|close|hide|mark|categorize|split|turn|switch|log|sign|manage|enter|customize|arrange|lock|track|report|search|filter|automatically|always|pay (?:my|our|the (?!most|least))|(?:move|send|transfer|deposit|withdraw) money`;
/** "How do I add an account?", and "Turn off notifications", which is answered with the place to do so. */
const ASKS_FOR_A_WAY = new RegExp(`^(?:${HOW}|where (?:do|can) (?:i|we)) ((?:${DEEDS})\\b.*)$`);
const ASKS_FOR_A_DEED = new RegExp(
  `^(?:please |(?:can|could) (?:i|we|you) |i want to )?((?:${SURE_DEEDS}|(?:add|create|set up) an?|(?:change|edit|delete|share) (?:my|our|the|this))\\b.*)$`,
);
/** What comes after these is a page, or a question about figures: "How can I see my spending?" */
const ASKS_FOR_A_PAGE = new RegExp(
  `^(?:(?:${HOW}|where (?:do|can) (?:i|we)) (?:see|find|open|check|view)|where(?: is| are|s| s)) (.+)$`,
);
/** Only the app has these, whatever is asked of them: "Is there a dark mode?" */
const OF_THE_APP = /\b(?:dark mode|face id|fingerprint|notification|time zone|widget)/;
/** "My bank isn't updating" */
const HAS_STOPPED = /\b(?:not|(?:is|are|wo|does|has|have)n ?t|stopped) (?:updat|sync|refresh)/;
/** These are done with whole files, whatever is in them. */
const WITH_FILES = /^(?:export|import|download)\b/;

/** The page for the first of these things, or for what it is a part of: the date "of a bill". */
function findPage(text: string) {
  const found = [text.split(' of ').at(-1) ?? '', text].flatMap((part) => {
    const words = ` ${toWords(part).join(' ')} `;
    const things = PAGES.flatMap((page) => page.things.map((thing) => ({ page, at: words.indexOf(` ${thing} `) })));
    return minBy(
      things.filter(({ at }) => at !== -1),
      ({ at }) => at,
    );
  });
  return found.find(Boolean)?.page;
}

const toAnswer = (title: string, told: string): Answer => {
  const { path = '', description = '' } = PAGES.find((page) => page.title === title) ?? {};
  return { subject: title, content: [told, ...linkBlock(path, title, description)].join('\n\n') };
};

/** Leads to the page where something is done. */
export function findWay(text: string): Answer | undefined {
  const words =
    text
      .toLowerCase()
      .match(/[a-z]+/g)
      ?.join(' ') ?? '';
  const [, asked] = ASKS_FOR_A_WAY.exec(words) ?? [];
  const deed = asked ?? ASKS_FOR_A_DEED.exec(words)?.[1];
  const elsewhere = ELSEWHERE.find((each) => deed && each.deed.test(deed));
  if (elsewhere) return toAnswer(elsewhere.title, elsewhere.told);
  const [, place] = ASKS_FOR_A_PAGE.exec(words) ?? [];
  const named = place && toWords(place).join(' ');
  const page = HAS_STOPPED.test(words)
    ? findPage('institution')
    : deed
      ? findPage(WITH_FILES.test(deed) ? 'data' : deed)
      : (PAGES.find(({ things }) => named && things.includes(named)) ?? findPage(OF_THE_APP.exec(words)?.[0] ?? ''));
  if (page) return toAnswer(page.title, `You can do that under ${page.title}.`);
  return asked && IS_SURE.test(asked)
    ? toAnswer('Support', "I don't know where that is done. Support can tell you.")
    : undefined;
}
