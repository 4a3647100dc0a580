import { openPlaid } from '../../backend/testing/visitBank.ts';
import { expect, test } from '../testing/fixtures.ts';
import { showInFrame } from './standInBank.helpers.ts';

test.use({ householdOptions: {} });

test('the stand-in bank tells the app what a person does there, in the provider’s own words', async ({ page, app }) => {
  await test.step('a wrong password, and then away', async () => {
    const { url } = await openPlaid(app);
    const { frame, listMessages } = await showInFrame(page, url);
    await frame.getByRole('searchbox').fill('tide');
    await frame.getByRole('link').filter({ visible: true }).click();
    await expect(frame.getByRole('heading', { name: 'Connect Tidewell Bank' })).toBeVisible();
    await app.expectAccessible();

    await frame.getByText('Try a problem').click();
    await frame.getByRole('button', { name: 'A wrong password' }).click();
    // Focus has to move to the new heading, so that whoever uses a screen reader hears that the
    // step has changed.
    await expect(frame.getByRole('heading', { name: 'Tidewell Bank didn’t accept the password' })).toBeFocused();
    await frame.getByRole('button', { name: 'Close' }).last().click();
    // Messages arrive in their own time after the press, so the newest one is polled until it is
    // the exit with its error code.
    await expect
      .poll(async () => (await listMessages()).at(-1))
      .toMatchObject({
        provider: 'plaid',
        type: 'exit',
        error: { errorCode: 'INVALID_CREDENTIALS' },
      });
  });

  await test.step('two accounts of three', async () => {
    const { result } = await app.graphql<{ result: { url: string } }>(
      'mutation { result: createMxConnectUrl(mxInstitutionId: "mx_tidewell") { url } }',
    );
    const { frame, listMessages } = await showInFrame(page, result.url);
    for (const box of await frame.getByRole('checkbox').all()) await box.uncheck();
    // With every box cleared there is nothing to share, and the button must refuse to go on.
    await expect(frame.getByRole('button', { name: 'Choose an account' })).toBeDisabled();
    await frame.getByLabel('Checking').check();
    await frame.getByLabel('Savings').check();
    await frame.getByRole('button', { name: 'Connect 2 accounts' }).click();
    await expect.poll(async () => (await listMessages()).at(-1)?.type).toBe('mx/connect/memberConnected');
  });

  // The app isn't there to act on the message, so the test itself asks the server to make the
  // credentials.
  await app.graphql('mutation { createMxCredentials { credentials { id } } }');
  await app.restart();
  const { accounts } = await app.graphql<{ accounts: { name: string }[] }>('{ accounts { name } }');
  // The whole list is compared, so the third account, left unchecked, must not turn up.
  expect(accounts.map(({ name }) => name)).toEqual(['Tidewell Checking', 'Tidewell Savings']);
});
