/*
 * Turns three tables into Playwright tests: the entries of FORMS, CHOICES and FIELDS are walked
 * while the file loads, and the imported helpers carry out the steps. One test stands apart and
 * opens no page. It reads the sources of the screens and compares them with the case files, so a
 * new form needs either a case or a place in one of the three lists below.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { expect, test } from '../testing/fixtures.ts';
import { CHOICES, FIELDS, FORMS } from './forms.cases.ts';
import {
  changeBack,
  changeMinds,
  changeMindsInField,
  closeOnField,
  giveUp,
  tryField,
  tryForm,
} from './forms.helpers.ts';

/** They save nothing themselves. */
const WITHOUT_A_WRITE = [
  'AddTransactionSplitScreen',
  'BenchmarkFilterScreen',
  'ChartShareModal',
  'DebugFeatureFlagScreen',
  'RulesSplitsScreen',
  'SavingsCalculatorScreen',
  'SessionEndedScreen',
  'SetupStep',
  'WidgetConfigurationForm',
];

/** What they send is a file, which has flows of its own. */
const IMPORTS = ['FileReview', 'StatementImportScreen'];

/** Each does with the same parts what a form below does, for few households and members. */
const RARE = [
  'BusinessEntitySetupAccountsStep',
  'BotQuestion',
  'CodeLoginPage',
  'CollaborationAccountsStep',
  'CreatePasswordScreen',
  'DebtPaydownAmountInputModal',
  'EditGoalBudgetLegacy',
  'ProviderStandInScreen',
];

/**
 * The pattern is tested against the path below `folder`, not just the file name, and subfolders
 * count too. Both folders are given relative to the directory the tests are started in.
 */
const readFiles = (folder: string, name: RegExp) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => name.test(path))
    .map((path) => ({ name: basename(path, '.tsx'), text: readFileSync(join(folder, path), 'utf8') }));

test('no form of the app is left out', () => {
  // The lookbehind drops `Some.test.tsx` and `Some.stories.tsx` but keeps `Some.tsx`.
  const forms = readFiles('src/screens', /(?<!\.(test|stories))\.tsx$/).filter(({ text }) =>
    // Whatever takes no entries while it is sent is a form, too.
    /<(Editor)?Form\b(?!\.)|<FormHold\b|\bisHeld=/.test(text),
  );
  // The case files are searched as text and not imported, so a case counts when it spells `screen:
  // 'Name'` with single quotes. Files count whose path below the folder contains "forms", in
  // either case.
  const tried = readFiles('e2e/app', /forms/i).flatMap(({ text }) =>
    [...text.matchAll(/screen: '(\w+)'/g)].map(([, name]) => name),
  );
  const leftOut = forms.map(({ name }) => name).filter((name) => !tried.includes(name));
  // Equality works in both directions. A new form without a case fails here, and so does a listed
  // name whose form is gone or has since got a case. Sorting both sides makes the order of the
  // lists irrelevant.
  expect(leftOut.toSorted()).toEqual([...WITHOUT_A_WRITE, ...IMPORTS, ...RARE].toSorted());
});

test.use({ hasAppLock: true });
// The browser itself logs an error for a request that fails offline or whose connection is cut.
test.beforeEach(({ allowConsoleError }) => allowConsoleError(/ERR_(INTERNET_DISCONNECTED|CONNECTION_RESET)|WebSocket/));

for (const [name, form] of Object.entries(FORMS)) {
  test.describe(name, () => {
    test.use({ householdOptions: form.household ?? { sample: true, transactions: 100 } });

    test('outlasts a lost line, the lock, a lost answer and a second press', ({ app, page, controls, household }) =>
      tryForm(form, { app, page, controls, household }));

    // A form marked `isFinal` gets the first test alone.
    if (!form.isFinal) {
      test('saves what was typed last, whatever became of the attempts before', ({ app, page, controls, household }) =>
        changeMinds(form, { app, page, controls, household }));
    }
  });
}

// The key has to match a name in FORMS to the letter; the `!` merely silences the compiler.
test('what was lost does nothing any more once its form has closed', ({ app, page, controls, household }) =>
  giveUp(FORMS["a budget's amount"]!, { app, page, controls, household }));

test.describe('what was saved without an answer can be taken back:', () => {
  for (const [name, choice] of Object.entries(CHOICES)) {
    test(name, ({ app, page, controls, household }) => changeBack(choice, { app, page, controls, household }));
  }
});

for (const [name, input] of Object.entries(FIELDS)) {
  test.describe(name, () => {
    test.use({ householdOptions: input.household ?? { sample: true, transactions: 100 } });

    test('is saved when it is left, whatever comes between', ({ app, page, controls, household }) =>
      tryField(input, { app, page, controls, household }));

    test('saves what was typed last, whatever became of the attempts before', ({ app, page, controls, household }) =>
      changeMindsInField(input, { app, page, controls, household }));

    test('is saved when the app is closed on it', ({ app, page, controls, household }) =>
      closeOnField(input, { app, page, controls, household }));

    // Runs the same helper as the test above, with its last argument switched on.
    test('is saved when one goes back after a try that never came', ({ app, page, controls, household }) =>
      closeOnField(input, { app, page, controls, household }, true));
  });
}
