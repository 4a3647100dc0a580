/*
 * Checks the titles, the members and the order of the sections for no grouping, by frequency and
 * by category.
 */
import { getStreamSections, type StreamItem } from './streamSections';

const item = (name: string, frequency: string, category: string, isActive = true) =>
  ({ stream: { id: name, name, frequency, isActive }, category: { name: category } }) as StreamItem;

/**
 * Magazine is the one canceled item, and the only one in 'Fun', so no 'Fun' section may appear.
 * Rent and Insurance share 'Home' without being neighbours.
 */
const ITEMS = [
  item('Rent', 'monthly', 'Home'),
  item('Gym', 'monthly', 'Sport'),
  item('Insurance', 'yearly', 'Home'),
  item('Magazine', 'yearly', 'Fun', false),
];

test.each([
  [undefined, { Active: ['Rent', 'Gym', 'Insurance'], Canceled: ['Magazine'] }],
  ['frequency', { 'Every month': ['Rent', 'Gym'], 'Every year': ['Insurance'], Canceled: ['Magazine'] }],
  ['category', { Home: ['Rent', 'Insurance'], Sport: ['Gym'], Canceled: ['Magazine'] }],
])('grouped by %s, canceled streams stand apart', (groupBy, sections) => {
  const names = getStreamSections(ITEMS, groupBy).map(({ title, data }) => [
    title,
    data.map(({ stream }) => stream.name),
  ]);
  expect(names).toEqual(Object.entries(sections));
});
