import { linkBlock } from '../blocks/blocks.ts';
import type { Answer } from '../types.ts';

/** What somebody does by hand, and the page for it. The first that fits is meant. */
const PAGES: [things: RegExp, path: string, title: string, description: string][] = [
  [/^rules?$/, '/settings/rules', 'Rules', 'Let transactions be changed as they arrive'],
  [/^categor(?:y|ies)$/, '/settings/categories', 'Categories', 'Add, rename and arrange categories'],
  [/^tags?$/, '/settings/tags', 'Tags', 'Add, rename and delete tags'],
  [/^merchants?$/, '/settings/merchants', 'Merchants', 'Rename and merge merchants'],
  [
    /^(?:members?|partner|wife|husband|spouse)$/,
    '/settings/members',
    'Members',
    'See who is in your household, and invite others',
  ],
  [/^(?:notifications?|alerts?)$/, '/settings/notifications', 'Notifications', 'Choose what you hear of, and how'],
  [/^reports?$/, '/reports', 'Reports', 'See spending, income and cash flow'],
  [/^goals?$/, '/goals', 'Goals', 'Set a target and put money toward it'],
  [/^budgets?$/, '/plan', 'Budget', 'Plan what each month may cost'],
  [/^(?:receipts?)$/, '/scanned-receipts', 'Receipt Scanning', 'Add receipts and see those that were read'],
  [
    /^(?:bills?|subscriptions?|recurring (?:bills?|items?|transactions?))$/,
    '/recurring',
    'Recurring',
    'See and change what repeats',
  ],
  [/^transactions?$/, '/transactions', 'Transactions', 'Open one to change, split or delete it'],
  [
    /^(?:accounts?|bank|bank accounts?|credit cards?|cards?)$/,
    '/accounts',
    'Accounts',
    'Link a bank, or enter a balance yourself',
  ],
  [/^(?:password|settings|profile|email)$/, '/settings', 'Settings', 'Your profile, security and preferences'],
];

const DEEDS =
  'add|connect|link|create|make|set up|start|change|edit|rename|update|delete|remove|close|invite|split|turn off|turn on|find|see|open|manage|scan|upload';
const ASKS_FOR_A_WAY = new RegExp(
  `^(?:(?:how|where) (?:do|can|could|would) (?:i|we) (?:${DEEDS})|how to (?:${DEEDS})|where (?:is|are)) (?:(?:a|an|the|my|our|another|new|more) )*([a-z ]+)$`,
);

/** "How do I add an account?" leads to the page where that is done. */
export function findWay(text: string): Answer | undefined {
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  const [, thing = ''] = ASKS_FOR_A_WAY.exec(words.join(' ')) ?? [];
  const page = PAGES.find(([things]) => things.test(thing));
  if (!page) return undefined;
  const [, path, title, description] = page;
  return {
    subject: title,
    content: [`You can do that under ${title}.`, ...linkBlock(path, title, description)].join('\n\n'),
  };
}
