import { linkBlock } from '../blocks/blocks.ts';
import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';
import { joinClauses, splitClauses } from './clauses.ts';

/**
 * The pages of the app: title, address, what it is for, and what people name or do when they look for it, as `toWords` gives
 * it. Of several the first is meant: the category of a purchase is changed where the purchase is.
 */
const PAGES = `
  Security | /settings | Your password, and who can get in | password, security, safe, secure, private, privacy, face id, fingerprint, two factor
  Data | /settings/data | Import and export transactions and balances | data, export, import, download, upload, print, csv, file, statement, spreadsheet, excel
  Rules | /settings/rules | Let transactions be changed as they arrive | rule, alway, automatically, every time
  Members | /settings/members | See who is in your household, and invite others | member, household, invite, access, share, partner, wife, husband, spouse, boyfriend, girlfriend
  Notifications | /settings/notifications | Choose what you hear of, and how | notification, notify, alert, warn, reminder, remind, weekly email, weekly recap
  Support | /settings/contact-support | Ask those who make the app | support, help, contact, human, person, bug, problem
  Receipt Scanning | /scanned-receipts | Add receipts and see those that were read | receipt
  Reports | /reports | See spending, income and cash flow | report
  Transactions | /transactions | Open one to change, split or delete it | transaction, purchase, expense, payment, charge, cash, bought, categorize, recategorize, split, mark
  Goals | /goals | Set a target and put money toward it | goal, payoff, payoff plan
  Categories | /settings/categories | Add, rename and arrange categories | category
  Tags | /settings/tags | Add, rename and delete tags | tag
  Merchants | /settings/merchants | Rename and merge merchants | merchant, store, shop
  Budget | /plan | Plan what each month may cost | budget, rollover, limit
  Businesses | /settings/businesses | Keep what belongs to a business apart | business
  Recurring | /recurring | See and change what repeats | bill, subscription, recurring
  Institutions | /settings/institutions | Refresh or reconnect your banks | institution, connection, connecting, sync, syncing, refresh, refreshing, reconnect, reconnected, connected, updating
  Accounts | /accounts | Link a bank, or enter a balance yourself | account, bank, connect, link, card, loan, mortgage, house, car, vehicle, brokerage, holding, stock, crypto, investment
  Dashboard | /dashboard | See all at a glance, and choose what it shows | dashboard, widget, home screen, credit score
  Settings | /settings | Your profile, display and preferences | setting, profile, email, dark mode, theme, color, currency, language, log out, sign out, log me out, sign me out, membership, name, app, time zone`
  .trim()
  .split('\n')
  .map((line) => {
    const [title = '', path = '', description = '', things = ''] = line.trim().split(' | ');
    return { title, path, description, things: things.split(', ') };
  });

/** What isn't done in the app, or needs no doing. */
const ELSEWHERE: [deed: RegExp, title: string, told: string][] = [
  [
    /^(?:cancel|unsubscribe) (?!(?:that|it)\b)/,
    'Recurring',
    "The app can't cancel anything: that is done where you signed up. Recurring shows what it costs, and when it is due next.",
  ],
  [
    /^(?:pay|move|send|transfer|deposit|withdraw|(?:add|buy|invest|sell)(?=.*\d)) (?!(?:it|that|this|them|an?) )/,
    'Accounts',
    "The app can't move money: your bank does that. Accounts shows what came of it.",
  ],
  [
    /^(?:see|access|look at|use (?:this|it|the app)$|hide .* from)/,
    'Members',
    'Everybody in your household sees the same accounts, budget and goals. Members shows who that is.',
  ],
  [
    /^(?:dispute|report|freeze|block|lock|negotiate|call|lower|reduce)\b(?!.*\b(?:budget|bug|goal|problem)\b)/,
    'Transactions',
    "I can't do that: your bank does, or whoever charged you. Transactions shows what was charged.",
  ],
  [
    /\b(?:text|font|letters) (?:size|bigger|larger|smaller)/,
    'Settings',
    'The text is as large as your phone’s settings say.',
  ],
  [
    /^use (?:this|it|the app) on\b/,
    'Settings',
    'You can use it on phones, on tablets and in a browser, with the same login.',
  ],
];

const HOW =
  '(?:how|where) (?:do|can|could|would|should) (?:i|we)|how to|is there a way to|is it possible to|i can ?(?:no)?t find';
/** "How can we save more?" is for figures to answer. Whatever else one does is done in the app. */
const WITH_MONEY =
  'afford|buy|compare|cut|do|earn|eat|find (?:extra|money|more|out)|get (?:it|out|rid of .*(?:debt|loan|mortgage|owe))|go|have|improve|know|lower|make (?:it to|(?:\\S+ ){0,2}money)|need|pay (?!my|our|the)|owe|reach|reduce|save|see|shop|spend|stand|view|check(?! if)';
