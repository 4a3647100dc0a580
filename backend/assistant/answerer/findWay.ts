import { minBy } from 'es-toolkit';
import { linkBlock } from '../blocks/blocks.ts';
import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';

/** Each page, what it is for, and the things that somebody does something to there, as `toWords` gives them. */
const PAGES = `
  Rules | /settings/rules | Let transactions be changed as they arrive | rule
  Categories | /settings/categories | Add, rename and arrange categories | category
  Tags | /settings/tags | Add, rename and delete tags | tag
  Merchants | /settings/merchants | Rename and merge merchants | merchant, store, shop
  Members | /settings/members | See who is in your household, and invite others | member, access, partner, wife, husband, spouse
  Businesses | /settings/businesses | Keep what belongs to a business apart | business
  Notifications | /settings/notifications | Choose what you hear of, and how | notification, alert, reminder
  Reports | /reports | See spending, income and cash flow | report
  Goals | /goals | Set a target and put money toward it | goal
  Budget | /plan | Plan what each month may cost | budget
  Receipt Scanning | /scanned-receipts | Add receipts and see those that were read | receipt
  Recurring | /recurring | See and change what repeats | bill, subscription, recurring
  Transactions | /transactions | Open one to change, split or delete it | transaction, purchase, expense, payment, charge, cash
  Accounts | /accounts | Link a bank, or enter a balance yourself | account, bank, card, loan, mortgage
  Data | /settings/data | Import and export transactions and balances | data, history, csv, file, statement
  Settings | /settings | Your profile, security and preferences | password, setting, profile, email, dark mode, currency, language, log out, sign out, membership, name
  Support | /settings/contact-support | Ask those who make the app | support, help`
  .trim()
  .split('\n')
  .map((line) => {
    const [title = '', path = '', description = '', things = ''] = line.trim().split(' | ');
    return { title, path, description, things: things.split(', ') };
  });

const DEEDS =
  `add|give|share|connect|link|reconnect|create|make|set|reset|start|change|edit|rename|update|delete|remove|close|cancel|hide|merge|mark|categorize|invite|split|
  turn|switch|log|sign|manage|scan|upload|export|import|download|enter|contact`.replace(/\s/g, '');
const HOW = '(?:(?:how|where) (?:do|can|could|would) (?:i|we)|how to)';
const ASKS_FOR_A_WAY = new RegExp(`^${HOW} ((?:${DEEDS}) .+)$`);
const ASKS_WHETHER = /^can (?:i|we) ((?:scan|upload|import|export|invite|link|connect|merge) .+)$/;
/** What comes after these is a page, or a question about figures: "How can I see my spending?" */
const ASKS_FOR_A_PAGE = new RegExp(`^(?:${HOW} (?:see|find|open)|where (?:is|are)) (.+)$`);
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

/** "How do I add an account?" leads to the page where that is done. */
export function findWay(text: string): Answer | undefined {
  const words =
    text
      .toLowerCase()
      .match(/[a-z]+/g)
      ?.join(' ') ?? '';
  const [, asked] = ASKS_FOR_A_WAY.exec(words) ?? [];
  const deed = asked ?? ASKS_WHETHER.exec(words)?.[1];
  const [, place] = ASKS_FOR_A_PAGE.exec(words) ?? [];
  const named = place && toWords(place).join(' ');
  const known =
    deed && WITH_FILES.test(deed)
      ? findPage('data')
      : deed
        ? findPage(deed)
        : PAGES.find(({ things }) => named && things.includes(named));
  const page = known ?? (asked && findPage('support'));
  if (!page) return undefined;
  const { title, path, description } = page;
  const told = known ? `You can do that under ${title}.` : "I don't know where that is done. Support can tell you.";
  return { subject: title, content: [told, ...linkBlock(path, title, description)].join('\n\n') };
}
