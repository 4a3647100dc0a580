/** Something to press whose name has an amount, or a count of transactions. */
export interface Figure {
  name: string;
  /** Its position among those with this name. */
  nth: number;
  /** The same for all that one component draws. */
  look: string;
  /** Where its text begins: rows that make up a sum begin at one place. */
  indent: number;
}

/** What is in front. */
export interface Shown {
  title: string;
  /** Whether the last press only changed the screen on which it was. */
  isSameScreen: boolean;
  /** Those of the transactions that it lists. */
  filters?: object;
  /** Whether it has asked for them since the last press. */
  isNewList: boolean;
  /** The texts with a figure that can't be pressed, the largest first. */
  texts: string[];
  figures: Figure[];
}

declare global {
  interface Window {
    walker: {
      settle: (stillMs?: number) => Promise<void>;
      read: () => Promise<Shown>;
      /** Tells whether there still was such a figure. */
      press: (figure: Figure) => Promise<boolean>;
      goBack: () => Promise<void>;
      undo: (figure: Figure) => Promise<void>;
    };
  }
}

/** Runs in the page before the app does. One call for each press, rather than ten, makes a walk ten times as fast. */
export function installWalker() {
  const FIGURE = /\$\d|\d transactions?\b/;
  const PRESSABLE = '[role=button],[role=link],[role=option],a,button';
  const LONGEST_WAIT_MS = 10_000;

  let requestsInFlight = 0;
  let lastFilters: object | undefined;
  let pressedOn: { front: Element; place: string } | undefined;
  const filtersOf = new WeakMap<Element, object>();
  /** How many chips there were before each press that is still to be undone. */
  const chipCounts: number[] = [];

  const { fetch } = window;
  window.fetch = async (...request) => {
    const body = request[1]?.body;
    if (typeof body === 'string' && body.includes('"Mobile_GetTransactionsList"')) {
      lastFilters = (JSON.parse(body) as { variables: { filters: object } }).variables.filters;
    }
    requestsInFlight++;
    return fetch(...request).finally(() => requestsInFlight--);
  };

  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  const getPlace = () => `${location.href} ${JSON.stringify(history.state)}`;
  const isShown = (element: Element) =>
    element.checkVisibility({ visibilityProperty: true, opacityProperty: true }) &&
    !element.closest('[aria-hidden=true],[inert]');

  // Screens that are covered stay in the page.
  const getFront = () =>
    [...document.querySelectorAll<HTMLElement>('main,[role=main],[role=dialog]')].findLast(isShown) ?? document.body;

  function getName(element: HTMLElement) {
    const name = element.ariaLabel ?? element.innerText;
    // The button that opens a card lies behind the card's heading.
    const isBehind = !element.innerText && element.parentElement?.querySelector('[role=heading]');
    return (isBehind ? `${name}: ${element.parentElement?.innerText}` : name).replaceAll(/\s+/g, ' ').trim();
  }

  const getPressables = () =>
    [...getFront().querySelectorAll<HTMLElement>(PRESSABLE)].filter(
      (element) => isShown(element) && element.ariaDisabled !== 'true' && FIGURE.test(getName(element)),
    );

  function getIndent(element: Element) {
    const text = document.createTreeWalker(element, NodeFilter.SHOW_TEXT).nextNode();
    const range = document.createRange();
    range.selectNodeContents(text ?? element);
    return Math.round(range.getBoundingClientRect().left);
  }

  function listFigures(): Figure[] {
    const counts = new Map<string, number>();
    return getPressables().map((element) => {
      const name = getName(element);
      const nth = counts.get(name) ?? 0;
      counts.set(name, nth + 1);
      return { name, nth, look: element.className, indent: getIndent(element) };
    });
  }

  const find = ({ name, nth }: Figure) => getPressables().filter((element) => getName(element) === name)[nth];

  function getOwnText(element: HTMLElement) {
    if (element instanceof HTMLInputElement) return element.value;
    const texts = [...element.childNodes].filter(({ nodeType }) => nodeType === Node.TEXT_NODE);
    return texts.map(({ textContent }) => textContent).join('');
  }

  function listTexts() {
    const pressables = getPressables();
    return [...getFront().querySelectorAll<HTMLElement>('*')]
      .filter((element) => FIGURE.test(getOwnText(element)) && isShown(element))
      .filter((element) => !pressables.some((pressable) => pressable.contains(element)))
      .map((element) => ({ text: getOwnText(element).trim(), size: parseFloat(getComputedStyle(element).fontSize) }))
      .sort((one, other) => other.size - one.size)
      .map(({ text }) => text);
  }

  async function settle(stillMs = 150) {
    const start = Date.now();
    let before = '';
    let stillSince = start;
    while (Date.now() - start < LONGEST_WAIT_MS && Date.now() - stillSince <= stillMs) {
      const front = getFront();
      const isBusy = requestsInFlight > 0 || [...front.querySelectorAll('[aria-busy=true]')].some(isShown);
      const now = document.title + front.innerText;
      if (isBusy || now !== before) stillSince = Date.now();
      before = now;
      await wait(30);
    }
  }

  const getChips = () => [...getFront().querySelectorAll<HTMLElement>('[aria-label^="Clear filter"]')].filter(isShown);

  async function act(action: () => void) {
    lastFilters = undefined;
    action();
    await wait(50);
  }

  async function actAndSettle(action: () => void) {
    await act(action);
    await settle();
    if (lastFilters) filtersOf.set(getFront(), lastFilters);
  }

  window.walker = {
    settle,
    async read() {
      await settle();
      const front = getFront();
      if (lastFilters) filtersOf.set(front, lastFilters);
      return {
        title: document.title,
        isSameScreen: front === pressedOn?.front && getPlace() === pressedOn.place,
        filters: front.querySelector('[data-testid=transactions-list]') ? filtersOf.get(front) : undefined,
        isNewList: lastFilters !== undefined,
        texts: listTexts(),
        figures: listFigures(),
      };
    },
    async press(figure) {
      const pressable = find(figure);
      if (!pressable) return false;
      pressedOn = { front: getFront(), place: getPlace() };
      chipCounts.push(getChips().length);
      await act(() => pressable.click());
      return true;
    },
    async goBack() {
      chipCounts.pop();
      await actAndSettle(() => history.back());
      lastFilters = undefined;
    },
    async undo(figure) {
      const chipCount = chipCounts.pop() ?? 0;
      if (getChips().length <= chipCount) return actAndSettle(() => find(figure)?.click());
      while (getChips().length > chipCount) await actAndSettle(() => getChips().at(-1)?.click());
    },
  };
}
