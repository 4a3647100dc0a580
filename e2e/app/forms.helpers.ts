import type { Locator, Page, Request } from '@playwright/test';
import { setVisibility } from '../auth/auth.helpers.ts';
import { expect, test, type Fixtures, type HouseholdOptions } from '../testing/fixtures.ts';
import { button, field, heading, IN_DOUBT } from '../testing/page.ts';

export type Steps = Pick<Fixtures, 'app' | 'controls' | 'household'> & { page: Page };

export interface FormCase {
  /** The file that draws it. */
  screen: string;
  /** Whose form it is, if not the sample household's. */
  household?: HouseholdOptions;
  /** Opens the form and fills it in, `typed` included. */
  fill: (steps: Steps) => Promise<unknown>;
  /** What is typed, and nothing else in the household has: `NAME`, unless told. */
  typed?: string;
  /** The button that sends it. */
  submit: string | ((page: Page) => Locator);
  /** Leads from the form to that button, where it is on a sheet that asks for a yes. */
  confirm?: (page: Page) => Promise<unknown>;
  /** What is said of a lost answer, where nothing is saved. */
  lost?: string;
  /** It sends itself again when its answer is lost, so that nobody has to press twice. */
  repeatsItself?: boolean;
  /** What is typed while it is sent begins the next one, and is kept. */
  takesNext?: boolean;
  /** By the second press the app has seen that it was done, and just goes on. */
  seesOutcome?: boolean;
  /** Reads over the API what was done. Where nothing can be read, the keys of the writes are counted. */
  readBack?: string | ((steps: Steps) => Promise<unknown>);
  /** What stands in that answer once for each time that it was done: `typed`, unless told. */
  done?: string;
  /** Types something else in its place, where that isn't in a field of the form itself. */
  correct?: (steps: Steps, text: string) => Promise<unknown>;
  /** What stood there before `typed`, where the form changes something. */
  before?: string;
  /** Nothing is typed that one could correct, or each attempt is meant to be done. */
  isFinal?: boolean;
}

export interface FieldCase {
  screen: string;
  household?: HouseholdOptions;
  open: (steps: Steps) => Promise<unknown>;
  label: string | RegExp;
  /** Makes a field of what only shows the value. */
  edit?: (page: Page) => Promise<unknown>;
  /** Two that nothing else in the household has. */
  texts: [string, string];
  readBack: string;
}

/** What a person chooses or orders, and a button saves. */
export interface ChoiceCase {
  screen: string;
  open: (steps: Steps) => Promise<unknown>;
  change: (page: Page) => Promise<unknown>;
  /** Brings back what was there when it opened. */
  putBack: (page: Page) => Promise<unknown>;
  submit: string;
  readBack: (app: Steps['app']) => Promise<unknown>;
}

export const NAME = 'Quince Orchard';
/** What a name is corrected to. */
export const OTHER_NAME = 'Maple Harbor';

/** Longer than any field or preview waits for the next letter. */
const SETTLE_MS = 600;
/** In which a press would have sent something. */
const SENDING_MS = 200;

const getKey = (request: Request) => request.headers()['idempotency-key'];
const isWrite = (request: Request) => Boolean(getKey(request)) || /\/(auth|users\/me\/email)\//.test(request.url());

/** What a person finds on the screen in front, by role, name and value, but for its headings, of which some take turns. */
const read = async (page: Page) => (await page.locator('body').ariaSnapshot()).replace(/^ *- heading .*\n/gm, '');

/** Reads the screen once it has settled, with each amount as it is written when nobody is typing it. */
async function readFilled(page: Page) {
  await page.evaluate(() => (document.activeElement as HTMLElement | null)?.blur());
  let last = '';
  async function isSettled() {
    const previous = last;
    last = await read(page);
    return last === previous && !last.includes('"Loading"');
  }
  await expect.poll(isSettled, { intervals: [SETTLE_MS] }).toBe(true);
  return last;
}

export async function loseConnection(page: Page) {
  await page.context().setOffline(true);
  await expect(heading(page, 'No Internet Connection')).toBeVisible();
  await page.context().setOffline(false);
}

export async function lockAndUnlock(page: Page) {
  await setVisibility(page, 'hidden');
  await setVisibility(page, 'visible');
  await button(page, 'Pass').click();
}

