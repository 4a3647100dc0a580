import { markup, page, type Theme } from '../../frame/page.ts';
import { markPath } from '../../generated/look.ts';
import { drawMark } from '../../images/marks.ts';
import type { Institution } from '../../institutions/institutions.ts';
import type { OfferedAccount } from '../../refresh/standIn/offeredAccounts.ts';
import type { Problem } from './messages.ts';
import { SCRIPT } from './script.ts';
import { STYLE } from './style.ts';

/**
 * The script passes these on as they are. It looks inside only in a window of its own, where it
 * opens the `url` of the last one.
 */
type Messages = Record<string, unknown>[];

/** What the page's script works with. */
interface Steps {
  /**
   * Sent once on loading, and only from within a frame or a phone's web view.
   */
  opening: Messages;
  /**
   * Sent when the person leaves, unless a problem is showing: then that problem's own `leaving`
   * takes its place until they try again.
   */
  leaving: Messages;
  /**
   * Left out by pages without the buttons to try a problem.
   */
  problems?: Record<Problem, { messages: Messages; leaving: Messages }>;
  /** Sent back with the ticked accounts. */
  answer?: object;
  /** The person says which accounts to connect. */
  isChoice?: boolean;
}

/**
 * `app` reaches the script as the target origin of its messages, while `framedBy` goes only to
 * `page`. The name in `provider` is shown to people, but also compared with 'MX' to leave out the
 * close button.
 */
export interface Setting {
  /** The origin of the app around the page, which alone hears from it. */
  app: string;
  framedBy: readonly string[];
  theme?: Theme;
  /** The provider that the page stands in for. */
  provider: string;
}

/**
 * It takes dollars, so `describe` divides by 100. A last daily balance of -12345 cents shows as
 * $123.45, and an account without balances as $0.00.
 */
const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/**
 * The image is written into the address itself, so it comes with the page and needs no request.
 */
const logoOf = (institution: Institution) =>
  markup`<img src="data:image/png;base64,${drawMark(institution).toString('base64')}" alt="">`;

const icon = (path: string) => markup`<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${path}"/></svg>`;

const CROSS = icon('M6 6l12 12M18 6L6 18');
const CHECK = icon('M5 12.5l4.5 4.5L19 7.5');

const CLOSE = markup`<button class="close" type="button" data-leave aria-label="Close">${CROSS}</button>`;

/** The app shows MX's widget under a bar of its own, which has the way out. */
const topOf = (institution: Institution | undefined, provider: string) => markup`
  <div class="bar">${provider === 'MX' ? undefined : CLOSE}</div>
  ${
    institution &&
    markup`<div class="pair" aria-hidden="true">
      <span><svg viewBox="0 0 28 24"><path fill-rule="evenodd" d="${markPath}"/></svg></span>
      <i></i><i></i><i></i><i></i>${logoOf(institution)}
    </div>`
  }`;

/**
 * The script replaces the heading by the `data-title` of each view it shows. The start view has to
 * repeat the page's title there, or trying again after a problem would not bring it back.
 * `institution` serves only the pair of logos on top.
 */
function render(
  title: string,
  content: ReturnType<typeof markup>,
  { app, framedBy, theme, provider }: Setting,
  steps: Steps,
  institution?: Institution,
) {
  // The JSON is full of double quotes and stands in a double-quoted attribute, so it relies on
  // `markup` to escape it.
  const visit = JSON.stringify({ app, ...steps });
  // The view for having left appears when there is neither an app around the page nor an address
  // to return to.
  const body = markup`<div data-visit="${visit}" hidden></div>${content}
    <section data-view="left" data-title="You left" hidden><p>You can close this page.</p></section>`;
  return page(title, body, { framedBy, theme, top: topOf(institution, provider), style: STYLE, script: SCRIPT });
}

const standsIn = ({ provider }: Setting) =>
  markup`<p class="note"><strong>This page stands in for ${provider}.</strong> Its accounts are made up, so it asks for no
    login.</p>`;

/**
 * Each key is used three times: on the button, as the name of the view, and to find the messages
 * in `Steps.problems`. The `Record` type makes a new `Problem` fail to compile until it has its
 * texts here.
 */
const PROBLEMS: Record<Problem, { button: string; title: (name: string) => string; text: string }> = {
  wrongPassword: {
    button: 'A wrong password',
    title: (name) => `${name} didn’t accept the password`,
    text: 'This is what a mistyped login leads to. Nothing was connected.',
  },
  bankIsDown: {
    button: 'A bank that is down',
    title: (name) => `${name} doesn’t answer`,
    text: 'This is what happens while an institution is out of reach. Nothing was connected.',
  },
};

/**
 * These buttons stand inside the form, so they need `type="button"`, or a click would submit it.
 */
const tryProblems = () => markup`<details><summary>Try a problem</summary><div class="problems">
  ${Object.entries(PROBLEMS).map(
    ([problem, { button }]) => markup`<button type="button" data-problem="${problem}">${button}</button>`,
  )}</div></details>`;

/**
 * Trying again goes back to the start view and its ordinary leaving messages. Closing sends the
 * messages that belong to this problem.
 */
