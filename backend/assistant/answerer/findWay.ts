import { minBy } from 'es-toolkit';
import { linkBlock } from '../blocks/blocks.ts';
import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';

interface Page {
  title: string;
  path: string;
  description: string;
  /** What somebody does there something to, as `toWords` gives it. */
  things: string[];
}

const SUPPORT: Page = {
  title: 'Support',
  path: '/settings/contact-support',
  description: 'Ask those who make the app',
  things: ['support', 'help'],
};

export const PAGES: Page[] = [
  {
    title: 'Rules',
    path: '/settings/rules',
    description: 'Let transactions be changed as they arrive',
    things: ['rule'],
  },
  {
    title: 'Categories',
    path: '/settings/categories',
    description: 'Add, rename and arrange categories',
    things: ['category'],
  },
  { title: 'Tags', path: '/settings/tags', description: 'Add, rename and delete tags', things: ['tag'] },
  {
    title: 'Merchants',
    path: '/settings/merchants',
    description: 'Rename and merge merchants',
    things: ['merchant', 'store', 'shop'],
  },
  {
    title: 'Members',
    path: '/settings/members',
    description: 'See who is in your household, and invite others',
    things: ['member', 'access', 'partner', 'wife', 'husband', 'spouse'],
  },
  {
    title: 'Businesses',
    path: '/settings/businesses',
    description: 'Keep what belongs to a business apart',
    things: ['business'],
  },
  {
    title: 'Notifications',
    path: '/settings/notifications',
    description: 'Choose what you hear of, and how',
    things: ['notification', 'alert', 'reminder'],
  },
  { title: 'Reports', path: '/reports', description: 'See spending, income and cash flow', things: ['report'] },
  {
    title: 'Goals',
    path: '/goals',
    description: 'Set a target and put money toward it',
    things: ['goal'],
  },
  { title: 'Budget', path: '/plan', description: 'Plan what each month may cost', things: ['budget'] },
  {
    title: 'Receipt Scanning',
    path: '/scanned-receipts',
    description: 'Add receipts and see those that were read',
    things: ['receipt'],
  },
  {
    title: 'Recurring',
    path: '/recurring',
    description: 'See and change what repeats',
    things: ['bill', 'subscription', 'recurring'],
  },
  {
    title: 'Transactions',
    path: '/transactions',
    description: 'Open one to change, split or delete it',
    things: ['transaction', 'purchase', 'expense', 'payment', 'charge', 'cash'],
  },
  {
    title: 'Accounts',
    path: '/accounts',
    description: 'Link a bank, or enter a balance yourself',
    things: ['account', 'bank', 'card', 'loan', 'mortgage'],
  },
  {
    title: 'Data',
    path: '/settings/data',
    description: 'Import and export transactions and balances',
    things: ['data', 'history', 'csv', 'file', 'statement'],
  },
  {
    title: 'Settings',
    path: '/settings',
    description: 'Your profile, security and preferences',
    things: [
      'password',
      'setting',
      'profile',
      'email',
      'dark mode',
      'currency',
      'language',
      'log out',
      'sign out',
      'membership',
      'name',
    ],
  },
  SUPPORT,
];

const DEEDS =
  `add|give|connect|link|reconnect|create|make|set|reset|start|change|edit|rename|update|delete|remove|close|cancel|hide|merge|mark|categorize|invite|split|
  turn|switch|log|sign|manage|scan|upload|export|import|download|enter|contact`.replace(/\s/g, '');
const ASKS_FOR_A_WAY = new RegExp(
  `^(?:(?:how|where) (?:do|can|could|would) (?:i|we)|how to) ((?:${DEEDS}) .+)$|^can (?:i|we) ((?:scan|upload|import|export|invite|link|connect|merge) .+)$`,
);
/** What comes after these is a page, or a question about figures: "How can I see my spending?" */
const ASKS_FOR_A_PAGE = /^(?:(?:how|where) (?:do|can|could|would) (?:i|we) (?:see|find|open)|where (?:is|are)) (.+)$/;
/** These are done with whole files, whatever is in them. */
const WITH_FILES = /^(?:export|import|download)\b/;

/** The page for the first of these things, or for what it is a part of: the date "of a bill". */
function findPage(text: string) {
  for (const part of [text.split(' of ').at(-1) ?? '', text]) {
    const words = ` ${toWords(part).join(' ')} `;
    const found = PAGES.flatMap((page) => page.things.map((thing) => ({ page, at: words.indexOf(` ${thing} `) })));
    const first = minBy(
      found.filter(({ at }) => at !== -1),
      ({ at }) => at,
    );
    if (first) return first.page;
  }
  return undefined;
}

/** "How do I add an account?" leads to the page where that is done. */
export function findWay(text: string): Answer | undefined {
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  const place = ASKS_FOR_A_PAGE.exec(words.join(' '))?.[1];
  const [, asked, possible] = ASKS_FOR_A_WAY.exec(words.join(' ')) ?? [];
  const said = asked ?? possible;
  const known = said
    ? findPage(said)
    : PAGES.find(({ things }) => place !== undefined && things.includes(toWords(place).join(' ')));
  if (!known && !asked) return undefined;
  const page = known && said && WITH_FILES.test(said) ? PAGES.find(({ title }) => title === 'Data') : known;
  const { title, path, description } = page ?? SUPPORT;
  const told = known ? `You can do that under ${title}.` : "I don't know where that is done. Support can tell you.";
  return { subject: title, content: [told, ...linkBlock(path, title, description)].join('\n\n') };
}