/** Lets writes reach the server, and keeps their answers until they are lost. Later ones are only noted. */
async function holdAnswers(page: Page) {
  const sent: { body: string; key?: string }[] = [];
  let lose = () => {};
  const isLost = new Promise<void>((resolve) => (lose = resolve));
  let isOver = false;

  await page.route('**', async (route) => {
    const request = route.request();
    if (!isWrite(request)) return route.fallback();
    sent.push({ body: request.postData() ?? '', key: getKey(request) });
    if (isOver) return route.fallback();
    await route.fetch();
    await isLost;
    await route.abort('connectionreset');
  });

  return {
    sent,
    lose() {
      isOver = true;
      lose();
    },
  };
}

async function closeAlert(page: Page) {
  const alert = page.getByRole('alertdialog');
  if (await alert.isVisible()) await alert.getByRole('button').last().click();
}

/** Takes note of the words about a lost answer, which some screens say in a toast. */
async function readDoubt(page: Page, words = IN_DOUBT) {
  await expect(page.getByText(words).first()).toBeVisible();
  await closeAlert(page);
}

/** What is typed into a form while it is sent wouldn't be saved, so its fields must not take it. */
async function expectHeld(page: Page) {
  const inputs = page.locator('input, textarea').filter({ visible: true });
  const readValues = () => inputs.evaluateAll((all) => all.map((input) => (input as HTMLInputElement).value));
  const values = await readValues();
  for (let index = 0; index < values.length; index++) {
    await inputs.nth(index).focus();
    await page.keyboard.type('7');
  }
  expect(await readValues(), 'typed while it was sent').toEqual(values);
}

async function waitForAnswer(page: Page) {
  const response = await page.waitForResponse((each) => isWrite(each.request()));
  await response.finished();
}

type Interruption = (page: Page) => Promise<unknown>;

/** Fills in a form, and holds what was typed through all that can come between that and its answer. */
export async function tryForm(
  form: FormCase,
  steps: Steps,
  interruptions: Interruption[] = [loseConnection, lockAndUnlock],
) {
  const { app, page } = steps;
  const { typed = NAME, done = typed, confirm, readBack } = form;
  const submit = typeof form.submit === 'string' ? button(page, form.submit).last() : form.submit(page);

  await form.fill(steps);
  const filled = await readFilled(page);
  expect(filled.replaceAll(',', '')).toContain(typed);
  for (const interrupt of interruptions) {
    await interrupt(page);
    await expect.poll(() => read(page)).toBe(filled);
  }

  const { sent, lose } = await holdAnswers(page);
  await confirm?.(page);
  await submit.click();
  await expect.poll(() => sent.length).toBeGreaterThan(0);
  // Some close at once, and show what was entered before it is saved.
  const place = (await submit.isVisible()) && (await submit.boundingBox());
  if (place) {
    await page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
    await page.waitForTimeout(SENDING_MS);
    if (!form.takesNext) await expectHeld(page);
  }
  const bodies = sent.map(({ body }) => body);
  expect(bodies, 'sent by two presses').toEqual([...new Set(bodies)]);
  const isRepeated = form.repeatsItself && waitForAnswer(page);
  lose();

  if (form.repeatsItself) {
    await isRepeated;
    await expect(submit).toBeHidden();
  } else await readDoubt(page, form.lost);
  if (!form.repeatsItself && (place || confirm)) {
    const isOver = form.seesOutcome ? submit.waitFor({ state: 'hidden' }) : waitForAnswer(page);
    if (!(await submit.isVisible())) await confirm?.(page);
    await submit.click();
    await isOver;
    await expect(page.getByText(form.lost ?? IN_DOUBT)).toBeHidden();
  }

  const answer = typeof readBack === 'string' ? await app.graphql(readBack) : await readBack?.(steps);
  const keys = new Set(sent.filter(({ body }) => body.includes(typed)).map(({ key }) => key));
  expect(readBack ? JSON.stringify(answer).split(done).length - 1 : keys.size, 'times done').toBe(1);
}

type Fate = 'arrives last' | 'is done, but its answer is lost' | 'is answered late' | 'is answered';

const LATE_MS = 2000;

