/*
 * Shows the card with both kinds of content that an item takes: a plain string, which the item
 * styles itself, and an element, here Markdown that brings its own text.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { Markdown } from '../text/Markdown';
import { InformationItem, InformationList } from './InformationList';

export default { component: InformationList, decorators: [inView('bg-background-page p-default')] } satisfies Meta;

/**
 * The items are composed in `render`, since they are children with props of their own.
 */
export const Default: StoryObj = {
  render: () => (
    <InformationList title="Before you go">
      <InformationItem iconName="info">Your accounts stay where they are.</InformationItem>
      <InformationItem iconName="x-circle">
        <Markdown>What is **only yours** is deleted, and a longer text wraps beside its icon.</Markdown>
      </InformationItem>
    </InformationList>
  ),
};