/** Nobody does these to figures. */
const SURELY =
  'turn (?:on|off)|switch (?:on|off|to)|(?:re)?connect|link|rename|invite|export|import|download|upload|print (?:an?|my|our|the|this)|scan|merge|(?:log|sign) (?:me )?out|(?:talk|speak) to|contact|cancel|unsubscribe|recategorize|categorize(?= .* as )|use (?:this|it|the app) on|attach|remind me to|(?:alert|notify|warn) me|make (?:me )?an? (?:\\S+ )?(?:budget|goal)|get (?:an? )?(?:reminder|notification|alert)s?|(?:add|create|set up) (?:an?|another|my)|hide .* from|(?:change|delete|edit|set|share) (?:an?|my|our|the|this)';
/** "Put it under shopping", "Can you dispute that?", "Move 200 to savings" */
const ORDER = new RegExp(
  `^(?:(?:ok|and|please|just|go ahead and|(?:can|could|will|would) you) )*((?:${[
    String.raw`(?:add|buy|deposit|invest|move|pay|sell|send|transfer|withdraw) (?:(?!in|on|to|with)\w+ ){0,2}(?:\d+|cash|money)\b`,
    'put (?:it|that|this|them) (?:as|down|in(?! an? )|into|under)',
    '(?:split (?:it|that|this) (?:with|between)|(?:report|tag) (?:it|that|this))(?! (?:week|month|year))',
    '(?:raise|increase|lower|reduce|delete|remove|move|mark|fix|recategorize|close|hide|dispute|freeze|block|lock|negotiate|call|transfer) (?:it|that|this|them|the|my|our)(?! (?:week|month|year))',
  ].join('|')})\\b.*)$`,
);
/** "How do I add an account?", "Turn off notifications", "Can Sam see this?" Each ends with what is to be done. */
const ASKS_FOR_A_WAY = [
  new RegExp(`^(?:${HOW}) (?!(?:${WITH_MONEY})\\b)(.+)$`),
  new RegExp(`^(?:please |(?:can|could) (?:i|we|you) |i want to )?((?:${SURELY})\\b.*)$`),
  /^(?:who (?:can|has)|(?:can|does|will) (?!(?:i|we|you|it)\b)(?:\S+ ){0,2}?\S+) ((?:see|access|look at|use (?:this|it|the app)$)\b.*)$/,
  // Only the app has these, whatever is asked of them: "Is there a dark mode?", "My bank isn't updating"
  /^(.*\b(?:dark mode|dashboard|face id|fingerprint|notification|password|time zone|widget|(?:the|this) app|in here|(?:data|info|information) (?:safe|secure|private))\b.*)$/,
  /\b(?:not|(?:is|are|wo|does|has|have)n ?t|stopped) ((?:updat|sync|refresh|connect).*)$/,
];
/** What comes after these is a page, or a question about figures: "How can I see my spending?" */
const ASKS_FOR_A_PAGE = new RegExp(`^(?:(?:${HOW}) (?:see|find|open|check|view)|where(?: is| are|s| s)) (.+)$`);

/** "The house value is wrong, how do I change it?", "My bank needs to be reconnected. Where do I do that?" */
const PRONOUN = /\b(?:do )?(?:it|that|this|them|him|her)\b/i;

/** Leads to the page where something is done, with what was said before it in the place of a pronoun. */
export function findWay(text: string) {
  const clauses = splitClauses(text);
  const filled = joinClauses(clauses).replace(PRONOUN, (pronoun) => joinClauses(clauses, true) || pronoun);
  return findPage(text) ?? findPage(filled);
}

function findPage(text: string): Answer | undefined {
  const words = (text.toLowerCase().match(/[a-z\d]+/g) ?? [])
    .join(' ')
    .replace(/^(?:(?:and|so|ok|hi|hey|hello) )+/, '');
  const order = ORDER.exec(words)?.[1];
  const deed = order ?? ASKS_FOR_A_WAY.flatMap((pattern) => pattern.exec(words)?.[1] ?? [])[0];
  const [, title, told] = ELSEWHERE.find(([pattern]) => deed && pattern.test(deed)) ?? [];
  const asked = toWords(deed ?? ASKS_FOR_A_PAGE.exec(words)?.[1] ?? '').join(' ');
  const page =
    PAGES.find((each) =>
      title
        ? each.title === title
        : each.things.some((thing) => (deed ? ` ${asked} `.includes(` ${thing} `) : asked === thing)),
    ) ?? (order ? PAGES.find((each) => each.title === 'Transactions') : undefined);
  return (
    page && {
      subject: page.title,
      content: [
        told ??
          (order
            ? `I can't change anything, but you can under ${page.title}.`
            : `You’ll find that under ${page.title}.`),
        ...linkBlock(page.path, page.title, page.description),
      ].join('\n\n'),
    }
  );
}