/** Decides what becomes of the writes from now on. `deliver` lets those arrive that were to be the last. */
async function decideFate(page: Page) {
  let fate: Fate = 'is answered';
  const delayed: Request[] = [];
  await page.route('**', async (route) => {
    const request = route.request();
    if (fate === 'is answered' || !isWrite(request) || request.postData()?.includes('withdrawWrites')) {
      return route.fallback();
    }
    if (fate === 'arrives last') {
      delayed.push(request);
      return route.abort('connectionreset');
    }
    const isLate = fate === 'is answered late';
    const response = await route.fetch();
    if (!isLate) return route.abort('connectionreset');
    await page.waitForTimeout(LATE_MS);
    await route.fulfill({ response });
  });
  return {
    setFate: (next: Fate) => void (fate = next),
    async deliver() {
      for (const request of delayed) await page.request.fetch(request);
    },
  };
}

/** Another text of the same kind. */
function toOther(typed: string) {
  if (typed.includes('@')) return typed.replace('@', '-2@');
  return /^[\d.]+$/.test(typed) ? typed.replace(/\d/, (digit) => String((Number(digit) % 8) + 1)) : OTHER_NAME;
}

const unformat = (text: string) => text.replace(/[$,%]/g, '');

/** Changes the text after each attempt whose answer was lost, and looks whether what was typed last is what is stored. */
export async function changeMinds(form: FormCase, steps: Steps) {
  const { app, page } = steps;
  const { typed = NAME, done = typed, before, confirm, readBack } = form;
  const submit = typeof form.submit === 'string' ? button(page, form.submit).last() : form.submit(page);
  const other = toOther(typed);

  await form.fill(steps);
  const inputs = page.locator('input, textarea').filter({ visible: true });
  const values = await inputs.evaluateAll((all) => all.map((input) => (input as HTMLInputElement).value));
  const place = values.findIndex((value) => unformat(value).includes(typed));
  if (!form.correct) {
    expect(place, `where "${typed}" stands in ${values.join(', ')}`).toBeGreaterThanOrEqual(0);
    // Other fields may come before it.
    await inputs.nth(place).evaluate((input) => input.setAttribute('data-corrected', ''));
  }
  const correct = form.correct ?? ((_: Steps, text: string) => page.locator('[data-corrected]').fill(text));

  const answer = async () => (typeof readBack === 'string' ? app.graphql(readBack) : readBack?.(steps));
  const countStored = async (text: string) =>
    JSON.stringify(await answer()).split(done.replace(typed, unformat(text))).length - 1;
  async function expectStored(text: string) {
    const texts = [...new Set([text, typed, other])];
    const expected = texts.map((each) => (each === text ? 1 : 0));
    await expect
      .poll(() => Promise.all(texts.map(countStored)), `how often ${texts.join(', ')} are stored`)
      .toEqual(expected);
  }
  const { setFate, deliver } = await decideFate(page);

  async function save(text: string, fate: Fate) {
    await test.step(`${text} ${fate}`, async () => {
      await correct(steps, text);
      setFate(fate);
      if (!(await submit.isVisible())) await confirm?.(page);
      const isLost = fate !== 'is answered' && page.waitForEvent('requestfailed', isWrite);
      await submit.click();
      await isLost;
      if (fate !== 'is answered') await readDoubt(page, form.lost);
      if (fate !== 'arrives last') await expectStored(text);
    });
  }

  await save(typed, 'arrives last');
  await save(other, 'is done, but its answer is lost');
  await save(typed, 'is done, but its answer is lost');
  if (before !== undefined) await save(before, 'is done, but its answer is lost');
  await save(other, 'arrives last');
  await save(before ?? typed, 'is answered');
  await deliver();
  await expectStored(before ?? typed);
}

/**
 * Leaves a form that closes at once to itself, after its answer was lost, and lets the request arrive then. The same can be
 * saved again.
 */
export async function giveUp({ fill, correct, typed = NAME, submit, readBack, done = '' }: FormCase, steps: Steps) {
  const { app, page } = steps;
  await fill(steps);
  const { setFate, deliver } = await decideFate(page);
  const isWithdrawn = page.waitForResponse((response) => !!response.request().postData()?.includes('withdrawWrites'));
  setFate('arrives last');
  await button(page, submit as string).click();
  await readDoubt(page);
  await (await isWithdrawn).finished();
  await deliver();
  const answer = async () => JSON.stringify(await app.graphql(readBack as string));
  expect(await answer()).not.toContain(done);

  setFate('is answered');
  await correct?.(steps, typed);
  await button(page, submit as string).click();
  await expect.poll(answer).toContain(done);
}