const problemViews = ({ name }: Institution) =>
  Object.entries(PROBLEMS).map(
    ([problem, { title, text }]) => markup`
      <section data-view="${problem}" data-title="${title(name)}" hidden>
        <p>${text}</p>
        <div class="sign bad">${CROSS}</div>
        <div class="actions"><button type="button" data-retry>Try again</button>
          <button class="quiet" type="button" data-leave>Close</button></div>
      </section>`,
  );

/**
 * On submit, the script posts `steps.answer` together with the ticked accounts to `action`.
 */
interface Visit {
  institution: Institution;
  /** Where the answer goes. */
  action: string;
  steps: Steps;
}

type Markup = ReturnType<typeof markup>;

/** A list that a person agrees to, or leaves. */
const visitPage = (
  setting: Setting,
  { institution, action, steps }: Visit,
  { title, list, submit }: { title: string; list: Markup; submit: string },
) =>
  render(
    title,
    markup`
      <section data-view="start" data-title="${title}">
        ${standsIn(setting)}
        <form data-finish="${action}">
          ${list}${tryProblems()}
          <div class="actions"><p role="alert"></p><button class="submit">${submit}</button>
            <button class="quiet" type="button" data-leave>Cancel</button></div>
        </form>
      </section>
      ${problemViews(institution)}
      <section data-view="done" data-title="Almost there" hidden>
        <p>Quorvan takes it from here.</p><div class="sign good">${CHECK}</div>
      </section>`,
    setting,
    steps,
    institution,
  );

/**
 * There is nothing to tick in these rows, so the form posts an empty list of accounts. As
 * `isChoice` is not set either, the script leaves the button's label alone and does not count.
 */
const fixedList = (label: string, rows: Markup[]) =>
  markup`<ul class="list fixed" aria-label="${label}">${rows.map((row) => markup`<li><div class="row">${row}</div></li>`)}</ul>`;

/** What is owed shows without a sign, as on a statement. */
const describe = ({ known, traits, mask, dailyCents }: OfferedAccount) =>
  markup`<span>${known?.name ?? traits.label}<small>•••• ${mask}</small></span><b>${DOLLARS.format(Math.abs(dailyCents.at(-1) ?? 0) / 100)}</b>`;

/** A person ticks accounts and connects them. */
export const accountsPage = (setting: Setting, visit: Visit, accounts: OfferedAccount[]) =>
  visitPage(
    setting,
    { ...visit, steps: { ...visit.steps, isChoice: true } },
    {
      title: `Connect ${visit.institution.name}`,
      list: markup`<fieldset aria-label="Accounts">${accounts.map(
        (account) => markup`<label class="row">
          <input type="checkbox" value="${account.product}" checked>${describe(account)}</label>`,
      )}</fieldset>`,
      submit: 'Connect',
    },
  );

/** A person signs in anew, and the connection goes on as it was. */
export const repairPage = (setting: Setting, visit: Visit, accounts: { name: string; mask: string | null }[]) =>
  visitPage(setting, visit, {
    title: `Reconnect ${visit.institution.name}`,
    list: fixedList(
      'Accounts',
      accounts.map(({ name, mask }) => markup`<span>${name}${mask ? markup`<small>•••• ${mask}</small>` : ''}</span>`),
    ),
    submit: 'Reconnect',
  });

/**
 * These are only words on the page: the code is granted without a list of permissions.
 */
const ALLOWED = ['See your wallets and their balances', 'See your transactions', 'Stay connected until you end it'];

/** A person lets the app read their accounts, as an OAuth provider asks for it. */
export const authorizationPage = (setting: Setting, visit: Visit) =>
  visitPage(setting, visit, {
    title: `Let Quorvan read your ${visit.institution.name} accounts?`,
    list: fixedList(
      'Quorvan will be able to',
      ALLOWED.map((text) => markup`<span class="allowed">${CHECK}${text}</span>`),
    ),
    submit: 'Allow',
  });

/** The page to choose an institution on, where the provider was opened without one. */
export const institutionsPage = (
  setting: Setting,
  steps: Steps,
  choices: { institution: Institution; url: string }[],
) =>
  render(
    'Choose your institution',
    markup`
      <section data-view="start" data-title="Choose your institution">
        ${standsIn(setting)}
        <form>
          <input class="search" type="search" placeholder="Search" aria-label="Search institutions">
          <ul class="list">${choices.map(
            ({ institution, url }) =>
              markup`<li><a class="row" href="${url}">${logoOf(institution)}<span>${institution.name}</span></a></li>`,
          )}</ul>
          <p class="none" hidden>No institution has this name.</p>
        </form>
      </section>`,
    setting,
    steps,
  );

/**
 * It has no form and no problems to try, so of the steps only `opening` and `leaving` matter.
 */
export const expiredPage = (setting: Setting, steps: Steps) =>
  render(
    'This visit is over',
    markup`
      <section data-view="start" data-title="This visit is over">
        <p>Close this page, and start again from Quorvan.</p>
        <div class="actions"><button type="button" data-leave>Close</button></div>
      </section>`,
    setting,
    steps,
  );
