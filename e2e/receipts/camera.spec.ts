/*
 * Photographs a receipt with a simulated camera and checks that it is read, even when sending
 * fails at first. A drawn receipt is written to a temporary folder as a film, and the browser
 * plays it in place of a camera. The path is fixed while the module loads, because the launch
 * options need it, and the film follows before the test.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, IN_DOUBT } from '../testing/page.ts';
import { drawReceipt, receiptScreens } from './receipts.helpers.ts';

// What the browser takes for a camera has to be there when it starts.
const folder = mkdtempSync(join(tmpdir(), 'quorvan-camera-'));
const film = join(folder, 'receipt.mjpeg');
test.beforeAll(async () =>
  writeFileSync(film, await drawReceipt({ merchant: 'Juniper Tea House', items: [['Green Tea', 11.25]] })),
);
test.afterAll(() => rmSync(folder, { recursive: true, force: true }));

// The browser offers a made-up camera, grants access to it without asking and takes its picture
// from the film.
test.use({
  launchOptions: {
    executablePath: process.env.QUORVAN_BROWSER,
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-video-capture=${film}`,
    ],
  },
});

test('a photographed receipt is read, and a photo that could not be sent stays', async ({
  app,
  page,
  controls,
  allowConsoleError,
}) => {
  const receipts = receiptScreens(page, app);
  await app.open('/scan-receipt');
  await button(page, 'Take photo').click();
  await button(page, 'Retake').click();
  await button(page, 'Take photo').click();

  allowConsoleError(/503/);
  await controls.fail('Common_CreateRetailSync', { status: 503, times: 2 });
  await button(page, 'Upload').click();
  await expectAlert(page, IN_DOUBT);
  // Pressed without taking another photo, so it works only if the failed one was kept. Both
  // failures have to be used up by then.
  await button(page, 'Upload').click();

  await expect(receipts.row(/Juniper Tea House/)).toContainText('$11.25', receipts.whileReading);
});