/** The same for a field that saves itself. It is also corrected while it is being saved. */
export async function changeMindsInField({ open, edit, label, texts, readBack }: FieldCase, steps: Steps) {
  const { app, page } = steps;
  const input = field(page, label);
  const [first, second] = texts;
  await open(steps);
  await edit?.(page);
  const before = await input.inputValue();
  async function expectStored(text: string) {
    const readStored = async () => {
      const stored = JSON.stringify(await app.graphql(readBack));
      return texts.filter((each) => stored.includes(each));
    };
    await expect.poll(readStored).toEqual(texts.filter((each) => each === text));
  }
  const sent: string[] = [];
  page.on('request', (request) => isWrite(request) && sent.push(request.postData() ?? ''));
  const { setFate, deliver } = await decideFate(page);

  async function save(text: string, fate: Fate) {
    await test.step(`${text} ${fate}`, async () => {
      setFate(fate);
      // A field that is left again repeats what was lost.
      const earlier = [...sent];
      const isMeant = (request: Request) => {
        const body = request.postData() ?? '';
        return isWrite(request) && (text === before ? !earlier.includes(body) : body.includes(text));
      };
      const isLost = !fate.startsWith('is answered') && page.waitForEvent('requestfailed', isMeant);
      await expect(async () => {
        // The text before this one may have been tried again.
        await closeAlert(page);
        if (edit && !(await input.isVisible())) await edit(page);
        await input.fill(text, { timeout: SETTLE_MS });
      }).toPass();
      await input.press('Tab');
      if (edit) await expect(input).toBeHidden();
      if (fate === 'is answered late') return;
      if (await isLost) await readDoubt(page);
      if (fate !== 'arrives last') await expectStored(text);
    });
  }

  await save(first, 'arrives last');
  await save(second, 'is done, but its answer is lost');
  await save(before, 'is done, but its answer is lost');
  await save(first, 'is done, but its answer is lost');
  await save(second, 'is answered');
  await save(first, 'is answered late');
  await save(second, 'is answered');
  await save(first, 'is answered late');
  await save(before, 'is answered');
  await deliver();
  await expectStored(before);
}

/**
 * Leaves the app with the cursor still in the field, as people do with a phone, or goes back with a text in it whose first
 * try never came.
 */
export async function closeOnField(
  { open, edit, label, texts: [text], readBack }: FieldCase,
  steps: Steps,
  hasFailed = false,
) {
  const { app, page } = steps;
  const input = field(page, label);
  await open(steps);
  await edit?.(page);
  await input.fill(text);
  if (hasFailed) {
    const { setFate } = await decideFate(page);
    setFate('arrives last');
    await input.press('Tab');
    await readDoubt(page);
    setFate('is answered');
    await button(page, /^(Back|Close)$/)
      .first()
      .click();
  } else await page.reload();
  await expect.poll(async () => JSON.stringify(await app.graphql(readBack))).toContain(text);
}

/** Takes a choice back after it was saved without an answer. */
export async function changeBack({ open, change, putBack, submit, readBack }: ChoiceCase, steps: Steps) {
  const { app, page } = steps;
  await open(steps);
  const before = await readBack(app);
  const { setFate } = await decideFate(page);

  await change(page);
  setFate('is done, but its answer is lost');
  await button(page, submit).click();
  await readDoubt(page);
  expect(await readBack(app)).not.toEqual(before);

  setFate('is answered');
  await putBack(page);
  await button(page, submit).click();
  await expect.poll(() => readBack(app)).toEqual(before);
}

/** Types into a field that saves itself when it is left. */
export async function tryField({ open, edit, label, texts: [first, second], readBack }: FieldCase, steps: Steps) {
  const { app, page } = steps;
  const input = field(page, label);
  const expectShown = (text: string) => expect.poll(() => read(page)).toContain(text);
  const expectSaved = (text: string) =>
    expect.poll(async () => JSON.stringify(await app.graphql(readBack)).split(text).length - 1).toBe(1);
  async function enter(text: string) {
    await edit?.(page);
    await input.fill(text);
  }

  await open(steps);
  await enter(first);
  const { sent, lose } = await holdAnswers(page);
  await input.press('Tab');
  await expect.poll(() => sent.length).toBe(1);
  lose();
  await readDoubt(page);
  await expectSaved(first);
  await expectShown(first);

  await enter(second);
  await loseConnection(page);
  await lockAndUnlock(page);
  // The lost line may have cut another try of the first text.
  await closeAlert(page);
  await expectShown(second);
  if (await input.isVisible()) {
    await input.focus();
    await input.press('Tab');
  }
  await expectSaved(second);
}
