/*
 * Shows the categories list in the component catalogue, filled with sample categories.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { CATEGORIES_QUERY } from '../shared/documents';
import { mockAnswer } from '@common/mocks/answerDocument';
import { CategoriesListScreenRoute } from '../routes';
import { SAMPLE_CATEGORIES } from './categories.fixtures';

/**
 * Answers the same query document that the screen's data comes from, so the story needs no server.
 */
const mocks = [mockAnswer(CATEGORIES_QUERY, SAMPLE_CATEGORIES)];

const meta = {
  component: CategoriesListScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj<typeof meta> = {};
