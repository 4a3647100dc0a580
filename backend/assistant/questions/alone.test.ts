import { askAnswerer } from '../../testing/askAnswerer.ts';
import { setUpTestServer } from '../../testing/testServer.ts';
import { NOW } from './truths.ts';

const server = setUpTestServer();

const WHOLE = [
  'How much did we spend on eating out this month?',
  'What bills are coming up?',
  'How much money do we have?',
  'When do we get paid?',
  "What's the interest rate on the car loan?",
  'Do we spend more than last month?',
  'How are our investments doing?',
];

test('whole questions get the same answers after each other, in any order, as alone', async () => {
  const { scope } = await server.createHousehold({ sample: true, now: NOW });
  const wrong = [];
  for (const question of WHOLE) {
    const alone = await askAnswerer(scope, question);
    for (const before of WHOLE) {
      const after = await askAnswerer(scope, before, question);
      if (after.content !== alone.content) wrong.push(`${before} > ${question}: ${after.content.split('\n')[0]}`);
    }
  }
  expect(wrong).toEqual([]);
});
